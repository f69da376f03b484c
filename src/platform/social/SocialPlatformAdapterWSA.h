#pragma once

#include "platform/social/ISocialPlatformAdapter.h"

namespace orvanta {

class WsaFacebookManager { // Facebook's login on the Windows Store
public:
    struct FbResponse {
        std::string AccessToken, ErrorStr;
    };
    Task<FbResponse> Login(std::string appId, bool needToEnterLoginPassword, std::string permissions);
};

class SocialPlatformAdapterWSA : public ISocialPlatformAdapter { // Facebook on the Windows Store
public:
    bool ForceEnterCredentialsOnFacebookLogin = false; // the next login asks for them again

    Answer LoginToFacebook() override;
    Answer DisconnectFacebook() override;
    Task<bool> IsFacebookLoggedIn() override { return Task<bool>::Done(_user->HasFacebook()); }

private:
    WsaFacebookManager _manager;
};

} // namespace orvanta
