#pragma once

#include "platform/social/ISocialPlatformAdapter.h"

namespace orvanta {

class ISteamFacebookAdapter;
class Steam;

class SocialPlatformAdapterSteam : public ISocialPlatformAdapter { // the player's Steam account, and Facebook
public:
    SocialPlatformAdapterSteam(Steam& steam, ISteamFacebookAdapter& steamFacebookAdapter);

    Answer Initialize() override;
    Answer LoginToFacebook() override;
    Answer DisconnectFacebook() override;
    Task<bool> IsFacebookLoggedIn() override { return Task<bool>::Done(_user->HasFacebook()); }

    // Without a Steam client these say in the log that nothing was done.
    Task<bool> ReportSteamAchievement(std::string achievementId, double progress) override;
    bool ClearSteamAchievement(std::string_view achievementId) override;
    bool ClearSteamAchievements(const std::vector<std::string>& achievementsId) override;
    bool ClearSteamStats(bool includingAchievements) override;

private:
    Task<std::string> FetchAndUpdateFacebookUserData(std::string accessToken); // an error, or ""

    Steam& _steam;
    ISteamFacebookAdapter& _steamFacebookAdapter;
};

} // namespace orvanta
