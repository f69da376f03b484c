/*
 * Checks what the listeners of the loading state hear. The fixture writes texts, rounded
 * percentages and the finish event into one string in the order they arrive. Told hands that
 * string out and empties it, so an expectation covers just the steps since the one before.
 */
#include "assets/prewarm/PrewarmProgress.h"
#include "assets/resources/LoadingProgressState.h"
#include "localisation/TestLocale.h"

namespace orvanta {
namespace {

class LoadingProgressTest : public testing::Test {
protected:
    LoadingProgressTest() {
        locale.Speak("en", {{"scene", "Landing"}, {"assets", "Loading..."}, {"done", "Ready"}, {"gui", "Screens"}});
        state.OnStatusChanged.Add([this](const std::string& text) { told += text + " "; });
        // Rounded, because a float share such as 0.99 times 100 need not be exactly 99.
        state.OnProgressChanged.Add([this](float share) { told += std::to_string(std::lround(share * 100)) + " "; });
        state.OnFinish.Add([this] { told += "finish "; });
    }
    std::string Told() { return std::exchange(told, {}); }

    TestLocale locale;
    LoadingProgressState state;
    std::string told;
};

TEST_F(LoadingProgressTest, TheBarNeverGoesBackUntilItBeginsAnew) {
    state.SetState(PreloaderState::LoadingScene);
    EXPECT_EQ(Told(), "Landing 99 ");
    state.SetState(PreloaderState::DownloadingAssets);
    // 98 lies below the 99 already reached, so nothing is sent.
    EXPECT_EQ(Told(), "");
    state.SetLoadingText("hold on");
    // SetLoadingText leaves the stage alone, so Refresh can bring its text back.
    state.Refresh();
    EXPECT_EQ(Told(), "hold on Landing 99 ");
    state.SetState(PreloaderState::Final);
    EXPECT_EQ(Told(), "Ready 100 finish ");
    // 30 is accepted because Final put the bar back to 0.
    state.SetState(PreloaderState::InitializingGUI);
    EXPECT_EQ(Told(), "Screens 30 ");
    EXPECT_TRUE(state.Finished);
}

TEST_F(LoadingProgressTest, EachAssetCountsOnce) {
    // The repeated "a" makes the total 2, and neither the second "a" nor "unknown" moves the
    // count.
    const auto progress = New<PrewarmProgress>(std::vector<std::string>{"a", "b", "a"}, state);
    for (const char* key : {"a", "a", "unknown", "b"}) progress->ProgressIncrement(key);
    EXPECT_EQ(Told(), "Loading (1/2) Loading (2/2) ");
}

} // namespace
} // namespace orvanta
