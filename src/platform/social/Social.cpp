/*
 * Stands between the game and the platform's social adapter. A call goes to the adapter first, and
 * after a successful login the matching player action tells the server of the account, then
 * listeners get the result. Disconnecting runs the other way round: the server is told first. For
 * achievements, leaderboards and scores the platform decides which of the adapter's services is
 * used.
 */
#include "platform/social/Social.h"

#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "model/world/LibModel.h"
#include "sync/commands/PlayerActions.h"

namespace orvanta {

// The model is lazy and is first asked for when Google Play data is about to be sent, not here.
Social::Social(ISocialPlatformAdapter& socialPlatformAdapter, Lazy<LibModel>& libModel)
    : _socialPlatformAdapter(socialPlatformAdapter)
    , _libModel(libModel) {}

Social::Answer Social::Initialize() {
    // A second call returns an empty success at once, even while the first is still running; it
    // does not wait for that one's result.
    if (_initializing || _initialized) {
        zoLog::Info(this, _initializing ? "Already initializing" : "Already initialized");
        co_return {};
    }
    _initializing = true;
    // Its destructor runs on each way out of the coroutine. A failed start also counts as
    // initialized, so later calls do not try again.
    struct Ended { // also when the adapter raises: a later start must not wait for this one
        Social& social;
        ~Ended() {
            social._initializing = false;
            social._initialized = true;
        }
    } ended{*this};
    const SocialCallbackResult result = co_await _socialPlatformAdapter.Initialize();
    // Lets a frame pass between the adapter's end and the actions below.
    co_await Frame::Next({});
    if (result.IsError()) {
        zoLog::Error(this, "Social adapter failed to initialize. Not calling any after-init actions!");
    } else {
        InitializeGameCenterData();
        InitializeFacebookData();
        InitializeGooglePlayServicesData();
    }
    co_return result;
}

// ---- What the server knows of the accounts

void Social::InitializeGameCenterData() {
    // 1 reports a login and 0, in the Disconnect methods, its end. An account that the adapter did
    // not fill in is not reported.
    if (GetUser()->GameCenter->Initialized()) New<SetGCLogin>(1)->ExecuteImmediatelyIfChanges();
}

void Social::InitializeFacebookData() {
    if (GetUser()->Facebook->Initialized()) New<SetFBLogin>(1)->ExecuteImmediatelyIfChanges();
}

void Social::InitializeGooglePlayServicesData() {
    // Needs a loaded world as well; without one nothing is sent, and the login itself still
    // succeeds.
    if (GetUser()->GooglePlayServices->Initialized() && _libModel.Get().world)
        New<SetGPSLogin>(1)->ExecuteImmediatelyIfChanges();
}

// ---- Logins

Social::Answer Social::LoginToFacebook() {
    const SocialCallbackResult result = co_await _socialPlatformAdapter.LoginToFacebook();
    // The server action comes before the event, so listeners run after it has been issued. The
    // caller gets the same result as they do.
    if (!result.IsError()) InitializeFacebookData();
    (result.IsError() ? FacebookLoginFailed : FacebookLoggedIn)(result);
    co_return result;
}

Social::Answer Social::LoginToGameCenter() {
    const SocialCallbackResult result = co_await _socialPlatformAdapter.LoginToGameCenter();
    if (!result.IsError()) InitializeGameCenterData();
    (result.IsError() ? GooglePlayOrGameCenterLoginFailed : GooglePlayOrGameCenterLoggedIn)(result);
    co_return result;
}

// Shares its two events with Game Center, so a listener cannot tell from the event alone which of
// the services answered.
Social::Answer Social::LoginToGooglePlayServices() {
    const SocialCallbackResult result = co_await _socialPlatformAdapter.LoginToGooglePlayServices();
    if (!result.IsError()) InitializeGooglePlayServicesData();
    (result.IsError() ? GooglePlayOrGameCenterLoginFailed : GooglePlayOrGameCenterLoggedIn)(result);
    co_return result;
}

// Raises events only; no player action goes to the server for this login.
Social::Answer Social::LoginToSignInWithApple() {
    const SocialCallbackResult result = co_await _socialPlatformAdapter.LoginToSignInWithApple();
    (result.IsError() ? SignInWithAppleLoginFailed : SignInWithAppleLoggedIn)(result);
    co_return result;
}

Social::Answer Social::DisconnectFacebook() {
    // Comes before the adapter's logout, which may clear the account data:
    // FacebookCommon::Disconnect, for one, resets it. The adapter's answer is passed on unread, so
    // the server has been told even if the logout then fails.
    New<SetFBLogin>(0)->ExecuteImmediatelyIfChanges();
    return _socialPlatformAdapter.DisconnectFacebook();
}

Social::Answer Social::DisconnectGameCenter() {
    New<SetGCLogin>(0)->ExecuteImmediatelyIfChanges();
    return _socialPlatformAdapter.DisconnectGameCenter();
}

Social::Answer Social::DisconnectGooglePlayServices() {
    New<SetGPSLogin>(0)->ExecuteImmediatelyIfChanges();
    return _socialPlatformAdapter.DisconnectGooglePlayServices();
}

Task<GameServicesLoggedIn> Social::IsGameCenterOrGooglePlayGameServicesLoggedIn() {
    // Both questions are put before either answer is awaited, so neither has to wait for the other
    // to be asked.
    const Task<bool> gameCenter = IsGameCenterLoggedIn(), googlePlay = IsGooglePlayServicesLoggedIn();
    const GameServicesLoggedIn state{co_await gameCenter, co_await googlePlay};
    const auto log = [](std::string_view service, bool loggedIn) {
        zoLog::Debug("IsGameCenterOrGooglePlayGameServicesLoggedIn",
                     Format("{0}: {1}", service, loggedIn ? "True" : "False"));
    };
    log("gameCenterLoggedIn", state.GameCenter);
    log("googlePlayGameServicesLoggedIn", state.GooglePlay);
    co_return state;
}

// ---- The one game service of a platform

bool Social::HasGameService() const {
    return _socialPlatformAdapter.HasGameService();
}

// The first platform that matches wins, and on one that matches none nothing opens. Steam and
// Mail.ru share the Steam screens.
void Social::ShowAchievementsGuiPlatformDependant() {
    if (PlatformHelper::IsGpgsEnabledPlatform()) return _socialPlatformAdapter.ShowGooglePlayServicesAchievementsGui();
    if (PlatformHelper::IPhonePlayer()) return _socialPlatformAdapter.ShowGameCenterAchievementsGui();
    if (PlatformHelper::IsSteam() || PlatformHelper::IsMailRu()) _socialPlatformAdapter.ShowSteamAchievementsGui();
}

void Social::ShowLeaderboardsGuiPlatformDependant() {
    if (PlatformHelper::IsGpgsEnabledPlatform()) return _socialPlatformAdapter.ShowGooglePlayServicesLeaderboardsGui();
    if (PlatformHelper::IPhonePlayer()) return _socialPlatformAdapter.ShowGameLeaderboardsGui();
    if (PlatformHelper::IsSteam() || PlatformHelper::IsMailRu()) _socialPlatformAdapter.ShowSteamLeaderboardsGui();
}

Task<bool> Social::ReportLeaderboardScorePlatformDependant(std::string leaderboardId, int64_t score) {
    ISocialPlatformAdapter& adapter = _socialPlatformAdapter;
    if (PlatformHelper::IsGpgsEnabledPlatform()) {
        // Without a login the answer is false and no score is sent.
        if (!co_await IsGooglePlayServicesLoggedIn()) co_return false;
        co_return co_await adapter.ReportGooglePlayServicesLeaderboardScore(std::move(leaderboardId), score);
    }
    // The platform is tested first, so Game Center is asked only on an iPhone. Everywhere else,
    // Steam included, the answer is false.
    if (!PlatformHelper::IPhonePlayer() || !co_await IsGameCenterLoggedIn()) co_return false;
    co_return co_await adapter.ReportGameCenterLeaderboardScore(std::move(leaderboardId), score);
}

Task<std::vector<Ref<User>>> Social::LoadSteamFriends() {
    zoLog::Info(this, "Starting to load steam friends");
    SteamFriends = co_await _socialPlatformAdapter.LoadSteamFriends();
    zoLog::Info(this, Format("Loaded {0} friends", SteamFriends.size()));
    // SteamFriends is replaced as a whole, while Friends keeps what it had and gets the loaded
    // ones at its end.
    Friends.insert(Friends.end(), SteamFriends.begin(), SteamFriends.end());
    co_return SteamFriends;
}

} // namespace orvanta
