// This file answers what the player does on a card, but for skins.

#include "tools/upgrade/UpgradeBuildingTool.h"
#include "app/signals/BaseSignals.h"
#include "battle/buildings/DronesLaboratoryBuilderMapObject.h"
#include "battle/buildings/EvolutionChamberBuilderMapObject.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/buildings/MilitaryBaseBuilderMapObject.h"
#include "battle/buildings/SquadBuilderMapObject.h"
#include "battle/defences/CCWithCannonMapObjectHelper.h"
#include "battle/defences/TrapWithUnitsBattleMapObject.h"
#include "battle/heroes/Hero.h"
#include "config/ClassIds.h"
#include "config/ConfigConstants.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "config/texts/FormUtilityConstants.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Screen.h"
#include "engine/ui/Toggle.h"
#include "features/army/UnitDetails.h"
#include "features/inventory/InventoryHelper.h"
#include "features/upgrade/CardConfigs.h"
#include "localisation/L10N.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "sync/commands/BuildingActions.h"
#include "sync/commands/DefenceActions.h"
#include "sync/commands/ProductionActions.h"
#include "sync/commands/SquadActions.h"
#include "tools/chain/ToolForms.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/drones/HeroDronesTool.h"
#include "tools/research/SelectModuleMVVMTool.h"
#include "tools/selection/SelectObjectTool.h"
#include "tools/skins/FragmentsInfoTool.h"
#include "tools/story/DialogsTool.h"
#include "tools/upgrade/ModuleInfoTool.h"
#include "tools/zerg/RuzozInfoTool.h"
#include "ui/army/AvailableTechnologyItem.h"
#include "ui/army/ShipInfoWidget.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/skins/SetModuleViewModel.h"
#include "ui/skins/UIHeroFragmentsDisplayWidget.h"
#include "ui/upgrade/UIFormInfoAndUpgrade.h"
#include "ui/widgets/UIPopupInfoTextWidget.h"
#include "ui/widgets/UIPopupWidget.h"
#include "ui/zerg/EvolutionWidgetViewModel.h"
#include "views/map/MapView.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

using namespace cards;
using GlobalConstants::DialogStrings;
using Arrow = UIPopupWidget::ArrowPosition;
using Helper = InfoUpgradeSetupHelper;
using Texts = GlobalConstants::FormBuildingUpgradeConstants;
using Tool = UpgradeBuildingTool;

// The commands that set and reset a module both name this slot, so a module is taken off from the
// place where it was put.
constexpr int32_t moduleSlot = 1;

static int32_t NumberIn(const UIEventArgs& args) {
    int32_t number = 0;
    // A failed read gives 0, which callers can treat as no code.
    return UIEventArgsWithObj::GetParamInt(args, number) ? number : 0;
}

void UpgradeBuildingTool::OnCloseHandler() {
    // Another tool lying over the card holds it open. A story dialogue is the exception and lets
    // the card close beneath it.
    if (!ChildTool() || As<DialogsTool>(ChildTool())) Destroy(false);
}

// ---- Upgrading

void UpgradeBuildingTool::OnUpgrade() {
    // Null stands for a plain upgrade, with no inventory item behind it.
    if (!ChildTool()) Upgrade(nullptr);
}

// Both ways to upgrade meet here: OnUpgrade calls it directly, and the inventory prompt gets it as
// its callback and hands over the item's action. The mode then chooses between the building itself
// and the unit or perk researched in it. In other modes nothing is started.
void UpgradeBuildingTool::Upgrade(const Ref<ActionBase>& inventoryAction) {
    // The inventory prompt can answer after a while, so the object and the state of the tool are
    // tested here and not only when the prompt opens.
    if (!_selectedObject || IsDestroying()) return;
    const CallbackObject after(this, &Tool::AfterUpgradeCallback);
    if (_mode == OpenMode::BuildingUpgrade)
        return UpgradeObject(*_selectedObject, _options.Upgrade2, after, {}, _options.CcCannon, inventoryAction,
                             /*checkActionWithHighlight=*/true);
    // The options hold a code, while the research command wants a class. Class 0 means none was
    // found, and no research starts.
    const int32_t classId = Number(Configs().GetConfigUnitByCode(_options.UnitOrPerkCode), "class_id");
    if (_mode == OpenMode::UnitPerkUpgrade && classId != 0)
        UpgradeUnitOrPerk(*_selectedObject, classId, after, {}, inventoryAction);
}

// Walls are upgraded one after the other, so the next lower one is selected.
void UpgradeBuildingTool::AfterUpgradeCallback(const Value&) {
    // Holds the view past Destroy, because the commands are sent and the next wall is looked up
    // through it afterwards.
    const Ref<MapView> view = View();
    Destroy(false);
    view->SendActions(/*notifyNow=*/true);
    if (!_selectedObject->IsWall()) return;
    _selectedObject->OnStateChanged();
    // This tool is closed by now, so the selection is attached to whatever tool is active. The
    // chain ends when there is no lower wall around or no active tool.
    if (MapObject* wall = view->GetWallAroundWithLowerLevel(*_selectedObject); wall && view->ActiveTool())
        view->ActiveTool()
            ->AddChildTool(SelectObjectTool::Create(view.get(), *wall, /*isMoving=*/false, {}, SelectMode::Normal))
            .Forget();
}

void UpgradeBuildingTool::OnInventoryUpgradeInstantlyEventHandler(const UIEventArgs& args) {
    InventoryAction action{};
    if (ChildTool() || !_selectedObject || !UIEventArgsWithObj::GetParamEnum(args, action)) return;
    const bool isResearch = _mode == OpenMode::UnitPerkUpgrade;
    // Only research needs a class. For a building it stays 0 and the parameters stay null, so the
    // next check stops just a research whose class is unknown.
    const int32_t classId = isResearch ? Number(Configs().GetConfigUnitByCode(_options.UnitOrPerkCode), "class_id") : 0;
    if (isResearch && classId == 0) return;
    const Ref<Dictionary> parameters = isResearch ? Dictionary{{"unit_class_id", classId}}.Copy() : nullptr;
    InventoryHelper::CreateInventoryActionWithPromptDialog(*this, InventoryHelper::GetInventoryItem(action),
                                                           _selectedObject.get(), {this, &Tool::Upgrade}, parameters,
                                                           classId, _options.UnitOrPerkCode);
}

// ---- Removing units

void UpgradeBuildingTool::YesButtonClickedHandler() {
    const auto ask = [](UIFormMessageBox& box) {
        box.SetMessage(ButtonsSetup::YesNo, DialogStrings::DeleteMilitaryUnits,
                       DialogStrings::DeleteMilitaryUnitsQuestion);
        box.MarkYesAsDestructive();
    };
    using Handler = MessageBoxOptions::Handler;
    // Nothing is removed until the player answers. Yes runs PerformRemoveUnits on the counts
    // marked on the card, and no clears those marks and hides the pair of buttons.
    AddMessageBoxTool({.Modal = true,
                       .SetUp = ask,
                       .Yes = Handler::WithoutArguments(this, &Tool::PerformRemoveUnits),
                       .No = Handler::WithoutArguments(this, &Tool::CancelButtonClickedHandler)})
        .Forget();
}

void UpgradeBuildingTool::CancelButtonClickedHandler() {
    if (Form* form = Card()) form->ResetItemsToRemoveAndOffCancelYesButtonsGroup();
}

void UpgradeBuildingTool::PerformRemoveUnits() {
    // The counts marked on the card's unit items drive the removal. A squad gives up the whole
    // count in one command. For military bases the count is drawn from the selected base first and
    // then from the others of the same side, until it is used up.
    MapObject* object = _selectedObject.get();
    if (!object || !Card()) return;
    const bool isSquad = object->ClassId() == GlobalConstants::ObjectsClassIds::Squad;
    if (!isSquad && object->GetObjectType() != MapObjectType::MilitaryBase) return;
    for (const Ref<AvailableTechnologyItem>& item : Helper::TechnologyItems(Card()->AvailableTechnologyData)) {
        if (item->ItemsToRemoveCount() == 0) continue;
        if (isSquad) {
            ExecuteAction(New<RemoveUnitFromSquadAction>(object->Code(), object->ObjectId(), item->code,
                                                         item->ItemsToRemoveCount()),
                          /*showMessage=*/true);
            continue;
        }
        // The marked count shrinks with each base that gives units, so testing it inside the loop
        // stops further commands once it reaches 0. The selected base is skipped because it has
        // already had its turn.
        const auto takeFromOthers = [&](const auto& bases) {
            for (const auto& base : bases)
                if (base.get() != object && item->ItemsToRemoveCount() > 0)
                    TryToRemoveUnitsFromMilitaryBase(base.get(), item->class_id, item->code, *item);
        };
        TryToRemoveUnitsFromMilitaryBase(object, item->class_id, item->code, *item);
        // Zerg bases are kept in a list of their own, and units are drawn only from the list that
        // the selected base belongs to.
        if (object->IsZergBuilding())
            takeFromOthers(View()->ZergMilitaryBases);
        else
            takeFromOthers(View()->MilitaryBases);
    }
    // One send after the loop covers every item. The card is then filled anew, which brings its
    // counts in line with what remains.
    View()->SendActions(/*notifyNow=*/true);
    InitBuildingUpgradeForm();
}

void UpgradeBuildingTool::TryToRemoveUnitsFromMilitaryBase(MapObject* obj, int32_t unitClass, int32_t unitCode,
                                                           AvailableTechnologyItem& item) {
    // The cast also turns a null object into a null base. An object that is no military base, or
    // one without a factory, leaves the marked count untouched for the next base.
    const auto* base = dynamic_cast<MilitaryBaseBuilderMapObject*>(obj);
    if (!base || !base->Factory) return;
    const MapObject& factory = *base->Factory;
    // Units are stored under the factory, not under the base: the factory's section, then its
    // object id, then the unit class. The removal command takes the unit code instead, which is
    // why both numbers are passed in.
    const int32_t available = Holder::LibModel->Get(factory.GetFactoryUnitsSectionName(),
                                                    std::to_string(factory.ObjectId()), std::to_string(unitClass));
    // With 10 units marked and 4 in this factory, min(10, 4) takes 4 and leaves 6 marked. If the
    // next factory holds 9, min(6, 9) takes 6 and the count is 0.
    const int32_t count = std::min(item.ItemsToRemoveCount(), available);
    item.SetItemsToRemoveCount(item.ItemsToRemoveCount() - count);
    New<RemoveUnitFromFactoryAction>(factory.Code(), factory.ObjectId(), unitCode, count)->ExecuteAction();
}

// ---- The barrier's perk and the module

void UpgradeBuildingTool::BarrierPerkWidgetClickedEventHandler(const UIEventArgs& args) {
    if (!_selectedObject) return;
    const auto action =
        New<SetBarrierPerkAction>(_selectedObject->Code(), _selectedObject->State(), _selectedObject->ObjectId(), 0);
    action->AddParameter("perk_code", NumberIn(args));
    // Requests are processed at once only if the command was accepted.
    if (action->ExecuteAction()) Holder::LibProcessor->ProcessRequests(true);
}

void UpgradeBuildingTool::CardItemWidgetClickedHandler(CardItemViewModelBase& viewModel, const Value& sender) {
    auto* slot = dynamic_cast<SetModuleViewModel*>(&viewModel);
    if (ChildTool() || !slot) return;
    // An empty slot goes straight to the choice of a module. A filled one is only selected, so a
    // single click does not replace the module in it.
    if (slot->IsEmpty())
        ReplaceModuleEventHandler(*slot, sender);
    else
        slot->Select(/*select=*/true, /*instantly=*/false, {});
}

void UpgradeBuildingTool::CardItemInfoClickedHandler(CardItemViewModelBase& viewModel, const Value& sender) {
    // The selection is dropped without delay before the module's card opens over this one. With
    // another tool already open the slot is left as it is.
    if (auto* slot = dynamic_cast<SetModuleViewModel*>(&viewModel); slot && !ChildTool())
        slot->Select(/*select=*/false, /*instantly=*/true, {});
    // The info and upgrade buttons lead to the same card, so the rest is shared.
    CardItemUpgradeClickedHandler(viewModel, sender);
}

void UpgradeBuildingTool::CardItemUpgradeClickedHandler(CardItemViewModelBase& viewModel, const Value&) {
    const auto* slot = dynamic_cast<SetModuleViewModel*>(&viewModel);
    // The module's card gets the card held by the slot. Applying is offered there only when the
    // slot counts as empty.
    if (slot && slot->Model && !ChildTool())
        Open(ModuleInfoTool::Create(View(), {.CardItem = *slot->Model, .CanApply = slot->IsEmpty()}));
}

void UpgradeBuildingTool::ReplaceModuleEventHandler(SetModuleViewModelBase& viewModel, const Value&) {
    // No object and an object of class 0 are refused alike, because the chooser finds modules by
    // the class of their owner.
    const int32_t classId = _selectedObject ? _selectedObject->ClassId() : 0;
    if (classId == 0) return zoLog::Error(this, "ReplaceModuleEventHandler -> ownerClassId == 0");
    viewModel.Select(/*select=*/false, /*instantly=*/true, {});
    const Dictionary* config = _selectedObject->Properties();
    const std::string title = Helper::GetLocalizedItemName(
        /*info=*/true, Helper::GetInfoByClassId(classId, /*info=*/true, /*ccCannon=*/false), /*isUnit=*/false, config,
        config, nullptr, "");
    // The chooser gets the class and level of the owner, with the owner's localised name as its
    // title. Its result comes back through OnModuleChosen when it is destroyed.
    Open(SelectModuleMVVMTool::Create(View(), {.AttachTargetClassId = classId,
                                               .Level = _selectedObject->GetLevel(),
                                               .Title = title,
                                               .ToolDestroyedEvent = {this, &Tool::OnModuleChosen}}));
}

void UpgradeBuildingTool::OnModuleChosen(const std::optional<CardItem>& card) {
    // No card means the chooser was closed without a choice. The object and the tool are tested
    // again, since either may have gone while the chooser was open.
    if (card && _selectedObject && !IsDestroying())
        ChangeModule(New<SetObjModule>(_selectedObject->ObjectId(), card->ClassId, moduleSlot), card);
}

void UpgradeBuildingTool::ResetModuleEventHandler(SetModuleViewModelBase& viewModel, const Value&) {
    viewModel.Select(/*select=*/false, /*instantly=*/true, {});
    if (!_selectedObject) return zoLog::Error(this, "ResetModuleEventHandler -> _selectedObject is null");
    // An empty card tells ChangeModule that a module was taken off, so no signal about a newly set
    // one is fired.
    ChangeModule(New<ResetObjModule>(_selectedObject->ObjectId(), moduleSlot), std::nullopt);
}

void UpgradeBuildingTool::ChangeModule(const Ref<ActionBase>& action, const std::optional<CardItem>& card) {
    // Setting and resetting share these steps. The command has to succeed and the requests have to
    // be processed before the slot and the form are refreshed, so that both read the new state. A
    // refused command leaves the card as it was.
    if (!ExecuteAction(action, /*showMessage=*/true)) return;
    Holder::LibProcessor->ProcessRequests(true);
    RefreshSetModuleWidget(/*checkCardsByOwnerClassId=*/false);
    // The signal carries a pointer to this local copy, which is gone after the statement. A
    // listener that needs the card for longer has to copy it.
    if (std::optional<CardItem> set = card) Holder::Signals->Fire(ModuleWasSetSuccessfullySignal{&*set});
    InitBuildingUpgradeForm();
}

void UpgradeBuildingTool::SetModuleSelectionBackClickedEventHandler(SetModuleViewModelBase& viewModel, const Value&) {
    // Going back only ends the selection. The module stays in its slot.
    viewModel.Select(/*select=*/false, /*instantly=*/false, {});
}

// ---- Cards behind this one

void UpgradeBuildingTool::Open(Ref<ToolBase> child) {
    // A null child is ignored, so the result of a factory can be passed on unchecked. The task is
    // not awaited, and code after this call must not count on the child having finished.
    if (child) AddChildTool(std::move(child)).Forget();
}

void UpgradeBuildingTool::OpenCard(MapObject* object, bool info, Options options) {
    // The profile flag is inherited from this card and replaces whatever the caller put into the
    // options.
    options.ForProfile = _options.ForProfile;
    Open(Create(View(), object, info ? OpenMode::UnitPerkInfo : OpenMode::UnitPerkUpgrade, std::move(options)));
}

void UpgradeBuildingTool::ScrollItemClickedHandler(const UIEventArgs& args) {
    const Form* form = Card();
    const int32_t code = NumberIn(args);
    if (!form || !form->Setup || ChildTool() || code < 1) return;
    // Only in ship mode can a displayed skin change what the perk does. Class 0 means no skin is
    // displayed, and the perk opens with its plain values.
    const int32_t skinClass = form->Setup->ShipMode ? form->FragmentsDisplay->SkinClassId() : 0;
    if (skinClass != 0) return OpenPerkInfoFromShipInShipMode(skinClass, code, _selectedObject->ObjectId());
    OpenCard(nullptr, /*info=*/true, {.UnitOrPerkCode = code});
}

void UpgradeBuildingTool::OpenPerkInfoFromShipInShipMode(int32_t skinClassId, int32_t perkCode, int32_t objectId) {
    // This runs later, when the nested card sets up its form, so it captures plain values and
    // works on the tool handed to it. The form is filled first, because the skin step only redraws
    // the rows of a form that is already set up.
    const auto showWithSkin = [=](Tool& nested, Form& nestedForm) {
        nested.InitInfoAndUpgradeForm(nestedForm, /*setupRenderer=*/true);
        nested.SetupAndRefreshInfoForObjectSkin(nestedForm, objectId, skinClassId);
    };
    OpenCard(nullptr, /*info=*/true, {.UnitOrPerkCode = perkCode, .CustomOverrideInitFormCallback = showWithSkin});
}

void UpgradeBuildingTool::ShowBarrierPerkInfo(const UIEventArgs& args) {
    // A perk opened from the building's info card opens for information too. From other modes it
    // opens as an upgrade.
    if (!ChildTool()) OpenCard(nullptr, _mode == OpenMode::BuildingInfo, {.UnitOrPerkCode = NumberIn(args)});
}

void UpgradeBuildingTool::UnderFieldsInfoButtonHandler() {
    // One button serves several kinds of card, and the order of the tests decides: the hero's
    // perk, the cannon's perk, the cannon mode of a squad, and last the unit that a trap holds or
    // that the configuration names.
    if (ChildTool()) return;
    MapObject* object = _selectedObject.get();
    if (object && object->IsHeroplace()) return OpenHeroPerk();
    if (_options.CcCannon) return OpenCannonPerk();
    if (const auto* squad = dynamic_cast<SquadBuilderMapObject*>(object)) {
        // A squad that has its cannon mode gets a second card for the same object in the same
        // mode. Otherwise a message tells when the cannon mode becomes available.
        if (squad->IsSquadCannon())
            return Open(Create(View(), object, _mode, {.SquadCannon = true, .ForProfile = _options.ForProfile}));
        return ShowMessage(
            FormatOrAsIs(Texts::SquadCannonModeLevelRequiredMessage, squad->GetSquadCannonBecomeAvailable()));
    }
    const auto* trap = dynamic_cast<TrapWithUnitsBattleMapObject*>(object);
    const Dictionary* unit = Configs().GetConfigAllUnitsByCode(_options.UnitOrPerkCode);
    // A trap is asked for the units it holds. Everything else reads SpecialsCode from its
    // configuration.
    const int32_t special = trap ? trap->GetUnitsCode() : Number(unit, "SpecialsCode");
    // The item left on destruction is only a fallback. Codes 31 and 57 open 31, codes 0 and 57
    // open 57, and two zeros open nothing.
    if (const int32_t code = special != 0 ? special : Number(unit, "OnDestroyedItemCode"))
        OpenCard(object, IsInfoMode(), {.UnitOrPerkCode = code});
}

void UpgradeBuildingTool::OpenCannonPerk() {
    const int32_t id = _selectedObject ? _selectedObject->ObjectId() : 0;
    if (id == 0) return zoLog::Error(this, "UnderFieldsInfoButtonHandler -> _selectedObject?.ObjectId == 0");
    const int32_t code = CCWithCannonMapObjectHelper::GetCannonPerkCode(id);
    // A code below 1 means the cannon has no perk yet, so the player gets a message about when it
    // comes in place of a card.
    if (code >= 1) return OpenCard(_selectedObject.get(), _mode == OpenMode::BuildingInfo, {.UnitOrPerkCode = code});
    ShowMessage(FormatOrAsIs(Texts::CcCannonPerkLevelRequiredMessage,
                             CCWithCannonMapObjectHelper::GetCannonPerkBecomeAvailable(id)));
}

void UpgradeBuildingTool::OpenHeroPerk() {
    const Hero* hero = HeroOf(_selectedObject.get());
    if (!hero) return;
    // Trying on a skin stores that skin's perk and popup. The hero's own values are read only
    // while neither is stored, so they do not replace those of the skin being viewed.
    if (_heroSkinPerkCode == 0 && !_heroSkinPopupInfo) SetHeroSkinPerkCodeAndPopupInfoValues(*hero);
    // The level check opens a message box, so it must not run once a bubble has answered the
    // press. The short-circuit takes care of that. InitHeroPerkCard then fills the nested form in
    // place of the usual setup.
    if (!ShowHeroPerkPopupIfNeeded() && ControlMinAllowedHeroLevel(*hero))
        OpenCard(
            _selectedObject.get(), IsInfoMode(),
            {.UnitOrPerkCode = _heroSkinPerkCode, .CustomOverrideInitFormCallback = {this, &Tool::InitHeroPerkCard}});
}

bool UpgradeBuildingTool::ControlMinAllowedHeroLevel(const Hero& hero) {
    // The decision rests on the remembered perk code and the hero's popup. The configured minimum
    // level is not compared here and only goes into the text of the message.
    if (_heroSkinPerkCode != 0 && hero.PerkPopup()) return true;
    const auto tell = [](UIFormMessageBox& box) {
        box.SetMessage(ButtonsSetup::YesClose, DialogStrings::UpgradeHeroTitle,
                       L10N::Format(DialogStrings::IncreaseHeroLevelUpToFormat,
                                    {std::to_string(ConfigConstants::min_hero_level_to_get_ability)}));
        box.SetupYesButtonText(DialogStrings::Ok);
    };
    AddMessageBoxTool({.Modal = true, .SetUp = tell}).Forget();
    return false;
}

void UpgradeBuildingTool::OnGeneticLabUnlockedViewModelInfoEventHandler(int32_t classId) {
    // For a zerg unit the code to open is its class id plus one, so class 40 would open code 41.
    if (Holds(GlobalConstants::ZergUnitsClassIds::IdsList, classId)) return OpenZergCard(classId + 1);
    // Other ids are looked up among the zerg objects of the view. An id with no object there opens
    // nothing.
    const auto building = std::ranges::find_if(View()->ZergObjects,
                                               [classId](const auto& object) { return object->ClassId() == classId; });
    if (!ChildTool() && building != View()->ZergObjects.end())
        Open(Create(View(), building->get(), OpenMode::BuildingInfo));
}

void UpgradeBuildingTool::OnEvolutionItemClickedEventHandler(EvolutionWidgetViewModel& item) {
    OpenZergCard(item.Model.Code());
}

void UpgradeBuildingTool::OpenZergCard(int32_t code) {
    // The evolution chamber is passed as the selected object, whichever unit or evolution the card
    // is about.
    if (!ChildTool()) Open(RuzozInfoTool::Create(View(), {.Code = code, .SelectedObject = View()->EvolutionChamber}));
}

void UpgradeBuildingTool::FragmentsInfoButtonClickedEventHandler() {
    Open(FragmentsInfoTool::Create(View(), {.IsWatchingProfile = _options.ForProfile}));
}

void UpgradeBuildingTool::OpenHeroDronesForm() {
    // The drones form works on the laboratory object itself, so without one the press does
    // nothing.
    if (View()->DronesLaboratory) Open(HeroDronesTool::Create(View(), *View()->DronesLaboratory));
}

// ---- Bubbles

struct UpgradeBuildingTool::Bubble {
    // Tested before the content is loaded and once more afterwards, since the marker can disappear
    // in between.
    Handle<RectTransform> At;
    std::string Text;
    Arrow Side = Arrow::top;
    // Left empty, it falls back to the form's default pivot.
    std::optional<float> Pivot;
    std::optional<float> Width; // Without it the bubble is as wide as its longest line.
    bool Centered = false;
};

// A second press closes the bubble.
void UpgradeBuildingTool::ToggleInfoPopup(Bubble bubble) {
    const Form* form = Card();
    if (!form || ChildTool()) return;
    // Any press closes an open bubble, even one on another marker, so going from one bubble to the
    // next takes two presses.
    if (form->InfoPopup->IsShown()) return form->InfoPopup->Hide();
    if (!bubble.At || bubble.Text.empty()) return;
    // An earlier bubble may still be loading and not count as shown yet. Cancelling it keeps it
    // from appearing on top of the newer one.
    _showInfoPopupCts.Cancel();
    _showInfoPopupCts = CancellationSource::Create();
    ShowInfoPopup(std::move(bubble), _showInfoPopupCts.Token()).Forget();
}

Task<> UpgradeBuildingTool::ShowInfoPopup(Bubble bubble, CancellationToken token) {
    // The popup and the pivot are read from the card before the first suspension. The tool may be
    // closed by the time the content arrives, so only locals are used after that point.
    const Handle<UIPopupWidget> popup = Card()->InfoPopup;
    const float pivot = bubble.Pivot.value_or(Card()->DefaultPopupPivot);
    popup->GetSceneObject().SetActive(false);
    popup->HideOnTouchesEvent = true;
    const auto content = co_await popup->GetInvariantContentObject<UIPopupInfoTextWidget>(token);
    if (!content || !bubble.At || token.IsCancelled()) co_return;
    if (bubble.Centered) content->AlignByCenter();
    content->Refresh(Strings::Trim(bubble.Text));
    // Width and wrapping go together. A width of 280 is set as preferred and the text wraps;
    // without a width, -1 is passed and wrapping is off, so lines break only where the text itself
    // breaks.
    content->SetPreferredWidth(bubble.Width.value_or(-1));
    content->SetWordWrap(bubble.Width.has_value());
    popup->Show(bubble.Side, *bubble.At, pivot, [](UIUniversalPopupWidget* hidden) {
        // The content is destroyed when the popup hides, so the text of one bubble is not carried
        // into the next.
        hidden->RemoveContent<UIPopupInfoTextWidget>(/*destroy=*/true, nullptr);
    });
}

void UpgradeBuildingTool::OnInfoButtonItemClickedEventHandler(const UIEventArgs& args) {
    UILineScaleWidget* line = nullptr;
    if (!UIEventArgsWithObj::GetParamT(args, line) || !line->InfoButton || !line->Data() ||
        !line->Data()->PopupInfoData)
        return;
    const LineScaleInfoData& popup = *line->Data()->PopupInfoData;
    // A line may bring a ready sentence, which is wrapped at a width of 250. Otherwise the text is
    // built from the line's damage values and stays unwrapped to keep its rows whole.
    const bool isSentence = popup.ShowPopupWithCounterTextValue();
    ToggleInfoPopup({&line->InfoButton->Rectangle(),
                     isSentence ? popup.CounterTextValue : Helper::GetUnitDamagePerShortInfoPopupText(*line->Data()),
                     Arrow::left, 0.5f, isSentence ? std::optional(250.f) : std::nullopt, /*Centered=*/true});
}

void UpgradeBuildingTool::OnSubInfoItemClickedEventHandler(const UIEventArgs& args) {
    UILineScaleWidget* line = nullptr;
    if (!UIEventArgsWithObj::GetParamT(args, line) || !line->Data() || !line->Data()->LineScaleSubInfoSetup) return;
    ToggleInfoPopup(
        {.At = line->SubInfoItem->PopupMarker,
         .Text = L10N::GetLocalizedOrInputValue(line->Data()->LineScaleSubInfoSetup->SubInfoPropertyInfoTextId),
         .Width = 280});
}

void UpgradeBuildingTool::FragmentsFameClickedEventHandler() {
    const int32_t skin = Card()->FragmentsDisplay->SkinClassId(),
                  fame = SkinsHelper::GetHeroSkinFragmentsFameNeeded(skin);
    const std::vector<int32_t> months = SkinsHelper::GetHeroSkinFragmentsMonth(skin);
    // A required fame below 1 reads as any, and an empty list of months reads as all year. The
    // first goes into the sentence in lower case, the second with a capital.
    const std::string from =
        fame < 1 ? Strings::Lower(Texts::Any) : TextHelper::ToDigitNumber(fame, /*smallSpaceSeparator=*/true);
    const std::string when = TextHelper::ToFirstCapital(
        months.empty() ? Texts::AllYear : GlobalConstants::FormUtilityConstants::GetMonthsStr(months));
    ToggleInfoPopup({Card()->FragmentsFamePopupMarker, FormatOrAsIs(Texts::FameFragmentsInfo, from, when),
                     Arrow::bottom, 0.2f, 280});
}

void UpgradeBuildingTool::GeneticLabItemInfoEventHandler(RectTransform& button, const std::string& description) {
    // Distance of the button from the middle of the screen, in pixels. On a screen 1920 wide, a
    // button at 700 gives -260 and pivot 0.2, one at 1000 gives 40 and pivot 0.5, and one at 1200
    // gives 240 and pivot 0.8.
    const float aside =
        Holder::UICamera->CameraComponent->WorldToScreen(button.Position()).x - float(Screen::Width()) / 2;
    ToggleInfoPopup({&button, description, Arrow::top, aside < -200 ? 0.2f : aside > 200 ? 0.8f : 0.5f, 320});
}

// Some skins explain their ability in a sentence, in place of a card.
bool UpgradeBuildingTool::ShowHeroPerkPopupIfNeeded() {
    const Form* form = Card();
    // The text key ends in the class of the displayed skin, so class 7 looks for
    // skin_ability_info_7. A skin without such a text falls through to the perk's card.
    const std::string key = Format("skin_ability_info_{0}", form ? form->FragmentsDisplay->SkinClassId() : 0);
    if (!_heroSkinPopupInfo || !form || !L10N::Contains(key)) return false;
    // These values were filled in when the skin was last shown. If they are empty, the blank line
    // before them is left out too.
    const std::string& values = form->HeroSkinAvailabilityParamsStr;
    ToggleInfoPopup({form->InfoPopupPosition, L10N::GetLocalizedL10NInfo(key) + (values.empty() ? "" : "\n\n" + values),
                     Arrow::bottom, 0.8f, 320, /*Centered=*/true});
    // True means the press has been dealt with, also when it only closed an open bubble.
    // OpenHeroPerk then opens no card.
    return true;
}

void UpgradeBuildingTool::OnShipInfoPerkItemClickedEventHandler(const UIEventArgs& args) {
    UIUnitOrderItemWidgetNormal* item = nullptr;
    if (!UIEventArgsWithObj::GetParamT(args, item)) return;
    // The item works as a switch. Turning it off brings back the ship's own description, and
    // turning it on shows the perk's in the same place.
    item->SetSelected(!item->Selected());
    const Form& form = *Card();
    if (!item->Selected()) return form.ShipInfo->RefreshDescription(form.CurrentObjectDescription);
    const Helper::Levels perk =
        Helper::LevelsOfUnit(item->Data() ? Configs().GetConfigAllUnitsByCode(item->Data()->Code) : nullptr);
    // Without a current level there is nothing to describe, so the text stays as it was although
    // the item is now selected.
    if (!perk.Current) return;
    const Info* card = form.GetInfoByClassName(std::to_string(item->Data()->ClassId));
    form.ShipInfo->RefreshDescription(
        Helper::GetLocalizedItemDescription(/*info=*/true, card, perk.Current, perk.Next, _selectedObject.get()));
}

// ---- What scripts ask

Handle<RectTransform> UpgradeBuildingTool::GetFirstActiveInBattlePerk() const {
    const Form* form = Card();
    if (!form || !form->ShipInfo->IsActiveAndEnabled()) return nullptr;
    Handle<RectTransform> first;
    for (const auto& item : form->ShipInfo->PerkItems) {
        const Ref<UnitDetails> perk = item->Data();
        if (!item->IsActiveAndEnabled() || !perk || !perk->Checked || !perk->Available) continue;
        // The first usable perk is kept unless an area healing perk follows. With another perk
        // first and area healing third, the third is returned.
        if (!first || perk->ClassId == GlobalConstants::PerksClassIds::AreaHealingPerk) first = &item->Rectangle();
    }
    return first;
}

Handle<RectTransform> UpgradeBuildingTool::GetToggleShipPerkItem() const {
    const Form* form = Card();
    // The toggle counts only while it is visible and on. A hero's perk is left out although it has
    // a card of the same kind.
    if (!form || !form->ToggleItem->IsActiveAndEnabled() || !form->ToggleItem->IsOn() || IsHeroPerk()) return nullptr;
    const int32_t classId = Number(Configs().GetConfigAllUnitsByCode(_options.UnitOrPerkCode), "class_id");
    return Holds(GlobalConstants::PerksClassIds::IdsList, classId) ? &form->ToggleItem->Rectangle() : nullptr;
}

Handle<RectTransform> UpgradeBuildingTool::CanSetCannonModule() const {
    const SetModuleViewModel* slot = Card() ? Card()->GetModuleViewModel() : nullptr;
    // The result doubles as a yes or no: it is null unless the object is a cannon with an empty
    // module slot and no other tool lies over the card.
    if (!_selectedObject || !_selectedObject->IsCannon() || ChildTool() || !slot || !slot->IsEmpty()) return nullptr;
    return dynamic_cast<RectTransform*>(slot->ItemTransform.Get());
}

void UpgradeBuildingTool::RefreshScroll() {
    if (Form* form = Card()) form->RefreshScrollItems();
}

} // namespace orvanta
