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
    struct FacebookPageState { // as the page reports it
        bool Initialized = false, LoggedIn = false;
        std::string Error;
    };

    explicit SteamFacebookAdapter(Lazy<BrowserManager>& browserManager) : _browserManager(browserManager) {}

    Task<std::string> Initialize() override;
    Task<SteamFacebookAdapterLoginResponse> Login() override; // All who ask while one runs share its answer.
    Task<SteamFacebookAdapterLoginResponse> Logout() override;
    static std::string LoginURL(std::string_view appId, std::string_view nonce);

    std::string AccessToken; // that the page has handed over

private:
    Task<Ref<BrowserSession>> LoadFacebookPageHidden();
    Task<> InitializeFacebookAndWaitForInitialization(Ref<BrowserSession> session);
    Task<SteamFacebookAdapterLoginResponse> LoginInternal();
    void SessionClosed() { _wait.Cancel(); }

    Lazy<BrowserManager>& _browserManager;
    FacebookPageState _facebookPageState;
    Task<SteamFacebookAdapterLoginResponse> _loginAwait;
    RunSlot _wait;
};

} // namespace orvanta
