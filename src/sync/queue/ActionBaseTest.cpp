#include "sync/queue/ActionBase.h"

#include "engine/base/tasks/Time.h"
#include "model/rules/TestGame.h"
#include "model/world/CostValueType.h"
#include "sync/commands/BasicAction.h"
#include "sync/queue/ActionEventListener.h"
#include "sync/queue/RefusedCommands.h"
#include "sync/records/SystemResponse.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

// Rules are found by class, then state, then command name. An upgrade exists only in state 2 and
// takes 1 off it, so it can't happen twice; "sell" adds 10 minerals, and "rest" is allowed but
// changes nothing.
constexpr std::string_view configs = R"({
  "items": {"40101": {"code": 40101, "classes": ["all"]}, "10101": {"code": 10101, "classes": ["tower"]}},
  "actions": {"tower": {"2": {
    "upgrade": [{"modifier": "add", "class": "map", "object": "3", "name": "state", "value": -1}]}}, "all": {"-1": {
    "sell": [{"modifier": "add", "class": "user", "object": "stats", "name": "minerals", "value": 10}],
    "rest": []}}}})";

class ActionBaseTest : public testing::Test {
protected:
    // The last command at second 500 sets the earliest time for new ones, and the 5 minerals are
    // the start of the sums below. Requests are numbered before they are sent, as the record
    // checked in the first test shows.
    ActionBaseTest() {
        game.LoadWorld(R"({"user": {"stats": {"minerals": 5}, "other": {"last_at": 500}}})");
        game.processor.SendRequest = [this](Ref<SystemRequest> request, ActionType type) {
            game.sync.Queue.AddActionNumAndRemoveDuplicates(*request);
            game.sync.Queue.SendAction(std::move(request), type);
        };
        StaticDependenciesHolder::ActionEventListenerFactory = listeners;
        game.container.Bind<SignalBus>().Instance(game.signals);
    }
    // The factory is held statically but belongs to this fixture, so it has to be cleared before
    // the member is destroyed.
    ~ActionBaseTest() override { StaticDependenciesHolder::ActionEventListenerFactory.Clear(); }
    // Id 1 and state -1 match GlobalObjectId and AnyState, under which the global rules stand.
    static Ref<BasicAction> Command(std::string_view name, const Ref<Dictionary>& parameters = nullptr) {
        return New<BasicAction>(ActionBase::GlobalCode, 1, -1, parameters, name);
    }

    // The order matters: the clock exists before the game and outlives it, and the listener
    // factory needs the game's container.
    ManualTime Clock;
    TestGame game{configs};
    Factory<ActionEventListener> listeners{game.container};
};

TEST_F(ActionBaseTest, TheRoadOfACommand) {
    const Ref<BasicAction> sell = Command("sell");
    // Asked for before the run, since a listener made later would miss the notifications.
    const Ref<ActionEventListener> listener = sell->GetListener();
    EXPECT_EQ(sell->DryRun(), "");
    EXPECT_EQ(sell->ResourceDiff("minerals", true), 10);
    // The dry run foresaw 10 more minerals, yet the real world still has 5.
    EXPECT_EQ(game.model.Get("user", "stats", "minerals"), 5);
    EXPECT_FALSE(sell->Executed());

    EXPECT_EQ(sell->Execute(/*dry=*/false, /*sendAndCommit=*/true, /*doNotLogGets=*/true, /*clearDryWorld=*/true), "");
    // The command is queued.
    EXPECT_EQ(game.model.Get("user", "stats", "minerals"), 5);
    // Here the queued command is carried out: 5 + 10 = 15, and the real changes become available
    // next to the dry ones.
    game.processor.ProcessRequests(false);
    EXPECT_EQ(game.model.Get("user", "stats", "minerals"), 15);
    EXPECT_EQ(sell->ResourceDiff("minerals", false), 10);
    EXPECT_EQ(listener->CurrentState().ActionState, ActionEventListener::ActionStates::ClientExecutionSuccess);

    game.sync.Queue.Start();
    Clock.RunFrame(0.3f);
    ASSERT_EQ(game.sync.Host.Sends.size(), 1u);
    // The record carries the resulting value, 15, and not the difference of 10. Its time is 500
    // because the last command is later than the clock.
    const Value record = Json::Read(game.sync.Host.Sends[0].Request->StringifiedActions->at(0));
    EXPECT_EQ(Json::Write(record),
              R"({"object_code":40101,"object_id":1,"cmd_version":1,"at":500,"cmd":"sell",)"
              R"("changes":"user/stats/minerals=15","_command_counter":1,"action_num":1,"send_attempt":1})");
    game.sync.Host.Answer(0);
    // The answer reaches the listener over the following frames, not within the call to Answer.
    for (int32_t frame = 0; frame < 3; ++frame) Clock.RunFrame(0.01f);
    EXPECT_EQ(listener->CurrentState().ActionState,
              ActionEventListener::ActionStates::ReceivedFromServerExecutionSuccess);
}

TEST_F(ActionBaseTest, WhatTheServerRefusesAtEachStartIsNotTriedForEver) {
    testsync::Host& host = game.sync.Host;
    game.sync.Queue.Start();
    // Plays one start of the game: the world is requested and answered, then "sell" is tried.
    // False means that it was stopped on the client and nothing was sent; true means that it went
    // out and was refused.
    const auto begin = [&] { // The server refuses what the game orders by itself at once.
        auto request = testsync::RequestWith({});
        request->NeedWorld = 1;
        game.sync.Queue.SendAction(request, ActionType::server);
        Clock.RunFrame(0.3f);
        host.Answer(host.Sends.size() - 1, host.AnswerTo(host.Sends.size() - 1, "", R"(, "world": {})"));
        Clock.RunFrame(0.01f);
        if (!Command("sell")->ExecuteAction()) return false;
        game.processor.ProcessRequests(false);
        Clock.RunFrame(0.3f);
        // The error has to name the number of the action, which ties the refusal to this command.
        const std::string number = (*host.Sends.back().Request->Actions.back())["action_num"].ToText();
        host.Answer(
            host.Sends.size() - 1,
            host.AnswerTo(host.Sends.size() - 1, R"(, "errors": [{"code": "no", "action_num": )" + number + "}]"));
        Clock.RunFrame(0.01f);
        return true;
    };
    EXPECT_TRUE(begin());
    EXPECT_TRUE(begin());
    // Two refusals are let through and the third try is blocked. Only "sell" is affected, as
    // "rest" shows next.
    EXPECT_FALSE(begin());
    EXPECT_TRUE(Command("rest")->ExecuteAction());
    // After the wait a single try is allowed again, and its refusal blocks the command at once.
    Clock.Move(200);
    EXPECT_TRUE(begin());
    EXPECT_FALSE(begin());
    // The memory of refusals is shared by the whole process and would leak into later tests.
    RefusedCommands::Instance().Forget();
}

TEST_F(ActionBaseTest, BelongsToTheLaterOfNowAndTheLastCommand) {
    EXPECT_EQ(Command("sell")->At, 500);
    // Milliseconds are cut to whole seconds, so 700999 becomes 700, which is later than 500 and
    // wins.
    game.sync.Queue.UpdateServerTime(700999);
    EXPECT_EQ(Command("sell")->At, 700);
    EXPECT_EQ((*Command("sell")->Parameters)["at"], Value(700));
    game.state.AppState = AppState::Replay;
    game.state.LastResponse = New<SyncData>();
    game.state.LastResponse->system = New<SystemResponse>();
    game.state.LastResponse->system->download_time = 900500;
    // The time of the recorded answer, 900500 ms, counts only once the tutorial is completed;
    // otherwise the server clock still gives 700.
    EXPECT_EQ(Command("sell")->At, game.model.TutorialCompleted() ? 900 : 700);

    // A caller's parameter replaces the one that the base constructor set.
    const auto own = New<Dictionary>(std::initializer_list<std::pair<std::string_view, Value>>{{"object_id", 33}});
    EXPECT_EQ((*Command("sell", own)->Parameters)["object_id"], Value(33));
}

TEST_F(ActionBaseTest, RunsNestAndRestoreWhatTheySwitch) {
    const Ref<BasicAction> sell = Command("sell");
    // Stands for an outer dry run. The real run inside switches the mode off for itself and has to
    // leave it on again.
    game.model.DryMode = true;
    sell->RealRun();
    EXPECT_TRUE(game.model.DryMode);
    game.model.DryMode = false;
    // With doNotLogGets false the reads are recorded. Adding to the minerals reads them once,
    // hence the single path below.
    sell->Execute(/*dry=*/true, /*sendAndCommit=*/true, /*doNotLogGets=*/false, /*clearDryWorld=*/true);
    EXPECT_FALSE(game.model.DryMode);
    EXPECT_FALSE(game.model.LogGets());
    EXPECT_EQ(sell->UniqueGets, std::vector<std::string>{"user/stats/minerals"});
}

TEST_F(ActionBaseTest, ExecutesAtOnceOnlyWhatChangesSomething) {
    // "rest" is permitted but yields no changes, so nothing may enter the queue.
    Command("rest")->ExecuteImmediatelyIfChanges();
    EXPECT_EQ(game.sync.Queue.ActionQueueCount(), 0);
    Command("sell")->ExecuteImmediatelyIfChanges();
    EXPECT_EQ(game.sync.Queue.ActionQueueCount(), 1);
    // The new value is there without a call to ProcessRequests, because the command processes the
    // queue itself.
    EXPECT_EQ(game.model.Get("user", "stats", "minerals"), 15);
}

TEST_F(ActionBaseTest, GoesByWhatItsObjectDoesByNow) {
    game.LoadWorld(R"({"map": {"3": {"code": 10101, "state": 2}}})");
    const auto upgrade = [] { return New<BasicAction>(10101, 3, 2, nullptr, "upgrade"); };
    // Both are made while the tower is in state 2. Once the first has brought it to 1, the second
    // is judged by state 1, where no upgrade exists.
    const Ref<BasicAction> first = upgrade(), second = upgrade(); // The second waits for an answer of the player.
    EXPECT_TRUE(first->ExecuteAction());
    game.processor.ProcessRequests(false);
    EXPECT_FALSE(second->ExecuteAction());
    // Even when forced past the dry run it is refused during processing: still one action in the
    // queue, and the state stays at 1 instead of falling to 0.
    second->RealRun();
    game.processor.ProcessRequests(false);
    EXPECT_EQ(game.sync.Queue.ActionQueueCount(), 1);
    EXPECT_EQ(game.model.Get("map", "3", "state"), 1);
}

TEST_F(ActionBaseTest, AMissingResourceIsNeverNegative) {
    // Builds the kind of error that the rules give for a shortage and returns the amount still
    // lacking.
    const auto missing = [](int32_t required, int32_t have) {
        const Dictionary error{{"name", "spice"}, {"required", required}, {"have", have}};
        return ActionBase::GetInsufficientResource(&error)->Value;
    };
    EXPECT_EQ(missing(9, 5), 4);
    EXPECT_EQ(missing(5, 9), 0);
    // A name that is no resource gives null rather than an amount of 0.
    const Dictionary other{{"name", "a castle"}};
    EXPECT_EQ(ActionBase::GetInsufficientResource(&other), nullptr);
}

} // namespace
} // namespace orvanta
