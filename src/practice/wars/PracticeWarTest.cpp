/*
 * Checks the reckoning of a war on two squads of two fighters, then two small calculations of the
 * war's screens. The first test builds one war up step by step, so its lines depend on their
 * order: each attack added and each change of Now or IsOlder holds for what follows.
 */
#include "practice/wars/PracticeWar.h"

#include "sync/records/SquadWarMember.h"
#include "tools/squadwar/SquadWarSearchingTool.h"
#include "ui/squadwar/SquadWarRows.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

TEST(PracticeWarTest, OnlyTheBestAttackOnABaseCounts) {
    PracticeWar war;
    war.Squad = 1;
    war.Enemy = 2;
    war.Fighters = {{"Ann", 1, 1000}, {"Ben", 1, 500}, {"Cid", 2, 2000}, {"Dot", 2, 400}};
    EXPECT_EQ(war.ResultOf(1), std::strong_ordering::equal);
    war.Attacks = {{"Ann", "Cid", 0, 9, 2, 60}, {"Ben", "Cid", 0, 9, 3, 75}, {"Cid", "Ann", 0, 9, 3, 70}};
    EXPECT_EQ(war.StarsOf(1), 3);
    // Ben's 75 percent of Cid's 2000 count, Ann's 60 do not, and nobody has attacked Dot.
    EXPECT_EQ(war.DamageToSquad(2), 1500);
    EXPECT_EQ(war.AttacksBy("Ann"), 1);
    EXPECT_TRUE(war.HasMet("Ben", "Cid"));
    EXPECT_FALSE(war.HasMet("Cid", "Ben"));
    // Damage decides, as the stars are even.
    EXPECT_EQ(war.ResultOf(1), std::strong_ordering::greater);
    war.IsOlder = true; // Such a war counts stars alone.
    EXPECT_EQ(war.ResultOf(1), std::strong_ordering::equal);
    // Dot's star on Ben makes it 4 stars to 3 for squad 2, so damage no longer matters.
    war.Attacks.push_back({"Dot", "Ben", 0, 9, 1, 50});
    EXPECT_EQ(war.BasesTakenBy(2), 2);
    war.IsOlder = false;
    EXPECT_EQ(war.ResultOf(1), std::strong_ordering::less);
    war.Attacks.push_back({"Ann", "Dot", 5, 20, 5, 100});
    war.Now = 19; // It is still being fought, but it is his second one.
    EXPECT_EQ(war.StarsOf(1), 3);
    EXPECT_EQ(war.BestOn("Dot"), nullptr);
    EXPECT_EQ(war.AttacksBy("Ann"), 2);
    // An attack counts from the very second it ends: 3 stars on Cid and 5 on Dot.
    war.Now = 20;
    EXPECT_EQ(war.StarsOf(1), 8);
}

TEST(PracticeWarTest, SearchGoesInPeriods) {
    // 1500 - 1000 = 500 seconds, still within the first period of 600.
    EXPECT_FLOAT_EQ(SquadWarSearchingTool::SecondsIntoPeriod(1500, 1000, 600), 500);
    EXPECT_FLOAT_EQ(SquadWarSearchingTool::SecondsIntoPeriod(1500, 1000, 0), 0);
}

TEST(PracticeWarTest, EfficiencyKnowsAttacksAndDefence) {
    SquadWarMember member;
    EXPECT_FLOAT_EQ(UISquadWarV2MemberInfoWidget::EfficiencyOf(member), 0);
    member.opponent_1_dmg_percent = 100;
    // This is too little to count.
    member.opponent_2_dmg_percent = 49;
    EXPECT_FLOAT_EQ(UISquadWarV2MemberInfoWidget::EfficiencyOf(member), 50);
    member.HealthDefence = 100;
    member.DamageDefence = 80;
    EXPECT_FLOAT_EQ(UISquadWarV2MemberInfoWidget::EfficiencyOf(member), 50); // A base that is lost adds nothing.
}

} // namespace
} // namespace orvanta
