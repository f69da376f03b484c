#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "platform/social/ISteamFacebookAdapter.h"

namespace orvanta {

class BrowserManager;
class BrowserSession;

// Facebook's sign-in page in a browser inside the game. This program has no such browser: the page never reports that
// it is ready, so a login is refused.
class SteamFacebookAdapter : public ISteamFacebookAdapter {
public:
    explicit SteamFacebookAdapter(Lazy<BrowserManager>& browserManager) : _browserManager(browserManager) {}

    Task<std::string> Initialize() override;
    Task<SteamFacebookAdapterLoginResponse> Login() override;
    Task<SteamFacebookAdapterLoginResponse> Logout() override;

private:
    Task<Ref<BrowserSession>> LoadFacebookPageHidden();
    void SessionClosed() { _wait.Cancel(); }

    Lazy<BrowserManager>& _browserManager;
    std::string _accessToken; // that the page has handed over
    bool _isPageReady = false;
    RunSlot _wait;
};

} // namespace orvanta
