/*
 * Checks how the game, unscaled, real and physics clocks differ, using a hand-moved source, and
 * then that the device clock runs. Each ManualTime restarts the clock at its end, which also puts
 * the scale back to 1 for the next test.
 */
#include "engine/base/tasks/Time.h"

namespace orvanta {
namespace {

TEST(Time, ClocksAreNotInterchangeable) {
    ManualTime time;
    time.RunFrame(0.1f);
    Time::SetScale(2);
    time.RunFrame(0.1f);
    EXPECT_FLOAT_EQ(Time::Now(), 0.3f);
    EXPECT_FLOAT_EQ(Time::Delta(), 0.2f);
    EXPECT_FLOAT_EQ(Time::SmoothDelta(), 0.2f);
    EXPECT_FLOAT_EQ(Time::UnscaledNow(), 0.2f);
    // The second frame adds 0.1 * 2 = 0.2 of game time, ten steps of 0.02. With five from the
    // first frame, FixedNow is 15 * 0.02.
    EXPECT_EQ(Time::FixedSteps(), 10);
    EXPECT_FLOAT_EQ(Time::FixedNow(), 0.3f);

    time.Move(1); // within the frame
    EXPECT_FLOAT_EQ(Time::Real(), 1.2f);
    EXPECT_FLOAT_EQ(Time::UnscaledNow(), 0.2f);

    Time::SetScale(0);
    time.RunFrame(0.5f);
    EXPECT_FLOAT_EQ(Time::Now(), 0.3f);
    EXPECT_EQ(Time::Delta(), 0);
    // The move of 1 made between frames and the 0.5 of this one, free of both scale and limit.
    EXPECT_FLOAT_EQ(Time::UnscaledDelta(), 1.5f);
    EXPECT_EQ(Time::FixedSteps(), 0);
}

TEST(Time, AFrameAfterAPauseCountsAsAThirdOfASecond) {
    ManualTime time;
    time.RunFrame(60);
    EXPECT_FLOAT_EQ(Time::Delta(), 1 / 3.f);
    EXPECT_FLOAT_EQ(Time::UnscaledDelta(), 60);
    time.RunFrame(0);
    EXPECT_GT(Time::UnscaledDelta(), 0) << "callers divide by it";
    Time::SetScale(100);
    EXPECT_EQ(Time::Scale(), 16);
}

TEST(Time, TheDeviceClockStartsAtZeroAndRuns) {
    Time::SetSource(nullptr);
    double first = Time::RealExact();
    EXPECT_GE(first, 0);
    EXPECT_LT(first, 60);
    // Waits for the clock to tick, since two quick readings may be equal.
    while (Time::RealExact() == first) {
    }
    EXPECT_GT(Time::RealExact(), first);
    EXPECT_GT(DateTime::UtcNow().Year(), 2024);
}

} // namespace
} // namespace orvanta
