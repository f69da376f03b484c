/*
 * Drives a PauseManager through its quit and pause entry points and reads the outcome from the
 * shared AppGlobalState and from signals on the shared bus. The quit tests ask once, run some
 * frames so that the work begun by the refusal can finish, and then look again.
 */
#include "app/managers/PauseManager.h"

#include "app/root/AppGlobalState.h"
#include "app/signals/AppSignals.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/SignalBus.h"
#include "engine/scene/Application.h"
#include "ui/forms/UiFormsTest.h"

namespace orvanta {
namespace {

class PauseManagerTest : public UiFormsTest {
protected:
    // The debug platform and both guards are static and outlive the fixture. Without this a later
    // test would start with them.
    ~PauseManagerTest() override {
        PlatformHelper::debugPlatform = Platforms::unknown;
        Application::SetQuitGuard({});
        Application::SetCloseGuard({});
    }
    Handle<PauseManager> manager{services->Get<Factory<PauseManager>>().Create().get()};
    AppGlobalState& state = Service<AppGlobalState>();
    SignalBus& signals = Service<SignalBus>();
};

TEST_F(PauseManagerTest, AWishToQuitIsRefusedUntilTheWorkIsDone) {
    int32_t told = 0;
    signals.Subscribe<OnApplicationQuitSignal>([&](const OnApplicationQuitSignal&) {
        ++told;
        throw InvalidOperationError("a listener that fails must not keep the program alive");
    });
    state.QuitRequested = true;
    EXPECT_FALSE(manager->OnApplicationWantToQuit());
    EXPECT_TRUE(state.Quitting);
    // The listener has thrown by now, yet the refusal came back normally and Quitting is set.
    EXPECT_EQ(told, 1);
    Frames(5);
    EXPECT_TRUE(manager->OnApplicationWantToQuit());
}

TEST_F(PauseManagerTest, TheEditorGoesOn) {
    PlatformHelper::debugPlatform = Platforms::editor;
    state.QuitRequested = true;
    EXPECT_FALSE(manager->OnApplicationWantToQuit());
    Frames(5);
    // On the editor platform both flags are down again after the frames.
    EXPECT_FALSE(state.QuitRequested || state.Quitting);
}

TEST_F(PauseManagerTest, APauseBeforeTheStartIsOnlyTold) {
    std::vector<bool> heard;
    signals.Subscribe<OnPauseChangedSignal>([&](const OnPauseChangedSignal& signal) { heard.push_back(signal.Pause); });
    manager->OnApplicationPause(true);
    // Before StartCompleted the signal goes out, but WasInPause stays down.
    EXPECT_FALSE(state.WasInPause);
    state.StartCompleted = true;
    // The game was never away.
    manager->OnApplicationPause(false);
    EXPECT_EQ(heard, (std::vector<bool>{true, false}));
}

} // namespace
} // namespace orvanta
