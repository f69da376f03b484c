// Loading a view, and asking the server for the world anew: returning home, resuming after a pause, restarts.
#include "app/root/App.h"
#include "app/managers/BlurScreenManager.h"
#include "app/managers/CrashReportHelper.h"
#include "app/managers/PopupsManager.h"
#include "app/managers/ScreenTimeout.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppServices.h"
#include "app/root/AppViews.h"
#include "app/root/RestartAppManager.h"
#include "app/signals/AppSignals.h"
#include "app/signals/SyncSignals.h"
#include "app/start/Preloader.h"
#include "assets/resources/LoadingProgressState.h"
#include "config/ConfigConstants.h"
#include "config/ConfigLoader.h"
#include "config/FirebaseWrapper.h"
#include "config/texts/LoadingTextStrings.h"
#include "core/log/LogSecrets.h"
#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "debug/benchmarks/BenchmarkManager.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "model/world/LibModel.h"
#include "net/hub/ConnectionHelper.h"
#include "net/messages/SystemRequest.h"
#include "platform/account/UserInfo.h"
#include "platform/links/LaunchOptions.h"
#include "platform/pushes/PushManager.h"
#include "platform/statistics/StatSender.h"
#include "render/pools/MasterAudioHelper.h"
#include "render/quality/DeviceFeatures.h"
#include "sync/queue/SyncQueue.h"
#include "ui/forms/UIFormManager.h"
#include "views/battle/BattleMapView.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/TouchControl.h"

namespace orvanta {

// Views. A newer load ends an older one.

CancellationToken App::CreateTokenForView() {
    // Restarting the source cancels the token of the load before. The new token also depends on
    // DestroyToken, so the end of the app stops a load as well.
    return _instantiateView.Restart({DestroyToken()});
}

void App::StopLoadingView() {
    // Ends the current load without starting another; the loaders notice it at their next check of
    // the token.
    _instantiateView.Cancel();
}

static void TouchedNow() { // a loaded map begins its time without a touch anew
    if (TouchControl::isInstantinated()) TouchControl::instance()->lastTouchTime = Time::Real();
}

// Common entry for the first scene: true leads to the home or a visit, false to a battle or
// replay. The token is made here, just before loading, so a load still under way is cancelled in
// favour of this one.
Task<App::View> App::FirstTimeLoadScene(bool builder) {
    _s->GameCamera->GetSceneObject().SetActive(false);
    _s->Preloader->SetPause(false);
    _s->LoadingProgressState->SetState(PreloaderState::LoadingScene);
    _s->StatSender->SendAppActivated();
    TouchedNow();
    const CancellationToken token = CreateTokenForView();
    co_return builder ? co_await LoadBuilder(token) : co_await LoadBattle(token);
}

// Serves both the player's own map and a visit; visit_world in the model decides, and it has to
// become the current world before InitVisitView runs.
Task<App::View> App::LoadBuilder(CancellationToken token) {
    zoLog::Info(this, "Loading city scene");
    MasterAudioHelper::DisableSounds();
    _s->CrashReportHelper->LeaveBreadcrumb(LogLevel::Information, "load_city_builder_scene");
    _s->AppViews->DisableViews();
    _s->ScreenTimeout->InBuilder();
    _s->GameCamera->LockCamera();
    _s->AppGlobalState->SetIsSyncInProgress(false);
    // Leaving here keeps AppState as it was, so a cancelled load doesn't claim a scene that it
    // never opened.
    if (token.IsCancelled()) co_return View();
    LibModel& model = *_s->LibModel;
    if (model.TutorialCompleted()) _s->PushManager->RegisterForRemotePushes().Forget();
    _s->FirebaseWrapper->AnalyticsSetCurrentScreen("builder", "view");
    if (model.visit_world) {
        _s->AppGlobalState->AppState = AppState::Visit;
        model.world = model.visit_world;
        co_return View(co_await _s->AppViews->InitVisitView(token));
    }
    _s->AppGlobalState->AppState = AppState::Builder;
    co_return View(co_await _s->AppViews->InitHomeView(token));
}

// Only a demo battle waits for the screenshot first. The token is checked after that wait and
// before EnterBattle, so a load cancelled meanwhile leaves views and state alone.
Task<App::View> App::LoadBattle(CancellationToken token) {
    zoLog::Info(this, "Loading battle scene");
    MasterAudioHelper::DisableSounds();
    if (_s->LibModel->DemoBattle) {
        co_await ShowScreenshotWithLoadingText(token);
        if (token.IsCancelled()) co_return View();
    }
    EnterBattle();
    _s->GameCamera->LockCamera();
    const View view(co_await _s->AppViews->InitBattleView(token));
    _s->FirebaseWrapper->AnalyticsSetCurrentScreen("battle", "view");
    co_return view;
}

void App::EnterBattle() {
    _s->AppViews->DisableViews();
    _s->ScreenTimeout->InBattle();
    _s->AppGlobalState->AppState = _s->LibModel->HasReplay ? AppState::Replay : AppState::Battle;
    _s->AppGlobalState->SetIsSyncInProgress(false);
}

Task<> App::ShowScreenshotWithLoadingText(CancellationToken token) {
    // Half a second in unscaled time, so a changed game speed does not stretch it. Quietly reports
    // cancellation as a result instead of throwing, and the screenshot is then skipped.
    if (co_await Frame::Delay(0.5f, TimeKind::Unscaled, token).Quietly()) co_return;
    co_await _s->UIFormManager->MakeTopCanvasScreenshotAsync(false, token);
}

// Requests

void App::SendRequest(Ref<SystemRequest> request, ActionType type) {
    // Numbering has to come first, since the request is moved away on the next line.
    _s->SyncQueue->AddActionNumAndRemoveDuplicates(*request);
    _s->SyncQueue->SendAction(std::move(request), type);
}

// This is not a coroutine: the old requests are stopped during the call itself, and only the rest
// is in the returned task. ResyncAsync can therefore drop the task and still rely on the stop.
Task<> App::SendNeedWorldRequest(bool loadActionsFromDisc, bool tellAboutSavedCommands) {
    _s->BenchmarkManager->ControlBenchmarkCompletedEvent();
    zoLog::Debug(this, Format("Requesting need world. Load actions from disc?:{0}", loadActionsFromDisc));
    _s->RestartAppManager->StopAll();
    _s->SyncQueue->StopAll(false, false);
    return NeedWorldRequestRoutine(loadActionsFromDisc, tellAboutSavedCommands);
}

void App::ExpectMap() {
    _s->RestartAppManager->TellOfSilence().Forget();
}

Task<> App::NeedWorldRequestRoutine(bool loadActionsFromDisc, bool tellAboutSavedCommands) {
    ExpectMap();
    const Ref<SystemRequest> request = co_await GetNeedWorldRequest(loadActionsFromDisc);
    request->ImmediateRequest = true;
    // GetNeedWorldRequest sets this flag only for commands read from disc. This covers those still
    // in the queue: with nothing loaded and 2 queued, the server is told of them if the caller
    // wishes.
    if (tellAboutSavedCommands && _s->SyncQueue->ActionQueueCount() > 0) request->SavedCommands = true;
    _s->SyncQueue->SendAction(request, ActionType::server);
}

// Back in the foreground

Task<> App::ResumeGame() {
    // Decides what a return to the foreground needs: nothing, a restart, a resync or just sending
    // what is queued. The order of the tests counts, because a first request still under way also
    // has the sync flag set and must not lead to a restart.
    TouchedNow();
    const BattleMapView* battle = _s->AppViews->BattleMapView();
    const AppState state = _s->AppGlobalState->AppState;
    const bool isFighting = state == AppState::Battle && battle && battle->BattleBegan();
    // No response has arrived yet and the queue is syncing, so the first request is still on its
    // way.
    const bool isFirstSend =
        _s->SyncQueue->LastResponseTime() <= 0 && _s->SyncQueue->QueueState() == EQueueState::Syncing;
    if (isFirstSend || isFighting || state == AppState::Replay || state == AppState::BaseEditor) {
        // A battle that has begun goes on undisturbed; the mark in the model records that it has
        // commands to be saved.
        if (isFighting) _s->LibModel->SavedCommands = true;
        co_return;
    }
    if (_s->AppGlobalState->IsSyncInProgress()) {
        zoLog::Info(this, "Restart app after ResumeGame");
        _s->SignalBus->Fire(RestartAppSignal{});
        co_return;
    }
    // Unless the setting allows it, an open restart popup keeps the game from resuming behind it.
    if (!ConfigConstants::resume_if_restart_app_form && _s->PopupsManager->RestartAppPopupIsActive()) co_return;
    if (_s->SyncQueue->ShouldResyncAfterPause()) {
        Resync();
    } else {
        co_await OnGameResumedNoResync();
    }
}

Task<> App::OnGameResumedNoResync() {
    // The queued commands are handed over before the game is told that it has resumed.
    co_await CheckRequests();
    GameResumedNoResync();
}

Task<> App::CheckRequests() {
    if (_s->SyncQueue->ActionQueueCount() == 0) co_return _s->SyncQueue->SendAllRequestsImmediately();
    const Ref<SystemRequest> request = co_await GetNeedWorldRequest(false);
    // The helper asks for a world by default. Here the player keeps the present one, and the
    // request only carries word of the queued commands.
    request->NeedWorld = 0;
    request->SavedCommands = true;
    _s->SyncQueue->SendAction(request, ActionType::server);
}

void App::Resync() {
    // Lets callers start a resync without awaiting it.
    ResyncAsync().Forget();
}

// Begins a new session without restarting the app. The connection comes first, and the session id
// is reset before the request for the world is built. Nothing is loaded from disc, but commands
// still queued are mentioned.
Task<> App::ResyncAsync() {
    _s->SignalBus->Fire<ResyncSignal>();
    co_await _s->ConnectionHelper->ConnectAsync({}, false);
    zoLog::Info(this, "App:Resync");
    MasterAudioHelper::DisableSounds();
    _s->SyncQueue->WaitForSession();
    _s->LibModel->ResetSessionIdToNewSession(true, true);
    SendNeedWorldRequest(false, true).Forget();
    // In a demo or replay check the views stay, and only the blur covers them.
    if (!PlatformHelper::IsDemoOrReplayChecker) _s->AppViews->DisableViews();
    _s->BlurScreenManager->SetBlurScreen(GlobalConstants::LoadingTextStrings::Loading, false, false);
}

void App::RestartOnAdminUrlHandled(const RestartOnAdminUrlHandledSignal& signal) {
    const std::string uid = _s->UserInfo->uniqueIdentifier();
    zoLog::Warn(this, Format("Restarting on admin url. Server: {0}. Uid: {1}, serverChanged: {2}", ServerUrl(),
                             LogSecrets::Hinted(uid), signal.ServerChanged));
    DeviceFeatures::resetDeviceStatReceived();
    // Another server may have other rules. The dirty mark makes ListsNews answer true for a
    // response with system data, even if the loaded parts seem to match.
    if (signal.ServerChanged) _s->ConfigLoader->SetDirty(true);
    RestartWithNewUid(uid);
}

void App::RestartWithNewUid(const std::string&) {
    // The argument sets this restart apart from those that ResumeGame and DownloadConfig fire with
    // the default value.
    _s->SignalBus->Fire(RestartAppSignal{true});
}

} // namespace orvanta
