/*
 * Checks the modifiers that hand out containers, embassy items, card upgrades and pass rewards.
 * Each test prepares the data, calls a modifier by name through Run, and compares the changes
 * listed for the server, the command's variables or the error. Run goes straight to Call, so
 * parameters are taken as written and no "$", "@" or "#" is resolved.
 */
#include "model/rules/RulesFixture.h"

namespace orvanta {
namespace {

// The expected draws were computed apart from this code, from the rules alone.
class RewardModifiers : public RulesFixture {
protected:
    // Keeps the command in the fixture, because modifiers also answer by writing variables into
    // it. Null means success; a raised error arrives as a dictionary with "exception:".
    Ref<Dictionary> Run(const std::string& name, const std::string& command, const std::string& params = "{}") {
        cmd = Tree(command);
        return modifiers.Call(name, *Tree(params), *cmd, nullptr);
    }
    Ref<Dictionary> cmd;
};

TEST_F(RewardModifiers, ContainersGiveWhatTheServerGives) {
    SetConfig(R"({"containers":{"5":{"fragments_count":100}},"cards":{
        "310":{"class_id":31,"code":310,"level":1},
        "120":{"class_id":12,"code":120,"level":1,"fame":500},
        "200":{"class_id":20,"code":200,"level":1,"months":["9"],"months_prob":["3"]},
        "201":{"class_id":20,"code":201,"level":2},
        "80":{"class_id":8,"code":80,"level":1,"months":["1"],"months_prob":["1"]}}})");
    const std::string world = R"({"user":{"stats":{"fame":100,"first_run_at":77}},"cards":{"31":{"code":310}}})";
    for (const bool dry : {false, true}) {
        SetWorld(world, dry);
        // Container 6 is not configured, which counts as success without changes.
        EXPECT_EQ(Run("open_container", R"({"container":6,"at":1000000000})"), nullptr);
        EXPECT_EQ(model.GetChangesForServer(), "");
        EXPECT_EQ(Run("open_container", R"({"container":5,"at":1000000000})"), nullptr);
        // The 100 fragments are 2 + 2 + 9 for class 20 and 87 for class 31. Class 12 asks for fame
        // 500 while the player has 100, and class 8 lists month 1 while the time 1000000000 falls
        // in September; neither is in the result.
        EXPECT_EQ(model.GetChangesForServer(), "cards/20/3=2,cards/20/4=2,cards/20/5=9,cards/20/code=200,cards/31/5=87,"
                                               "user/stats/cards_seed=1000000001");
    }
}

TEST_F(RewardModifiers, EmbassyItemsAndExtras) {
    SetConfig(R"({"embassy":{"a":{"at_least_once":true},"b":{},"c":{"at_least_once":true},"d":{}}})");
    SetWorld(R"({"embassy":{"other":{"seed":500}},"pass":{"embassy_items":{"c":1}}})");
    const std::string command =
        R"({"_items_config":"embassy","_additional_items_count":3,"_additional_different_items":2,
        "version":1,"_items_count":)";
    // The 6 closes the JSON text left open above. The expected items add up to 12, which is 6 plus
    // 2 times 3, and the seed moves from 500 to 501.
    EXPECT_EQ(Run("generate_embassy_items", command + "6}"), nullptr);
    EXPECT_EQ(model.GetChangesForServer(),
              "embassy/items/a=4,embassy/items/b=6,embassy/items/c=1,embassy/items/d=1,embassy/other/seed=501");
}

TEST_F(RewardModifiers, CardsCostFragmentsOfEveryKind) {
    SetConfig(R"({"cards":{"310":{"UpgradeTo":311,"fragments_to_upgrade":4},"311":{}}})");
    SetWorld(R"({"cards":{"31":{"code":310,"1":4,"2":5,"3":4,"4":4,"5":9}}})");
    // Each of the five kinds pays 4, so 5 leaves 1 and 9 leaves 5.
    EXPECT_EQ(Run("upgrade_card", R"({"card_class_id":31})"), nullptr);
    EXPECT_EQ(model.GetChangesForServer(),
              "cards/31/1=0,cards/31/2=1,cards/31/3=0,cards/31/4=0,cards/31/5=5,cards/31/code=311");
    EXPECT_EQ(TextOf(Run("upgrade_card", R"({"card_class_id":31})")), R"({"code":"not enough experience"})");
    // Kind 1 alone has its 4 fragments; the four absent kinds make the upgrade fail.
    SetWorld(R"({"cards":{"31":{"code":310,"1":4}}})");
    EXPECT_EQ((*Run("upgrade_card", R"({"card_class_id":31})"))["code"].ToText(), "insufficient_resource");
}

TEST_F(RewardModifiers, PassRewardsNameTheirAction) {
    struct Case {
        std::string reward, changes, cmd;
    };
    // The third binding is called expected, since the name cmd would hide the fixture's field with
    // the actual result.
    for (
        const auto& [reward, changes, expected] :
        {Case{
             "minerals", "temp/resources/adds=1",
             R"({"reward":"minerals","reward_val":30,"reward_action":"add_resource_to_limit","__resource":"minerals","__resource_val":30})"},
         Case{
             "resource_gold_ore_percent", "user/shop_inventory/_gold_ore_rew=1",
             R"({"reward":"resource_gold_ore_percent","reward_val":30,"reward_action":"inventory_fill_resource","resource":"gold_ore","inventory_item_code":"_gold_ore_rew","MaxPercent":70})"},
         Case{
             "shadow_sh", "pass/reward/crystal=1",
             R"({"reward":"shadow_sh","reward_val":30,"reward_action":"add_crystal","_crystal":"shadow_sh","_amount":30})"},
         Case{"rarity", "inventory_general/30/count=1", R"({"reward":"rarity","reward_val":30})"},
         Case{"zo_coins", "", R"({"reward":"zo_coins","reward_val":30})"}}) {
        SetWorld("{}");
        EXPECT_EQ(Run("pass_reward", R"({"reward":")" + reward + R"(","reward_val":30})"), nullptr);
        EXPECT_EQ(model.GetChangesForServer(), changes);
        EXPECT_EQ(TextOf(cmd), expected);
    }
    // With reward_val left out, the error comes back as a dictionary and does not leave the test
    // as an exception.
    EXPECT_TRUE(Run("pass_reward", R"({"reward":"gold"})")->Contains("exception:"));
}

} // namespace
} // namespace orvanta
