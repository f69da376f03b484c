/*
 * Pins down the colour arithmetic of the highlight pairs: interpolation that truncates to bytes,
 * and mixing weighted by alpha.
 */
#include <gtest/gtest.h>

#include "visuals/selection/DamageHighlighFXControllerHelper.h"

namespace orvanta {
namespace {

using Pair = HighlightColorPair;

TEST(HighlightTest, ColoursAreMixedOnBytes) {
    const Pair dark{{0, 0, 0, 0}, {10, 10, 10, 10}}, bright{{255, 101, 0, 255}, {20, 0, 10, 10}};
    const Pair half = Pair::LerpUnclamped(dark, bright, 0.5f);
    // Half of 255 is 127.5 and half of 101 is 50.5; both lose their fraction.
    EXPECT_EQ(half.fill, (Color32{127, 50, 0, 127}));
    EXPECT_EQ(half.rim, (Color32{15, 5, 10, 10}));
}

TEST(HighlightTest, TheStrongerGlowHasMoreOfTheMix) {
    struct Row {
        Color32 A, B, Mix;
    };
    // Two zero alphas give all zeros, equal alphas give the average, and a colour with zero alpha
    // adds nothing.
    for (const Row& row : std::initializer_list<Row>{
             {{255, 0, 0, 0}, {0, 0, 255, 0}, {0, 0, 0, 0}},
             {{200, 0, 0, 100}, {0, 0, 200, 100}, {100, 0, 100, 100}},
             {{200, 0, 0, 100}, {0, 0, 200, 0}, {200, 0, 0, 100}},
         })
        EXPECT_EQ(Pair::MixByAlpha(row.A, row.B), row.Mix);
}

} // namespace
} // namespace orvanta
