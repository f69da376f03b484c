#pragma once

#include "engine/base/Event.h"
#include "engine/base/Log.h"
#include "engine/base/Ref.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class ActionsSentSignal;
class Errors;
class QueueResponseSignal;
class SignalBus;

// Follows one command from the client's own run to the server's verdict. It listens to one signal at a time, and to
// none once the command's fate is known; a batch that is sent again after a failure is not followed.
class ActionEventListener : public RefCounted {
public:
    enum class ActionStates : int32_t {
        Pending = 0,
        ClientExecutionFailed = 1,
        ClientExecutionSuccess = 2,
        SentToServer = 3,
        ReceivedFromServerInternalError = 4, // the send itself failed
        ReceivedFromServerExecutionFailed = 5,
        ReceivedFromServerExecutionSuccess = 6
    };
    struct State {
        ActionStates ActionState = ActionStates::Pending;
        std::optional<std::string> Error;
    };

    ActionEventListener(SignalBus& signalBus, LoggerOf<ActionEventListener>& logger)
        : _signalBus(signalBus)
        , _logger(logger) {}
    ~ActionEventListener() override;

    Event<const State&> OnActionStateChangedEvent;
    const State& CurrentState() const { return _state; }
    // Ends with that state, with any failure, or when the token is cancelled.
    Task<State> Wait(ActionStates targetWaitingState, CancellationToken token);
    void UnsubscribeFromEvents();

    void OnClientExecutionFailed(std::optional<std::string> error);
    void OnClientExecutionSuccess(int32_t commandCounter);
    void OnActionsSentSignal(const ActionsSentSignal& signal);
    void OnQueueResponseSignal(const QueueResponseSignal& signal);

    static std::optional<std::string> GetErrorStr(std::optional<std::string> text); // it may be an error as JSON
    static std::string GetErrorStr(const Errors& error);

private:
    template <class S> void Follow(void (ActionEventListener::*method)(const S&)); // that signal alone
    void SetState(ActionStates state, std::optional<std::string> error = {});

    SignalBus& _signalBus;
    LoggerOf<ActionEventListener>& _logger;
    State _state;
    int32_t _commandCounter = 0, _actionNum = 0;
};

} // namespace orvanta
