/*
 * Implements the social interface without holding any network service: its own state is four
 * flags, one for each network that a player can log in to here. The private helpers take a flag
 * and an account by reference, so one body can serve several networks. SocialPlatformBindings
 * chooses this adapter in the editor, and for a player kind that has no case of its own there.
 */
#pragma once

#include "platform/social/ISocialPlatformAdapter.h"

namespace orvanta {

// Where a platform has no networks, every login succeeds with a test identity, so that the game's side can be tried.
class SocialPlatformAdapterDummy : public ISocialPlatformAdapter {
public:
    Answer Initialize() override;
    Answer LoginToFacebook() override;
    Answer LoginToGameCenter() override;
    Answer LoginToGooglePlayServices() override;
    Answer LoginToSignInWithApple() override;
    Answer DisconnectGameCenter() override;
    Answer DisconnectFacebook() override;
    Answer DisconnectGooglePlayServices() override;
    Answer DisconnectSignInWithApple() override;
    Task<bool> IsFacebookLoggedIn() override;
    Task<bool> IsGameCenterLoggedIn() override;
    Task<bool> IsGooglePlayServicesLoggedIn() override;
    Task<bool> IsSignInWithAppleLoggedIn() override;

    Achievements LoadGameCenterAchievements() override;
    Task<bool> ReportGameCenterAchievement(std::string, double) override;
    Task<bool> ReportGameCenterLeaderboardScore(std::string, int64_t) override;
    void ShowGameCenterAchievementsGui() override;
    void ShowGameLeaderboardsGui() override;
    Achievements LoadGooglePlayServicesAchievements() override;
    Task<bool> ReportGooglePlayServicesAchievement(std::string, double) override;
    Task<bool> ReportGooglePlayServicesLeaderboardScore(std::string, int64_t) override;
    void ShowGooglePlayServicesAchievementsGui() override;
    void ShowGooglePlayServicesLeaderboardsGui() override;
    Achievements LoadSteamAchievements() override;
    Task<bool> ReportSteamAchievement(std::string, double) override;
    Task<bool> ReportSteamLeaderboardScore(std::string, int64_t) override;
    void ShowSteamAchievementsGui() override;
    // False although the calls of three game services are overridden below and above, so code that
    // asks here first learns that there is no game service to offer.
    bool HasGameService() const override { return false; }
    void ShowSteamLeaderboardsGui() override;
    bool ClearSteamAchievement(std::string_view achievementId) override;
    bool ClearSteamAchievements(const std::vector<std::string>& achievementsId) override;
    void OnApplicationPause(bool pause) override;

private:
    void Log(std::string_view call) const;
    // Flag and account are references because they belong to the caller's network; pass the two of
    // the same network together, or the flag and the identity would disagree.
    Answer LogIn(std::string_view call, bool& loggedIn, User::SocialDataBase& account, std::string_view infix);
    Answer LogOut(std::string_view call, bool& loggedIn, User::SocialDataBase& account);

    // All start as false, so a new adapter counts as logged out everywhere. They are plain members
    // and last only as long as the adapter.
    bool _facebookLoggedIn = false, _gameCenterLoggedIn = false, _googlePlayServicesLoggedIn = false,
         _signInWithAppleLoggedIn = false;
};

} // namespace orvanta
