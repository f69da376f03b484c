/*
 * Drives a SyncQueue frame by frame on a manual clock against a test host, and checks what it
 * sends, stores and signals. Add queues commands and Run lets time pass; a send stays under way
 * until the test ends it through the host or the queue cancels it. Sends are looked at by their
 * index in Host.Sends, and commands are recognised by their _command_counter. The queue ticks
 * every 0.25 s, so Run(0.3f) is enough for one send when nothing holds it back.
 */
#include "core/log/LogSecrets.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/Json.h"
#include "sync/queue/TestSyncQueue.h"
#include "sync/records/SyncData.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

using State = EQueueState;
using Numbers = std::vector<int32_t>;
constexpr int32_t never = std::numeric_limits<int32_t>::max();

class SyncQueueTest : public testing::Test {
protected:
    void Run(float seconds) {
        // The bound above 0 takes up the rounding of the repeated subtraction, so Run(1) makes 20
        // frames and not one more.
        for (float left = seconds; left > 0.001f; left -= 0.05f) Clock.RunFrame(0.05f);
    }
    void Add(int32_t counter, ActionType type = ActionType::user, std::string_view cmd = "move") {
        Queue.SendAction(testsync::RequestWith({testsync::Record(counter, cmd)}), type);
    }
    size_t Sends() const { return Host.Sends.size(); }
    // Reads the texts written at the sending, because the records themselves are shared with the
    // queue and change later. The send must have had actions, or there is no StringifiedActions to
    // look into.
    Numbers CountersOf(size_t send) const {
        Numbers counters;
        for (const std::string& action : *Host.Sends.at(send).Request->StringifiedActions) {
            counters.push_back((*Json::Read(action).AsDictionary())["_command_counter"].ToInt());
        }
        return counters;
    }
    Numbers Stored() { // what the next start would find
        // Result() can be taken at once, since LoadSavedActions waits for nothing. Nothing stored
        // and a stored request without actions both give an empty list.
        const Ref<SystemRequest> saved = Queue.LoadSavedActions().Result();
        Numbers counters;
        if (saved) {
            for (const auto& record : saved->Actions) counters.push_back((*record)["_command_counter"].ToInt());
        }
        return counters;
    }

    // Members are made in this order: World has to exist before Host and Queue refer into it. The
    // clock is destroyed after the queue that runs on it.
    ManualTime Clock;
    testsync::TestSyncQueue World;
    testsync::Host& Host = World.Host;
    SyncQueue& Queue = World.Queue;
};

TEST_F(SyncQueueTest, GathersWhatIsQueuedIntoNumberedRequests) {
    Queue.Start();
    Run(1);
    // There is nothing to say.
    EXPECT_EQ(Sends(), 0u);

    Add(1);
    // One request of type fast sets AdviseCacheFlush for the whole batch; the later send with
    // command 3 alone lacks it.
    Add(2, ActionType::fast);
    Run(0.3f);
    ASSERT_EQ(Sends(), 1u);
    EXPECT_EQ(CountersOf(0), (Numbers{1, 2}));
    EXPECT_TRUE(Host.Sends[0].AdviseCacheFlush);
    EXPECT_EQ(Queue.QueueState(), State::Syncing);

    // This command waits for the answer.
    Add(3);
    Run(1);
    ASSERT_EQ(Sends(), 1u);
    Host.Answer(0);
    Run(0.3f);
    ASSERT_EQ(Sends(), 2u);
    EXPECT_EQ(CountersOf(1), Numbers{3});
    EXPECT_FALSE(Host.Sends[1].AdviseCacheFlush);
    EXPECT_EQ(Host.Sends[0].Request->RequestNum, 0);
    EXPECT_EQ(Host.Sends[1].Request->RequestNum, 1);
    EXPECT_TRUE(Host.Sends[0].Request->SystemInfo);
    // The server knows the device by now.
    EXPECT_FALSE(Host.Sends[1].Request->SystemInfo);

    // The send succeeds without an answer of the game server.
    Host.Accept(1);
    // Long enough for a repeat to show, had the accepted command stayed in the queue.
    Run(5);
    EXPECT_EQ(Sends(), 2u);
    EXPECT_EQ(Queue.ActionQueueCount(), 0);
    EXPECT_EQ(Queue.NextQueueLaunch(), never);
}

TEST_F(SyncQueueTest, RepeatsWhatFailedAfterLongerAndLongerPauses) {
    // The entries fail at different points: the transport, the number, the JSON, an answer that is
    // no object, a missing body, a number that is none. For the queue they are alike.
    const std::function<void(size_t)> failures[] = {
        [&](size_t send) { Host.Fail(send); },
        [&](size_t send) { Host.Answer(send, R"({"system": {"request_num": 99}})"); }, // the answer to another one
        [&](size_t send) { Host.Answer(send, "<html>"); },
        [&](size_t send) { Host.Answer(send, "null"); },
        [&](size_t send) {
            Host.Sends[send].Ended.TrySetResult(
                testsync::Host::Response{Halvex::SyncQueueActiveTransportResponseType::TsServerResponse, {}});
        },
        [&](size_t send) { Host.Answer(send, R"({"system": {"request_num": "many"}})"); }};
    Queue.Start();
    Add(1);
    Run(0.3f);
    std::vector<float> pauses;
    // Eight rounds go through the six failures and then the first two again. A round adds one
    // command, so the ninth send carries 1 to 9.
    for (size_t send = 0; send < 8; ++send) {
        ASSERT_EQ(Sends(), send + 1);
        EXPECT_EQ(CountersOf(send).front(), 1);
        EXPECT_EQ((*Host.Sends[send].Request->Actions[0])["send_attempt"], Value(int32_t(send) + 1));
        failures[send % std::size(failures)](send);
        Run(0.05f);
        EXPECT_EQ(Queue.QueueState(), State::Error);
        // A new command doesn't cut the pause short.
        Add(int32_t(send) + 2);
        const float failed = Time::Real();
        while (Sends() == send + 1 && Time::Real() < failed + 30) Run(0.05f);
        pauses.push_back(Time::Real() - failed);
    }
    const float expected[] = {1, 2, 4, 8, 16, 20, 20, 20};
    // Launch times are whole seconds, and the send waits for a tick on top, so a pause can exceed
    // its delay by more than a second. For a delay of 4 s the window runs from 3.3 to 5.5 s.
    for (size_t i = 0; i < std::size(expected); ++i) EXPECT_NEAR(pauses[i], expected[i] + 0.4f, 1.1f) << i;

    EXPECT_TRUE(Queue.IsOffline());
    Host.Answer(8);
    Run(0.1f);
    EXPECT_EQ(Queue.FailedAttempts(), 0);
    EXPECT_EQ(Queue.ActionQueueCount(), 0);
    Add(50);
    Run(0.3f);
    // It goes out at once again.
    EXPECT_EQ(CountersOf(9), Numbers{50});
}

TEST_F(SyncQueueTest, WhatWaitsAlwaysHasANextTry) {
    Queue.Start();
    Add(1);
    Run(0.3f);
    Host.Fail(0);
    Run(3);
    ASSERT_EQ(Sends(), 2u);
    // The player goes on while the repeated command is still under way.
    Add(2, ActionType::server, "scan");
    Run(5);
    Host.Answer(1);
    Run(0.3f);
    ASSERT_EQ(Sends(), 3u);
    EXPECT_EQ(CountersOf(2), Numbers{2});

    // No request for the world follows.
    Queue.StopAll(false, false);
    Run(2);
    ASSERT_EQ(Sends(), 4u);
    EXPECT_EQ(CountersOf(3), Numbers{2});
}

TEST_F(SyncQueueTest, AFailureWhileABatchIsPreparedIsAFailedSend) {
    CompletionSource<AnalyticsUserPlatform> platform;
    // The send stops at its first wait, before a batch is made, with the state already at Syncing.
    Host.Platform = platform.Awaited();
    Queue.Start();
    Add(1);
    Run(0.5f);
    Add(2);
    platform.TrySetError(std::make_exception_ptr(InvalidOperationError("unknown platform")));
    Run(0.05f);
    EXPECT_EQ(Queue.QueueState(), State::Error);
    Host.Platform = Task<AnalyticsUserPlatform>::Done(AnalyticsUserPlatform::Editor);
    Run(3);
    // The failed preparation never reached the transport, so this is the first send, and it has
    // both commands.
    ASSERT_EQ(Sends(), 1u);
    EXPECT_EQ(CountersOf(0), (Numbers{1, 2}));
}

TEST_F(SyncQueueTest, ACancelledSendLeavesNoTrace) {
    Queue.Start();
    Add(1);
    Run(0.3f);
    // Cancels the send but keeps command 1, which goes out again together with command 2.
    Queue.StopAll(false, false);
    EXPECT_EQ(Queue.CurrentRequestNumber(), -1);
    Add(2, ActionType::server);
    Run(0.5f);
    ASSERT_EQ(Sends(), 2u);
    EXPECT_EQ(Host.Sends[1].Request->RequestNum, -1);
    EXPECT_EQ(CountersOf(1), (Numbers{1, 2}));

    // The answer is late, and nobody waits for it.
    Host.Answer(0);
    Run(0.2f);
    EXPECT_EQ(Queue.QueueState(), State::Syncing);
    EXPECT_EQ(Queue.ActionQueueCount(), 2);
    Host.Answer(1);
    Run(0.2f);
    EXPECT_EQ(Queue.QueueState(), State::Waiting);
    EXPECT_EQ(Queue.ActionQueueCount(), 0);
}

TEST_F(SyncQueueTest, ANewCommandReplacesARequestForTheWorld) {
    Queue.Start();
    auto request = testsync::RequestWith({});
    request->NeedWorld = 1;
    Queue.SendAction(request, ActionType::server);
    Run(0.3f);
    EXPECT_TRUE(Host.Sends.at(0).Request->FullSquadInfo);
    // The first send gets no answer: this command cancels it, and the second send asks for the
    // world once more.
    Add(1);
    Run(0.5f);
    ASSERT_EQ(Sends(), 2u);
    EXPECT_EQ(Host.Sends[1].Request->NeedWorld, 1);
    EXPECT_EQ(CountersOf(1), Numbers{1});
}

TEST_F(SyncQueueTest, NoMomentLosesACommand) {
    Queue.Start();
    Host.Types["scan"] = ActionType::server;
    Add(1);
    Run(0.3f);
    // The command is under way.
    EXPECT_EQ(Stored(), Numbers{1});
    Host.Fail(0);
    Run(0.1f);
    Add(2);
    // This command makes no sense in another session.
    Add(3, ActionType::server, "scan");
    Run(0.3f);
    EXPECT_EQ(Sends(), 1u);
    // They are kept while the queue waits for the next try, too.
    EXPECT_EQ(Stored(), (Numbers{1, 2}));

    // Overrides the back-off after the failure above, so the send comes within a tick.
    Queue.OnPause();
    EXPECT_EQ(Stored(), (Numbers{1, 2}));
    Run(0.3f);
    // They go out before the program sleeps.
    ASSERT_EQ(Sends(), 2u);
    EXPECT_TRUE(Host.Sends[1].Request->LastCommand);
    // Command 3 was left out of the storage, but not out of the queue.
    EXPECT_EQ(CountersOf(1), (Numbers{1, 2, 3}));

    // The next start: known counters are dropped, the others are numbered anew.
    const Ref<SystemRequest> saved = Queue.LoadSavedActions().Result();
    ASSERT_TRUE(saved);
    saved->Actions.push_back(testsync::Record(7));
    Queue.AddActionNumAndRemoveDuplicates(*saved);
    ASSERT_EQ(saved->Actions.size(), 1u);
    EXPECT_EQ((*saved->Actions[0])["_command_counter"], Value(7));

    Host.Answer(1);
    Run(0.1f);
    // The queue is empty here, and writing it clears the stored commands.
    Queue.OnPause();
    // The server has the commands.
    EXPECT_EQ(Stored(), Numbers());
    // Without a type from the host the filter keeps the command, although it was queued as server.
    Host.ConfigLoaded = false;
    Add(4, ActionType::server, "scan");
    Run(0.3f);
    // Nobody can tell the type of this command.
    EXPECT_EQ(Stored(), Numbers{4});
}

TEST_F(SyncQueueTest, BetweenTwoSessionsNothingIsSent) {
    Queue.Start();
    Queue.WaitForSession();
    Add(1);
    Run(5);
    EXPECT_EQ(Sends(), 0u);
    auto world = New<SystemRequest>();
    world->NeedWorld = 1;
    // The request for the world lifts the wait, and its batch takes the older command along.
    Queue.SendAction(world, ActionType::server);
    Run(0.3f);
    ASSERT_EQ(Sends(), 1u);
    EXPECT_EQ(CountersOf(0), Numbers{1});
}

TEST_F(SyncQueueTest, CommandsWaitForThePlayerWhoGaveThem) {
    Queue.Start();
    Add(1);
    Run(0.3f);
    ASSERT_EQ(Sends(), 1u);
    Host.Uid = "another player";
    // The rules still had this command of the first player.
    Add(2);
    Host.Fail(0);
    // The back-off ends within this time; what still holds the commands is the comparison of the
    // host's user with the owner.
    Run(5);
    // Nothing goes out in the other player's name.
    EXPECT_EQ(Sends(), 1u);
    EXPECT_TRUE(Queue.FollowPlayer());
    EXPECT_FALSE(Queue.FollowPlayer());
    EXPECT_EQ(Stored(), Numbers());
    Add(10);
    Run(5);
    ASSERT_EQ(Sends(), 2u);
    EXPECT_EQ(Host.Sends[1].Request->UserId, "another player");
    EXPECT_EQ(CountersOf(1), Numbers{10});

    Host.Uid = "player";
    // Coming back loads nothing by itself: Stored reads what the first change of player has
    // written.
    Queue.FollowPlayer();
    EXPECT_EQ(Stored(), (Numbers{1, 2}));
}

// The second record with counter 2 is removed. Numbers are given from the end, so the last record
// that stays gets 1.
TEST_F(SyncQueueTest, NumbersRecordsFromTheLastToTheFirst) {
    auto request = testsync::RequestWith({testsync::Record(1), testsync::Record(2), testsync::Record(2)});
    Queue.AddActionNumAndRemoveDuplicates(*request);
    ASSERT_EQ(request->Actions.size(), 2u);
    EXPECT_EQ((*request->Actions[0])["action_num"], Value(2));
    EXPECT_EQ((*request->Actions[1])["action_num"], Value(1));
}

// Keeps the signals for a later look. With Raises it throws after recording, so the signal still
// counts.
class Listener : public RefCounted {
public:
    explicit Listener(SignalBus& bus) {
        bus.Subscribe<QueueResponseSignal>(this, &Listener::OnResponse);
        bus.Subscribe<RestartAppSignal>(this, &Listener::OnRestart);
    }
    void OnResponse(const QueueResponseSignal& signal) {
        Responses.push_back(signal);
        if (Raises) throw InvalidOperationError("a careless screen");
    }
    void OnRestart() { ++Restarts; }
    std::vector<QueueResponseSignal> Responses;
    int32_t Restarts = 0;
    bool Raises = false;
};

TEST_F(SyncQueueTest, ErrorsOfTheServer) {
    struct Case {
        const char* errors;
        std::vector<std::string> seen;
        int32_t restarts, notifications;
    };
    // notify_only on all errors decides between callback and restart, ignore decides about the
    // screen. A field of the wrong type, as in "message": 5, leaves the flags beside it in force.
    // The answers bring no world, which would prevent the restart.
    const Case cases[] = {
        {R"([{"code": "a"}])", {"message", "screen"}, 1, 0},
        {R"([{"code": "a", "ignore": true}])", {"message"}, 1, 0},
        {R"([{"code": "a", "notify_only": true}, {"notify_only": true}])",
         {"message", "message", "screen with errors"},
         0,
         1},
        {R"([{"code": "a", "notify_only": true, "ignore": true}])", {"message"}, 0, 1},
        {R"([{"code": "a", "notify_only": true, "ignore": true, "message": 5}])", {"message"}, 0, 1},
        {R"("all of it")", {"message", "screen"}, 1, 0}, // What can't be read was refused all the same.
        {R"(["the first"])", {"message", "screen"}, 1, 0},
    };
    class Counter : public RefCounted {
    public:
        void Count() { ++Notifications; }
        int32_t Notifications = 0;
    } counter;
    Queue.NotifyOnlyErrorsCallback.Add(&counter, &Counter::Count);
    Listener listener(World.Signals);
    Queue.Start();
    for (const Case& one : cases) {
        Host.Seen.clear();
        listener.Restarts = counter.Notifications = 0;
        Add(1);
        Run(0.3f);
        Add(2); // The player has seen it accepted.
        Host.Answer(Sends() - 1, Host.AnswerTo(Sends() - 1, ", \"errors\": " + std::string(one.errors)));
        Run(0.05f);
        EXPECT_EQ(Host.Seen, one.seen) << one.errors;
        EXPECT_EQ(listener.Restarts, one.restarts) << one.errors;
        EXPECT_EQ(counter.Notifications, one.notifications) << one.errors;
        // Command 1 is gone although it was refused: an answer with errors still ends its request.
        // Command 2 came during the send and stays.
        EXPECT_EQ(Stored(), Numbers{2}) << one.errors;
        Run(0.3f);
        EXPECT_EQ(CountersOf(Sends() - 1), Numbers{2}) << one.errors;
        Host.Answer(Sends() - 1);
        Run(0.1f);
    }
}

TEST_F(SyncQueueTest, AWorldWithoutTheLatestOrdersIsAskedForAgain) {
    Listener listener(World.Signals);
    Queue.Start();
    for (const bool ordersMore : {true, false}) {
        Add(1, ActionType::user, "promo_coupon_use");
        Run(0.3f);
        if (ordersMore) Add(2);
        Host.Answer(Sends() - 1, Host.AnswerTo(Sends() - 1, "", ", \"world\": {}"));
        Run(0.05f);
        // The queue takes the world out before the listeners get the answer, as it was made
        // without command 2.
        EXPECT_EQ(listener.Responses.back().Response->world == nullptr, ordersMore);
        if (!ordersMore) continue;
        Run(0.3f);
        EXPECT_EQ(Host.Sends.back().Request->NeedWorld, 1);
        EXPECT_EQ(CountersOf(Sends() - 1), Numbers{2});
        // This world was asked for, so it stays in the answer.
        Host.Answer(Sends() - 1, Host.AnswerTo(Sends() - 1, "", ", \"world\": {}"));
        Run(0.05f);
        EXPECT_TRUE(listener.Responses.back().Response->world);
    }
}

TEST_F(SyncQueueTest, ACarelessListenerDoesNotHurryTheQueue) {
    Listener listener(World.Signals);
    // The signal comes before the back-off is set. If the exception got through, the launch time
    // would stay at 0 and the repeat would follow at the next tick.
    listener.Raises = true;
    Queue.Start();
    Add(1);
    Run(0.3f);
    Host.Fail(0);
    Run(0.7f);
    ASSERT_EQ(listener.Responses.size(), 1u);
    EXPECT_EQ(listener.Responses[0].Status, State::Error);
    EXPECT_EQ(Sends(), 1u);
}

TEST_F(SyncQueueTest, TheServersClock) {
    Queue.Start();
    Add(1);
    Run(0.3f);
    // download_time is in milliseconds: 5000999 gives 5000 whole seconds, cut and not rounded up.
    Host.Answer(0, Host.AnswerTo(0, ", \"download_time\": 5000999"));
    Run(0.05f);
    EXPECT_EQ(Queue.ServerTimeSec(), 5000);
    EXPECT_EQ(Queue.secondsFrom(4990), -10);

    Clock.Move(1);
    // The first step after an answer counts once, whatever the speed.
    Queue.IncrementServerTime();
    // 5000999 + 1000 for the second that has passed; the tolerance leaves room for the frame run
    // after the answer.
    EXPECT_NEAR(Queue.ServerTime(), 5001999, 60);
    const int64_t before = Queue.ServerTime();
    Host.Speed = 2;
    Clock.Move(1);
    Queue.IncrementServerTime();
    // One second at speed 2 moves the clock by 2000 ms, while ServerDeltaTime stays at the real
    // 1000.
    EXPECT_NEAR(Queue.ServerTime() - before, 2000, 2);
    EXPECT_NEAR(Queue.ServerDeltaTime(), 1000, 1);

    // In a battle only answers with a world or an opponent may move it.
    Host.AtHome = false;
    // The first answer leaves the clock alone; the second, with an opponent, moves it to 9000000
    // ms, which is 9000 s.
    for (const auto& [rest, moves] : {std::pair{"", false}, {", \"opponent\": {}", true}}) {
        Add(2);
        Run(0.3f);
        Host.Answer(Sends() - 1, Host.AnswerTo(Sends() - 1, ", \"download_time\": 9000000", rest));
        Run(0.05f);
        EXPECT_EQ(Queue.ServerTimeSec() == 9000, moves) << rest;
    }
}

TEST_F(SyncQueueTest, ALongPauseNeedsANewWorld) {
    EXPECT_FALSE(Queue.ShouldResyncAfterPause());
    // No answer has come yet, so the time counts from 0: 30.5 s exceed the default of 30, but not
    // the 190 set below.
    Clock.Move(30.5f);
    EXPECT_TRUE(Queue.ShouldResyncAfterPause());
    Host.LockTime = 190;
    EXPECT_FALSE(Queue.ShouldResyncAfterPause());
}

TEST_F(SyncQueueTest, RoutesCarryTheBeginningOfThePlayersId) {
    const std::string uid = "abcdefghijklmnopqrstuvwxyz";
    // 6 is the count for platforms other than Steam and MailRu, so the test has to run on such a
    // platform.
    const size_t shown = 6 + NameOf(PlatformHelper::currentPlatform()).size() + 1;
    EXPECT_EQ(SyncQueue::ProtocolRoute(uid), "/v1g?" + uid.substr(0, shown));
    EXPECT_EQ(SyncQueue::ProtocolRoute("abc"), "/v1g?abc");
    EXPECT_EQ(SyncQueue::ProtocolRoute(""), "/v1g");
}

class Lines : public LogSink {
public:
    void Write(const LogRecord& record) override { Text += std::string(record.message) + "\n"; }
    std::string Text;
};

TEST_F(SyncQueueTest, NoSecretReachesTheLog) {
    Lines lines;
    World.Loggers.AddSink(lines);
    Queue.Start();
    auto record = testsync::Record(1, "social_tokens");
    // The planted values all begin with "secret ", so one search finds whichever gets through.
    record->Set("push_token", "secret push");
    Queue.SendAction(testsync::RequestWith({record}), ActionType::user);
    Run(0.3f);
    Host.Answer(0, Host.AnswerTo(0, "", ", \"uid_token\": \"secret uid\", \"login_password\": \"secret word\""));
    Run(0.3f);
    Add(2);
    Run(0.3f);
    // The answer is cut off.
    Host.Answer(1, "{\"uid_token\": \"secret uid\"");
    Run(0.3f);
    // lines is local and dies before World, so it has to leave the loggers first.
    World.Loggers.RemoveSink(lines);
    // Shows that the log was gathered at all: an empty text would also pass the search for
    // secrets.
    EXPECT_NE(lines.Text.find("social_tokens"), std::string::npos);
    EXPECT_EQ(lines.Text.find("secret "), std::string::npos) << lines.Text;

    SystemRequest ofPortals;
    ofPortals.Steam = SystemRequestSyncModelSteam{"secret ticket", "76"};
    ofPortals.Mailru = SystemRequestSyncModelMailRu{"5", "secret hash", "::1"};
    const std::string text = LogSecrets::ToLogText(WriteFields(ofPortals));
    EXPECT_EQ(text.find("secret "), std::string::npos) << text;
}

} // namespace
} // namespace orvanta
