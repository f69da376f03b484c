#include "features/events/ChristmasHelper.h"

#include <gtest/gtest.h>

namespace orvanta {

static std::vector<Ref<SpecialEventItemData>> ThreeLevels() {
    std::vector<Ref<SpecialEventItemData>> levels;
    for (int32_t id = 1; id <= 3; ++id) {
        levels.push_back(New<SpecialEventItemData>());
        levels.back()->Id = levels.back()->Code = id;
        levels.back()->BuildCost = id * 100;
    }
    return levels;
}

TEST(ChristmasHelperTest, OrnamentsCoverOneLevelAfterTheOther) {
    const auto levels = ThreeLevels();
    ChristmasHelper::RefreshProgress(levels, /*treeCode=*/1, /*claimedCode=*/0, /*have=*/150);
    EXPECT_FLOAT_EQ(levels[0]->Progress, 1);
    EXPECT_FLOAT_EQ(levels[1]->Progress, 0.75f);
    EXPECT_FLOAT_EQ(levels[2]->Progress, 0);
    ChristmasHelper::RefreshProgress(levels, 1, 0, 400);
    EXPECT_FLOAT_EQ(levels[1]->Progress, 1);
    EXPECT_FLOAT_EQ(levels[2]->Progress, 0.8f);
}

TEST(ChristmasHelperTest, GiftsAreClaimedInTheirOrder) {
    using States = SpecialEventItemData::States;
    const auto levels = ThreeLevels();
    ChristmasHelper::RefreshProgress(levels, /*treeCode=*/2, /*claimedCode=*/0, /*have=*/0);
    EXPECT_EQ(levels[0]->GetState(), States::Normal);
    EXPECT_EQ(levels[1]->GetState(), States::Normal);
    EXPECT_EQ(levels[2]->GetState(), States::Locked);
    EXPECT_EQ(levels[0]->MaxClaimedRewardId + 1, levels[0]->Id);
    ChristmasHelper::RefreshProgress(levels, 2, 1, 0);
    EXPECT_EQ(levels[0]->GetState(), States::Claimed);
}

} // namespace orvanta
