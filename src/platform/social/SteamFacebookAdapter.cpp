/*
 * Runs Facebook's sign-in page in a browser session and waits for it to get ready. Initialize
 * creates the session, waits until the page state says Initialized or the wait is cancelled, then
 * disposes the session and returns AccessToken, which may be empty. Closing the browser cancels
 * that wait through _wait. Login does not use the session: it answers with an error.
 */
#include "platform/social/SteamFacebookAdapter.h"

#include "app/managers/BrowserManager.h"
#include "app/managers/BrowserSession.h"
#include "config/GlobalConstants.h"
#include "core/log/zoLog.h"
#include "core/settings/StartSettings.h"
#include "core/values/DateTimeUtils.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"

namespace orvanta {

static constexpr std::string_view category = "SteamFacebookAdapter";

Task<std::string> SteamFacebookAdapter::Initialize() {
    zoLog::Info(category, "Loading facebook page and checking authentication");
    co_await InitializeFacebookAndWaitForInitialization(co_await LoadFacebookPageHidden());
    _browserManager.Get().DisposeBrowserSession();
    _facebookPageState = {};
    if (!AccessToken.empty()) zoLog::Info(category, "Received access token in initialization");
    co_return AccessToken;
}

// The nonce becomes the ver parameter. LoadFacebookPageHidden passes the current Unix time, so the
// address changes from one load to a later one.
std::string SteamFacebookAdapter::LoginURL(std::string_view appId, std::string_view nonce) {
    return Format("{0}/static_assets/generic/SteamFBLoginWithSDK.html?sdk=v9.0&ver={1}&app_id={2}",
                  StartSettings::Text("social_login_origin"), nonce, appId);
}

Task<Ref<BrowserSession>> SteamFacebookAdapter::LoadFacebookPageHidden() {
    _facebookPageState = {};
    const std::string nonce = std::to_string(DateTimeUtils::GetCurrentUNIXTimestamp());
    zoLog::Info(category, "Load FB page url " + LoginURL(GlobalConstants::FacebookIdForEnv(), nonce));
    const Ref<BrowserSession> session =
        co_await _browserManager.Get().CreateBrowserSession(/*disposeSessionOnClose=*/true);
    session->OnCloseClicked.Add(this, &SteamFacebookAdapter::SessionClosed);
    co_return session;
}

Task<> SteamFacebookAdapter::InitializeFacebookAndWaitForInitialization(Ref<BrowserSession> session) {
    if (!session->EmbeddedBrowserIsOk()) co_return; // Nobody would ever report.
    zoLog::Debug(category, "Starting to wait for facebook api initialization");
    const auto isReady = [this] { return _facebookPageState.Initialized; };
    // Quietly turns a cancelled wait into true instead of an exception, so after SessionClosed the
    // code goes on and Initialize still disposes the session.
    if (co_await Frame::Until(isReady, _wait.Restart()).Quietly())
        zoLog::Warn(category, "Cancelled waiting for initialization");
    else
        zoLog::Debug(category, "Facebook initialized");
}

Task<SteamFacebookAdapterLoginResponse> SteamFacebookAdapter::Login() {
    // A finished login is not reused: the next call starts a new one.
    if (!_loginAwait.IsPending()) _loginAwait = LoginInternal();
    return _loginAwait;
}

Task<SteamFacebookAdapterLoginResponse> SteamFacebookAdapter::LoginInternal() {
    co_return {.Error = "Error logging in to facebook"};
}

Task<SteamFacebookAdapterLoginResponse> SteamFacebookAdapter::Logout() {
    return Task<SteamFacebookAdapterLoginResponse>::Done(SteamFacebookAdapterLoginResponse());
}

} // namespace orvanta
