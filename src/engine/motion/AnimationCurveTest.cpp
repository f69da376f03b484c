/*
 * Checks interpolation, held steps and the index rules of the curve with values that come out
 * exactly or nearly so in floats.
 */
#include "engine/motion/AnimationCurve.h"

namespace orvanta {

TEST(AnimationCurve, SmoothBetweenTwoKeysAndStillOutside) {
    AnimationCurve curve;
    EXPECT_EQ(curve.Evaluate(5), 0);
    EXPECT_EQ(curve.AddKey(300, 10), 0);
    EXPECT_EQ(curve.AddKey(100, 50), 0);
    EXPECT_EQ(curve.AddKey(300, 99), -1);

    EXPECT_EQ(curve.Evaluate(200), 30);
    EXPECT_EQ(curve.Evaluate(50), 50);
    EXPECT_EQ(curve.Evaluate(400), 10);
    EXPECT_EQ(curve.Length(), 300);
}

TEST(AnimationCurve, FollowsItsSlopes) {
    // With both slopes 1 the weighted values give 0.15625 and the slopes 0.09375, together 0.25.
    EXPECT_FLOAT_EQ(AnimationCurve::Linear().Evaluate(0.25f), 0.25f);

    float hold = std::numeric_limits<float>::infinity();
    AnimationCurve steps({{0, 1, 0, hold}, {1, 2, hold, hold}, {2, 3}});
    // An infinite slope at either end of a stretch holds its left value, and the next key takes
    // over at its own time.
    EXPECT_EQ(steps.Evaluate(0.99f), 1);
    EXPECT_EQ(steps.Evaluate(1), 2);
    EXPECT_EQ(steps.Evaluate(1.5f), 2);
}

TEST(AnimationCurve, MovedKeyKeepsItsPlaceUntilItPassesANeighbour) {
    AnimationCurve curve({{0, 0}, {10, 1}, {20, 2}});
    EXPECT_EQ(curve.MoveKey(1, {15, 5}), 1);
    EXPECT_EQ(curve.MoveKey(1, {25, 6}), 2);
    EXPECT_EQ(curve.MoveKey(2, {20, 7}), 2); // taken
    // The refused move left the key at 25 with its value 6 at index 2, so removing index 2 makes
    // 20 the last time.
    EXPECT_EQ(curve.Evaluate(25), 6);
    curve.RemoveKey(7);
    curve.RemoveKey(2);
    EXPECT_EQ(curve.Length(), 20);
}

} // namespace orvanta
