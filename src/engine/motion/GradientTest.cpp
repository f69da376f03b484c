/*
 * Checks the default colour, sorting, blending and clamping of a gradient.
 */
#include "engine/motion/Gradient.h"

namespace orvanta {

TEST(Gradient, ColoursAndAlphasHaveKeysOfTheirOwn) {
    Gradient gradient;
    EXPECT_EQ(gradient.Evaluate(0.5f), (Color{1, 1, 1, 1}));

    gradient.SetKeys({{{0, 4, 0}, 1}, {{2, 0, 0}, 0}}, {{1, 0.5f}, {0, 0.75f}});
    // A quarter of the way from red 2 to green 4.
    EXPECT_EQ(gradient.Evaluate(0.25f), (Color{1.5f, 1, 0, 1}));
    EXPECT_EQ(gradient.Evaluate(-1), (Color{2, 0, 0, 1}));
    EXPECT_EQ(gradient.Evaluate(9), (Color{0, 4, 0, 0}));
}

} // namespace orvanta
