/*
 * Plays whole battles on two small bases and compares the results in the command, and the changes
 * of both worlds, with numbers worked out by hand. The first fixture sets up the config, the
 * attacker's world and the defender's, and its Fight sends one command through
 * apply_battle_results; the second puts its own config and worlds in their place to bring in a
 * collector, a spaceport and a hero. The tests vary the damage, the kind of run or the app state.
 * Command, model and app state are shared members, so a test sets them before the call and reads
 * them after it.
 */
#include "model/modifiers/BattleModifier.h"
#include "config/ConfigConstants.h"
#include "model/rules/RulesFixture.h"

namespace orvanta {
namespace {

// One battle worked out by hand: a center of 1000 hitpoints that holds 500 minerals, a storage, a wall, a bomb and a
// tower. 5500 minerals leave 5000 outside the center; 20 % of them can be looted, and a tenth of that lies in the
// center.
class BattleModifiers : public RulesFixture {
protected:
    // Of the 2000 hitpoints that count, 1000 are the center's, 400 the storage's and 600 the
    // tower's; the wall's 50 and the bomb's 10 are left out.
    BattleModifiers() {
        SetConfig(R"({"items":{
            "100":{"class_id":1,"classes":["command_center","upgrade"],"Hitpoints":1000,"MaxStored":500,"loot_percent":20,
                   "max_loot":10000,"collectors_percent":50,"resource_percent":10},
            "200":{"class_id":2,"classes":["storage"],"Resource":"minerals","Hitpoints":400,"MaxStored":2000},
            "300":{"class_id":3,"classes":["wall"],"Hitpoints":50},
            "400":{"class_id":4,"classes":["bomb"],"Hitpoints":10},
            "500":{"class_id":5,"classes":["tower"],"Hitpoints":600},
            "600":{"class_id":6,"classes":["ship"],"CanBuildClasses":[90]}},
            "units":{"70":{"class_id":77,"classes":["tank"],"HousingSpace":3},
                     "90":{"class_id":90,"classes":["perks"],"reuse_penalty":2,"base_energy":5}}})");
        // Without this switch the center would get no tenth of the loot. It is static and outlives
        // the fixture, so the destructor puts it back to 0.
        ConfigConstants::resources_in_cc = 1;
        // Only in this state does a battle touch the defender's resources and charge the attacker.
        state.AppState = AppState::Battle;
        // The number at the end is that of the stars. A missing key counts as 0, as it does for
        // the single star in RichBase.
        model.battle_trophies = {
            {"win_3", 20}, {"win_opponent_lose_3", 15}, {"on_lose_attacker_lose", 7}, {"on_lose_opponent_gain", 8}};
        Prepare();
    }
    ~BattleModifiers() override { ConfigConstants::resources_in_cc = 0; }

    void Prepare() {
        // The limit of 1500 leaves him room for 500 more minerals, less than he loots below.
        SetWorld(R"({"user":{"resources":{"minerals":1000,"energy":50},"limits":{"minerals":1500},"stats":{"fame":10},
            "units":{"count":20}},"army":{"70":{"count":5}},"map":{"3":{"code":600,"energy":50}}})");
        // The limit of 2500 includes the 500 of the center, which leaves 2000 for the storage.
        model.opponent =
            Tree(R"({"user":{"resources":{"minerals":5500},"limits":{"minerals":2500},"upgrades":{"40100":100},
            "buildings":{"4":2},"stats":{"fame":100}},"map":{"1":{"code":100},"2":{"code":200},"3":{"code":300},
            "4":{"code":400},"5":{"code":500,"attacks_left":9}}})");
        model.Set("user", "other", "x", 1); // an earlier change of the same command
    }

    // `more` follows the damage and so has to begin with a comma. The start is text in
    // milliseconds, `at` is in seconds: the battle begins at 100 and is settled at 200.
    Ref<Dictionary> Fight(const std::string& damage, const std::string& more = "") {
        cmd = Tree(R"({"at":200,"battle_started_at":"100000","prismatics_shots":{"5":4},"damage_done":)" + damage +
                   more + "}");
        const auto params = Tree(R"({"deployed_units":{"90":[{},{},{},{}],"70":[{"lx":1,"at":500},{"lx":2,"at":300}],
            "x":[{}]}})");
        return modifiers.Call("apply_battle_results", *params, *cmd, nullptr);
    }

    // Compares JSON text, and only for the keys in `expected`; other results in the command go
    // unnoticed.
    void ExpectResults(const std::string& expected) {
        const auto results = Tree(expected);
        for (const auto& [key, value] : *results) {
            EXPECT_EQ(Json::Write((*cmd)[key]), Json::Write(value)) << key;
        }
    }

    // The storage takes half of its 400 hitpoints and is the one object here left standing. 1600
    // of the 2000 hitpoints are gone, which makes 80 %.
    const std::string Damage = R"({"1":1000,"2":200,"3":50,"4":10,"5":600})";
    Ref<Dictionary> cmd;
};

// The center holds 500 + 100 and the storage 900, together 1500. The center loses its 600 and the
// storage half, 450, so 1050 are looted: 450 remain available, the defender falls from 5500 to
// 4450, and the attacker earns only the 500 that fit.
TEST_F(BattleModifiers, AWonBattleChangesBothWorlds) {
    EXPECT_EQ(TextOf(Fight(Damage)), "null");
    ExpectResults(R"({"stars":3,"victory":1,"damage_percent":80,"pvp":1,"minerals_after_splicing":1500,
        "minerals_available":450,"minerals_earned":500,"uranium_earned":0,"opponent_cc_code":100,"unit_limits_new_at":100,
        "opponent_changes":"map/1/capacity=500,map/1/minerals=600,map/2/capacity=2000,map/2/resource_count=900,map/2/resource_type=3,map/4/code=0,map/5/attacks_left=5,user/buildings/4=1,user/resources/minerals=4450,user/stats/fame=85"})");
    EXPECT_EQ(model.world, model.our_world);
    // Two tanks of 3 places each bring the units from 20 to 14, and the four perks cost 50 - 18 =
    // 32 energy, the sum of 5, 7, 9 and 11. There is no destroyed_2, for the storage still stands.
    EXPECT_EQ(model.GetChangesForServer(),
              "army/70/count=3,map/3/energy=18,user/other/x=1,user/resources/energy=18,user/stats/destroyed_1=1,"
              "user/stats/destroyed_3=1,user/stats/destroyed_4=1,user/stats/destroyed_5=1,user/stats/fame=30,"
              "user/units/count=14");
}

// 1500 - 2000 would be a negative room; it is cut to 0, so he earns nothing instead of losing 500.
TEST_F(BattleModifiers, WhoHoldsMoreThanHisLimitKeepsIt) {
    model.Set("user", "resources", "minerals", 2000);
    Fight(Damage);
    ExpectResults(R"({"stars":3,"minerals_earned":0})");
}

// A collector that has gathered 100 since it was emptied, a spaceport with 300 uranium, and a hero of 200 hitpoints who
// stands for his place.
class RichBase : public BattleModifiers {
protected:
    // The collect action is a plain subtraction, 200 - 100 = 100, written to `out`, and the regen
    // action writes the hero's lost hitpoints to `hurt`. That makes both easy to find among the
    // changes.
    RichBase() {
        SetConfig(R"({"items":{
            "100":{"class_id":1,"classes":["command_center"],"Hitpoints":100,"collectors_percent":50,"loot_percent":0,
                   "max_loot":0,"spaceport_loot_percent":50},
            "700":{"code":700,"class_id":7,"classes":["collector"],"Resource":"minerals","ResourcePerHour":3600,
                   "Hitpoints":100},
            "800":{"class_id":8,"classes":["spaceport_storage"],"Resource":"uranium","Hitpoints":100},
            "900":{"class_id":46400,"classes":["heroplace"],"Hitpoints":1}},
            "heroes":{"55":{"Hitpoints":200}},
            "actions":{
                "collector":{"-1":{"collect":[
                    {"modifier":"subtract_param","value1":"@at","value2":"#collected_at","name":"held"},
                    {"modifier":"update","class":"map","object":"@object_id","name":"out","value":"@held"},
                    {"modifier":"update","class":"user","object":"resources","name":"minerals","value":0}]}},
                "heroplace":{"2":{"regen":[
                    {"modifier":"update","class":"map","object":"@object_id","name":"hurt","value":"@hp_lost"}]}}}})");
        SetWorld(R"({"user":{"resources":{},"limits":{"minerals":40,"uranium":1000}}})");
        // Object 5 has no code, so it finds no config and adds no hitpoints.
        model.opponent = Tree(R"({"user":{"upgrades":{"40100":100}},"heroes":{"5":{"code":55,"heroplace_id":9}},
            "map":{"1":{"code":100},"7":{"code":700,"collected_at":100},"8":{"code":800,"current_res":300},
                   "9":{"code":900,"state":2,"hero_id":5},"5":{"attacks_left":9}}})");
    }
    // The hero's place lacks one point of his 200, so only the center and the collector fall: 200
    // of 500 hitpoints, or 40 %.
    const std::string Damage = R"({"1":100,"7":100,"8":50,"9":199})";
};

// Half of the collector's 100 can be looted and is taken whole, but only 40 fit under the limit.
// The spaceport offers 150 of its 300 and loses half of that, 75, so 225 stay. The collector keeps
// 50, at one a second, so its clock stands 50 seconds before the start at 100.
TEST_F(RichBase, LosesWhatItsCollectorsAndSpaceportsHeld) {
    EXPECT_EQ(TextOf(Fight(Damage, R"(,"defender_heroes_damage":{"5":199})")), "null");
    ExpectResults(R"({"stars":1,"damage_percent":40,"minerals_after_splicing":50,"minerals_available":0,
        "minerals_earned":40,"uranium_after_splicing":150,"uranium_available":75,"uranium_earned":75})");
    const std::string changes = (*cmd)["opponent_changes"].ToText();
    for (const char* change : {"map/7/collected_at=50,", "map/8/current_res=225,", "map/9/hurt=199"}) {
        EXPECT_NE(changes.find(change), std::string::npos) << change << " in " << changes;
    }
    EXPECT_EQ(changes.find("map/7/out"), std::string::npos) << changes; // it was collected on trial
}

// An intermediate run reports what there is to loot before the damage is taken off: 50 and 150,
// where the settled battle gives 0 and 75.
TEST_F(RichBase, IsValuedWhileTheBattleGoesOn) {
    const std::string before = Json::Write(model.opponent);
    model.DryMode = true;
    cmd = Tree(R"({"at":200,"battle_started_at":"100000","intermediate_run":true,"damage_done":)" + Damage + "}");
    const auto params = Tree(R"({"shield_time_p50":5,"shield_time_cc":6})");
    EXPECT_EQ(TextOf(modifiers.Call("apply_battle_results", *params, *cmd, nullptr)), "null");
    // The run ends its dry turn but leaves the mode itself to the caller.
    EXPECT_TRUE(model.DryMode);
    model.DryCommit(true);
    model.DryMode = false;
    ExpectResults(
        R"({"total_hitpoints":500,"minerals_available":50,"uranium_available":150,"cc_id":1,"cc_hitpoints":100,
        "shield_time_cc":6,"shield_29":0})");
    const auto* entities = (*cmd)["resources_data"].AsBoxed<BattleModifier::Entities>();
    ASSERT_NE(entities, nullptr);
    EXPECT_EQ(entities->Get(7, {}).resources_left, 50);
    EXPECT_EQ(entities->Get(8, {}).type, ResourceType::uranium);
    // The hero's 200 hitpoints count here, not the place's own 1.
    EXPECT_EQ(entities->Get(9, {}).hp_max, 200);
    EXPECT_EQ(Json::Write(model.opponent), before);
    EXPECT_EQ(model.world, model.our_world);
}

// The storage is half damaged but nothing is destroyed, so there is no star. The 450 minerals that
// this damage is worth stay with the defender; fame goes from 10 to 3 and from 100 to 108.
TEST_F(BattleModifiers, ALostBattleCostsFameAlone) {
    EXPECT_EQ(TextOf(Fight(R"({"2":200})")), "null");
    ExpectResults(R"({"stars":0,"victory":0,"check_drop":0,"minerals_earned":0})");
    const std::string changes = (*cmd)["opponent_changes"].ToText();
    EXPECT_EQ(changes.find("user/resources"), std::string::npos) << changes;
    EXPECT_NE(changes.find("user/stats/fame=108,user/stats/win_defends=1"), std::string::npos) << changes;
    EXPECT_EQ(model.Get("user", "stats", "fame"), 3);
}

// The exception is thrown during the defender's turn and comes back as a result. His world must be
// left again on this way out too, while the earlier change of the command stays until the
// rollback.
TEST_F(BattleModifiers, AnExceptionLeavesTheDefenderAlone) {
    const std::string before = Json::Write(model.opponent);
    EXPECT_TRUE(Fight(R"({"77":1})")->Contains("exception:")); // there is no such building
    EXPECT_EQ(model.world, model.our_world);
    EXPECT_EQ(model.GetChangesForServer(), "user/other/x=1");
    EXPECT_EQ(Json::Write(model.opponent), before);
    model.Rollback();
    EXPECT_EQ(model.Get("user", "other", "x"), 0);
}

// A replay works out the same results, but its turn ends without keeping changes and the attacker
// pays nothing.
TEST_F(BattleModifiers, OutsideABattleTheDefendersChangesAreNotThePlayers) {
    state.AppState = AppState::Replay;
    EXPECT_EQ(TextOf(Fight(Damage)), "null");
    ExpectResults(R"({"stars":3,"minerals_earned":500})");
    EXPECT_EQ(model.GetChangesForServer(), "user/other/x=1");
}

// The center takes 500 and the storage the 2000 that fit, hence 2500 after splicing out of a stock
// of 5500.
TEST_F(BattleModifiers, MissionsGiveAllAndTakeNothing) {
    EXPECT_EQ(TextOf(Fight(Damage, R"(,"mission":"m1")")), "null");
    // 5000 minerals outside the center, as many as the storage holds
    ExpectResults(R"({"stars":3,"pvp":0,"check_drop":0,"new_stars_pve":3,"minerals_after_splicing":2500})");
    EXPECT_EQ((*cmd)["opponent_changes"].ToText().find("user/"), std::string::npos);
    EXPECT_EQ(model.Get("user", "stats", "fame"), 10);
}

// The base is the player's own here, so its losses stand among his own changes.
TEST_F(BattleModifiers, ADefendedBaseLosesWhatItUsed) {
    SetWorld(R"({"user":{"buildings":{"4":2}},"map":{"1":{"code":100},"3":{"code":300},"4":{"code":400},
        "5":{"code":500,"attacks_left":9}}})");
    cmd = Tree(R"({"damage_done":{"1":1200,"3":50,"4":10},"prismatics_shots":{"5":4}})");
    EXPECT_EQ(modifiers.Call("defence_campaign_battle", *New<Dictionary>(), *cmd, nullptr), nullptr);
    ExpectResults(R"({"stars":2})"); // 1000 of 1600 hitpoints, and the center
    EXPECT_EQ(model.GetChangesForServer(), "map/4/code=0,map/5/attacks_left=5,user/buildings/4=1");
}

} // namespace
} // namespace orvanta
