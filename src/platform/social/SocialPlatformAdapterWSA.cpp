/*
 * Logs in to Facebook in two steps: the manager yields an access token, and the token is then used
 * to fetch the id and name for the user record. The record is written only when both steps
 * succeed.
 */
#include "platform/social/SocialPlatformAdapterWSA.h"

#include "config/GlobalConstants.h"
#include "core/log/zoLog.h"
#include "platform/social/FacebookCrossPlatform.h"

namespace orvanta {

// The store's login runs on Windows alone; here it ends as one that the player has cancelled.
Task<WsaFacebookManager::FbResponse> WsaFacebookManager::Login(std::string, bool, std::string) {
    return Task<FbResponse>::Failed(std::make_exception_ptr(CancelledError()));
}

SocialPlatformAdapterWSA::Answer SocialPlatformAdapterWSA::LoginToFacebook() {
    // Reads and clears the flag before the wait, so the request for credentials holds for one
    // login even if that login throws.
    const bool asksAgain = std::exchange(ForceEnterCredentialsOnFacebookLogin, false);
    const WsaFacebookManager::FbResponse login =
        co_await _manager.Login(GlobalConstants::FacebookIdForEnv(), asksAgain, "public_profile,email");
    std::string error;
    if (!login.ErrorStr.empty())
        error = "LoginToFacebook -> " + login.ErrorStr;
    else if (login.AccessToken.empty())
        error = "LoginToFacebook -> string.IsNullOrEmpty(fbResponse.AccessToken)";
    if (!error.empty()) {
        zoLog::Error(this, error);
        co_return {.ErrorString = error};
    }
    const auto me = co_await New<FacebookCrossPlatform>(login.AccessToken)->FetchMe();
    if (me.IsError()) co_return {.ErrorString = me.Error};
    _user->Facebook->UserId = me.Id;
    _user->Facebook->Name = me.Name;
    co_return {};
}

SocialPlatformAdapterWSA::Answer SocialPlatformAdapterWSA::DisconnectFacebook() {
    // Only the local record is reset; the login manager is not called.
    _user->Facebook->Reset();
    return Success();
}

} // namespace orvanta
