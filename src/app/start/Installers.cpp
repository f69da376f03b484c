/*
 * Fills the dependency container from which the game's objects are made.
 * InitializeDIBase::InstallBindings works in order: logging and the signal bus first, then build
 * settings, registered types, services, interfaces, scene components and factories, and last the
 * holder filled from the finished container. InitializeDIForGame adds the first screen and the
 * Initializer, and InitializeDIForOv puts its own debug tool on top; each calls its parent's
 * method before adding its own bindings. A binding records how to make an object, while the bus
 * and the factories are fetched and set up during the installation itself.
 */
#include "app/start/Installers.h"

#include "app/managers/BatteryLevel.h"
#include "app/managers/PauseManager.h"
#include "app/root/App.h"
#include "app/root/AppViews.h"
#include "app/start/Initializer.h"
#include "assets/prewarm/PrewarmMakeList.h"
#include "assets/prewarm/SimulateBattleManager.h"
#include "config/Feature.h"
#include "config/FirebaseWrapper.h"
#include "core/io/FileCache.h"
#include "core/io/HttpTransport.h"
#include "core/log/LogManager.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "core/settings/RuntimeConfig.h"
#include "core/values/CryptoUtils.h"
#include "debug/console/DebugInfo.h"
#include "debug/console/OvDebugTool.h"
#include "engine/base/SignalBus.h"
#include "engine/outside/LocalServices.h"
#include "engine/scene/Application.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Templates.h"
#include "model/rules/GZipHelper.h"
#include "platform/account/ZoIdWebGLLib.h"
#include "platform/ads/GenericRewardedVideoManager.h"
#include "platform/device/WebGLCopyAndPaste.h"
#include "platform/links/LaunchOptions.h"
#include "platform/pushes/GameNotificationsManager.h"
#include "platform/social/SocialPlatformAdapterOptions.h"
#include "platform/social/SocialPlatformAdapterSteam.h"
#include "platform/social/SocialPlatformAdapterWSA.h"
#include "platform/social/SocialPlatformBindings.h"
#include "platform/social/SteamFacebookAdapter.h"
#include "platform/statistics/AnalyticsEventSender.h"
#include "platform/support/SupportEventListener.h"
#include "render/managers/BackPlateDescHolder.h"
#include "render/pools/MasterAudioHelper.h"
#include "render/pools/SoundCooldownLimiterMgr.h"
#include "render/quality/FpsCounter.h"
#include "render/quality/PerformanceMonitor.h"
#include "sync/queue/GameSyncQueueHost.h"
#include "tools/campaign/SelectedObjectPool.h"
#include "ui/loading/UIFormFirstScreen.h"
#include "ui/rewards/GuiVfxEffectController.h"
#include "views/base/BuildingsHighlight.h"
#include "views/base/HomeMapView.h"
#include "views/base/PreviewLandVisitMapView.h"
#include "views/base/VisitMapView.h"
#include "views/battle/WaypointHUD.h"
#include "visuals/audio/BattleMusicController.h"
#include "visuals/audio/BuilderMusicController.h"
#include "visuals/audio/ZoAudioManager.h"
#include "visuals/camera/FlyBy.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/RenderCamera.h"
#include "visuals/camera/ReplayCameraTargetControl.h"
#include "visuals/camera/TopCamera.h"
#include "visuals/camera/UICamera.h"
#include "visuals/land/LightingDescriptionHolder.h"

namespace orvanta {

namespace {

void Say(std::string_view line) {
    LogManager::GetLogger<InitializeDIBase>().Write(LogLevel::Information, line);
}

// The template of that path or, where none was authored, one laid out from the component's fields.
template <class T> std::function<Ref<T>(Container&)> FromTemplateOrDefault(std::string path, std::string name = {}) {
    // The lambda is mutable because it keeps the template in source: the first call loads it,
    // later calls copy the one held. For App the path is "App" and the name "GIApp", so the
    // template is loaded from "App" and the copy is renamed "GIApp".
    return [path = std::move(path), name = std::move(name), source = Handle<T>()](Container&) mutable {
        if (!source) source = Resources::Load<T>(path);
        if (!source) {
            // Second choice, after the path gave nothing: a default looked up by the type's name.
            // GetComponent may still find no T on it, and then source stays null for the next step
            // to handle.
            SceneObject* made = Templates::MakeDefault(TypeName<T>());
            source = made ? made->template GetComponent<T>() : nullptr;
        }
        // With no template of either kind, a new object gets a bare T, so the caller receives a
        // component and not null.
        T* copy = source ? SceneObject::Instantiate(*source) : &SceneObject::Create(path).AddComponent<T>();
        if (!name.empty()) copy->GetSceneObject().SetName(name);
        return Ref<T>(copy);
    };
}

template <class T> Bound<T>& BindOnNewObject(Container& container) {
    Bound<T>& bound = container.Bind<T>();
    // A T that isn't a Component keeps its plain binding: the branch is dropped at compile time,
    // so OnNewObject isn't instantiated for it.
    if constexpr (std::is_base_of_v<Component, T>) bound.FromScene(OnNewObject<T>());
    return bound;
}

template <class T> void BindAsset(Container& container, std::string_view path) {
    // A missing asset is no error here: a new T is bound in its place, so users of the type get an
    // object either way.
    T* asset = Resources::Load<T>(path);
    container.Bind<T>().Instance(asset ? *asset : NewObject<T>());
}

} // namespace

MainInstaller::~MainInstaller() = default;
InitializeDIBase::~InitializeDIBase() = default;
InstallerWithoutInitialize::~InstallerWithoutInitialize() = default;
InitializeDIForGame::~InitializeDIForGame() = default;
InitializeDIForOv::~InitializeDIForOv() = default;

void InitializeDIBase::InstallBindings(Container& container) {
    MainInstaller::InstallBindings(container);
    Say("Starting DI registration");
    container.Bind<LoggerFactory>().Instance(LogManager::GetLoggerFactory());
    container.Bind<SignalBus>();
    // Get needs the Bind on the line before and yields the bus at once, so the signals are
    // declared before the bindings below can build a service that uses them.
    BindSignals(container.Get<SignalBus>());
    BindBuildSettings(container);
    container.BindRegistered();
    BindServicesOfData(container);
    BindServicesOfPlay(container);
    BindServicesOfScreens(container);
    BindInterfaces(container);
    BindSocialPlatform(container);
    BindSceneComponents(container);
    BindFactories(container);
    // Fill receives the whole container, so this stands after the other bindings. Eager has the
    // holder made without waiting for a request, and OnCreated then does the filling. The lambda
    // keeps the container by reference, so the container must outlive this binding.
    container.Bind<StaticDependenciesHolder>().Eager().OnCreated(
        [&container](StaticDependenciesHolder&) { StaticDependenciesHolder::Fill(container); });
    Say("DI registration done");
}

void InitializeDIBase::BindBuildSettings(Container& container) {
    // The returned reference is the loaded asset, not the copy the container will make, so
    // ServerUrl can be read during the installation without building the bound LaunchOptions.
    const LaunchOptions& options = BindLaunchOptions(container);
    BuildSettingsAsset* settings = Resources::Load<BuildSettingsAsset>("BuildSettings/BuildSettings");
    container.Bind<BuildSettingsAsset>().Instance(settings ? CopyOf(*settings) : NewObject<BuildSettingsAsset>());
    // CreateRuntimeConfig runs now, when the binding is written; the lambda holds its result by
    // value and copies it into the object made later.
    container.Bind<RuntimeConfig>().From(
        [config = CreateRuntimeConfig(options)](Container&) { return std::make_unique<RuntimeConfig>(config); });
}

LaunchOptions& InitializeDIBase::BindLaunchOptions(Container& container) {
    // The Local options win if they are present. The path is kept beside the pointer because the
    // binding at the end loads by path, so both must name the same asset.
    std::string path = "BuildSettings/LaunchOptions.Local";
    LaunchOptions* options = Resources::Load<LaunchOptions>(path);
    if (options) {
        LogManager::GetLogger<InitializeDIBase>().Write(LogLevel::Warning, "Using Local launch options");
        // Local options pass in a build without PRODUCTION_BUILD, or in one with both
        // PRODUCTION_BUILD and FOR_DEVELOP; production alone stops the installation. The warning
        // is written first, so the log shows which options were found.
        if (AppBuildUtils::IsProductionBuildDefined() && !AppBuildUtils::IsForDevelopDefined()) {
            throw InvalidOperationError("Can't use Local in PRODUCTION_BUILD without FOR_DEVELOP!");
        }
    } else {
        path = "BuildSettings/LaunchOptions";
        options = Resources::Load<LaunchOptions>(path);
    }
    if (!options) throw InvalidOperationError("Can't find BuildSettings/LaunchOptions to use!");
    container.Bind<LaunchOptions>().FromScene(FromTemplate<LaunchOptions>(path));
    return *options;
}

RuntimeConfig InitializeDIBase::CreateRuntimeConfig(const LaunchOptions& launchOptions) {
    RuntimeConfig config;
    config.ProductionBuild = AppBuildUtils::IsProductionBuildDefined();
    config.ForDevelop = AppBuildUtils::IsForDevelopDefined();
    config.IsItStage = Feature::IsItStage(launchOptions.ServerUrl());
    return config;
}

// A phone may end what is in its background. A desktop has no such place, so here that happens at once.
static void EndInBackground() {
    Application::Pause(true);
    // The guard is emptied before Quit, which would otherwise still meet whatever guard was set.
    Application::SetQuitGuard({});
    Application::Quit();
}

// Ties implementations to the interfaces their users ask for, so replacing one is a change in one
// place. OnCreated is used where static code holds a raw pointer to a service: such a pointer owns
// nothing, and it is set only once the object has been made.
void InitializeDIBase::BindInterfaces(Container& container) {
    container.Bind<FileCache>().As<ICache>();
    container.Bind<AnalyticsEventSender>().As<IAnalyticsEventsSender>();
    container.Bind<LocalAttributionService>().As<AttributionService>();
    container.Bind<LocalSocialNetwork>().As<SocialNetwork>();
    container.Bind<LocalGameServices>().As<GameServices>();
    container.Bind<LocalDeviceSignIn>().As<DeviceSignIn>();
    container.Bind<LocalProtectedStore>().As<ProtectedStore>();
    container.Bind<SteamFacebookAdapter>().As<ISteamFacebookAdapter>();
    container.Bind<LocalOnlineServices>().As<OnlineServices>();
    container.Bind<LocalStoreServices>().As<StoreServices>();
    container.Bind<LocalShareSheet>().As<ShareSheet>();
    container.Bind<LocalNativeBridge>()
        .From([](Container&) { return std::make_unique<LocalNativeBridge>(&EndInBackground); })
        .As<NativeBridge>();
    container.Bind<LocalHostPage>()
        .From([](Container&) {
            return std::make_unique<LocalHostPage>(std::string(ZoIdWebGLLib::NotWorkingOnThisPlatform));
        })
        .As<HostPage>()
        .OnCreated([](LocalHostPage& page) {
            // On other platforms hostPage is left as it was. On WebGL it is set when the page is
            // first made, and as this binding isn't Eager, that waits until something asks for it.
            if (PlatformHelper::IsWebGl) PlatformHelper::hostPage = &page;
        });
    container.Bind<LocalAdMediation>().As<AdMediation>();
    container.Bind<LocalAdQuality>().As<AdQuality>();
    container.Bind<LocalNotificationCentre>().As<NotificationCentre>();
    container.Bind<LocalSystemPermissions>().As<SystemPermissions>();
    container.Bind<LocalPushMessaging>().As<PushMessaging>();
    container.Bind<InAppWebViews>().From(
        [](Container&) { return std::make_unique<LocalInAppWebViews>(&Application::OpenAddress); });
    container.Bind<LocalPerformanceTuner>().As<PerformanceTuner>();
    // Eager, so that the static FirebaseHolder::Analytics is set even if no service asks for
    // AnalyticsService; the same goes for Remote below.
    container.Bind<LocalAnalyticsService>().As<AnalyticsService>().Eager().OnCreated(
        [](LocalAnalyticsService& service) { FirebaseHolder::Analytics = &service; });
    container.Bind<LocalRemoteConfiguration>().As<RemoteConfiguration>().Eager().OnCreated(
        [](LocalRemoteConfiguration& service) { FirebaseHolder::Remote = &service; });
    container.Bind<GameSyncQueueHost>().As<ISyncQueueHost>();
    container.Bind<GenericRewardedVideoManager>().As<RewardedVideoManager>();
    if (PlatformHelper::IsWsaPlatform()) {
        container.Bind<MsGZipHelper>().As<ICompressHelper>();
    } else {
        container.Bind<GZipHelper>().As<ICompressHelper>();
    }
    container.Bind<SoundCooldownLimiterMgr>().OnCreated(
        [](SoundCooldownLimiterMgr& limiter) { MasterAudioHelper::SetSoundCooldownLimiterMgr(&limiter); });
    BindAsset<BackPlateDescHolder>(container, "Other/BackPlateDescHolder");
    BindAsset<LightingDescriptionHolder>(container, "Other/DefaultLighting");
}

void InitializeDIBase::BindSocialPlatform(Container& container) {
    // The options are set on each platform, before an adapter is chosen. The checks then run in
    // order: Steam and MailRu builds share the Steam adapter, WSA has its own, and the rest is
    // left to SocialPlatformBindings.
    SocialPlatformBindings::ConfigureSocialPlatformAdapter(
        container, [](SocialPlatformAdapterOptions& options) { options.WebGl.UseFacebook = false; });
    if (PlatformHelper::IsSteam() || PlatformHelper::IsMailRu())
        container.Bind<ISocialPlatformAdapter>().To<SocialPlatformAdapterSteam>();
    else if (PlatformHelper::IsWsaPlatform())
        container.Bind<ISocialPlatformAdapter>().To<SocialPlatformAdapterWSA>();
    else
        SocialPlatformBindings::BindSocialPlatformAdapter(container);
}

void InitializeDIBase::BindSceneComponents(Container& container) {
    BindOnNewObject<WaypointHUD>(container);
    BindOnNewObject<BatteryLevel>(container).Eager();
    BindOnNewObject<FlyBy>(container).WithLifecycle();
    BindOnNewObject<SelectedObjectPool>(container);
    BindOnNewObject<AppViews>(container).WithLifecycle();
    if (PlatformHelper::IsWebGl) {
        BindOnNewObject<WebGLCopyAndPaste>(container).Eager();
    }
    container.Bind<UICamera>().FromScene(FromTemplateOrDefault<UICamera>("UI Camera")).WithLifecycle();
    container.Bind<TopCamera>().FromScene(FromTemplateOrDefault<TopCamera>("Top Camera")).WithLifecycle();
    container.Bind<RenderCamera>().FromScene(FromTemplateOrDefault<RenderCamera>("Render Camera")).WithLifecycle();
    container.Bind<FpsCounter>().FromScene(FromTemplateOrDefault<FpsCounter>("GUI/FpsCounter"));
    container.Bind<DebugInfo>().FromScene(FromTemplateOrDefault<DebugInfo>("DebugInfo", "DebugInfo"));
    container.Bind<PerformanceMonitor>().FromScene(
        FromTemplateOrDefault<PerformanceMonitor>("PerformanceMonitor", "PerformanceMonitor"));
    container.Bind<GameNotificationsManager>().FromScene(
        FromTemplateOrDefault<GameNotificationsManager>("NotificationsManager", "NotificationsManager"));
    container.Bind<GameCamera>()
        .FromScene(FromTemplateOrDefault<GameCamera>("GameCamera", "GameCamera"))
        .WithLifecycle();
    container.Bind<ZoAudioManager>()
        .FromScene(FromTemplateOrDefault<ZoAudioManager>("AudioManager", "AudioManager"))
        .Eager()
        .OnCreated([](ZoAudioManager& manager) { MasterAudioHelper::SetZoAudioManager(&manager); });
    container.Bind<ReplayCameraTargetControl>()
        .FromScene(FromTemplateOrDefault<ReplayCameraTargetControl>("VirtualCameras"))
        .WithLifecycle();
    // Made at the latest when Initializer::Run asks for App at the end of the start.
    container.Bind<App>().FromScene(FromTemplateOrDefault<App>("App", "GIApp")).WithLifecycle();
    container.Bind<GuiVfxEffectController>()
        .FromScene(FromTemplateOrDefault<GuiVfxEffectController>("GuiVfxEffectController", "GuiVfxEffectController"))
        .Eager();
    container.Bind<BattleMusicController>()
        .FromScene(FromTemplateOrDefault<BattleMusicController>("BattleMusicController", "BattleMusicController"))
        .WithLifecycle();
    container.Bind<BuilderMusicController>()
        .FromScene(FromTemplateOrDefault<BuilderMusicController>("BuilderMusicController", "BuilderMusicController"))
        .WithLifecycle();
    container.Bind<BuildingsHighlight>().FromScene(FromTemplateOrDefault<BuildingsHighlight>("BuildingsHighlight"));
}

// Factories need a line only when what they make comes from the scene.
void InitializeDIBase::BindFactories(Container& container) {
    container.Get<Factory<SupportEventListener>>().SetMake(OnNewObject<SupportEventListener>());
    container.Get<Factory<PrewarmMakeList>>().SetMake(OnNewObject<PrewarmMakeList>());
    container.Get<Factory<SimulateBattleManager>>().SetMake(OnNewObject<SimulateBattleManager>());
    container.Get<Factory<PauseManager>>().SetMake(OnNewObject<PauseManager>());
    // The factory keeps one lambda with its template held inside, so the map is loaded for the
    // first view and further views are copies of it.
    container.Get<Factory<HomeMapView>>().SetMake(FromTemplateOrDefault<HomeMapView>("HomeMapView"));
    container.Get<Factory<VisitMapView>>().SetMake(FromTemplateOrDefault<VisitMapView>("VisitMapView"));
    container.Get<Factory<PreviewLandVisitMapView>>().SetMake(
        FromTemplateOrDefault<PreviewLandVisitMapView>("PreviewLandVisitMapView"));
}

void InitializeDIForGame::InstallBindings(Container& container) {
    InitializeDIBase::InstallBindings(container);
    Say("Starting Initializer");
    container.Bind<UIFormFirstScreen>()
        .FromScene(FromTemplateOrDefault<UIFormFirstScreen>("Forms/UIFormFirstScreen"))
        .Eager();
    // Eager sets the start going, as no other line here asks for an Initializer: once the object
    // is made, its OnStart launches the steps. It comes after the base bindings, which those steps
    // draw on.
    BindOnNewObject<Initializer>(container).Eager();
}

void InitializeDIForOv::InstallBindings(Container& container) {
    InitializeDIForGame::InstallBindings(container);
    // Sets how the factory makes its product, after the parent's bindings are in place. Users ask
    // for a DebugTool with a map view and get an OvDebugTool, to which the view is passed on.
    container.Get<Factory<DebugTool, MapView*>>().SetMake(
        [](Container& services, MapView* view) { return Ref<DebugTool>(services.Make<OvDebugTool>(view)); });
}

// The four installers register by type during static initialisation; MainInstaller, whose bindings
// InitializeDIBase installs first, is not among them.
static const Registered<InitializeDIBase> registered;
static const Registered<InstallerWithoutInitialize> registeredWithoutInitialize;
static const Registered<InitializeDIForGame> registeredForGame;
static const Registered<InitializeDIForOv> registeredForOv;

} // namespace orvanta
