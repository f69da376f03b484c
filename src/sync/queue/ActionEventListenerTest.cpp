/*
 * Checks the listener against a real queue with a test host, and against signals fired by hand.
 * The first way covers the path from a queued request to the verdict; the second sets up
 * cancelled, failed and late responses directly. Time moves only through the manual clock, so the
 * queue and a pending Wait get on when a test runs a frame.
 */
#include "sync/queue/ActionEventListener.h"

#include "engine/base/tasks/Time.h"
#include "sync/queue/TestSyncQueue.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

using States = ActionEventListener::ActionStates;

class ActionEventListenerTest : public testing::Test {
protected:
    ManualTime Clock;
    // Log and Listener are built from parts of World, so World has to be declared before them; it
    // is then also destroyed after them.
    testsync::TestSyncQueue World;
    LoggerOf<ActionEventListener> Log{World.Loggers};
    Ref<ActionEventListener> Listener = New<ActionEventListener>(World.Signals, Log);
};

TEST_F(ActionEventListenerTest, FollowsOneCommandToTheServersVerdict) {
    struct Case {
        const char* errors;
        States state;
        std::optional<std::string> text;
    };
    // Number 77 belongs to no command here, so that case succeeds. An error without a number fails
    // the command, and so does one that names it, even with notify_only set.
    const Case cases[] = {{"", States::ReceivedFromServerExecutionSuccess, {}},
                          {R"(, "errors": [{"action_num": 77}])", States::ReceivedFromServerExecutionSuccess, {}},
                          {R"(, "errors": [{"message": {"Value": "over"}}])", States::ReceivedFromServerExecutionFailed,
                           "over"}, // It concerns the whole request.
                          {R"(, "errors": [{"action_num": 1, "notify_only": true, "message": {"Value": "too late"}}])",
                           States::ReceivedFromServerExecutionFailed, "too late"}};
    World.Queue.Start();
    for (const Case& one : cases) {
        // Each case needs a fresh listener, because the previous one has reached its verdict and
        // no longer listens.
        Listener = New<ActionEventListener>(World.Signals, Log);
        Listener->OnClientExecutionSuccess(5);
        auto request = testsync::RequestWith({testsync::Record(5)});
        (*request->Actions[0]).Set("action_num", 1);
        // The command with counter 4 is queued first, so the listener has to find its own by
        // counter and not by position.
        World.Queue.SendAction(testsync::RequestWith({testsync::Record(4)}), ActionType::user);
        World.Queue.SendAction(request, ActionType::user);
        Clock.RunFrame(0.3f);
        EXPECT_EQ(Listener->CurrentState().ActionState, States::SentToServer);
        // The wait is for success in all cases; the failures must end it as well.
        const auto verdict = Listener->Wait(States::ReceivedFromServerExecutionSuccess, {});
        // Sends grows from case to case, so the answer goes to the last entry.
        World.Host.Answer(World.Host.Sends.size() - 1, World.Host.AnswerTo(World.Host.Sends.size() - 1, one.errors));
        for (int32_t frame = 0; frame < 3; ++frame) Clock.RunFrame(0.01f);
        ASSERT_FALSE(verdict.IsPending()) << one.errors;
        EXPECT_EQ(verdict.Result().ActionState, one.state) << one.errors;
        EXPECT_EQ(verdict.Result().Error, one.text) << one.errors;
    }
}

TEST_F(ActionEventListenerTest, ACancelledSendKeepsItWaitingAFailedOneEndsIt) {
    Listener->OnClientExecutionSuccess(5);
    // Counter 6 is somebody else's command and must not move the state.
    World.Signals.Fire(ActionsSentSignal{{testsync::Record(6)}});
    EXPECT_EQ(Listener->CurrentState().ActionState, States::ClientExecutionSuccess);
    World.Signals.Fire(ActionsSentSignal{{testsync::Record(5)}});
    World.Signals.Fire(QueueResponseSignal{nullptr, EQueueState::Waiting, true});
    EXPECT_EQ(Listener->CurrentState().ActionState, States::SentToServer);
    World.Signals.Fire(QueueResponseSignal{nullptr, EQueueState::Error, false});
    EXPECT_EQ(Listener->CurrentState().ActionState, States::ReceivedFromServerInternalError);
    // The verdict is final: a good response after the error changes nothing.
    World.Signals.Fire(QueueResponseSignal{nullptr, EQueueState::Waiting, false});
    EXPECT_EQ(Listener->CurrentState().ActionState, States::ReceivedFromServerInternalError);
}

struct Screen : RefCounted {
    // Keeps the order of the states, so a skipped or repeated event would show in the comparison.
    void OnState(const ActionEventListener::State& state) { Seen.push_back(state.ActionState); }
    std::vector<States> Seen;
};

TEST_F(ActionEventListenerTest, FollowsACommandThatEverybodyHasForgotten) {
    const auto screen = New<Screen>();
    Listener->OnActionStateChangedEvent.Add(screen.get(), &Screen::OnState);
    Listener->OnClientExecutionSuccess(5);
    const Handle<ActionEventListener> weak = Listener.get();
    // The test's own reference goes here; from now on the list of followed listeners keeps the
    // object alive.
    Listener = nullptr;
    World.Signals.Fire(ActionsSentSignal{{testsync::Record(5)}});
    World.Signals.Fire(QueueResponseSignal{nullptr, EQueueState::Waiting, false});
    EXPECT_EQ(screen->Seen, (std::vector{States::ClientExecutionSuccess, States::SentToServer,
                                         States::ReceivedFromServerExecutionSuccess}));
    // The listener lives no longer than that.
    EXPECT_FALSE(weak);
}

TEST_F(ActionEventListenerTest, ErrorsOfTheClientAreReadable) {
    // The three ways through GetErrorStr: no brace, a brace but no readable JSON, and an error
    // record whose message is taken out.
    const std::pair<const char*, const char*> cases[] = {
        {"plain", "plain"}, {"{broken", "{broken"}, {R"({"message": {"Value": "no room"}})", "no room"}};
    for (const auto& [error, text] : cases) {
        Listener->OnClientExecutionFailed(error);
        EXPECT_EQ(Listener->CurrentState().Error, text);
    }
    // The client's failure already ends the wait, so the result is there without running a frame.
    EXPECT_EQ(Listener->Wait(States::ReceivedFromServerExecutionSuccess, {}).Result().ActionState,
              States::ClientExecutionFailed);
}

} // namespace
} // namespace orvanta
