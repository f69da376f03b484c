/*
 * Drives a battle frame by frame and connects it to signals, touches and the defaults that
 * missions override. A frame moves the server's clock, books due deploys, lets the fight catch up,
 * and only then decides on time-out, retreat, beginning and end, before it sends and streams what
 * happened. The steps talk through flags such as _needCallRetreat and _endBattle, which one step
 * sets and RunClock consumes. Several early returns cut the frame short, so a new step's place
 * decides whether it runs in a pause or while the fight lags.
 */
#include "views/battle/BattleMapView.h"

#include "app/root/AppGlobalState.h"
#include "app/signals/LiveReplaySignals.h"
#include "app/signals/SquadRoomSignals.h"
#include "assets/prewarm/PrewarmMapViewLoader.h"
#include "battle/combat/UnitParams.h"
#include "battle/defences/BombBattleMapObject.h"
#include "battle/defences/Devastator.h"
#include "battle/defences/SentryCannon.h"
#include "battle/defences/TowerWithLimitedShots.h"
#include "battle/results/IntermediateBattleResults.h"
#include "battle/units/UnitTargeted.h"
#include "config/ConfigConstants.h"
#include "core/tasks/Job.h"
#include "engine/base/SignalBus.h"
#include "engine/scene/Fields.h"
#include "features/deploy/CapsuleDeployHelper.h"
#include "features/deploy/ZergDeployHelper.h"
#include "features/zerg/MissionRewardData.h"
#include "model/world/CrystalType.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "render/pools/EffectInstantiateQueue.h"
#include "render/pools/FrameBudgetManager.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/Badge.h"
#include "tools/deploy/DeployTool.h"
#include "tools/replay/StreamingTool.h"
#include "ui/boxes/OpenObjectSetupData.h"
#include "ui/squad/UIBadgeWidget.h"
#include "views/base/LandSkin.h"
#include "views/battle/BattleViewHelperBase.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

// The header only forward declares CrystalType and gives Crystal no starting value, so it has to
// be set here.
BattleMapView::BattleMapView() : Crystal(CrystalType::none) {}
BattleMapView::~BattleMapView() = default;

bool BattleMapView::IsLiveBattle() const {
    return _appGlobalState->AppState == AppState::Battle;
}

bool BattleMapView::IsReplay() const {
    return _appGlobalState->AppState == AppState::Replay;
}

// The frame. The order of its steps is part of the rules: a battle begins and ends here and nowhere else, except that
// the first deploy begins it.

void BattleMapView::OnFrame() {
    // Keeps the view alive to the end of the frame, even if a step drops the last other reference.
    const Ref self(this);
    if (!FrameMayRun()) return;
    // After the end the clock is no longer advanced from here.
    if (!_battleEnded) IncrementServerTime();
    FrameBudgetManager::NewFrame();
    const int64_t now = _syncQueue->ServerTime();
    // The first frame that may run only notes the time; from then on IsReady is true.
    if (!std::exchange(_realStartCalled, true)) {
        // The countdown does not count the loading.
        _sceneLoadedTime = now;
        return;
    }
    // Cleared before the deploys, because the first of them may begin the battle. RunClock reads
    // it later in this same frame.
    _battleBeganThisFrame = false;
    RunDeploys(now);
    // A fight that is behind the clock must not go on in a pause.
    const bool aiDone = !_replayPausedByUser && AIRun(_battleBegan ? _endBattleTime : now);
    if (FrameBudgetManager::AskForBudget(BudgetType::RenderModel, {}, /*maxSkip=*/1)) {
        RenderModels(/*battle=*/true);
        FrameBudgetManager::BudgetUsed(BudgetType::RenderModel, {});
    }
    TickTimer();
    // A pause by the user still gets deploys, drawing, timer and sending, but nothing below, so
    // the battle can neither begin nor end in it.
    if (_replayPausedByUser) return SendActions(/*notifyNow=*/true);
    // The rest waits for a frame in which the fight has caught up.
    if (!aiDone) return UpdateStreamingReplaySpeed();

    EffectInstantiateQueue::instance().Execute(_gameCamera->MainCamera());
    if (!CheckTimeOut()) return;
    RunClock();
    // The flag is used up here, so it holds back the sending of one frame only.
    if (!std::exchange(_skipSendActionsOneFrame, false)) SendActions(/*notifyNow=*/true);
    StreamToWatchers();
    UpdateStreamingReplaySpeed();
    if (!_battleEnded && !_retreatingCalled) UpdatePhysics(/*limitSpeed=*/true);
}

bool BattleMapView::FrameMayRun() {
    if (!_viewAndActiveToolInitialized || _appGlobalState->Quitting || Disposed) return false;
    // A paused replay still sends its actions. One that waits for the next part of the log does
    // not, and is stopped by the last test instead.
    if (_replayPaused && !_waitingForNextDeployLog) {
        SendActions(/*notifyNow=*/true);
        return false;
    }
    return !CheckStreamingDefence() && !_waitingForNextDeployLog && !DontBeginBattle;
}

void BattleMapView::RunDeploys(int64_t now) {
    if (auto* tool = RootToolAs<DeployTool>()) tool->PerformDeploy();
    PerformDeploySquad();
    PerformDeployInvasionPerks(now);
}

bool BattleMapView::CheckTimeOut() {
    // Only a running battle against another player ends by time here; otherwise the frame goes on.
    if (!PVP || !BattleIsRunning() || TimeLeft() != 0) return true;
    // A frame can overshoot the end, so the clock is set to the exact end before anything else
    // reads it.
    _syncQueue->UpdateServerTime(_endBattleTime);
    if (CheckStreamingDefence()) return false;
    if (!_retreatingCalled) {
        // RunClock follows in the same frame and carries the retreat out.
        _needCallRetreat = true;
        // NoRetreat only ever switches the flag on: passing false here does not undo an earlier
        // true.
        NoRetreat(AllBuildingsDestroyed());
    }
    return true;
}

// The player reads the time also while a slow device is behind with the fight.
void BattleMapView::TickTimer() {
    // Counts in whole seconds. If a slow frame takes the clock from 100 to 103, there is one tick,
    // not three, and the next comes at 104.
    if ((_battleBegan && _battleEnded) || _syncQueue->ServerTimeSec() - _battleTimer < 1) return;
    OnBattleTimer();
    _battleTimer = _syncQueue->ServerTimeSec();
}

void BattleMapView::RunClock() {
    // Comes before the test for the end, so a retreat that ends the battle is finished off in this
    // frame.
    if (_needCallRetreat && !_retreatingCalled) DoRetreat();
    // _endBattleCalled lets EndBattle run once, and it also bars the branch below from beginning a
    // battle that is already closed.
    if (!_endBattleCalled && (_endBattle || _battleEnded)) {
        EndBattle();
        _endBattle = false;
    } else if (!_battleBegan && !_endBattleCalled && (TimeLimitedBattle() || IsReplay()) &&
               TimeLeftBeforeBattleBegins() == 0) {
        BeginBattle();
    }
    // A battle that began in this frame is first checked for its end in the next one.
    if (BattleIsRunning() && !_battleBeganThisFrame) EndBattleCheck();
}

void BattleMapView::StreamToWatchers() {
    if (!IsLiveBattle() || !BattleIsRunning()) return;
    const int32_t length = StreamedLength();
    // The gap must exceed the interval: with an interval of 5 and a last update at 20, a length of
    // 25 waits and 26 is sent.
    if (length - StreamingTool::_lastUpdateTs > ConfigConstants::streaming_update_interval)
        StreamingTool::UpdateReplay(length);
}

// What it hears

void BattleMapView::TouchHandler() {
    if (_libModel->DemoBattle || !ViewHelper) return;
    ViewHelper->StopCameraJobsOnTouch(*this);
    _anyTouchHappend = true;
}

void BattleMapView::SubscribeToEvents() {
    _signalBus->Subscribe<OnSquadWarBattleSignal>(this, &BattleMapView::OnSquadWarBattleEvent);
    _signalBus->Subscribe<OnlineUpdatedSignal>(this, &MapView::OnlineUpdated);
    _signalBus->Subscribe<OnInstantReplayBattleMessageSignal>(this, &BattleMapView::EmoticonReceived);
    _signalBus->Subscribe<OnInstantReplaySubscribeFromUserSignal>(this, &BattleMapView::ReplaySubscribedHanlder);
}

// Mirrors SubscribeToEvents line by line; a signal added there needs its counterpart here.
void BattleMapView::UnsubscribeToEvents() {
    _signalBus->TryUnsubscribe<OnSquadWarBattleSignal>(this, &BattleMapView::OnSquadWarBattleEvent);
    _signalBus->TryUnsubscribe<OnlineUpdatedSignal>(this, &MapView::OnlineUpdated);
    _signalBus->TryUnsubscribe<OnInstantReplayBattleMessageSignal>(this, &BattleMapView::EmoticonReceived);
    _signalBus->TryUnsubscribe<OnInstantReplaySubscribeFromUserSignal>(this, &BattleMapView::ReplaySubscribedHanlder);
}

void BattleMapView::ReplaySubscribedHanlder(const OnInstantReplaySubscribeFromUserSignal& signal) {
    if (BattleIsRunning()) ViewHelper->NewReplaySubscriber(signal.Res, *this);
}

void BattleMapView::OnSquadWarBattleEvent(const OnSquadWarBattleSignal& signal) {
    SquadWarBattle(signal.SquadWarBattleResponse);
}

// A battle that is no mission

std::shared_ptr<IPrewarmLoader> BattleMapView::GetPrewarmLoader() {
    // Each call makes a new loader and replaces the stored one, unlike the land skin helper below,
    // which is made once and kept.
    return _prewarmLoader = Shared(_container->Make<PrewarmBattleMapViewLoader>(GetLandSkinHelper()));
}

Ref<ILandSkinHelper> BattleMapView::GetLandSkinHelper() {
    if (!_landSkinHelper) _landSkinHelper = New<BattleLandSkinHelper>(*_libModel);
    return _landSkinHelper;
}

void BattleMapView::RunCapsuleDeploy() {
    CapsuleDeployHelper::RunDeployCapsuleJob(DefaultCapsuleCode);
}

void BattleMapView::RefreshOnline() {
    if (!IsLiveBattle()) return;
    _libModel->RefreshOnlineInWorldFromManager(_userInfo->userName(), _userInfo->uniqueIdentifier(),
                                               _libModel->our_world.get());
}

// The battles of the tutorial last as long as the player needs, and their replays as long as he needed.
bool BattleMapView::TimeLimitedBattle() const {
    // While this is false the countdown does not begin a live battle, which then waits for the
    // first deploy. A demo replay before the tutorial is completed also gives false, yet RunClock
    // begins it at zero because it asks IsReplay as well.
    return _libModel->TutorialCompleted() || (IsReplay() && !_libModel->DemoBattle);
}

std::vector<MissionRewardData> BattleMapView::GetRuzozCampaignReward() const {
    return {};
}

static const Registered<BattleMapView> registered;

} // namespace orvanta
