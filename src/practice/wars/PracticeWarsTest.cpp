#include "practice/wars/PracticeWars.h"

#include "config/ConfigConstants.h"
#include "core/settings/StartSettings.h"
#include "practice/PracticeGame.h"
#include "practice/PracticePlayer.h"
#include "practice/TestPracticeRules.h"
#include "practice/squads/PracticeSquads.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

class PracticeWarsTest : public TestPracticeRules {
protected:
    PracticeWarsTest() {
        // The key belongs to the server's own files.
        StartSettings::Set("protocol_key", std::string(64, '7'));
        StartSettings::Set("protocol_iv", std::string(32, '1'));
        ConfigConstants::InitConstants();
        practice.emplace("", Application::DataFolder(), Application::StreamingFolder(), "outpost");
    }
    void Pass(int32_t hours) { practice->State().Clock.Skipped += hours * 3600 + 1; }
    bool Fights(const std::string& player, int32_t squad) { return practice->Wars().Now(squad)->Find(player); }

    std::optional<PracticeGame> practice;
};

TEST_F(PracticeWarsTest, TheFirstBeginsWithAPlayersFirstSquadAndHeFightsInIt) {
    constexpr int32_t firstLight = 1;
    PracticeSquads& squads = practice->Squads();
    const std::string early = practice->PlayerOf("early")->Name, late = practice->PlayerOf("late")->Name;
    EXPECT_EQ(practice->Wars().Present().Id, 0);
    squads.Join(*squads.Find(firstLight), early, SquadMemberRole::recruit);
    EXPECT_EQ(practice->Wars().Present().Id, 1);
    const PracticeWar* war = practice->Wars().Now(firstLight);
    ASSERT_NE(war->Enemy, 0);
    EXPECT_EQ(war->Side(firstLight).size(), war->Side(war->Enemy).size());
    EXPECT_TRUE(Fights(early, firstLight));

    Pass(4); // The fights begin.
    squads.Join(*squads.Find(firstLight), late, SquadMemberRole::recruit);
    EXPECT_FALSE(Fights(late, firstLight));
    Pass(12);
    EXPECT_TRUE(Fights(late, firstLight));
    EXPECT_TRUE(Fights(early, firstLight));
}

TEST_F(PracticeWarsTest, WhatIsFoughtWhileNobodyLooksIsFoughtAllTheSame) {
    constexpr int32_t firstLight = 1;
    PracticeSquads& squads = practice->Squads();
    squads.Join(*squads.Find(firstLight), practice->PlayerOf("pilot")->Name, SquadMemberRole::recruit);
    ASSERT_NE(practice->Wars().Now(firstLight)->Enemy, 0);
    Pass(13);
    const PracticeWar& war = *practice->Wars().Now(firstLight);
    ASSERT_GT(war.Attacks.size(), 10u);
    for (const PracticeWarAttack& attack : war.Attacks) EXPECT_NE(attack.Raid, 0);
    EXPECT_FALSE(PracticeWars::AreResultsReady(war, war.End + PracticeWars::Counting)); // The checker is still busy.
}

TEST_F(PracticeWarsTest, ANewSquadHasTimeToGrowBeforeItMeetsItsEnemy) {
    PracticeSquads& squads = practice->Squads();
    const std::string founder = practice->PlayerOf("founder")->Name, mate = practice->PlayerOf("mate")->Name;
    const int32_t squad = squads.Found(founder).Id;
    EXPECT_EQ(practice->Wars().Now(squad)->Enemy, 0); // Nobody fights alone.
    squads.Join(*squads.Find(squad), mate, SquadMemberRole::recruit);
    EXPECT_EQ(practice->Wars().Now(squad)->Enemy, 0); // More may come.
    Pass(1);
    EXPECT_NE(practice->Wars().Now(squad)->Enemy, 0);
    EXPECT_TRUE(Fights(mate, squad));
}

} // namespace
} // namespace orvanta
