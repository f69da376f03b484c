/*
 * Checks how prizes and bonuses become what the views show: an icon replaced by the slot, a copy
 * without its amount, and two places for the bonuses. The view models are read right after
 * construction, so the tests also rely on the constructors to fill the properties.
 */
#include "ui/roulette/RouletteRewards.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

Ref<OfferRewardWidgetModel> Crystals(int32_t count) {
    const auto prize = New<OfferRewardWidgetModel>();
    prize->CrystalReward =
        CrystalRewardWidgetModel{.Icon = "green", .Count = {.Value = std::to_string(count)}, .CountValue = count};
    return prize;
}

TEST(RouletteRewardsTest, ASlotCanReplaceTheIconOfItsPrize) {
    const auto place = New<RouletteRewardModel>();
    place->Widget = Crystals(500);
    place->Recieved = true;
    place->Settings = RouletteSettings{New<IconSettings>()};
    place->Settings->Icon->Id = "heap";
    // Both come from the same received place, so the differences below are due to isCopy alone.
    const RouletteRewardViewModel shown(place), copy(place, /*isCopy=*/true);
    EXPECT_EQ(shown.CrystalViewModel.Value()->Icon.Value(), "heap");
    EXPECT_EQ(shown.Count.Value(), "500");
    EXPECT_EQ(shown.GetCountValue(), 500);
    EXPECT_TRUE(shown.IsReceived.Value());
    // A space and not an empty text, as WithoutCount sets it.
    EXPECT_EQ(copy.CrystalViewModel.Value()->Count.Value(), " ");
    EXPECT_FALSE(copy.IsReceived.Value());
}

TEST(RouletteRewardsTest, TwoBonusesAreShownWithTheirSpins) {
    const RouletteBonusModel bonus{Crystals(3), false, {{.Value = "2"}, {.Value = "/5"}}};
    // One bonus leaves a place free; of three, the last has nowhere to show.
    const RouletteBonusGroupViewModel one({.Rewards = {bonus}}), three({.Rewards = {bonus, bonus, bonus}});
    EXPECT_FALSE(one.IsMultiRewards.Value());
    EXPECT_FALSE(one.RewardRight.Value());
    EXPECT_TRUE(three.IsMultiRewards.Value());
    const auto right = As<RouletteBonusViewModel>(three.RewardRight.Value());
    ASSERT_TRUE(right);
    EXPECT_EQ(right->SpinCount.Value(), "2/5");
    EXPECT_EQ(right->Count.Value(), "x3");
}

} // namespace
} // namespace orvanta
