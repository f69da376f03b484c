/*
 * Checks where the page is placed, and that everyone who waits for a page goes on when it closes.
 * Fake views stand in for the device and hold back the end of the fade, so the test can open
 * another page in the middle of it.
 */
#include "platform/device/WebViewHelper.h"

#include "app/signals/SyncSignals.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/outside/DeviceServices.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

TEST(WebViewHelperTest, PlacesThePageOnTheScreen) {
    // On a screen of 1000 by 500 the first case asks for 0.1 of the width and twice the height.
    // They become 0.2 and 1, which is 200 by 500, and the 800 left over put the page at 400.
    const std::tuple<Alignment, Vector2, WebViewHelper::Frame> cases[] = {
        {Alignment::center, {0.1f, 2}, {400, 0, 200, 500}},
        {Alignment::center, {0.5f, 0.5f}, {250, 125, 500, 250}},
        {Alignment::rightbottom, {0.5f, 0.5f}, {500, 250, 500, 250}},
        {Alignment::top, {0.5f, 0.5f}, {250, 0, 500, 250}},
        {Alignment::left, {0.5f, 1}, {0, 0, 500, 500}}};
    for (const auto& [alignment, size, frame] : cases) {
        const OpenUrlArgs args{"", ApiOpenType::WebView, size, alignment};
        EXPECT_EQ(WebViewHelper::FrameOf(args, 1000, 500), frame) << NameOf(alignment);
    }
}

// Keeps the callback given to Hide until EndFade runs it, and counts how often it is destroyed.
class Page : public InAppWebView {
public:
    void SetFrame(int32_t, int32_t, int32_t, int32_t) override {}
    void HideToolbar() override {}
    void Load(std::string_view address) override { addresses.emplace_back(address); }
    void Show(float) override {}
    void Hide(float, Callback<void()> hidden) override { _hidden = std::move(hidden); }
    void Destroy() override { ++ends; }
    void EndFade() { std::exchange(_hidden, {})(); }
    std::vector<std::string> addresses;
    int32_t ends = 0;

private:
    Callback<void()> _hidden;
};

class Pages : public InAppWebViews {
public:
    Ref<InAppWebView> Create() override { return pages.emplace_back(New<Page>()); }
    // Kept as the fake type, so the test can reach what the interface doesn't offer.
    std::vector<Ref<Page>> pages;
};

TEST(WebViewHelperTest, AllWhoWaitForThePageGoOnWhenItIsClosed) {
    ManualTime time;
    SignalBus signals;
    signals.Declare<RestartAppSignal>();
    Pages views;
    WebViewHelper helper(signals, views);
    const auto open = [&](std::string url) { return helper.OpenUrlAsync({std::move(url), ApiOpenType::WebView}); };
    // Both calls run up to their wait, the second in the view of the first. That is why one page
    // with two addresses is expected below.
    const Task<> first = open("http://a"), second = open("http://b");
    // A refused address must end at once, without a view and without waiting for the open page.
    EXPECT_FALSE(open("file:///etc/passwd").IsPending());
    ASSERT_EQ(views.pages.size(), 1u);
    EXPECT_EQ(views.pages[0]->addresses, (std::vector<std::string>{"http://a", "http://b"}));
    // Called as the view does when it is asked to close; true lets it go on.
    EXPECT_TRUE(views.pages[0]->ShouldClose());
    const Task<> third = open("http://c"); // while the page fades
    ASSERT_EQ(views.pages.size(), 2u);
    // Ends the fade of the first page only. The third caller has a completion of its own and must
    // still wait.
    views.pages[0]->EndFade();
    // The tasks are looked at after a frame, so it doesn't matter whether they go on at once or in
    // that frame.
    time.RunFrame(0.1f);
    EXPECT_FALSE(first.IsPending() || second.IsPending());
    EXPECT_TRUE(third.IsPending());
    EXPECT_EQ(views.pages[1]->ends, 0);

    // The second page is closed by the signal instead, which must free its caller just the same.
    signals.Fire(RestartAppSignal{});
    views.pages[1]->EndFade();
    time.RunFrame(0.1f);
    EXPECT_FALSE(third.IsPending());
    EXPECT_EQ(views.pages[0]->ends + views.pages[1]->ends, 2);
}

} // namespace
} // namespace orvanta
