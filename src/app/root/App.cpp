// The root itself: construction, start, small requests and reactions. App.Start.cpp has the first synchronisation,
// App.Responses.cpp what answers do, App.Model.cpp how they fill the world model, App.DelayedActions.cpp commands of
// the server, App.Sync.cpp views, need-world requests and restarts, App.Debug.cpp responses that no server sent.
#include "app/root/App.h"

#include "app/managers/FullScreenManager.h"
#include "app/managers/MessagesManager.h"
#include "app/managers/OrientationManager.h"
#include "app/managers/PauseManager.h"
#include "app/managers/ScreenTimeout.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppServices.h"
#include "app/root/AppViews.h"
#include "app/signals/AppSignals.h"
#include "app/signals/SyncSignals.h"
#include "app/start/Preloader.h"
#include "assets/bundles/SpriteAtlasManager.h"
#include "assets/prewarm/PrewarmManager.h"
#include "assets/resources/LoadingProgressState.h"
#include "config/ConfigConstants.h"
#include "config/ConfigLoader.h"
#include "config/Feature.h"
#include "config/GlobalConstants.h"
#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "core/settings/RuntimeConfig.h"
#include "core/tasks/Job.h"
#include "debug/benchmarks/ReplayCheckerManager.h"
#include "debug/console/DebugInfo.h"
#include "engine/base/SignalBus.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Application.h"
#include "engine/scene/Fields.h"
#include "engine/world/AudioClip.h"
#include "engine/world/AudioSource.h"
#include "features/squad/SquadHelper.h"
#include "localisation/L10N.h"
#include "localisation/LocaleManager.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "platform/account/ZoIdWebGLLib.h"
#include "platform/account/ZoIdWebGLLibHelper.h"
#include "platform/ads/InterstitialHelper.h"
#include "platform/device/EngineTimeoutHelper.h"
#include "platform/links/DeepLinkProcessor.h"
#include "platform/links/GameDeepLinkPoller.h"
#include "platform/links/LaunchOptions.h"
#include "platform/prefs/MigrationService.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "platform/social/SocialHelpers.h"
#include "platform/statistics/AnalyticsHelpers.h"
#include "platform/statistics/StatSender.h"
#include "render/managers/LostDeviceCheckerMgr.h"
#include "render/quality/FpsCounter.h"
#include "sync/records/SyncData.h"
#include "sync/records/SystemResponse.h"
#include "tools/hud/MainBuilderTool.h"
#include "ui/forms/BubbleCanvases.h"
#include "ui/forms/UIFormManager.h"
#include "views/base/BuilderMapView.h"
#include "visuals/audio/MusicManager.h"
#include "visuals/camera/CameraViewControl.h"
#include "visuals/camera/CamerasDestroyHelper.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/TouchControl.h"

namespace orvanta {

// The clock is read while statics are initialised, so this is roughly the moment the process
// started, and restarts of the session leave it as it is.
const double App::BUILD_TIME = static_cast<double>(DateTime::UtcNow().UnixSeconds());

// Both are defined here because the header only declares AppServices, and a unique_ptr needs the
// complete type to destroy it.
App::App() = default;
App::~App() = default;

// Has to run before anything else on this object, since the other methods reach their services
// through _s without a test. AppServices keeps a reference to the container, which therefore has
// to outlive the root.
void App::Construct(Container& container) {
    _s = std::make_unique<AppServices>(container);
    _migrationService = container.Make<MigrationService>();
}

// Gives the model and the rules their way back to this root before any signal can arrive. The
// subscriptions made here are undone one by one in Dispose, so a new one needs its counterpart
// there.
void App::Initialize() {
    _s->LibModel->BindApp(*this);
    _s->LibProcessor->BindApp(*this);
    _s->SignalBus->Subscribe<SynchronizeSignal>(this, &App::OnSynchronizeSignal);
    _s->SignalBus->Subscribe<QueueResponseSignal>(this, &App::OnQueueResponseSignal);
    _s->SignalBus->Subscribe<RestartOnAdminUrlHandledSignal>(this, &App::RestartOnAdminUrlHandled);
}

void App::Dispose() {
    zoLog::Info(this, "App Disposed");
    _s->SignalBus->TryUnsubscribe<SynchronizeSignal>(this, &App::OnSynchronizeSignal);
    _s->SignalBus->TryUnsubscribe<QueueResponseSignal>(this, &App::OnQueueResponseSignal);
    _s->SignalBus->TryUnsubscribe<RestartOnAdminUrlHandledSignal>(this, &App::RestartOnAdminUrlHandled);
}

void App::OnSynchronizeSignal(const SynchronizeSignal& signal) {
    _s->Preloader->ShowFormPreloader(false).Forget();
    // A signal handler can't wait, so the work is let go. OrTellPlayer then is the one place where
    // its failure is noticed, and DestroyToken ties it to the life of this component.
    OrTellPlayer(Synchronize(DestroyToken(), signal.DropSavedActions)).Forget();
}

void App::OnQueueResponseSignal(const QueueResponseSignal& signal) {
    OrTellPlayer(OnResponse(signal.Response, signal.Status)).Forget();
}

// What fails here leaves no map, or half of one. The player has to know, and can begin anew.
Task<> App::OrTellPlayer(Task<> work) {
    // The task is taken by value, so this coroutine owns it and callers may forget the result.
    // Cancellation ends quietly, as it comes from a deliberate stop and not from a failure.
    try {
        co_await work;
    } catch (const CancelledError&) {
    } catch (const std::exception&) {
        zoLog::Error(this, "The game can't go on with what the server says", std::current_exception());
        ShowConnectionLost();
    }
}

// Start

void App::SetEngineTimeouts() {
    _s->EngineTimeoutHelper->SetEngineTimeouts(ConfigConstants::pause_timeout, ConfigConstants::surface_detach_timeout,
                                               ConfigConstants::destroy_timeout);
}

// The two awaits come first, and the rest runs in one go. The task ends once the first
// synchronisation is under way, not when a map is shown.
Task<> App::InitializeApplication(CancellationToken token) {
    // The built-in timeouts hold until the configuration is there.
    SetEngineTimeouts();
    _analyticsPlatform = co_await _s->AnalyticsHelpers->GetAnalyticsUserPlatform();
    co_await _s->InterstitialHelper->Initialize();
    _pauseManager = _s->container.Get<Factory<PauseManager>>().Create().get();
    if (PlatformHelper::IsDemoOrReplayChecker) {
        zoLog::Debug(this, Format("==== _buildSettings.version = {0} _buildSettings.versionNumber = {1}",
                                  _s->BuildSettingsAsset->version, _s->BuildSettingsAsset->versionNumber));
    }
    _s->ReplayCheckerManager->Start();

    // Holding a Ref keeps the data alive for both calls, even if the processor gets another link
    // meanwhile.
    const Ref<DeepLinkData> deepLink = _s->DeepLinkProcessor->DeepLink;
    _s->GameDeepLinkPoller->ProcessDeepLinkFlags(deepLink);
    _s->GameDeepLinkPoller->ProcessDeepLinkAdminUidAndServer(deepLink).Forget();
    _s->SquadHelper->Initialize();
    _s->CamerasDestroyHelper->Initialize();
    // Notices may come long before there are texts to show them with; the handler itself waits for
    // configuration and localisation.
    _s->SignalBus->Subscribe<OnInGameNoticeSignal>(this, &App::InGameNoticeHandle);
    PlayIntroSound();
    _s->StatSender->TrackLaunchStart();
    _s->ScreenTimeout->Loading();
    _s->LoadingProgressState->SetState(PreloaderState::InitializingGUI);
    _s->AppGlobalState->AppStartDoneCriticalSteps = true;
    Application::LowMemory.Add(this, &App::OnLowMemory);
    // Not awaited, so the subscription below is made without waiting for the server. Everything
    // set above, AppStartDoneCriticalSteps included, is in place when the synchronisation begins.
    OrTellPlayer(FirstSync(token)).Forget();
    ZoIdWebGLLib::LanguageChanged.Add(this, &App::ZoIdWebGLLibOnLanguageChanged);
}

Task<> App::InitApp(CancellationToken token) {
    zoLog::Debug(this, "InitApp");
    // The global state outlives a session, so a faster speed from an earlier one would otherwise
    // go on, together with the engine's time scale.
    _s->AppGlobalState->SetSpeed(1);
    _s->AppGlobalState->AppState = AppState::Loading;
    TouchControl::Create();
    MusicManager::Create();
    _s->FpsCounter->Init();
    if (PlatformHelper::currentPlatform() == Platforms::canvas || PlatformHelper::IsSteam() ||
        PlatformHelper::IsMailRu() || PlatformHelper::IsWebGl) {
        FullScreenManager::Create();
    }
    LostDeviceCheckerMgr::instance().Start();
    // The atlases are queued directly, as their type is known to be a loader. The two below go
    // through QueueLoader, which drops a type that isn't one at compile time.
    _s->PrewarmManager->AddToQueue(AtlasesList());
    QueueLoader(*_s->PrewarmManager, *_s->UIFormManager);
    QueueLoader(*_s->PrewarmManager, *_s->BubbleCanvases);
    if (Application::Player() == PlayerKind::IPhone || Application::Player() == PlayerKind::TvOS) {
        _s->OrientationManager->FixOrientationIfNeeded();
        // The sizes serve the log alone, so a scene without a main camera just skips them.
        if (const Camera* camera = Camera::Main()) {
            zoLog::Debug(this, Format("GetActiveCamera().pixelHeight {0}", camera->PixelHeight()));
            zoLog::Debug(this, Format("GetActiveCamera().pixelWidth {0}", camera->PixelWidth()));
        }
    }
    // The event is static, so FireTutorialCompleted can raise it without having an App at hand.
    TutorialCompleted.Add(this, &App::OnTutorialCompleted);
    zoLog::Debug(this, "StartApp");
    // A build for players has the debug menu on test servers, too.
    if (!_s->RuntimeConfig->ProductionBuild || _s->RuntimeConfig->ForDevelop || Feature::TestServer())
        _s->DebugInfo->Init();
    _s->StatSender->SendCurrentIME();
    _s->StatSender->SendAppActivateSuccess();
    // Nothing above awaits, so this statement is what makes the function a coroutine and lets it
    // return a Task.
    co_return;
}

void App::PlayIntroSound() {
    // Stricter than the debug menu: a production build without ForDevelop stays silent on a test
    // server too.
    if (_s->RuntimeConfig->ProductionBuild && !_s->RuntimeConfig->ForDevelop) return;
    if (AudioClip* clip = Resources::Load<AudioClip>("intro_sounds/0")) AudioSource::PlayAtPoint(*clip, {});
}

std::string App::ServerUrl() const {
    return _s->LaunchOptions->ServerUrl();
}

// Found or added at the first call and remembered in a handle. A manager already on the scene
// object is reused, so there won't be a second one.
SpriteAtlasManager& App::AtlasesList() {
    if (!_atlasesList) _atlasesList = &GetSceneObject().GetOrAddComponent<SpriteAtlasManager>();
    return *_atlasesList.Get();
}

// Small requests of others

void App::EnableCamera() {
    // There may be no view control, and then the request is dropped, not kept for later.
    // DisableCamera does the same.
    if (CameraViewControl* control = _s->GameCamera->ViewControl()) control->SetEnableStateForSceneCameras(true);
}

void App::DisableCamera() {
    if (CameraViewControl* control = _s->GameCamera->ViewControl()) control->SetEnableStateForSceneCameras(false);
}

void App::ShowPreloader() {
    zoLog::Warn(this, "ShowPreloader");
    // Showing and hiding only switch the pause of the preloader. Its form is opened through
    // ShowFormPreloader, as OnSynchronizeSignal does.
    _s->Preloader->SetPause(false);
}

void App::HidePreloader() {
    zoLog::Warn(this, "HidePreloader");
    _s->Preloader->SetPause(true);
}

void App::ShowCancelButtonInPreloader() {
    _s->Preloader->ShowCancelButton();
}

void App::HideCancelButtonInPreloader() {
    _s->Preloader->HideCancelButton();
}

void App::OpenSettings() {
    BuilderMapView* city = _s->AppViews->CityMapView();
    // Without a city view the tool is null, and the cast of null gives null again. So the call
    // does nothing unless the builder's main tool is the active one.
    const Ref<ToolBase> tool = city ? city->ActiveTool() : nullptr;
    if (auto* builder = dynamic_cast<MainBuilderTool*>(tool.get())) builder->OpenSettings();
}

std::string App::GetSuggestionName() const {
    // Before the first answer there is no response, and an answer may come without its system
    // part; both give an empty name.
    const Ref<SyncData>& last = _s->AppGlobalState->LastResponse;
    return last && last->system ? last->system->name_suggestion : "";
}

void App::OnShowUnits() {
    // The flag starts as false, so the first call tells listeners true, the second false, and so
    // on.
    _unitShowed = !_unitShowed;
    AllUnitsCallback(_unitShowed);
}

// Reactions

void App::OnTutorialCompleted() {
    _s->StatSender->TutorialComplete();
    _s->SocialHelpers->LoginToGameCenterIfNeeded().Forget();
}

// Everything up to the throttle happens at each event; only the statistic is limited. Work that
// must not be missed belongs above the early return.
void App::OnLowMemory() {
    // Seconds between two statistics.
    constexpr float onLowMemoryThrottle = 60;
    // Both marks are static and hold for the whole process. The preference set next also tells a
    // later run that memory was short.
    ResetObjectsPool = GotLowMemoryThisSession = true;
    _s->PlayerPrefsManager->SetInt(GlobalConstants::LowMemoryPrefsKey, 1);
    zoLog::Info(this, "Got low memory event");
    _s->LibModel->AddLowMemoryMessageToInbox();
    if (Feature::TestServer()) _s->MessagesManager->ShowMessage("Low memory warning", MessageDetailsType::Normal);
    const float now = Time::Real();
    // After a statistic at second 100, an event at 160 is held back and one at 161 is sent. The
    // time is stored only when something is sent, so a steady stream of events can't put the next
    // one off for good.
    if (now - _lastONLowMemoryCall <= onLowMemoryThrottle) return;
    _lastONLowMemoryCall = now;
    _s->StatSender->SendLowMemory();
}

void App::ZoIdWebGLLibOnLanguageChanged(const LanguageChangedEventArgs& args) {
    const std::string& language = args.Dto.Language;
    const std::string current = _s->LocaleManager->CurrentLocale();
    zoLog::Info(this, "Got OnLanguageChanged Event from zoid, locale: " + language + ", current: " + current);
    const std::string locale = _s->ZoIdWebGLLibHelper->GetInternalLocale(language);
    // The comparison uses the mapped locale, not the code from the event, so different codes for
    // one internal locale don't cause a restart.
    if (locale == current) return;
    zoLog::Info(this, "Changing language from zoid to: " + language);
    ForceReloadLocaleAndRestart(locale);
}

void App::ForceReloadLocaleAndRestart(std::string locale) {
    // The locale is switched before DownloadConfig is called, so that the download starts with the
    // new language in place.
    _s->LocaleManager->UpdateCurrentUserLocale(locale);
    _s->LocaleManager->SetCurrentLocale(locale);
    // Only a reference here, but DownloadConfig takes its Ref by value, so its coroutine keeps
    // this response even when a newer one replaces LastResponse.
    const Ref<SyncData>& last = _s->AppGlobalState->LastResponse;
    // This ends in a restart, since the texts of the new language are not loaded.
    DownloadConfig(last, {}).Forget();
}

void App::InGameNoticeHandle(const OnInGameNoticeSignal& signal) {
    const bool isCritical = signal.InGameNoticeResponse.Priority == Halvex::InGameNoticePriority::Critical;
    // The message, its text and its parameters are each optional. What is absent becomes an empty
    // key or an empty list, and the notice is still shown.
    const Halvex::L10NString message = signal.InGameNoticeResponse.Message.value_or(Halvex::L10NString());
    const std::string key = message.Text.value_or("");
    const std::vector<std::string> parameters = message.Params.value_or(std::vector<std::string>());
    zoLog::Info("InGameNoticeHandle", "Scheduling to show message " + key);
    // The signal is gone by the time the action runs, so the lambda holds copies. The text is
    // looked up inside it, because before the wait the localisation may not be loaded.
    ExecuteOnConfigAndLocaleLoadedAsync([this, key, parameters, isCritical] {
        _s->MessagesManager->ShowMessage(L10N::GetLocalizedL10NInfoWithParams(key, parameters, false, true),
                                         isCritical ? MessageDetailsType::Critical : MessageDetailsType::Normal);
    }).Forget();
}

// When both parts are loaded already, the action runs at once without waiting for a frame. It is
// taken by value, since the caller's function object may not live as long as the wait.
Task<> App::ExecuteOnConfigAndLocaleLoadedAsync(std::function<void()> action) {
    while (!_s->ConfigLoader->ConfigLoaded() || !_s->ConfigLoader->LocalizationLoaded()) {
        // Both conditions are asked again each frame. The token ends the wait with this component,
        // so an action that captured it doesn't run afterwards.
        co_await Frame::Next(DestroyToken());
    }
    action();
}

// It does its work by being constructed, while statics are initialised.
static const Registered<App> registered;

} // namespace orvanta
