// From the end of the start-up tasks to the first map.
#include "app/root/App.h"
#include "app/managers/CrashReportHelper.h"
#include "app/managers/CustomSupportManager.h"
#include "app/managers/PopupsManager.h"
#include "app/managers/StreamingManager.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppServices.h"
#include "app/root/AppViews.h"
#include "app/root/RestartAppManager.h"
#include "app/signals/AppSignals.h"
#include "app/signals/SyncSignals.h"
#include "app/start/Preloader.h"
#include "assets/prewarm/PrewarmManager.h"
#include "assets/resources/LoadingProgressState.h"
#include "config/ConfigConstants.h"
#include "config/ConfigLoader.h"
#include "config/FirebaseWrapper.h"
#include "config/RuntimeConfigRefresher.h"
#include "config/texts/DialogStrings.h"
#include "core/log/LogUtils.h"
#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "debug/benchmarks/AppLoadingProfiler.h"
#include "debug/benchmarks/BenchmarkManager.h"
#include "debug/benchmarks/ReplayCheckManagerLaunchOptions.h"
#include "debug/benchmarks/ReplayCheckerManager.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Json.h"
#include "engine/scene/Application.h"
#include "engine/scene/Screen.h"
#include "engine/ui/input/Input.h"
#include "features/inbox/WhatsNewHelper.h"
#include "features/story/ComicsHelper.h"
#include "features/upgrade/InfoUpgradeSetup.h"
#include "localisation/L10N.h"
#include "localisation/LocaleManager.h"
#include "model/world/LibModel.h"
#include "net/hub/ConnectionHelper.h"
#include "net/messages/SystemRequest.h"
#include "net/storage/TavikHolder.h"
#include "platform/account/UserInfo.h"
#include "platform/account/ZoIdStatus.h"
#include "platform/account/ZoIdWebGLLib.h"
#include "platform/ads/RewardedVideoManager.h"
#include "platform/ads/ZoIdVideoAdapter.h"
#include "platform/device/MouseOutOfScreenListener.h"
#include "platform/links/GameDeepLinkPoller.h"
#include "platform/links/LaunchOptions.h"
#include "platform/prefs/MigrationService.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "platform/pushes/PushManager.h"
#include "platform/social/FacebookCommon.h"
#include "platform/social/Social.h"
#include "platform/social/SocialConnectionHelper.h"
#include "platform/social/SocialHelpers.h"
#include "platform/statistics/StatSender.h"
#include "render/pools/MasterAudioHelper.h"
#include "render/pools/ObjectsPool.h"
#include "scripting/lua/LuaConfigLoader.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SyncData.h"
#include "sync/records/SystemResponse.h"
#include "tools/campaign/SelectedObjectPool.h"
#include "tools/chain/INotification.h"
#include "tools/chain/ProjectExtentions.h"
#include "tools/chain/ToolBase.h"
#include "ui/controls/GuiSoundController.h"
#include "ui/loading/UIFormFirstScreen.h"
#include "ui/motion/CursorsHolder.h"
#include "views/map/MapView.h"
#include "visuals/audio/MusicManager.h"
#include "visuals/camera/CameraModeChangeHelper.h"
#include "visuals/camera/FlyBy.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

// Takes the app from the end of start-up to a first map on screen. FirstSync prepares the
// subsystems and starts the connection, Synchronize queues the request for the world, and
// FirstViewLoad waits on _firstResponseCompletion and hands each response to
// LoadViewOnFirstResponse, which loads configuration, fills the model and picks a scene.
// _loadingState stays at FirstSync until the model is filled; until then a failed load is repeated
// and new configuration is simply taken in. Later responses reach the same DownloadConfig through
// TakeNewRules, where a change leads to a restart. Waits are followed by checks of the token or
// the view, since a restart may end either.
static constexpr std::string_view UnreadIntroPrefsKey = "intro_comics_unread";

Task<> App::FirstSync(CancellationToken token) {
    zoLog::Debug(this, "First sync has started");
    _loadingState = LoadingState::FirstSync;
    // StopQueue clears this copy together with the model's token when the queue turns to another
    // player.
    _loginToken = _s->LibModel->uid_token;
    _s->LibModel->ResetSessionIdToNewSession(true, true);
    if (!PlatformHelper::IsReplayChecker) {
        _s->AppLoadingProfiler->RecordStateStart("ObjectsPool preload objects");
        co_await ObjectsPool::instance().preload_objects();
    }
    _s->SelectedObjectPool->InitializeUiTemplate();
    _s->AppLoadingProfiler->RecordStateStart("Init all subsystems mgrs");
    co_await InitApp(token);
    if (token.IsCancelled()) co_return;
    // The task is kept rather than awaited, so that connecting overlaps with the steps below.
    // Synchronize takes it over, and starts a connection of its own when none is kept.
    _earlyConnection = _s->ConnectionHelper->ConnectAsync(token, /*force=*/true, /*pause=*/0); // Nothing settles yet.
    if (PlatformHelper::IsMailRu()) {
        co_await Frame::Reach(FramePhase::EndOfFrame);
        Screen::SetFullScreen(true);
    }
    const LaunchOptions& options = *_s->LaunchOptions;
    // The key is left behind when the comics were broken off, so a player who already has
    // migrations but closed the game during the comics still counts as new here.
    const bool isFirstLaunch =
        !_migrationService->HasAnyMigration() || _s->PlayerPrefsManager->HasKey(UnreadIntroPrefsKey);
    // A benchmark or the replay checker overrides both reasons for showing the comics: with
    // Benchmark and ShowComic both set, the result is false.
    const bool showComic =
        !options.Benchmark && !PlatformHelper::IsReplayChecker && (isFirstLaunch || options.ShowComic);
    co_await LoadViewFirstTime(showComic, token);
}

// Who closes the game meanwhile sees them again at the next start.
Task<> App::HideFirstScreenAfterComics(CancellationToken token) {
    // The key is written and saved before the first picture, so it survives a sudden end of the
    // game. FirstSync asks only whether the key exists; the value 1 has no meaning of its own.
    _s->PlayerPrefsManager->SetInt(UnreadIntroPrefsKey, 1);
    _s->PlayerPrefsManager->Save();
    try {
        co_await _s->ComicsHelper->ShowIntroComics(token);
    } catch (const std::exception&) { // the game goes on without them
        zoLog::Error(this, "The intro comics have failed", std::current_exception());
    }
    // A cancelled run leaves the key in place, so the comics are due again. A run that threw goes
    // on and deletes it, so comics that fail are not tried again at the next start.
    if (token.IsCancelled()) co_return;
    _s->PlayerPrefsManager->DeleteKey(UnreadIntroPrefsKey);
    _s->PlayerPrefsManager->Save();
    // They were quicker than the preloader.
    if (!_s->LoadingProgressState->Finished) co_await _s->Preloader->ShowFormPreloader(false);
    // The first screen goes only after the preloader has taken its place, or when loading has
    // finished and no preloader is needed.
    _s->UIFormFirstScreen->Disable();
}

// With comics, two tracks run side by side: the comics play while the view loads below. They meet
// again in ShowFirstTool, which waits for the comics to finish. Without comics, the preloader has
// to be up before the loading begins.
Task<> App::LoadViewFirstTime(bool showComic, CancellationToken token) {
    if (showComic) {
        HideFirstScreenAfterComics(token).Forget();
    } else {
        co_await _s->Preloader->ShowFormPreloader(false);
        if (token.IsCancelled()) co_return;
        _s->UIFormFirstScreen->Disable();
    }
    _s->LoadingProgressState->SetState(PreloaderState::WaitingForServerData);
    const View view = co_await FirstViewLoad(token);
    // The view is empty after a deleted account, a benchmark start or a response that holds no
    // map. There is then nothing to show a tool on.
    if (!view || token.IsCancelled()) co_return;

    const LaunchOptions& options = *_s->LaunchOptions;
    const bool showIntro = _s->LibModel->FlyOnStart() && !options.SkipCuscene && !options.SkipStartTutorial;
    if (showIntro) {
        // The cutscene is loaded while the preloader is still up, ahead of PlayAsync in
        // ShowFirstTool.
        co_await _s->FlyBy->LoadCutscene("Intro", token);
        if (token.IsCancelled()) co_return;
        co_await _s->CameraModeChangeHelper->SwitchGameCameraMode(CameraMode::Normal, token);
        if (token.IsCancelled()) co_return;
    }
    _s->LoadingProgressState->SetState(PreloaderState::Final);
    _s->AppLoadingProfiler->EndRecord();
    co_await ShowFirstTool(view, showComic, showIntro, token);
}

// The two flags give different endings. With neither, the method runs to its last line and fires
// GameReadySignal. With either, it leaves after PrepareFirstTool, without that signal. The intro
// needs the preloader gone before its flight begins, while comics alone keep it until the first
// tool is ready.
Task<> App::ShowFirstTool(View view, bool showComic, bool showIntro, CancellationToken token) {
    if (showComic) {
        co_await _s->ComicsHelper->WaitTillComicsFinished(token);
        if (view) view->FocusCommandCenter(false).Forget();
        if (token.IsCancelled()) co_return;
        // Comics that have failed or did not show have left the camera on the splash screen.
        co_await _s->CameraModeChangeHelper->SwitchGameCameraMode(CameraMode::Normal, token);
    }
    if (!view) co_return; // A restart may end the view during any of these waits.
    if (showIntro) {
        _s->AppViews->DisablePreloaderAndBlur();
        _s->StatSender->StatTutorialBegin();
        MusicManager::instance()->StartScanMusic();
        view->FocusCommandCenter(false).Forget();
        co_await _s->FlyBy->PlayAsync(token);
        // Playing takes a while, so the view is tested again before it is used below.
        if (token.IsCancelled() || !view) co_return;
    } else if (!PlatformHelper::IsReplayChecker) {
        MusicManager::instance()->StartBuilderMusic();
    }
    co_await view->PrepareFirstTool(token);
    if (showComic) _s->AppViews->DisablePreloaderAndBlur();
    if (showIntro || showComic) co_return;

    co_await _s->CameraModeChangeHelper->SwitchGameCameraMode(CameraMode::Normal, token);
    if (token.IsCancelled() || !view) co_return;
    // The signal goes out with the camera already in normal mode and the preloader still up.
    _s->SignalBus->Fire<GameReadySignal>();
    _s->AppViews->DisablePreloaderAndBlur();
    view->FocusCommandCenter(true).Forget();
}

// A first load that failed is repeated with the response that follows the restart.
Task<App::View> App::FirstViewLoad(CancellationToken token) {
    // The request is sent once, ahead of the loop. A further pass sends nothing itself: it waits
    // for the response that a restart brings.
    co_await Synchronize(token, false);
    while (true) {
        const Ref<SyncData> response = co_await _firstResponseCompletion.Awaited().With(token);
        // A fresh completion has to be in place before the load starts. With the old one, the next
        // pass would get the same response again at once.
        _firstResponseCompletion = {};
        View view;
        try {
            view = co_await LoadViewOnFirstResponse(response);
        } catch (const std::exception&) {
            // GoOnWithModel sets the state to Normal before it loads a scene. An exception from
            // configuration or from filling the model is therefore caught and repeated, while one
            // from the scene itself is passed on.
            if (_loadingState != LoadingState::FirstSync) throw;
            zoLog::Error(this, "The first view can't be loaded", std::current_exception());
            ShowConnectionLost();
        }
        if (token.IsCancelled()) co_return View();
        // An empty view alone does not end the loop. A null response or missing configuration
        // leaves the state at FirstSync, and the loop waits again; a benchmark also gives an empty
        // view, but with the state at Normal, and returns. A deleted account ends the loop in
        // either state, as no retry can help.
        if (_loadingState != LoadingState::FirstSync || (response && response->account_deleted)) co_return view;
    }
}

// Connects, quiets what is left of the former session, then queues the request for the world.
// StopQueue has to come before GetNeedWorldRequest, because it decides whether saved commands of
// the former session may still be loaded into the new request.
Task<> App::Synchronize(CancellationToken token, bool dropSavedActions) {
    _s->LoadingProgressState->SetState(PreloaderState::WaitingForServerData);
    ExpectMap();
    if (!_earlyConnection) _earlyConnection = _s->ConnectionHelper->ConnectAsync(token, true);
    // The field is emptied as the task is taken, so a later call makes a new connection instead of
    // awaiting a finished one.
    co_await std::exchange(_earlyConnection, {});
    if (token.IsCancelled()) co_return;
    _s->RestartAppManager->StopAll();
    _s->SocialConnectionHelper->Reset();
    MasterAudioHelper::DisableSounds();
    // LoadViewOnFirstResponse and the scene loaders clear this flag. If it is still set when the
    // game returns to the foreground, ResumeGame may restart the app.
    _s->AppGlobalState->SetIsSyncInProgress(true);
    // Forgetting the last attempt lets the new session try again for a configuration that could
    // not be had in the former one.
    _triedConfiguration.clear();
    GuiSoundController::PlayGuiSounds = false;
    StopQueue(dropSavedActions);
    _s->AppLoadingProfiler->RecordStateStart("Send need world action");
    const Ref<SystemRequest> request = co_await GetNeedWorldRequest(true);
    if (token.IsCancelled()) co_return;
    request->ImmediateRequest = true;
    if (PlatformHelper::IsReplayChecker) {
        const std::string ident = _s->ReplayCheckManagerLaunchOptions->GetForceIdentForReplayChecker();
        // An empty ident leaves the field of the request as it was.
        if (!ident.empty()) request->ReplayCheckerForcedIdent = ident;
    }
    _s->SyncQueue->SendAction(request, ActionType::server);
}

// Unsent commands stay, but not for another player or server than the one that they were made for.
void App::StopQueue(bool dropSavedActions) {
    SyncQueue& queue = *_s->SyncQueue;
    // The tokens belong to the former player.
    if (queue.FollowPlayer()) {
        _s->LibModel->uid_token.clear();
        _loginToken.clear();
    }
    // The exchange stores the present server and yields the former one. On the first call the
    // former is empty and does not count as a change. Going from server A to server B makes
    // isOtherServer true; staying on A leaves it false.
    const std::string server = std::exchange(_syncServer, ServerUrl());
    const bool isOtherServer = !server.empty() && server != _syncServer;
    // Another server sets both arguments, whatever the caller asked for. On the same server the
    // first is false and the second follows dropSavedActions.
    queue.StopAll(isOtherServer, isOtherServer || dropSavedActions);
}

// Builds the request on top of the saved commands if there are any, otherwise from nothing; a
// loaded request without actions is discarded. User and name are written in both cases, so saved
// commands go out under the present user. CheckRequests reuses this and then sets NeedWorld back
// to 0.
Task<Ref<SystemRequest>> App::GetNeedWorldRequest(bool loadActionsFromFile) {
    Ref<SystemRequest> request;
    if (loadActionsFromFile) request = co_await _s->SyncQueue->LoadSavedActions();
    if (request && !request->Actions.empty()) {
        // Callers hand the result straight to SendAction and not through SendRequest, so the
        // actions have to be numbered here.
        _s->SyncQueue->AddActionNumAndRemoveDuplicates(*request);
        request->SavedCommands = true;
    } else {
        request = New<SystemRequest>();
    }
    request->NeedWorld = 1;
    request->UserId = _s->UserInfo->uniqueIdentifier();
    request->Name = _s->UserInfo->userName();
    co_return request;
}

// The first response

void App::ShowConnectionLost() {
    // This only announces the loss. The loading state stays as it is, so during the first sync
    // FirstViewLoad goes on waiting for the response after the restart.
    ShowRestartAppFormSignal signal;
    signal.Message = GlobalConstants::DialogStrings::ConnectionLost;
    signal.Title = GlobalConstants::DialogStrings::NetworkError;
    signal.Button = GlobalConstants::DialogStrings::Restart;
    _s->SignalBus->Fire(signal);
}

// Turns a response into a view. Null, a deleted account and missing configuration each give an
// empty view and leave _loadingState untouched, which is how FirstViewLoad tells them from a start
// that succeeded without a map.
Task<App::View> App::LoadViewOnFirstResponse(Ref<SyncData> response) {
    zoLog::Info(this, "Starting OnAuthResultInternal");
    if (!response) {
        zoLog::Error(this, "OnAuthResultInternal: response is null. Return immediately. Restart is called in "
                           "OnResponse");
        co_return View();
    }
    if (response->account_deleted) {
        _s->SignalBus->Fire<AccountDeletedSignal>();
        co_return View();
    }
    _s->AppGlobalState->SetIsSyncInProgress(false);
    _s->PopupsManager->DestroyMainPopupTool();
    _s->CustomSupportManager->DestroyCustomSupportTool();
    _s->BenchmarkManager->RememberBenchmarkPerfSettings(response);
    SendStatsIfWorldInResponseAndActionsInQueue(*response);
    // A repeated first load comes through here again. The flag lets the loaders be queued the
    // first time only.
    if (!std::exchange(_areLoadersQueued, true)) {
        QueueLoader(*_s->PrewarmManager, *_s->LocaleManager);
        if (!PlatformHelper::IsReplayChecker) QueueLoader(*_s->PrewarmManager, *MusicManager::instance());
    }
    // Parts that could not be had may just be logged in there, so the outcome is checked
    // separately below.
    co_await DownloadConfig(response, {});
    // A response without system data lists no scripts to compare with, so scripts are then taken
    // as present.
    const bool hasScripts = !response->system || _s->LuaConfigLoader->Check(*response->system);
    if (!_s->ConfigLoader->ConfigLoaded() || !_s->ConfigLoader->LocalizationLoaded() || !hasScripts) {
        zoLog::Error(this, "Could not load configuration file");
        ShowConnectionLost();
        co_return View();
    }
    ReadConfiguration(*response);
    co_return co_await GoOnWithModel(response);
}

// Runs once configuration and texts are known to be loaded and before FillModel, so the constants,
// class data and localized messages are set up by the time the model is filled.
void App::ReadConfiguration(const SyncData& response) {
    ConfigConstants::InitConstants();
    _s->TavikHolder->UpdateWebAuth(response.tokens ? response.tokens->zoid : "");
    InstallCursor();
    _s->InfoUpgradeSetup->ReinitializeClassesInfo();
    L10N::LocalizeConstantMessages();
    Breadcrumb::InitBreadcrumbActions();
    _s->LibModel->ReadNumberOfSavedOppenentsID();
    _s->AppViews->ResetTimers();
    SetEngineTimeouts();
}

void App::InstallCursor() {
    if (!PlatformHelper::IsStandaloneDefineOrEditor() && !PlatformHelper::IsWebGl) return;
    CursorsHolder* cursors = Resources::Load<CursorsHolder>("CursorsHolder");
    // Without the asset the cursor stays as it is.
    if (cursors) Input::SetCursor(cursors->GetCursorByName(CursorsHolder::NORMAL_CURSOR_NAME), {});
}

Task<App::View> App::GoOnWithModel(Ref<SyncData> response) {
    // A battle needs both an opponent and a world. With both and has_replay the state is Replay;
    // with a world alone it is Builder, even if has_replay is set.
    const bool isBattle = response->opponent && response->world;
    const bool isReplay = response->system && response->system->has_replay;
    FillModel(response, !isBattle ? AppState::Builder : isReplay ? AppState::Replay : AppState::Battle);
    _s->ZoIdStatus->SetStatusEntryGame();
    _s->RuntimeConfigRefresher->Refresh();
    co_await InitializeAfterRuntimeConfigRefresh();
    _s->FirebaseWrapper->RemoteConfigFetchDataAsync(false, _s->LibModel->RemoteConfig);
    if (PlatformHelper::currentPlatform() == Platforms::canvas) _s->MouseOutOfScreenListener->StartListen().Forget();
    // From here on the game counts as running: DownloadConfig answers changed configuration with a
    // restart, and FirstViewLoad no longer repeats a load that throws.
    _loadingState = LoadingState::Normal;
    _s->AppGlobalState->StartCompleted = true;

    if (PlatformHelper::IsDemoOrReplayChecker) {
        _s->ReplayCheckerManager->StartReplayChecker();
        // Demo and replay checker go straight to the battle scene, past the popups, social
        // accounts, migrations and news below.
        co_return co_await FirstTimeLoadScene(false);
    }
    if (_s->LaunchOptions->Benchmark) {
        zoLog::Info(this, "Starting benchmark ignoring everything else");
        _s->BenchmarkManager->StartBenchmark(false);
        // The empty view comes with the state already at Normal, so FirstViewLoad returns instead
        // of waiting for another response.
        co_return View();
    }
    _s->CrashReportHelper->SetUserMetadata(*_s->UserInfo, _analyticsPlatform);
    InitializeZoIdStats(*_s->UserInfo);
    const Ref<SyncData>& last = _s->AppGlobalState->LastResponse;
    if (last && last->system && !last->system->popups.empty()) {
        _s->PopupsManager->ShowPopups(last->system->popups).Forget();
    }
    if (response->instant_replay) {
        // An instant replay gets a world holding nothing but an empty user entry. The method then
        // goes on, so the social set-up and the migrations still run behind the replay.
        _s->LibModel->world = _s->LibModel->our_world = New<Dictionary>();
        _s->LibModel->world->Set("user", New<Dictionary>());
        _s->PopupsManager->DestroyMainPopupTool();
        co_await _s->StreamingManager->CreateStreamingToolAndBlur(response->instant_replay->opponent_uid,
                                                                  response->instant_replay->ident, {});
    }
    InitializeSocialAndSetUserData().Forget();
    _s->GameDeepLinkPoller->StartDeepLinkPoller().Forget();
    // FirstSync has asked HasAnyMigration long before this, so the run can't change its answer
    // about a first launch.
    co_await _migrationService->Run(DestroyToken());
    _s->WhatsNewHelper->Init(DestroyToken()).Forget();
    // The opponent is tested first, so a response with both an opponent and a world opens the
    // battle. LoadBuilder itself tells a visit from the player's own home.
    if (response->opponent) co_return co_await FirstTimeLoadScene(false);
    if (response->world || response->visit_world) co_return co_await FirstTimeLoadScene(true);
    co_return View();
}

// Makes a key for one attempt at loading. The locale is part of it, so switching language gives a
// new key even when the listed configs are the same. Without configs the key is the locale alone.
std::string App::ListedConfiguration(const SystemResponse& system) const {
    return (system.configs ? Json::WriteRecord(*system.configs) : "") + _s->LocaleManager->CurrentLocale();
}

// Compares what is loaded with what the response lists, part by part. The response must have
// system data, since it is dereferenced here; ListsNews makes sure of that first.
App::LoadedParts App::FindLoadedParts(const SyncData& response) const {
    const ConfigLoader& loader = *_s->ConfigLoader;
    return {loader.CheckConfig(&response), _s->LuaConfigLoader->Check(*response.system), loader.CheckLocale(&response)};
}

// News means that the loader is dirty, or that some part differs and this listing has not been
// tried yet. If only the scripts differ and the key equals _triedConfiguration, the answer is
// false, so a download that failed is not started again by every response. Without system data the
// answer is false, even for a dirty loader.
bool App::ListsNews(const SyncData& response) const {
    if (!response.system) return false;
    return _s->ConfigLoader->Dirty() || (FindLoadedParts(response) != LoadedParts{true, true, true} &&
                                         _triedConfiguration != ListedConfiguration(*response.system));
}

// It waits as all notices do, until the player is at home with nothing open.
class App::NewRulesNotice : public INotification {
public:
    explicit NewRulesNotice(App& app) : _app(&app) {}
    // The condition is asked anew each time, so a notice whose rules have meanwhile been withdrawn
    // by TakeNewRules does not show.
    bool CanShow() override { return _app && _app->_newRules; }
    Task<> Show(Ref<ToolBase>, CancellationToken) override {
        // The response is taken out of the field as it is used, so news that arrives later gets a
        // notice of its own.
        return _app->DownloadConfig(std::exchange(_app->_newRules, nullptr), {});
    }

private:
    Handle<App> _app;
};

// New rules begin a new session, which would break off a battle, a visit or whatever else is half done.
Task<> App::TakeNewRules(Ref<SyncData> response) {
    // At the start of a session nothing can be broken off, so the download runs at once and a
    // response still waiting is dropped. Otherwise the response is only remembered for the notice.
    const bool isNewSession = _s->LibModel->SessionId == LibModel::NEW_SESSION_ID;
    // The field takes the latest response and yields the one before. If A and then B list news,
    // one notice is added, for A, and it will load B. If B lists none, the field becomes null and
    // the notice stays hidden.
    const Ref<SyncData> before = std::exchange(_newRules, !isNewSession && ListsNews(*response) ? response : nullptr);
    if (isNewSession) co_await DownloadConfig(response, {});
    if (_newRules && !before)
        ProjectExtentions::AddNotification(_s->AppViews->GetCurrentMapView(), New<NewRulesNotice>(*this));
}

// Configuration, scripts, texts. What is new after the start begins a new session. What can't be had is missed by this
// one: the game goes on with what it has, and the next session tries again.
Task<> App::DownloadConfig(Ref<SyncData> response, CancellationToken token) {
    if (!response || !ListsNews(*response)) co_return;
    const Ref<SystemResponse> system = response->system;
    ConfigLoader& loader = *_s->ConfigLoader;
    // Both values are taken before loading, because the dirty mark is cleared further down and is
    // still needed for the decision to restart.
    const bool isDirty = loader.Dirty(), isRunning = _loadingState != LoadingState::FirstSync;
    const LoadedParts before = FindLoadedParts(*response);

    zoLog::Info(this, Format("Loading main config. configCheck: {0}, luaCheck: {1}, localeCheck: {2}, isRunning: {3}",
                             before.Config, before.Scripts, before.Texts, isRunning));
    if (isRunning) {
        // The key is noted before the attempt, so a failure counts as tried too. During the first
        // sync it is not noted, which lets a repeated first load ask for the same listing again.
        _triedConfiguration = ListedConfiguration(*system);
        co_await _s->Preloader->ShowFormPreloader(false);
        _s->LoadingProgressState->SetState(PreloaderState::UpdatingConfig);
    }
    co_await LoadConfigParts(system->configs, before, token);
    // The mark may go only now: LoadConfigParts reads it for both the main config and the texts.
    if (isDirty) loader.SetDirty(false);
    if (!isRunning) co_return;
    // Any change in the comparison means that something new has arrived. Going from config missing
    // to config present restarts; a failed download leaves the parts equal to before, and the game
    // goes on below.
    if (isDirty || FindLoadedParts(*response) != before) co_return _s->SignalBus->Fire(RestartAppSignal{});
    const MapView* map = _s->AppViews->GetCurrentMapView();
    // The session continues, so the camera returns to the mode of the tool that was open before
    // the preloader is taken away.
    if (const Ref<ToolBase> tool = map ? map->ActiveTool() : nullptr)
        co_await _s->CameraModeChangeHelper->SwitchGameCameraMode(tool->GetToolCameraMode(), token);
    _s->LoadingProgressState->SetState(PreloaderState::Final);
    _s->AppViews->DisablePreloaderAndBlur();
}

// The order matters: a new main config forces the scripts to load again even if their own check
// passed, so it has to come first. The dirty mark forces config and texts directly, but scripts
// only through a main config that loaded. The loaded argument is the state before any of this and
// is not refreshed on the way.
Task<> App::LoadConfigParts(Ref<Configs> configs, LoadedParts loaded, CancellationToken token) {
    ConfigLoader& loader = *_s->ConfigLoader;
    bool hasNewRules = false;
    if (loaded.Config && !loader.Dirty()) {
        zoLog::Info(this, "Main config already loaded");
    } else {
        zoLog::Info(this, Format("Loading main config. Dirty: {0}", loader.Dirty()));
        _s->AppLoadingProfiler->RecordStateStart("Load main config");
        hasNewRules = co_await loader.LoadMainConfig(token, configs);
        if (!hasNewRules) zoLog::Error(this, "Failed to load main config");
        // The map would give commands by the new rules in a session that goes by the old ones.
        if (hasNewRules && _loadingState != LoadingState::FirstSync) _s->AppViews->DisableViews();
        zoLog::Info(this, "Main config downloaded");
    }

    zoLog::Info(this, Format("Loading lua code. Dirty: {0}", loader.Dirty()));
    _s->AppLoadingProfiler->RecordStateStart("Load lua code");
    try { // The scripts of a running game stay, unless a new session follows.
        // A failure is logged and the texts are still loaded. On a first start,
        // LoadViewOnFirstResponse checks the scripts afterwards.
        if (!loaded.Scripts || hasNewRules) co_await _s->LuaConfigLoader->LoadLua(configs, token);
    } catch (const std::exception&) {
        zoLog::Error(this, "Failed to load lua code", std::current_exception());
    }
    zoLog::Info(this, "Lua code downloaded");

    if (loaded.Texts && !loader.Dirty()) co_return zoLog::Info(this, "L10N config already loaded");
    zoLog::Info(this, Format("Loading localization. Dirty: {0}", loader.Dirty()));
    _s->AppLoadingProfiler->RecordStateStart("Load current locale");
    // Without configs an empty list of locale parts is passed on.
    const auto locales = configs ? configs->locales : ConfigLoader::LocaleParts();
    if (!co_await loader.LoadCurrentLocale(token, locales, _s->LocaleManager->GetCurrentLocale()))
        zoLog::Error(this, "Failed to load locale");
    // The locale comes from the loader and not from the one asked for, so after a failed load the
    // manager still agrees with the loader.
    _s->LocaleManager->SetCurrentLocale(loader.LoadedLocale);
    zoLog::Info(this, "L10N config downloaded");
}

// What follows the first model

Task<> App::InitializeAfterRuntimeConfigRefresh() {
    zoLog::Info(this, "InitializeAfterRuntimeConfigRefresh");
    if (PlatformHelper::IsReplayChecker) {
        zoLog::Info(this, "Skipping initializing after runtime config refresh in replay checker");
        co_return;
    }
    _s->RewardedVideoManager->Initialize();
    // The video adapter is added on WebGL only, after the manager has been initialized.
    if (PlatformHelper::IsWebGl) _s->RewardedVideoManager->AddAdapter(*_s->ZoIdVideoAdapter);
}

// GoOnWithModel does not wait for this, so slow social accounts don't hold up the map. An error
// skips only the social status; the crash metadata depends on there being a user, and the app
// events are set up in either case.
Task<> App::InitializeSocialAndSetUserData() {
    if (PlatformHelper::IsReplayChecker) {
        zoLog::Info(this, "Skipping the social accounts in replay checker");
        co_return;
    }
    const SocialCallbackResult result = co_await _s->Social->Initialize();
    zoLog::Info(this, "[Social.Initialize] " + (result.IsError() ? "Fail: " + result.ErrorString : "Success"));
    if (const Ref<User> user = _s->Social->GetUser()) _s->CrashReportHelper->SetSocialMetadata(*user);
    if (!result.IsError()) _s->SocialHelpers->SendSocialStatusAndDoAction().Forget();
    FacebookCommon(*_s->SocialNetwork).SetUpAppEvents(_s->PushManager->Token);
}

// Applies to WebGL only. GoOnWithModel calls it after the exits for demo, replay checker and
// benchmark, so those runs don't open the statistics.
void App::InitializeZoIdStats(const UserInfo& userInfo) {
    if (!PlatformHelper::IsWebGl) return;
    ZoIdSdkAdapterStatInitializeRequestDto request;
    request.UserId = userInfo.uniqueIdentifier();
    request.UserLevel = userInfo.level;
    request.BuildVersion = _s->BuildSettingsAsset->version;
    request.TrackingEnabled = true;
    _s->ZoIdWebGLLib->SdkStatInitialize(request).Forget();
}

// Counts commands still queued when a whole world arrives. With a world and 3 queued actions one
// record with 3 is sent; with none queued, or without a world, nothing is.
void App::SendStatsIfWorldInResponseAndActionsInQueue(const SyncData& response) {
    const int32_t queued = _s->SyncQueue->ActionQueueCount();
    if (response.world && queued > 0) _s->StatSender->SendWorldInResponseAndActionsInQueue(queued);
}

} // namespace orvanta
