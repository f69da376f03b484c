/*
 * Sets up the deploy stage of a battle, keeps its forms up to date and takes it down again.
 * SetupTool starts it, AddForm creates forms by name, and Listen connects the events of view,
 * camera and widgets to the handlers. When the deploy bar is set up, InitUnits and InitPerks build
 * _units and _perks from the battle view, and the bar gets the same lists that the landing code
 * later spends from. Code that needs the bar reaches it through SetupFormDeploy or GetFormDeploy,
 * which choose between its two kinds by one flag.
 */
#include "tools/deploy/DeployTool.h"

#include "app/managers/MessagesManager.h"
#include "app/managers/PauseManager.h"
#include "app/root/App.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "battle/combat/UnitParams.h"
#include "battle/heroes/Hero.h"
#include "battle/objects/MapObject.h"
#include "config/ClassIds.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Feature.h"
#include "config/Names.h"
#include "config/texts/ObjectsManipulationStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "debug/console/DebugTool.h"
#include "debug/console/MatchmakingDebugTool.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/base/text/Strings.h"
#include "features/deploy/DeploySettingsHelper.h"
#include "features/deploy/PerksDeployHelper.h"
#include "features/deploy/ZergDeployHelper.h"
#include "features/drones/HeroDronesModel.h"
#include "features/zerg/RuzozHelper.h"
#include "model/modifiers/ModifierValues.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "platform/social/SocialConnectionHelper.h"
#include "scripting/lua/LuaHelper.h"
#include "sync/records/SyncData.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/dialogs/MessagesTool.h"
#include "tools/replay/StreamingTool.h"
#include "tools/settings/ExitTool.h"
#include "ui/army/UnitsInBattleConfigsHelper.h"
#include "ui/battle/UIFormAttackTimer.h"
#include "ui/battle/UIFormBattleButtons.h"
#include "ui/battle/UIFormEmoticons.h"
#include "ui/battle/UIFormNavigationHelp.h"
#include "ui/battle/UIFormRecordScreen.h"
#include "ui/battle/UIFormResourcesInBattle.h"
#include "ui/deploy/DeployUnitsInfo.h"
#include "ui/deploy/UIChooseHeroSkinPopupContentWidget.h"
#include "ui/deploy/UIChooseZergPopupContentWidget.h"
#include "ui/deploy/UIFormDeployUnits.h"
#include "ui/deploy/UIFormDeployUnitsSwitchable.h"
#include "ui/forms/Shown.h"
#include "ui/forms/UIFormProxy.h"
#include "ui/forms/UIHelper.h"
#include "ui/forms/UIScreenshoter.h"
#include "ui/hud/UIFormPlayer.h"
#include "ui/hud/UIFormWait.h"
#include "ui/hud/UIFormWebSettingsButtons.h"
#include "ui/story/UIFormCursorMarker.h"
#include "ui/text/ZoText.h"
#include "views/battle/BattleMapView.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraRaycastControl.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

using namespace GlobalConstants;

// TwoRowsPerksInDeploy reads _battleMapView while the members are still being initialised. Members
// are initialised in the order of their declaration, so _battleMapView must stay declared before
// _twoRowsPerksInDeploy.
DeployTool::DeployTool(BattleMapView* view, PlayerPrefsManager& prefs, LibModel& libModel, ConfigQueryHelpers& queries,
                       DeploySettingsHelper& deploySettings, UnitsInBattleConfigsHelper& unitsInBattle,
                       SignalBus& signalBus)
    : ToolBase(view)
    , _battleMapView(view)
    , _prefs(prefs)
    , _libModel(libModel)
    , _queries(queries)
    , _deploySettings(deploySettings)
    , _unitsInBattle(unitsInBattle)
    , _signalBus(signalBus)
    , _unitsTotalHousingSpace(libModel.GetFromOurWorldNoDry(WorldSections::User, "units", "count"))
    , _isSeparateDeploy(deploySettings.IsSeparateDeployControl())
    , _twoRowsPerksInDeploy(TwoRowsPerksInDeploy()) {
    _unitsInBattle.ResetCache();
}

DeployTool::~DeployTool() = default;

Task<> DeployTool::SetupTool(CancellationToken token) {
    UpdateBattleTrophies();
    co_await ToolBase::SetupTool(token);
    // The tool may have been cancelled or begun to close during the wait above. Without this check
    // the lines below would work on the camera and forms of a tool that is going away.
    if (token.IsCancelled() || IsDestroying()) co_return;
    _cursorMarkerHelpIsActive = ShouldShowFormCursorMarker();
    // Destroy switches this off again, so the two have to be kept as a pair.
    Holder::GameCamera->DragControl()->AutoTouchEnabled = true;
    // The handlers for timer and resources are called by hand to give the forms their first
    // values, without waiting for the view's first event. The ready signal goes last, when this
    // has been done.
    BattleTimerHandler();
    SetButtons();
    ResourcesUpdateHandler();
    TryShowNextNotification();
    WarnOfFullStorages();
    _signalBus.Fire<OnDeployToolIsReadySignal>();
}

// What finds no room is lost, and until the first unit lands the player can still leave. So the warning stays.
void DeployTool::WarnOfFullStorages() {
    const BattleMapView& view = *_battleMapView;
    const UserInfo& user = *Holder::UserInfo;
    std::vector<std::string> scarce; // the room for each good that has too little
    bool hasAny = false;
    const auto compare = [&](ResourceType good, int32_t offered, int32_t has, int32_t limit) {
        // Storage can hold more than its limit, and max turns that into no room instead of a
        // negative number. With a limit of 1000, 900 stored gives a room of 100 and 1200 stored
        // gives 0.
        const CostValueType room(std::max(0, limit - has), good);
        // Set by any good that is on offer and has some room, even one with room enough. So the
        // harder message, NoRoomForLoot, appears when none of the offered goods can be stored at
        // all.
        hasAny |= offered > 0 && room.Value > 0;
        // An offer of 0 is never scarce, since room is at least 0. An offer of 300 against a room
        // of 100 is, and the text then names the 100 that still fits.
        if (room.Value < offered)
            scarce.push_back(
                room.GetCostWithTag(/*checkEnoughResources=*/false, /*iconFromRight=*/true, /*showPlus=*/false));
    };
    compare(ResourceType::minerals, view.MineralsAvailable, user.minerals, user.mineralsLimit);
    compare(ResourceType::uranium, view.UraniumAvailable, user.uranium, user.uraniumLimit);
    compare(ResourceType::gold_ore, view.GoldOreAvailable, user.gold_ore, user.goldOreLimit);
    if (scarce.empty()) return;
    const std::string warning =
        hasAny ? FormatOrAsIs(ObjectsManipulationStrings::LittleRoomForLoot.Text(), Strings::Join(", ", scarce))
               : std::string(ObjectsManipulationStrings::NoRoomForLoot);
    SetupUIForm<UIFormResourcesInBattle>(
        [warning](UIFormResourcesInBattle& form) { ShowText(form.LittleRoomLabel, warning); });
}

void DeployTool::Destroy(bool stopAllJobs) {
    // A second call, or one while the application quits, goes straight to the base class. The
    // cleanup below uses shared services and must not run twice or during shutdown.
    if (IsDestroying() || Holder::AppGlobalState->Quitting) return ToolBase::Destroy(stopAllJobs);
    // ArrowText belongs to the form class and not to this tool, so it would outlive the tool and
    // turn up the next time the marker is used.
    UIFormCursorMarker::ArrowText.clear();
    Holder::SocialConnectionHelper->Reset();
    ClearAllMessages();
    Holder::GameCamera->DragControl()->AutoTouchEnabled = false;
    if (ToolBase* messages = Holder::MessagesManager->MessagesTool()) messages->RemoveChildTool(false);
    // Popups still waiting on this token are told to stop before the base class takes the tool
    // down.
    _showPopupCts.Cancel();
    ToolBase::Destroy(stopAllJobs);
}

void DeployTool::AddAllForms() {
    for (const std::string_view name : {"UIFormDeployUnits", "UIFormResourcesInBattle", "UIFormAttackTimer",
                                        "UIFormBattleButtons", "UIFormPlayer", "UIFormEmoticons", "UIFormWait"})
        AddForm(name);
    if (IsShowNavigationHelp()) AddForm("UIFormNavigationHelp");
    if (DebugTool::MATCHMAKING_DEBUG) AddForm("UIFormMatchmakingDebugInDeploy");
}

void DeployTool::AddForm(std::string_view name) {
    // The template takes the form type from the parameter of the setup method, so a form with a
    // plain setup needs one line below. The setup is registered before the form is shown.
    const auto show = [this]<class T>(void (DeployTool::*setup)(T&), std::string_view canvas = "MainCanvas") {
        RegisterProxy<T>([this, setup](T& form) { (this->*setup)(form); })->Show(canvas);
    };
    // Either name leads to the bar that _isSeparateDeploy asks for, so callers need not know which
    // it is. The proxy is created before SetupFormDeploy, which follows the same flag and so
    // addresses the bar just made.
    if (name == "UIFormDeployUnits" || name == "UIFormDeployUnitsSwitchable") {
        const Ref<UIFormProxy> bar =
            _isSeparateDeploy ? CreateFormProxy<UIFormDeployUnitsSwitchable>() : CreateFormProxy<UIFormDeployUnits>();
        SetupFormDeploy([this](UIFormDeployBase& form) { SetupFormDeployUnits(form); });
        return bar->Show("MainCanvas");
    }
    if (name == "UIFormBattleButtons") return show(&DeployTool::SetupFormBattleButtons);
    if (name == "UIFormResourcesInBattle") return show(&DeployTool::SetupFormResourcesInBattle);
    if (name == "UIFormPlayer") return show(&DeployTool::SetupFormPlayer);
    if (name == "UIFormEmoticons") return show(&DeployTool::SetupFormEmoticons, "");
    if (name == "UIFormWebSettingsButtons") return show(&DeployTool::SetupFormWebSettingsButtons);
    if (name == "UIFormMatchmakingDebugInDeploy") return show(&DeployTool::SetupFormMatchmakingDebug);
    if (name == "UIFormCursorMarker") return show(&DeployTool::SetupFormCursorMarker, "TopCanvas");
    if (name == "UIFormRecordScreen")
        RegisterProxy<UIFormRecordScreen>([this](UIFormRecordScreen& form) {
            _recordButtons.SetupFormRecordScreen(form, {this, &DeployTool::PlayHandler});
        })->Show("MainCanvas");
    if (name == "UIFormAttackTimer" && ShouldShowFormAttackTimer())
        CreateFormProxy<UIFormAttackTimer>()->Show("MainCanvas");
    // This form is created but not shown here.
    if (name == "UIFormWait") CreateFormProxy<UIFormWait>();
    if (name == "UIFormNavigationHelp") {
        // The setup is registered in any case, but the form is shown here just when the tutorial
        // is over.
        RegisterProxy<UIFormNavigationHelp>([this](UIFormNavigationHelp& form) { SetupFormNavigation(form); });
        if (_libModel.TutorialCompleted()) ShowUIForm<UIFormNavigationHelp>("MainCanvas");
    }
}

// One list serves for connecting and disconnecting, so a handler added here is also removed here.
// Some of the events are static and outlive the tool; without the call with false they could go on
// calling it after its end.
void DeployTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    const GameCamera& camera = *Holder::GameCamera;
    wire(camera.RaycastControl()->OnRaycastHitCallback, &DeployTool::OnRaycastHit);
    // Automatic touches share the handler of real ones and so pass the same checks and the same
    // queue.
    wire(camera.RaycastControl()->OnAutoTouchCallback, &DeployTool::OnRaycastHit);
    // The feature is asked only when connecting. Disconnecting always runs, so a handler does not
    // stay behind if the feature has been switched off in the meantime.
    if (!listen || Feature::MapObjectHighlightUnderMouse())
        wire(camera.DragControl()->OnMouseMoveRayCallback, &ToolBase::ControlHighlightOnMouseMove);

    BattleMapView& view = *_battleMapView;
    wire(view.BattleEnd, &DeployTool::BattleEndHandler);
    wire(view.BattleBegin, &DeployTool::BattleBeginHandler);
    wire(view.BattleTimer, &DeployTool::BattleTimerHandler);
    wire(view.ResourcesUpdate, &DeployTool::ResourcesUpdateHandler);
    wire(view.CurrentDeployedUnitsChanged, &DeployTool::UpdateOnlineUnitsAndLarvaCounters);
    wire(view.PerkCooldownChanged, &DeployTool::PerksCooldownChanged);
    wire(view.HeroDestroyed, &DeployTool::HeroDestroyedHandler);
    wire(view.EmotionReceivedEvent, &DeployTool::EmotionReceivedHandler);
    wire(view.SubscriberLeftBattle, &DeployTool::SubscribersChangedEventHandler);
    wire(view.ControlPerkUsed, &DeployTool::ControlPerkUsedHandler);
    if (view.ZergDeployHelper) wire(view.ZergDeployHelper->ResourceHaveChanged, &DeployTool::RefreshUnitsScroll);

    _recordButtons.Listen(listen ? Callback<void()>(this, &DeployTool::OnPreviewReady) : Callback<void()>());
    wire(StreamingTool::SubscribersAddedEvent, &DeployTool::SubscribersChangedEventHandler);
    wire(Hero::OnHeroReceiveDamage, &DeployTool::HeroReceiveDamageHandler);
    wire(PauseManager::Paused, &DeployTool::PausedHandler);
    wire(UIChooseHeroSkinWidget::OnItemClickedEvent, &DeployTool::ChooseHeroSkinWidgetClickedEventHandler);
    wire(UIPopupDeployUnitWidget::OnItemClickedEvent, &DeployTool::OnPopupDeployUnitWidgetClickedEventHandler);
    wire.Signal<DialogActivityChangedSignal>(_signalBus, &DeployTool::OnDialogActivityChangedHandler);
    const Ref<SyncData>& response = Holder::AppGlobalState->LastResponse;
    // When connecting, the method ends here unless the last response asks for the battle to be
    // saved. A new event that every battle needs must therefore go above this line. Disconnecting
    // carries on and removes the rest in either case.
    if (listen && !(response && response->require_save_battle)) return;
    if (Holder::App) wire(Holder::App->ResponseReceived, &DeployTool::OnResponseReceived);
    wire.Signal<QueueResponseSignal>(_signalBus, &DeployTool::OnQueueResponseSignal);
}

void DeployTool::SetupFormDeploy(const std::function<void(UIFormDeployBase&)>& setup) {
    if (_isSeparateDeploy)
        SetupUIForm<UIFormDeployUnitsSwitchable>(setup);
    else
        SetupUIForm<UIFormDeployUnits>(setup);
}

// Gives null while the bar does not exist, so a caller has to test the result before using it.
UIFormDeployBase* DeployTool::GetFormDeploy() const {
    if (_isSeparateDeploy) return GetForm<UIFormDeployUnitsSwitchable>();
    return GetForm<UIFormDeployUnits>();
}

// The pointer is borrowed from the form and should not be kept, since the selection can change.
const DeployUnitsInfo* DeployTool::GetSelectedData() const {
    return GetFormDeploy() ? GetFormDeploy()->SelectedDeployUnitsInfo.get() : nullptr;
}

// The order counts. Events are connected first, so that nothing the form raises during setup is
// missed. The lists are built before they are handed over, and a card is selected last, when the
// form has its units and perks.
void DeployTool::SetupFormDeployUnits(UIFormDeployBase& form) {
    Subscribe(form.DeployUnitWidgetClickedEvent, &DeployTool::DeployUnitItemClickedHandler);
    Subscribe(form.SelectedItemChangedEvent, &DeployTool::SelectedItemChangedHandler);
    Subscribe(form.ShowChooseSkinDiaogEvent, &DeployTool::ShowChooseHeroSkinPopupEventHandler);
    Subscribe(form.ShowChooseShipSkinDialogEvent, &DeployTool::ShowChooseShipSkinPopupEventHandler);
    Subscribe(form.ShipSkinItemWidgetClickedEvent, &DeployTool::ShipSkinItemWidgetClickedEventHandler);
    form.ResetForm();
    form.SetFormMode(UIFormDeployBase::Mode::UnitsAndPerks);
    // The zerg dialog and the larva display belong to the plain bar; the switchable one skips this
    // block.
    if (auto* plain = As<UIFormDeployUnits>(&form)) {
        Subscribe(plain->ShowChooseZergDialogEvent, &DeployTool::ShowChooseZergPopupEventHandler);
        plain->SetLarvaActive(Holder::RuzozHelper->BuilderBlackHoleState() ==
                              BuilderBlackHoleStates::ZergBaseAvailable);
    }
    form.SetChooseHeroSkinIsAvailable(true);
    InitUnits();
    InitPerks();
    // The form gets a bare pointer while the view keeps the helper, so the form must not use it
    // after the view is gone.
    form.ZergDeployHelper = _battleMapView->ZergDeployHelper.get();
    form.SetUnits(_units);
    form.SetPerks(_perks);
    form.ControlUnitPerksItemsVisibilityByItemsCount();
    UpdateOnlineUnitsAndLarvaCounters();
    UpdateDeployedUnitHousingSpaceInfo();
    form.ShowTutorialHelpText();
    form.InitializePerksItems();
    SetSelectedUnit(form);
    SetControlShipSkin(ControlShipSkinIsAvailable());
}

// Builds the list anew in a fixed order: heroes, zergs, ordinary units, squad. That order also
// settles ties in GetSelectedDataItem, where the earlier of two equal items wins.
void DeployTool::InitUnits() {
    const BattleMapView& view = *_battleMapView;
    _units.clear();
    for (const Ref<MapObject>& hero :
         UIHelper::GetSortedHeroes(view.AttackerHeroes, [](const auto& hero) { return hero->ClassId(); })) {
        _units.push_back(New<DeployItemData>(hero->ClassId(), 1));
        _units.back()->IsHero = true;
    }
    // Each zerg gets an entry of its own with a count of 1 and its cell, so two of the same class
    // on different cells remain two cards.
    for (const ZergData& zerg : view.GetRuzoz(/*skipIfNotEnoughLarva=*/true))
        _units.push_back(New<DeployItemData>(zerg.ClassId, 1, zerg.CellId));
    // The first object of a group gives the class for the whole group, hence the test for an empty
    // one. A group of 12 becomes one entry with a count of 12. A class found in the list already,
    // such as a hero's, is not added again.
    for (const auto& [code, group] : view.UnitsGeneral)
        if (!group.empty() && !FindDeployItem(_units, group.front()->ClassId()))
            _units.push_back(New<DeployItemData>(group.front()->ClassId(), int32_t(group.size())));
    if (view.CanDeploySquad()) _units.push_back(New<DeployItemData>(ObjectsClassIds::Squad, 1));
}

void DeployTool::InitPerks() {
    _perks.clear();
    // With an empty list Decide finds no entry here for any class, so nothing counts as an
    // ordinary perk.
    if (_battleMapView->DisablePerks()) return;
    const bool takesAll = _libModel.StreamingReplay || _libModel.CampaignDefence;
    for (const std::string& perk : _battleMapView->AvailablePerks) {
        const int32_t classId = Strings::ParseInt(perk).value_or(0);
        // A perk the player has never set counts as switched on, because the default is 1; a
        // stored 0 leaves it out. Streaming replays and campaign defence ignore this choice and
        // take each available perk.
        if (takesAll || _prefs.GetInt(Format("use_in_battle_{0}", classId), 1) != 0)
            _perks.push_back(New<DeployItemData>(classId, PerksDeployHelper::get_available_for_deploy(classId)));
    }
}

bool DeployTool::TwoRowsPerksInDeploy() const {
    const auto isOfAurora = [](const std::string& perk) {
        return std::ranges::count(AuroraPerksClassIds::IdsList, Strings::ParseInt(perk).value_or(0)) > 0;
    };
    const std::vector<std::string>& perks = _battleMapView->AvailablePerks;
    // Two rows are needed just for a mixture. One Aurora perk among three gives true; three of
    // three, none of three or an empty list give false.
    return std::ranges::any_of(perks, isOfAurora) && !std::ranges::all_of(perks, isOfAurora);
}

// Fills in a selection where there is none and leaves an existing one alone. The switchable bar
// remembers one item for each kind, so it is given three before it settles on the current one.
void DeployTool::SetSelectedUnit(UIFormDeployBase& form) {
    if (auto* bar = As<UIFormDeployUnitsSwitchable>(&form); bar && !form.SelectedData()) {
        for (const UnitsTypes kind : {UnitsTypes::Units, UnitsTypes::ZergUnits})
            bar->SetSelectedDataSwitchableItem(kind, GetSelectedDataItem(_units, kind));
        bar->SetSelectedDataSwitchableItem(UnitsTypes::Perks, GetSelectedDataItem(_perks));
        bar->ControlSelectedItemData();
    } else if (!form.SelectedData()) {
        form.SetSelectedData(GetSelectedDataItem(_units));
    }
    RefreshFormDeployUnits();
}

// An upgrade value of 0 means that none is recorded, and the code is then the class id plus one:
// class 1000 without a record gives 1001.
int32_t DeployTool::CodeOf(int32_t classId) const {
    const int32_t code = _libModel.GetFromOurWorldNoDry(WorldSections::User, "upgrades", std::to_string(classId));
    return code != 0 ? code : classId + 1;
}

// It gives the first hero, else what stands first in the factory.
Ref<DeployItemData> DeployTool::GetSelectedDataItem(const DeployItems& items, std::optional<UnitsTypes> kind) const {
    Ref<DeployItemData> first;
    int32_t firstPlace = INT32_MAX;
    for (const Ref<DeployItemData>& item : items) {
        // Without a kind the whole list is considered, as for the perks and the plain bar.
        if (kind && item->UnitType() != *kind) continue;
        if (item->IsHero) return item;
        const Dictionary* config = _queries.GetConfigAllUnitsByCode(CodeOf(item->ClassId()));
        if (!config) config = _queries.GetConfigItemByCode(CodeOf(item->ClassId()));
        // An item whose config has no factory_pos gets INT32_MAX - 1, so it comes after those with
        // a place but can still be chosen. One without any config gets INT32_MAX, which never
        // beats the starting value. The result is null if nothing qualifies.
        const int32_t place = config ? rules::Int(*config, "factory_pos", INT32_MAX - 1) : INT32_MAX;
        // Equal places keep the earlier item: with places 7, 3 and 3 the second is returned.
        if (place >= firstPlace) continue;
        first = item;
        firstPlace = place;
    }
    return first;
}

void DeployTool::UpdateOnlineUnitsAndLarvaCounters() {
    SetupFormDeploy([this](UIFormDeployBase& form) {
        form.UpdateOnlineUnitsLimit(_battleMapView->CurrentDeployedUnits());
        // Battles without a zerg helper show a larva count of 0.
        form.UpdateLarva(_battleMapView->ZergDeployHelper ? _battleMapView->ZergDeployHelper->ResourceHave() : 0);
    });
}

void DeployTool::UpdateDeployedUnitHousingSpaceInfo() {
    SetupFormDeploy([this](UIFormDeployBase& form) {
        // The form takes what is left first and the total second: 30 deployed of 200 is passed as
        // 170 and 200.
        form.UpdateDeployedUnitsHousingSpaceInfo(_unitsTotalHousingSpace - _unitsDeployedHousingSpace,
                                                 _unitsTotalHousingSpace);
    });
}

void DeployTool::RefreshFormDeployUnits() {
    SetupFormDeploy([](UIFormDeployBase& form) {
        form.RefreshScrollItemsDataList();
        form.UpdateWidgets(UIFormDeployBase::ScrollUpdateMode::Both);
    });
}

void DeployTool::RefreshUnitsScroll() {
    SetupFormDeploy([](UIFormDeployBase& form) { form.RefreshUnitsScroll(); });
}

void DeployTool::ResetCooldownInForm() {
    SetupFormDeploy([](UIFormDeployBase& form) { form.ResetCooldownFlag(); });
}

void DeployTool::OnDialogActivityChangedHandler(const DialogActivityChangedSignal& signal) {
    // Who reads an adviser's line has not landed anybody.
    if (signal.IsActive)
        _battleMapView->PauseTime();
    else if (!_isChanging)
        _battleMapView->ResumeTime();
    // The plain bar alone is asked for here, so nothing is done to the help text when the
    // switchable bar is in use.
    if (auto* form = GetForm<UIFormDeployUnits>()) {
        if (signal.IsActive)
            form->HideTutorialHelpText();
        else
            form->ShowTutorialHelpText();
    }
}

// True while something lies over the battle: a child tool on the active one, the exit question or
// a screenshot in progress. Having no current view or tool is allowed and counts as not covered by
// a child tool.
bool DeployTool::BattleIsCovered() {
    const MapView* view = Holder::AppViews->GetCurrentMapView();
    const Ref<ToolBase> tool = view ? view->ActiveTool() : nullptr;
    return (tool && tool->ChildTool()) || ExitTool::IsAsking() || UIScreenshoter::ScreenshotCounter > 0;
}

// Looks the hero up in the view that is current at the moment of the call, so the answer describes
// him as he is now and has to be asked for again after a change. Outside a battle, or without an
// attacker hero of this class, the result is empty.
std::optional<HeroControlData> DeployTool::RequestHeroActualData(int32_t classId) {
    const auto* view = As<BattleMapView>(Holder::AppViews->GetCurrentMapView());
    const Hero* hero = view ? view->FindAttackerHero(classId) : nullptr;
    if (!hero) return std::nullopt;
    const Dictionary* perk = Holder::ConfigQueryHelpers->GetConfigHeroPerkByCode(hero->PerkCode());
    // A hero without a perk config reports a perk class of 0. The orders left are kept from going
    // negative: 3 allowed and 2 used leave 1, and more used than allowed leave 0.
    return HeroControlData{.HeroClassId = classId,
                           .HeroPerkClassId = perk ? rules::Int(*perk, "class_id", 0) : 0,
                           .UseControlCount = hero->UserControls(),
                           .UseLeftCount = std::max(0, hero->UserControls() - hero->UserControlsUsed()),
                           .ObjectId = hero->ObjectId(),
                           .IsDeployed = hero->IsDeployed(),
                           .HeroPerkUsed = hero->HeroPerkUsed || hero->UsedPerk(),
                           .IsDead = hero->IsDestroyed(),
                           .HeroHPLeft = hero->GetLeftHpPart()};
}

// Joins two sources: the hero's record names the class of the connected drone, and the Lua model
// supplies its icon, level and state.
std::optional<HeroDroneData> DeployTool::GetConnectedDroneData(int32_t heroId) {
    const int32_t classId =
        Holder::LibModel->GetOurOrVisitValue(WorldSections::Heroes, std::to_string(heroId), "connected_drone");
    // A class of 0 means that no drone is connected, and returning here saves the call into Lua.
    // The result is also empty when Lua gives no model or when the model does not list that class.
    if (classId == 0) return std::nullopt;
    const int32_t now = Holder::SyncQueue->ServerTimeSec();
    const auto model = Holder::LuaHelper->CallFunction<HeroDronesModel>("zo.getHeroDronesModel", {now, now});
    if (!model) return std::nullopt;
    for (const HeroDroneWidgetModel& drone : model->DroneWidgetModels)
        if (drone.ClassId == classId)
            return HeroDroneData{classId, drone.Icon, drone.Level, drone.State == HeroDroneWidgetState::Upgraded};
    return std::nullopt;
}

} // namespace orvanta
