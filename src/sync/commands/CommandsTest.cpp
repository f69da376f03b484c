/*
 * Checks the commands against a small game in memory: the parameters they write, the prices their
 * dry runs report, what gets sent and how a battle log becomes parameters. The fixture loads one
 * world over shared configs, and the rules in those configs drive the runs, so a number changed
 * there changes the expected prices and gains. The battle tests extend the fixture with the shared
 * battle log, which they empty before and after each test.
 */
#include "battle/results/BattleActionFactory.h"
#include "config/ConfigConstants.h"
#include "core/log/LogSecrets.h"
#include "core/values/Int2.h"
#include "engine/base/Error.h"
#include "features/chat/ChatMuteHelper.h"
#include "model/rules/TestGame.h"
#include "model/world/CostValueType.h"
#include "model/world/CrystalCost.h"
#include "net/messages/SystemRequest.h"
#include "platform/account/ZoIdSdkAdapterInfoDto.h"
#include "sync/commands/AsteroidActions.h"
#include "sync/commands/BattleActions.h"
#include "sync/commands/DefenceActions.h"
#include "sync/commands/DonationActions.h"
#include "sync/commands/FragmentData.h"
#include "sync/commands/InventoryActions.h"
#include "sync/commands/PassActions.h"
#include "sync/commands/PlayerActions.h"
#include "sync/commands/ProductionActions.h"
#include "sync/commands/QuestActions.h"
#include "sync/commands/RaidActions.h"
#include "sync/commands/ShopActions.h"
#include "sync/commands/SquadActions.h"
#include "sync/commands/SquadWarActions.h"
#include "sync/records/SystemResponse.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

// Rules are listed under "actions" by command name, and a rule reads a command's parameter by its
// key, as "@quest_id" does. Several entries exist for one edge each: "start_quest" accepts only
// quest 5, so quest 6 is refused, and "squad_levels" mixes a bare number with objects, of which
// level 3 has code 12.
constexpr std::string_view configs = R"({
  "items": {"40101": {"code": 40101, "classes": ["all"]}, "30401": {"code": 30401, "classes": ["all"], "Resource": "minerals"}},
  "inventory": {"7": {"action": "use_it", "cc_action": true, "p1": "item", "v1": 5, "p2": "", "p3": "who", "v3": "x"}},
  "cards": {"72": {"code": 72, "class_id": 7, "level": 2, "fragments_to_upgrade": 4}},
  "fragments": {"701": {"code": 701, "card_class_id": 7, "fragment_num": 1}},
  "quests": {"5": {"show_once": true}, "6": {"show_once": true}},
  "squad_levels": {"a": 1, "b": {"level": 2, "code": 11}, "c": {"level": 3, "code": 12}},
  "actions": {"all": {"-1": {
    "collect": [{"modifier": "add", "class": "user", "object": "resources", "name": "minerals", "value": 30},
                {"modifier": "add", "class": "user", "object": "resources", "name": "uranium", "value": 4}],
    "open_container": [{"modifier": "add", "class": "cards", "object": "7", "name": "1", "value": 2}],
    "start_quest": [{"modifier": "check_param", "expected": 5, "actual": "@quest_id", "error_message": "no"}],
    "mute_player": [{"modifier": "mute_player"}],
    "sell": [{"modifier": "add", "class": "user", "object": "resources", "name": "gold_ore", "value": 8}],
    "upgrade": [{"modifier": "add", "class": "user", "object": "resources", "name": "uranium", "value": -25}],
    "reclaim": [{"modifier": "add", "class": "user", "object": "resources", "name": "entity_sh", "value": -3}],
    "quest_progress": [{"modifier": "add", "class": "user", "object": "resources", "name": "minerals", "value": 1}],
    "set_squad_level": [{"modifier": "add", "class": "user", "object": "upgrades", "name": "squad", "value": 1}],
    "build": [{"modifier": "add", "class": "user", "object": "resources", "name": "minerals", "value": -50}]}}}})";

class CommandsTest : public testing::Test {
protected:
    // The counter is static and would otherwise carry over from one test to the next. The stocks
    // loaded here are the old values in the price tests: 9 entity_sh less the 3 of "reclaim", for
    // example. The world has no gold_ore, so "sell" adds to a value that is not there yet.
    CommandsTest() {
        ActionBase::ResetNotEnoughSpiceCounter();
        game.LoadWorld(
            R"({"user": {"resources": {"minerals": 100, "uranium": 100, "entity_sh": 9}, "other": {"last_at": 500}},
                           "cards": {"7": {"code": 72, "activated": 1, "1": 1}},
                           "map": {"3": {"code": 30401, "at": 1, "line": 1, "out": 1100, "a_start": 0, "a_end": 2,
                                         "a_0": 1200, "a_0counter": 4, "a_1": 1100, "a_1counter": 2}}})");
    }
    // Removes the keys from a copy, so the command under test keeps its parameters. The text lists
    // keys in the order they were added, which means the cases below also fix that order.
    static std::string Own(const ActionBase& command) { // without what all commands have
        const auto parameters = command.Parameters->Copy();
        for (const char* key : {"object_code", "object_id", "cmd_version", "at"}) parameters->Remove(key);
        return std::string(command.ActionName()) + " " + Json::Write(parameters);
    }
    // Turns a null cost into text, so that a missing price shows up as a failed comparison and not
    // as a crash.
    static std::string TextOf(const Ref<CostValueType>& cost) { return cost ? cost->ToString() : "none"; }

    TestGame game{configs};
};

// Fixes the exact name and parameters of each command. Many cases exist for their optional
// arguments: an absent skin is written as null, while an absent roulette code leaves no key at
// all.
TEST_F(CommandsTest, WhatTheServerReads) {
    // Level 3 is found in the configs and brings its code 12 along, while level 9 is unknown there
    // and goes out without a code. The last case takes its name from inventory item 7: p1 and v1
    // become "item", with the number 5 written as text, and p3 and v3 become "who".
    const std::pair<Ref<ActionBase>, const char*> cases[] = {
        {New<BuildAction>(30401, 9, 4, 5, 9), R"(build {"x":4,"y":5,"new_id":9})"},
        {New<BuildAction>(30401, 9, 4, 5, 9, 1, false, 2),
         R"(build {"x":4,"y":5,"factory_id":2,"check_cc_lvl":1,"new_id":9})"},
        {New<Upgrade2Action>(30401, 1, 3), R"(upgrade2 {"find_match_enable":1})"},
        {New<RouletteV2SpinAction>(5, true), R"(RouletteSpin {"RouletteCode":5,"UseAds":1})"},
        {New<ResetRouletteV2RewardsAction>(std::nullopt), "ResetRouletteRewards {}"},
        {New<SetAsteroidSkinAction>(std::nullopt), R"(SetAsteroidSkin {"skinId":null})"},
        {New<MutePlayerAction>("Ann", "hi"), R"(mute_player {"uid":null,"name":"Ann","message":"hi"})"},
        {New<GetUserProfileAction>("", ""), "get_profile {}"},
        {New<SetAddedToFavorite>(ZoIdSocial::Kongregate), R"(set_added_to_favorite {"social_id":"Kongregate"})"},
        {New<ApplyBaseEditAction>(ObjCoords{{7, {{"x", 1}, {"y", 2}}}}, 50),
         R"(apply_base_edit {"obj_coords":{"7":{"x":1,"y":2}},"edit_started_at":50,"changes":"ignore"})"},
        {New<SquadAcceptInviteAction>(1, 2, 3, std::vector<std::string>{"b", "a"}),
         R"(squad_accept_invite {"uids":["b","a"]})"},
        {New<SendMessageToSquadAction>(1, 2, 3, ""), "send_message_to_squad {}"},
        {New<SetSquadLevelAction>(3), R"(set_squad_level {"squad_level":3,"squad_level_code":12})"},
        {New<SetSquadLevelAction>(9), R"(set_squad_level {"squad_level":9})"},
        {New<VisitAction>("u", "n", false),
         R"(visit {"visit_uid":"u","visit_name":"n","is_bot":false,"visit_squadbase":false})"},
        {New<ScanAction>(1, RevengeT{5, 6}, 0, true),
         R"(scan {"revenge":5,"replay_day":6,"need_deduva":false,"need_deduva_count":0,"hijack_scan":true,)"
         R"("check_shield":0,"use_online_scan":false})"},
        {New<ScanAction>(1, std::nullopt, 1, false),
         R"(scan {"pvp":1,"last_opponents_ids":[],"need_deduva":false,"need_deduva_count":0,)"
         R"("check_shield":1,"use_online_scan":false})"},
        {New<InventorySellAction>(5), R"(sell_inventory_item {"inventory_item_code":5})"},
        {InventoryActionBuilder::CreateAction(7, 1, 2, 3, nullptr),
         R"(use_it {"inventory_item_code":7,"item":"5","who":"x"})"},
    };
    for (const auto& [command, text] : cases) EXPECT_EQ(Own(*command), text);
    // The configs have no inventory item 8, so the builder returns null and callers must check for
    // it.
    EXPECT_EQ(InventoryActionBuilder::CreateAction(8, 1, 2, 3, nullptr), nullptr);
}

// The same marker word stands in each confidential argument, so one search of the log text covers
// them all. DonateCardAction stores its token under two keys, and the test fails if either of them
// is logged. A new command with a token belongs in this list.
TEST_F(CommandsTest, WhatIsConfidentialStaysOutOfLogs) {
    SocialTokensParams tokens;
    tokens.IOSToken = tokens.WebData = "confidential";
    const Ref<ActionBase> commands[] = {New<SocialTokens>(tokens), New<SetFriendsCounter>(5, "confidential"),
                                        New<JoinSquadByLinkAction>("2", "confidential"),
                                        New<DonateCardAction>(1, "ann", "bob", "confidential")};
    for (const Ref<ActionBase>& command : commands) {
        const std::string logged = LogSecrets::ToLogText(command->Parameters);
        EXPECT_EQ(logged.find("confidential"), std::string::npos) << logged;
    }
}

// The report knows the player only by name, so the record must still carry the key "uid", with
// null as its value.
TEST_F(CommandsTest, APlayerIsReportedByName) {
    ChatMuteHelper::Report("Ann", "hi");
    // Nothing is in game.sent until the queue is processed, so this has to come before the checks.
    game.processor.ProcessRequests(false);
    // ASSERT ends the test here if nothing was sent; the next line would otherwise index an empty
    // list.
    ASSERT_EQ(game.sent.size(), 1u);
    const Dictionary& record = *game.sent[0]->Actions[0];
    EXPECT_TRUE(record.Contains("uid"));
    EXPECT_TRUE(record["uid"].IsNone());
    EXPECT_EQ(record["name"], Value("Ann"));
}

// The name given is 8 characters over the limit: "a", a line break and "b", then 5 more x than
// fit. The line break becomes a space and still counts, so 3 characters of the limit are used up
// and the rest is filled with x.
TEST_F(CommandsTest, NamesOfAsteroidsFit) {
    const std::string name(ConfigConstants::asteroid_rename_max_chars + 5, 'x');
    const auto rename = New<RenameAsteroidAction>(1, 2, 3, "a\nb" + name);
    EXPECT_EQ((*rename->Parameters)["new_name"].ToText(),
              "a b" + name.substr(0, ConfigConstants::asteroid_rename_max_chars - 3));
}

TEST_F(CommandsTest, DryRunsTellPrices) {
    const auto upgrade = New<UpgradeAction>(30401, 1, 3);
    // Nothing has run yet, so there is no change to read a price from.
    EXPECT_EQ(TextOf(upgrade->UpgradeCost()), "none");
    upgrade->DryRun();
    // The rule takes 25 uranium, which is reported as a positive price.
    EXPECT_EQ(TextOf(upgrade->GetUpgradeCost()), "[CostValueType: Value=25, Type=uranium]");
    // Once both keys are in the parameters they take precedence over the dry run, whose 25 uranium
    // are still recorded.
    upgrade->AddParameter("upgradeCost", 7);
    upgrade->AddParameter("upgradeResource", "minerals");
    EXPECT_EQ(TextOf(upgrade->GetUpgradeCost()), "[CostValueType: Value=7, Type=minerals]");

    const auto sell = New<SellAction>(30401, 1, 3);
    sell->DryRun();
    // Here the change is a gain, and it is reported as a positive number too.
    EXPECT_EQ(TextOf(sell->SellCost()), "[CostValueType: Value=8, Type=gold_ore]");

    const auto reclaim = New<ReclaimAction>(30401, 1, 3);
    reclaim->DryRun();
    // Cost returns null without a crystal change, so the test must stop here before the next lines
    // dereference it.
    ASSERT_TRUE(reclaim->Cost());
    EXPECT_EQ(reclaim->Cost()->Value, 3);
    EXPECT_EQ(reclaim->Cost()->Type, CrystalType::entity_sh);

    // Neither command has been run, and their answers differ at this point: 1 for the first and 0
    // for the second.
    EXPECT_EQ(New<FinishNowAction>(1, 2, 3)->SpiceNeeded(), 1);
    EXPECT_EQ(New<FinishProductionNow>(1, 2, 3)->SpiceNeeded(), 0);
}

// The rule adds 30 minerals and then 4 uranium, so the test can tell which of two changes
// CollectValue picks.
TEST_F(CommandsTest, Collecting) {
    const auto collect = New<CollectAction>(30401, 1, 3);
    EXPECT_FALSE(collect->CollectValue()); // Nothing has run yet.
    EXPECT_EQ(collect->OutValue(), 0);
    // This runs the rules by itself, without a call to DryRun, and leaves "check_limit" in the
    // parameters. The empty text means that no error came up.
    EXPECT_EQ(collect->ExecuteCheckLimit(), "");
    // The last change counts.
    EXPECT_EQ(TextOf(collect->CollectValue()), "[CostValueType: Value=4, Type=uranium]");
    EXPECT_EQ((*collect->Parameters)["check_limit"], Value(1));
    // The rule adds 30 minerals, yet the world still has 100, so the check has touched only the
    // dry world.
    EXPECT_EQ(game.model.Get("user", "resources", "minerals"), 100);
}

// Both commands have a rule in the configs that changes minerals, and still a real run followed by
// processing the queue sends nothing. For BuildAction the last argument, true, makes the
// difference; the cases in WhatTheServerReads pass false or leave it out.
TEST_F(CommandsTest, SomeNeverLeaveTheDryWorld) {
    const Ref<ActionBase> commands[] = {New<BuildAction>(30401, 9, 4, 5, 9, 0, true), New<QuestProgress>(5)};
    for (const Ref<ActionBase>& command : commands) {
        command->RealRun();
        game.processor.ProcessRequests(false);
        EXPECT_TRUE(game.sent.empty()) << command->ActionName();
    }
}

// Object 3 has 1200 four times in slot 0 and 1100 twice in slot 1, and the 1100 under "out" counts
// as one more, which makes 3. Object 4 is not in the world and gives an empty result.
TEST_F(CommandsTest, UnitsInQueue) {
    EXPECT_EQ(OrderAction::UnitsInQueue(3), (OrderAction::UnitCounts{{1100, 3}, {1200, 4}}));
    EXPECT_TRUE(OrderAction::UnitsInQueue(4).empty());
}

// Both runs follow one update of the server time, so the second falls into the minute that the
// first has begun and leaves "status" out. The limit therefore holds across separate command
// objects.
TEST_F(CommandsTest, TheStatusIsSavedOnceAMinute) {
    game.sync.Queue.UpdateServerTime(900'000'000);
    const auto first = New<SaveStatusAction>(), second = New<SaveStatusAction>();
    first->DryRun();
    second->DryRun();
    EXPECT_TRUE(first->Parameters->Contains("status"));
    EXPECT_FALSE(second->Parameters->Contains("status"));
}

TEST_F(CommandsTest, ResourcesInPlaceOfFragments) {
    Changes changes;
    // The last two arguments are the new value and the old one. The gains are 15 - 10 = 5 and 3 -
    // 1 = 2, and as both are dark_matter they add up to one item of 7.
    changes.push_back(New<ChangeValue>("user", "resources", "dark_matter", 15, 10));
    changes.push_back(New<ChangeValue>("user", "embassy", "dark_matter", 3, 1));
    const auto item = OpenContainerAction::GetCompensationItem(changes);
    ASSERT_TRUE(item);
    EXPECT_EQ(TextOf(item->Compensation), "[CostValueType: Value=7, Type=dark_matter]");
    // This change gains nothing.
    changes[0]->Value = 8;
    // The new value 8 is now below the old 10, and no item results although the second change
    // still gains 2.
    EXPECT_FALSE(OpenContainerAction::GetCompensationItem(changes));

    FragmentData minerals, fragment;
    minerals.Compensation = New<CostValueType>(1, ResourceType::minerals);
    fragment.Count = 1;
    // The items go in exactly the wrong way round: the expected order is minerals, dark_matter and
    // then the fragment, so a sort that did nothing would fail.
    std::vector items{fragment, *item, minerals};
    FragmentData::Sort(items);
    EXPECT_EQ(TextOf(items[0].Compensation), "[CostValueType: Value=1, Type=minerals]");
    EXPECT_EQ(items[2].Count, 1);
}

// The card has 1 fragment in the world and the rule adds 2, which makes a total of 3. With 4
// needed for an upgrade the progress is 3 / 4 = 0.75, which a float holds exactly, so comparing
// with == is sound.
TEST_F(CommandsTest, FragmentsReceivedCountOnce) {
    const auto open = New<OpenContainerAction>(1, false);
    EXPECT_TRUE(OpenContainerAction::GetFragmentsReceived(*open).empty());
    // A failed ASSERT leaves only this lambda and not the test, and it needs a function that
    // returns void.
    const auto expectFragments = [&open] {
        const std::vector<FragmentData> received = OpenContainerAction::GetFragmentsReceived(*open);
        ASSERT_EQ(received.size(), 1u);
        EXPECT_EQ(received[0].FragmentCode, 701);
        EXPECT_EQ(received[0].Level, 2);
        EXPECT_EQ(received[0].Count, 2);
        EXPECT_EQ(received[0].FragmentsTotalCount, 3);
        EXPECT_EQ(received[0].Progress, 0.75f);
    };
    open->DryRun();
    expectFragments();
    // After the real run the world itself may hold the new fragments. Adding the gain of 2 to the
    // total again would give 5, so the same expectations are checked a second time.
    open->RealRun();
    game.processor.ProcessRequests(false);
    expectFragments();
}

// The mark "rec_5" must outlast a dry run and go only when the quest really starts. The rule
// refuses quest 6, so its mark has to stay even though the command was executed.
TEST_F(CommandsTest, AStartedQuestMayShowAgain) {
    for (const char* key : {"rec_5", "rec_6"}) game.prefs.SetInt(key, 1);
    const auto start = New<StartQuestAction>(5, 0), refused = New<StartQuestAction>(6, 0);
    start->DryRun();
    EXPECT_TRUE(game.prefs.HasKey("rec_5"));
    start->ExecuteImmediate();
    refused->ExecuteImmediate();
    EXPECT_FALSE(game.prefs.HasKey("rec_5"));
    EXPECT_TRUE(game.prefs.HasKey("rec_6"));
}

TEST_F(CommandsTest, SquadLevelIsSetOnlyWhenItChanges) {
    // The world holds no squad level, so level 2 is a change. ExecuteAction sends it by itself;
    // the queue is not processed here.
    SetSquadLevelAction::ExecuteAction(2);
    EXPECT_EQ(game.sent.size(), 1u);
}

class BattleActionsTest : public CommandsTest {
protected:
    // The log is a reference to the one shared builder, so this assignment empties that builder
    // and does not rebind the reference. The member is already bound when the constructor body
    // runs.
    BattleActionsTest() { log = {}; }
    // Tests that run later in the same process would otherwise find these entries.
    ~BattleActionsTest() override { log = {}; }

    // Appends an entry to the list of one unit, which is created at its first entry. The order of
    // calls is thus the order within the unit's log.
    void Log(const std::string& key, UnitLogAction action, int64_t at, int32_t x, int32_t y, bool ignore = false) {
        const auto entry = New<LogEntryUnitMoveDeploy>();
        entry->Action = action;
        entry->TimeStamp = at;
        entry->X = x;
        entry->Y = y;
        entry->Ignore = ignore;
        if (!log.UnitsLog.Contains(key)) log.UnitsLog.Set(key, {});
        log.UnitsLog.Find(key)->push_back(entry);
    }

    BattleLogBuilder& log = BattleLogBuilder::Instance();
};

TEST_F(BattleActionsTest, DeploymentsComeFromTheLog) {
    using enum UnitLogAction;
    // The part of the key before "i" is the unit's code, by which the results are grouped.
    Log("201i0", D, 1500, 12, 40);
    Log("201i0", M, 1900, 13, 40);
    Log("201i0", De, 3100, 13, 41);
    Log("201i1", D, 1600, 1, 2, true);
    // This unit never came down.
    Log("202i2", M, 1700, 5, 5);
    // This unit is a defender.
    Log("305i2g", D, 1, 1, 1);
    int32_t count = 0;
    // Unit 201i0 lands at 12, 40 and its last entry puts it at 13, 41, which become x, y and lx,
    // ly. The first argument, 9, returns as the time of the retreat. Unit 202 has no deployment
    // entry and is left out, as is the defender.
    EXPECT_EQ(Json::Write(BattleActionBase::GetDeployedUnits(9, 0, 0, 0, count)),
              R"({"201":[{"at":1500,"x":12,"y":40,"lx":13,"ly":41},{"at":1600,"x":1,"y":2,"ignore":1}],)"
              R"("retreat":[{"at":9}]})");
    // Two units are listed, but the ignored one does not count.
    EXPECT_EQ(count, 1);

    game.LoadWorld(
        R"({"heroes": {"1": {"code": 12, "skin": 5, "heroplace_id": 3}, "2": {"code": 13, "heroplace_id": 4}},
                       "map": {"3": {"state": 1}, "4": {"state": 3}}})");
    // Unit 202 appears here although it was never deployed. The hero with code 12 is listed under
    // 1000000 + 12 with skin 5 as the value; the other hero's place is in state 3, and that hero
    // is left out.
    EXPECT_EQ(Json::Write(BattleActionBase::GetAttackInfo()), R"({"201":1,"202":1,"1000012":5})");
}

TEST_F(BattleActionsTest, ParametersAndResults) {
    BattleActionBase::Params params;
    params.ForDryMode = true;
    params.DamageDone = {{"5", 10}};
    const auto battle = New<PVPBattleAction>(params, 77, std::nullopt, 4);
    EXPECT_TRUE(battle->PVP);
    // Battles are sent with version 2, while Command uses 1 unless told otherwise.
    EXPECT_EQ((*battle->Parameters)["cmd_version"], Value(2));
    EXPECT_EQ(Json::Write((*battle->Parameters)["deployed_units"]), "{}");
    // Values that were not given must leave no key behind, not even one with null or 0.
    for (const char* missing : {"attack_info", "rubin_code", "mission", "last_top_place", "battle_log"})
        EXPECT_FALSE(battle->Parameters->Contains(missing)) << missing;
    EXPECT_EQ((*battle->Parameters)["opponent_last_top_place"], Value(4));

    battle->AddParameter("common_buff", 3);
    battle->AddParameter("crystal_type", "spirit_fr");
    EXPECT_EQ(battle->BuffLoot(), 3);
    EXPECT_EQ(battle->Crystal(), CrystalType::spirit_fr);
    // This command reads another key.
    EXPECT_EQ(New<BattleAction>(battle->Parameters)->BuffLoot(), 0);

    params.MissionCode = 8;
    // The key "mission", absent above, appears as soon as the parameters have a mission code.
    EXPECT_EQ((*New<PVEBattleAction>(params)->Parameters)["mission"], Value(8));
}

// Builds one line of names, two for each type: the battle command and then its save command. A
// null action is written as "none", so the comparison also covers the combinations that have no
// command.
TEST_F(BattleActionsTest, EachKindOfBattleHasItsCommands) {
    const BattleActionFactory factory(game.model, game.sync.Queue);
    BattleActionBase::Params params;
    params.ForDryMode = true;
    const auto nameOf = [](const Ref<BattleActionBase>& action) {
        return action ? std::string(action->ActionName()) : "none";
    };
    std::string names;
    for (const auto type :
         {EBattleType::Default, EBattleType::SquadWar, EBattleType::PVP, EBattleType::PVE, EBattleType::Bot}) {
        game.model.BattleType = type;
        names += nameOf(factory.CreateAction(params)) + ' ' + nameOf(factory.CreateSaveAction(params)) + ' ';
    }
    // The squad war gives "none" twice because SquadWarId is not set yet, and a battle against a
    // bot has no save command.
    EXPECT_EQ(names, "battle save_battle none none PVPBattle PVPSaveBattle PVEBattle PVESaveBattle BotBattle none ");

    game.model.BattleType = EBattleType::SquadWar;
    // With an id the factory does create a squad war command, and the id goes into its parameters.
    game.model.SquadWarId = 6;
    EXPECT_EQ((*factory.CreateAction(params)->Parameters)["squadwar_id"], Value(6));
    EXPECT_TRUE(factory.IsBattleAction("PVEBattle"));
    EXPECT_FALSE(factory.IsBattleAction("PVESaveBattle"));
}

// Stored parameters may hold numbers as text. "2" and "15" become 2 and 15, while the text inside
// "badge" is not a number and must pass through unchanged.
TEST_F(BattleActionsTest, StoredParametersGetTheirNumbersBack) {
    const Ref<Dictionary> stored =
        Json::Read(R"({"lost_defenders": {"7": "2"}, "deployed_units": {"201": [{"at": "15", "badge": {"d": "x"}}]}})")
            .AsDictionary();
    EXPECT_EQ(Json::Write(BattleActionBase::PrepareSerializedParamsForBattleModifier(*stored)),
              R"({"lost_defenders":{"7":2},"deployed_units":{"201":[{"at":15,"badge":{"d":"x"}}]}})");
    // A key or a value that has to be a number and is not one throws, instead of turning into 0
    // unnoticed.
    for (const char* damaged : {R"({"lost_defenders": {"x": 2}})", R"({"damage_done": {"7": "x"}})"}) {
        EXPECT_THROW(BattleActionBase::PrepareSerializedParamsForBattleModifier(*Json::Read(damaged).AsDictionary()),
                     ConversionError)
            << damaged;
    }
}

} // namespace
} // namespace orvanta
