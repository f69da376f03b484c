#pragma once

#include "engine/base/tasks/Task.h"
#include "scripting/tutorial/OpenUrlArgs.h"

namespace orvanta {

class BrowserSession;
class ConfigQueryHelpers;
class LocaleManager;
class WebViewHelper;
class ZoIdWebGLLib;

// The one place where the game opens an address: in the page over the game, in the system's browser, or in a window of
// the portal around the web build. Inside the game only web pages are opened, outside it those of stores too.
// It also keeps the one session of a browser inside the game, which this program has none of (BrowserSession.h).
class BrowserManager {
public:
    BrowserManager(LoggerOf<BrowserManager>& logger, Lazy<ConfigQueryHelpers>& configQueryHelpers,
                   Lazy<LocaleManager>& localeManager, Lazy<WebViewHelper>& webViewHelper,
                   Lazy<ZoIdWebGLLib>& zoIdWebGLLib);
    ~BrowserManager();
    void Dispose();

    void OpenURL(std::string_view url, bool webView); // inside the game, or outside it
    void OpenURL(OpenUrlArgs args);
    void OpenURLInWebView(const std::string& url) { OpenURLInExternalBrowser(url); }
    void OpenURLInExternalBrowser(const std::string& url);

    // Addresses that the configuration may change; "{0}" in them is the player's language.
    bool OpenUrlFromSettings(std::string_view name, std::string_view defaultValue); // false: it is empty
    void OpenUrlFromSettings(std::string_view name, const std::vector<std::string>& allowedLocales,
                             std::string_view defaultLocale, std::string_view defaultValue = "");

    bool IsInternalBrowserSupported() const { return false; }
    Task<Ref<BrowserSession>> CreateBrowserSession(bool disposeSessionOnClose); // in place of the one before
    Task<Ref<BrowserSession>> FetchBrowserSession();                            // the one there is, or a new one
    BrowserSession* CurrentBrowserSession() const { return _browserSession.get(); }
    void SessionCloseClicked();
    void DisposeBrowserSession();

private:
    Task<> OpenInModal(std::string url);

    Logger& _logger;
    Lazy<ConfigQueryHelpers>& _configQueryHelpers;
    Lazy<LocaleManager>& _localeManager;
    Lazy<WebViewHelper>& _webViewHelper;
    Lazy<ZoIdWebGLLib>& _zoIdWebGLLib;
    Ref<BrowserSession> _browserSession;
    bool _disposeSessionOnClose = false;
};

} // namespace orvanta
