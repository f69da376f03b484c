/*
 * Runs the modal card that informs about a building, hero or unit, or offers its next level. Once
 * the form is ready its events are subscribed, and then either a caller's callback fills it or the
 * building or unit path does, setting levels and price before Form::Init. The selected object, the
 * mode and the options steer all later steps. Changes in the world fill the open card again or
 * refresh its rows. Cards can lie on top of each other, so a card restores its own values when one
 * above it goes, and Destroy takes down the children before the visited world they read.
 */
#include "tools/upgrade/UpgradeBuildingTool.h"

#include "app/signals/BaseSignals.h"
#include "battle/ai/BuildingStates.h"
#include "battle/buildings/AuroraBuilderMapObject.h"
#include "battle/buildings/CommandCenterBuilderMapObject.h"
#include "battle/buildings/DronesLaboratoryBuilderMapObject.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/buildings/HeroplaceBuilderMapObject.h"
#include "battle/buildings/MilitaryBaseBuilderMapObject.h"
#include "battle/buildings/ShipBuilderMapObject.h"
#include "battle/buildings/UnitsLabBuilderMapObject.h"
#include "battle/buildings/scenery/Statue.h"
#include "battle/defences/CCWithCannonMapObjectHelper.h"
#include "battle/heroes/Hero.h"
#include "config/ClassIds.h"
#include "config/Names.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "features/army/StatueItemData.h"
#include "features/skins/CardsHelper.h"
#include "features/skins/SkinsHelper.h"
#include "features/upgrade/CardConfigs.h"
#include "model/world/LibModel.h"
#include "model/world/ShownWorld.h"
#include "platform/account/UserInfo.h"
#include "scripting/lua/LuaHelper.h"
#include "tools/chain/ToolForms.h"
#include "ui/army/AvailableTechnologyItem.h"
#include "ui/drones/UIDroneInfoWidget.h"
#include "ui/profile/BarrierPerksScrollViewModel.h"
#include "ui/skins/SetModuleViewModel.h"
#include "ui/upgrade/UIFormInfoAndUpgrade.h"
#include "ui/widgets/UIButtonModel.h"
#include "ui/zerg/ZergCardContents.h"
#include "views/base/HomeMapView.h"

namespace orvanta {

using namespace cards;
using Helper = InfoUpgradeSetupHelper;
using Tool = UpgradeBuildingTool;

static const Registered<Tool> registered;

Ref<Tool> UpgradeBuildingTool::Create(MapView* view, MapObject* selectedObject, OpenMode mode, Options options) {
    return FactorySlot<Tool>().Create(view, selectedObject, mode, std::move(options));
}

UpgradeBuildingTool::UpgradeBuildingTool(MapView* view, MapObject* selectedObject, OpenMode mode, Options options)
    : ToolBase(view)
    , _selectedObject(selectedObject)
    , _mode(mode)
    , _options(std::move(options)) {
    // The view is used here without a null test, so a cannon upgrade must be opened with one.
    if (mode == OpenMode::BuildingUpgrade && _options.CcCannon) view->ResetHighlightClassAndAction();
}

UpgradeBuildingTool::~UpgradeBuildingTool() = default;

// On a visit, all that the card reads comes from the visited world. A card above it reads what this one does.
Task<> UpgradeBuildingTool::SetupTool(CancellationToken cancellationToken) {
    // This comes before the base setup so that the world is there when the forms are filled. A
    // card that finds a world already shown keeps _visitedWorld empty, and its Destroy then leaves
    // that world to the card below.
    if (IsVisiting() && !ShownWorld::IsAny()) _visitedWorld = New<ShownWorld>(Holder::LibModel->visit_world);
    return ToolBase::SetupTool(std::move(cancellationToken));
}

// The form is cleaned up first, while Card() can still reach it, and the base teardown follows
// once the children and the visited world are done.
void UpgradeBuildingTool::Destroy(bool stopAllJobs) {
    if (Form* form = Card()) {
        if (form->BarrierPerksScrollViewModel) form->BarrierPerksScrollViewModel->Dispose();
        form->ClearRememberedCountersValues();
        if (form->Setup) form->Setup->Rarity.clear();
    }
    _showInfoPopupCts.Cancel();
    _childWasCard = false;
    // A child card may still read the visited world, so it has to go before that world ends.
    if (ChildTool()) ChildTool()->Destroy(stopAllJobs);
    if (_visitedWorld) _visitedWorld->End();
    ToolBase::Destroy(stopAllJobs);
    _options.CustomOverrideInitFormCallback = nullptr;
    // The callback is moved out of the options before it runs, and it runs last, when the base has
    // already finished its teardown.
    std::exchange(_options.CompletedCallback, nullptr)();
}

Task<> UpgradeBuildingTool::AddChildTool(Ref<ToolBase> child) {
    // The popup goes at once, before the child is added, so it does not linger over the new tool.
    if (Form* form = Card()) form->HideInfoPopupInstantly();
    return ToolBase::AddChildTool(std::move(child));
}

void UpgradeBuildingTool::OnBeforeChildRemoved(ToolBase& child) {
    // OnChildRemoved is not given the child, so its type has to be noted here, while the object
    // still exists.
    _childWasCard = dynamic_cast<Tool*>(&child) != nullptr;
}

// Cards share their rows, so the one that lay above has left its values in ours.
void UpgradeBuildingTool::OnChildRemoved() {
    Form* form = Card();
    // The exchange stands first in the condition so that the flag is cleared even when one of the
    // other tests ends the call. Otherwise the removal of a later child could be taken for that of
    // a card.
    if (!std::exchange(_childWasCard, false) || IsDestroying() || !form) return;
    _counterRemembered = false;
    // A selected skin has values of its own in the rows, so setting up the plain fields would show
    // the wrong ones. The skin is set up again instead, without touching the title or sending
    // actions.
    if (form->SelectedSkinClassId == 0) return form->ReSetupFieldsAndScaleInfoWidgets();
    SetupAndRefreshHeroSkin(form->SelectedSkinClassId, /*skinUpgrade=*/false, /*refreshTitleAndDisplay=*/false,
                            /*sendActions=*/false);
}

// One list serves both adding and removing, so a handler added to it is also taken off. A new
// event belongs here and needs no second place.
void UpgradeBuildingTool::Listen(bool on) {
    const auto hear = [this, on](auto& event, auto handler) {
        if (on)
            event.Add(this, handler);
        else
            event.Remove(this, handler);
    };
    // These events are static and shared by all cards, so a click on one card reaches every tool
    // that is listening at that moment.
    hear(CardItemViewModelBase::OnClickedEvent, &Tool::CardItemWidgetClickedHandler);
    hear(CardItemViewModelBase::OnInfoClickedEvent, &Tool::CardItemInfoClickedHandler);
    hear(CardItemViewModelBase::OnUpgradeClickedEvent, &Tool::CardItemUpgradeClickedHandler);
    hear(SetModuleViewModelBase::ReplaceModuleEvent, &Tool::ReplaceModuleEventHandler);
    hear(SetModuleViewModelBase::ResetModuleEvent, &Tool::ResetModuleEventHandler);
    hear(SetModuleViewModelBase::SelectionBackClickedEvent, &Tool::SetModuleSelectionBackClickedEventHandler);
    hear(GeneticLabUnlockedViewModel::OnInfoEvent, &Tool::OnGeneticLabUnlockedViewModelInfoEventHandler);
    hear(GeneticLabItemViewModel::OnInfoEvent, &Tool::GeneticLabItemInfoEventHandler);
    if (!View()) return;
    hear(View()->ResearchCompleted, &Tool::ResearchCompletedHandler);
    // The home test applies only when adding. Removal is tried regardless, so the handler does not
    // stay behind if the answer of IsAtHome has changed in between.
    if (!on || IsAtHome()) hear(View()->OnlineUpdatedForUid, &Tool::OnlineUpdatedHandler);
    if (auto* home = dynamic_cast<HomeMapView*>(View())) hear(home->OnApplyChanges, &Tool::OnViewApplyChanges);
}

void UpgradeBuildingTool::ResearchCompletedHandler() { // Nothing else that a card shows has changed.
    if (_mode == OpenMode::UnitPerkUpgrade) Destroy(false);
}

// ---- The form

UpgradeBuildingTool::Form* UpgradeBuildingTool::Card() const {
    return GetForm<Form>();
}

// The proxy has to be created first, because InitBuildingUpgradeForm closes the whole tool when it
// finds none.
void UpgradeBuildingTool::AddAllForms() {
    CreateFormProxy<Form>();
    InitBuildingUpgradeForm();
}

void UpgradeBuildingTool::InitBuildingUpgradeForm() {
    if (!GetFormProxy<Form>()) return Destroy(false);
    // The setup function is handed over before ShowModal, so the form knows how to fill itself by
    // the time it is shown.
    SetupUIForm<Form>([this](Form& form) { SetupFormInfoAndUpgrade(form); });
    GetFormProxy<Form>()->ShowModal();
}

void UpgradeBuildingTool::SetupFormInfoAndUpgrade(Form& form) {
    Subscribe(form.OnCloseEvent, &Tool::OnCloseHandler);
    Subscribe(form.BackButtonEvent, &Tool::OnCloseHandler);
    Subscribe(form.OnUpgradeEvent, &Tool::OnUpgrade);
    // A click on the reason text takes the same path as the upgrade button.
    Subscribe(form.OnReasonTextEvent, &Tool::OnUpgrade);
    Subscribe(form.OnInventoryUpgradeInstantlyEvent, &Tool::OnInventoryUpgradeInstantlyEventHandler);
    Subscribe(form.YesButtonEvent, &Tool::YesButtonClickedHandler);
    Subscribe(form.CancelButtonEvent, &Tool::CancelButtonClickedHandler);
    Subscribe(form.BarrierPerkItemWidgetClickedEvent, &Tool::BarrierPerkWidgetClickedEventHandler);
    Subscribe(form.HeroSkinItemWidgetClickedEvent, &Tool::HeroSkinItemWidgetClickedEventHandler);
    Subscribe(form.HeroSkinInfoButtonClickedEvent, &Tool::HeroSkinInfoButtonClickedEventHandler);
    Subscribe(form.UpgradeHeroSkinClickedEvent, &Tool::UpgradeHeroSkinClickedEventHandler);
    Subscribe(form.ApplyHeroSkinButtonClickedEvent, &Tool::ApplyHeroSkinButtonClickedEventHandler);
    Subscribe(form.OnScrollItemEvent, &Tool::ScrollItemClickedHandler);
    Subscribe(EvolutionWidgetViewModel::OnClickedEvent, &Tool::OnEvolutionItemClickedEventHandler);
    Subscribe(form.UnderFieldsInfoButtonEvent, &Tool::UnderFieldsInfoButtonHandler);
    Subscribe(form.BarrierPerkInfoClickedEvent, &Tool::ShowBarrierPerkInfo);
    Subscribe(form.OnSubInfoItemClickedEvent, &Tool::OnSubInfoItemClickedEventHandler);
    Subscribe(form.OnInfoButtonItemClickedEvent, &Tool::OnInfoButtonItemClickedEventHandler);
    Subscribe(form.OnShipInfoPerkItemClickedEvent, &Tool::OnShipInfoPerkItemClickedEventHandler);
    Subscribe(form.FragmentsFameClickedEvent, &Tool::FragmentsFameClickedEventHandler);
    Subscribe(form.FragmentsInfoButtonClickedEvent, &Tool::FragmentsInfoButtonClickedEventHandler);
    Subscribe(form.ConnectedDroneClicked, &Tool::OpenHeroDronesForm);
    // The override replaces the usual filling altogether, but the subscriptions above still hold.
    // A callback that wants the standard content has to call InitInfoAndUpgradeForm itself.
    if (_options.CustomOverrideInitFormCallback) return _options.CustomOverrideInitFormCallback(*this, form);
    InitInfoAndUpgradeForm(form, /*setupRenderer=*/true);
}

// Building modes need a selected object, and all other modes need a unit or perk code other than
// 0. Without these the form is left as it was, and neither the drone nor the signal follows.
void UpgradeBuildingTool::InitInfoAndUpgradeForm(Form& form, bool setupRenderer) {
    const bool isOfBuilding = _mode == OpenMode::BuildingInfo || _mode == OpenMode::BuildingUpgrade;
    if (_mode == OpenMode::None || (isOfBuilding ? !_selectedObject : _options.UnitOrPerkCode == 0)) return;
    _counterRemembered = false; // The form forgets them with each Init.
    if (isOfBuilding)
        InitForBuilding(form, setupRenderer);
    else if (!InitForUnit(form, setupRenderer))
        return;
    ShowDrone(form);
    Holder::Signals->Fire(UpgradeBuildingsInfoShownSignal{this});
}

// Levels go onto the form first because the price is worked out from NextLevelItemConfig. In info
// mode no price is asked for, and the buffs, which an upgrade card shows as none, are filled
// instead.
void UpgradeBuildingTool::InitForBuilding(Form& form, bool setupRenderer) {
    MapObject& object = *_selectedObject;
    const bool info = IsInfoMode();
    if (const auto* statue = dynamic_cast<Statue*>(&object); statue && info) form.Statue = statue->GetCurrentStatue();
    if (object.IsHeroplace())
        SetConfigDataAndListsForHeroplace(form);
    else
        SetConfigDataAndListsDataForObj(form);
    const bool gray = !info && FillUpgradeCostForBuilding(form);
    form.UnderDroneBayBuff = info && object.UnderDroneBayBuff();
    form.AuraDmgIncreaseBuff = info ? object.GetAuraDmgIncreaseVal() : 0;
    form.IsUnit = object.IsHeroplace();
    form.IsCommandCenter = !info && dynamic_cast<CommandCenterBuilderMapObject*>(&object);
    form.CcCannon = _options.CcCannon;
    form.SquadCannonMode = _options.SquadCannon;
    form.NextCcWithCannonInUpgrade = !info && Helper::GetFirstCcCannonCode(object.Properties()) > 0;
    form.GrayScaleUnderFieldsInfoButton = GetGrayScaleUnderFieldsInfoButton();
    form.Init({.Info = info,
               .HpDronBay = info && !form.IsUnit ? object.HPBuffValue : 0,
               .OurWorld = !IsVisiting(),
               .SelectedObject = _selectedObject,
               .SetupRenderer = setupRenderer,
               .IsWatchingProfile = _options.ForProfile});
    // The gray state was found before Init but is applied after it, and only an upgrade card has
    // it set.
    if (!info) form.SetUpgradeButtonGray(gray);
    RefreshSetModuleWidget(/*checkCardsByOwnerClassId=*/true);
}

// Returns false only for an upgrade card whose code has no config, which makes the caller skip the
// drone and the signal. An info card counts as shown either way.
bool UpgradeBuildingTool::InitForUnit(Form& form, bool setupRenderer) {
    const bool info = IsInfoMode(), heroPerk = IsHeroPerk();
    Dictionary* config = Configs().GetConfigAllUnitsByCode(_options.UnitOrPerkCode);
    if (config) form.SetLevels(Helper::LevelsOfUnit(config));
    if (heroPerk && !info) SetHeroPerkNextLevelConfig(form);
    // A hero perk gets no price here, so its button is never gray from this path. Other units go
    // through SetCostUnitPerk.
    const bool gray = !info && !heroPerk && SetCostUnitPerk(form);
    form.UnderDroneBayBuff = false;
    form.AuraDmgIncreaseBuff = 0;
    form.IsUnit = true;
    form.Init(
        {.Info = info,
         .OurWorld = !IsVisiting(),
         .SelectedObject = heroPerk ? _selectedObject : nullptr,
         .DescriptionParam = heroPerk ? GetNextHeroLevelWhenPerkUpgraded() : "",
         .CodeForProfileModel = info ? GetHeroPerkCodeForProfile() : 0,
         .SetupRenderer = setupRenderer,
         .IsWatchingProfile = _options.ForProfile,
         .LaboratoryMapId = !info && _selectedObject ? std::optional(_selectedObject->ObjectId()) : std::nullopt});
    if (info) return true;
    form.SetUpgradeButtonGray(gray);
    // Only classes in the perk list have their parameters adjusted to the ship skin, and this
    // happens after Init. For all others the result just tells whether a config was found.
    if (!Holds(GlobalConstants::PerksClassIds::IdsList, Number(config, "class_id"))) return config != nullptr;
    ControlPerkParametersByShipSkin(form);
    return true;
}

bool UpgradeBuildingTool::IsHeroPerk() const {
    return Holds(DictionaryUtils::GetListOrEmpty(Configs().GetConfigAllUnitsByCode(_options.UnitOrPerkCode), "classes"),
                 "hero_perks");
}

// Gives 0 unless a hero perk is looked at from a profile and the selected object leads to a hero.
int32_t UpgradeBuildingTool::GetHeroPerkCodeForProfile() const {
    const Hero* hero = _options.ForProfile && IsHeroPerk() ? HeroOf(_selectedObject.get()) : nullptr;
    return hero ? hero->Code() : 0;
}

// Not every level of a hero makes his perk stronger.
void UpgradeBuildingTool::SetHeroPerkNextLevelConfig(Form& form) const {
    const Hero* hero = HeroOf(_selectedObject.get());
    if (!hero) return;
    const Helper::Levels levels = Helper::LevelsOfUnit(hero->Properties());
    // If the perk code is 7 on both levels, the next level shown is made equal to the current one,
    // and the card promises no gain. If it goes from 7 to 8, the levels set earlier stay.
    if (MapObjectProps(levels.Current).HeroPerkCode() == MapObjectProps(levels.Next).HeroPerkCode())
        form.NextLevelItemConfig = form.CurrentObjectData;
}

// While a building is upgraded it has its new code already, but its card shows the level that still acts.
void UpgradeBuildingTool::SetConfigDataAndListsDataForObj(Form& form) {
    MapObject* object = _selectedObject.get();
    // An unknown code gives empty levels, which replace what the form held before.
    form.SetLevels(Helper::GetConfigsForBuildings(object->Code()).value_or(Helper::Levels()));
    Dictionary* before = ItemAt(object->Properties(), "UpgradeFrom");
    // This must follow SetLevels, which would overwrite it. All three conditions are needed: a
    // stored earlier level, a running process, and an upgrade as the reason for that process.
    if (before && object->ObjStateIs<BuildingProcessState>() && object->UpgradeOrUpgShipClass())
        form.CurrentObjectData = before;
    // On an upgrade card this reads the next level, so it cannot move above SetLevels.
    SetAvailableTechnologyData(form);

    // Each cast covers one kind of building. For the rest the list on the form is not touched.
    if (dynamic_cast<ShipBuilderMapObject*>(object))
        form.AvailablePerksOrLabUnits = Helper::GetAvailablePerks(object, View()->Aurora.get());
    if (const auto* aurora = dynamic_cast<AuroraBuilderMapObject*>(object))
        form.AvailablePerksOrLabUnits = aurora->GetAvailableUnits().value_or(MapObject::Names());
    if (const auto* lab = dynamic_cast<UnitsLabBuilderMapObject*>(object))
        form.AvailablePerksOrLabUnits = lab->GetAvailableUnits().value_or(MapObject::Names());
    // The unit count of a spaceport is kept by the factory tied to its id, not by the base itself.
    // If no such factory is found, both numbers on the form stay as they are.
    if (!dynamic_cast<MilitaryBaseBuilderMapObject*>(object)) return;
    if (const auto* factory =
            dynamic_cast<FactoryBuilderMapObject*>(View()->FindFactoryForSpaceportId(object->ObjectId()))) {
        form.SpaceportCurrentUnits = factory->Total();
        form.SpaceportUnitsLimit = factory->GetLimit();
    }
}

void UpgradeBuildingTool::SetConfigDataAndListsForHeroplace(Form& form) {
    const Hero* hero = HeroOf(_selectedObject.get());
    // In a profile the code comes from the hero's entry in the model, otherwise from the place he
    // stands on. The static_cast relies on InitForBuilding having tested IsHeroplace.
    const int32_t code = hero && _options.ForProfile
                             ? Holder::LibModel->Get(WorldSections::Heroes, std::to_string(hero->ObjectId()), "code")
                             : static_cast<HeroplaceBuilderMapObject&>(*_selectedObject).GetHeroCode();
    form.SetLevels(Helper::LevelsOfUnit(Configs().GetConfigHeroByCode(code)));
}

std::string UpgradeBuildingTool::GetNextHeroLevelWhenPerkUpgraded() const {
    const Hero* hero = HeroOf(_selectedObject.get());
    if (!hero) return {};
    Dictionary* level = hero->Properties();
    // The walk follows UpgradeTo for at most as many steps as levels are left. A hero at level 4
    // of 10 gets up to six; if level 5 keeps his perk and level 6 changes it, the text names 6. No
    // change up to the top, or a break in the chain, gives an empty text.
    for (int32_t left = Number(Helper::LevelsOfUnit(level).Max, "level") - hero->GetLevel(); left > 0; --left) {
        level = UnitAt(level, "UpgradeTo");
        if (!level) break;
        if (MapObjectProps(level).HeroPerkCode() != hero->PerkCode())
            return FormatOrAsIs(GlobalConstants::FormBuildingUpgradeConstants::NextLevelPerkFormat,
                                Number(level, "level"));
    }
    return {};
}

// The returned error flag is what callers pass on as the gray state of the upgrade button, so
// reason and button agree.
static bool ShowPrice(Tool::Form& form, const Helper::UpgradeCost& price) {
    form.ReasonText = price.ErrorStr;
    form.NeedToShowRequiredItemsLayout = price.HasUpgradeExtractorsError;
    form.RequiredLevelUpItemsCount = price.RequiredLevelUpItemsCount;
    return price.IsError;
}

bool UpgradeBuildingTool::FillUpgradeCostForBuilding(Form& form) const {
    const Helper::UpgradeCost price = Helper::GetUpgradeCostForBuilding(
        View(), form.NextLevelItemConfig.get(), *_selectedObject, _options.CcCannon, _options.Upgrade2);
    form.Cost = price.Cost;
    return ShowPrice(form, price);
}

// The scripts make the button of a research, with its price.
bool UpgradeBuildingTool::SetCostUnitPerk(Form& form) const {
    // Without a laboratory or a current level nothing can be priced. The true returned here makes
    // the button gray, and the cost fields stay untouched.
    if (!_selectedObject || !form.CurrentObjectData) return true;
    const Dictionary* next = form.NextLevelItemConfig.get();
    const Dictionary question{{"unit_class_id", Number(next, "class_id")}};
    // The price is part of the button model that the script returns, so the form's own cost is
    // cleared to keep an older one from showing. Reason and error still come from the helper
    // below.
    form.Cost = nullptr;
    form.UpgradeButtonModel =
        Holder::LuaHelper->CallFunction<UIButtonModel>("zo.getUnitUpgradeButton", LuaHelper::Twice(question.Copy()));
    return ShowPrice(form, Helper::GetUpgradeCostForUnitPerk(View(), _selectedObject.get(), next));
}

// True means gray. A hero place is gray without a hero or without his perk popup, a squad unless
// it is a cannon squad. Any other object is gray only on a cannon card whose perk code is 0, so a
// plain building is not.
bool UpgradeBuildingTool::GetGrayScaleUnderFieldsInfoButton() const {
    if (!_selectedObject) return true;
    const Hero* hero = HeroOf(_selectedObject.get());
    if (_selectedObject->IsHeroplace()) return !hero || !hero->PerkPopup();
    if (_selectedObject->IsSquad()) return !_selectedObject->IsSquadCannon();
    return _options.CcCannon && CCWithCannonMapObjectHelper::GetCannonPerkCode(_selectedObject->ObjectId()) == 0;
}

void UpgradeBuildingTool::ShowDrone(Form& form) const {
    const Hero* hero = HeroOf(_selectedObject.get());
    // An empty value is passed on too, which takes a drone shown earlier off the form.
    form.SetConnectedDrone(hero ? GetHeroDroneData(hero->ObjectId()) : std::nullopt);
}

std::optional<HeroDroneData> UpgradeBuildingTool::GetHeroDroneData(int32_t heroId) const {
    LibModel& model = *Holder::LibModel;
    const int32_t classId = model.GetOurOrVisitValue(WorldSections::Heroes, std::to_string(heroId), "connected_drone");
    if (classId == 0) return {};
    const Dictionary* drone =
        Configs().GetConfigAllUnitsByCode(model.GetUnitCodeByClassFromWorld(classId, /*opponentWorld=*/false));
    const auto& lab = View()->DronesLaboratory;
    // A drone counts as being upgraded when the laboratory's entry names its class. Class 0 has
    // already returned above, so a laboratory whose upgrade_class is 0 cannot match by accident.
    const bool isUpgraded = lab && model.GetOurOrVisitValue(WorldSections::Map, std::to_string(lab->ObjectId()),
                                                            "upgrade_class") == classId;
    return HeroDroneData{classId, std::to_string(classId), Number(drone, "level"), isUpgraded};
}

void UpgradeBuildingTool::RefreshSetModuleWidget(bool checkCardsByOwnerClassId) {
    Form* form = Card();
    if (!form) return;
    // Asked with a class, this finds modules that go with that class; asked with a map id, those
    // tied to this very object. The first decides whether a slot is shown, the second what lies in
    // it.
    const auto modules = [](std::optional<int32_t> ownerClassId, std::optional<int32_t> ownerMapId) {
        return Holder::CardsHelper->GetCards({}, {}, {}, CardType::module, ownerClassId, ownerMapId);
    };
    const bool mayCarry =
        _selectedObject && Number(form->CurrentObjectData, "slots") > 0 && !_options.ForProfile && !IsVisiting();
    // A null model means no slot at all, while a slot with an empty model is shown as free.
    // Passing false for the flag skips the card test, so the slot then appears even if no module
    // fits.
    if (!mayCarry || (checkCardsByOwnerClassId && modules(_selectedObject->ClassId(), {}).empty()))
        return form->SetupModule(nullptr);
    const std::vector<CardItem> carried = modules({}, _selectedObject->ObjectId());
    const auto slot = New<SetModuleViewModel>();
    // Only the first module found is shown, even if the object has several.
    slot->SetModel(carried.empty() ? std::nullopt : std::optional(carried.front()));
    form->SetupModule(slot);
}

// ---- Changes of the world

void UpgradeBuildingTool::OnViewApplyChanges(const Changes& changes) {
    Form* form = Card();
    if (!_selectedObject || !form || _mode == OpenMode::UnitPerkUpgrade) return;
    const auto isOfOurCard = [this](const ChangeValue& change) {
        return change.Class == WorldSections::Cards &&
               Holder::LibModel->Get(WorldSections::Cards, change.Object, "map_id") == _selectedObject->ObjectId();
    };
    const Hero* hero = HeroOf(_selectedObject.get());
    const bool cardChanged = changes.FindChange(isOfOurCard) != nullptr;
    // Form::Init is costly to the user's view, as it fills the whole card anew, so other changes
    // end here. What counts is a card tied to this object or any change to the hero's own entry.
    if (!cardChanged && !(hero && changes.HasChange("heroes", std::to_string(hero->ObjectId())))) return;
    _counterRemembered = false;
    form->Init(
        {.OurWorld = !IsVisiting(), .SelectedObject = _selectedObject, .IsWatchingProfile = _options.ForProfile});
    ShowDrone(*form);
    // A change to the hero alone leaves the module slot as it is.
    if (cardChanged) RefreshSetModuleWidget(/*checkCardsByOwnerClassId=*/true);
}

void UpgradeBuildingTool::OnlineUpdatedHandler(const std::string& name) {
    Form* form = Card();
    // Rows are shared between cards, so nothing is refreshed while a child tool is open. Beyond
    // that, only the user's own name and an info card of a squad pass.
    if (!form || name != Holder::UserInfo->userName() || ChildTool() || !IsInfoMode() || !_selectedObject ||
        !_selectedObject->IsSquad())
        return;
    // The list is renewed before the rows are refreshed from it. There is no new Init, so the rest
    // of the open card stays as it is.
    SetAvailableTechnologyData(*form);
    form->RefreshScrollFieldsAndScaleInfoWidgetsForOpenedForm();
}

} // namespace orvanta
