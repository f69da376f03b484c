/*
 * Checks the model's queries and session records against small worlds written as JSON. Most tests
 * load a world or configuration, ask the model and compare numbers that can be traced by hand.
 * Several change the model halfway and ask again, so the order of statements within a test
 * matters. Helpers that read or copy worlds without a model are covered here as well.
 */
#include "config/ConfigConstants.h"
#include "core/collections/FixedSizeQueue.h"
#include "core/values/MathUtil.h"
#include "features/skins/LandSkinsHelper.h"
#include "model/rules/TestGame.h"
#include "model/world/CostValueType.h"
#include "model/world/DialogData.h"
#include "model/world/WorldHelper.h"
#include "model/world/WorldReader.h"
#include "sync/records/Attack.h"
#include "sync/records/SyncData.h"

namespace orvanta {
namespace {

class WorldQueries : public testing::Test {
protected:
    // The odd entries are deliberate inputs: step "2" is a number instead of a list, and item 5
    // has an UpgradeFrom although its level is 1.
    TestGame game{R"({
        "items": {"40103": {"level": 3, "asteroid_radius": 9}, "95401": {"Name": "white"}, "5": {"level": 1, "UpgradeFrom": 4},
                  "7": {"level": 3, "UpgradeFrom": 6}},
        "quests": {"3151": {"steps_rewards": ["1", "2", "3"], "1": ["5", "9", "7"], "2": 4, "3": ["2"]}}})"};
    LibModel& model = game.model;
};

TEST_F(WorldQueries, CodesAndLevels) {
    game.LoadWorld(R"({"user": {"upgrades": {"40100": 40103, "1200": 1205}}})");
    EXPECT_EQ(model.GetCommandCenterLevel(), 3);
    EXPECT_EQ(model.GetAsteroidScanRadius(), 9);
    // Class 1100 has no entry, so the answer is 1100 + 1.
    EXPECT_EQ(model.GetCodeFromUpgradesSectionByClass(1100, true), 1101);
    EXPECT_EQ(model.GetUnitCodeByClassFromWorld(1200, false), 1205);
    // The world still holds the command center's code; without a configuration the level is 0 all
    // the same.
    game.config.__DangerouslyResetConfigFromJson("null");
    EXPECT_EQ(model.GetCommandCenterLevel(), 0);
}

TEST_F(WorldQueries, TutorialIsOver) {
    EXPECT_FALSE(model.TutorialCompleted());
    model.world = Json::Read(R"({"user": {"tutor": {"completed": 1}}})").AsDictionary();
    EXPECT_TRUE(model.TutorialCompleted()); // the current world stands in for ours
    // An empty world of our own takes precedence over the finished tutorial in the current one.
    model.our_world = New<Dictionary>();
    EXPECT_FALSE(model.TutorialCompleted());
    model.StreamingReplay = true;
    EXPECT_TRUE(model.TutorialCompleted());
}

TEST_F(WorldQueries, SkinsOfTheShownWorld) {
    game.LoadWorld(R"({"skins": {"white": {"available": 1, "enabled": 1}, "active": {"code": 95401}}})");
    EXPECT_TRUE(model.IsWhiteDragonSkinEnabled());
    EXPECT_EQ(model.GetDragonTextureIndex(), 1);
    EXPECT_EQ(model.GetLandDataFromWorld(model.world)->Path, "white");
    // From here the flags come from visit_world, which has no skins, while our own world still has
    // them.
    game.state.AppState = AppState::Visit;
    EXPECT_FALSE(model.IsSkinAvailable(95401));
    EXPECT_FALSE(model.IsSkinEnabled(1));
}

TEST_F(WorldQueries, RewardsOfVideos) {
    // Rewards 5, 9, 7 give 9, step "2" is skipped, and the single reward 2 gives 2.
    EXPECT_EQ(model.GetVideoRewardsMaxDeduvasCount(), (std::vector<int32_t>{9, 2}));
    const std::vector<MinMax> ranges = model.GetVideoRewardsMinMaxDeduvasCount();
    ASSERT_EQ(ranges.size(), 2u);
    EXPECT_EQ(ranges[0].min, 5);
    EXPECT_EQ(ranges[0].max, 9);
}

TEST_F(WorldQueries, WarBaseShowsWhatIsBuiltAsItWas) {
    const Value map = Json::Read(R"({"1": {"code": 7, "state": 1, "at": 50}, "2": {"code": 5, "state": 1},
                                     "3": {"code": 7, "state": 2, "at": 50}, "4": {"code": 99, "state": 1}, "x": 1})");
    model.MangleSquadWarMap(map.AsDictionary());
    // Item 7 has level 3 and falls back to 6. Item 5 has level 1 and keeps its code, yet is marked
    // as finished. Object 3 is not being built, 99 is not configured and "x" is no object, so they
    // stay as they were.
    EXPECT_EQ(Json::Write(map), R"({"1":{"code":6,"state":2,"at":0},"2":{"code":5,"state":2,"at":0},)"
                                R"("3":{"code":7,"state":2,"at":50},"4":{"code":99,"state":1},"x":1})");
    game.LoadWorld(R"({"map_sw": {"3": {}, "12": {}, "x": {}}})");
    // Ids are compared as numbers: 12 beats 3, which would come last as text, and "x" counts as 0.
    EXPECT_EQ(model.GetLastSquadWarId(), 12);
}

TEST_F(WorldQueries, CellsAndCosts) {
    game.LoadWorld(R"({"ruzoz_cells": {"2": {"deployed": 5, "larva": 30}, "3": {"deployed": 5}},
                       "map": {"1": {"deploy_coords": [{"x": 12, "y": 15}], "closed_coords": [1]}},
                       "user": {"asteroid_skin": {"77": 1, "5": 2}}})");
    EXPECT_EQ(model.GetCellZergUnitBuildCost("2")->ToString(), "[CostValueType: Value=30, Type=larva]");
    // "deployed" names no resource, so this cell has no cost.
    EXPECT_EQ(model.GetCellZergUnitBuildCost("3"), nullptr);
    const std::vector<Int2> cells = WorldReader::GetMapDeployCoords(*model.world, 10);
    ASSERT_EQ(cells.size(), 1u);
    // The offset 10 is taken off both coordinates: 12 and 15 become 2 and 5.
    EXPECT_EQ(std::pair(cells[0].x, cells[0].y), std::pair(2, 5));
    EXPECT_TRUE(WorldReader::GetMapClosedCoords(*model.world, 10).empty());
    EXPECT_EQ(WorldReader::GetLandSkinId(*model.world), "77");
}

TEST_F(WorldQueries, AttackerOfADemoReplay) {
    const Ref<Dictionary> world = Json::Read(R"({"army": {"old": {"count": 1}}, "a": {}})").AsDictionary();
    const Value units = Json::Read(R"({"1101": [{}, {}, {}], "1201": [{}]})");
    const Value attacker = WorldHelper::CreateAttackerWorldForDemoReplay(world, units.AsDictionary());
    EXPECT_EQ(Json::Write(attacker), R"({"army":{"1101":{"count":3},"1201":{"count":1}},"a":{}})");
    // The source world keeps its old army, which shows that the replay works on a copy.
    EXPECT_EQ(Json::Write(world), R"({"army":{"old":{"count":1}},"a":{}})");
}

TEST_F(WorldQueries, OffersOfPremiumCurrency) {
    game.LoadConfigs(R"({"items": {"80": {"everyday_reward": 10, "subscription_amount": 300, "quest_id": 9}}})");
    game.LoadWorld(R"({"user": {"subscriptions": {"active": 80, "total_active_claimed": 4}},
                       "quests": {"9": {"status": 1}, "3201": {"status": 1}, "3301": {"status": 2}},
                       "rubin": {"code": {"val": 12}, "till": {"val": 2000000000}}})");
    EXPECT_EQ(model.ActiveSubscriptionDeduvaTotal(), 300);
    // Four days at 10 make 40, less 10 while the daily quest 9 still has status 1. With status 2
    // the full 40 count.
    EXPECT_EQ(model.ActiveSubscriptionDeduvaClaimed(), 30); // today's still waits
    model.Debug_SetToWorldDirectly("quests", "9", "status", 2);
    EXPECT_EQ(model.ActiveSubscriptionDeduvaClaimed(), 40);
    EXPECT_TRUE(model.BonusDeduvaQuestIsStarted());
    EXPECT_FALSE(model.SpecialDeduvaQuestIsStarted());
    EXPECT_TRUE(model.FirstDeduvaePurchaseBonusIsActive());
    EXPECT_EQ(model.GetActiveRubinCode(), 12);
    // An end time of 0 has passed, so the code no longer applies although it is still stored.
    model.Debug_SetToWorldDirectly("rubin", "till", "val", 0);
    EXPECT_EQ(model.GetActiveRubinCode(), 0);
}

TEST_F(WorldQueries, RecordsOfTheSession) {
    model.ReadNumberOfSavedOppenentsID();
    // The queue holds three ids when the configuration sets no number, so the fourth pushes out
    // "a".
    for (const char* id : {"a", "b", "c", "d"}) model.LastOppenentsIDs->Enqueue(id);
    EXPECT_EQ(model.LastOppenentsIDs->Peek(), "b");

    model.SetBattleTrophies(Json::Read(R"({"battle_trophies": {"win_1": "7", "win_2": 8}})").AsDictionary());
    EXPECT_EQ(model.battle_trophies->Get("win_1", 0), 7);
    EXPECT_THROW(model.SetBattleTrophies(Json::Read(R"({"battle_trophies": {"win_1": "x"}})").AsDictionary()),
                 ConversionError);
    // The failed call above left the two earlier numbers in place.
    EXPECT_EQ(model.battle_trophies->Count(), 2);
    EXPECT_THROW(model.GetOpponentClone(), InvalidOperationError);

    const auto attack = New<Attack>();
    model.SetAttacksByUs(std::vector{attack});
    EXPECT_TRUE(attack->attacks_by_us);
    EXPECT_EQ(model.AttacksByUsLoadingState, LoadingStateEnum::LOADED);
    model.ResetAttacks();
    EXPECT_EQ(model.AttacksByUsLoadingState, LoadingStateEnum::EMPTY);

    int32_t told = 0;
    model.OnlineTimeChangedEvent.Add([&](int32_t) { ++told; });
    for (int32_t time : {5, 5, 6}) model.SetOnlineTime(time);
    // The repeated 5 changes nothing and is not announced, so three calls make two events.
    EXPECT_EQ(told, 2);
}

} // namespace
} // namespace orvanta
