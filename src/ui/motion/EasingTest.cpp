/*
 * Checks the curves at points that can be worked out by hand, among them steps outside 0 to 1 and
 * the turning point of the way back.
 */
#include "ui/motion/Easing.h"

#include <gtest/gtest.h>

namespace orvanta {

TEST(Easing, CurvesRunFromNothingToOne) {
    // The jump belongs to the upper half, so exactly 0.5 is already 1.
    EXPECT_EQ(Easing::EaseIn(0.5, EasingType::Step), 1);
    EXPECT_EQ(Easing::EaseIn(0.49, EasingType::Step), 0);
    EXPECT_EQ(Easing::EaseOut(1.7, EasingType::Linear), 1);
    EXPECT_EQ(Easing::EaseOut(-0.2, EasingType::Quadratic), 0);
    EXPECT_FLOAT_EQ(Easing::EaseOut(0.5, EasingType::Quadratic), 0.75f);
    EXPECT_FLOAT_EQ(Easing::EaseOut(0.5, EasingType::Cubic), 0.875f);
    EXPECT_FLOAT_EQ(Easing::EaseIn(0.5, EasingType::Cubic), 0.125f);
    EXPECT_FLOAT_EQ(Easing::EaseInOut(0.25, EasingType::Quadratic), 0.125f);
    EXPECT_FLOAT_EQ(Easing::EaseInOut(0.75, EasingType::Quadratic), 0.875f);
    // This is the sine of 45 degrees.
    EXPECT_FLOAT_EQ(Easing::EaseOut(0.5, EasingType::Sine), std::sqrt(0.5f));
    EXPECT_EQ(Easing::EaseWithReturn(0.5, EasingType::Linear), 1);
    EXPECT_EQ(Easing::EaseWithReturn(1, EasingType::Linear), 0);
    // The result lies half way between the line at 0.5 and the curve at 0.25.
    EXPECT_FLOAT_EQ(Easing::Ease(0.5, 0.5f, EasingType::Quadratic), 0.375f);
    EXPECT_FLOAT_EQ(Easing::Ease(0.5, 0, EasingType::Quintic), 0.5f);
}

} // namespace orvanta
