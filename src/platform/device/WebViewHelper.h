#pragma once

#include "engine/base/tasks/Task.h"
#include "scripting/tutorial/OpenUrlArgs.h"

namespace orvanta {

class InAppWebView;
class InAppWebViews;
class SignalBus;

class WebViewHelper { // the one web page over the game
public:
    static constexpr float FadeTime = 0.3f; // seconds
    // In pixels, from the top left corner
    struct Frame {
        int32_t x = 0, y = 0, width = 0, height = 0;
        bool operator==(const Frame&) const = default;
    };

    WebViewHelper(SignalBus& signalBus, InAppWebViews& webViews);
    ~WebViewHelper();

    bool WebViewSupported() const { return true; }
    Task<> OpenUrlAsync(OpenUrlArgs args); // ends when the page is closed; at once for the system's browser
    void CloseWebView();
    static bool IsWebPage(std::string_view address); // others are refused: addresses come from outside
    static Frame FrameOf(const OpenUrlArgs& args, int32_t screenWidth, int32_t screenHeight);

private:
    void CreateWebView();

    SignalBus& _signalBus;
    InAppWebViews& _webViews;
    Ref<InAppWebView> _webView;
    std::optional<CompletionSource<void>> _closed; // while somebody waits for that
};

} // namespace orvanta
