/*
 * Holds the steps of the game's start, each a task object whose Run does one piece of work with
 * the services it was given. Some steps are awaited to their end, while memory management and
 * analytics are set going and left to run on. Failures are treated by weight: the online services,
 * deep links and analytics log theirs and let the start go on, but a failed login is shown to the
 * user and passed on to the caller.
 */
#include "app/start/StartTasks.h"

#include "app/signals/AppSignals.h"
#include "assets/resources/ResourcesManager.h"
#include "assets/resources/ResourcesQuality.h"
#include "config/Feature.h"
#include "config/FirebaseWrapper.h"
#include "config/texts/DialogStrings.h"
#include "core/io/FileCache.h"
#include "core/log/LogManager.h"
#include "core/settings/PlatformHelper.h"
#include "core/settings/RuntimeConfig.h"
#include "core/settings/StartSettings.h"
#include "debug/benchmarks/AppLoadingProfiler.h"
#include "engine/base/Guid.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Strings.h"
#include "engine/outside/Analytics.h"
#include "engine/scene/Application.h"
#include "engine/scene/assets/AssetCatalogue.h"
#include "model/world/LibModel.h"
#include "platform/account/MailRuHelper.h"
#include "platform/account/UserInfo.h"
#include "platform/account/ZoIdAuthenticator.h"
#include "platform/device/DODAdevizuZezoror.h"
#include "platform/links/DeepLinkHandler.h"
#include "platform/links/DeepLinkProcessor.h"
#include "platform/links/GameDeepLinkPoller.h"
#include "platform/links/LaunchOptions.h"
#include "platform/pushes/PushManager.h"
#include "platform/social/Social.h"
#include "platform/social/SocialStatusEndpoint.h"
#include "platform/social/Steam.h"
#include "platform/statistics/AppsFlyerManager.h"
#include "render/quality/MemoryManagement.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const RunAtLoad logsHook(&TaskInitLogs::OnRuntimeMethodLoad);

void TaskInitLogs::OnRuntimeMethodLoad() {
    // What counts is that the variable exists, not its value: ORVANTA_LOG=0 turns the console on
    // as well.
    if (std::getenv("ORVANTA_LOG"))
        LogManager::EnableConsolePassthrough();
    else
        LogManager::DisableConsolePassthrough();
}

Task<> TaskInitializePlatformEarly::Run() {
    if (PlatformHelper::IsMailRu()) {
        _logger.Write(LogLevel::Information, "Initializing mailru early");
        _mailRuHelper.Initialize();
        _logger.Write(LogLevel::Information, "MailRu initialized");
    } else if (PlatformHelper::IsSteam()) {
        _logger.Write(LogLevel::Information, "Initializing steam early");
        _steam.Initialize();
        _logger.Write(LogLevel::Information, "Steam initialized");
    }
    // The step takes a frame on other platforms too, where it has nothing to initialize.
    co_await Frame::Next();
}

Task<> TaskInitializeCatalog::Run() {
    // Guards against a second run. The check comes before the replay checker's exit, so it applies
    // there too.
    if (!AssetCatalogue::Locators().empty()) throw InvalidOperationError("The asset catalog is already initialized");
    // The replay checker goes without the catalog, and so without the subscription at the end.
    if (PlatformHelper::IsReplayChecker) co_return;
    _loadingProfiler.RecordStateStart("Initialize asset catalog");
    co_await AssetCatalogue::Initialize().Wait();
    _loadingProfiler.RecordStateStart("Load asset catalog");
    // Comes after the catalog's own initialization has finished; the resources manager subscribes
    // once both are done.
    co_await _resourcesQuality.LoadCatalog();
    _logger.Write(LogLevel::Information, "Asset catalog initialized");
    _resourcesManager.CatalogSubscribeToEvents();
}

Task<> TaskInitMemoryManagement::Run() {
    // Nobody awaits this task, so the start goes on while it runs.
    _memoryManagement.Start(0.5f).Forget();
    return {};
}

Task<> TaskInitPlatformPlugin::Run() {
    _logger.Write(LogLevel::Information, "Initializing RODIzaviva");
    _logger.Write(LogLevel::Information, "Setting debug mode to RODIzaviva");
    _plugin.DebugMode(_runtimeConfig.ProductionBuild && !_runtimeConfig.ForDevelop);
    co_await Frame::OnMainThread();
}

Task<> TaskFileCacheInit::Run() {
    // What the cache can't remove stays for the next start.
    _cache.Clear();
    return {};
}

Task<> TaskInitializeEngineServices::Run() {
    // After so many seconds the game goes on without them.
    constexpr float longestWait = 2;
    try {
        co_await Frame::OnMainThread();
        _onlineServices.Initialize(Feature::Env());
        // The clock starts after Initialize has returned and is looked at once a frame. Services
        // that are ready after 0.3 seconds end the wait on the next check; otherwise it ends on
        // the first check after 2 seconds. Running out of time is not an error and logs nothing.
        const Deadline deadline(longestWait, TimeKind::Real);
        while (!_onlineServices.IsInitialized() && !deadline.IsReached()) co_await Frame::Next();
    } catch (const std::exception&) {
        _logger.Write(LogLevel::Error, "The online services are not initialized: " + _onlineServices.State(),
                      std::current_exception());
    }
}

Task<> TaskInitViewModelService::Run() {
    ViewModelService::Create();
    return {};
}

Task<> TaskInitializeDeepLinks::Run() {
    // One try covers the whole chain, so a failure skips the steps after it: if the attribution
    // SDK throws, the poller doesn't see the link. The start goes on in either case.
    try {
        _logger.Write(LogLevel::Information, "Initializing Deep Links");
        _deepLinkHandler.Initialize();
        co_await _deepLinkProcessor.Initialize();
        _appsFlyerManager.InitializeSDK(_userInfo.uniqueIdentifier(), StartSettings::Text("attribution_key"),
                                        StartSettings::Text("attribution_ios_app_id"));
        // Reads the link that the processor has found, so it must come after the awaited
        // Initialize above.
        _gameDeepLinkPoller.ProcessDeepLinkFlags(_deepLinkProcessor.DeepLink);
        co_await _gameDeepLinkPoller.ProcessDeepLinkAdminUidAndServer(_deepLinkProcessor.DeepLink);
        _logger.Write(LogLevel::Information, "Done initializing deep links");
    } catch (const std::exception&) {
        _logger.Write(LogLevel::Error, "Failed to initialize deep links", std::current_exception());
    }
}

Task<> TaskInitNotifications::Run() {
    _pushManager.InitializeManager();
    return {};
}

Task<> TaskInitAnalyticsServiceFireAndForget::Run() {
    InitAnalyticsService(_logger, _firebaseWrapper, _runtimeConfig).Forget();
    return {};
}

// It takes the services themselves, since this step of the start is gone before the analytics are ready.
Task<> TaskInitAnalyticsServiceFireAndForget::InitAnalyticsService(Logger& logger, FirebaseWrapper& firebaseWrapper,
                                                                   RuntimeConfig& runtimeConfig) {
    // Since the task is forgotten, no caller could receive an exception; it has to be caught and
    // logged here. The three references are used after the wait, so those services must outlive
    // it.
    try {
        co_await FirebaseHolder::SetFirebaseApp();
        logger.Write(LogLevel::Information, "The analytics service is initialized, its analytics are next");
        firebaseWrapper.AnalyticsInit(runtimeConfig.ForDevelop || runtimeConfig.IsItStage);
    } catch (const std::exception&) {
        logger.Write(LogLevel::Error, "Failed to initialize analytics", std::current_exception());
    }
}

// The user id

Task<> TaskInitializeUid::Run() {
    // In the editor a fresh id is stored as if it had been forced, so the block below handles both
    // cases.
    if (PlatformHelper::IsEditor() && _launchOptions.NewUserEveryLaunch) {
        _launchOptions.ForcedUserUid = Guid::Create().ToText();
    }
    if (!_launchOptions.ForcedUserUid.empty()) {
        _logger.Write(LogLevel::Information, "Forcing admin uid to " + _launchOptions.ForcedUserUid);
        _userInfo.Set_admin_id(_launchOptions.ForcedUserUid);
    }
    // True when nobody has set an admin id and this isn't the editor. A forced id therefore skips
    // both logins and takes the restore path at the end, in WebGL builds too.
    const bool isOwnId = _userInfo.admin_id().empty() && !PlatformHelper::IsEditor();
    // Tested before the general WebGL case, which would otherwise send a Facebook build to the
    // zoid login.
    if (PlatformHelper::IsFacebookWebGLBuild && isOwnId) {
        return OrAskForRestart(InitializeFacebookUid(), "Failed to login to facebook");
    }
    if (PlatformHelper::IsWebGl && isOwnId) return OrAskForRestart(InitializeZoIdUid(), "Failed to login to zoid");
    // The callback may come after Run has returned, so it holds its own copy of the source; a
    // reference to this local would dangle.
    CompletionSource<> restored;
    _userInfo.restorePreferedIdentifier([restored] { restored.TrySetResult(); });
    return restored.Awaited();
}

// Both parameters are taken by value, because Run returns while this still waits and they have to
// live on in the coroutine.
Task<> TaskInitializeUid::OrAskForRestart(Task<> login, std::string message) {
    try {
        co_await login;
    } catch (const std::exception&) {
        ShowRestartAppFormSignal signal;
        signal.Message = signal.Title = message;
        signal.Button = GlobalConstants::DialogStrings::Restart;
        _signalBus.Fire(signal);
        // Thrown on after the signal, so that whoever awaits the start learns of the failure as
        // well and doesn't take the user for logged in.
        throw;
    }
}

Task<> TaskInitializeUid::InitializeZoIdUid() {
    const auto account = co_await _zoIdAuthenticator.Authenticate({});
    _logger.Write(LogLevel::Information, "Settings uid and uid_token from zoid authentication");
    // The id goes first: if storing it fails, the token of this account isn't set either.
    co_await _userInfo.setPreferedUserIdAsync(account.Uid);
    _libModel.uid_token = account.UidToken;
}

Task<> TaskInitializeUid::InitializeFacebookUid() {
    _logger.Write(LogLevel::Information, "InitializeFacebookUid.  Initializing social adapter early");
    // An error in this result is just logged. Whether a login is needed depends on the Facebook id
    // alone.
    const SocialCallbackResult start = co_await _social.Initialize();
    _logger.Write(LogLevel::Information, nullptr, "InitializeFacebookUid. Initialization result: {0}",
                  start.SuccessString.empty() ? start.ErrorString : start.SuccessString);
    // Asks for the user anew on each call, since the login below can change the answer. No user
    // counts as an empty id.
    const auto facebookId = [this] {
        const Ref<User> user = _social.GetUser();
        return user ? user->Facebook->UserId : "";
    };
    if (!facebookId().empty()) {
        _logger.Write(LogLevel::Information,
                      "InitializeFacebookUid. Facebook already initialized. Skipping logging in.");
    } else {
        _logger.Write(LogLevel::Information, "InitializeFacebookUid. Initializing Facebook uid");
        const SocialCallbackResult login = co_await _social.LoginToFacebook();
        if (login.IsError()) {
            _logger.Write(LogLevel::Error, "InitializeFacebookUid. Error logging in to facebook. Can't proceed.");
            throw InvalidOperationError("Failed to initialize facebook");
        }
    }
    // A login without an error doesn't yet prove that there is an id, and an empty one would make
    // the uid a bare "fb_".
    if (facebookId().empty()) {
        _logger.Write(LogLevel::Error,
                      "InitializeFacebookUid. Social user is null or facebook id had not initialized!");
        throw InvalidOperationError("Failed to initialize facebook");
    }
    _logger.Write(LogLevel::Information, nullptr, "InitializeFacebookUid. Logged in to facebook with id {0}",
                  facebookId());
    // Facebook id 123 gives the uid fb_123.
    const std::string uid = "fb_" + facebookId();
    try {
        co_await _userInfo.setPreferedUserIdAsync(uid);
        // An empty answer means that the uid stays. If the server names another one, say u7 for
        // fb_123, the preferred id is set a second time.
        const std::string other = co_await SendSocialStatus(uid);
        if (!other.empty() && other != uid) {
            _logger.Write(LogLevel::Information, nullptr, "Changing uid to new social uid {0}", other);
            co_await _userInfo.setPreferedUserIdAsync(other);
        }
    } catch (const std::exception&) {
        _logger.Write(LogLevel::Critical, "InitializeFacebookUid. Failed to set user id", std::current_exception());
        // Goes on to OrAskForRestart, which offers the restart.
        throw;
    }
    _logger.Write(LogLevel::Information, "InitializeFacebookUid. Successfully logged in to facebook and set id");
}

// Returns the uid to switch to, or an empty string to keep the present one. Only the action "list"
// can lead to a switch.
Task<std::string> TaskInitializeUid::SendSocialStatus(std::string defaultFacebookUserId) {
    const SocialStatusAnswer answer = co_await _socialStatusEndpoint.SendSocialStatus(_social.GetUser());
    if (!answer.Response) {
        _logger.Write(LogLevel::Warning, nullptr, "SendSocialStatus {0}", "Social status result returned null");
        co_return "";
    }
    const std::string& action = answer.Response->action;
    if (action.empty()) {
        _logger.Write(LogLevel::Debug, nullptr, "SendSocialStatus {0}", "No action in response!");
    } else if (action == "true") {
        _logger.Write(LogLevel::Debug, "SendSocialStatus => Connected");
    }
    if (action != "list") co_return "";

    const auto& users = answer.Response->users;
    if (users.empty()) {
        _logger.Write(LogLevel::Error, "SendSocialStatus => Got action list but no records provided!");
        co_return "";
    }
    // A single forced user wins before it is compared with our own uid. Should it be the same, the
    // caller notices and changes nothing.
    if (users.size() == 1 && users.front()->force) co_return users.front()->uid;
    if (users.size() == 1 && users.front()->uid == defaultFacebookUserId) {
        _logger.Write(LogLevel::Debug, "SendSocialStatus => The only returned user is us. Doing nothing");
        co_return "";
    }
    // Left are several users, or a single other one without force. Nothing here picks among them:
    // their uids are logged, as in "a,b", and the present uid stays, even if one of several is
    // forced.
    std::vector<std::string> uids;
    for (const auto& user : users) uids.push_back(user->uid);
    _logger.Write(LogLevel::Debug, nullptr,
                  "SendSocialStatus => Received list of users {0}. Will not return anything. Should be handled latter.",
                  Strings::Join(",", uids));
    co_return "";
}

} // namespace orvanta
