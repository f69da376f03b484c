#pragma once

#include "engine/base/Event.h"
#include "platform/social/ISocialPlatformAdapter.h"

namespace orvanta {

class LibModel;

struct GameServicesLoggedIn {
    bool GameCenter = false, GooglePlay = false;
    bool Any() const { return GameCenter || GooglePlay; }
};

// The player's accounts on social networks and game services, whatever the platform. Besides passing calls on to the
// platform's adapter, it writes into the player's world which accounts are connected, and tells all screens of logins.
class Social {
public:
    using Answer = ISocialPlatformAdapter::Answer;
    using Result = const SocialCallbackResult&;

    Social(ISocialPlatformAdapter& socialPlatformAdapter, Lazy<LibModel>& libModel);

    inline static Event<Result> FacebookLoginFailed, FacebookLoggedIn, GooglePlayOrGameCenterLoginFailed,
        GooglePlayOrGameCenterLoggedIn, SignInWithAppleLoginFailed, SignInWithAppleLoggedIn;

    Answer Initialize(); // once; later calls only say that all is well
    bool Initialized() const { return _initialized; }
    // For all that passes through unchanged
    ISocialPlatformAdapter& GetAdapter() const { return _socialPlatformAdapter; }
    Ref<User> GetUser() const { return _socialPlatformAdapter.GetUser(); }

    Answer LoginToFacebook();
    Answer LoginToGameCenter();
    Answer LoginToGooglePlayServices();
    Answer LoginToSignInWithApple();
    // The server hears of it first, and whatever the network answers.
    Answer DisconnectFacebook();
    Answer DisconnectGameCenter();
    Answer DisconnectGooglePlayServices();
    Answer DisconnectSignInWithApple() { return _socialPlatformAdapter.DisconnectSignInWithApple(); }
    Task<bool> IsFacebookLoggedIn() { return _socialPlatformAdapter.IsFacebookLoggedIn(); }
    Task<bool> IsGameCenterLoggedIn() { return _socialPlatformAdapter.IsGameCenterLoggedIn(); }
    Task<bool> IsGooglePlayServicesLoggedIn() { return _socialPlatformAdapter.IsGooglePlayServicesLoggedIn(); }
    Task<bool> IsSignInWithAppleLoggedIn() { return _socialPlatformAdapter.IsSignInWithAppleLoggedIn(); }
    Task<GameServicesLoggedIn> IsGameCenterOrGooglePlayGameServicesLoggedIn();
    bool IsSignInWithAppleAvailable() const { return false; } // its button stays hidden everywhere

    // Each platform has at most one game service; elsewhere nothing happens.
    bool HasGameService() const;
    void ShowAchievementsGuiPlatformDependant();
    void ShowLeaderboardsGuiPlatformDependant();
    Task<bool> ReportLeaderboardScorePlatformDependant(std::string leaderboardId, int64_t score);

    Task<std::vector<Ref<User>>> LoadSteamFriends();
    std::vector<Ref<User>> SteamFriends; // the list loaded last
    std::vector<Ref<User>> Friends;      // all lists, one after the other

    void IncrementEvent(std::string_view eventId, uint32_t by) { _socialPlatformAdapter.IncrementEvent(eventId, by); }

private:
    void InitializeGameCenterData();
    void InitializeFacebookData();
    void InitializeGooglePlayServicesData();

    ISocialPlatformAdapter& _socialPlatformAdapter;
    Lazy<LibModel>& _libModel;
    bool _initialized = false, _initializing = false;
};

} // namespace orvanta
