#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

struct SteamFacebookAdapterLoginResponse {
    std::string Error, AccessToken;
};

class ISteamFacebookAdapter { // Facebook where only Steam is
public:
    virtual ~ISteamFacebookAdapter();
    virtual Task<std::string> Initialize() = 0; // the token of an earlier login, or ""
    virtual Task<SteamFacebookAdapterLoginResponse> Login() = 0;
    virtual Task<SteamFacebookAdapterLoginResponse> Logout() = 0;
};

} // namespace orvanta
