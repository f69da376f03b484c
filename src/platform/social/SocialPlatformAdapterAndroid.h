/*
 * Declares the Android adapter, which answers the common social interface by passing calls to a
 * Facebook helper and to Play Games. Both work beside the user object inherited from the
 * interface, which the logins fill in.
 */
#pragma once

#include "platform/social/FacebookCommon.h"

namespace orvanta {

class SocialPlatformAdapterAndroid : public ISocialPlatformAdapter { // Google Play Games and Facebook
public:
    SocialPlatformAdapterAndroid(SocialNetwork& facebook, GameServices& playGames);

    Answer Initialize() override;
    Answer LoginToFacebook() override { return _facebook.LoginToFacebook(_user); }
    Answer DisconnectFacebook() override;
    // The state is known at once, so a finished task wraps it to fit the asynchronous interface;
    // the same holds for Play Games below.
    Task<bool> IsFacebookLoggedIn() override { return Task<bool>::Done(_facebook.IsLoggedIn()); }
    Answer LoginToGooglePlayServices() override;
    Answer DisconnectGooglePlayServices() override;
    Task<bool> IsGooglePlayServicesLoggedIn() override { return Task<bool>::Done(_playGames.IsAuthenticated()); }

    Achievements LoadGooglePlayServicesAchievements() override { return _playGames.LoadAchievements(); }
    Task<bool> ReportGooglePlayServicesAchievement(std::string id, double progress) override;
    Task<bool> ReportGooglePlayServicesLeaderboardScore(std::string id, int64_t score) override;
    // The interface expects no answer, so the task is let go and its status only logged.
    void ShowGooglePlayServicesAchievementsGui() override { ShowAchievements().Forget(); }
    void ShowGooglePlayServicesLeaderboardsGui() override { _playGames.ShowLeaderboards(); }
    void IncrementEvent(std::string_view eventId, uint32_t by) override { _playGames.IncrementEvent(eventId, by); }
    void OnApplicationPause(bool pause) override { _facebook.OnApplicationPause(pause); }

private:
    void UpdateUserDataFromGooglePlayServicesData();
    Task<> ShowAchievements();

    FacebookCommon _facebook;
    // Held by reference, so it must outlive this adapter.
    GameServices& _playGames;
};

} // namespace orvanta
