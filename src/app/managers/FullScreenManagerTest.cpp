/*
 * Checks that a window below the minimum grows back on the sides that are too short, and that one
 * exactly at the minimum is left alone.
 */
#include "app/managers/FullScreenManager.h"

#include "engine/base/SignalBus.h"
#include "engine/scene/Screen.h"
#include "ui/forms/UiFormsTest.h"

namespace orvanta {
namespace {

class FullScreenManagerTest : public UiFormsTest {
protected:
    // OnCreate subscribes through this holder, so it has to be filled before a test creates the
    // manager.
    FullScreenManagerTest() { StaticDependenciesHolder::Signals = Service<SignalBus>(); }
    ~FullScreenManagerTest() override { StaticDependenciesHolder::Signals.Clear(); }

    std::pair<int32_t, int32_t> SizeAfter(int32_t width, int32_t height) {
        Screen::SetResolution(width, height, false);
        // The correction comes after a delay of 0.2 seconds, which these frames have to outlast.
        Frames(20);
        return {Screen::Width(), Screen::Height()};
    }
};

TEST_F(FullScreenManagerTest, AWindowThatThePlayerMadeTooSmallGrowsAgain) {
    FullScreenManager::Create();
    EXPECT_EQ(SizeAfter(959, 800), std::pair(960, 800));
    EXPECT_EQ(SizeAfter(1000, 500), std::pair(1000, 640));
    EXPECT_EQ(SizeAfter(960, 640), std::pair(960, 640));
}

} // namespace
} // namespace orvanta
