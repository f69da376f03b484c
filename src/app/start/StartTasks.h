// The steps of the program's start that have a class of their own; Initializer runs them in its order.
#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

// Forward declarations are enough here, because the tasks below only bind references to these
// services and touch none of their members. Each source file that defines a Run must include the
// full headers of what it calls.
class FirebaseWrapper;
class AppLoadingProfiler;
class AppsFlyerManager;
class DODAdevizuZezoror;
class DeepLinkHandler;
class DeepLinkProcessor;
class GameDeepLinkPoller;
class ICache;
class LaunchOptions;
class LibModel;
class MailRuHelper;
class MemoryManagement;
class OnlineServices;
class PushManager;
class ResourcesManager;
class ResourcesQuality;
class SignalBus;
class Social;
class SocialStatusEndpoint;
class Steam;
class UserInfo;
class ZoIdAuthenticator;
struct RuntimeConfig;

// A step gets its services through the constructor and keeps them as references, so it owns none
// of them. They must outlive the step and also a coroutine of it that is still suspended.
class ITask {
public:
    // Virtual, so a step can be destroyed through a pointer to ITask.
    virtual ~ITask() = default;
    // An override written as a coroutine reads its fields through this, so the step object has to
    // stay alive until the returned Task has finished, not just until Run returns.
    virtual Task<> Run() = 0;
};

class TaskInitLogs : public ITask {
public:
    // Static, so it can be called before a TaskInitLogs exists and without the services other
    // steps need.
    static void OnRuntimeMethodLoad(); // before the first scene
    // Does no work of its own: it hands back a default-constructed Task, so this step's place in
    // the order has no effect on logging.
    Task<> Run() override { return {}; }
};

class TaskInitializePlatformEarly : public ITask {
public:
    TaskInitializePlatformEarly(LoggerOf<TaskInitializePlatformEarly>& logger, MailRuHelper& mailRuHelper, Steam& steam)
        : _logger(logger)
        , _mailRuHelper(mailRuHelper)
        , _steam(steam) {}
    Task<> Run() override;

private:
    // Reference members cannot be pointed elsewhere later and make the class non-assignable. A
    // copy of the step would share the same services.
    LoggerOf<TaskInitializePlatformEarly>& _logger;
    MailRuHelper& _mailRuHelper;
    Steam& _steam;
};

class TaskInitializeCatalog : public ITask {
public:
    TaskInitializeCatalog(LoggerOf<TaskInitializeCatalog>& logger, ResourcesManager& resourcesManager,
                          ResourcesQuality& resourcesQuality, AppLoadingProfiler& loadingProfiler)
        : _logger(logger)
        , _resourcesManager(resourcesManager)
        , _resourcesQuality(resourcesQuality)
        , _loadingProfiler(loadingProfiler) {}
    Task<> Run() override;

private:
    LoggerOf<TaskInitializeCatalog>& _logger;
    ResourcesManager& _resourcesManager;
    ResourcesQuality& _resourcesQuality;
    AppLoadingProfiler& _loadingProfiler;
};

class TaskInitMemoryManagement : public ITask {
public:
    // Explicit because a constructor with one argument would otherwise let a MemoryManagement
    // convert silently into a step.
    explicit TaskInitMemoryManagement(MemoryManagement& memoryManagement) : _memoryManagement(memoryManagement) {}
    Task<> Run() override;

private:
    MemoryManagement& _memoryManagement;
};

class TaskInitPlatformPlugin : public ITask {
public:
    TaskInitPlatformPlugin(LoggerOf<TaskInitPlatformPlugin>& logger, RuntimeConfig& runtimeConfig,
                           DODAdevizuZezoror& plugin)
        : _logger(logger)
        , _runtimeConfig(runtimeConfig)
        , _plugin(plugin) {}
    Task<> Run() override;

private:
    LoggerOf<TaskInitPlatformPlugin>& _logger;
    RuntimeConfig& _runtimeConfig;
    DODAdevizuZezoror& _plugin;
};

class TaskFileCacheInit : public ITask { // removes what has expired
public:
    explicit TaskFileCacheInit(ICache& cache) : _cache(cache) {}
    Task<> Run() override;

private:
    ICache& _cache;
};

class TaskInitializeEngineServices : public ITask {
public:
    TaskInitializeEngineServices(LoggerOf<TaskInitializeEngineServices>& logger, OnlineServices& onlineServices)
        : _logger(logger)
        , _onlineServices(onlineServices) {}
    Task<> Run() override;

private:
    LoggerOf<TaskInitializeEngineServices>& _logger;
    OnlineServices& _onlineServices;
};

// Has no constructor and no fields, so it can be made anywhere and its Run depends on no injected
// service.
class TaskInitViewModelService : public ITask {
public:
    Task<> Run() override;
};

class TaskInitializeDeepLinks : public ITask {
public:
    TaskInitializeDeepLinks(LoggerOf<TaskInitializeDeepLinks>& logger, DeepLinkHandler& deepLinkHandler,
                            DeepLinkProcessor& deepLinkProcessor, AppsFlyerManager& appsFlyerManager,
                            GameDeepLinkPoller& gameDeepLinkPoller, UserInfo& userInfo)
        : _logger(logger)
        , _deepLinkHandler(deepLinkHandler)
        , _deepLinkProcessor(deepLinkProcessor)
        , _appsFlyerManager(appsFlyerManager)
        , _gameDeepLinkPoller(gameDeepLinkPoller)
        , _userInfo(userInfo) {}
    Task<> Run() override;

private:
    LoggerOf<TaskInitializeDeepLinks>& _logger;
    DeepLinkHandler& _deepLinkHandler;
    DeepLinkProcessor& _deepLinkProcessor;
    AppsFlyerManager& _appsFlyerManager;
    GameDeepLinkPoller& _gameDeepLinkPoller;
    UserInfo& _userInfo;
};

class TaskInitNotifications : public ITask {
public:
    explicit TaskInitNotifications(PushManager& pushManager) : _pushManager(pushManager) {}
    Task<> Run() override;

private:
    PushManager& _pushManager;
};

class TaskInitAnalyticsServiceFireAndForget : public ITask {
public:
    TaskInitAnalyticsServiceFireAndForget(LoggerOf<TaskInitAnalyticsServiceFireAndForget>& logger,
                                          FirebaseWrapper& firebaseWrapper, RuntimeConfig& runtimeConfig)
        : _logger(logger)
        , _firebaseWrapper(firebaseWrapper)
        , _runtimeConfig(runtimeConfig) {}
    Task<> Run() override;

private:
    // Static and given all it needs as parameters, so a coroutine of it does not read the step
    // object and may outlast it. The logger, the wrapper and the config are still references and
    // must live until it ends.
    static Task<> InitAnalyticsService(Logger& logger, FirebaseWrapper& firebaseWrapper, RuntimeConfig& runtimeConfig);

    LoggerOf<TaskInitAnalyticsServiceFireAndForget>& _logger;
    FirebaseWrapper& _firebaseWrapper;
    RuntimeConfig& _runtimeConfig;
};

// Decides which user id the game is played with.
class TaskInitializeUid : public ITask {
public:
    TaskInitializeUid(LoggerOf<TaskInitializeUid>& logger, LaunchOptions& launchOptions, Social& social,
                      SocialStatusEndpoint& socialStatusEndpoint, UserInfo& userInfo, SignalBus& signalBus,
                      ZoIdAuthenticator& zoIdAuthenticator, LibModel& libModel)
        : _logger(logger)
        , _launchOptions(launchOptions)
        , _social(social)
        , _socialStatusEndpoint(socialStatusEndpoint)
        , _userInfo(userInfo)
        , _signalBus(signalBus)
        , _zoIdAuthenticator(zoIdAuthenticator)
        , _libModel(libModel) {}
    Task<> Run() override;

    // Public, unlike InitializeZoIdUid, so the Facebook part can also be run on its own, apart
    // from Run.
    Task<> InitializeFacebookUid();
    // The id is taken by value: a coroutine then keeps its own copy across suspensions, while a
    // reference could outlive the caller's string.
    Task<std::string> SendSocialStatus(std::string defaultFacebookUserId); // another id to play with, or ""

private:
    Task<> InitializeZoIdUid();
    // Receives the login as a Task that already exists, not as a function, so it can await that
    // one attempt but cannot begin the same login again by itself. The message is a copy for the
    // same reason as the id above.
    Task<> OrAskForRestart(Task<> login, std::string message);

    LoggerOf<TaskInitializeUid>& _logger;
    LaunchOptions& _launchOptions;
    Social& _social;
    SocialStatusEndpoint& _socialStatusEndpoint;
    UserInfo& _userInfo;
    SignalBus& _signalBus;
    ZoIdAuthenticator& _zoIdAuthenticator;
    LibModel& _libModel;
};

} // namespace orvanta
