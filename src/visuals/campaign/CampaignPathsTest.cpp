/*
 * Pins the positions along a fly path, and the slots that both asteroid layouts give out, to fixed
 * numbers.
 */
#include "visuals/campaign/GlobalMapFlyPath.h"

#include "visuals/campaign/AsteroidPathSlots.h"
#include <gtest/gtest.h>

namespace orvanta {

// Degrees from +z towards +x, so +x is 90. Adding 360 before fmod turns -14.3 into 345.7.
static float BearingOf(const PathSlot& slot) {
    return std::fmod(std::atan2(slot.Direction.x, slot.Direction.z) * 57.29578f + 360, 360.0f);
}

TEST(CampaignPaths, AShipCutsTheCornerAndEasesAtTheEnds) {
    GlobalMapFlyPath path;
    path.SetPoints({{0, 0, 0}, {10, 0, 0}, {10, 0, 10}});
    // The path is 20 long. At 0.1 an even pace would give 2, but easing over the first 5 gives 2 *
    // 2 / 5 = 0.8.
    const std::pair<float, Vector3> samples[] = {{-1, {0, 0, 0}},           {0.1f, {0.8f, 0, 0}}, {0.25f, {5, 0, 0}},
                                                 {0.5f, {8.75f, 0, 1.25f}}, {0.75f, {10, 0, 5}},  {0.9f, {10, 0, 9.2f}},
                                                 {1, {10, 0, 10}}};
    for (const auto& [value, place] : samples)
        EXPECT_LT(Length(path.GetPositionByPathValue(value) - place), 1e-4f) << value;
}

TEST(CampaignPaths, ARingOffersTheNeighboursOfAHeldSlotInTurn) {
    const auto ring = New<AsteroidPathSlots>(Vector3{}, 4.0f, 5.0f, 3.0f);
    // From slot 6 the choice goes one up, one down, two up, two down, wrapping from 7 to 0; -1
    // means that all eight are held.
    for (const int32_t expected : {6, 7, 5, 0, 4, 1, 3, 2, -1}) {
        EXPECT_EQ(ring->GetSlot({0, 0, 1}).Index, expected);
        ring->HoldSlotByIndex(expected);
    }
}

TEST(CampaignPaths, CrowdedSlotsSpreadEvenAcrossNorth) {
    // Only the addresses count, so equal values still name two links.
    const int first = 0, second = 0;
    using Links = std::vector<SortedAsteroidPathSlots::LinkHelper>;
    // A gap of 2 at radius 10 takes about 11.4 degrees, half on each side of bearing 90.
    const auto lone = New<SortedAsteroidPathSlots>(Vector3{}, Links{{&first, {20, 0, 0}, true}}, 10.0f, 11.0f, 2.0f);
    EXPECT_NEAR(BearingOf(lone->GetSlot(&first, false)), 84.3f, 0.01f);
    EXPECT_NEAR(BearingOf(lone->GetSlot(&first, true)), 95.7f, 0.01f);

    const Links links{{&first, {0, 0, 20}, true}, {&second, AngleAxis(5, {0, 1, 0}) * Vector3{0, 0, 20}, true}};
    const auto crowd = New<SortedAsteroidPathSlots>(Vector3{}, links, 10.0f, 11.0f, 2.0f);
    // The four slots centre on 2.5, midway between 0 and 5, at steps of 11.2 degrees.
    EXPECT_NEAR(BearingOf(crowd->GetSlot(&first, false)), 345.7f, 0.01f);
    EXPECT_NEAR(BearingOf(crowd->GetSlot(&first, true)), 356.9f, 0.01f);
    EXPECT_NEAR(BearingOf(crowd->GetSlot(&second, false)), 8.1f, 0.01f);
    EXPECT_NEAR(BearingOf(crowd->GetSlot(&second, true)), 19.3f, 0.01f);
}

} // namespace orvanta
