/*
 * Connects the game to Facebook and Google Play Games on Android and copies the signed-in player's
 * id and name into the shared user object. Initialize tries a sign-in without a prompt, and
 * LoginToGooglePlayServices may ask the player. Both fill the user through the same method, which
 * insists on an authenticated session, and signing out empties that account again.
 */
#include "platform/social/SocialPlatformAdapterAndroid.h"

#include "core/log/zoLog.h"
#include "engine/base/text/Format.h"

namespace orvanta {

// The names stand in the order of the enum's values, as the status is the index. The index is not
// checked, so a new status needs its name at the same position.
static std::string NameOfStatus(GameSignInStatus status) {
    static constexpr std::array names{"Success",           "UiSignInRequired", "DeveloperError",
                                      "NetworkError",      "InternalError",    "Canceled",
                                      "AlreadyInProgress", "Failed",           "NotAuthenticated"};
    return names[size_t(status)];
}

SocialPlatformAdapterAndroid::SocialPlatformAdapterAndroid(SocialNetwork& facebook, GameServices& playGames)
    : _facebook(facebook)
    , _playGames(playGames) {}

// Problems with either service are only logged and the result carries no error, so the game starts
// without them. Play Games is activated before the first sign-in attempt.
SocialPlatformAdapterAndroid::Answer SocialPlatformAdapterAndroid::Initialize() {
    const SocialCallbackResult facebook = co_await _facebook.CheckFacebookInitialized(_user);
    if (facebook.IsError())
        zoLog::Warn(this, "[InitializeAsync] Facebook initialization error: " + facebook.ErrorString);
    _playGames.Activate(/*debugLog=*/true);
    const GameSignInResult result = co_await _playGames.Authenticate(/*mayPrompt=*/false);
    zoLog::Info(this,
                Format("[InitializeAsync] GooglePlayServices NoPrompt login result: {0}", NameOfStatus(result.Status)));
    if (result.Status == GameSignInStatus::Success) UpdateUserDataFromGooglePlayServicesData();
    zoLog::Info(this, "[InitializeAsync] User after initialization: " + _user->ToLog());
    co_return {};
}

SocialPlatformAdapterAndroid::Answer SocialPlatformAdapterAndroid::DisconnectFacebook() {
    _facebook.Disconnect(*_user);
    return Success();
}

SocialPlatformAdapterAndroid::Answer SocialPlatformAdapterAndroid::LoginToGooglePlayServices() {
    try {
        const GameSignInResult result = co_await _playGames.Authenticate(/*mayPrompt=*/true);
        const std::string status = NameOfStatus(result.Status);
        zoLog::Info(this,
                    Format("[LoginToGooglePlayServices] GooglePlayServices CanPromptAlways login result: {0}", status));
        // The status name becomes the error text, so a player who closes the prompt yields
        // "Canceled".
        if (result.Status != GameSignInStatus::Success) co_return {.ErrorString = status};
        UpdateUserDataFromGooglePlayServicesData();
    } catch (const std::exception& error) {
        zoLog::Error(this, Format("Error logging in to Google Play Game Services: {0}", error.what()));
        // Exceptions become an ordinary error result, so callers have one kind of failure to
        // handle.
        co_return {.ErrorString = error.what()};
    }
    co_return {};
}

SocialPlatformAdapterAndroid::Answer SocialPlatformAdapterAndroid::DisconnectGooglePlayServices() {
    _playGames.SignOut();
    // Signing out of the service does not touch our copy of the id and name, so it is cleared
    // here.
    _user->GooglePlayServices->Reset();
    return Success();
}

void SocialPlatformAdapterAndroid::UpdateUserDataFromGooglePlayServicesData() {
    // Without a session the account keeps what it held before.
    if (!_playGames.IsAuthenticated())
        return zoLog::Warn(this, "[UpdateUserDataFromGooglePlayServicesData] Trying to set google play services data "
                                 "without authentication. Doing nothing.");
    _user->GooglePlayServices->UserId = _playGames.UserId();
    _user->GooglePlayServices->Name = _playGames.UserName();
}

Task<bool> SocialPlatformAdapterAndroid::ReportGooglePlayServicesAchievement(std::string id, double progress) {
    return _playGames.ReportProgress(std::move(id), progress);
}

Task<bool> SocialPlatformAdapterAndroid::ReportGooglePlayServicesLeaderboardScore(std::string id, int64_t score) {
    return _playGames.ReportScore(std::move(id), score);
}

// A coroutine only because the status arrives later and is worth a log line.
Task<> SocialPlatformAdapterAndroid::ShowAchievements() {
    const std::string status = co_await _playGames.ShowAchievements();
    zoLog::Info(this, Format("Showed Google Play Game achievements GUI: {0}", status));
}

} // namespace orvanta
