/*
 * Runs modifiers against small hand-written games and compares their errors, world changes and
 * variables with expected texts. A table of records goes through ExecuteModifier twice each, dry
 * and real, and must give the same answer both times. A second fixture sets up a finished battle
 * and checks loot, fame and the defender's changes, including what remains after a dry run or an
 * error. Since each outcome is written to the model and to the command, the tests look at both.
 */
#include "config/ConfigConstants.h"
#include "core/collections/FixedSizeQueue.h"
#include "model/rules/ModifiersCaller.h"
#include "model/rules/TestGame.h"
#include "model/world/DialogData.h"

namespace orvanta {
namespace {

// Item 1 is the configuration item of every case, so "$price" is 100 and "$BuildTime" is raised by
// buff 20001, which affects class 500. In the actions, "fail" has a check in the middle that does
// not hold, so its last update must not appear, and "move" writes to "@object_id" to show which
// objects an iteration visits.
constexpr std::string_view configs = R"({
  "items": {
    "1": {"code": 1, "class_id": 500, "price": 100, "BuildTime": 100, "classes": ["factory"], "list": ["a", "b"]},
    "2": {"code": 2, "class_id": 600, "classes": ["mine"]},
    "20001": {"code": 20001, "amp_field": "BuildTime", "affect_class": ["500"], "buff_cap": 12}},
  "units": {"1101": {"class_id": 1100, "HousingSpace": 4}},
  "quests": {"9": {"name": "ninth", "steps": [3, 5, 8]}},
  "cards": {"71": {"class_id": 70, "UpgradeTo": 72, "fragments_to_upgrade": 10}, "72": {"class_id": 70}},
  "actions": {"factory": {"2": {
    "gain": [{"modifier": "add", "class": "user", "object": "resources", "name": "uranium", "value": "@amount"}],
    "fail": [{"modifier": "update", "class": "a", "object": "b", "name": "c", "value": 1},
             {"modifier": "equals", "class": "a", "object": "b", "name": "c", "value": 2},
             {"modifier": "update", "class": "a", "object": "b", "name": "c", "value": 3}],
    "move": [{"modifier": "update", "class": "map", "object": "@object_id", "name": "x", "value": 9}]}}}})";

// The world of every case: 50 minerals, 7 uranium, a factory under 1, another one under 2, a mine under 3.
constexpr std::string_view world = R"({
  "user": {"resources": {"minerals": 50, "uranium": 7, "full": 2147483640, "debt": -7}, "upgrades": {"1100": 1101},
           "stats": {"level": 3}},
  "map": {"1": {"code": 1, "state": 2, "at": 1000, "x": 4, "q_start": 3, "q_end": 5, "q_3": 1100, "q_3counter": 1,
                "q_4": 1200, "q_4counter": 3, "out": 1100}, "2": {"code": 1, "state": 2}, "3": {"code": 2, "state": 2}},
  "buffs": {"20001": {"value": 30}}, "buffs_boosts": {"20001": {"value": 5}},
  "factory_units": {"10": {"1100": 1, "total": 4}, "9": {"1100": 2, "total": 8}, "100": {"1100": 1, "total": 4}},
  "cards": {"70": {"code": 71, "1": 10, "2": 12, "3": 11, "4": 10, "5": 30}}})";

struct Case {
    const char *record, *cmd; // the record without braces; what the command holds besides "at" and "object_id"
    // An error does not imply an empty change list: subtracting 100 from 50 minerals reports
    // insufficient_resource and still lists -50. For raised errors "exception:" stands here
    // instead of a code.
    const char* error;        // its code, "" for success
    // Values that end up as they were are not listed. Pushing 1300 on top of a queue with slots 3
    // and 4 filled puts it in slot 3, moves 1100 to 4 and 1200 to 5 with their counters, and sets
    // q_end, one past the last slot, to 6; q_3counter stays 1 and is absent.
    const char* changes;      // as the server gets them
    // A roll of 29 over the weights 10, 20, 30 passes the first sum, 10, and falls below the
    // second, 30, so v is 1. A roll of 60 reaches the total and sets no variable. The month has 31
    // days because time 1000 lies in January 1970.
    const char* variables;    // that the command then holds, besides those it had
};

// Sums and products on the world stop at the 32-bit limits: 2147483640 + 9 gives 2147483647.
// Dividing -7 by 2 rounds down to -4. 1 of 3 is 34 percent, rounded up unless "_floor" is asked
// for, while 15 percent of 999, or 149.85, is cut to 149. Pushing 1200 onto a queue that ends in
// 1200 raises its counter from 3 to 4 and adds no slot.
const Case cases[] = {
    // Arithmetic on the world
    {R"("modifier": "add", "class": "user", "object": "resources", "name": "minerals", "value": 5)", "", "",
     "user/resources/minerals=55", ""},
    {R"("modifier": "add", "class": "user", "object": "resources", "name": "full", "value": 9)", "", "",
     "user/resources/full=2147483647", ""},
    {R"("modifier": "subtract", "class": "user", "object": "resources", "name": "minerals", "value": "$price")", "",
     "insufficient_resource", "user/resources/minerals=-50", ""},
    {R"("modifier": "subtract", "class": "user", "object": "resources", "name": "minerals", "value": 50)", "", "",
     "user/resources/minerals=0", ""},
    {R"("modifier": "subtract_length", "class": "user", "object": "resources", "name": "uranium", "value": "$list")",
     "", "", "user/resources/uranium=5", ""},
    {R"("modifier": "multiply", "class": "user", "object": "resources", "name": "full", "value": -7)", "", "",
     "user/resources/full=-2147483648", ""},
    {R"("modifier": "divide", "class": "user", "object": "resources", "name": "debt", "value": 2)", "", "",
     "user/resources/debt=-4", ""},
    {R"("modifier": "divide", "class": "user", "object": "resources", "name": "debt", "value": 0)", "",
     "exception:", "", ""},
    {R"("modifier": "min", "class": "user", "object": "resources", "name": "minerals", "value": 60)", "", "", "", ""},
    {R"("modifier": "max", "class": "user", "object": "resources", "name": "minerals", "value": 60)", "", "",
     "user/resources/minerals=60", ""},

    // Variables
    {R"("modifier": "add_param", "value1": "@missing", "value2": "$BuildTime", "name": "v")", "", "", "",
     R"("v":117)"}, // 12 % of the buff within its cap, and the boost's 5 %
    {R"("modifier": "multiply_param", "value1": "#x", "value2": 3, "name": "v")", "", "", "", R"("v":12)"},
    {R"("modifier": "divide_param", "value1": -5, "value2": 2, "name": "v", "round": 1)", "", "", "", R"("v":-3)"},
    {R"("modifier": "divide_param", "value1": 5, "value2": 2, "name": "v")", "", "", "", R"("v":2)"},
    {R"("modifier": "percent_of_total", "value": 1, "total": 3, "name": "v")", "", "", "", R"("v":34)"},
    {R"("modifier": "percent_of_total", "value": 1, "total": 3, "name": "v", "round": "_floor")", "", "", "",
     R"("v":33)"},
    {R"("modifier": "get_percent", "value": 999, "percent": 15, "name": "v")", "", "", "", R"("v":149)"},
    {R"("modifier": "sqrt_param", "value": 80, "name": "v")", "", "", "", R"("v":8)"},
    {R"("modifier": "get_index_by_roll", "array": "@weights", "roll_value": 29, "name": "v")",
     R"("weights": [10, 20, 30])", "", "", R"("v":1)"},
    {R"("modifier": "get_index_by_roll", "array": "@weights", "roll_value": 60, "name": "v")",
     R"("weights": [10, 20, 30])", "", "", ""},
    {R"("modifier": "array_value", "array": "$list", "index": 2, "name": "v")", "", "bad action", "", ""},
    {R"("modifier": "array_value", "array": "$list", "index": 1, "name": "v")", "", "", "", R"("v":"b")"},
    {R"("modifier": "set_if_in_range", "check_value": 5, "min": 1, "max": 5, "value": "abc", "name": "v")", "", "", "",
     R"("v":"abc")"},
    {R"("modifier": "get_days_in_month")", "", "", "", R"("_days_in_month":31)"},

    // Conditions
    {R"("if": "@off", "modifier": "no such name", "value": "$list")", R"("off": 0)", "", "", ""},
    {R"("modifier": "no such name")", "", "exception:", "", ""},
    {R"("modifier": "update", "class": "a", "object": "b", "name": "c", "value": 1, "skip_on_client": true)", "", "",
     "", ""},
    {R"("modifier": "above", "class": "user", "object": "resources", "name": "uranium", "value": 7)", "",
     "should be above, but it's less or equal", "", ""},
    {R"("modifier": "above_equal", "class": "user", "object": "resources", "name": "uranium", "value": 7)", "", "", "",
     ""},
    {R"("modifier": "check_param", "expected": 3, "actual": "@n", "operator": "_less", "error_message": "too few")",
     R"("n": 3)", "too few", "", ""},
    {R"("modifier": "check_param_for_variable", "expected": 3, "actual": 3, "operator": "_less", "name": "v")", "", "",
     "", R"("v":true)"}, // the other way round
    {R"("modifier": "check_param_include", "expected": "$list", "actual": "b", "search_result": "v")", "", "", "",
     R"("v":0)"},
    {R"("modifier": "check_param_include", "expected": "$list", "actual": "c", "error_message": "none of them")", "",
     "none of them", "", ""},

    // Objects, records, lists
    {R"("modifier": "add_object", "id": 4, "code": 1, "state": 2, "x": 5, "y": 0)", "", "",
     "map/4/code=1,map/4/state=2,map/4/x=5", ""},
    {R"("modifier": "add_object", "id": 2, "code": 1, "state": 2, "x": 5, "y": 0)", "", "map_id_already_exists", "",
     ""},
    {R"("modifier": "remove_object", "id": 3)", "", "", "map/3/code=0,map/3/state=0", ""},
    {R"("modifier": "read_model", "p1": "map", "p2": "@object_id", "p3": "x", "name": "v")", "", "", "", R"("v":4)"},
    {R"("modifier": "read_config", "p1": "quests", "p2": 9, "p3": "steps", "p4": 1, "name": "v")", "", "", "",
     R"("v":5)"},
    {R"("modifier": "read_config", "p1": "quests", "p2": 9, "p3": "steps", "p4": 3, "name": "v")", "", "nodata", "",
     ""},
    {R"("modifier": "execute_action", "section": "actions", "class": "factory", "state": "#state", "name": "gain")",
     R"("amount": 3)", "", "user/resources/uranium=10", ""},
    {R"("modifier": "execute_action", "section": "actions", "class": "factory", "state": 2, "name": "fail")", "",
     "should be equal, but it's not", "a/b/c=1", ""}, // a nested list stops at its first error
    {R"("modifier": "iterate_map_objects", "class_id_filter": 500, "section": "actions", "class": "factory", "state": 2, "name": "move")",
     "", "", "map/1/x=9,map/2/x=9", R"("map_section":"map")"},
    {R"("modifier": "on_finish", "new_state": 3)", "", "", "map/1/at=0,map/1/state=3", ""},
    {R"("modifier": "on_finish", "new_state": 3)", R"("at": 990)", "too_early_to_finish", "", ""},

    // Queues and factories
    {R"("modifier": "push", "queue": "q", "class": "map", "object": 1, "value": 1200, "on_top": 0)", "", "",
     "map/1/q_4counter=4", ""},
    {R"("modifier": "push", "queue": "q", "class": "map", "object": 1, "value": 1300, "on_top": 1300)", "", "",
     "map/1/q_3=1300,map/1/q_4=1100,map/1/q_4counter=1,map/1/q_5=1200,map/1/q_5counter=3,map/1/q_end=6", ""},
    {R"("modifier": "pop", "queue": "q", "class": "map", "object": 1, "name": "v")", "", "",
     "map/1/q_3=0,map/1/q_3counter=0,map/1/q_start=4", R"("v":1100)"},
    {R"("modifier": "remove_from_queue", "queue": "q", "index": 1, "out_1": "a", "out_2": "b")", "", "",
     "map/1/q_3=1200,map/1/q_3counter=3,map/1/q_4=0,map/1/q_4counter=0,map/1/q_end=4",
     R"("unit_type":0,"a":0,"b":1101)"},
    {R"("modifier": "remove_from_queue", "queue": "q", "index": 9, "out_1": "a", "out_2": "b")", "", "incorrect index",
     "", R"("unit_type":0,"a":0)"},
    {R"("modifier": "reinforce_factory_units", "unit_class": 1100, "unit_count": 2)", "", "",
     "factory_units/10/1100=0,factory_units/10/total=0,factory_units/100/1100=0,factory_units/100/total=0,"
     "reinforce/10/1100=1,reinforce/100/1100=1,user/stats/units_spent_count=2", // in the order of their texts
     R"("housing_space":4)"},

    // Cards
    {R"("modifier": "upgrade_card")", R"("card_class_id": 70)", "",
     "cards/70/1=0,cards/70/2=2,cards/70/3=1,cards/70/4=0,cards/70/5=20,cards/70/code=72", ""},
};

class ModifierTable : public testing::Test {
protected:
    // Plays one case on a freshly loaded world. DryMode is set after the loading and cleared at
    // the end, so that the next case again loads its world outside a dry run.
    void Check(const Case& test, bool dry) {
        SCOPED_TRACE(std::string(test.record) + (dry ? " (dry)" : " (real)"));
        game.LoadWorld(world);
        const std::string before = game.World();
        game.model.DryMode = dry;
        const std::string own = *test.cmd ? "," + std::string(test.cmd) : "";
        // The case's own variables follow the standard ones. A case that repeats "at" with 990
        // counts on the later entry winning, since with 1000 the same record succeeds.
        const Value cmd = Json::Read(R"({"at": 1000, "object_id": 1)" + own + "}");
        // The modifier writes into cmd itself, so a deep copy is needed to tell afterwards which
        // variables are new.
        const Value given = cmd.DeepCopy();
        const Value record = Json::Read("{" + std::string(test.record) + "}");
        const Ref<Dictionary> error = game.modifiers.ExecuteModifier(record.AsDictionary(), *cmd.AsDictionary(),
                                                                     game.queries.GetConfigItemByCode(1));
        EXPECT_EQ(ErrorOf(error), test.error);
        EXPECT_EQ(game.model.GetChangesForServer(), test.changes);
        EXPECT_EQ(NewVariables(*cmd.AsDictionary(), *given.AsDictionary()), "{" + std::string(test.variables) + "}");
        // The changes are listed even in a dry run, but the world's text must be the one from
        // before.
        if (dry) EXPECT_EQ(game.World(), before);
        game.model.Commit(true, false);
        game.model.DryMode = false;
    }

    // Raised errors shrink to their key, so the table does not depend on the wording of messages.
    static std::string ErrorOf(const Ref<Dictionary>& error) {
        if (!error) return {};
        return error->Contains("exception:") ? "exception:" : (*error)["code"].ToText();
    }
    // Picks the variables whose names were not there before; a new value under an old name is not
    // reported.
    static std::string NewVariables(const Dictionary& after, const Dictionary& before) {
        const auto found = New<Dictionary>();
        for (const auto& [name, value] : after) {
            if (!before.Contains(name)) found->Set(name, value);
        }
        return Json::Write(found);
    }

    // One game serves the whole table, which is why Check reloads the world for each case.
    TestGame game{configs};
};

TEST_F(ModifierTable, DryAndRealRunsAgree) {
    for (const Case& test : cases) {
        Check(test, true);
        Check(test, false);
    }
}

// The real run empties the section named by "reset_0", so "cmd_1move" goes; "cmd_1" and its value
// "build" join into the key "cmd_1build", and "param_speed" loses its prefix.
TEST_F(ModifierTable, OnlyRealRunsAllowActions) {
    const Value record =
        Json::Read(R"({"modifier": "allow_action", "reset_0": "allowed_action", "cmd_1": "build", "param_speed": 3})");
    const auto cmd = New<Dictionary>();
    game.LoadWorld(R"({"user": {"allowed_action": {"cmd_1move": 1}}})");
    // The dry run has to come first, because the real one replaces the world that the dry one must
    // leave alone.
    for (const bool dry : {true, false}) {
        game.model.DryMode = dry;
        EXPECT_EQ(game.modifiers.ExecuteModifier(record.AsDictionary(), *cmd, nullptr), nullptr);
        EXPECT_EQ(game.World(), dry ? R"({"user":{"allowed_action":{"cmd_1move":1}}})"
                                    : R"({"user":{"allowed_action":{"cmd_1build":1,"speed":3}}})");
    }
    EXPECT_TRUE(game.processor._raiseFilterEvent);
}

// A center with 1000 of each resource in its hold, two storages for minerals, a tower, a wall and a bomb. The attacker
// destroys all but the center, of which he takes 40 %.
class BattleResultTable : public testing::Test {
protected:
    // The attacker holds 100 minerals with a limit of 1000, so he can keep at most 900 of his
    // loot; for uranium there is room enough.
    BattleResultTable() {
        game.LoadWorld(R"({"user": {"resources": {"minerals": 100}, "limits": {"minerals": 1000, "uranium": 10000},
                                    "stats": {"fame": 50}}, "map": {}})");
        game.model.opponent = Json::Read(R"({
            "user": {"upgrades": {"40100": 40103}, "resources": {"minerals": 10000, "uranium": 2000, "gold_ore": 500},
                     "limits": {"minerals": 20000, "uranium": 10000, "gold_ore": 1000}, "stats": {"fame": 100},
                     "buildings": {"43000": 1}},
            "map": {"1": {"code": 40103, "state": 2}, "2": {"code": 41001, "state": 2}, "3": {"code": 41002, "state": 2},
                    "4": {"code": 42001, "state": 2}, "5": {"code": 43001, "state": 2}, "6": {"code": 44001, "state": 2}}})")
                                  .AsDictionary();
        // One star selects the entries that end in 1: the attacker's fame goes from 50 to 62, the
        // defender's from 100 to 91.
        game.model.battle_trophies.emplace();
        game.model.battle_trophies->Set("win_1", 12);
        game.model.battle_trophies->Set("win_opponent_lose_1", 9);
        game.state.AppState = AppState::Battle;
    }

    // The damage equals the hitpoints of each building except the center, which takes 400 of 1000.
    // The command stays in the fixture for Result to read.
    Ref<Dictionary> Run() {
        cmd = Json::Read(R"({"at": 1000, "battle_started_at": 900000, "gpgs_increment": false,
                             "damage_done": {"1": 400, "2": 500, "3": 500, "4": 100, "5": 1, "6": 500}})");
        const Value record = Json::Read(R"({"modifier": "apply_battle_results", "max_storages_percent": 10,
            "max_storages_absolute": 100, "max_collector_percent": 10, "deployed_units": {}})");
        return game.modifiers.ExecuteModifier(record.AsDictionary(), *cmd.AsDictionary(), nullptr);
    }
    // A blank follows each value, so the expected texts end in one.
    std::string Result(std::initializer_list<const char*> names) const {
        std::string text;
        for (const char* name : names) text += (*cmd.AsDictionary())[name].ToText() + " ";
        return text;
    }

    TestGame game{R"({"items": {
        "40103": {"class_id": 40100, "level": 3, "classes": ["upgrade", "command_center"], "Hitpoints": 1000,
                  "MaxStored": 1000, "loot_percent": 20, "max_loot": 100000, "collectors_percent": 50},
        "41001": {"class_id": 41000, "classes": ["storage"], "Resource": "minerals", "Hitpoints": 500, "MaxStored": 6000},
        "41002": {"class_id": 41000, "classes": ["storage"], "Resource": "minerals", "Hitpoints": 500, "MaxStored": 3000},
        "42001": {"class_id": 42000, "classes": ["wall"], "Hitpoints": 100},
        "43001": {"class_id": 43000, "classes": ["bomb"], "Hitpoints": 1},
        "44001": {"class_id": 44000, "classes": ["tower"], "Hitpoints": 500}}})"};
    Value cmd;
};

// Of 9000 minerals in the storages 1800 can be looted: 568 lie in one, 284 in the other, and 1000 in the center. The
// attacker takes 568 + 284 + 400, has 100 and room for 1000.
TEST_F(BattleResultTable, LootStarsAndFame) {
    // An assertion, because without success the variables read below would mean nothing.
    ASSERT_EQ(Run(), nullptr);
    EXPECT_EQ(Result({"stars", "damage_percent", "victory", "pvp", "opponent_cc_code"}), "1 60 1 1 40103 ");
    // 568 + 284 + 1000 make 1852 on offer. Taking 1252 leaves 600, but the attacker has room for
    // 900.
    EXPECT_EQ(Result({"minerals_after_splicing", "minerals_available", "minerals_earned"}), "1852 600 900 ");
    // All the uranium on offer lies in the center: 40 % of 1000 is 400, and it fits in full.
    EXPECT_EQ(Result({"uranium_after_splicing", "uranium_available", "uranium_earned"}), "1000 600 400 ");
    // The defender loses all that was taken, not just what the attacker could keep: 10000 - 1252 =
    // 8748 minerals. The bomb, object 5, is used up and leaves both the map and the building
    // count.
    EXPECT_EQ(Result({"opponent_changes"}),
              "map/1/capacity=1000,map/1/minerals=1000,map/1/uranium=1000,map/2/capacity=6000,map/2/resource_count=568,"
              "map/2/resource_type=3,map/3/capacity=3000,map/3/resource_count=284,map/3/resource_type=3,map/5/code=0,"
              "map/5/state=0,user/buildings/43000=0,user/resources/minerals=8748,user/resources/uranium=1600,"
              "user/stats/fame=91 ");
    // The attacker's own list has statistics but no resources; what he earned is found in the
    // command's variables. Destroyed buildings are counted by class, hence 2 for the two storages.
    EXPECT_EQ(game.model.GetChangesForServer(),
              "user/stats/destroyed_41000=2,user/stats/destroyed_42000=1,user/stats/destroyed_43000=1,"
              "user/stats/destroyed_44000=1,user/stats/fame=62");
}

TEST_F(BattleResultTable, DryRunComputesTheSameAndTouchesNobody) {
    // Both worlds are kept as texts, since the modifier works on the attacker's and the defender's
    // data.
    const std::string attacker = game.World(), defender = Json::Write(game.model.opponent);
    game.model.DryMode = true;
    ASSERT_EQ(Run(), nullptr);
    EXPECT_EQ(Result({"stars", "minerals_earned", "uranium_earned", "minerals_available"}), "1 900 400 600 ");
    // Even a commit must not carry the results of a dry run into either world.
    game.model.Commit(true, true);
    game.model.DryMode = false;
    EXPECT_EQ(game.World(), attacker);
    EXPECT_EQ(Json::Write(game.model.opponent), defender);
}

TEST_F(BattleResultTable, AnErrorBringsThePlayersWorldBack) {
    game.model.Set("user", "stats", "level", 4); // what the command did before
    // Without trophies the modifier has to give up with an error.
    game.model.battle_trophies.reset();
    const std::string defender = Json::Write(game.model.opponent);
    EXPECT_EQ((*Run())["code"].ToText(), "no battle trophies");
    // The model must point at the player's own world again, or later modifiers would write to the
    // wrong one.
    EXPECT_EQ(game.model.world, game.model.our_world);
    EXPECT_EQ(Json::Write(game.model.opponent), defender);
    // The level set before the failure is still pending, and nothing from the failed modifier has
    // joined it.
    EXPECT_EQ(game.model.GetChangesForServer(), "user/stats/level=4");
    game.model.Rollback();
    // The loaded world has no level, so after the rollback it reads as 0.
    EXPECT_EQ(game.model.Get("user", "stats", "level"), 0);
}

} // namespace
} // namespace orvanta
