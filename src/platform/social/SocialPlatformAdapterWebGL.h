#pragma once

#include "platform/social/FacebookCommon.h"

namespace orvanta {

class SocialPlatformAdapterOptions;

class SocialPlatformAdapterWebGL : public ISocialPlatformAdapter { // Facebook, when the options switch it on
public:
    SocialPlatformAdapterWebGL(SocialNetwork& facebook, SocialPlatformAdapterOptions& options);

    Answer Initialize() override;
    Answer LoginToFacebook() override;
    Answer DisconnectFacebook() override;
    Task<bool> IsFacebookLoggedIn() override;
    void ShowGooglePlayServicesLeaderboardsGui() override; // raises: nothing on the web may ask for it

private:
    FacebookCommon _facebook;
    SocialPlatformAdapterOptions& _options;
};

} // namespace orvanta
