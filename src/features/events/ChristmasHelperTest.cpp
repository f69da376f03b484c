/*
 * Checks the parts of the holiday tree that need neither a world nor the services: spreading
 * ornaments over levels, the states of gifts, and reading squad gifts from JSON. The tests pass
 * codes and stock straight to RefreshProgress, and tiers straight to GiftsOf.
 */
#include "features/events/ChristmasHelper.h"

#include "engine/base/text/Json.h"
#include "model/world/CostValueType.h"
#include "model/world/PassRewardData.h"

#include <gtest/gtest.h>

namespace orvanta {

// Ids equal codes here, and the costs are 100, 200 and 300. Reward stays empty, as RefreshProgress
// does not touch it.
static std::vector<Ref<SpecialEventItemData>> ThreeLevels() {
    std::vector<Ref<SpecialEventItemData>> levels;
    for (int32_t id = 1; id <= 3; ++id) {
        levels.push_back(New<SpecialEventItemData>());
        levels.back()->Id = levels.back()->Code = id;
        levels.back()->BuildCost = New<CostValueType>(id * 100, ResourceType::ornament);
    }
    return levels;
}

TEST(ChristmasHelperTest, OrnamentsCoverOneLevelAfterTheOther) {
    const auto levels = ThreeLevels();
    ChristmasHelper::RefreshProgress(levels, /*treeCode=*/1, /*claimedCode=*/0, /*have=*/150);
    EXPECT_FLOAT_EQ(levels[0]->Progress, 1);
    // Level 1 is reached and costs nothing more, so 150 counts against level 2 alone: 150 / 200.
    // Level 3 must wait.
    EXPECT_FLOAT_EQ(levels[1]->Progress, 0.75f);
    EXPECT_FLOAT_EQ(levels[2]->Progress, 0);
    ChristmasHelper::RefreshProgress(levels, 1, 0, 400);
    EXPECT_FLOAT_EQ(levels[1]->Progress, 1);
    // Levels 2 and 3 cost 500 together, and 400 / 500 is 0.8.
    EXPECT_FLOAT_EQ(levels[2]->Progress, 0.8f);
}

TEST(ChristmasHelperTest, GiftsAreClaimedInTheirOrder) {
    using States = SpecialEventItemData::States;
    const auto levels = ThreeLevels();
    ChristmasHelper::RefreshProgress(levels, /*treeCode=*/2, /*claimedCode=*/0, /*have=*/0);
    EXPECT_EQ(levels[0]->GetState(), States::Normal);
    EXPECT_EQ(levels[1]->GetState(), States::Normal);
    EXPECT_EQ(levels[2]->GetState(), States::Locked);
    // Claimed id 0 makes the first level the next to claim, though the second is Normal as well.
    EXPECT_EQ(levels[0]->MaxClaimedRewardId + 1, levels[0]->Id);
    ChristmasHelper::RefreshProgress(levels, 2, 1, 0);
    EXPECT_EQ(levels[0]->GetState(), States::Claimed);
}

TEST(ChristmasHelperTest, AGiftToTheSquadHoldsWhatIsWrittenWell) {
    const Value tiers = Json::Read(R"({
        "1": { "code": 1, "ObjectLevel": 2, "PlayersCount": 3, "RewardType": ["1", "x"], "RewardValue": ["10", "20"] },
        "2": { "code": 2, "RewardType": ["1", "2", "3"], "RewardValue": ["10", "20"] },
        "3": { "code": 3, "RewardType": [], "RewardValue": [], "AdditionalRewardObjectClassId": 95006 } })");
    const auto gifts = ChristmasHelper::GiftsOf(*tiers.AsDictionary());
    ASSERT_EQ(gifts.size(), 2u) << "the second has more kinds than values";
    // The pair "x" and "20" is left out, but its tier stays.
    ASSERT_EQ(gifts[0]->RewardItems.size(), 1u);
    EXPECT_EQ(gifts[0]->RewardItems[0]->count, 10);
    EXPECT_EQ(gifts[1]->RewardItems[0]->AdditionalRewardObjectClassId, 95006);
}

} // namespace orvanta
