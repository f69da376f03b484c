/*
 * Decides which buttons the selected object offers and hands them to its form.
 * UpdateAvailableActions fills `_availableActions` in one of three ways, for the editor, for
 * information only or for the object's own actions, and RebuildBar turns that list into button
 * data. The object's own actions start from what it reports and are then trimmed or extended by
 * checks, several of which dry-run a command to see whether it would be refused. The checks edit
 * the shared list in place, so it must be filled before they run, and their order matters.
 */
#include "tools/selection/SelectObjectTool.h"

#include "battle/ai/BuildingStates.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/buildings/HeroplaceBuilderMapObject.h"
#include "battle/buildings/IncubatorMapObject.h"
#include "battle/buildings/ShipBuilderMapObject.h"
#include "battle/buildings/TechLabBuilderMapObject.h"
#include "battle/buildings/scenery/Statue.h"
#include "battle/defences/TowerWithLimitedShots.h"
#include "battle/defences/WallMapObject.h"
#include "battle/heroes/Hero.h"
#include "battle/objects/MapObject.h"
#include "battle/results/ModulesHelper.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Feature.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/inventory/InventoryHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "model/world/ReinforceData.h"
#include "sync/commands/BuildingActions.h"
#include "sync/commands/DefenceActions.h"
#include "sync/queue/ActionBase.h"
#include "tools/chain/ToolForms.h"
#include "tools/layouts/BaseEditorTool.h"
#include "tools/selection/SelectObjectTool.Commands.h"
#include "ui/selection/SelectedObjectData.h"
#include "ui/selection/UIFormSelectedObject.h"
#include "views/map/MapView.h"

namespace orvanta {

// A price that cannot be paid yet does not take the button away.
static bool IsRuledOut(const ActionBase& tried) {
    // An empty result means that the dry run found no obstacle. Only the first error is looked at,
    // so a command that is short of resources keeps its button while another first error takes it
    // away.
    return !tried.Result.empty() && ActionBase::ErrorCode(tried.GetFirstError().get()) !=
                                        GlobalConstants::ActionsErrorsCodes::InsufficientResource;
}

// Both sides are wrapped in slashes so that only whole entries match. In "rotate/upgrade" the word
// "upgrade" is found as "/upgrade/", but "up" is not, because "/up/" does not occur.
static bool IsListed(const std::string& slashed, std::string_view word) {
    return ("/" + slashed + "/").find("/" + std::string(word) + "/") != std::string::npos;
}

// Asks the object itself, so actions that the checks have dropped from `_availableActions` still
// count here.
bool SelectObjectTool::ObjectOffers(std::string_view action) const {
    return std::ranges::count(_object->GetAvailableActions(), action) > 0;
}

// Skips what is already listed, so checks may add the same action repeatedly without doubling its
// button.
void SelectObjectTool::AddAction(std::string_view action) {
    if (!Offers(action)) _availableActions.emplace_back(action);
}

void SelectObjectTool::UpdateAvailableActions() {
    if (IsEditing()) {
        OfferEditorActions();
    } else if (_mode == SelectMode::InfoOnly) {
        // This branch adds to the list as it stands, while the other two replace it.
        if (_object->InfoActionAvailable()) AddAction(_object->GetInfoAction());
        if (_object->CcCannonInfoActionAvailable()) AddAction(_object->GetCcCannonInfoAction());
    } else {
        OfferOwnActions();
    }
    RebuildBar();
}

void SelectObjectTool::RebuildBar() {
    UpdateButtons();
    UpdateButtonsInfos();
    SetupUIForm<UIFormSelectedObject>([this](UIFormSelectedObject& form) { SetupFormSelectedObject(form); });
}

void SelectObjectTool::UpdateButtons() {
    _availableToUserActions = GlobalConstants::ActionNames::AvailableToUserActions(_availableActions);
    // What is shown may differ from what is available: a lifted object shows its moving buttons,
    // while the full list is kept for the title and the bubble.
    Names shown = _availableToUserActions;
    // Outside the editor a lifted object can only be accepted, refused or, if it offers that,
    // rotated. In the editor accept and refuse already belong to the usual list.
    if (_isMoving && !IsEditing()) {
        shown = Names{std::string(ActionNames::Accept), std::string(ActionNames::Refuse)};
        if (ObjectOffers("rotate")) shown.emplace_back("rotate");
    }
    _selectedObjectButtonsData = PrepareButtonsData(IntKey(_object->ClassId()), shown, _object.get());
    const bool hasBar = !_availableToUserActions.empty();
    // Without buttons the title is left alone, which preserves the message that CheckRepairAction
    // may have put there.
    if (hasBar) _selectedObjectTitle = GetSelectedObjectTitle(_object.get());
    // The bubble is the counterpart of the bar and is shown when there are no buttons. The
    // exchange returns the old value, and it equals `hasBar` exactly when the value has changed:
    // if a bar appears, the old true equals true and the bubble is updated; an old false means it
    // was hidden already.
    if (std::exchange(_object->ShowBubbleSelected, !hasBar) == hasBar) _object->UpdateNameLevelBubble();
}

void SelectObjectTool::OfferEditorActions() {
    _availableActions = Names{std::string(ActionNames::Accept), std::string(ActionNames::Delete)};
    // A deleted object keeps only accept and delete.
    if (!_object->Deleted()) {
        AddAction(ActionNames::Refuse);
        // The wall check below may take the row button away again if the row is too short. Before
        // the tutorial is completed that check does nothing, and the button stays.
        if (_object->IsWall()) AddAction(ActionNames::SelectRow);
        CheckWallActionsAvailability();
    }
    const Ref<BaseEditorTool> editor = Editor();
    // With the setting at 0, the object's own actions are offered on squad maps only.
    if (!editor || (ConfigConstants::edit_mode_props_builder == 0 && !editor->IsSquadMap())) return;
    // Two lists have to agree: first the object's class must be listed, then each action by
    // itself.
    if (!IsListed(ConfigConstants::edit_mode_classes_wl, IntKey(_object->ClassId()))) return;
    for (const std::string& action : _object->GetAvailableActions())
        if (IsListed(ConfigConstants::edit_mode_actions_wl, action)) AddAction(action);
}

void SelectObjectTool::OfferOwnActions() {
    MapObject& obj = *_object;
    _availableActions = obj.GetAvailableActions();
    // An event building starts from "info" alone, though the later checks can still add to it.
    if (obj.IsSpecialEventBuilding()) _availableActions = {"info"};
    CheckRepairAction();
    CheckRechargeActions();
    // A new factory has taken a ruin and a foundation, and stays.
    if (Offers(ActionNames::Cancel) && IsRuledOut(*Tried<CancelAction>(&WorkingObject())))
        RemoveAction(ActionNames::Cancel);
    // In preview mode the price is not looked at and the button stays. Otherwise it goes when
    // there is no factory or when its reinforcement costs nothing, which means there is nothing to
    // reinforce.
    if (!Holder::LibModel->PreviewMode && Offers("reinforce")) {
        FactoryBuilderMapObject* factory = FactoryOfObject();
        if (!factory || factory->GetReinforceCostAndTime().ReinforceCost.Count() == 0)
            RemoveAction(ActionNames::Reinforce);
    }
    CheckWallActionsAvailability();
    const bool isWorking = obj.ObjStateIs<WorkingProcessState>();
    if (isWorking && ObjectAs<Statue>()) AddAction(ActionNames::StatueBoost);
    // A hero place can be upgraded only through its hero, so the button goes if none is linked or
    // if his item names no next level.
    if (const auto* place = ObjectAs<HeroplaceBuilderMapObject>())
        if (!place->LinkedHero || place->LinkedHero->ItemInt("UpgradeTo") == 0) RemoveAction(ActionNames::Upgrade);
    CheckReloadAllAction();
    // The filter runs before the modules add their actions, so those are not filtered.
    FilterInventoryActionsAvailability(_availableActions, &obj);
    if (View()->ModulesHelper)
        for (const std::string& action : View()->ModulesHelper->GetActions(obj.ObjectId())) AddAction(action);
    if (isWorking && obj.IsLaboratory()) AddAction(ActionNames::Research);
    if (ObjectAs<TechLabBuilderMapObject>() && (isWorking || obj.ObjStateIs<FullState>()))
        AddAction(ActionNames::Create);
    // This comes last so that a rotate action added by a module is removed as well.
    if (obj.GetProperty("HideRotateActionButton")) RemoveAction(ActionNames::Rotate);
}

void SelectObjectTool::CheckRepairAction() {
    constexpr int32_t wreckClass = 90200; // A tap on the wreck itself repairs it.
    if (!Offers("repair")) return;
    const Ref<RepairAction> repair = RepairCommand();
    // The wreck loses its button whatever the outcome, so no dry run is made for it here.
    if (_object->ClassId() != wreckClass) repair->DryRun();
    if (_object->ClassId() == wreckClass || IsRuledOut(*repair)) RemoveAction(ActionNames::Repair);
    // A ruin has no other buttons: in their place it says what is missing.
    const std::string refusal = ActionBase::ErrorCode(repair->GetFirstError().get());
    if (refusal == GlobalConstants::ActionsErrorsCodes::LimitHasBeenReached)
        _selectedObjectTitle = L10N::GetLocalizedL10NInfo("ruin_needs_center");
}

// An empty optional means that the object is of neither kind, which differs from 0, a full store.
std::optional<int32_t> SelectObjectTool::EnergyToLimit() const {
    if (const auto* ship = ObjectAs<ShipBuilderMapObject>()) return ship->EnergyToLimit();
    if (const auto* incubator = ObjectAs<IncubatorMapObject>()) return incubator->EnergyToLimit();
    return std::nullopt;
}

void SelectObjectTool::CheckRechargeActions() {
    const std::optional<int32_t> room = EnergyToLimit();
    if (!room) return;
    // One of the two buttons is removed in either case. With room for 500, a step that gives some
    // energy and a full recharge that is refused, only the stepwise button stays; with room for 0
    // the full one stays. Unlike IsRuledOut, a lack of resources counts as a refusal here, because
    // a step may still be affordable.
    const bool isOnlyInSteps =
        *room >= 1 && Tried<RechargeAction>()->Energy() != 0 && !Tried<RechargeAllAction>()->Result.empty();
    RemoveAction(isOnlyInSteps ? ActionNames::RechargeAll : ActionNames::Recharge);
}

void SelectObjectTool::CheckReloadAllAction() {
    const auto* tower = ObjectAs<TowerWithLimitedShots>();
    // Reloading all is offered only beside a usable single reload: the tower must lack shots, and
    // its own reload must not be refused for more than its price.
    if (!tower || !Offers("reload") || tower->Full() || IsRuledOut(*Tried<ReloadAction>())) return;
    // When the bar is full, the info button gives up its place.
    if (_availableActions.size() >= MAX_ACTIONS) RemoveAction(_object->GetInfoAction());
    AddAction(ActionNames::ReloadAll);
}

void SelectObjectTool::CheckWallActionsAvailability() {
    auto* wall = ObjectAs<WallMapObject>();
    // Leaves the list untouched for other objects and during the tutorial. SetIsMoving calls this
    // too, since lifting or lowering a wall can change its row.
    if (!wall || !Holder::LibModel->TutorialCompleted()) return;
    if (View()->GetRowOfWalls(wall).size() >= 2)
        AddAction(ActionNames::SelectRow);
    else
        RemoveAction(ActionNames::SelectRow);
}

std::vector<Ref<SelectedObjectData>> SelectObjectTool::PrepareButtonsData(std::string_view classId,
                                                                          const Names& actions, MapObject* obj) {
    std::vector<Ref<SelectedObjectData>> buttons;
    for (const std::string& action : actions) {
        Ref<SelectedObjectData> button;
        // A plain button is made when the action is not an inventory one or the helper declines
        // it. If the helper accepts but leaves the button null, the action gets no button at all.
        if (!EnumNamed<InventoryAction>(action) ||
            !InventoryHelper::GetSelectedObjectDataInventory(action, classId, obj, button)) {
            button = New<SelectedObjectData>();
            button->actionName = action;
            button->ClassId = classId;
        }
        if (button) buttons.push_back(std::move(button));
    }
    return buttons;
}

std::string SelectObjectTool::GetSelectedObjectTitle(const MapObject* obj) {
    if (!obj) return {};
    std::string name = L10N::GetLocalizedL10NInfoClassIdOrCode(IntKey(obj->ClassId()), IntKey(obj->Code()),
                                                               GlobalConstants::ItemsNamesLocalizationPrefix);
    // Without a localised name, the raw "Name" from the configuration is used. An object that is
    // being upgraded takes it from the item it is upgraded from.
    if (name.empty()) {
        const bool isUpgrading = obj->ObjStateIs<BuildingProcessState>() &&
                                 (obj->HasClass(ObjectClasses::Upgrade) || obj->HasClass(ObjectClasses::UpgShip) ||
                                  obj->HasClass(ObjectClasses::UpgradeIncubator));
        name = DictionaryUtils::GetStringOrEmpty(
            isUpgrading ? Holder::ConfigQueryHelpers->GetConfigItemByCode(obj->ItemInt("UpgradeFrom"))
                        : obj->Properties(),
            "Name");
    }
    return name + obj->GetStringLevel();
}

void SelectObjectTool::FilterInventoryActionsAvailability(Names& actions, MapObject* obj) {
    const auto isUsable = [&obj](InventoryAction action) {
        // With the feature off, every inventory action disappears from the list.
        if (!Feature::InventoryItems()) return false;
        const InventoryHelper::InventoryItem item = InventoryHelper::GetInventoryItem(action);
        obj = InventoryHelper::CheckMapObjectForActions(obj, item.code);
        // Existing button data has the last word on visibility. Only without it is the command
        // tried, and an action that has no command is kept.
        if (const auto button = InventoryHelper::GetInventoryActionButtonData(obj ? obj->ObjectId() : 0, action))
            return button->ActionButtonIsVisible;
        const Ref<ActionBase> command = InventoryHelper::GetInventoryAction(item, obj);
        return !command || command->DryRun().empty();
    };
    // Walking from the end keeps the places still to be visited valid after an erase. With three
    // actions it visits 2, 1 and 0; the test comes before the decrement, so the unsigned counter
    // ends the loop properly. Actions outside the inventory are passed over.
    for (size_t place = actions.size(); place-- > 0;)
        if (const auto action = EnumNamed<InventoryAction>(actions[place]); action && !isUsable(*action))
            actions.erase(actions.begin() + place);
}

} // namespace orvanta
