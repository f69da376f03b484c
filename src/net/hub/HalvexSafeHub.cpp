#include "net/hub/HalvexSafeHub.h"

#include "engine/base/Log.h"
#include "net/hub/GameHubClient.h"
#include "net/hub/HalvexGame.h"
#include "net/hub/IHalvexConnection.h"
#include "net/messages/ChatMessages.h"
#include "net/messages/DonationMessages.h"
#include "net/messages/InstantReplayMessages.h"
#include "net/messages/KeyValueMessages.h"
#include "net/messages/SquadWarMessages.h"
#include "net/messages/StatisticsMessages.h"
#include "net/messages/SyncMessages.h"
#include "net/messages/TopMessages.h"

namespace orvanta {

using namespace Halvex;
using Calls = IGameHub<GameHubClient>;

HalvexSafeHub::Result<Ref<IHalvexConnection>> HalvexSafeHub::ImplicitConnect(CancellationToken token) {
    const Ref game(&_halvexGame);
    const Ref self(this);
    try {
        const Ref<IHalvexConnection> present(game->Connection());
        if (present && present->State.Get() == ConnectionState::Connecting) {
            co_await present->State.Next(token);
        } else if (!present || !present->Hub() || present->State.Get() != ConnectionState::Connected) {
            co_await game->ConnectAsync(token, false);
        }
    } catch (...) {
        _logger.Write(LogLevel::Error, std::current_exception(), "Error in {0}", "ImplicitConnect");
        co_return std::current_exception();
    }
    const Ref<IHalvexConnection> connection(game->Connection());
    if (connection && connection->Hub() && connection->State.Get() == ConnectionState::Connected) co_return connection;
    co_return std::make_exception_ptr(Error("Failed to connect"));
}

template <class T, class Invoke>
HalvexSafeHub::Result<T> HalvexSafeHub::InvokeHubMethodSafe(Invoke invoke, CancellationToken token) {
    const auto connected = co_await ImplicitConnect(token);
    if (connected.IsError()) co_return connected.GetError();
    try {
        const Ref<GameHubClient> hub = connected.GetValue()->Hub();
        if constexpr (std::is_same_v<T, NoValue>) {
            co_await invoke(*hub);
            co_return NoValue();
        } else {
            co_return co_await invoke(*hub);
        }
    } catch (...) {
        co_return std::current_exception();
    }
}

template <class Answer, class Request>
auto HalvexSafeHub::Send(Task<Answer> (Calls::*call)(const Request&), Request request, CancellationToken token) {
    using Value = std::conditional_t<std::is_void_v<Answer>, NoValue, Answer>;
    return InvokeHubMethodSafe<Value>(
        [call, request = std::move(request)](GameHubClient& hub) { return (hub.*call)(request); }, std::move(token));
}

template <class Answer> auto HalvexSafeHub::Send(Task<Answer> (Calls::*call)(), CancellationToken token) {
    return InvokeHubMethodSafe<Answer>([call](GameHubClient& hub) { return (hub.*call)(); }, std::move(token));
}

HalvexSafeHub::Result<ChatAddMessageResponse> HalvexSafeHub::ChatSquadAddMessageAsync(ChatAddMessageRequest request,
                                                                                      CancellationToken token) {
    return Send(&Calls::ChatSquadAddMessageAsync, std::move(request), std::move(token));
}

HalvexSafeHub::Result<ChatHistoryResponse> HalvexSafeHub::ChatSquadHistoryAsync(ChatHistoryRequest request,
                                                                                CancellationToken token) {
    return Send(&Calls::ChatSquadHistoryAsync, std::move(request), std::move(token));
}

HalvexSafeHub::Result<ChatAddMessageResponse>
HalvexSafeHub::ChatGlobalChatAddMessageAsync(ChatAddMessageRequest request, CancellationToken token) {
    return Send(&Calls::ChatGlobalChatAddMessageAsync, std::move(request), std::move(token));
}

HalvexSafeHub::Result<ChatHistoryResponse> HalvexSafeHub::ChatGlobalChatHistoryAsync(ChatHistoryRequest request,
                                                                                     CancellationToken token) {
    return Send(&Calls::ChatGlobalChatHistoryAsync, std::move(request), std::move(token));
}

HalvexSafeHub::Result<TranslateMessageResponse> HalvexSafeHub::TranslateMessageAsync(TranslateMessageRequest request,
                                                                                     CancellationToken token) {
    return Send(&Calls::TranslateMessageAsync, std::move(request), std::move(token));
}

HalvexSafeHub::Result<DonateUnitResponse> HalvexSafeHub::DonateUnitToSquad(DonateUnitRequest request,
                                                                           CancellationToken token) {
    return Send(&Calls::DonateUnit, std::move(request), std::move(token));
}

HalvexSafeHub::Result<InstantReplaySubscribeResponse>
HalvexSafeHub::InstantReplaySubscribe(InstantReplaySubscribeRequest request, CancellationToken token) {
    return Send(&Calls::InstantReplaySubscribe, std::move(request), std::move(token));
}

HalvexSafeHub::Result<NoValue> HalvexSafeHub::InstantReplayStart(InstantReplayStartRequest request,
                                                                 CancellationToken token) {
    return Send(&Calls::InstantReplayStart, std::move(request), std::move(token));
}

HalvexSafeHub::Result<NoValue> HalvexSafeHub::InstantReplayUpdate(InstantReplayUpdateRequest request,
                                                                  CancellationToken token) {
    return Send(&Calls::InstantReplayUpdate, std::move(request), std::move(token));
}

HalvexSafeHub::Result<NoValue> HalvexSafeHub::InstantReplayBattleMessage(InstantReplayBattleMessageRequest request,
                                                                         CancellationToken token) {
    return Send(&Calls::InstantReplayBattleMessage, std::move(request), std::move(token));
}

HalvexSafeHub::Result<TavikKeyValuePairResponse> HalvexSafeHub::PrefGetKey(PrefsGetKeyRequest request,
                                                                           CancellationToken token) {
    return Send(&Calls::PrefGetKey, std::move(request), std::move(token));
}

HalvexSafeHub::Result<TavikKeyValuePairResponse>
HalvexSafeHub::PrefCreateOrUpdateKey(PrefsCreateOrUpdateKeyRequest request, CancellationToken token) {
    return Send(&Calls::PrefCreateOrUpdateKey, std::move(request), std::move(token));
}

HalvexSafeHub::Result<TavikKeyValuePairListResponse> HalvexSafeHub::PrefListKeys(PrefsListKeysRequest request,
                                                                                 CancellationToken token) {
    return Send(&Calls::PrefListKeys, std::move(request), std::move(token));
}

HalvexSafeHub::Result<TavikKeyValuePairListResponse>
HalvexSafeHub::PrefListUpdatedKeys(PrefsListUpdatedKeysRequest request, CancellationToken token) {
    return Send(&Calls::PrefListUpdatedKeys, std::move(request), std::move(token));
}

HalvexSafeHub::Result<TavikKeyValuePairResponse> HalvexSafeHub::PrefGetUpdatedKey(PrefsGetUpdatedKeyRequest request,
                                                                                  CancellationToken token) {
    return Send(&Calls::PrefGetUpdatedKey, std::move(request), std::move(token));
}

HalvexSafeHub::Result<SquadWarResponse> HalvexSafeHub::GetSquadWarInfo(SquadWarId squadWarId, SquadId squadId,
                                                                       CancellationToken token) {
    return Send(&Calls::GetSquadWarInfoData, SquadWarRequest{squadWarId, squadId}, std::move(token));
}

HalvexSafeHub::Result<NoValue> HalvexSafeHub::SendStatistics(SendStatisticsRequest request, CancellationToken token) {
    return Send(&Calls::SendStatistics, std::move(request), std::move(token));
}

HalvexSafeHub::Result<SyncQueueTransportResponse>
HalvexSafeHub::SyncQueueTransportAsync(SyncQueueTransportRequest request, CancellationToken token) {
    return Send(&Calls::SyncQueueTransportAsync, std::move(request), std::move(token));
}

HalvexSafeHub::Result<SyncQueueActiveTransportResponse>
HalvexSafeHub::SyncQueueActiveTransportAsync(SyncQueueActiveTransportRequest request, CancellationToken token) {
    return Send(&Calls::SyncQueueActiveTransportAsync, std::move(request), std::move(token));
}

HalvexSafeHub::Result<TopSquadsResponse> HalvexSafeHub::TopSquads(CancellationToken token) {
    return Send(&Calls::TopSquads, std::move(token));
}

HalvexSafeHub::Result<SquadChallengeStatusResponse> HalvexSafeHub::SquadChallengeStatus(CancellationToken token) {
    return Send(&Calls::SquadChallengeStatus, std::move(token));
}

HalvexSafeHub::Result<TopUsersResponse> HalvexSafeHub::TopUsers(CancellationToken token) {
    return Send(&Calls::TopUsers, std::move(token));
}

HalvexSafeHub::Result<TopSquadsForMicropassResponse>
HalvexSafeHub::TopSquadsForMicropass(MicroPassId passId, SquadId targetSquadId, CancellationToken token) {
    return Send(&Calls::TopSquadsForMicropass, TopSquadsForMicroPassRequest{std::move(passId), targetSquadId},
                std::move(token));
}

} // namespace orvanta
