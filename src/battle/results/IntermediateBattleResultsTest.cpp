/*
 * Drives the battle results through hits on three buildings and checks loot, damage percent, stars
 * and shield time on the way. BattleOf supplies the starting command; `scale` multiplies the hit
 * points alone, so the ratios stay the same while the numbers grow. The hits build on each other,
 * so their order matters.
 */
#include "battle/results/IntermediateBattleResults.h"

#include "engine/base/Describe.h"
#include "engine/base/text/Json.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

using Results = IntermediateBattleResults;

// A command center, a store of uranium and a tower, with 7, 3 and 11 times `scale` hit points.
Ref<Results> BattleOf(int32_t scale) {
    const Ref<Dictionary> cmd = Json::Read(R"({"cc_id": 1, "cc_minerals": 70, "cc_uranium": 0, "cc_gold_ore": 0,
        "minerals_available": 70, "uranium_available": 1000, "gold_ore_available": 0, "shield_time_p50": "60",
        "shield_time_cc": 90})")
                                    .AsDictionary();
    Results::Entities buildings;
    buildings[1] = {ResourceType::none, 0, 0, 7 * scale, 7 * scale};
    buildings[2] = {ResourceType::uranium, 1000, 1000, 3 * scale, 3 * scale};
    buildings[3] = {ResourceType::none, 0, 0, 11 * scale, 11 * scale};
    cmd->Set("resources_data", Value::Box(buildings));
    cmd->Set("total_hitpoints", 21 * scale);
    return New<Results>(cmd, Results::Loot{5, 5, 5});
}

TEST(IntermediateBattleResults, LootFollowsEveryHitAndThePercentageOnlyRuins) {
    const auto results = BattleOf(100);
    // Of 300 hit points 100 are lost, so a third of the 1000 uranium is paid, rounded to 333.
    EXPECT_EQ(results->UpdateResourcesForBuildingForDamage(2, 200), (Results::Loot{0, 333, 0}));
    EXPECT_EQ(results->damage_percent, 0);
    // The rest is paid, 1000 - 333 = 667; hit points below zero earn nothing beyond the store.
    EXPECT_EQ(results->UpdateResourcesForBuildingForDamage(2, -4), (Results::Loot{0, 667, 0}));
    // A ruin reported with full hit points again gives nothing and takes nothing back.
    EXPECT_EQ(results->UpdateResourcesForBuildingForDamage(2, 300), Results::Loot{});
    EXPECT_EQ(results->attacker_uranium, 1005);
    EXPECT_EQ(results->uranium_available, 0);

    results->UpdateResourcesForBuildingForDamage(3, 0);
    // Ruins are now 300 + 1100 of 2100 hit points, 66.67 percent, cut to 66.
    EXPECT_EQ(std::tuple(results->damage_percent, results->stars, results->shield_seconds), std::tuple(66, 1, 60));
    EXPECT_EQ(results->UpdateResourcesForBuildingForDamage(1, 0), (Results::Loot{70, 0, 0}));
    EXPECT_EQ(std::tuple(results->damage_percent, results->stars, results->shield_seconds), std::tuple(100, 5, 90));
}

TEST(IntermediateBattleResults, HugeBasesDoNotOverflow) {
    const auto results = BattleOf(10'000'000);
    results->UpdateResourcesForBuildingForDamage(3, 0);
    // 110,000,000 of 210,000,000 is 52.38 percent; 110,000,000 * 100 would not fit into 32 bits.
    EXPECT_EQ(results->damage_percent, 52);
}

} // namespace
} // namespace orvanta
