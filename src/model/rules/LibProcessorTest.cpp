/*
 * Checks the path of a single command, from the choice of its modifier list to the request that is
 * sent. Most tests call Exec through the fixture and compare the result, the world and the
 * request; others put actions into the queue. ProcessRequests has to be called before anything
 * shows up in game.sent. Quests are left out here, while the simple queries have a test at the
 * end.
 */
#include "model/rules/LibProcessor.h"

#include "engine/base/Error.h"
#include "model/modifiers/ModifierValues.h"
#include "model/rules/TestGame.h"
#include "model/world/DialogData.h"
#include "sync/commands/BasicAction.h"
#include "sync/queue/ActionType.h"

namespace orvanta {
namespace {

// Items 1 and 2 know commands of their own, and some of both.
constexpr std::string_view configs = R"({
  "items": {
    "1": {"code": 1, "classes": ["building", "mine"], "class_id": 1000, "level": 3, "price": 40},
    "2": {"code": 2, "classes": ["building"], "class_id": 1000, "level": 4},
    "3": {"code": 3}},
  "action_types": {"fast": ["buy"], "Server": ["sell"], "auto": ["sell"]},
  "actions": {
    "building": {
      "-1": {"sell": [{"modifier": "add", "class": "user", "object": "resources", "name": "minerals", "value": 10}],
             "nothing": [],
             "break": [{"modifier": "add", "class": "user", "object": "resources", "name": "minerals", "value": 10},
                       {"modifier": "add", "class": "user", "object": "resources", "name": "uranium", "value": null}],
             "skip_tutorial": [{"modifier": "add", "class": "a", "object": "b", "name": "c", "value": 1}]},
      "3": {"sell": [{"modifier": "add", "class": "user", "object": "resources", "name": "minerals", "value": 30}]}},
    "mine": {
      "-1": {"buy": [
        {"modifier": "above_equal", "class": "user", "object": "resources", "name": "minerals", "value": "$price"},
        {"modifier": "subtract", "class": "user", "object": "resources", "name": "minerals", "value": "$price"},
        {"modifier": "no such modifier"},
        {"modifier": "update", "class": "map", "object": "9", "name": "state", "value": 2}],
      "upgrade": [
        {"modifier": "subtract", "class": "user", "object": "resources", "name": "minerals", "value": "$price"},
        {"modifier": "update", "class": "map", "object": "9", "name": "state", "value": 2}]}}}})";

// Each test starts with 100 minerals and a fresh game. The parameters and request of the latest
// run are kept, so that a test can see what Exec made of them.
class LibProcessorTest : public testing::Test {
protected:
    LibProcessorTest() { game.LoadWorld(R"({"user": {"resources": {"minerals": 100}}})"); }

    // A real run that commits, with no action to notify. It bypasses the command queue, but its
    // request still waits for ProcessRequests.
    Value Run(int32_t code, std::string_view cmd, int32_t state = -1,
              std::initializer_list<std::pair<std::string_view, Value>> more = {}) {
        parameters = New<Dictionary>(more);
        parameters->Set("at", 5);
        request = New<SystemRequest>();
        return game.processor.Exec(game.modifiers, code, cmd, state, parameters, true, request, nullptr);
    }
    // The commit comes while DryMode is still on; switching the mode off first would make it a
    // real commit.
    Value DryRun(int32_t code, std::string_view cmd) {
        game.model.DryMode = true;
        const Value result = Run(code, cmd);
        game.model.Commit(true, true);
        game.model.DryMode = false;
        return result;
    }
    int32_t Minerals() { return game.model.Get("user", "resources", "minerals"); }

    TestGame game{configs};
    Ref<Dictionary> parameters;
    Ref<SystemRequest> request;
};

TEST_F(LibProcessorTest, TheLastClassThatKnowsTheCommandDecides) {
    struct {
        // Item 1 is building and mine, but only building knows "sell". State 2 has no list and
        // falls back to -1 with 10 minerals, while state 3 has its own with 30.
        int32_t code, state, gained;
    } const cases[] = {{1, -1, 10}, {1, 2, 10}, {1, 3, 30}, {2, 3, 30}};
    for (const auto& [code, state, gained] : cases) {
        const int32_t before = Minerals();
        // None is the success of a real run; a refusal would be a dictionary.
        EXPECT_TRUE(Run(code, "sell", state).IsNone());
        EXPECT_EQ(Minerals() - before, gained) << code << " in state " << state;
    }
}

TEST_F(LibProcessorTest, Refusals) {
    EXPECT_EQ(Json::Write(Run(777, "sell")), R"({"1":{"code":"Item is null. code = 777"}})");
    // Only mine knows "buy", and item 2 is just a building.
    EXPECT_EQ(Json::Write(Run(2, "buy")), R"({"1":{"code":"bad action"}})");
    EXPECT_TRUE(Run(3, "sell").AsDictionary()->Contains("1:")); // an item without classes
    // With no configuration even a known item is refused like an unknown one.
    game.config.__DangerouslyResetConfigFromJson("null");
    EXPECT_EQ(Json::Write(Run(1, "sell")), R"({"1":{"code":"Item is null. code = 1"}})");
}

TEST_F(LibProcessorTest, RealRunMakesARecord) {
    // The world's last number is 41, so the first command gets 42.
    game.LoadWorld(R"({"user": {"resources": {"minerals": 100}, "other": {"last_command_counter": 41}}})");
    // A leftover from before the command; the record below has no remote_config, which shows that
    // it was cleared.
    game.model.RemoteConfigReadCache.Set("old", "value");
    EXPECT_TRUE(Run(1, "upgrade", -1, {{"object_id", 9}, {"need_world", 1}}).IsNone());
    ASSERT_EQ(request->Actions.size(), 1u);
    // The price of 40 leaves 60 of 100 minerals. The parameter need_world is absent here because
    // it moved to the request.
    EXPECT_EQ(Json::Write(request->Actions[0]),
              R"({"object_id":9,"at":5,"cmd":"upgrade","object_code":1,)"
              R"("changes":"map/9/state=2,user/resources/minerals=60","_command_counter":42})");
    EXPECT_EQ(request->NeedWorld, 1);
    EXPECT_FALSE(request->ImmediateRequest);
    EXPECT_EQ(game.model.GetChangesForServer(), ""); // committed

    // It has no modifiers, but is a command all the same.
    EXPECT_TRUE(Run(1, "nothing").IsNone());
    // The number goes on from 42, so a command without modifiers uses one up as well.
    EXPECT_EQ((*request->Actions[0])["_command_counter"].AsInt(), 43);
    game.processor.ProcessRequests(false);
    // Both requests have waited since their runs; the second is the very object the fixture holds.
    EXPECT_EQ(game.sent.size(), 2u);
    EXPECT_EQ(game.sent[1], request);
}

TEST_F(LibProcessorTest, ImmediateCommands) {
    Run(1, "skip_tutorial");
    EXPECT_TRUE(request->ImmediateRequest);
    // The same command again, now with the parameter that overrides its place in the immediate
    // list.
    Run(1, "skip_tutorial", -1, {{"ignore_immediate_send", true}});
    EXPECT_FALSE(request->ImmediateRequest);
}

TEST_F(LibProcessorTest, AllModifiersRunAndErrorsKeepTheirPlace) {
    // The price is 40, so 30 minerals are too few.
    game.LoadWorld(R"({"user": {"resources": {"minerals": 30}}})");
    const std::string before = game.World();
    const Value dry = DryRun(1, "buy");
    ASSERT_NE(dry.AsDictionary(), nullptr);
    // Place 0 fails for want of minerals and place 2 because its modifier is unknown. Place 3
    // still runs after them and has no error.
    EXPECT_TRUE(dry.AsDictionary()->Contains("0") && dry.AsDictionary()->Contains("2"));
    EXPECT_FALSE(dry.AsDictionary()->Contains("3"));
    EXPECT_EQ(game.World(), before);

    const Value real = Run(1, "buy");
    // A dry run has to foretell exactly the errors of the real one.
    EXPECT_EQ(Json::Write(real), Json::Write(dry));
    EXPECT_EQ(game.World(), before); // rolled back
    game.processor.ProcessRequests(false);
    // A refused command leaves no request behind.
    EXPECT_TRUE(game.sent.empty());
}

// The first modifier of "break" adds 10 minerals before the second fails on its null value, so
// there is something to undo.
TEST_F(LibProcessorTest, HalfACommandDoesNotStay) {
    const std::string before = game.World();
    const auto breaking = New<BasicAction>(1, 7, -1, nullptr, "break");
    EXPECT_NE(breaking->DryRun(), "");
    // The code comes from the catch in ApplyModifiers, which turns the exception into an ordinary
    // refusal.
    EXPECT_EQ(ActionBase::ErrorCode(breaking->GetFirstError().get()), "bad action");
    EXPECT_FALSE(Run(1, "break").IsNone());
    EXPECT_EQ(game.World(), before);
    Run(1, "upgrade"); // It must not take the rest along.
    // 100 less 40 is 60. Had the 10 minerals of a broken command stayed, this would be at least
    // 70.
    EXPECT_EQ((*request->Actions[0])["changes"].ToText(), "map/9/state=2,user/resources/minerals=60");
    game.processor.ProcessRequests(false);
    // Only "upgrade" was sent, as neither attempt at "break" queued a request.
    EXPECT_EQ(game.sent.size(), 1u);
}

TEST_F(LibProcessorTest, WhatFollowsACommandCanNotUndoIt) {
    // Listeners are called after the commit, and FollowUp guards that step, so the command still
    // succeeds and is sent.
    game.processor.DialogRequested.Add([] { throw InvalidOperationError("no screen"); });
    EXPECT_TRUE(Run(1, "sell").IsNone());
    EXPECT_EQ(Minerals(), 110);
    game.processor.ProcessRequests(false);
    EXPECT_EQ(game.sent.size(), 1u);
}

TEST_F(LibProcessorTest, DryRunLeavesNoTrace) {
    const std::string before = game.World();
    EXPECT_EQ(Json::Write(DryRun(1, "upgrade")), "{}");
    EXPECT_EQ(game.World(), before);
    // The request is filled only in a real run.
    EXPECT_TRUE(request->Actions.empty());
    Run(1, "upgrade");
    // Number 1 is still free, so the dry run has not used it up.
    EXPECT_EQ((*request->Actions[0])["_command_counter"].AsInt(), 1);
}

TEST_F(LibProcessorTest, SendTypes) {
    EXPECT_EQ(game.processor.GetActionType("buy"), ActionType::fast);
    // The text "Server" is no type.
    EXPECT_EQ(game.processor.GetActionType("sell"), ActionType::auto_);
    // Listed under no type, so it gets the default.
    EXPECT_EQ(game.processor.GetActionType("upgrade"), ActionType::user);
}

TEST_F(LibProcessorTest, CommandsRunInQueueOrder) {
    const auto sell = [](int32_t code) { return New<BasicAction>(code, 7, -1, nullptr, "sell"); };
    game.processor.EnqueueAction(sell(1));
    // Queued second but put on top, so item 2 is sold before item 1.
    game.processor.EnqueueToTop(sell(2));
    // ProcessRequests returns at once without a configuration and leaves both commands in the
    // queue.
    game.config.__DangerouslyResetConfigFromJson("null");
    game.processor.ProcessRequests(true);
    EXPECT_TRUE(game.sent.empty()); // they wait for the configuration
    game.LoadConfigs(configs);
    game.processor.ProcessRequests(true);
    ASSERT_EQ(game.sent.size(), 2u);
    EXPECT_EQ((*game.sent[0]->Actions[0])["object_code"].AsInt(), 2);
    EXPECT_EQ((*game.sent[1]->Actions[0])["object_code"].AsInt(), 1);
    // Nothing is sent twice: the earlier call emptied both queues.
    game.processor.ProcessRequests(true);
    EXPECT_EQ(game.sent.size(), 2u);
}

TEST_F(LibProcessorTest, ARequestThatFailsTakesNoneWithIt) {
    for (int32_t code : {1, 2}) game.processor.EnqueueAction(New<BasicAction>(code, 7, -1, nullptr, "sell"));
    // Stands in for the real sender, which is kept and put back for the second attempt.
    const auto send = std::exchange(game.processor.SendRequest,
                                    [](Ref<SystemRequest>, ActionType) { throw InvalidOperationError("no queue"); });
    // The error reaches the caller. By then the request of item 1 is off the queue and lost, while
    // that of item 2 still waits.
    EXPECT_THROW(game.processor.ProcessRequests(true), InvalidOperationError);
    game.processor.SendRequest = send;
    game.processor.ProcessRequests(true);
    ASSERT_EQ(game.sent.size(), 1u);
    EXPECT_EQ((*game.sent[0]->Actions[0])["object_code"].AsInt(), 2);
}

TEST_F(LibProcessorTest, OldTutorialMessagesAreNoDialogs) {
    int32_t requested = 0;
    game.processor.DialogRequested.Add([&requested] { ++requested; });
    // The id 1204 is among the old tutorials, whose messages are dropped.
    game.processor.AddMessage(New<Dictionary>(std::initializer_list<std::pair<std::string_view, Value>>{{"id", 1204}}));
    Run(1, "sell");
    // The event comes after each successful command, even when no dialog is left to show.
    EXPECT_EQ(requested, 1);
    EXPECT_TRUE(game.processor.GetAllDialogsAndClear().empty());
}

TEST_F(LibProcessorTest, Queries) {
    game.LoadConfigs(R"({"items": {"40103": {"level": 3}, "20001": {"buff_cap": 15}, "20002": {}},
                         "units": {"1102": {"class_id": 1100, "level": 2, "IsFlying": true}},
                         "heroes": {"7001": {"class_id": 7000}}})");
    game.LoadWorld(R"({"user": {"upgrades": {"40100": 40103, "1100": 1102}},
                       "buffs": {"20001": {"value": 30}, "20002": {"value": 30}},
                       "buffs_boosts": {"20001": {"value": 10}, "20002": {"value": 40}}})");
    LibProcessor& processor = game.processor;
    // The level is found in two steps: the upgrade of 40100 is item 40103, and that has level 3.
    EXPECT_EQ(processor.cc_level(true), 3);
    EXPECT_EQ(processor.cc_level(false), 1); // nobody there
    EXPECT_EQ(processor.UnitClassByCode(7001), 7000);
    // An unknown code gives 0, not an error.
    EXPECT_EQ(processor.UnitClassByCode(1), 0);
    EXPECT_TRUE(processor.GetUnitIsFlying("1102"));
    EXPECT_EQ(processor.GetAssetVersionByUnitCode("1102"), "1");
    EXPECT_EQ(processor.GetUnitLevelByClass(1100), 2);
    // Class 1200 has no upgrade, so level 1 is assumed; class 1100 leads to unit 1102 with level
    // 2.
    EXPECT_EQ(processor.GetUnitLevelByClass(1200), 1);
    // The value of 30 is held to the cap of 15.
    EXPECT_EQ(processor.GetBuffValueNoBoostNoCap("20001"), 15);
    // A boost of 40 exceeds the value of 30, yet the answer is 0 and not negative.
    EXPECT_EQ(processor.GetBuffValueNoBoostNoCap("20002"), 0);
    // The setting is absent, so the caller's own default comes back.
    EXPECT_EQ(processor.GetReviewOpts("min_fame_count", 500), 500);
    EXPECT_EQ(processor.current_view_cc_level(), 0); // the world is on its way
    // The same question gets its real answer once the sync flag is off.
    game.state.SetIsSyncInProgress(false);
    EXPECT_EQ(processor.current_view_cc_level(), 3);
}

} // namespace
} // namespace orvanta
