#include <gtest/gtest.h>

#include "ui/micropass/MicroPassResourceEffect.h"
#include "ui/micropass/MicroPassesButtonsViewModel.h"

namespace orvanta {
namespace {

TEST(MicroPassTest, AnUnknownStyleIsTheFirstOne) {
    EXPECT_EQ(MicroPassStyleNamed("bluePurple"), "bluePurple");
    EXPECT_EQ(MicroPassStyleNamed("BluePurple"), "magenta");
    EXPECT_EQ(MicroPassStyleNamed(""), "magenta");
}

TEST(MicroPassTest, AFewResourcesStandInARowAndMoreInARing) {
    using Effect = MicroPassResourceEffect;
    EXPECT_EQ(Effect::PlaceOf(0, 4, 100, 200).x, -150);
    EXPECT_EQ(Effect::PlaceOf(3, 4, 100, 200).x, 150);
    EXPECT_EQ(Effect::PlaceOf(0, 5, 100, 200).x, 200);
    EXPECT_EQ(Effect::ScaleOf(1), 1.5f);
    EXPECT_EQ(Effect::ScaleOf(7), 1);
    EXPECT_FLOAT_EQ(Effect::ScaleOf(8), 0.875f);
}

} // namespace
} // namespace orvanta
