/*
 * Opens addresses by the way that suits the platform, and keeps at most one current browser
 * session. Addresses from the settings are first filled with a language and then take the same
 * path through OpenURL as those given directly. A session is created or fetched here and reports
 * its close button back, which ends it only if it was created that way. Opening doesn't wait for
 * the page: failures in the portal's window are logged, not passed to the caller.
 */
#include "app/managers/BrowserManager.h"

#include "app/managers/BrowserSession.h"
#include "config/ConfigQueryHelpers.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Container.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Application.h"
#include "localisation/LocaleManager.h"
#include "platform/account/ZoIdWebGLLib.h"
#include "platform/device/WebViewHelper.h"

namespace orvanta {

BrowserManager::BrowserManager(LoggerOf<BrowserManager>& logger, Lazy<ConfigQueryHelpers>& configQueryHelpers,
                               Lazy<LocaleManager>& localeManager, Lazy<WebViewHelper>& webViewHelper,
                               Lazy<ZoIdWebGLLib>& zoIdWebGLLib)
    : _logger(logger)
    , _configQueryHelpers(configQueryHelpers)
    , _localeManager(localeManager)
    , _webViewHelper(webViewHelper)
    , _zoIdWebGLLib(zoIdWebGLLib) {}

BrowserManager::~BrowserManager() = default;

void BrowserManager::Dispose() {
    if (_browserSession) _browserSession->Dispose();
}

void BrowserManager::OpenURL(std::string_view url, bool webView) {
    OpenURL(OpenUrlArgs{std::string(url), webView ? ApiOpenType::WebView : ApiOpenType::ApplicationOpen});
}

void BrowserManager::OpenURL(OpenUrlArgs args) {
    if (PlatformHelper::IsWebGl && !PlatformHelper::IsEditor()) {
        // In the web build an address that isn't a web page is dropped without a message.
        if (WebViewHelper::IsWebPage(args.Url)) OpenInModal(args.Url).Forget();
    } else if (_webViewHelper.Get().WebViewSupported()) {
        _webViewHelper.Get().OpenUrlAsync(std::move(args)).Forget();
    } else {
        Application::OpenAddress(args.Url);
    }
}

void BrowserManager::OpenURLInExternalBrowser(const std::string& url) {
    Application::OpenAddress(url);
}

// The address is taken by value, because the coroutine may go on after the caller's string is
// gone. Nobody awaits this task, so it catches everything itself.
Task<> BrowserManager::OpenInModal(std::string url) {
    try {
        co_await _zoIdWebGLLib.Get().SdkOpenModal({url});
    } catch (...) {
        _logger.Write(LogLevel::Error, std::current_exception(), "Failed to open url {0} in ZoIdModal", url);
    }
}

// The default counts only when the name is missing. A name that is configured as empty stays
// empty, which gives a warning and false, so the configuration can switch a link off.
bool BrowserManager::OpenUrlFromSettings(std::string_view name, std::string_view defaultValue) {
    const Dictionary* settings = _configQueryHelpers.Get().GetConfigUrlsByName("settings");
    const Value* configured = settings ? settings->Find(name) : nullptr;
    const std::string url = FormatOrAsIs(configured ? configured->ToText() : std::string(defaultValue),
                                         _localeManager.Get().GetCurrentLocaleNotSafe());
    if (url.empty()) {
        _logger.Write(LogLevel::Warning, nullptr, "{0} url is empty", name);
        return false;
    }
    OpenURL(url, false);
    return true;
}

// Here an empty or non-text entry does fall back to the default, unlike in the overload above. A
// language outside allowedLocales is replaced: with "de" current, "en" and "ru" allowed and "en"
// as default, "{0}" becomes "en".
void BrowserManager::OpenUrlFromSettings(std::string_view name, const std::vector<std::string>& allowedLocales,
                                         std::string_view defaultLocale, std::string_view defaultValue) {
    const Dictionary* settings = _configQueryHelpers.Get().GetConfigUrlsByName("settings");
    const std::string* configured = settings ? (*settings)[name].AsText() : nullptr;
    const std::string address(configured && !configured->empty() ? *configured : defaultValue);
    if (address.empty()) {
        _logger.Write(LogLevel::Error, nullptr, "{0} url is empty", name);
        return;
    }
    const std::string current = _localeManager.Get().GetCurrentLocaleNotSafe();
    const bool isAllowed = std::ranges::find(allowedLocales, current) != allowedLocales.end();
    OpenURL(FormatOrAsIs(address, isAllowed ? current : std::string(defaultLocale)), false);
}

// The browser inside the game

Task<Ref<BrowserSession>> BrowserManager::CreateBrowserSession(bool disposeSessionOnClose) {
    // The old session closes its view before the new one takes its place. Callers that still hold
    // a reference keep the object, but it is no longer the current one.
    if (_browserSession) _browserSession->Dispose();
    _browserSession = New<BrowserSession>();
    _browserSession->OnCloseClicked.Add(this, &BrowserManager::SessionCloseClicked);
    _disposeSessionOnClose = disposeSessionOnClose;
    co_await _browserSession->Initialize();
    co_return _browserSession;
}

Task<Ref<BrowserSession>> BrowserManager::FetchBrowserSession() {
    // A session made here survives its close button, which then only hides the view, so the next
    // fetch returns the same session.
    return _browserSession ? Task<Ref<BrowserSession>>::Done(_browserSession) : CreateBrowserSession(false);
}

void BrowserManager::SessionCloseClicked() {
    if (_disposeSessionOnClose) DisposeBrowserSession();
}

void BrowserManager::DisposeBrowserSession() {
    _logger.Write(LogLevel::Information, "Disposing browser session");
    // The member is emptied first, so nothing that runs during Dispose finds the old session as
    // the current one. The local reference keeps the session alive until the end, even when its
    // own close event has led here.
    if (const Ref<BrowserSession> session = std::exchange(_browserSession, nullptr)) {
        session->OnCloseClicked.Remove(this, &BrowserManager::SessionCloseClicked);
        session->Dispose();
    }
}

static const RegisteredService<BrowserManager> service;

} // namespace orvanta
