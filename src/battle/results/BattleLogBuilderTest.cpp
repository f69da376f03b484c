/*
 * Pins down the exact log text, character by character, along with the rules on when entries are
 * accepted. Each test builds its own log or entry instead of using the shared instance, so no
 * state passes between them.
 */
#include "battle/results/BattleLogBuilder.h"

#include "model/rules/TestGame.h"
#include "sync/records/Badge.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

using enum UnitLogAction;

TEST(BattleLogBuilderTest, TheTextThatTheServerCompares) {
    BattleLogBuilder log;
    log.AddBattleEntry(10'000, BattleLogAction::S);
    // No end has been logged yet, so the end time falls back to the start.
    EXPECT_EQ(log.BattleEndTime(), 10'000);
    const auto unit = [&](int64_t at, BattleLogBuilder::UnitAct act) { log.AddEntryUnit(201, 0, at, act); };
    unit(11'500, {.Action = D, .Cell = {12, 40}});
    unit(11'500, {.Action = M, .Cell = {12, 40}, .Ignore = true, .KeySuffix = "p"});
    unit(11'900, {.Action = M, .Cell = {13, 40}});
    unit(12'400, {.Action = A, .AttackedId = 57});
    log.AddEntryBuilding(57, 12'600, BuildingLogAction::A, 0);
    unit(13'100, {.Action = De, .Cell = {13, 41}});
    log.AddEntryBuilding(57, 15'000, BuildingLogAction::De);
    // Times are relative to the start: 11'500 - 10'000 gives 1500. The path step has the key
    // "201i0p".
    EXPECT_EQ(log.ToString(), "201i0:1500/D/12.40;201i0p:1500/M/12.40 ign: 1;201i0:1900/M/13.40;201i0:2400/A/57;"
                              "57:2600/A/0;201i0:3100/De/13.41;57:5000/De;");
    EXPECT_EQ(log.UnitsDeployed, 1);
    // The four are the deployment, one move, the attack and the destruction; the path step is
    // filed under its own key.
    EXPECT_EQ(log.UnitsLog.Find("201i0")->size(), 4u);
}

// Without a start entry the zero point is 0, so -7 appears as given. All optional parts are set,
// which fixes their order and the two missing blanks.
TEST(BattleLogBuilderTest, EveryPartOfADeployment) {
    BattleLogBuilder log;
    log.AddEntryUnit(305, 2, -7,
                     {.Action = D,
                      .Cell = {1, 2},
                      .Hero = true,
                      .NotSent = true,
                      .Squad = true,
                      .Ignore = true,
                      .ZergCellId = 4,
                      .HeroId = 5,
                      .TargetId = 6,
                      .PerkUnitCode = 7});
    EXPECT_EQ(log.ToString(), "305i2g:-7/D/1.2 sq: 1 h: 1h_id: 5t_id: 6 ign: 1 puc: 7 zc: 4;");
}

TEST(BattleLogBuilderTest, BetweenBattlesNobodyIsHeard) {
    BattleLogBuilder log;
    log.AddEntryUnit(201, 0, 5, {.Action = D});
    log.Clear();
    EXPECT_TRUE(log.IsEmpty());
    log.AddEntryUnit(201, 0, 5, {.Action = D});
    log.AddEntryBuilding(1, 5, BuildingLogAction::De);
    log.AddEntrySquadDeploy(901, -1, 5, Sq, {1, 1}, nullptr, 100);
    log.AddEntryInvasionHelp(7, 5, {1, 1});
    EXPECT_TRUE(log.IsEmpty() && !log.SquadDeploy && log.InvasionPerksHelp.empty());
    // An empty text followed by a count of 0 makes "0": Clear undid the first deployment, and the
    // later calls, invasion help included, counted nothing.
    EXPECT_EQ(log.ToString() + std::to_string(log.UnitsDeployed), "0");

    // The start opens the log again and sets the zero point to 100, so 105 and 107 become 5 and 7
    // below.
    log.AddBattleEntry(100, BattleLogAction::S);
    // A squad call with an action other than Sq must leave the slot empty.
    log.AddEntrySquadDeploy(901, -1, 105, D, {1, 1}, nullptr, 100);
    EXPECT_FALSE(log.SquadDeploy);
    log.AddEntrySquadDeploy(901, -1, 105, Sq, {1, 1}, nullptr, 100);
    EXPECT_EQ(log.SquadDeploy->Key + ' ' + log.SquadDeploy->ToString(), "901i-1 5/Sq/100");
    log.AddEntryInvasionHelp(7, 107, {3, 4});
    EXPECT_EQ(log.InvasionPerksHelp[0]->ToString(), "7/D/3.4 CI: 1");
}

// Both 1.5 and -2.25 are exact in binary, so eight decimals show no rounding. Vectors left unset
// are still written out, as zeros.
TEST(BattleLogBuilderTest, DisruptorsWriteExactNumbers) {
    const auto entry = New<LogEntryAirDisruptor>();
    entry->TimeStamp = 3;
    entry->DisruptorID = 1;
    entry->TargetID = 2;
    entry->DisruptorPos = {1.5f, 0, -2.25f};
    entry->Destination = {4, 5};
    const std::string nowhere = "(0.00000000, 0.00000000, 0.00000000)";
    EXPECT_EQ(entry->ToString(), "3/D_ID 1/D_POS (1.50000000, 0.00000000, -2.25000000)/T_ID 2/T_POS " + nowhere +
                                     " / Dir " + nowhere + " / MV " + nowhere + " / D (4, 5) Inited: True");
}

} // namespace
} // namespace orvanta
