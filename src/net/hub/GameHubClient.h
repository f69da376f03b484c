/*
 * Declares the typed calls of the hub once and lets two classes send them. IGameHub finds its
 * sender at compile time: it casts itself to the deriving class and calls SendCall there, without
 * virtual functions. GameHubClient sends and waits, while the view from FireAndForget sends
 * through that same client and returns at once. Broadcasts and answers come in through the two
 * overridden hooks of HubClient.
 */
#pragma once

#include "engine/outside/HubClient.h"
#include "net/Fwd.h"

namespace orvanta {

class IGameHubReceiver;

// What the game asks of the realtime server. Peers know each call by the hash of its name, so no name here may change.
template <class Sender> class IGameHub {
public:
    // The bodies come from the list in the source file. A row there without a declaration here
    // doesn't compile; a declaration without a row fails at linking once it is used.
    Task<Halvex::ChatAddMessageResponse> ChatSquadAddMessageAsync(const Halvex::ChatAddMessageRequest& request);
    Task<Halvex::ChatHistoryResponse> ChatSquadHistoryAsync(const Halvex::ChatHistoryRequest& request);
    Task<Halvex::ChatAddMessageResponse> ChatGlobalChatAddMessageAsync(const Halvex::ChatAddMessageRequest& request);
    Task<Halvex::ChatHistoryResponse> ChatGlobalChatHistoryAsync(const Halvex::ChatHistoryRequest& request);
    Task<Halvex::TranslateMessageResponse> TranslateMessageAsync(const Halvex::TranslateMessageRequest& request);
    Task<> Login();
    Task<> Ping();
    Task<Halvex::DonateUnitResponse> DonateUnit(const Halvex::DonateUnitRequest& request);
    Task<Halvex::InstantReplaySubscribeResponse>
    InstantReplaySubscribe(const Halvex::InstantReplaySubscribeRequest& request);
    Task<> InstantReplayStart(const Halvex::InstantReplayStartRequest& request);
    Task<> InstantReplayUpdate(const Halvex::InstantReplayUpdateRequest& request);
    Task<> InstantReplayBattleMessage(const Halvex::InstantReplayBattleMessageRequest& request);
    Task<Halvex::TavikKeyValuePairResponse> PrefGetKey(const Halvex::PrefsGetKeyRequest& request);
    Task<Halvex::TavikKeyValuePairResponse> PrefCreateOrUpdateKey(const Halvex::PrefsCreateOrUpdateKeyRequest& request);
    Task<Halvex::TavikKeyValuePairListResponse> PrefListKeys(const Halvex::PrefsListKeysRequest& request);
    Task<Halvex::TavikKeyValuePairListResponse> PrefListUpdatedKeys(const Halvex::PrefsListUpdatedKeysRequest& request);
    Task<Halvex::TavikKeyValuePairResponse> PrefGetUpdatedKey(const Halvex::PrefsGetUpdatedKeyRequest& request);
    // The one call with two arguments. They travel as separate values, not as one request, so
    // their order is part of the contract.
    Task<Halvex::SquadWarResponse> GetSquadWarInfo(Halvex::SquadWarId squadWarId, Halvex::SquadId squadId);
    Task<Halvex::SquadWarResponse> GetSquadWarInfoData(const Halvex::SquadWarRequest& request);
    Task<> SendStatistics(const Halvex::SendStatisticsRequest& request);
    Task<> SendDeviceStatistics(const Halvex::SystemInformationRequest& request);
    Task<Halvex::SyncQueueTransportResponse> SyncQueueTransportAsync(const Halvex::SyncQueueTransportRequest& request);
    Task<Halvex::SyncQueueActiveTransportResponse>
    SyncQueueActiveTransportAsync(const Halvex::SyncQueueActiveTransportRequest& request);
    Task<Halvex::TopSquadsResponse> TopSquads();
    Task<Halvex::SquadChallengeStatusResponse> SquadChallengeStatus();
    Task<Halvex::TopUsersResponse> TopUsers();
    Task<Halvex::TopSquadsForMicropassResponse>
    TopSquadsForMicropass(const Halvex::TopSquadsForMicroPassRequest& request);

private:
    // The cast is valid because Sender derives from IGameHub<Sender>. SendCall is private in both
    // senders, which is why they name this base as a friend.
    template <class Result, class... Arguments> Task<Result> Send(int32_t methodId, const Arguments&... arguments) {
        return static_cast<Sender*>(this)->template SendCall<Result>(methodId, arguments...);
    }
};

// The client's end of the hub: every call ends with the server's answer.
class GameHubClient : public HubClient, public IGameHub<GameHubClient> {
public:
    // The same calls, none of which waits for an answer or reports a failure: what they give is empty.
    class FireAndForgetClient : public IGameHub<FireAndForgetClient> {
    public:
        // Gives a copy that shares the client, so code written for either kind of hub can ask for
        // the view.
        FireAndForgetClient FireAndForget() const { return *this; }
        Task<> DisposeAsync() const; // both raise: this is only a view
        Task<> WaitForDisconnect() const;

    private:
        // Lets the client alone make views, through the private constructor.
        friend class GameHubClient;
        friend class IGameHub<FireAndForgetClient>;
        explicit FireAndForgetClient(GameHubClient& client) : _client(&client) {}
        template <class Result, class... Arguments> Task<Result> SendCall(int32_t methodId, const Arguments&... args);
        // A counted reference: the view keeps its client alive even after others have let go of
        // it.
        Ref<GameHubClient> _client;
    };

    // The caller hands this to Connect; the client doesn't apply it by itself.
    static constexpr std::string_view Path = "/IGameHub/Connect";

    GameHubClient(IGameHubReceiver& receiver, Logger& logger);
    FireAndForgetClient FireAndForget() { return FireAndForgetClient(*this); }

protected:
    void OnBroadcastEvent(int32_t methodId, BytesView data) override; // unknown ones are ignored, here and below
    void OnResponseEvent(int32_t methodId, PendingCall& call, BytesView data) override;

private:
    friend class IGameHub<GameHubClient>;
    template <class Result, class... Arguments> Task<Result> SendCall(int32_t methodId, const Arguments&... args);
    // Not owned. The receiver has to outlive the client, as broadcasts are delivered straight to
    // it.
    IGameHubReceiver& _receiver;
};

// Keeps files that include this header from instantiating the calls themselves, so they get by
// without the macro and its bodies.
extern template class IGameHub<GameHubClient>;
extern template class IGameHub<GameHubClient::FireAndForgetClient>;

// Hands the hub's own messages to the game's log.
class HubClientLoggerAdapter : public HubLog {
public:
    // Keeps only a reference, while the adapter itself belongs to the hub client.
    explicit HubClientLoggerAdapter(Logger& logger) : _logger(logger) {}
    void Error(std::exception_ptr error, std::string_view message) override;
    void Information(std::string_view message) override;
    void Debug(std::string_view message) override;
    void Trace(std::string_view message) override;

private:
    Logger& _logger;
};

} // namespace orvanta
