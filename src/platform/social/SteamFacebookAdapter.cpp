#include "platform/social/SteamFacebookAdapter.h"

#include "app/managers/BrowserManager.h"
#include "app/managers/BrowserSession.h"
#include "core/log/zoLog.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Frame.h"

namespace orvanta {

static constexpr std::string_view category = "SteamFacebookAdapter";

Task<std::string> SteamFacebookAdapter::Initialize() {
    zoLog::Info(category, "Loading facebook page and checking authentication");
    const Ref<BrowserSession> session = co_await LoadFacebookPageHidden();
    if (session->EmbeddedBrowserIsOk()) {
        const bool isCancelled = co_await Frame::Until([this] { return _isPageReady; }, _wait.Restart()).Quietly();
        if (isCancelled) zoLog::Warn(category, "Cancelled waiting for initialization");
    }
    _browserManager.Get().DisposeBrowserSession();
    co_return _accessToken;
}

Task<Ref<BrowserSession>> SteamFacebookAdapter::LoadFacebookPageHidden() {
    _isPageReady = false;
    const Ref<BrowserSession> session =
        co_await _browserManager.Get().CreateBrowserSession(/*disposeSessionOnClose=*/true);
    session->OnCloseClicked.Add(this, &SteamFacebookAdapter::SessionClosed);
    co_return session;
}

Task<SteamFacebookAdapterLoginResponse> SteamFacebookAdapter::Login() {
    return Task<SteamFacebookAdapterLoginResponse>::Done(
        SteamFacebookAdapterLoginResponse{.Error = "Error logging in to facebook"});
}

Task<SteamFacebookAdapterLoginResponse> SteamFacebookAdapter::Logout() {
    return Task<SteamFacebookAdapterLoginResponse>::Done(SteamFacebookAdapterLoginResponse());
}

} // namespace orvanta
