/*
 * Wraps the methods of IGameHub so that a caller gets a result instead of an exception. A SafeCall
 * field stores its request in a callable and gives it to InvokeHubMethodSafe, which awaits
 * ImplicitConnect, then runs the callable on the open hub and wraps the answer or the error. The
 * logger and the game are held by reference and have to outlive the hub.
 */
#pragma once

#include "net/hub/GameHubClient.h"
#include "net/hub/HalvexSafeHubResult.h"
#include "net/hub/IHalvexConnection.h"

namespace orvanta {

class HalvexGame;
class Logger;

// The calls of the realtime server that never raise: each makes sure that the connection is up, then gives the answer
// or the error that stopped it. A token ends only the connecting; once sent, a call runs to its end.
class HalvexSafeHub : public RefCounted {
public:
    using Calls = IGameHub<GameHubClient>;
    template <class T> using Result = Task<HalvexSafeHubResult<T>>;

    // Takes what the server's call takes, and a token: `hub.PrefGetKey(request, token)`.
    template <auto Method> class SafeCall;
    // Takes the answer and request types out of the member pointer, so a further call needs just
    // one more field below. It matches methods that return a Task and take their requests by const
    // reference.
    template <class Answer, class... Request, Task<Answer> (Calls::*Method)(const Request&...)> class SafeCall<Method> {
    public:
        using Value = std::conditional_t<std::is_void_v<Answer>, NoValue, Answer>;
        explicit SafeCall(HalvexSafeHub& hub) : _hub(hub) {}
        // The requests come by value and move into the callable, which lives in the coroutine
        // frame of InvokeHubMethodSafe. The method can therefore go on reading them by reference
        // until its answer has come, long after the caller's arguments are gone.
        Result<Value> operator()(Request... request, CancellationToken token) const {
            return _hub.InvokeHubMethodSafe<Value>(
                [... request = std::move(request)](GameHubClient& hub) { return (hub.*Method)(request...); },
                std::move(token));
        }

    private:
        HalvexSafeHub& _hub;
    };

    HalvexSafeHub(Logger& logger, HalvexGame& halvexGame) : _logger(logger), _halvexGame(halvexGame) {}

    // Each of these fields refers to the hub that it was made in, so a copied hub would have
    // fields that still call the first one. They are initialised before _logger and _halvexGame,
    // which works because the constructor of SafeCall only stores the reference.
    const SafeCall<&Calls::ChatSquadAddMessageAsync> ChatSquadAddMessageAsync{*this};
    const SafeCall<&Calls::ChatSquadHistoryAsync> ChatSquadHistoryAsync{*this};
    const SafeCall<&Calls::ChatGlobalChatAddMessageAsync> ChatGlobalChatAddMessageAsync{*this};
    const SafeCall<&Calls::ChatGlobalChatHistoryAsync> ChatGlobalChatHistoryAsync{*this};
    const SafeCall<&Calls::TranslateMessageAsync> TranslateMessageAsync{*this};
    // The one field whose name differs from that of its method.
    const SafeCall<&Calls::DonateUnit> DonateUnitToSquad{*this};
    const SafeCall<&Calls::InstantReplaySubscribe> InstantReplaySubscribe{*this};
    const SafeCall<&Calls::InstantReplayStart> InstantReplayStart{*this};
    const SafeCall<&Calls::InstantReplayUpdate> InstantReplayUpdate{*this};
    const SafeCall<&Calls::InstantReplayBattleMessage> InstantReplayBattleMessage{*this};
    const SafeCall<&Calls::PrefGetKey> PrefGetKey{*this};
    const SafeCall<&Calls::PrefCreateOrUpdateKey> PrefCreateOrUpdateKey{*this};
    const SafeCall<&Calls::PrefListKeys> PrefListKeys{*this};
    const SafeCall<&Calls::PrefListUpdatedKeys> PrefListUpdatedKeys{*this};
    const SafeCall<&Calls::PrefGetUpdatedKey> PrefGetUpdatedKey{*this};
    const SafeCall<&Calls::SendStatistics> SendStatistics{*this};
    const SafeCall<&Calls::SyncQueueTransportAsync> SyncQueueTransportAsync{*this};
    const SafeCall<&Calls::SyncQueueActiveTransportAsync> SyncQueueActiveTransportAsync{*this};
    const SafeCall<&Calls::TopSquads> TopSquads{*this};
    const SafeCall<&Calls::SquadChallengeStatus> SquadChallengeStatus{*this};
    const SafeCall<&Calls::TopUsers> TopUsers{*this};
    Result<Halvex::SquadWarResponse> GetSquadWarInfo(Halvex::SquadWarId squadWarId, Halvex::SquadId squadId,
                                                     CancellationToken token);
    Result<Halvex::TopSquadsForMicropassResponse>
    TopSquadsForMicropass(Halvex::MicroPassId passId, Halvex::SquadId targetSquadId, CancellationToken token);

private:
    Result<Ref<IHalvexConnection>> ImplicitConnect(CancellationToken token);
    template <class T, class Invoke> Result<T> InvokeHubMethodSafe(Invoke invoke, CancellationToken token);

    Logger& _logger;
    HalvexGame& _halvexGame;
};

// Has to stay in the header, as the fields instantiate it wherever they are called.
template <class T, class Invoke>
HalvexSafeHub::Result<T> HalvexSafeHub::InvokeHubMethodSafe(Invoke invoke, CancellationToken token) {
    // The result lives in the frame until the end and holds the connection by a Ref, so the
    // connection outlasts the call.
    const auto connected = co_await ImplicitConnect(token);
    if (connected.IsError()) co_return connected.GetError();
    try {
        // A Ref of its own keeps the client alive during the wait, even if the connection lets go
        // of it meanwhile.
        const Ref<GameHubClient> hub = connected.GetValue()->Hub();
        // A method that answers void has nothing to wrap: SafeCall then picks NoValue as T, and an
        // empty NoValue says that the call has ended well.
        if constexpr (std::is_same_v<T, NoValue>) {
            co_await invoke(*hub);
            co_return NoValue();
        } else {
            co_return co_await invoke(*hub);
        }
    } catch (...) {
        // The awaiting is done inside the try, so an error raised while the answer is pending ends
        // here too.
        co_return std::current_exception();
    }
}

} // namespace orvanta
