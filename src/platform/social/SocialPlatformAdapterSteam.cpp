/*
 * Takes the player's identity from the Steam client and adds a Facebook account through a separate
 * adapter. Startup and login both end in FetchAndUpdateFacebookUserData, which turns an access
 * token into an id and a name in the user record. Steam is required for Initialize to succeed,
 * Facebook is not. The achievement calls share one helper that logs and reports false.
 */
#include "platform/social/SocialPlatformAdapterSteam.h"

#include "core/log/zoLog.h"
#include "engine/base/text/Format.h"
#include "platform/social/FacebookCrossPlatform.h"
#include "platform/social/ISteamFacebookAdapter.h"
#include "platform/social/Steam.h"

namespace orvanta {

// Defined here, outside the class, so that the interface's destructor has one home in the program.
ISteamFacebookAdapter::~ISteamFacebookAdapter() = default;

SocialPlatformAdapterSteam::SocialPlatformAdapterSteam(Steam& steam, ISteamFacebookAdapter& steamFacebookAdapter)
    : _steam(steam)
    , _steamFacebookAdapter(steamFacebookAdapter) {}

SocialPlatformAdapterSteam::Answer SocialPlatformAdapterSteam::Initialize() {
    // Checked before the id, name and ticket are read, so a missing client leaves the Steam
    // account in the user record untouched.
    if (!_steam.Initialized()) {
        zoLog::Error(this, "[InitializeAsync] ZoGames.Steam not initialized!");
        co_return {.ErrorString = "Steam client not initialized"};
    }
    _user->Steam->UserId = _steam.SteamUserId();
    _user->Steam->Name = _steam.SteamName();
    _user->Steam->SessionTicket = _steam.SteamSessionTicket();
    try {
        const std::string token = co_await _steamFacebookAdapter.Initialize();
        // An empty token means that there is no Facebook session to restore, which is no error at
        // startup.
        if (!token.empty()) {
            zoLog::Debug(this, "[InitializeAsync] Received access token from facebook");
            // The returned text is not used: startup reports success whether or not the profile
            // could be fetched.
            co_await FetchAndUpdateFacebookUserData(token);
        }
    } catch (const std::exception& error) {
        zoLog::Error(this, error.what());
    }
    zoLog::Info(this, "[InitializeAsync] User after initialization: " + _user->ToLog());
    co_return {};
}

SocialPlatformAdapterSteam::Answer SocialPlatformAdapterSteam::LoginToFacebook() {
    const SteamFacebookAdapterLoginResponse login = co_await _steamFacebookAdapter.Login();
    if (!login.Error.empty()) co_return {.ErrorString = login.Error};
    // The text is passed on as it is, so an empty one from the fetch becomes an answer without an
    // error.
    co_return {.ErrorString = co_await FetchAndUpdateFacebookUserData(login.AccessToken)};
}

Task<std::string> SocialPlatformAdapterSteam::FetchAndUpdateFacebookUserData(std::string accessToken) {
    if (accessToken.empty()) {
        zoLog::Error(this, "Access token not set");
        co_return "Access token not set";
    }
    const auto me = co_await New<FacebookCrossPlatform>(std::move(accessToken))->FetchMe();
    // Leaves before the two writes below, so a failed request keeps the Facebook account that was
    // there.
    if (me.IsError()) co_return me.Error;
    _user->Facebook->UserId = me.Id;
    _user->Facebook->Name = me.Name;
    co_return "";
}

SocialPlatformAdapterSteam::Answer SocialPlatformAdapterSteam::DisconnectFacebook() {
    // The logout is awaited first; if it throws, the account in the user record is not reset.
    co_await _steamFacebookAdapter.Logout();
    _user->Facebook->Reset();
    co_return {};
}

// ---- Achievements

static bool NothingDone(std::string_view text, std::string_view subject = "") {
    // The subject fills {0} and the fixed result false fills {1}. A text that names only {1}, such
    // as the one for clearing all achievements, can leave the subject out.
    zoLog::Debug("SocialPlatformAdapterSteam", Format(text, subject, false));
    return false;
}

// The progress has no name because it is not used, not even in the log.
Task<bool> SocialPlatformAdapterSteam::ReportSteamAchievement(std::string achievementId, double) {
    return Task<bool>::Done(NothingDone("Steam set achievement {0} with result {1}", achievementId));
}

bool SocialPlatformAdapterSteam::ClearSteamAchievement(std::string_view achievementId) {
    return NothingDone("Steam clear achievement {0} with result {1}", achievementId);
}

bool SocialPlatformAdapterSteam::ClearSteamAchievements(const std::vector<std::string>&) {
    return NothingDone("Steam clear achievements with result {1}");
}

bool SocialPlatformAdapterSteam::ClearSteamStats(bool includingAchievements) {
    // The flag is turned into text because the helper takes its subject as a string.
    return NothingDone("Steam cleared user stats (includingAchievements={0}) with result {1}",
                       includingAchievements ? "True" : "False");
}

} // namespace orvanta
