/*
 * Tests the text counter, the gliding bar and the row of stars in simulated frames. A shared
 * fixture provides the job manager that their animations run on and stops scaled time, so anything
 * that depended on it would stand still. Each test sets values, runs some frames and compares what
 * is shown and which callbacks came.
 */
#include "ui/motion/UISmoothTextCounter.h"

#include "core/settings/PlatformHelper.h"
#include "core/tasks/Job.h"
#include "engine/base/text/Strings.h"
#include "engine/ui/UiTest.h"
#include "localisation/TestLocale.h"
#include "ui/motion/UIMaskableGraphicAnimator.h"
#include "ui/motion/UISmoothScale.h"
#include "ui/text/ZoText.h"

namespace orvanta {
namespace {

class AnimatedCountersTest : public UiTest {
protected:
    AnimatedCountersTest() {
        SceneObject::Create("jobs").AddComponent<JobManager>();
        JobManager::instance();
        // The counters run in real time.
        Time::SetScale(0);
    }
    // The scale is global, so it must be put back for the tests that follow.
    ~AnimatedCountersTest() override { Time::SetScale(1); }
    void Run(float seconds) {
        // Takes a frame as 0.02 seconds, so half a second is 25 frames.
        for (int32_t i = Maths::RoundToInt(seconds / 0.02f); i > 0; --i) UiFrame();
    }
};

class UISmoothTextCounterTest : public AnimatedCountersTest {
protected:
    UISmoothTextCounterTest() {
        PlatformHelper::debugPlatform = Platforms::android;
        StaticDependenciesHolder::BuildSettings = settings;
        counter->Counter = &Make<ZoText>("Number", &counter->GetTransform());
        counter->Finished = [this] { ++finished; };
    }
    ~UISmoothTextCounterTest() override {
        // The settings are a member of this fixture, so the global reference is cleared before
        // they are destroyed.
        StaticDependenciesHolder::BuildSettings.Clear();
        PlatformHelper::debugPlatform = Platforms::unknown;
    }
    int32_t Shown() const {
        // Takes out the no-break spaces between groups of digits and the plus of the mask, which
        // std::stoi could not read through.
        std::string text = Strings::Replace(counter->Counter->GetText(), "\u00A0", "");
        return std::stoi(Strings::Replace(text, "+", ""));
    }
    TestLocale locale{R"({"features": {"smooth_counters_animations": {"android_prod": 0}}})"};
    BuildSettingsAsset settings;
    UISmoothTextCounter* counter = &Make<UISmoothTextCounter>("Counter");
    int32_t finished = 0;
};

} // namespace

TEST_F(UISmoothTextCounterTest, ItCountsToEachValueButTheFirst) {
    counter->SetCounterValue(100);
    EXPECT_EQ(Shown(), 100);
    counter->SetCounterValue(1200);
    Run(0.5f);
    // The number grows by 1000 a second.
    EXPECT_NEAR(Shown(), 600, 30);
    EXPECT_EQ(finished, 0);
    // Together this is 1.2 seconds, just over the 1.1 of SmoothTime.
    Run(0.7f);
    EXPECT_EQ(Shown(), 1200);
    EXPECT_EQ(finished, 1);
    counter->SetCounterValue(1200);
    // An equal value finishes within the call, without a frame.
    EXPECT_EQ(finished, 2);

    counter->ChangeSpeed(2);
    counter->Mask = "+{0}";
    counter->SetCounterValue(0);
    // At speed 2 the count takes 1.1 / 2 = 0.55 seconds.
    Run(0.6f);
    EXPECT_EQ(counter->Counter->GetText(), "+0");
}

TEST_F(UISmoothTextCounterTest, WhatChangedWhileItWasHiddenIsCountedLater) {
    counter->SetCounterValue(100);
    counter->SetCounterValue(200);
    Run(0.5f);
    // The count is cut short.
    counter->GetSceneObject().SetActive(false);
    const int32_t reached = Shown();
    counter->SetCounterValue(0);
    Run(2);
    // The target of 0 is stored, but the text must not move while the counter is hidden.
    EXPECT_EQ(Shown(), reached);
    counter->GetSceneObject().SetActive(true);
    // Enabling only starts the count; the number goes on from where it was cut short.
    EXPECT_EQ(Shown(), reached);
    Run(1.2f);
    EXPECT_EQ(Shown(), 0);
}

class UISmoothScaleTest : public AnimatedCountersTest {};

TEST_F(UISmoothScaleTest, TheBarGlidesAndTellsWholeNumbers) {
    auto& scale = Make<UISmoothScale>("Scale");
    scale.Sprite = &Make<Image>("Bar", &scale.GetTransform());
    scale.MaxWidth = 200;
    scale.SmoothByTime = false;
    scale.SmoothSpeed = 25;
    scale.GenerateIntValueChangedOnSmoothEvent = true;
    // Gets 0 from the first value, then 0 to 50 from the glide: 1 + 51 = 52 calls. A frame adds
    // 0.5, so no whole number is skipped.
    std::vector<int32_t> told;
    scale.IntValueChangedOnSmoothCallback = [&](int32_t value, float, float) { told.push_back(value); };
    const auto width = [&] { return scale.Sprite->Rectangle().SizeDelta().x; };
    scale.SetValue(0, 0, 100);
    scale.SetValue(50, 0, 100);
    Run(1);
    // After one of two seconds the value is 25 of 100, a quarter of the width of 200.
    EXPECT_NEAR(width(), 50, 3);
    Run(1.1f);
    EXPECT_EQ(width(), 100);
    // There are two calls for 0, because a new value starts the telling anew.
    ASSERT_EQ(told.size(), 52u);
    EXPECT_EQ(told.back(), 50);
}

class UIMaskableGraphicAnimatorTest : public AnimatedCountersTest {
protected:
    UIMaskableGraphicAnimatorTest() {
        for (int32_t i = 0; i < 5; ++i) row->Objects.emplace_back(&Make<Image>("Star", &row->GetTransform()));
        // A star takes 0.2 seconds to appear, so three need about 0.6.
        row->ZoomCurve = row->AlphaCurve = AnimationCurve({{0, 0}, {0.2f, 1}});
        row->OnAnimationCompleted = [this](int32_t last) { completed.push_back(last); };
    }
    // Lists only the active stars, so its size tells how many are shown.
    std::vector<float> Alphas() const {
        std::vector<float> alphas;
        for (const auto& star : row->Objects)
            if (star->GetSceneObject().ActiveSelf()) alphas.push_back(star->GetColor().a);
        return alphas;
    }
    UIMaskableGraphicAnimator* row = &Make<UIMaskableGraphicAnimator>("Stars");
    std::vector<int32_t> completed;
};

TEST_F(UIMaskableGraphicAnimatorTest, StarsPopUpOneAfterTheOther) {
    row->ShowObjects(0, 3);
    Run(0.1f);
    // At 0.1 seconds the first star is still growing and the second has not begun.
    EXPECT_EQ(Alphas().size(), 1u);
    EXPECT_TRUE(completed.empty());
    Run(0.8f);
    EXPECT_EQ(Alphas(), (std::vector<float>{1, 1, 1}));
    EXPECT_EQ(completed, (std::vector<int32_t>{2}));
    // There are only five objects.
    row->UpdateObjects(9);
    Run(0.8f);
    EXPECT_EQ(Alphas().size(), 5u);

    row->ShowObjectsWithoutAnimations(3, 1, false);
    // Three stars are there and one is opaque; with false it is the one on the right, and the
    // others have UNACTIVE_STAR_ALPHA.
    EXPECT_EQ(Alphas(), (std::vector<float>{0.65f, 0.65f, 1}));
}

} // namespace orvanta
