/*
 * Drives the counter with frames of fixed length and checks the window's rate, the recorder's
 * mean, and that the overlay follows the stored preference.
 */
#include "render/quality/FpsCounter.h"

#include "app/managers/BlurScreenManager.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "ui/forms/UICanvases.h"
#include "ui/forms/UiFormsTest.h"

namespace orvanta {
namespace {

class FpsCounterTest : public UiFormsTest {
protected:
    FpsCounterTest() {
        StaticDependenciesHolder::StoredPrefsManager = Service<PlayerPrefsManager>();
        StaticDependenciesHolder::BlurScreenManager = Service<BlurScreenManager>();
        // An earlier cover would keep frames from counting.
        BlurScreenManager::SetIsBlurScreenOrPreloaderNotActive(true);
        // Lets more than the settle time pass, so that the screen counts as free before the first
        // measured frame.
        Frame(BlurScreenManager::SettleTime + 1);
    }
    ~FpsCounterTest() override {
        StaticDependenciesHolder::StoredPrefsManager.Clear();
        StaticDependenciesHolder::BlurScreenManager.Clear();
    }
};

TEST_F(FpsCounterTest, MeasuresHalfSecondsAndShowsThemWhenWanted) {
    FpsCounter& counter = SceneObject::Create("counter").AddComponent<FpsCounter>();
    MemoryManagement memory;
    memory.Update();
    counter.Construct(memory, Service<UICanvases>());
    counter.Init();
    // Nothing is stored yet, so Init has created the overlay hidden and an active-only search
    // misses it.
    EXPECT_EQ(SceneObject::FindComponent<Statistics>(Search::ActiveOnly), nullptr);
    counter.FPSCheckBoxClicked(true);
    EXPECT_TRUE(FpsCounter::FPSEnabled());
    const Statistics* overlay = SceneObject::FindComponent<Statistics>(Search::ActiveOnly);
    ASSERT_NE(overlay, nullptr);
    EXPECT_TRUE(overlay->fpsGraph && overlay->minFpsGraph && overlay->memGraph);

    AverageFpsRecorder recorder;
    // 8/32 and 16/64 are a quarter second each and together fill exactly one window. Powers of two
    // keep the sums exact in floats.
    Frames(8, 1 / 32.0f);
    Frames(16, 1 / 64.0f);
    // Each frame counts once.
    EXPECT_FLOAT_EQ(FpsCounter::FPS(), (8 * 32 + 16 * 64) / 24.0f);
    recorder.Start();
    // The recorder sees 53.33 until this window ends. Even if the last frame already sees 64, the
    // mean is (31 * 53.33 + 64) / 32 = 53.67. The frames after Stop must not move it.
    Frames(32, 1 / 64.0f);
    recorder.Stop();
    Frames(32, 1 / 64.0f);
    EXPECT_FLOAT_EQ(FpsCounter::FPS(), 64);
    EXPECT_GT(recorder.AverageFps(), 53);
    EXPECT_LT(recorder.AverageFps(), 54);
    counter.FPSCheckBoxClicked(false);
    EXPECT_FALSE(FpsCounter::FPSEnabled());
}

} // namespace
} // namespace orvanta
