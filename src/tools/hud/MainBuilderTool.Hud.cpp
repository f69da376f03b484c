/*
 * Puts the buttons and panels around the home base in place and keeps them current. HudForms is a
 * table that says when a form is added and under what condition; AddAllForms goes through it at
 * the start, AddForm adds one form by name, and both end in a registered proxy whose callback runs
 * the form's setup method. The setups subscribe the tool's handlers and fill in the first state,
 * often through the same Update methods that later changes call. Those methods reach a form by its
 * type, so no form is kept in a member. Counts that must outlive a form, such as new squad
 * messages, stay in the tool and are pushed out after a change.
 */
#include "tools/hud/MainBuilderTool.h"

#include "battle/asteroids/Asteroid.h"
#include "config/ConfigConstants.h"
#include "config/Feature.h"
#include "config/Names.h"
#include "config/texts/FormSearchJoinCreateSquadConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "debug/benchmarks/BenchmarkManager.h"
#include "debug/benchmarks/UIFormBenchmarkResults.h"
#include "engine/base/Container.h"
#include "engine/scene/Screen.h"
#include "features/inbox/InboxHelper.h"
#include "features/quests/TasksHelper.h"
#include "features/squadevents/SquadEventHelper.h"
#include "model/world/LibModel.h"
#include "platform/social/UwpHelper.h"
#include "sync/commands/BuildingActions.h"
#include "sync/records/Attack.h"
#include "sync/records/InboxMessage.h"
#include "tools/chain/Placing.h"
#include "tools/chain/ToolForms.h"
#include "ui/battle/UIFormBattleButton.h"
#include "ui/battle/UIFormBuilderBattleScanButton.h"
#include "ui/chat/UIFormChatButton.h"
#include "ui/hud/HudButtons.h"
#include "ui/hud/UIFormPlayer.h"
#include "ui/hud/UIFormResources.h"
#include "ui/hud/UIFormShield.h"
#include "ui/hud/UIFormUnitsLimit.h"
#include "ui/hud/UIFormWebSettingsButtons.h"
#include "ui/micropass/UIFormMicroPassButton.h"
#include "ui/roulette/UIFormRouletteButtons.h"
#include "ui/squad/UIFormSquadButton.h"
#include "views/base/HomeMapView.h"
#include "visuals/camera/TouchControl.h"

namespace orvanta {

using Tool = MainBuilderTool;

// ShowOrvantaPassButton spells the same name out as a literal, so a new canvas name has to be
// changed there too.
static constexpr std::string_view HudCanvas = "MainCanvas";

// ---- Which forms there are

bool MainBuilderTool::HasFullScreenButton() {
    return PlatformHelper::IsWsaStandalonePlatform() || PlatformHelper::IsMailRu();
}

// This is tested at the moment AddForm runs. Results that come in later do not bring the form up
// by themselves; somebody has to call AddForm again.
bool MainBuilderTool::HasBenchmarkResults() {
    return _libModel->TutorialCompleted() && !Holder::BenchmarkManager->BenchmarkResults.empty();
}

// With shown false the proxy is registered but not shown, so the form waits for a later Show. The
// callback holds a plain pointer to this tool, and the proxy must therefore not call it after the
// tool is gone.
template <class T> void MainBuilderTool::AddHudForm(void (Tool::*setup)(T&), bool shown) {
    const Ref<UIFormProxy> proxy = RegisterProxy<T>([this, setup](T& form) {
        // Rows made with NoSetup bring a null member pointer, and calling through that would be
        // undefined behaviour.
        if (setup) (this->*setup)(form);
    });
    if (shown) proxy->Show(HudCanvas);
}

// One row of the table. The two flags are independent: AtStart makes AddAllForms add the form,
// while AfterIntro merely shows a proxy that exists by then. The earn button has AtStart false and
// AfterIntro true, so it shows up after the intro if AddForm was called for it before, and is
// passed over otherwise.
struct MainBuilderTool::HudForm {
    bool AtStart = true, AfterIntro = false; // A form that comes with neither waits until somebody asks for it.
    bool IsShown = true;
    // The default accepts every tool, so AddForm can call the condition without testing for an
    // empty function, which would throw.
    std::function<bool(Tool&)> Condition = [](Tool&) { return true; };
    std::string_view Type = {};
    std::function<void(Tool&)> Add = {};
};

// A typed null. With a bare nullptr the template lambda in HudForms could not deduce which form
// the row is for.
template <class T> static constexpr void (Tool::*NoSetup)(T&) = nullptr;

// Every panel and button around the home base has its one line here. They are added in this order.
const std::vector<MainBuilderTool::HudForm>& MainBuilderTool::HudForms() {
    // Completes a row with what follows from the form's type: the name to search by and the call
    // that adds it. IsShown is copied into the closure, so the closure stays valid when the row
    // itself is moved or copied into the table.
    const auto form = []<class T>(void (Tool::*setup)(T&), HudForm row) {
        row.Type = TypeName<T>();
        row.Add = [setup, isShown = row.IsShown](Tool& tool) { tool.AddHudForm(setup, isShown); };
        return row;
    };
    // The conditions take the tool as an argument and capture nothing, because one table serves
    // every tool that is ever made.
    const auto hasFullScreen = [](Tool&) { return HasFullScreenButton(); };
    const auto hasPass = [](Tool& tool) {
        return tool._libModel->TutorialCompleted() && tool.ShouldShowOrvantaPassButton();
    };
    const auto hasIgaWorks = [](Tool& tool) { return tool._libModel->TutorialCompleted() && Feature::IgaWorksGui(); };
    const auto isTutorialOver = [](Tool& tool) { return tool._libModel->TutorialCompleted(); };
    // Built once, on the first call, and shared from then on. A row must therefore not hold
    // anything that belongs to one tool or that may change later; such things go into Condition,
    // which is evaluated anew on each AddForm.
    static const std::vector<HudForm> forms{
        form(&Tool::SetupFormResources, {.AfterIntro = true}),
        form(&Tool::SetupFormShopButton, {.AfterIntro = true}),
        form(&Tool::SetupFormBattleButton, {.AfterIntro = true}),
        form(&Tool::SetupFormPlayer, {.AfterIntro = true}),
        form(&Tool::SetupFormOrvantaPassButton, {.Condition = hasPass}),
        form(&Tool::SetupFormTaskButton, {.AfterIntro = true}),
        form(&Tool::SetupFormShield, {.AfterIntro = true}),
        form(&Tool::SetupFormRanksButton, {.AfterIntro = true}),
        form(&Tool::SetupFormRecommendAchButton, {.IsShown = false}),
        form(&Tool::SetupFormSettingsButton, {.AfterIntro = true}),
        form(&Tool::SetupFormUnitsLimit, {.AfterIntro = true}),
        form(&Tool::SetupFormEarnDeduvasButton, {.AtStart = false, .AfterIntro = true}),
        form(&Tool::SetupFormSquadButton, {.AfterIntro = true}),
        form(&Tool::SetupFormRouletteButtons, {}),
        form(&Tool::SetupFormChatButton, {}),
        form(&Tool::SetupFormInboxButton, {.AfterIntro = true}),
        form(&Tool::SetupFormBuilderBattleButton, {}),
        form(&Tool::SetupFormBenchmarkResults, {.Condition = &Tool::HasBenchmarkResults}),
        form(&Tool::SetupFormGoToFullScreenButton, {.Condition = hasFullScreen}),
        form(NoSetup<UIFormBatteryLevel>, {.IsShown = false}),
        form(&Tool::SetupMicroPassButtons, {}),
        form(NoSetup<UIFormWebSettingsButtons>, {.AtStart = false}),
        form(&Tool::SetupFormTStoreButton, {.AtStart = false, .Condition = isTutorialOver}),
        form(&Tool::SetupIgaWorksButton, {.AtStart = false, .Condition = hasIgaWorks})};
    return forms;
}

// A row whose condition fails at this moment is passed over and not tried again by this method.
// The chat switch is applied here and not in AddForm, so asking for the chat button by name gets
// round it.
void MainBuilderTool::AddAllForms() {
    const bool hasChat = ConfigConstants::chat_button_enabled == 1;
    for (const HudForm& form : HudForms())
        if (form.AtStart && (hasChat || form.Type != TypeName<UIFormChatButton>())) AddForm(form.Type);
}

// The name has to equal TypeName of the form exactly. An unknown name and a failed condition both
// end without a message, so a caller can't tell from here whether the form was added.
void MainBuilderTool::AddForm(std::string_view type) {
    const auto form = std::ranges::find(HudForms(), type, &HudForm::Type);
    if (form != HudForms().end() && form->Condition(*this)) form->Add(*this);
}

void MainBuilderTool::IntroCompletedHandler() {
    if (_libModel->CameraCutSceneControl()) TouchControl::UnlockTouchControlAndGUI();
    // A form whose row was left out at the start, for instance because its condition failed, has
    // no proxy and is skipped.
    for (const HudForm& form : HudForms())
        if (UIFormProxy* proxy = form.AfterIntro ? GetFormProxy(form.Type) : nullptr) proxy->Show(HudCanvas);
    // The rows of the full-screen and micro pass buttons do not carry AfterIntro, so the loop
    // above leaves them out and they are shown by name below.
    if (HasFullScreenButton()) {
        SetupUIForm<UIFormGoToFullScreenButton>([this](auto& form) { SetupFormGoToFullScreenButton(form); });
        ShowUIForm<UIFormGoToFullScreenButton>(HudCanvas);
    }
    ShowUIForm<UIFormMicroPassButton>(HudCanvas);
}

// ---- The panels at the top

void MainBuilderTool::SetupFormResources(UIFormResources& form) {
    Subscribe(form.OnBuySpiceEvent, &Tool::BuySpiceHandlerInternal);
    Subscribe(form.OnMoreDronesEvent, &Tool::OpenDronesCategoryHandler);
    // The loop goes over pointers to the events, not the events themselves. The braces deduce one
    // pointer type, so an event of another type can't simply be added to this list.
    for (const auto* info : {&form.OnMineralsInfoEvent, &form.OnUraniumInfoEvent, &form.OnGoldOreInfoEvent,
                             &form.OnGemsInfoEvent, &form.OnDronesInfoEvent})
        Subscribe(*info, &Tool::ClickedForInfoPopupHandler);
    form.UpdateWidgets();
    UpdateOffersButton();
}

void MainBuilderTool::SetupFormPlayer(UIFormPlayer& form) {
    for (const auto* info : {&form.OnIconLvlClicked, &form.OnIconFameClicked, &form.OnIconTournamentScoreClicked})
        Subscribe(*info, &Tool::ClickedForInfoPopupHandler);
    Subscribe(form.ViewProfileEvent, &Tool::AddProfileToolForUs);
    form.ResetForm();
    UpdateFormPlayer();
}

void MainBuilderTool::UpdateFormPlayerPlayerName() {
    SetupUIForm<UIFormPlayer>(&UIFormPlayer::UpdatePlayerName);
}

void MainBuilderTool::SetupFormShield(UIFormShield& form) {
    form.StandAlone(false);
    Subscribe(form.OpenShieldEvent, &Tool::OpenShieldHandler);
    Subscribe(form.OnShieldInfoEvent, &Tool::ShowShieldInfo);
    CheckShieldTime();
}

void MainBuilderTool::SetupFormUnitsLimit(UIFormUnitsLimit& form) {
    Subscribe(form.ArmyManagementEvent, &Tool::ArmyManagementClickHandler);
    Subscribe(form.ShipInfoEvent, &Tool::ClickedForInfoPopupHandler);
    Subscribe(form.ArmyInfoEvent, &Tool::ClickedForInfoPopupHandler);
    UpdateFormUnitsLimit();
    ControlUnitslLimitsForm();
}

// ---- The side buttons

void MainBuilderTool::SetupFormTaskButton(UIFormTasksButton& form) {
    Subscribe(form.TasksCallback, &Tool::OnTasksHandler);
    form.SetAchievementsCounter(-1);
    // InitTasks comes before CheckUnrewardedQuests here, in the setup of the earn button and in
    // OpenQuestTool. Keep that order in all three.
    _tasksHelper->InitTasks(/*force=*/false);
    _tasksHelper->CheckUnrewardedQuests(this);
}

void MainBuilderTool::SetupFormEarnDeduvasButton(UIFormEarnDeduvasButton& form) {
    Subscribe(form.EarnDeduvasCallback, &Tool::OnEarnDeduvasHandler);
    form.SetAchievementsCounter(-1);
    _tasksHelper->InitTasks(/*force=*/false);
    ResetNextTimeToCheckVideoAds();
    _tasksHelper->CheckUnrewardedQuests(this);
}

void MainBuilderTool::SetupFormRanksButton(UIFormRanksButton& form) {
    form.SetNotification(_squadEventHelper->ShowRanksButtonMainGuiNotification());
    Subscribe(form.RanksCallback, &Tool::OnRanks);
}

void MainBuilderTool::SetupFormSettingsButton(UIFormSettingsButton& form) {
    Subscribe(form.OnSettings, &Tool::OnSettings);
}

void MainBuilderTool::SetupFormChatButton(UIFormChatButton& form) {
    // The pass button stands earlier in the table, so it may have placed its neighbours before
    // this form was there to be moved. The chat and inbox buttons therefore take their places in
    // their own setup as well.
    if (ShouldShowOrvantaPassButton()) form.PlaceAccordingToOrvantaPassButton();
    Subscribe(form.OnChat, &Tool::OnChat);
}

void MainBuilderTool::SetupFormInboxButton(UIFormInboxButton& form) {
    if (ShouldShowOrvantaPassButton()) form.PlaceAccordingToOrvantaPassButton();
    Subscribe(form.InboxCallback, &Tool::OnInboxHandler);
    UpdateInboxCounter();
}

// A message counts once, whether it is new, has a gift waiting, or both. With a last seen time of
// 1000, a message of 1200 that was not shown counts, one of 900 with a waiting gift counts too,
// and one of exactly 1000 without a gift does not: the button gets 2.
void MainBuilderTool::UpdateInboxCounter() {
    SetupUIForm<UIFormInboxButton>([this](UIFormInboxButton& form) {
        const int64_t lastSeen = _libModel->GetLastInboxTimeStamp();
        const auto counts = [&](const Ref<InboxMessage>& message) {
            const bool isNew = message->applied_at > lastSeen && !Holder::InboxHelper->MessageIsShown(*message);
            return isNew || InboxHelper::GiftWaits(*message);
        };
        form.UpdateMessagesCounter(int32_t(std::ranges::count_if(_libModel->InboxActions(), counts)));
    });
}

// Called whenever the pass button is refreshed, as the two buttons take their places according to
// it.
void MainBuilderTool::ControlInboxAndChatButtonsPosition() {
    SetupUIForm<UIFormInboxButton>(&UIFormInboxButton::PlaceAccordingToOrvantaPassButton);
    SetupUIForm<UIFormChatButton>(&UIFormChatButton::PlaceAccordingToOrvantaPassButton);
}

// ---- The shop button

void MainBuilderTool::SetupFormShopButton(UIFormShopButton& form) {
    Subscribe(form.ShopHandler, &Tool::OnShop);
}

void MainBuilderTool::IncrementShopCounter() {
    ++_totalNumberOfAvailableShopBuildings;
    UpdateShopCounter();
}

void MainBuilderTool::DecrementShopCounter() {
    --_totalNumberOfAvailableShopBuildings;
    UpdateShopCounter();
}

void MainBuilderTool::IncrementUnlockerCounter() {
    ++_totalNumberOfUnlockerCounters;
    UpdateShopCounter();
}

void MainBuilderTool::DecrementUnlockerCounter() {
    // Stops at zero, so a decrement with nothing counted leaves 0 and not -1. The button is
    // refreshed in either case.
    if (_totalNumberOfUnlockerCounters > 0) --_totalNumberOfUnlockerCounters;
    UpdateShopCounter();
}

// ---- The buttons of the asteroid map and of the attack

void MainBuilderTool::SetupFormBattleButton(UIFormBattleButton& form) {
    Subscribe(form.BattleCallback, &Tool::ShowAsteroidMap);
    UpdateNewEventsOnGlobalMapCounter();
    UpdateBattleButton();
}

void MainBuilderTool::UpdateNewEventsOnGlobalMapCounter() {
    // Without a view there is nothing to count from, and the button keeps the number it had.
    if (!View()) return;
    // A refreshed port that was not looked at adds one, however much is new there. With 3 new
    // asteroid events, such a port and 2 unseen attacks out of 5 the button ends up with 3 + 1 + 2
    // = 6.
    const int32_t events = View()->GetAsteroidNewEventsCount() + (MapView::GalacticPortRefreshedNotSeen() ? 1 : 0);
    SetupUIForm<UIFormBattleButton>([this, events](UIFormBattleButton& form) {
        const auto& attacks = _libModel->Attacks();
        // The list of attacks may be missing, which counts as none. Otherwise this counts the
        // records whose seen flag is false.
        const auto unseen = attacks ? std::ranges::count(*attacks, false, [](auto& one) { return one->seen; }) : 0;
        form.EnableCounterAttacks(events + int32_t(unseen));
    });
}

void MainBuilderTool::UpdateBattleButton() {
    // The state is fixed at false, so a call takes the gray off the button and can't put it on.
    SetupUIForm<UIFormBattleButton>([](UIFormBattleButton& form) { form.ControlGrayState(/*gray=*/false); });
}

void MainBuilderTool::DisableBattleButtonCounterAttacks() {
    SetupUIForm<UIFormBattleButton>(&UIFormBattleButton::DisableCounterAttacks);
}

// Takes the first active campaign asteroid and looks no further, even if that one has no action.
// Null is an ordinary answer for the callers: the scan button then goes to PvP mode. The view must
// exist.
Ref<ActionBase> MainBuilderTool::GetActiveCampaignAsteroidAction() {
    for (const Ref<MapObject>& obj : View()->Asteroids) {
        const auto asteroid = As<Asteroid>(obj);
        if (!asteroid || !asteroid->IsActiveCampaignAsteroid()) continue;
        Ref<ActionBase> action = asteroid->GetAsteroidOnClickAction();
        if (!action) zoLog::Error(this, "Not found active campaign asteroid on click action");
        return action;
    }
    zoLog::Error(this, "Not found active campaign asteroid");
    return nullptr;
}

bool MainBuilderTool::IsBuilderBattleScanButtonInPvpMode() {
    // An empty Result means that PvP is open, and then the asteroids are not searched at all,
    // which also spares the log the errors of that search. If PvP is closed but no mission is
    // found either, the button still counts as being in PvP mode, so Mission mode implies that an
    // action was there.
    return CheckPVPAvailable()->Result.empty() || !GetActiveCampaignAsteroidAction();
}

void MainBuilderTool::SetupFormBuilderBattleButton(UIFormBuilderBattleScanButton& form) {
    Subscribe(form.ClickEvent, &Tool::OnScanButtonClicked);
    Subscribe(form.BattleLogEvent, &ToolBase::OnBattleDefence);
    RefreshFormBuilderBattleScanButton();
}

void MainBuilderTool::RefreshFormBuilderBattleScanButton() {
    using Modes = UIFormBuilderBattleScanButton::Modes;
    // The mode is worked out once, before the form is touched, so that the button's look and the
    // cost below rest on the same answer.
    const Modes mode = IsBuilderBattleScanButtonInPvpMode() ? Modes::PvP : Modes::Mission;
    SetupUIForm<UIFormBuilderBattleScanButton>([mode](auto& form) { form.SetMode(mode); });
    // The cost belongs to a PvP scan. In Mission mode it is left as it was.
    if (mode == Modes::PvP) UpdateScanCost<UIFormBuilderBattleScanButton>(/*gray=*/LowBatteryLevel());
}

void MainBuilderTool::OnScanButtonClicked(const UIEventArgs& args) {
    Placing::PutDownHeld(*this);
    // The mode is worked out again at the click instead of being read from the button, so the
    // click follows the present state even if the button was not refreshed since that changed.
    if (IsBuilderBattleScanButtonInPvpMode()) return ScanClickedHandler(args);
    // The action is looked up a second time here, hence the test for null although the mode was
    // just found to be Mission.
    if (Ref<ActionBase> mission = GetActiveCampaignAsteroidAction()) ExecuteAsteroidOnClickAction(std::move(mission));
}

void MainBuilderTool::ShowHideBuilderBattleScanButton(bool show) {
    if (auto* form = GetForm<UIFormBuilderBattleScanButton>()) form->Show(show);
}

// ---- The squad's buttons

void MainBuilderTool::SetupFormSquadButton(UIFormSquadButton& form) {
    Subscribe(form.SquadCallback, &Tool::OnSquadHandler);
    Subscribe(form.SquadWarCallback, &Tool::SquadWarHandler);
    form.UpdateSquadMessagesCounter(0);
    UpdateSquadButton();
}

// Tries out building the squad house without building it. DryRun gathers the errors in the action,
// and the action is returned so that the caller can read them; it isn't queued here.
Ref<ActionBase> MainBuilderTool::CheckSquadAvailability() {
    // The first id after the last one in use, so the trial does not name an existing object: with
    // 57 as the last id it uses 58.
    const int32_t id = View()->LastObjectId() + 1;
    const auto build = New<BuildAction>(ConfigConstants::squad_build_code, id, 0, 0, id, /*check_cc_lvl=*/1);
    build->DryRun();
    return build;
}

void MainBuilderTool::UpdateSquadButton() {
    SetupUIForm<UIFormSquadButton>([this](UIFormSquadButton& form) {
        const bool hasHouse = View()->FindSquad() != nullptr;
        // The war button needs four things together: the house on the map, membership, the squad's
        // basic info and the war info. If one is missing, the button is hidden, so it also goes
        // away when the player leaves the squad.
        if (hasHouse && _libModel->IsInSquad() && _libModel->m_ourSquadBasicInfo && _libModel->HasSquadWarInfo())
            form.ShowSquadWarButton();
        else
            form.HideSquadWarButton();
        // A standing house settles the matter and skips the dry run. Without one, the squad is out
        // of reach just when the first error is the command center level; another first error
        // leaves the button in colour.
        _squadIsAvailable = hasHouse || ActionBase::ErrorCode(CheckSquadAvailability()->GetFirstError().get()) !=
                                            GlobalConstants::ActionsErrorsCodes::CommandCenterUpgradeLevelMismatch;
        form.SetSquadButtonColor(/*gray=*/!_squadIsAvailable);
        // Comes after _squadIsAvailable has its new value, so that the chat tool is not updated
        // while the old one still stands.
        UpdateChatToolJoinSquadButton();
    });
}

void MainBuilderTool::UpdateSquadMessagesCounter() {
    SetupUIForm<UIFormSquadButton>(
        [this](UIFormSquadButton& form) { form.UpdateSquadMessagesCounter(_newMessages + GetSquadTasksCompleted()); });
}

void MainBuilderTool::ShowExclamationOnSquadWarButton(bool exclamation) {
    SetupUIForm<UIFormSquadButton>([this, exclamation](UIFormSquadButton& form) {
        form.UpdateSquadWarMessagesCounter(View()->GetNewSquadWarEvents(), exclamation);
    });
}

void MainBuilderTool::ShowHideSquadButton(bool show) {
    if (auto* form = GetForm<UIFormSquadButton>()) form->ShowHideSquadButton(show);
}

void MainBuilderTool::KickedFromSquadHandlerSilentKick(bool silentKick) {
    RemoveChildTool(false);
    // The flag is set by silent kicks too, so a loud call that follows a silent one shows no
    // message. This keeps the player from being told twice about the same kick.
    if (!silentKick && !_kickedFromSquadProcessed)
        ShowMessage(GlobalConstants::FormSearchJoinCreateSquadConstants::KickedOut.Text());
    _kickedFromSquadProcessed = true;
    // Must come before the counter is updated, or the button would go on showing messages of the
    // squad he has left. Completed tasks still count after this.
    _newMessages = 0;
    UpdateSquadMessagesCounter();
    UpdateSquadButton();
}

// ---- The buttons of some platforms

void MainBuilderTool::SetupFormGoToFullScreenButton(UIFormGoToFullScreenButton& form) {
    Subscribe(form.FullScreenButtonClickedEvent, &Tool::FullScreenButtonClickedEventHandler);
    // The standalone Windows app asks its own helper for the state, and the other platform asks
    // the screen. FullScreenButtonClickedEventHandler splits the two in the same way, and they
    // have to stay alike.
    form.UpdateForm(PlatformHelper::IsWsaStandalonePlatform() ? Holder::UwpHelper->FullScreen() : Screen::FullScreen());
}

void MainBuilderTool::FullScreenButtonClickedEventHandler() {
    if (PlatformHelper::IsWsaStandalonePlatform()) return Holder::UwpHelper->ToggleFullScreen();
    // The wanted state is kept and handed to the button, so the button shows what was asked for,
    // whatever the screen reports right after the call. The Windows branch above returns without
    // touching the button.
    const bool fullScreen = !Screen::FullScreen();
    Screen::SetFullScreen(fullScreen);
    WsaFullScreenChangedEventHandler(fullScreen);
}

void MainBuilderTool::WsaFullScreenChangedEventHandler(bool fullScreen) {
    SetupUIForm<UIFormGoToFullScreenButton>([fullScreen](auto& form) { form.UpdateForm(fullScreen); });
}

void MainBuilderTool::ResetWebSettingsButtons() {
    SetupUIForm<UIFormWebSettingsButtons>(&UIFormWebSettingsButtons::ResetZoomButtons);
}

void MainBuilderTool::SetupFormTStoreButton(UIFormTStoreButton& form) {
    Subscribe(form.TStoreButtonClickEvent, &Tool::OnTStoreButtonHandler);
}

void MainBuilderTool::SetupIgaWorksButton(UIFormIgaWorksButton& form) {
    Subscribe(form.ClickEvent, &Tool::IgaWorksClickHandler);
}

void MainBuilderTool::SetupFormBenchmarkResults(UIFormBenchmarkResults& form) {
    Subscribe(form.OnCloseEvent, &Tool::BenchmarkResultsFormClosedHandler);
    form.Refresh(Holder::BenchmarkManager->BenchmarkResults);
}

void MainBuilderTool::BenchmarkResultsFormClosedHandler() {
    // The form goes first, so it is no longer on show when the results it was filled from are
    // destroyed.
    HideUIForm<UIFormBenchmarkResults>();
    Holder::BenchmarkManager->DestroyBenchmarkData();
}

} // namespace orvanta
