/*
 * Turns typed hub calls into a method id with arguments, and incoming ids back into typed
 * messages. One list of calls is expanded twice: into the bodies of IGameHub, and into the ids
 * whose answers are accepted. A body hashes its own name and goes through Send to the SendCall of
 * the deriving class, where the client waits for an answer and the view only notifies. Broadcasts
 * take the other way: a table leads from the id to a function that decodes the data and calls the
 * receiver.
 */
#include "net/hub/GameHubClient.h"

#include "engine/base/Log.h"
#include "net/hub/IGameHubReceiver.h"
#include "net/messages/ChatMessages.h"
#include "net/messages/DonationMessages.h"
#include "net/messages/InstantReplayMessages.h"
#include "net/messages/KeyValueMessages.h"
#include "net/messages/NoticeMessages.h"
#include "net/messages/SquadWarMessages.h"
#include "net/messages/StatisticsMessages.h"
#include "net/messages/SyncMessages.h"
#include "net/messages/SystemInformationRequest.h"
#include "net/messages/TopMessages.h"

namespace orvanta {

using namespace Halvex;

IGameHubReceiver::~IGameHubReceiver() = default;

// Every call of the hub: its answer, its name, and what it sends.
#define HUB_CALLS(CALL)                                                                                                \
    CALL(ChatAddMessageResponse, ChatSquadAddMessageAsync, (const ChatAddMessageRequest& request), request)            \
    CALL(ChatHistoryResponse, ChatSquadHistoryAsync, (const ChatHistoryRequest& request), request)                     \
    CALL(ChatAddMessageResponse, ChatGlobalChatAddMessageAsync, (const ChatAddMessageRequest& request), request)       \
    CALL(ChatHistoryResponse, ChatGlobalChatHistoryAsync, (const ChatHistoryRequest& request), request)                \
    CALL(TranslateMessageResponse, TranslateMessageAsync, (const TranslateMessageRequest& request), request)           \
    CALL(void, Login, ())                                                                                              \
    CALL(void, Ping, ())                                                                                               \
    CALL(DonateUnitResponse, DonateUnit, (const DonateUnitRequest& request), request)                                  \
    CALL(InstantReplaySubscribeResponse, InstantReplaySubscribe, (const InstantReplaySubscribeRequest& request),       \
         request)                                                                                                      \
    CALL(void, InstantReplayStart, (const InstantReplayStartRequest& request), request)                                \
    CALL(void, InstantReplayUpdate, (const InstantReplayUpdateRequest& request), request)                              \
    CALL(void, InstantReplayBattleMessage, (const InstantReplayBattleMessageRequest& request), request)                \
    CALL(TavikKeyValuePairResponse, PrefGetKey, (const PrefsGetKeyRequest& request), request)                          \
    CALL(TavikKeyValuePairResponse, PrefCreateOrUpdateKey, (const PrefsCreateOrUpdateKeyRequest& request), request)    \
    CALL(TavikKeyValuePairListResponse, PrefListKeys, (const PrefsListKeysRequest& request), request)                  \
    CALL(TavikKeyValuePairListResponse, PrefListUpdatedKeys, (const PrefsListUpdatedKeysRequest& request), request)    \
    CALL(TavikKeyValuePairResponse, PrefGetUpdatedKey, (const PrefsGetUpdatedKeyRequest& request), request)            \
    CALL(Halvex::SquadWarResponse, GetSquadWarInfo, (SquadWarId squadWarId, SquadId squadId), squadWarId, squadId)     \
    CALL(SquadWarResponse, GetSquadWarInfoData, (const SquadWarRequest& request), request)                             \
    CALL(void, SendStatistics, (const SendStatisticsRequest& request), request)                                        \
    CALL(void, SendDeviceStatistics, (const SystemInformationRequest& request), request)                               \
    CALL(SyncQueueTransportResponse, SyncQueueTransportAsync, (const SyncQueueTransportRequest& request), request)     \
    CALL(SyncQueueActiveTransportResponse, SyncQueueActiveTransportAsync,                                              \
         (const SyncQueueActiveTransportRequest& request), request)                                                    \
    CALL(TopSquadsResponse, TopSquads, ())                                                                             \
    CALL(SquadChallengeStatusResponse, SquadChallengeStatus, ())                                                       \
    CALL(TopUsersResponse, TopUsers, ())                                                                               \
    CALL(TopSquadsForMicropassResponse, TopSquadsForMicropass, (const TopSquadsForMicroPassRequest& request), request)

// The id is the hash of the method's name as written in the list. Parameters come in their own
// parentheses, so that their commas don't split the macro's arguments. __VA_OPT__ puts a comma
// only before real arguments: Login becomes Send<void>(MethodId("Login")), GetSquadWarInfo passes
// its id, then squadWarId and squadId.
#define DEFINE_CALL(Result, Name, Parameters, ...)                                                                     \
    template <class Sender> Task<Result> IGameHub<Sender>::Name Parameters {                                           \
        return Send<Result>(MethodId(#Name) __VA_OPT__(, ) __VA_ARGS__);                                               \
    }
// Has to stand before the explicit instantiations below: they take in just the members that are
// defined by then.
HUB_CALLS(DEFINE_CALL)

template <class Result, class... Arguments>
Task<Result> GameHubClient::SendCall(int32_t methodId, const Arguments&... args) {
    return Call<Result>(methodId, args...);
}

// Nothing comes back from Notify, so the result is made here, and each Result but void needs a
// default constructor. A DonateUnitResponse from this path tells nothing about what the server
// did.
template <class Result, class... Arguments>
Task<Result> GameHubClient::FireAndForgetClient::SendCall(int32_t methodId, const Arguments&... args) {
    _client->Notify(methodId, args...);
    // Void has no value to hand to Done, so it needs a branch of its own, and the other one must
    // not be compiled for it.
    if constexpr (std::is_void_v<Result>)
        return Task<>::Done();
    else
        return Task<Result>::Done(Result());
}

// Emits all the calls for both senders in this one place. A third kind of sender would need its
// own line here, as the bodies can't be seen from the header.
template class IGameHub<GameHubClient>;
template class IGameHub<GameHubClient::FireAndForgetClient>;

// Not a coroutine, so the error leaves at the call itself and not through the task. Even a caller
// who drops the task gets it.
Task<> GameHubClient::FireAndForgetClient::DisposeAsync() const {
    throw InvalidOperationError("DisposeAsync is not supported by a view that waits for no answer");
}

Task<> GameHubClient::FireAndForgetClient::WaitForDisconnect() const {
    throw InvalidOperationError("WaitForDisconnect is not supported by a view that waits for no answer");
}

// The base owns the adapter, but the adapter only refers to the logger. The logger therefore has
// to live as long as the client.
GameHubClient::GameHubClient(IGameHubReceiver& receiver, Logger& logger)
    : HubClient(std::make_unique<HubClientLoggerAdapter>(logger))
    , _receiver(receiver) {}

namespace {

// One row of the table below. A plain function pointer, unlike a std::function, lets the whole
// table be built at compile time.
struct Broadcast {
    int32_t id;
    void (*deliver)(IGameHubReceiver& receiver, BytesView data);
};

// Used only inside decltype, so it needs no body. It deduces the message type from a receiver's
// method: &IGameHubReceiver::OnSquadLeft gives SquadLeftResponse.
template <class Message> Message MessageOf(void (IGameHubReceiver::*)(const Message&));

// The method is a template argument, so the lambda captures nothing and converts to a function
// pointer. The name is given once more as text because the id is its hash; the compiler doesn't
// compare the two, so they have to be kept equal by hand.
template <auto Method> constexpr Broadcast Entry(std::string_view name) {
    return {MethodId(name), [](IGameHubReceiver& receiver, BytesView data) {
                (receiver.*Method)(DecodeMessage<decltype(MessageOf(Method))>(data));
            }};
}

// The order is free, since rows are found by id. A receiver method without a row here isn't called
// by this client.
constexpr Broadcast broadcasts[] = {
    Entry<&IGameHubReceiver::OnUserOnlineInSquadGroup>("OnUserOnlineInSquadGroup"),
    Entry<&IGameHubReceiver::OnUserOfflineInSquadGroup>("OnUserOfflineInSquadGroup"),
    Entry<&IGameHubReceiver::OnChatNewMessageInSquadChat>("OnChatNewMessageInSquadChat"),
    Entry<&IGameHubReceiver::OnChatNewMessageInGlobalChat>("OnChatNewMessageInGlobalChat"),
    Entry<&IGameHubReceiver::OnOnlineUpdated>("OnOnlineUpdated"),
    Entry<&IGameHubReceiver::OnUnitDonatedToSomeone>("OnUnitDonatedToSomeone"),
    Entry<&IGameHubReceiver::OnUnitDonatedToUs>("OnUnitDonatedToUs"),
    Entry<&IGameHubReceiver::OnSquadKicked>("OnSquadKicked"),
    Entry<&IGameHubReceiver::OnSquadJoined>("OnSquadJoined"),
    Entry<&IGameHubReceiver::OnSquadLeft>("OnSquadLeft"),
    Entry<&IGameHubReceiver::OnSquadChanged>("OnSquadChanged"),
    Entry<&IGameHubReceiver::OnSquadWarBattle>("OnSquadWarBattle"),
    Entry<&IGameHubReceiver::OnSquadWarStateChanged>("OnSquadWarStateChanged"),
    Entry<&IGameHubReceiver::OnForceDisconnect>("OnForceDisconnect"),
    Entry<&IGameHubReceiver::OnForceReload>("OnForceReload"),
    Entry<&IGameHubReceiver::OnInGameNotice>("OnInGameNotice"),
    Entry<&IGameHubReceiver::OnInstantReplayStart>("OnInstantReplayStart"),
    Entry<&IGameHubReceiver::OnInstantReplaySubscribeFromUser>("OnInstantReplaySubscribeFromUser"),
    Entry<&IGameHubReceiver::OnInstantReplayUpdate>("OnInstantReplayUpdate"),
    Entry<&IGameHubReceiver::OnInstantReplayBattleMessage>("OnInstantReplayBattleMessage"),
};

// Takes the result and the name and lets the rest fall into the unused dots. The comma after the
// last id is allowed in an initializer.
#define ID_OF_CALL(Result, Name, ...) MethodId(#Name),
constexpr int32_t calls[] = {HUB_CALLS(ID_OF_CALL)};

} // namespace

// The data is decoded only after a row was found, so the content of an unknown broadcast is never
// looked at.
void GameHubClient::OnBroadcastEvent(int32_t methodId, BytesView data) {
    const auto known = std::ranges::find(broadcasts, methodId, &Broadcast::id);
    if (known != std::end(broadcasts)) known->deliver(_receiver, data);
}

// The bytes go on undecoded, because the result type isn't known here. The table only tells the
// ids of the contract from others.
void GameHubClient::OnResponseEvent(int32_t methodId, PendingCall& call, BytesView data) {
    if (std::ranges::find(calls, methodId) != std::end(calls)) call.Complete(data);
}

void HubClientLoggerAdapter::Error(std::exception_ptr error, std::string_view message) {
    _logger.Write(LogLevel::Error, message, std::move(error));
}
void HubClientLoggerAdapter::Information(std::string_view message) {
    _logger.Write(LogLevel::Information, message);
}
void HubClientLoggerAdapter::Debug(std::string_view message) {
    _logger.Write(LogLevel::Debug, message);
}
void HubClientLoggerAdapter::Trace(std::string_view message) {
    _logger.Write(LogLevel::Trace, message);
}

} // namespace orvanta
