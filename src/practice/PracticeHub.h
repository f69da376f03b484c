#pragma once

#include "engine/outside/Peer.h"
#include "net/hub/GameHubClient.h"
#include "net/messages/OnlineRecord.h"

namespace orvanta {

class PracticeGame;
class ChatMessage;
class PracticePlayer;
class PracticeSquad;
struct PracticeChatLine;

class PracticeSession : public RefCounted { // one signed-in connection
public:
    Ref<PracticePlayer> Player;
    Ref<HubPeer> Peer;
};

// Who is connected, and what they ask of the hub: chats, donations, notes, and the sync requests, which
// it hands to the game.
class PracticeHub : public RefCounted {
public:
    explicit PracticeHub(PracticeGame& game);
    void Close(); // all connections

    Task<> Serve(DuplexCall call, Ref<PracticePlayer> player); // until the client leaves
    // Who is there when the server ends has left by the next start, and nobody is told.
    std::function<void(PracticePlayer&)> OnArrival, OnDeparture;
    template <class Message> void TellAll(std::string_view broadcast, const Message& message) {
        for (const Ref<PracticeSession>& session : _sessions) Tell(*session, broadcast, message);
    }

    template <class Message>
    void TellThose(auto&& areMeant, std::string_view broadcast, const Message& message) { // asked for each player
        for (const Ref<PracticeSession>& session : _sessions) {
            if (areMeant(*session->Player)) Tell(*session, broadcast, message);
        }
    }

    template <class Message>
    void TellSquad(const PracticeSquad& squad, std::string_view broadcast, const Message& message) {
        for (const Ref<PracticeSession>& session : _sessions) {
            if (IsIn(squad, *session)) Tell(*session, broadcast, message);
        }
    }

    template <class Message>
    static void Tell(PracticeSession& session, std::string_view broadcast, const Message& message) {
        if (session.Peer) session.Peer->Broadcast(MethodId(broadcast), EncodeMessage(message));
    }
    PracticeSession* Named(const Halvex::UserName& name) const; // none while he is not connected

    void SayToSquad(const PracticeSquad& squad, const std::string& speaker, ChatMessage& message);
    void SpeakTo(const std::string& name, const std::string& text); // a mate says that key's text, which may name him
    Task<> AnswerTo(std::string name, std::string text);            // the same, after a moment
    void ShowMates(PracticeSession& session);                       // who of his squad is there
    void SayIfOnline(const std::string& player, bool online);       // to his squad

    // What the squad may know of each player. A change is told to all who are connected.
    // Who has changed it by a command, has shown the change already under the command's token.
    void ChangeOnline(const std::string& name, const std::function<void(Halvex::OnlineRecordData&)>& change,
                      const std::string& token = "");
    void Rename(const std::string& former, const std::string& name); // after his name has changed
    const std::map<std::string, Halvex::OnlineRecordData>& Onlines() const { return _onlines; }

    // Lets a method answer a call of the hub. It replaces whoever answered that call before.
    template <class Owner, class Request, class Answer>
    void On(std::string_view name, Owner* owner, Answer (Owner::*method)(PracticeSession&, const Request&)) {
        _calls[MethodId(name)] = [owner, method](PracticeSession& session, BytesView payload) {
            if constexpr (std::is_void_v<Answer>) {
                (owner->*method)(session, DecodeMessage<Request>(payload));
                return Task<Bytes>::Done(Bytes());
            } else {
                return Task<Bytes>::Done(EncodeMessage((owner->*method)(session, DecodeMessage<Request>(payload))));
            }
        };
    }

    template <class Owner, class Answer> // for a call without a request
    void On(std::string_view name, Owner* owner, Answer (Owner::*method)(PracticeSession&)) {
        _calls[MethodId(name)] = [owner, method](PracticeSession& session, BytesView) {
            return Task<Bytes>::Done(EncodeMessage((owner->*method)(session)));
        };
    }

private:
    using Call = std::function<Task<Bytes>(PracticeSession& session, BytesView payload)>;
    bool IsIn(const PracticeSquad& squad, const PracticeSession& session) const;
    void LoadOnline(const PracticePlayer& player);
    PracticeSquad& SquadOf(const PracticeSession& session) const; // An error tells the client when there is none.

    Halvex::ChatAddMessageResponse AddSquadLine(PracticeSession& session, const Halvex::ChatAddMessageRequest& request);
    Halvex::ChatAddMessageResponse AddGlobalLine(PracticeSession& session,
                                                 const Halvex::ChatAddMessageRequest& request);
    Halvex::ChatAddMessageResponse AddLine(PracticeSession& session, const Halvex::ChatAddMessageRequest& request,
                                           const std::string& room, const PracticeSquad* squad);
    Halvex::ChatAddMessageResponse Publish(PracticeChatLine line, const std::string& room, const PracticeSquad* squad,
                                           const std::optional<std::string>& nonce);
    Halvex::TranslateMessageResponse Translate(PracticeSession& session,
                                               const Halvex::TranslateMessageRequest& request);
    Halvex::ChatHistoryResponse SquadHistory(PracticeSession& session, const Halvex::ChatHistoryRequest& request);
    Halvex::ChatHistoryResponse GlobalHistory(PracticeSession& session, const Halvex::ChatHistoryRequest& request);
    Halvex::ChatHistoryResponse History(const std::string& room, const Halvex::ChatHistoryRequest& request) const;
    Halvex::TavikKeyValuePairResponse GetNote(PracticeSession& session, const Halvex::PrefsGetKeyRequest& request);
    Halvex::TavikKeyValuePairResponse GetNewerNote(PracticeSession& session,
                                                   const Halvex::PrefsGetUpdatedKeyRequest& request);
    Halvex::TavikKeyValuePairResponse SetNote(PracticeSession& session,
                                              const Halvex::PrefsCreateOrUpdateKeyRequest& request);
    Halvex::TavikKeyValuePairListResponse ListNotes(PracticeSession& session,
                                                    const Halvex::PrefsListKeysRequest& request);
    Halvex::TavikKeyValuePairListResponse ListNewerNotes(PracticeSession& session,
                                                         const Halvex::PrefsListUpdatedKeysRequest& request);
    void TakeStatistics(PracticeSession& session, const Halvex::SendStatisticsRequest& request);
    Task<Bytes> Synchronise(Ref<PracticeSession> session, Halvex::SyncQueueActiveTransportRequest request);

    PracticeGame& _game;
    std::vector<Ref<PracticeSession>> _sessions;
    std::map<std::string, Halvex::OnlineRecordData> _onlines; // by name
    std::unordered_map<int32_t, Call> _calls;
};

} // namespace orvanta
