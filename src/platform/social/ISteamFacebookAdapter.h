#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

struct SteamFacebookAdapterLoginResponse {
    std::string Error, AccessToken;
};

// Brings Facebook where only Steam is.
class ISteamFacebookAdapter {
public:
    virtual ~ISteamFacebookAdapter();
    // Gives the token of an earlier login, or "".
    virtual Task<std::string> Initialize() = 0;
    virtual Task<SteamFacebookAdapterLoginResponse> Login() = 0;
    virtual Task<SteamFacebookAdapterLoginResponse> Logout() = 0;
};

} // namespace orvanta
