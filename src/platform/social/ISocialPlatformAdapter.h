#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/outside/Accounts.h"
#include "platform/social/User.h"

namespace orvanta {

struct SocialCallbackResult { // the answer to a login, a logout or the start
    std::string ErrorString, SuccessString, OptionalData;
    bool IsError() const { return !ErrorString.empty(); }
};

// The social networks and game services that a platform offers. What an adapter leaves out answers that it is not
// available. Expected failures are answers too; only the unexpected raises.
class ISocialPlatformAdapter {
public:
    using Answer = Task<SocialCallbackResult>;
    using Achievements = Task<std::vector<AchievementRecord>>;

    virtual ~ISocialPlatformAdapter();
    virtual Ref<User> GetUser() const { return _user; } // the same one for the whole run
    virtual Answer Initialize() { return Success(); }   // once; finds earlier logins again

    virtual Answer LoginToFacebook() { return NotAvailable(); }
    virtual Answer LoginToGameCenter() { return NotAvailable(); }
    virtual Answer LoginToGooglePlayServices() { return NotAvailable(); }
    virtual Answer LoginToSignInWithApple() { return NotAvailable(); }
    virtual Answer DisconnectGameCenter() { return NotAvailable(); }
    virtual Answer DisconnectFacebook() { return NotAvailable(); }
    virtual Answer DisconnectGooglePlayServices() { return NotAvailable(); }
    virtual Answer DisconnectSignInWithApple() { return NotAvailable(); }
    virtual Task<bool> IsFacebookLoggedIn() { return No(); }
    virtual Task<bool> IsGameCenterLoggedIn() { return No(); }
    virtual Task<bool> IsGooglePlayServicesLoggedIn() { return No(); }
    virtual Task<bool> IsSignInWithAppleLoggedIn() { return No(); }

    virtual Achievements LoadGameCenterAchievements() { return Achievements::Done(); }
    virtual Task<bool> ReportGameCenterAchievement(std::string, double) { return No(); } // id, percent
    virtual Task<bool> ReportGameCenterLeaderboardScore(std::string, int64_t) { return No(); }
    virtual void ShowGameCenterAchievementsGui() {}
    virtual void ShowGameLeaderboardsGui() {}
    virtual Achievements LoadGooglePlayServicesAchievements() { return Achievements::Done(); }
    virtual Task<bool> ReportGooglePlayServicesAchievement(std::string, double) { return No(); }
    virtual Task<bool> ReportGooglePlayServicesLeaderboardScore(std::string, int64_t) { return No(); }
    virtual void ShowGooglePlayServicesAchievementsGui() {}
    virtual void ShowGooglePlayServicesLeaderboardsGui() {}
    virtual void IncrementEvent(std::string_view, uint32_t) {} // of the platform's events service

    virtual Achievements LoadSteamAchievements() { return Achievements::Done(); }
    virtual Task<bool> ReportSteamAchievement(std::string, double) { return No(); }
    virtual Task<bool> ReportSteamLeaderboardScore(std::string, int64_t) { return No(); }
    virtual void ShowSteamAchievementsGui() {}
    virtual bool HasGameService() const { return true; } // with a screen that shows achievements
    virtual void ShowSteamLeaderboardsGui() {}
    virtual Task<std::vector<Ref<User>>> LoadSteamFriends() { return Task<std::vector<Ref<User>>>::Done(); }
    virtual bool ClearSteamAchievement(std::string_view) { return false; }
    virtual bool ClearSteamAchievements(const std::vector<std::string>&) { return false; }
    virtual bool ClearSteamStats(bool) { return false; } // true: the achievements too

    virtual void OnApplicationPause(bool) {}

protected:
    static Answer Success() { return Answer::Done(SocialCallbackResult()); }
    static Answer Failure(std::string error) { return Answer::Done(SocialCallbackResult{std::move(error), {}, {}}); }
    static Answer NotAvailable() { return Failure("Not available"); }
    static Task<bool> Yes() { return Task<bool>::Done(true); }
    static Task<bool> No() { return Task<bool>::Done(false); }

    const Ref<User> _user = New<User>();
};

} // namespace orvanta
