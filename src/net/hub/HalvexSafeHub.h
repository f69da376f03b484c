#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "net/Fwd.h"
#include "net/hub/HalvexSafeHubResult.h"

namespace orvanta {

class GameHubClient;
class HalvexGame;
class IHalvexConnection;
class Logger;
template <class Sender> class IGameHub;

// Calls to the realtime server that never raise: each makes sure that the connection is up, then gives the answer or
// the error that stopped it. A token ends only the connecting; once sent, a call runs to its end.
class HalvexSafeHub : public RefCounted {
public:
    template <class T> using Result = Task<HalvexSafeHubResult<T>>;

    HalvexSafeHub(Logger& logger, HalvexGame& halvexGame) : _logger(logger), _halvexGame(halvexGame) {}

    Result<Halvex::ChatAddMessageResponse> ChatSquadAddMessageAsync(Halvex::ChatAddMessageRequest request,
                                                                    CancellationToken token);
    Result<Halvex::ChatHistoryResponse> ChatSquadHistoryAsync(Halvex::ChatHistoryRequest request,
                                                              CancellationToken token);
    Result<Halvex::ChatAddMessageResponse> ChatGlobalChatAddMessageAsync(Halvex::ChatAddMessageRequest request,
                                                                         CancellationToken token);
    Result<Halvex::ChatHistoryResponse> ChatGlobalChatHistoryAsync(Halvex::ChatHistoryRequest request,
                                                                   CancellationToken token);
    Result<Halvex::TranslateMessageResponse> TranslateMessageAsync(Halvex::TranslateMessageRequest request,
                                                                   CancellationToken token);
    Result<Halvex::DonateUnitResponse> DonateUnitToSquad(Halvex::DonateUnitRequest request, CancellationToken token);
    Result<Halvex::InstantReplaySubscribeResponse> InstantReplaySubscribe(Halvex::InstantReplaySubscribeRequest request,
                                                                          CancellationToken token);
    Result<NoValue> InstantReplayStart(Halvex::InstantReplayStartRequest request, CancellationToken token);
    Result<NoValue> InstantReplayUpdate(Halvex::InstantReplayUpdateRequest request, CancellationToken token);
    Result<NoValue> InstantReplayBattleMessage(Halvex::InstantReplayBattleMessageRequest request,
                                               CancellationToken token);
    Result<Halvex::TavikKeyValuePairResponse> PrefGetKey(Halvex::PrefsGetKeyRequest request, CancellationToken token);
    Result<Halvex::TavikKeyValuePairResponse> PrefCreateOrUpdateKey(Halvex::PrefsCreateOrUpdateKeyRequest request,
                                                                    CancellationToken token);
    Result<Halvex::TavikKeyValuePairListResponse> PrefListKeys(Halvex::PrefsListKeysRequest request,
                                                               CancellationToken token);
    Result<Halvex::TavikKeyValuePairListResponse> PrefListUpdatedKeys(Halvex::PrefsListUpdatedKeysRequest request,
                                                                      CancellationToken token);
    Result<Halvex::TavikKeyValuePairResponse> PrefGetUpdatedKey(Halvex::PrefsGetUpdatedKeyRequest request,
                                                                CancellationToken token);
    Result<Halvex::SquadWarResponse> GetSquadWarInfo(Halvex::SquadWarId squadWarId, Halvex::SquadId squadId,
                                                     CancellationToken token);
    Result<NoValue> SendStatistics(Halvex::SendStatisticsRequest request, CancellationToken token);
    Result<Halvex::SyncQueueTransportResponse> SyncQueueTransportAsync(Halvex::SyncQueueTransportRequest request,
                                                                       CancellationToken token);
    Result<Halvex::SyncQueueActiveTransportResponse>
    SyncQueueActiveTransportAsync(Halvex::SyncQueueActiveTransportRequest request, CancellationToken token);
    Result<Halvex::TopSquadsResponse> TopSquads(CancellationToken token);
    Result<Halvex::SquadChallengeStatusResponse> SquadChallengeStatus(CancellationToken token);
    Result<Halvex::TopUsersResponse> TopUsers(CancellationToken token);
    Result<Halvex::TopSquadsForMicropassResponse>
    TopSquadsForMicropass(Halvex::MicroPassId passId, Halvex::SquadId targetSquadId, CancellationToken token);

private:
    Result<Ref<IHalvexConnection>> ImplicitConnect(CancellationToken token);
    template <class T, class Invoke> Result<T> InvokeHubMethodSafe(Invoke invoke, CancellationToken token);
    template <class Answer, class Request>
    auto Send(Task<Answer> (IGameHub<GameHubClient>::*call)(const Request&), Request request, CancellationToken token);
    template <class Answer> auto Send(Task<Answer> (IGameHub<GameHubClient>::*call)(), CancellationToken token);

    Logger& _logger;
    HalvexGame& _halvexGame;
};

} // namespace orvanta
