/*
 * Plays practice games through the wars of squads and checks who fights, when a war is settled and
 * what it pays. Each test gets a fresh game from the fixture, changes who is in a squad, and then
 * moves the game's clock on, so that the agenda carries out what has fallen due. Several tests
 * write attacks straight into a war instead of fighting them. Outcomes are read from the war's
 * state, the squad's Exp or what OnLoot reports. The hours rest on rounds of sixteen: four to
 * prepare, eight to fight and four of truce.
 */
#include "practice/wars/PracticeWars.h"

#include "config/ConfigConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/StartSettings.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/KeptJson.h"
#include "practice/PracticeAgenda.h"
#include "practice/PracticeGame.h"
#include "practice/PracticePlayer.h"
#include "practice/battles/Raid.h"
#include "practice/rules/TestPracticeRules.h"
#include "practice/squads/PracticeSquads.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

class PracticeWarsTest : public TestPracticeRules {
protected:
    // Settings and constants are put in place before the first game is built. A test that needs
    // another game calls Begin again, which leaves them as they are.
    PracticeWarsTest() {
        // The key belongs to the server's own files.
        StartSettings::Set("protocol_key", std::string(64, '7'));
        StartSettings::Set("protocol_iv", std::string(32, '1'));
        ConfigConstants::InitConstants();
        Begin();
    }
    // Replaces the game with a new one that knows nothing of the former players. Squads, wars and
    // references taken from the old game end with it and must be fetched again.
    void Begin() {
        practice.reset(); // The next one plays the same years.
        KeptJson::Delete(Application::DataFolder() + "/players.json");
        practice.emplace("", Application::DataFolder(), Application::StreamingFolder(), "outpost");
        // Its own rules are not loaded here.
        StaticDependenciesHolder::ConfigLoader = game.config;
        StaticDependenciesHolder::ConfigQueryHelpers = game.queries;
    }
    // The extra second carries the clock past a stage's boundary instead of onto it: Pass(4) ends
    // one second into the fighting. Pass(0) still moves by that second and keeps what is due.
    void Pass(int32_t hours) {
        practice->State().Clock.Skipped += hours * 3600 + 1;
        practice->Agenda().KeepDue();
    }
    // Needs a war to look in: before the first round Now returns null, so a squad must have been
    // joined or founded by a player first.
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
    // The sides were fixed before the fighting, so whoever joins now has to wait for the next
    // round.
    squads.Join(*squads.Find(firstLight), late, SquadMemberRole::recruit);
    EXPECT_FALSE(Fights(late, firstLight));
    // Eight hours of fighting and four of truce are left, which brings the game into the second
    // round.
    Pass(12);
    EXPECT_TRUE(Fights(late, firstLight));
    EXPECT_TRUE(Fights(early, firstLight));
}

TEST_F(PracticeWarsTest, WhatIsFoughtWhileNobodyLooksIsFoughtAllTheSame) {
    constexpr int32_t firstLight = 1;
    PracticeSquads& squads = practice->Squads();
    squads.Join(*squads.Find(firstLight), practice->PlayerOf("pilot")->Name, SquadMemberRole::recruit);
    ASSERT_NE(practice->Wars().Now(firstLight)->Enemy, 0);
    // Four hours to prepare and eight to fight end the war, and the thirteenth lies in the truce,
    // so Now still returns the same war.
    Pass(13);
    const PracticeWar& war = *practice->Wars().Now(firstLight);
    ASSERT_GT(war.Attacks.size(), 10u);
    for (const PracticeWarAttack& attack : war.Attacks) EXPECT_NE(attack.Raid, 0);
    EXPECT_FALSE(PracticeWars::AreResultsReady(war, war.End + PracticeWars::Counting)); // The checker is still busy.
}

// He has attacked in the first war. It is settled before the next ones take its place, however long he stays away.
TEST_F(PracticeWarsTest, EveryWarIsSettledWhetherAnybodyLooksOrNot) {
    constexpr int32_t firstLight = 1, days = 10;
    std::set<int32_t> learned;
    for (const int32_t hoursBetweenVisits : {1, 24, 24 * days}) {
        SCOPED_TRACE(hoursBetweenVisits);
        // Each rhythm of visits starts from the same beginning, otherwise the sums of Exp below
        // could not be compared.
        Begin();
        PracticeSquads& squads = practice->Squads();
        const std::string pilot = practice->PlayerOf("pilot")->Name;
        squads.Join(*squads.Find(firstLight), pilot, SquadMemberRole::recruit);
        PracticeWar& first = *practice->Wars().Now(firstLight);
        const int32_t enemy = first.EnemyOf(firstLight), before = squads.Find(firstLight)->Exp;
        // Written during the preparation, but its times lie within the fighting to come: from one
        // minute after the start until four.
        first.Attacks.push_back({pilot, first.Side(enemy)[0]->Name, first.Start + 60, first.Start + 240, 5, 100, 700});
        int32_t ended = 0, minerals = 0;
        practice->Wars().OnLoot = [&](const PracticeWar&, std::span<const PracticeWarAttack> attacks) {
            ++ended;
            for (const PracticeWarAttack& attack : attacks)
                if (attack.Attacker == pilot) minerals += attack.Minerals;
        };
        for (int32_t hour = 0; hour < 24 * days; hour += hoursBetweenVisits) Pass(hoursBetweenVisits);
        // Ten days hold 240 / 16 = 15 rounds, and one is allowed to be missing, so at least 14
        // wars must have ended.
        EXPECT_GE(ended, days * 24 / 16 - 1);
        // Exactly 700 shows that the attack was paid, and only once, although many visits
        // followed.
        EXPECT_EQ(minerals, 700);
        learned.insert(squads.Find(firstLight)->Exp - before);
    }
    // A set keeps equal numbers once, so a single entry means that the squad gained the same Exp
    // whether visited hourly, daily or once in ten days.
    EXPECT_EQ(learned.size(), 1u) << Json::Write(WriteField(learned));
}

// The connection broke before his first save, and his program tells the battle's end when he comes back.
TEST_F(PracticeWarsTest, NobodyWaitsForAMateWhoIsAway) {
    constexpr int32_t firstLight = 1;
    Raid raid;
    raid.Id = 70;
    raid.War = 1;
    raid.Attacker.Name = practice->PlayerOf("pilot")->Name;
    const std::string mate = practice->PlayerOf("mate")->Name;
    for (const std::string& name : {raid.Attacker.Name, mate})
        practice->Squads().Join(*practice->Squads().Find(firstLight), name, SquadMemberRole::recruit);
    PracticeWar& war = *practice->Wars().Now(firstLight);
    const std::string defender = war.Side(war.EnemyOf(firstLight))[0]->Name;
    war.Attacks.push_back({mate, defender, war.Start + 60, war.Start + 240, 5, 100, 700});
    // Begun in the war's last second, it may last until 360 seconds after the end, longer than
    // Counting's 300.
    war.Attacks.push_back({raid.Attacker.Name, defender, war.End - 1, war.End + PracticeWars::Counting + 60});
    // The number 70 ties this attack to the raid that is finished at the end of the test.
    war.Attacks.back().Raid = raid.Id;
    war.Attacks.back().IsOpen = true;
    std::map<std::string, int32_t> minerals;
    practice->Wars().OnLoot = [&](const PracticeWar&, std::span<const PracticeWarAttack> attacks) {
        for (const PracticeWarAttack& attack : attacks) minerals[attack.Attacker] += attack.Minerals;
    };
    // Goes to a given second, without the extra one of Pass. The seconds must rise from call to
    // call, as a smaller one would turn the clock back.
    const auto passUntil = [&](int32_t second) {
        practice->State().Clock.Skipped += second - practice->Agenda().PresentSecond();
        practice->Agenda().KeepDue();
    };
    passUntil(war.End);
    for (PracticeWarAttack& attack : war.Attacks) attack.IsReckoned = false; // The checker is done.
    passUntil(war.End + PracticeWars::Counting + 30);                        // He may still fight.
    // At 330 seconds the open battle still has 30 to go, so even the mate's finished attack is not
    // paid yet.
    EXPECT_EQ(minerals[mate], 0);
    // At 390 seconds its time is over: the mate is paid, and the absent attacker gets nothing for
    // now.
    passUntil(war.End + PracticeWars::Counting + 90);
    EXPECT_EQ(minerals[mate], 700);
    EXPECT_EQ(minerals[raid.Attacker.Name], 0);

    // A week is more than ten rounds, so the late battle belongs to a war that has long been
    // followed by others.
    Pass(24 * 7);
    const std::strong_ordering result = war.ResultOf(firstLight);
    raid.Command = rules::Record({{"stars", 5}, {"damage_percent", 100}});
    practice->Wars().Finish(raid);
    EXPECT_GT(minerals[raid.Attacker.Name], 0);
    EXPECT_EQ(minerals[mate], 700);
    EXPECT_EQ(war.ResultOf(firstLight), result); // All have been told of it.
}

TEST_F(PracticeWarsTest, AnOlderGamesWarThatWaitedIsSettled) {
    constexpr int32_t firstLight = 1;
    practice->Squads().Join(*practice->Squads().Find(firstLight), practice->PlayerOf("pilot")->Name,
                            SquadMemberRole::recruit);
    const Ref war(practice->Wars().Now(firstLight));
    // The name must match the private endName of PracticeWars. Without this appointment the war
    // passes its end unsettled, as in a game saved without one.
    practice->Agenda().Remove("war end", std::to_string(war->Squad));
    Pass(20);
    ASSERT_NE(practice->Wars().Now(firstLight), war.get()); // The next one has an end.
    EXPECT_FALSE(war->IsSettled);
    practice->Wars().Resume();
    // Resume has arranged for the end again, and one second more lets the agenda carry it out.
    Pass(0);
    EXPECT_TRUE(war->IsSettled);
}

// A former game has noted half of what a won war pays.
TEST_F(PracticeWarsTest, AnOlderGamesWarPaysAllOfItsLoot) {
    constexpr int32_t firstLight = 1;
    Raid raid;
    raid.Id = 70;
    raid.War = 1;
    raid.Attacker.Name = practice->PlayerOf("pilot")->Name;
    raid.Command = rules::Record({{"stars", 5}, {"damage_percent", 100}});
    practice->Squads().Join(*practice->Squads().Find(firstLight), raid.Attacker.Name, SquadMemberRole::recruit);
    PracticeWar& war = *practice->Wars().Now(firstLight);
    war.Attacks.push_back({raid.Attacker.Name, war.Side(war.EnemyOf(firstLight))[0]->Name, war.Start, war.Start + 180});
    war.Attacks.back().Raid = raid.Id;
    practice->Wars().Finish(raid);
    const int32_t whole = war.Attacks[0].Minerals;
    ASSERT_GT(whole, 0);
    war.Attacks[0].Minerals = whole / 2;
    // This defender is not among the war's fighters, so the noted 700 must stay as it is.
    war.Attacks.push_back({raid.Attacker.Name, "He has deleted his account", war.Start, war.Start + 180, 5, 100, 700});
    // The second time shows that Resume sets the whole amount and does not add to it.
    for (int32_t time = 0; time < 2; ++time) {
        practice->Wars().Resume();
        EXPECT_EQ(war.Attacks[0].Minerals, whole);
        EXPECT_EQ(war.Attacks[1].Minerals, 700);
    }

    // When it has been settled, the other half is still due to who ends his battle late.
    war.IsSettled = true;
    war.Attacks[0].Minerals = whole / 2;
    int32_t late = 0;
    practice->Wars().OnLoot = [&](const PracticeWar&, std::span<const PracticeWarAttack> attacks) {
        late += attacks[0].Minerals;
    };
    practice->Wars().Resume();
    practice->Wars().Finish(raid);
    // Taken as a difference because halving rounds down: of 701, 350 were noted and 351 are due.
    // Resume and Finish together may report no more than that.
    EXPECT_EQ(late, whole - whole / 2);
}

TEST_F(PracticeWarsTest, ASquadThatHasBeenLeftByAllFightsNoMore) {
    PracticeSquads& squads = practice->Squads();
    const std::string founder = practice->PlayerOf("founder")->Name;
    const int32_t squad = squads.Found(founder).Id;
    EXPECT_EQ(practice->Wars().Now(squad)->Enemy, 0);
    squads.Leave(founder);
    EXPECT_EQ(practice->Wars().StateOf(squad), SquadWarState::none);
    // An hour is longer than the ten minutes a new squad has to grow, so a meeting planned at its
    // founding would have come by now.
    Pass(1);
    EXPECT_EQ(practice->Wars().StateOf(squad), SquadWarState::none);
}

TEST_F(PracticeWarsTest, ANewSquadHasTimeToGrowBeforeItMeetsItsEnemy) {
    PracticeSquads& squads = practice->Squads();
    const std::string founder = practice->PlayerOf("founder")->Name, mate = practice->PlayerOf("mate")->Name;
    const int32_t squad = squads.Found(founder).Id;
    EXPECT_EQ(practice->Wars().Now(squad)->Enemy, 0); // Nobody fights alone.
    squads.Join(*squads.Find(squad), mate, SquadMemberRole::recruit);
    EXPECT_EQ(practice->Wars().Now(squad)->Enemy, 0); // More may come.
    // The ten minutes to grow are over, while the four hours of preparation still run.
    Pass(1);
    EXPECT_NE(practice->Wars().Now(squad)->Enemy, 0);
    EXPECT_TRUE(Fights(mate, squad));
}

} // namespace
} // namespace orvanta
