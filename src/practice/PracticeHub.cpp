/*
 * Answers the calls of connected clients and sends them broadcasts. Serve runs once for each
 * connection: it looks up the called method in _calls, which the constructor fills, and the
 * handler works on the state of the game. Chat lines of players and of the computer's mates meet
 * in Publish, which keeps them, saves and then broadcasts, while changes to online records go
 * through ChangeOnline. The list _sessions decides who hears a broadcast, and an empty list also
 * tells late callers that the game may be gone.
 */
#include "practice/PracticeHub.h"

#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "engine/base/Guid.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/base/text/Json.h"
#include "net/messages/ChatMessages.h"
#include "net/messages/KeyValueMessages.h"
#include "net/messages/NoticeMessages.h"
#include "net/messages/StatisticsMessages.h"
#include "net/messages/SyncMessages.h"
#include "practice/PracticeFiles.h"
#include "practice/PracticeGame.h"
#include "practice/PracticePlayer.h"
#include "practice/squads/PracticeSquads.h"
#include "sync/records/ChatMessage.h"

namespace orvanta {

using namespace Halvex;

static constexpr const char* globalRoom = "global";
static constexpr size_t linesKept = 200;  // of each chat
static constexpr int32_t mateAnswers = 5; // that are written in the texts

PracticeHub::PracticeHub(PracticeGame& game) : _game(game) {
    On("ChatSquadAddMessageAsync", this, &PracticeHub::AddSquadLine);
    On("ChatSquadHistoryAsync", this, &PracticeHub::SquadHistory);
    On("ChatGlobalChatAddMessageAsync", this, &PracticeHub::AddGlobalLine);
    On("ChatGlobalChatHistoryAsync", this, &PracticeHub::GlobalHistory);
    On("TranslateMessageAsync", this, &PracticeHub::Translate);
    On("PrefGetKey", this, &PracticeHub::GetNote);
    On("PrefGetUpdatedKey", this, &PracticeHub::GetNewerNote);
    On("PrefCreateOrUpdateKey", this, &PracticeHub::SetNote);
    On("PrefListKeys", this, &PracticeHub::ListNotes);
    On("PrefListUpdatedKeys", this, &PracticeHub::ListNewerNotes);
    On("SendStatistics", this, &PracticeHub::TakeStatistics);
    // On wraps answers that are ready at once. Synchronise may have to wait, so it is entered by
    // hand and returns its own task. The Ref keeps the session alive during that wait, since the
    // call brings a mere reference.
    _calls[MethodId("SyncQueueActiveTransportAsync")] = [this](PracticeSession& session, BytesView payload) {
        return Synchronise(Ref(&session), DecodeMessage<SyncQueueActiveTransportRequest>(payload));
    };
    // The payload of these calls is not even decoded, and the answer is empty.
    const Call nothing = [](PracticeSession&, BytesView) { return Task<Bytes>::Done(Bytes()); };
    for (const char* name : {"Ping", "SendDeviceStatistics"}) _calls[MethodId(name)] = nothing;
    // Who is there is told at Login and not when the connection opens: the newcomer hears of his
    // mates, then they hear of him.
    _calls[MethodId("Login")] = [this](PracticeSession& session, BytesView) {
        ShowMates(session);
        SayIfOnline(session.Player->Name, /*online=*/true);
        return Task<Bytes>::Done(Bytes());
    };
    for (const auto& [uid, player] : _game.State().Players) LoadOnline(*player);
}

// A coroutine that lasts as long as the connection, hence the parameters by value. A newer
// connection of the same player pushes out the older one, and the cleanup at the end runs whether
// the peer stops by itself or with an error.
Task<> PracticeHub::Serve(DuplexCall call, Ref<PracticePlayer> player) {
    const auto session = New<PracticeSession>();
    session->Player = player;
    // The handler holds a bare pointer because the session owns the peer and the peer owns the
    // handler: a Ref in the capture would keep both alive for good. The Ref made inside protects
    // the session for the length of the call.
    session->Peer = New<HubPeer>(std::move(call), [this, raw = session.get()](int32_t methodId, Bytes payload) {
        const Ref<PracticeSession> asking(raw);
        const auto known = _calls.find(methodId);
        if (known == _calls.end()) throw RpcError(RpcCode::Unknown, "there is no such method");
        asking->Player->HeardAt = static_cast<int32_t>(_game.NowMilliseconds() / 1000);
        return known->second(*asking, payload);
    });
    // The loop goes over a copy because the Serve of a closed peer erases its session from
    // _sessions. The new session joins the list afterwards, so it doesn't close itself.
    for (const Ref<PracticeSession>& other : std::vector(_sessions)) {
        if (other->Player != player) continue;
        Tell(*other, "OnForceDisconnect",
             ForceDisconnectResponse{ForceDisconnectReason::LoggedInFromAnotherDevice, {}});
        other->Peer->Close();
    }
    _sessions.push_back(session);
    if (OnArrival) OnArrival(*player);
    const Ref<HubPeer> peer = session->Peer;
    // The error is held back until the cleanup below is done, and goes on to the caller at the
    // very end.
    std::exception_ptr error;
    try {
        co_await peer->Run();
    } catch (...) {
        // The client has gone, or sent what nobody may send.
        error = std::current_exception();
    }
    peer->Close();
    // Close empties the list beforehand, so nothing is erased then and OnDeparture stays silent.
    // When a second connection has pushed out this one, the erase succeeds but the player is still
    // here through the other session, so neither his squad nor OnDeparture hears of a departure.
    const bool hasLeft = std::erase(_sessions, session) > 0; // and the server has not ended
    // Somebody may still hold the session, for example a sync request that is waiting. Tell sends
    // nothing to a session without a peer.
    session->Peer = nullptr;
    const bool isStillHere = std::ranges::any_of(_sessions, [&](const auto& other) { return other->Player == player; });
    if (!isStillHere) SayIfOnline(player->Name, /*online=*/false);
    if (!isStillHere && hasLeft && OnDeparture) OnDeparture(*player);
    if (error) std::rethrow_exception(error);
}

// The list is emptied before the first peer is closed. A Serve that ends because of it then finds
// no sessions, and SayIfOnline leaves the game alone.
void PracticeHub::Close() {
    for (const Ref<PracticeSession>& session : std::exchange(_sessions, {})) session->Peer->Close();
}

// ---- Squads

bool PracticeHub::IsIn(const PracticeSquad& squad, const PracticeSession& session) const {
    return !session.Player->IsGuest && _game.Squads().Of(session.Player->Name) == &squad;
}

PracticeSquad& PracticeHub::SquadOf(const PracticeSession& session) const {
    PracticeSquad* squad = session.Player->IsGuest ? nullptr : _game.Squads().Of(session.Player->Name);
    if (!squad) throw RpcError(RpcCode::Unknown, "the player is in no squad");
    return *squad;
}

// Every third of the computer's players is away.
void PracticeHub::ShowMates(PracticeSession& session) {
    const std::string own = session.Player->Name;
    const PracticeSquad* squad = session.Player->IsGuest ? nullptr : _game.Squads().Of(own);
    if (!squad) return;
    for (size_t place = 0; place < squad->Members.size(); ++place) {
        const UserName name(squad->Members[place].Name);
        // The place counts all members and not just the computer's: one of the computer's players
        // at place 2, 5 or 8 is away, at 0, 1, 3 or 4 he is there. A person is there while he has
        // a session.
        const bool isThere = _game.Squads().IsComputer(name.ToString()) ? place % 3 != 2 : Named(name) != nullptr;
        if (isThere && name != own) Tell(session, "OnUserOnlineInSquadGroup", UserJoinedResponse{name});
    }
}

void PracticeHub::SayIfOnline(const std::string& player, bool online) {
    if (_sessions.empty()) return; // The game itself may have ended.
    const PracticeSquad* squad = _game.Squads().Of(player);
    if (!squad) return;
    for (const Ref<PracticeSession>& other : _sessions) {
        if (other->Player->Name == player || !IsIn(*squad, *other)) continue;
        if (online)
            Tell(*other, "OnUserOnlineInSquadGroup", UserJoinedResponse{UserName(player)});
        else
            Tell(*other, "OnUserOfflineInSquadGroup", UserLeftResponse{UserName(player)});
    }
}

// The pointer belongs to _sessions and is good only while the session stays in that list.
PracticeSession* PracticeHub::Named(const UserName& name) const {
    for (const Ref<PracticeSession>& session : _sessions) {
        if (session->Player->Name == name.ToString()) return session.get();
    }
    return nullptr;
}

// The battles that it tells of have ended with the server.
void PracticeHub::LoadOnline(const PracticePlayer& player) {
    const Dictionary* kept = (*player.Kept)["online"].AsDictionary();
    if (!kept) return;
    OnlineRecordData& record = _onlines[player.Name];
    ReadFields(*kept, record);
    record.LiveBattleSectionAttacker = record.LiveBattleSectionDefender = record.LiveBattleSectionInvasionCampaign = {};
}

// The change is applied to the record in memory, which then gets a higher version, is kept with
// the player and goes to all sessions, his own included. A name that belongs to no player in the
// state still gets a record and a broadcast, but nothing is kept for it.
void PracticeHub::ChangeOnline(const std::string& name, const std::function<void(OnlineRecordData&)>& change,
                               const std::string& token) {
    PracticePlayer* player = _game.State().Named(name);
    if (player && !_onlines.contains(name)) LoadOnline(*player); // He has a new name.
    OnlineRecordData& record = _onlines[name];
    change(record);
    // Clients keep the newest version, and may have met an earlier server.
    record.Version = std::max(record.Version + 1, static_cast<int32_t>(_game.NowMilliseconds() / 1000));
    if (player) player->Kept->Set("online", WriteField(record));
    TellAll("OnOnlineUpdated", OnlineUpdateResponse{UserName(name), record, record.Version, OnlineToken(token)});
}

// Somebody else may take the former name.
void PracticeHub::Rename(const std::string& former, const std::string& name) {
    _onlines.erase(former);
    // The empty change is enough: the new name is not in _onlines yet, so the kept record is
    // loaded under it, gets a new version and is told to all. The player must bear the new name in
    // the state by now, or his record isn't found.
    ChangeOnline(name, [](auto&) {});
}

void PracticeHub::TakeStatistics(PracticeSession&, const SendStatisticsRequest& request) {
    _game.Statistics().Take(request);
}

// The order matters: the rules are recalled before commands are carried out, and the absence is
// settled before a world is handed over, so the answer already contains both. Session and request
// come by value because they must outlast the waits. If the game gives no answer, the response
// goes out without type and data being set.
Task<Bytes> PracticeHub::Synchronise(Ref<PracticeSession> session, SyncQueueActiveTransportRequest request) {
    SyncQueueActiveTransportResponse response;
    if (!request.Request) throw RpcError(RpcCode::Unknown, "there is no request");
    const auto& commands = request.Request->StringifiedActions;
    if (commands && !commands->empty()) co_await _game.RecallRules(session->Player);
    if (request.Request->NeedWorld == 1) co_await _game.SettleAbsence(session->Player);
    if (const Ref<Dictionary> answer = _game.Answer(*session->Player, *request.Request)) {
        const std::string text =
            Json::Write(_game.Distort && !session->Player->IsGuest ? _game.Distort(answer) : answer);
        response.ResponseType = SyncQueueActiveTransportResponseType::TsServerResponse;
        response.Data = Bytes(text.begin(), text.end());
    }
    co_return EncodeMessage(response);
}

// Chats

static MessageEntry EntryOf(const PracticeChatLine& line) {
    MessageEntry entry;
    // At is in milliseconds, while a tick is 100 nanoseconds, so a millisecond has 10'000 of them.
    // For 1'700'000'000'123 the whole seconds give the date, and the remaining 123 add 1'230'000
    // ticks.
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

// Uid and name come from the session and the moment from Publish, so whatever the request says
// about them has no effect. A request without a message becomes an empty line.
ChatAddMessageResponse PracticeHub::AddLine(PracticeSession& session, const ChatAddMessageRequest& request,
                                            const std::string& room, const PracticeSquad* squad) {
    const MessageEntry written = request.Message.value_or(MessageEntry());
    PracticeChatLine line;
    line.Uid = session.Player->Uid;
    line.Name = session.Player->Name;
    line.Text = written.Message.value_or("");
    line.Payload = written.Payload.value_or("");
    line.Kind = static_cast<int32_t>(written.MessageType);
    return Publish(std::move(line), room, squad, request.Nonce);
}

// Without a squad the line goes to everybody. The author's own connection hears the broadcast too,
// besides the answer that is returned to him, and both carry his nonce.
ChatAddMessageResponse PracticeHub::Publish(PracticeChatLine line, const std::string& room, const PracticeSquad* squad,
                                            const std::optional<std::string>& nonce) {
    std::vector<PracticeChatLine>& lines = _game.State().Chats[room];
    // No two lines have one moment.
    line.At = std::max(_game.NowMilliseconds(), lines.empty() ? 0 : lines.back().At + 1);
    lines.push_back(line);
    // One line comes in at a time, so dropping one is enough: the 201st pushes out the oldest.
    if (lines.size() > linesKept) lines.erase(lines.begin());
    _game.Save();

    ChatAddMessageResponse answer;
    answer.Message = EntryOf(line);
    answer.Nonce = nonce;
    if (squad)
        TellSquad(*squad, "OnChatNewMessageInSquadChat", answer);
    else
        TellAll("OnChatNewMessageInGlobalChat", answer);
    return answer;
}

ChatAddMessageResponse PracticeHub::AddSquadLine(PracticeSession& session, const ChatAddMessageRequest& request) {
    const PracticeSquad& squad = SquadOf(session);
    const std::string name = session.Player->Name;
    const auto isHis = [&](const PracticeChatLine& line) { return line.Name == name; };
    // Counted before the new line is added, and only among the lines that are still kept.
    const auto known = std::ranges::count_if(_game.State().Chats[squad.Room()], isHis);
    const bool isTalk = request.Message && request.Message->MessageType == ChatMessageMode::Message;
    // At first somebody greets him, whatever he has sent.
    if (isTalk || known == 0) AnswerTo(name, "practice_mate_answers_" + std::to_string(known % mateAnswers)).Forget();
    return AddLine(session, request, squad.Room(), &squad);
}

// The text is a record in JSON, as clients write it.
void PracticeHub::SayToSquad(const PracticeSquad& squad, const std::string& speaker, ChatMessage& message) {
    const PracticePlayer* player = _game.Squads().PlayerNamed(speaker);
    PracticeChatLine line;
    message.id = _game.NowMilliseconds();
    message.timestamp = static_cast<int32_t>(message.id / 1000);
    message.sender_name = line.Name = speaker;
    message.sender_uid = line.Uid = player ? player->Uid : "";
    message.sender_squad_name = squad.Name;
    message.squad_id = squad.Id;
    if (player) message.sender_level = DictionaryUtils::Get(*player->World, "user", "stats", "level");
    const auto member = std::ranges::find(squad.Members, speaker, &PracticeMember::Name);
    if (member != squad.Members.end()) message.sender_squad_role = static_cast<int32_t>(member->Role);
    if (message.locale.empty()) message.locale = "en";
    line.Text = line.Payload = Json::Write(Value(WriteFields(message)), {.SkipNone = true});
    line.Kind = static_cast<int32_t>(message.type);
    Publish(std::move(line), squad.Room(), &squad, Guid::Create().ToText()); // Clients keep no line without a nonce.
}

// The texts come by value because they must survive the delay, after which the caller's own are
// gone. SpeakTo looks up sessions and squad afresh afterwards, as they may have changed meanwhile.
Task<> PracticeHub::AnswerTo(std::string name, std::string text) {
    co_await Frame::Delay(2, TimeKind::Real);
    SpeakTo(name, text);
}

void PracticeHub::SpeakTo(const std::string& name, const std::string& text) {
    // With no sessions left the game isn't touched, for it may have ended during the delay.
    const PracticeSquad* squad = _sessions.empty() ? nullptr : _game.Squads().Of(name);
    if (!squad) return;
    std::vector<std::string> mates = _game.Squads().MatesOf(name);
    std::erase_if(mates, [this](const std::string& mate) { return !_game.Squads().IsComputer(mate); });
    if (mates.empty()) return;
    // The mask leaves 0 to 65535, so the remainder is a valid place even if the hash is negative.
    // With 4 mates a masked value of 10 picks the mate at place 2, and the same text stays with
    // him while the list of mates is the same.
    const std::string& mate = mates[(Strings::Hash(text) & 0xffff) % mates.size()]; // Each has his own words.
    const auto message = New<ChatMessage>();
    // This has to come before the text is chosen, because Say picks it by the message's locale.
    if (const PracticePlayer* player = _game.State().Named(name)) message->locale = player->Locale;
    message->message = FormatOrAsIs(_game.Content().Say(text, message->locale), name);
    SayToSquad(*squad, mate, *message);
}

ChatAddMessageResponse PracticeHub::AddGlobalLine(PracticeSession& session, const ChatAddMessageRequest& request) {
    return AddLine(session, request, globalRoom, nullptr);
}

// There is no translator here: the text comes back marked with the language that it should have.
TranslateMessageResponse PracticeHub::Translate(PracticeSession&, const TranslateMessageRequest& request) {
    return {request, "[" + request.TargetLocale.ToString() + "] " + request.Message.value_or("")};
}

// The newest ones before the moment asked for, oldest first.
ChatHistoryResponse PracticeHub::History(const std::string& room, const ChatHistoryRequest& request) const {
    // Without a moment in the request, no line is too new.
    const int64_t until = request.From ? request.From->UnixMilliseconds() : std::numeric_limits<int64_t>::max();
    ChatHistoryResponse response;
    response.History.emplace();
    for (const PracticeChatLine& line : _game.State().Chats[room]) {
        if (line.At < until) response.History->push_back(EntryOf(line));
    }
    std::vector<MessageEntry>& found = *response.History;
    const auto wanted = static_cast<size_t>(std::max(request.Amount, 0));
    // Of 30 lines found with 20 wanted, the first 10 go. A negative amount counts as 0 and leaves
    // none.
    if (found.size() > wanted) found.erase(found.begin(), found.end() - static_cast<ptrdiff_t>(wanted));
    response.Amount = static_cast<int32_t>(found.size());
    if (!found.empty()) {
        response.FromTimestamp = found.front().Timestamp;
        response.UntilTimestamp = found.back().Timestamp;
    }
    return response;
}

ChatHistoryResponse PracticeHub::SquadHistory(PracticeSession& session, const ChatHistoryRequest& request) {
    const PracticeSquad* squad = _game.Squads().Of(session.Player->Name);
    // Asking without a squad gives a bare response, whereas writing without one is an error.
    return squad ? History(squad->Room(), request) : ChatHistoryResponse();
}

ChatHistoryResponse PracticeHub::GlobalHistory(PracticeSession&, const ChatHistoryRequest& request) {
    return History(globalRoom, request);
}

// Notes: the player's key-value store, and what the maker writes for all

using PracticeNotes = OrderedMap<std::string, PracticeNote>;

static PracticeNotes ReadNews(const PracticeGame& game) {
    PracticeNotes notes;
    const Ref<Dictionary> news = PracticeFiles::Tree(game.Content().Folder() + "/news.json");
    // The version is always 1, so GetNewerNote returns a piece of news to a client that knows no
    // version of it, and just the key to one that has version 1.
    for (const auto& [key, texts] : *news) notes[std::string(key)] = {Json::Write(texts), /*Version=*/1};
    return notes;
}

// The result is a copy in both cases, so callers must hold on to it while they use pointers into
// it.
static PracticeNotes NotesFor(const PracticeSession& session, const PracticeGame& game, std::optional<bool> isPublic) {
    return isPublic.value_or(false) ? ReadNews(game) : session.Player->Notes;
}

// Without a note the pair carries the key alone; this is how clients learn that there is nothing,
// or nothing newer.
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
    const PracticeNotes notes = NotesFor(session, _game, request.PublicKey);
    return {PairOf(key, notes.Find(key))};
}

TavikKeyValuePairResponse PracticeHub::GetNewerNote(PracticeSession& session,
                                                    const PrefsGetUpdatedKeyRequest& request) {
    const std::string key = request.Key.value_or("");
    const PracticeNotes notes = NotesFor(session, _game, request.PublicKey);
    const PracticeNote* note = notes.Find(key);
    // If the note has version 3, a client that knows 2 gets it in full, and one that knows 3 gets
    // the bare key.
    return {PairOf(key, note && note->Version > request.Version.value_or(0) ? note : nullptr)};
}

TavikKeyValuePairResponse PracticeHub::SetNote(PracticeSession& session, const PrefsCreateOrUpdateKeyRequest& request) {
    const std::string key = request.Key.value_or("");
    PracticeNote& note = session.Player->Notes[key];
    // A writer has to name the version that he has seen, or -1 to overwrite any. If two have both
    // read version 4, the first write makes it 5 and the second is refused.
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
    for (const auto& [key, note] : NotesFor(session, _game, request.PublicKey)) {
        // The filter is the beginning of a key, and without one all keys match.
        if (!key.starts_with(request.Filter.value_or(""))) continue;
        response.KeyValuePairs->push_back(PairOf(key, &note));
        // Key and version stay, so a client can compare versions without loading the texts.
        if (!request.WithData.value_or(false)) response.KeyValuePairs->back().Value.reset();
    }
    return response;
}

// Looks only at the keys that the client lists, and only in the player's own notes. A key listed
// without a version counts as version 0, and notes that haven't changed are left out.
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
