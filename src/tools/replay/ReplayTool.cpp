/*
 * Runs the playback of a recorded or streamed battle, from the first forms to the way home. The
 * constructor fixes whether the viewer may deploy, AddAllForms picks the forms by the kind of
 * replay, and Listen ties the battle view's events to handlers that copy its figures into the
 * playback form. When the battle ends, ShowPlayAgainInterface waits and then offers a result or
 * another round. _isLeaving is shared by the exit and the restart, so the first of them wins;
 * _lastSavedOffset carries a jump in time to the next beginning.
 */
#include "tools/replay/ReplayTool.h"

#include "app/managers/BlurScreenManager.h"
#include "app/managers/StreamingManager.h"
#include "app/root/App.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "app/signals/SquadRoomSignals.h"
#include "battle/objects/MapObject.h"
#include "battle/results/BattleResultHelper.h"
#include "battle/results/IntermediateBattleResults.h"
#include "battle/results/SpentUnits.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/texts/LoadingTextStrings.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/benchmarks/BenchmarkManager.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Strings.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "platform/friends/ShareReplayParams.h"
#include "platform/social/SocialConnectionHelper.h"
#include "render/quality/FpsCounter.h"
#include "sync/queue/SyncQueue.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/replay/ShareReplayTool.h"
#include "tools/replay/StreamingTool.h"
#include "ui/army/UnitsInBattleConfigsHelper.h"
#include "ui/battle/UIAttackTimer.h"
#include "ui/battle/UIFormEmoticons.h"
#include "ui/battle/UIFormRecordScreen.h"
#include "ui/forms/Shown.h"
#include "ui/forms/UIForm.h"
#include "ui/forms/UIFormProxy.h"
#include "ui/hud/UIFormWebSettingsButtons.h"
#include "ui/motion/UIMaskableGraphicAnimator.h"
#include "ui/replay/UIFormPlayingReplay.h"
#include "ui/results/BattleResultModernViewModel.h"
#include "ui/results/BattleResultViewModel.h"
#include "ui/story/UIFormCutScene.h"
#include "ui/text/ZoText.h"
#include "views/battle/BattleMapView.h"
#include "views/map/MapView.h"
#include "visuals/camera/FlyBy.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/TouchControl.h"

namespace orvanta {

using namespace GlobalConstants;

ReplayTool::ReplayTool(MapView* view)
    : ToolBase(view)
    , _battleMapView(&dynamic_cast<BattleMapView&>(*view))
    , _libModel(*Holder::LibModel) {
    // Taken once, because InvationStreamingWithDeploy turns false as soon as help was sent. Listen
    // needs the same answer when it connects and when it disconnects.
    _hasDeploys = _libModel.CampaignDefence || InvationStreamingWithDeploy();
    _supportOwnBackHandler = true;
    Holder::UnitsInBattleConfigsHelper->ResetCache();
}

ReplayTool::~ReplayTool() = default;

// True for a streamed invasion whose ident is known and not yet in the list that SendHelp adds to.
// With no ident the answer is false.
bool ReplayTool::InvationStreamingWithDeploy() const {
    const std::optional<std::string> ident =
        StreamingTool::InvasionStreaming() ? Holder::StreamingManager->Ident() : std::nullopt;
    return ident && std::ranges::count(_enteredInvasionStreamingReplayIdents, *ident) == 0;
}

Task<> ReplayTool::SetupTool(CancellationToken token) {
    co_await ToolBase::SetupTool(token);
    co_await SwitchCameraToBaseMode(token);
    // The tool can be destroyed during either wait, and then nothing below may touch the views or
    // start a quest.
    if (token.IsCancelled() || IsDestroying()) co_return;
    Holder::AppViews->DisablePreloaderAndBlur();
    if (ConfigConstants::tutor_version == 1) ExecuteQuestOnStart();
    ResourcesUpdateHandler();
    TryShowNextNotification();
}

void ReplayTool::Destroy(bool stopAllJobs) {
    if (IsDestroying()) return;
    Holder::SocialConnectionHelper->Reset();
    Holder::FlyBy->Stop();
    ToolBase::Destroy(stopAllJobs);
    // The speed lives in AppGlobalState, not in the tool. Left at 4, say, it would stay at 4 for
    // whatever comes next.
    Holder::AppGlobalState->SetSpeed(1);
}

void ReplayTool::AddAllForms() {
    // A campaign's defence has its own form from AddDeployForms, which shows the stars and the
    // damage in place of this one.
    if (!_libModel.CampaignDefence)
        RegisterProxy<UIFormPlayingReplay>([this](auto& form) { SetupFormPlayingReplay(form); })->Show("MainCanvas");
    // It is loaded now, because a battle that runs should load nothing. Its button waits for the beginning.
    if (_libModel.StreamingReplay)
        RegisterProxy<UIFormEmoticons>([this](auto& form) { SetupFormEmoticons(form); })->Show("");
    if (_hasDeploys) AddDeployForms();
    if (_libModel.ShowCutScene() > 0) AddForm("UIFormCutScene");
}

// A script asks for these by their names.
void ReplayTool::AddForm(std::string_view name) {
    if (name == "UIFormRecordScreen")
        RegisterProxy<UIFormRecordScreen>([this](UIFormRecordScreen& form) {
            _recordButtons.SetupFormRecordScreen(form);
        })->Show("MainCanvas");
    if (name == "UIFormWebSettingsButtons") CreateFormProxy<UIFormWebSettingsButtons>()->Show("MainCanvas");
    if (name == "UIFormCutScene")
        RegisterProxy<UIFormCutScene>([this](UIFormCutScene& form) { SetupFormCutScene(form); })->Show("");
}

void ReplayTool::SetupFormCutScene(UIFormCutScene& form) {
    // Read once, so that the lock below and the unlock at the end of the animation go together
    // even if the model changes meanwhile.
    const bool locksCamera = _libModel.CameraCutSceneControl();
    Subscribe(form.AnimationCompleted, [locksCamera](const UIEventArgs&) {
        if (locksCamera) TouchControl::UnlockTouchControlAndGUI();
    });
    form.SetCutScene(float(_libModel.ShowCutScene()));
    if (locksCamera) TouchControl::LockTouchControlAndGUI(/*lockGui=*/ConfigConstants::tutor_version != 1);
}

// One list serves both directions: listen says whether each line connects or disconnects, so a
// handler added here is also removed. The record buttons get an empty callback when listening
// stops.
void ReplayTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    BattleMapView& view = *_battleMapView;
    wire(view.BattleEnd, &ReplayTool::BattleEndHandler);
    wire(view.BattleBegin, &ReplayTool::BattleBeginHandler);
    wire(view.BattleTimer, &ReplayTool::BattleTimerHandler);
    wire(view.ResourcesUpdate, &ReplayTool::ResourcesUpdateHandler);
    wire(view.StreamingReplayPaused, &ReplayTool::StreamingReplayPauseHandler);
    wire(view.StreamingReplayUnpaused, &ReplayTool::StreamingReplayUnpauseHandler);
    wire(view.LostUnitChanged, &ReplayTool::RefreshLostUnits);
    wire(view.HeroDestroyed, &ReplayTool::HeroDestroyedHandler);
    wire(view.UnitDeployedNotIgnoreCallback, &ReplayTool::UnitDeployedHandler);
    wire(view.EmotionReceivedEvent, &ReplayTool::EmotionReceivedEventHandler);
    wire(AppGlobalState::SpeedChangedEvent, &ReplayTool::SpeedChangedEventHandler);
    wire.Signal<UserOfflineInSquadGroupSignal>(*Holder::Signals, &ReplayTool::OnUserLeaveHandler);
    _recordButtons.Listen(listen ? Callback<void()>(this, &ReplayTool::PauseClickedHandler) : Callback<void()>());
    if (_hasDeploys) ListenToDeploys(listen);
}

void ReplayTool::WithHud(const std::function<void(UIFormPlayingReplay&)>& change) {
    SetupUIForm<UIFormPlayingReplay>(change);
}

void ReplayTool::SetupFormPlayingReplay(UIFormPlayingReplay& form) {
    Subscribe(form.OnExitEvent, &ReplayTool::ExitClickedHandler);
    Subscribe(form.OnSpeedEvent, &ReplayTool::SpeedClickedHandler);
    Subscribe(form.OnPauseEvent, &ReplayTool::PauseClickedHandler);
    Subscribe(form.OnShareEvent, &ReplayTool::ShareReplayHandler);
    Subscribe(form.SaveTimeEvent, &ReplayTool::SaveTimeHandler);
    Subscribe(form.LoadTimeEvent, &ReplayTool::LoadTimeHandler);
    Subscribe(form.RunInCheckerEvent, &ReplayTool::RunInCheckerMode);
    // The bar of perks carries the return button while the viewer may help, so this form leaves it
    // out.
    form.DontShowReturnHomeButton = InvationStreamingWithDeploy();
    form.ReturnHomeButtonAlwaysVisible = _libModel.StreamingReplay || !IsRaidOnUs();
    CountArmy();
    form.ShowLostUnits(_attackInfo);
    form.StarsAnimator->ReInit();
    form.SetPlayerNames(StreamingTool::InvasionStreaming());
    // The first figures should stand there at once; BattleBeginHandler turns the smoothing on.
    form.SetEnableSmoothForCounters(false);
    form.SetPaused(false);
    form.RefreshBonuses(_battleMapView->UnitsWorld.get(), _libModel.opponent.get());
    if (_libModel.DemoBattle) form.SetupFormForDemo();
    if (_libModel.StreamingReplay)
        form.HideTimerAndButtons();
    else
        form.ShowButtons();
    ResourcesUpdateHandler();
    BattleTimerHandler();
    CheckTimeAndReturnHomeButton();
}

bool ReplayTool::IsRaidOnUs() const {
    return _libModel.ReplayDefenderName == Holder::UserInfo->userName();
}

// A stream hides the timer and the buttons at setup; with FullLog set, the timer and the way home
// come back.
void ReplayTool::CheckTimeAndReturnHomeButton() {
    if (_libModel.StreamingReplay && _libModel.FullLog)
        WithHud([](auto& form) { form.ShowTimerAndReturnHomeButton(); });
}

void ReplayTool::ResourcesUpdateHandler() {
    if (_libModel.CampaignDefence) return RefreshCampaignDefence();
    WithHud([this, &view = *_battleMapView](UIFormPlayingReplay& form) {
        form.Stars = view.Stars;
        form.DamageDone = view.TotalDamage;
        form.AvailableMinerals = view.MineralsAvailable;
        form.AvailableUranium = view.UraniumAvailable;
        form.AvailableGoldOre = view.GoldOreAvailable;
        form.GainedMinerals = view.MineralsEarned;
        form.GainedUranium = view.UraniumEarned;
        form.GainedGoldOre = view.GoldOreEarned;
        // Who was robbed sees all that he has lost, whatever the raider had room for.
        if (const auto& taken = view.IntermediateBattleResults; taken && IsRaidOnUs()) {
            form.GainedMinerals = taken->minerals_earned;
            form.GainedUranium = taken->uranium_earned;
            form.GainedGoldOre = taken->gold_ore_earned;
        }
        form.LootBuff = view.LootBuff;
        form.UpdateWidgets();
    });
}

void ReplayTool::BattleTimerHandler() {
    WithHud([&view = *_battleMapView](UIFormPlayingReplay& form) {
        form.AttackTimer->ShowTime(view.SecondsOnTimer(), view.BattleBegan(), view.Retreating());
    });
    // Nobody tells when the apprentice of a medic takes over.
    for (const Ref<DeployedUnits>& kind : _attackInfo) {
        const int32_t code = kind->UnitClass + kind->UnitLevel;
        // RefreshLostUnits raises UnitsLost to the spent number, so this holds once for each
        // change and not at every tick.
        if (!kind->IsHero && SpentUnits(code) > kind->UnitsLost) RefreshLostUnits(code);
    }
}

// ---- The attacker's army

void ReplayTool::CountArmy() {
    // Setting up the form again counts anew instead of doubling the army.
    _attackInfo.clear();
    // A stream leaves the list empty, and then RefreshLostUnits finds no kind and returns.
    if (_libModel.StreamingReplay || !_libModel.ReplayAttackInfo) return;
    // HeroesSkins is read in the loop below, so it is prepared first.
    _battleMapView->InitHeroSkinsInfo();
    for (const auto& [key, count] : *_libModel.ReplayAttackInfo) {
        // A key that is no number becomes code 0; a code without a config is left out.
        const int32_t code = Strings::ParseInt(key).value_or(0);
        const Dictionary* config = Holder::ConfigQueryHelpers->GetConfigAllUnitsByCode(code);
        if (!config) continue;
        const int32_t skin =
            _battleMapView->HeroesSkins.Get(DictionaryUtils::GetIntOrDefault(config, "class_id", 0), 0);
        if (auto kind = DeployedUnits::GetItem(code, count, _battleMapView->LostUnits.Get(code, 0), skin))
            _attackInfo.push_back(kind);
    }
    std::ranges::stable_sort(_attackInfo, [](const auto& a, const auto& b) { return a->CompareTo(b.get()) < 0; });
}

// Builds an item just to split the code into class and level, which is why its counts are zero.
// The result is the entry of _attackInfo itself, so callers change the list through it; null means
// that the kind is not in the army.
Ref<DeployedUnits> ReplayTool::GetDeployedUnitsDataByCode(int32_t code) const {
    const Ref<DeployedUnits> wanted =
        DeployedUnits::GetItem(code, /*unitsCount=*/0, /*unitsLost=*/0, /*heroSkinClassId=*/0);
    for (const Ref<DeployedUnits>& kind : _attackInfo)
        if (wanted && kind->UnitClass == wanted->UnitClass && kind->UnitLevel == wanted->UnitLevel) return kind;
    return nullptr;
}

void ReplayTool::UnitDeployedHandler(int32_t code) {
    // One unit moves from waiting to landed, so 3 and 0 become 2 and 1, and the count never drops
    // below zero. The refresh afterwards also brings the new counts to the widget.
    if (const Ref<DeployedUnits> kind = GetDeployedUnitsDataByCode(code); kind && kind->UnitsCount > 0) {
        --kind->UnitsCount;
        ++kind->UnitsLanded;
    }
    RefreshLostUnits(code);
}

void ReplayTool::HeroDestroyedHandler(MapObject& hero) {
    RefreshLostUnits(hero.Code());
}

void ReplayTool::RefreshLostUnits(int32_t code) {
    const Ref<DeployedUnits> kind = GetDeployedUnitsDataByCode(code);
    if (!kind) return;
    // For kinds other than heroes the larger number counts: 2 lost on the map and 5 spent give 5.
    kind->UnitsLost =
        kind->IsHero ? kind->UnitsCount : std::max(_battleMapView->LostUnits.Get(code, 0), SpentUnits(code));
    WithHud([kind](UIFormPlayingReplay& form) { form.RefreshOneLostItemWidget(kind); });
}

// ---- Buttons

void ReplayTool::PauseClickedHandler() {
    _battleMapView->UserReplayPause();
    // The form takes the state from the view after the press instead of keeping its own.
    WithHud([this](UIFormPlayingReplay& form) { form.SetPaused(_battleMapView->ReplayPausedByUser()); });
    Holder::BenchmarkManager->ReportToBenchmarkWasPausedOrSpeedChanged();
}

void ReplayTool::SpeedClickedHandler() {
    AppGlobalState& state = *Holder::AppGlobalState;
    // Doubles the speed up to MaxSpeed and then wraps round. If that were 4, the speeds would run
    // 1, 2, 4, and then 8 % 8 is 0, which max lifts to 1.
    state.SetSpeed(std::max(1, state.Speed() * 2 % (2 * MaxSpeed)));
    WithHud([](UIFormPlayingReplay& form) { form.UpdateWidgets(); });
    Holder::BenchmarkManager->ReportToBenchmarkWasPausedOrSpeedChanged();
}

void ReplayTool::ShareReplayHandler() {
    const LibModel& model = _libModel;
    // Decides two things at once: the opponent is the squad of the other side, while the fame is
    // that of our own side.
    const bool byUs = Holder::UserInfo->userName() == model.ReplayAttackerName;
    const ShareReplayParams replay{
        .attacker_name = model.ReplayAttackerName,
        .defender_name = model.ReplayDefenderName,
        .attacker_user_params = model.ReplayAttackerUserParams,
        .defender_user_params = model.ReplayDefenderUserParams,
        .replay_ident = model.ReplayIdent,
        .opponent_squad = byUs ? model.ReplayDefenderSquadName : model.ReplayAttackerSquadName,
        .opponent_squad_badge = byUs ? model.ReplayDefenderSquadBadge : model.ReplayAttackerSquadBadge,
        .stars = model.ReplayEarnedStars,
        .fame_count = byUs ? model.ReplayAttackerEarnedFame : model.ReplayDefenderEarnedFame,
        .damage_percent = model.ReplayDamagePercent,
        .is_attack = byUs,
        .squad_war_replay = model.SquadWarReplay};
    _battleMapView->PauseReplay();
    AddChildTool(ShareReplayTool::Create(View(), replay)).Forget();
}

void ReplayTool::ForceEndBattle() {
    if (_battleMapView->BattleIsRunning()) _battleMapView->EndBattleImmediately();
}

void ReplayTool::ExitClickedHandler() {
    // A second press, or a press after PlayAgainHandler began, is ignored. The flag also stops
    // ShowPlayAgainInterface after its delay, so no result form opens on the way home.
    if (std::exchange(_isLeaving, true)) return;
    HideUIForm<UIFormPlayingReplay>();
    Holder::BenchmarkManager->ControlBenchmarkCompletedEvent();
    ForceEndBattle();
    // ReturnHome waits one frame after the battle was ended. The tool is passed as a parameter
    // because it then lives in the coroutine's frame and stays alive; a capture would die with the
    // lambda object at the end of this statement.
    [](Ref<ReplayTool> tool) -> Task<> {
        if (!co_await tool->SkipFrame()) tool->ReturnHome();
    }(this)
                                    .Forget();
}

void ReplayTool::BackHandler() {
    if (_libModel.CampaignDefence) return ExitClickedHandlerDefenceMode(); // Who fights himself is asked first.
    ExitClickedHandler();
}

void ReplayTool::ReturnHome() {
    // Reached in several ways, such as the box about the attacker and the result form, so a call
    // during the destruction must do nothing.
    if (IsDestroying()) return;
    _libModel.StreamingReplay = false;
    _libModel.RequestSquadInfo = _libModel.SquadWarReplay;
    Destroy(false);
    // The tool goes first, then the session is renewed, and only then is the world asked for, so
    // the request comes after the change of session.
    _libModel.ResetSessionIdToNewSession(/*sendLogin=*/false, /*needResetAttacks=*/false);
    Holder::App->SendNeedWorldRequest(/*loadActionsFromDisc=*/false, /*tellAboutSavedCommands=*/false).Forget();
    Holder::BlurScreenManager->SetBlurScreen(LoadingTextStrings::ReturningHome, /*showButton=*/false, /*isScan=*/false);
}

void ReplayTool::PlayAgainHandler() {
    if (std::exchange(_isLeaving, true)) return;
    Holder::AppViews->DisableViews();
    Holder::BlurScreenManager->SetBlurScreen(LoadingTextStrings::Loading, /*showButton=*/true, /*isScan=*/false);
    Holder::App->ReReceiveLastResponse(/*lastNeedWorld=*/false, /*lastOpponent=*/true);
}

// ---- The beginning and the end

void ReplayTool::BattleBeginHandler() {
    // The handler ignored earlier speeds because the battle had not begun; this call shows the
    // emoticon popup for the current one.
    SpeedChangedEventHandler(Holder::AppGlobalState->Speed());
    BattleTimerHandler();
    // Skips to the saved mark: server time 700000 and offset 40000 give 740000.
    if (_lastSavedOffset > 0) Holder::SyncQueue->UpdateServerTime(Holder::SyncQueue->ServerTime() + _lastSavedOffset);
    // Only the offset that LoadTimeHandler chose itself is dropped. One from SaveTimeHandler
    // stays, so the same mark can be loaded again.
    if (_resetSavedOffset) _lastSavedOffset = 0;
    WithHud([](UIFormPlayingReplay& form) { form.SetEnableSmoothForCounters(true); });
}

void ReplayTool::BattleEndHandler() {
    BattleTimerHandler();
    ResourcesUpdateHandler();
    WithHud([](UIFormPlayingReplay& form) {
        form.HideButtons();
        form.HideLostUnits();
    });
    HideUIForm<UIFormEmoticons>();
    if (_hasDeploys) EndDeploys();
    ShowPlayAgainInterface(ToolCancellationToken()).Forget();
}

Task<> ReplayTool::ShowPlayAgainInterface(CancellationToken token) {
    // Unscaled time, so the wait is the same at every replay speed.
    co_await Frame::Delay(DelayBeforeQuit, TimeKind::Unscaled, token);
    if (_isLeaving) co_return;
    if (_libModel.DemoBattle) {
        // A demo ends without a result form; a response with our world is built and received
        // instead.
        Holder::App->CreateResponseWithOurWorld();
        co_return Holder::App->ReReceiveLastResponse(/*lastNeedWorld=*/true, /*lastOpponent=*/false);
    }
    co_await HideUIForm<UIFormPlayingReplay>(token);
    // The tool may have been destroyed while the form was closing.
    if (IsDestroying()) co_return;
    if (_hasDeploys) HideDeployForms();
    _recordButtons.StopRecordHandler();
    // Only an ordinary replay can be played again from here. A stream or a campaign's defence gets
    // the result form, whose close leads home.
    if (!_libModel.StreamingReplay && !_libModel.CampaignDefence)
        co_return ShowFormModal<UIFormPlayAgain>([this](UIFormPlayAgain& form) { SetupFormPlayAgain(form); });
    RegisterProxy<UIFormBattleResultModern>([this](UIForm& form) {
        SetupFormBattleResultModern(form);
    })->ShowModal(UIFormProxy::ScaleModes::Mobile);
}

void ReplayTool::SetupFormPlayAgain(UIFormPlayAgain& form) {
    Subscribe(form.ReplayCallback, &ReplayTool::PlayAgainHandler);
    Subscribe(form.ReturnHomeCallback, &ReplayTool::ExitClickedHandler);
    Subscribe(form.ShareCallback, &ReplayTool::ShareReplayHandler);
    ShowText(form.CheckerText, CheckerText(), FpsCounter::FPSEnabled());
}

void ReplayTool::SetupFormBattleResultModern(UIForm& form) {
    const auto result = New<BattleResultModernViewModel>();
    result->SetModel(Holder::BattleResultHelper->RefreshBattleResultInfoForReplay(_battleMapView.get(), nullptr));
    // Goes straight to ReturnHome, since the battle is over and the playback form is hidden
    // already.
    Subscribe(result->OnCloseEvent, &ReplayTool::ReturnHome);
    form.SetViewModel(result);
}

} // namespace orvanta
