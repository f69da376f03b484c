/*
 * Offers Facebook in the web build, and only while the UseFacebook option is on. Each Facebook
 * method reads the option anew through a reference, so the options object must outlive the
 * adapter. With the option off, the network is never called.
 */
#include "platform/social/SocialPlatformAdapterWebGL.h"

#include "core/log/zoLog.h"
#include "platform/social/SocialPlatformAdapterOptions.h"

namespace orvanta {

static constexpr std::string_view notInitialized = "Facebook not initialized";

SocialPlatformAdapterWebGL::SocialPlatformAdapterWebGL(SocialNetwork& facebook, SocialPlatformAdapterOptions& options)
    : _facebook(facebook)
    , _options(options) {}

SocialPlatformAdapterWebGL::Answer SocialPlatformAdapterWebGL::Initialize() {
    if (_options.WebGl.UseFacebook) {
        const SocialCallbackResult facebook = co_await _facebook.CheckFacebookInitialized(_user);
        // A failure is logged as a warning and startup still succeeds; with the option off even
        // the check is skipped.
        if (facebook.IsError())
            zoLog::Warn(this, "[InitializeAsync] Facebook initialization error: " + facebook.ErrorString);
    }
    zoLog::Info(this, "[InitializeAsync] User after initialization: " + _user->ToLog());
    co_return {};
}

SocialPlatformAdapterWebGL::Answer SocialPlatformAdapterWebGL::LoginToFacebook() {
    return _options.WebGl.UseFacebook ? _facebook.LoginToFacebook(_user) : Failure(std::string(notInitialized));
}

SocialPlatformAdapterWebGL::Answer SocialPlatformAdapterWebGL::DisconnectFacebook() {
    // Leaves before the user record is touched, so a disconnect with Facebook switched off changes
    // nothing.
    if (!_options.WebGl.UseFacebook) return Failure(std::string(notInitialized));
    _facebook.Disconnect(*_user);
    return Success();
}

Task<bool> SocialPlatformAdapterWebGL::IsFacebookLoggedIn() {
    // The option is tested first, so the network is not asked when it is off and the answer is
    // false.
    return Task<bool>::Done(_options.WebGl.UseFacebook && _facebook.IsLoggedIn());
}

void SocialPlatformAdapterWebGL::ShowGooglePlayServicesLeaderboardsGui() {
    throw InvalidOperationError("The web build has no Google Play leaderboards");
}

} // namespace orvanta
