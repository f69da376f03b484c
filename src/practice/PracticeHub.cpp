#include "practice/PracticeHub.h"

#include "core/log/zoLog.h"
#include "net/messages/ChatMessages.h"
#include "net/messages/DonationMessages.h"
#include "net/messages/KeyValueMessages.h"
#include "net/messages/NoticeMessages.h"
#include "net/messages/StatisticsMessages.h"
#include "net/messages/SyncMessages.h"
#include "net/messages/TopMessages.h"
#include "practice/PracticeGame.h"
#include "practice/PracticePlayer.h"

#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Json.h"

namespace orvanta {

using namespace Halvex;

static constexpr const char* squadRoom = "squad";
static constexpr const char* globalRoom = "global";
static constexpr size_t linesKept = 200; // of each chat

PracticeHub::PracticeHub(PracticeGame& game) : _game(game) {
    On("ChatSquadAddMessageAsync", this, &PracticeHub::AddSquadLine);
    On("ChatSquadHistoryAsync", this, &PracticeHub::SquadHistory);
    On("ChatGlobalChatAddMessageAsync", this, &PracticeHub::AddGlobalLine);
    On("ChatGlobalChatHistoryAsync", this, &PracticeHub::GlobalHistory);
    On("DonateUnit", this, &PracticeHub::DonateUnit);
    On("PrefGetKey", this, &PracticeHub::GetNote);
    On("PrefGetUpdatedKey", this, &PracticeHub::GetNewerNote);
    On("PrefCreateOrUpdateKey", this, &PracticeHub::SetNote);
    On("PrefListKeys", this, &PracticeHub::ListNotes);
    On("PrefListUpdatedKeys", this, &PracticeHub::ListNewerNotes);
    On("SyncQueueActiveTransportAsync", this, &PracticeHub::Synchronise);
    On("SendStatistics", this, &PracticeHub::TakeStatistics);
    const Call nothing = [](PracticeSession&, BytesView) { return Bytes(); };
    for (const char* name : {"Ping", "SendDeviceStatistics"}) _calls[MethodId(name)] = nothing;
    _calls[MethodId("Login")] = [this](PracticeSession& session, BytesView) {
        Welcome(session);
        return Bytes();
    };
    _calls[MethodId("TopSquads")] = [](PracticeSession&, BytesView) { return EncodeMessage(TopSquadsResponse()); };
    _calls[MethodId("TopUsers")] = [](PracticeSession&, BytesView) { return EncodeMessage(TopUsersResponse()); };
}

Task<> PracticeHub::Serve(DuplexCall call, Ref<PracticePlayer> player) {
    const Ref self(this);
    const auto session = New<PracticeSession>();
    session->Player = player;
    session->Peer = New<HubPeer>(std::move(call), [this, raw = session.get()](int32_t methodId, Bytes payload) {
        const Ref<PracticeSession> asking(raw);
        const auto known = _calls.find(methodId);
        if (known == _calls.end()) throw RpcError(RpcCode::Unknown, "there is no such method");
        return Task<Bytes>::Done(known->second(*asking, payload));
    });
    for (const Ref<PracticeSession>& other : std::vector(_sessions)) {
        if (other->Player != player) continue;
        Tell(*other, "OnForceDisconnect",
             ForceDisconnectResponse{ForceDisconnectReason::LoggedInFromAnotherDevice, {}});
        other->Peer->Close();
    }
    _sessions.push_back(session);
    const Ref<HubPeer> peer = session->Peer;
    std::exception_ptr error;
    try {
        co_await peer->Run();
    } catch (...) {
        error = std::current_exception(); // the client has gone, or sent what nobody may send
    }
    peer->Close();
    std::erase(_sessions, session);
    session->Peer = nullptr;
    const bool isStillHere = std::ranges::any_of(_sessions, [&](const auto& other) { return other->Player == player; });
    if (!isStillHere && !player->IsGuest)
        TellAll("OnUserOfflineInSquadGroup", UserLeftResponse{UserName(player->Name)});
    if (error) std::rethrow_exception(error);
}

void PracticeHub::Close() {
    for (const Ref<PracticeSession>& session : std::exchange(_sessions, {})) session->Peer->Close();
}

void PracticeHub::Welcome(PracticeSession& session) {
    for (const Ref<PracticeSession>& other : _sessions) {
        if (other.get() == &session || other->Player->IsGuest || session.Player->IsGuest) continue;
        Tell(*other, "OnUserOnlineInSquadGroup", UserJoinedResponse{UserName(session.Player->Name)});
        Tell(session, "OnUserOnlineInSquadGroup", UserJoinedResponse{UserName(other->Player->Name)});
    }
    for (const std::string& name : _game.ComputerMembers()) {
        Tell(session, "OnUserOnlineInSquadGroup", UserJoinedResponse{UserName(name)});
    }
}

PracticeSession* PracticeHub::Named(const UserName& name) const {
    for (const Ref<PracticeSession>& session : _sessions) {
        if (session->Player->Name == name.ToString()) return session.get();
    }
    return nullptr;
}

void PracticeHub::ChangeOnline(const std::string& name, const std::function<void(OnlineRecordData&)>& change,
                               const std::string& token) {
    OnlineRecordData& record = _onlines[name];
    change(record);
    // Clients keep the newest version, and may have met an earlier server.
    record.Version = std::max(record.Version + 1, static_cast<int32_t>(_game.NowMilliseconds() / 1000));
    TellAll("OnOnlineUpdated", OnlineUpdateResponse{UserName(name), record, record.Version, OnlineToken(token)});
}

void PracticeHub::TakeStatistics(PracticeSession&, const SendStatisticsRequest& request) {
    _game.Statistics().Take(request);
}

SyncQueueActiveTransportResponse PracticeHub::Synchronise(PracticeSession& session,
                                                          const SyncQueueActiveTransportRequest& request) {
    SyncQueueActiveTransportResponse response;
    if (!request.Request) throw RpcError(RpcCode::Unknown, "there is no request");
    if (const Ref<Dictionary> answer = _game.Answer(*session.Player, *request.Request)) {
        const std::string text = Json::Write(answer);
        response.ResponseType = SyncQueueActiveTransportResponseType::TsServerResponse;
        response.Data = Bytes(text.begin(), text.end());
    }
    return response;
}

// Chats

static MessageEntry EntryOf(const PracticeChatLine& line) {
    MessageEntry entry;
    entry.Timestamp =
        DateTime(DateTime::FromUnixSeconds(line.At / 1000).Ticks() + line.At % 1000 * 10'000, DateTime::Kind::Utc);
    entry.UserUid = UserUid(line.Uid);
    entry.Message = line.Text;
    if (!line.Payload.empty()) entry.Payload = line.Payload;
    entry.Locale = Locale("en");
    entry.MessageType = static_cast<ChatMessageMode>(line.Kind);
    entry.Name = UserName(line.Name);
    return entry;
}

ChatAddMessageResponse PracticeHub::AddLine(PracticeSession& session, const ChatAddMessageRequest& request,
                                            const std::string& room, std::string_view broadcast) {
    const MessageEntry written = request.Message.value_or(MessageEntry());
    PracticeChatLine line;
    line.Uid = session.Player->Uid;
    line.Name = session.Player->Name;
    line.Text = written.Message.value_or("");
    line.Payload = written.Payload.value_or("");
    line.Kind = static_cast<int32_t>(written.MessageType);
    return Publish(std::move(line), room, broadcast, request.Nonce);
}

ChatAddMessageResponse PracticeHub::Publish(PracticeChatLine line, const std::string& room, std::string_view broadcast,
                                            const std::optional<std::string>& nonce) {
    std::vector<PracticeChatLine>& lines = _game.State().Chats[room];
    line.At = std::max(_game.NowMilliseconds(), lines.empty() ? 0 : lines.back().At + 1); // no two have one moment
    lines.push_back(line);
    if (lines.size() > linesKept) lines.erase(lines.begin());
    _game.Save();

    ChatAddMessageResponse answer;
    answer.Message = EntryOf(line);
    answer.Nonce = nonce;
    TellAll(broadcast, answer);
    return answer;
}

ChatAddMessageResponse PracticeHub::AddSquadLine(PracticeSession& session, const ChatAddMessageRequest& request) {
    const std::string name = session.Player->Name;
    const auto& lines = _game.State().Chats[squadRoom];
    const bool isKnown = std::ranges::any_of(lines, [&](const PracticeChatLine& line) { return line.Name == name; });
    if (!isKnown) Greet(name).Forget();
    return AddLine(session, request, squadRoom, "OnChatNewMessageInSquadChat");
}

// One of the computer's members answers who speaks for the first time.
Task<> PracticeHub::Greet(std::string name) {
    const Ref self(this);
    co_await Frame::Delay(2, TimeKind::Real);
    if (_sessions.empty()) co_return;
    const std::string speaker = _game.ComputerMembers().front();
    PracticeChatLine line;
    line.Uid = "computer-" + speaker;
    line.Name = speaker;
    line.Text = "Good to have you with us, " + name + "!";
    Publish(std::move(line), squadRoom, "OnChatNewMessageInSquadChat", {});
}

ChatAddMessageResponse PracticeHub::AddGlobalLine(PracticeSession& session, const ChatAddMessageRequest& request) {
    return AddLine(session, request, globalRoom, "OnChatNewMessageInGlobalChat");
}

// The newest ones before the moment asked for, oldest first.
ChatHistoryResponse PracticeHub::History(const std::string& room, const ChatHistoryRequest& request) const {
    const int64_t until = request.From ? request.From->UnixMilliseconds() : std::numeric_limits<int64_t>::max();
    ChatHistoryResponse response;
    response.History.emplace();
    for (const PracticeChatLine& line : _game.State().Chats[room]) {
        if (line.At < until) response.History->push_back(EntryOf(line));
    }
    std::vector<MessageEntry>& found = *response.History;
    const auto wanted = static_cast<size_t>(std::max(request.Amount, 0));
    if (found.size() > wanted) found.erase(found.begin(), found.end() - static_cast<ptrdiff_t>(wanted));
    response.Amount = static_cast<int32_t>(found.size());
    if (!found.empty()) {
        response.FromTimestamp = found.front().Timestamp;
        response.UntilTimestamp = found.back().Timestamp;
    }
    return response;
}

ChatHistoryResponse PracticeHub::SquadHistory(PracticeSession&, const ChatHistoryRequest& request) {
    return History(squadRoom, request);
}

ChatHistoryResponse PracticeHub::GlobalHistory(PracticeSession&, const ChatHistoryRequest& request) {
    return History(globalRoom, request);
}

// Donations and live replays: from one player to another

DonateUnitResponse PracticeHub::DonateUnit(PracticeSession& session, const DonateUnitRequest& request) {
    const UserName donor(session.Player->Name);
    DonateUnitResponse response;
    response.RecipientName = request.RequesterName;
    response.UnitCode = request.UnitCode;
    response.Token = request.Token;
    response.DonateType = request.DonateType;
    response.SquadWarId = request.SquadWarId;
    const std::string name = request.RequesterName.ToString();
    const bool isComputer = std::ranges::count(_game.ComputerMembers(), name) > 0;
    response.Success = donor != request.RequesterName && (isComputer || _game.State().Named(name) != nullptr);
    if (!response.Success) return response;
    for (const Ref<PracticeSession>& other : _sessions) {
        if (other->Player->Name == name)
            Tell(*other, "OnUnitDonatedToUs",
                 UnitDonatedToUsResponse{donor, request.RequesterName, request.UnitCode, request.DonateType});
        else
            Tell(*other, "OnUnitDonatedToSomeone",
                 UnitDonatedToSomeoneResponse{request.UnitCode, donor, request.RequesterName, request.DonateType});
    }
    return response;
}

// Notes: the player's key-value store

static TavikKeyValuePair PairOf(const std::string& key, const PracticeNote* note) {
    TavikKeyValuePair pair;
    pair.Key = key;
    if (note) {
        pair.Value = note->Text;
        pair.Version = note->Version;
    }
    return pair;
}

TavikKeyValuePairResponse PracticeHub::GetNote(PracticeSession& session, const PrefsGetKeyRequest& request) {
    const std::string key = request.Key.value_or("");
    return {PairOf(key, session.Player->Notes.Find(key))};
}

TavikKeyValuePairResponse PracticeHub::GetNewerNote(PracticeSession& session,
                                                    const PrefsGetUpdatedKeyRequest& request) {
    const std::string key = request.Key.value_or("");
    const PracticeNote* note = session.Player->Notes.Find(key);
    return {PairOf(key, note && note->Version > request.Version.value_or(0) ? note : nullptr)};
}

TavikKeyValuePairResponse PracticeHub::SetNote(PracticeSession& session, const PrefsCreateOrUpdateKeyRequest& request) {
    const std::string key = request.Key.value_or("");
    PracticeNote& note = session.Player->Notes[key];
    if (request.Version != -1 && request.Version != note.Version) {
        throw RpcError(RpcCode::Aborted, "the note has the version " + std::to_string(note.Version));
    }
    note.Text = request.Value.value_or("");
    ++note.Version;
    _game.Save();
    return {PairOf(key, &note)};
}

TavikKeyValuePairListResponse PracticeHub::ListNotes(PracticeSession& session, const PrefsListKeysRequest& request) {
    TavikKeyValuePairListResponse response;
    response.KeyValuePairs.emplace();
    for (const auto& [key, note] : session.Player->Notes) {
        if (!key.starts_with(request.Filter.value_or(""))) continue;
        response.KeyValuePairs->push_back(PairOf(key, &note));
        if (!request.WithData.value_or(false)) response.KeyValuePairs->back().Value.reset();
    }
    return response;
}

TavikKeyValuePairListResponse PracticeHub::ListNewerNotes(PracticeSession& session,
                                                          const PrefsListUpdatedKeysRequest& request) {
    TavikKeyValuePairListResponse response;
    response.KeyValuePairs.emplace();
    for (const TavikKeyValuePair& known : request.Keys.value_or(std::vector<TavikKeyValuePair>())) {
        const std::string key = known.Key.value_or("");
        const PracticeNote* note = session.Player->Notes.Find(key);
        if (note && note->Version > known.Version.value_or(0)) response.KeyValuePairs->push_back(PairOf(key, note));
    }
    return response;
}

} // namespace orvanta
