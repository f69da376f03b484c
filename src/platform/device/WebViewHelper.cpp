/*
 * Shows a web page over the game, or hands the address to the system, and lets callers wait until
 * the page is gone. One view and one completion are shared by all who open a page while it is up.
 * Closing takes both out of the members and finishes them after the fade, so a page opened
 * meanwhile starts afresh. The close request of the view and the restart signal both end in
 * CloseWebView.
 */
#include "platform/device/WebViewHelper.h"

#include "app/signals/SyncSignals.h"
#include "core/log/zoLog.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Strings.h"
#include "engine/outside/DeviceServices.h"
#include "engine/scene/Application.h"
#include "engine/scene/Screen.h"

namespace orvanta {

WebViewHelper::WebViewHelper(SignalBus& signalBus, InAppWebViews& webViews)
    : _signalBus(signalBus)
    , _webViews(webViews) {
    _signalBus.Subscribe<RestartAppSignal>(this, &WebViewHelper::CloseWebView);
}

WebViewHelper::~WebViewHelper() {
    _signalBus.TryUnsubscribe<RestartAppSignal>(this, &WebViewHelper::CloseWebView);
}

Task<> WebViewHelper::OpenUrlAsync(OpenUrlArgs args) {
    if (args.OpenType == ApiOpenType::ApplicationOpen) {
        Application::OpenAddress(args.Url);
        co_return;
    }
    if (!IsWebPage(args.Url)) co_return;
    // An open view is used again: the new address replaces the old one, and both callers wait for
    // the same closing.
    if (!_webView) CreateWebView();
    const Frame frame = FrameOf(args, Screen::Width(), Screen::Height());
    _webView->SetFrame(frame.x, frame.y, frame.width, frame.height);
    _webView->Load(args.Url);
    _webView->Show(args.WebViewIsModal ? FadeTime : 0);
    // Made only if nobody waits yet, since a new completion here would leave the earlier callers
    // without an answer.
    if (!_closed) _closed.emplace();
    co_await _closed->Awaited();
}

bool WebViewHelper::IsWebPage(std::string_view address) {
    const std::string start = Strings::Lower(address.substr(0, 8));
    if (start.starts_with("http://") || start == "https://") return true;
    zoLog::Warn("WebViewHelper", "Only web pages are shown, not " + std::string(address));
    return false;
}

void WebViewHelper::CreateWebView() {
    _webView = _webViews.Create();
    _webView->HideToolbar();
    _webView->ShouldClose = [this] {
        CloseWebView();
        return true;
    };
}

void WebViewHelper::CloseWebView() { // who opens a page while this one fades gets a new one
    const Ref<InAppWebView> view = std::exchange(_webView, nullptr);
    if (!view) return;
    view->ShouldClose = {};
    // The callback owns the view and the completion, so both last through the fade. Those who wait
    // go on only after the view is destroyed.
    view->Hide(FadeTime, [view, closed = std::exchange(_closed, std::nullopt)] {
        view->Destroy();
        if (closed) closed->TrySetResult();
    });
}

// -1 for the left or top edge, 1 for the right or bottom one, else 0
static std::pair<int32_t, int32_t> SidesOf(Alignment alignment) {
    switch (alignment) {
    case Alignment::left:
        return {-1, 0};
    case Alignment::right:
        return {1, 0};
    case Alignment::top:
        return {0, -1};
    case Alignment::bottom:
        return {0, 1};
    case Alignment::lefttop:
        return {-1, -1};
    case Alignment::leftbottom:
        return {-1, 1};
    case Alignment::righttop:
        return {1, -1};
    case Alignment::rightbottom:
        return {1, 1};
    default:
        return {0, 0};
    }
}

WebViewHelper::Frame WebViewHelper::FrameOf(const OpenUrlArgs& args, int32_t screenWidth, int32_t screenHeight) {
    static constexpr float smallest = 0.2f; // of the screen
    const auto place = [](float part, int32_t side, int32_t screen) {
        const auto whole = static_cast<float>(screen);
        // A part of 0.1 is raised to 0.2 and one of 2 is cut to 1, so the page is neither tiny nor
        // larger than the screen.
        const float size = std::clamp(part, smallest, 1.0f) * whole;
        // The side turns the free room into a start: with a screen of 1000 and a size of 500, half
        // the room is 250, and the sides -1, 0 and 1 give 0, 250 and 500.
        const float start = (whole - size) / 2 * static_cast<float>(1 + side);
        return std::pair(Maths::ToInt(start), Maths::ToInt(size));
    };
    const auto [sideX, sideY] = SidesOf(args.WebViewAlignment);
    const auto [x, width] = place(args.WebViewSize.x, sideX, screenWidth);
    const auto [y, height] = place(args.WebViewSize.y, sideY, screenHeight);
    return {x, y, width, height};
}

static const RegisteredService<WebViewHelper> service;

} // namespace orvanta
