/*
 * Checks the rules of a single raid on small worlds and commands written as JSON, without a game
 * or an archive: which saves it allows, when a replay counts as different, how an army is raised
 * and deployed, and what a defeat costs. Each test fills in only the members that its question
 * needs.
 */
#include "practice/battles/Raid.h"

#include "engine/base/text/Json.h"
#include "practice/battles/Landing.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

Ref<Dictionary> Tree(const std::string& members) {
    return Json::Read("{" + members + "}").AsDictionary();
}

TEST(Raid, RefusesWhatNoReplayWouldShow) {
    Raid raid;
    raid.Id = 7;
    raid.Defender.Uid = "them";
    const auto allows = [&](std::string_view key, Value value) {
        // Each call replaces or adds one key of this otherwise acceptable command, so a refusal is
        // due to that key alone.
        const auto command = Tree(R"("opponent_uid": "them", "opponent_world_id": 7, "at": 100, "fixed_collect": 90)");
        command->Set(key, std::move(value));
        return raid.Allows(*command);
    };
    EXPECT_TRUE(allows("squadwar", false));
    EXPECT_FALSE(allows("squadwar", true));
    EXPECT_FALSE(allows("opponent_world_id", 6));
    // Refused although the raid's own Mission is 0 too.
    EXPECT_FALSE(allows("mission", 0));
    // The command is of 100, so 101 lies after it, while the 90 above passes.
    EXPECT_FALSE(allows("fixed_collect", 101));
}

TEST(Raid, ABattleGoesOnFromItsLastSave) {
    Raid raid;
    const auto command = [](const std::string& units) {
        return Tree(R"("at": 1, "damage_done": {}, "deployed_units": {)" + units + "}");
    };
    // Of the two units of kind 101 the first has fallen, as its lx and ly tell, and the second has
    // not. A later save must still have both landings and the fall, and may add to them.
    raid.Command = command(R"("101": [{"at": 5, "x": 0, "y": -17, "lx": 0, "ly": -9}, {"at": 6, "x": 1, "y": -17}])");
    struct Case {
        const char *What, *Units;
        bool IsAllowed;
    };
    for (const auto& [what, units, isAllowed] : {
             Case{"the save again",
                  R"("101": [{"at": 5, "x": 0, "y": -17, "lx": 0, "ly": -9}, {"at": 6, "x": 1, "y": -17}])", true},
             Case{"one more of another kind has landed, and one more has fallen",
                  R"("201": [{"at": 9, "x": 2, "y": -17}],
                     "101": [{"at": 5, "x": 0, "lx": 0}, {"at": 6, "x": 1, "lx": 1}])",
                  true},
             Case{"nobody has fallen", R"("101": [{"at": 5, "x": 0}, {"at": 6, "x": 1}])", false},
             Case{"one has never landed", R"("101": [{"at": 5, "x": 0, "lx": 0}])", false},
             Case{"there was no battle", "", false},
         }) {
        EXPECT_EQ(raid.Allows(*command(units)), isAllowed) << what;
    }
    raid.Command = nullptr;
    EXPECT_TRUE(raid.Allows(*command(""))) << "Nothing was saved, and nobody has landed";
}

TEST(Raid, OnlyASavedBattleMayEndBeforeItsReplay) {
    Raid raid;
    raid.Command = Tree(R"("battle_log": "a;", "damage_done": {"1": 5})");
    // This replay went on after the save: its log continues the saved one, and the damage grew
    // from 5 to 6.
    const auto longer = Tree(R"("battle_log": "a;b;", "damage_done": {"1": 6})");
    EXPECT_EQ(raid.FirstDifference(*raid.Command), "");
    EXPECT_TRUE(raid.FirstDifference(*longer).starts_with("battle_log"));
    raid.IsCutShort = true;
    EXPECT_EQ(raid.FirstDifference(*longer), "");
    // Even a battle cut short must reach in its replay what was saved, and 4 is less than 5.
    EXPECT_NE(raid.FirstDifference(*Tree(R"("battle_log": "a;b;", "damage_done": {"1": 4})")), "");
}

TEST(Raid, WhoHasNoHeroAttacksWithHisArmyAlone) {
    Raid raid;
    raid.Attacker.World = Tree(R"("army": {}, "user": {"resources": {"energy": 5}})");
    EXPECT_FALSE(raid.Attacker.HasArmy());
    raid.Attacker.World->Set("army", Tree(R"("101": {"count": 2})"));
    EXPECT_TRUE(raid.Attacker.HasArmy());
    raid.PlanAttack(/*battleTime=*/180000, Landing::Any(1));
    EXPECT_EQ(FindPath(raid.Command.get(), {"deployed_units", "101"})->AsList()->Count(), 2);
}

TEST(Raid, WhoeverHasNoArmyHiresMarines) {
    Raid raid;
    // The world has no army section at all, so Recruit has to create it.
    raid.Attacker.World = Tree(R"("user": {})");
    raid.Recruit(3);
    EXPECT_EQ(Json::Write((*raid.Attacker.World)["army"]), R"({"101":{"count":3}})");
}

TEST(Raid, OnlyWhoStillLearnsLosesWithoutLosingFame) {
    Raid raid;
    raid.Defender.World = Tree(R"("user": {"stats": {"fame": 60}})");
    const std::string user = R"("user": {"stats": {"fame": 100}})",
                      lesson = R"("client_values": {"tutorial": {"lesson": 4}})",
                      graduate = R"("user": {"stats": {"fame": 100}, "tutor": {"completed": 1}})";
    // Only the first attacker has a lesson and no completed tutor, so his stake is 0. The other
    // two stand to lose 18, with the same fame of 100 against 60.
    const std::pair<std::string, int32_t> attackers[] = {
        {user + ", " + lesson, 0}, {graduate + ", " + lesson, 18}, {user, 18}}; // The computer has no lessons.
    for (const auto& [world, stake] : attackers) {
        raid.Attacker.World = Tree(world);
        EXPECT_EQ((*raid.Trophies())["on_lose_attacker_lose"].ToInt(), stake) << world;
    }
}

} // namespace
} // namespace orvanta
