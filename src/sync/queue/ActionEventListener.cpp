/*
 * Moves one command through its states: the client's own result, the batch that carries it, and
 * the answer to that batch. OnClientExecutionSuccess keeps the command counter and subscribes to
 * the sent signal; the matching record there gives the action number, by which the errors in the
 * answer are told apart. State changes go through SetState, so event handlers and Wait see the
 * same state. While a subscription is held, the static list holds a reference too.
 */
#include "sync/queue/ActionEventListener.h"

#include "app/signals/SyncSignals.h"
#include "config/Names.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Json.h"
#include "localisation/L10N.h"
#include "sync/records/SyncData.h"
#include "sync/records/SystemResponse.h"

namespace orvanta {

using GlobalConstants::ActionsErrorsCodes;

ActionEventListener::~ActionEventListener() = default;

void ActionEventListener::SetState(ActionStates state, std::optional<std::string> error) {
    _state = {state, std::move(error)};
    // The new state is stored first, so a handler that asks CurrentState gets the same answer as
    // its argument.
    OnActionStateChangedEvent(_state);
}

// Whoever has forgotten the command: others wait for its event, so a listener lives while it waits for a signal. The
// list is never destroyed: at the end of the program, what its handlers hold may need services that are gone.
static std::vector<Ref<ActionEventListener>>& following = *new std::vector<Ref<ActionEventListener>>();

template <class S> void ActionEventListener::Follow(void (ActionEventListener::*method)(const S&)) {
    // UnsubscribeFromEvents takes the object out of the list, which may hold the last reference;
    // this one bridges the gap until it is listed again.
    const Ref self(this);
    UnsubscribeFromEvents();
    _signalBus.Subscribe<S>(this, method);
    following.emplace_back(this);
}

void ActionEventListener::UnsubscribeFromEvents() {
    _signalBus.TryUnsubscribe<ActionsSentSignal>(this, &ActionEventListener::OnActionsSentSignal);
    _signalBus.TryUnsubscribe<QueueResponseSignal>(this, &ActionEventListener::OnQueueResponseSignal);
    std::erase(following, this);
}

void ActionEventListener::OnClientExecutionFailed(std::optional<std::string> error) {
    SetState(ActionStates::ClientExecutionFailed, GetErrorStr(std::move(error)));
}

void ActionEventListener::OnClientExecutionSuccess(int32_t commandCounter) {
    // A handler of the state event may drop the last outside reference, and Follow still needs the
    // object afterwards.
    const Ref self(this);
    _commandCounter = commandCounter;
    SetState(ActionStates::ClientExecutionSuccess);
    Follow(&ActionEventListener::OnActionsSentSignal);
}

static int32_t NumberOf(const Dictionary& record, std::string_view key) {
    const Value& value = record[key];
    // A missing key gives -1, so a record without a counter is not taken for counter 0.
    return value.IsNone() ? -1 : value.ToInt();
}

void ActionEventListener::OnActionsSentSignal(const ActionsSentSignal& signal) {
    const auto ours = std::ranges::find_if(signal.Actions, [this](const Ref<Dictionary>& record) {
        return NumberOf(*record, "_command_counter") == _commandCounter;
    });
    // A batch without this command changes nothing; the subscription stays for the next one.
    if (ours == signal.Actions.end()) return;
    _actionNum = NumberOf(**ours, "action_num");
    // The subscription to the answer stands before handlers hear of SentToServer, so an answer
    // fired from within one is not missed.
    Follow(&ActionEventListener::OnQueueResponseSignal);
    SetState(ActionStates::SentToServer);
}

void ActionEventListener::OnQueueResponseSignal(const QueueResponseSignal& signal) {
    if (signal.Cancelled) {
        _logger.Write(LogLevel::Warning, "OnQueueResponseSignal -> Cancelled");
        // Still subscribed and still SentToServer: a later response decides.
        return;
    }
    UnsubscribeFromEvents();
    if (signal.Status == EQueueState::Error) return SetState(ActionStates::ReceivedFromServerInternalError);
    if (signal.Response && signal.Response->system) {
        for (const Ref<Errors>& error : signal.Response->system->errors) {
            const bool namesNoCommand = error->action_num == 0;
            // With _actionNum 1, an error numbered 0 or 1 fails the command, and one numbered 77
            // is passed over. The first match supplies the text.
            if (namesNoCommand || error->action_num == _actionNum) {
                return SetState(ActionStates::ReceivedFromServerExecutionFailed, GetErrorStr(*error));
            }
        }
    }
    SetState(ActionStates::ReceivedFromServerExecutionSuccess);
}

std::optional<std::string> ActionEventListener::GetErrorStr(std::optional<std::string> text) {
    // Text without a brace cannot hold a JSON object, so it skips the parser.
    if (!text || text->find('{') == std::string::npos) return text;
    Value json;
    if (!Json::TryRead(*text, json) || !json.AsDictionary()) return text;
    try {
        Errors error;
        ReadFields(*json.AsDictionary(), error);
        return GetErrorStr(error);
    } catch (const Error&) { // no error record after all
        return text;
    }
}

std::string ActionEventListener::GetErrorStr(const Errors& error) {
    // A message in the error goes before message_code, and that before code. A code without a
    // localisation entry gives an empty text.
    if (error.message) return error.message->Text();
    if (!error.message_code.empty()) return L10N::GetLocalizedOrInputValue(error.message_code);
    return ActionsErrorsCodes::LocalizationCodes.Contains(error.code)
               ? ActionsErrorsCodes::GetLocalizedValue(error.code)
               : "";
}

Task<ActionEventListener::State> ActionEventListener::Wait(ActionStates targetWaitingState, CancellationToken token) {
    const auto hasEnded = [this, targetWaitingState] {
        return _state.ActionState == targetWaitingState || _state.ActionState == ActionStates::ClientExecutionFailed ||
               _state.ActionState == ActionStates::ReceivedFromServerInternalError ||
               _state.ActionState == ActionStates::ReceivedFromServerExecutionFailed;
    };
    // After a cancelled token the returned state may be neither the target nor a failure, so the
    // caller has to check it.
    co_await Frame::Until(hasEnded, token).Quietly();
    co_return _state;
}

} // namespace orvanta
