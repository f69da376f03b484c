/*
 * Loads, parses and sends messages for two chats, the squad's and the global one. Paging is
 * written once: LoadMore gets a Room that names the repository, the pending request, the client
 * call and the signal of one chat, and Announce tells the listeners when a page has come. Sending
 * goes through CreateChatMessage, which packs a ChatMessage as JSON into the entry for the client.
 * Stored entries take the way back through ToSyncDataChatMessage, where unreadable ones drop out.
 */
#include "net/hub/HalvexGameChat.h"

#include "app/signals/ChatSignals.h"
#include "app/signals/SquadRoomSignals.h"
#include "core/io/CoreCryptoUtils.h"
#include "core/settings/BuildSettingsAsset.h"
#include "engine/base/Guid.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Json.h"
#include "features/rewards/NickNameHelper.h"
#include "localisation/LocaleManager.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "platform/links/ShareUtils.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/ChatMessage.h"
#include "sync/records/SquadInfo.h"

namespace orvanta {

using namespace Halvex;

// Holds what differs between the two chats as pointers to members and functions, so that one
// LoadMore serves both and a chat's repository, request and signal stay together.
struct HalvexGameChat::Room {
    HalvexChatRepository HalvexGameChatClient::*Repository;
    // The request in flight for this chat. Each chat has its own, so the two can load side by
    // side.
    Result<ChatHistoryResponse> HalvexGameChat::*Loading;
    Result<ChatHistoryResponse> (HalvexGameChatClient::*Request)(ChatHistoryRequest, CancellationToken);
    // A plain function pointer, so the lambdas below can capture nothing and get the signal bus as
    // an argument.
    void (*Tell)(SignalBus& signals, ChatHistoryResponse page);
    std::string_view Name, Operation;

    static const Room Squad, Global;
};

const HalvexGameChat::Room HalvexGameChat::Room::Squad = {&HalvexGameChatClient::RepositorySquad,
                                                          &HalvexGameChat::_loadingSquad,
                                                          &HalvexGameChatClient::ChatSquadHistory,
                                                          [](SignalBus& signals, ChatHistoryResponse page) {
                                                              signals.Fire(
                                                                  ChatSquadChatHistoryReceivedSignal{std::move(page)});
                                                          },
                                                          "squad",
                                                          "LoadMoreSquadChatHistory"};
const HalvexGameChat::Room HalvexGameChat::Room::Global = {
    &HalvexGameChatClient::RepositoryGlobal,
    &HalvexGameChat::_loadingGlobal,
    &HalvexGameChatClient::ChatGlobalChatHistory,
    [](SignalBus& signals, ChatHistoryResponse page) {
        signals.Fire(ChatGlobalChatHistoryReceivedSignal{std::move(page)});
    },
    "global chat",
    "LoadMoreGlobalChatHistory"};

HalvexGameChat::HalvexGameChat(LoggerOf<HalvexGameChat>& logger, UserInfo& userInfo, LocaleManager& localeManager,
                               HalvexGameChatClient& client, BuildSettingsAsset& buildSettings, SyncQueue& syncQueue,
                               NickNameHelper& nickNameHelper, LibModel& libModel, SignalBus& signalBus)
    : _logger(logger)
    , _userInfo(userInfo)
    , _localeManager(localeManager)
    , _client(client)
    , _buildSettings(buildSettings)
    , _syncQueue(syncQueue)
    , _nickNameHelper(nickNameHelper)
    , _libModel(libModel)
    , _signalBus(signalBus) {
    _signalBus.Subscribe<OnSquadLeftSignal>(this, &HalvexGameChat::OnSquadLeft);
    _signalBus.Subscribe<OnSquadKickedSignal>(this, &HalvexGameChat::OnSquadKicked);
}

// The signal can concern another member as well, whose leaving must not wipe our messages.
void HalvexGameChat::OnSquadLeft(const OnSquadLeftSignal& signal) {
    if (signal.Response.UserUid != _userInfo.uniqueIdentifier()) return;
    _logger.Write(LogLevel::Information, "We left the squad. Cleaning up chat messages");
    ClearSquadChatHistory();
}

void HalvexGameChat::OnSquadKicked(const OnSquadKickedSignal& signal) {
    if (signal.Response.UserUid != _userInfo.uniqueIdentifier()) return;
    _logger.Write(LogLevel::Information, "We've been kicked from the squad. Cleaning up chat messages");
    ClearSquadChatHistory();
}

// Keeps the order of the input and pairs each message with the entry it came from, so a caller can
// still hand that entry to TranslateGameMessage. Entries that do not parse are left out: three
// entries with one unreadable give two pairs.
HalvexGameChat::Parsed
HalvexGameChat::ParseMessagesToSquadChatMessages(const std::vector<Ref<GameMessageEntry>>& messages) const {
    Parsed parsed;
    for (const Ref<GameMessageEntry>& entry : messages) {
        if (Ref<ChatMessage> message = entry->ToSyncDataChatMessage()) {
            parsed.push_back({entry, std::move(message)});
        } else {
            _logger.Write(LogLevel::Trace, nullptr, "Can't parse message from chat {0}",
                          entry->MessageEntry.Timestamp.ToText());
        }
    }
    return parsed;
}

HalvexGameChat::Parsed HalvexGameChat::SquadMessagesParsed() const {
    return ParseMessagesToSquadChatMessages(SquadMessages());
}

HalvexGameChat::Parsed HalvexGameChat::GlobalChatMessagesParsed() const {
    return ParseMessagesToSquadChatMessages(GlobalChatMessages());
}

// History

HalvexGameChat::Result<ChatHistoryResponse> HalvexGameChat::LoadMoreSquadChatHistory(int32_t amount,
                                                                                     CancellationToken token) {
    return LoadMore(Room::Squad, amount, std::move(token));
}

HalvexGameChat::Result<ChatHistoryResponse> HalvexGameChat::LoadMoreGlobalChatHistory(int32_t amount,
                                                                                      CancellationToken token) {
    return LoadMore(Room::Global, amount, std::move(token));
}

HalvexGameChat::Result<ChatHistoryResponse> HalvexGameChat::LoadMore(const Room& room, int32_t amount,
                                                                     CancellationToken token) {
    const std::string name(room.Name);
    _logger.Write(LogLevel::Debug, nullptr, "Loading {0} message from {1} history", amount,
                  room.Name == "squad" ? "squad chat" : name);
    if ((_client.*room.Repository).HistoryCompleted) {
        // Listeners still get their signal, with an empty page, so one that waits for it is not
        // left waiting; the caller gets an error.
        room.Tell(_signalBus, ChatHistoryResponse());
        return Result<ChatHistoryResponse>::Done(
            std::make_exception_ptr(Error("Skipping " + name + " history request because history is completed")));
    }
    Result<ChatHistoryResponse>& loading = this->*room.Loading;
    if (loading.IsPending()) {
        _logger.Write(LogLevel::Warning, nullptr,
                      "Hey! You've called {0} multiple times without waiting for result! Fix you code!",
                      room.Operation);
        // The second caller shares the first one's page: its own amount and token are not used,
        // and it adds no second signal, since this path does not go through Announce.
        return loading;
    }
    ChatHistoryRequest request;
    request.Amount = amount;
    // Stays unset while no message has a time; once the oldest known one is from second 5, it is
    // 5.
    request.From = (_client.*room.Repository).OldestTimestamp();
    // The field keeps the client's own task, not the one from Announce. That one is still running
    // while listeners are called, so a listener asking for the next page would be handed the old
    // page's task.
    loading = (_client.*room.Request)(request, std::move(token));
    return Announce(room, loading);
}

// When the signal comes, nothing is loading: a listener may ask for the next page.
HalvexGameChat::Result<ChatHistoryResponse> HalvexGameChat::Announce(const Room& room,
                                                                     Result<ChatHistoryResponse> page) {
    const auto result = co_await page;
    // An error fires no signal; it reaches just those who hold the result.
    if (result.IsValue()) room.Tell(_signalBus, result.GetValue());
    co_return result;
}

// Sending

void HalvexGameChat::AddDefaultFieldsForMessage(ChatMessage& message) {
    // Counter plus clock: with the counter at 3 and the clock at 1000 the id is 1003, and the next
    // one in the same second is 1004.
    message.id = static_cast<int32_t>(_nextMessageId++ + DateTime::UtcNow().UnixSeconds());
    message.timestamp = _syncQueue.ServerTimeSec();
    message.sender_uid = _userInfo.uniqueIdentifier();
    message.sender_name = _userInfo.userName();
    message.sender_level = _userInfo.level;
    message.sender_user_params = New<UserParams>();
    message.sender_user_params->hasGoldenPass = _nickNameHelper.GoldNickName();
    message.locale = _localeManager.CurrentLocale();
    const Ref<SquadBasicInfo> squad = _libModel.m_ourSquadBasicInfo;
    // Outside a squad the squad fields keep their defaults, and the message is sent all the same.
    if (!_libModel.IsInSquad() || !squad) return;
    // Role and id are skipped along with the name, so this method fills either all three squad
    // fields or none.
    if (squad->name.empty()) {
        _logger.Write(LogLevel::Error, "Error adding default fields: squad name is empty!");
        return;
    }
    message.sender_squad_role = squad->role;
    message.squad_id = _libModel.squadId;
    message.sender_squad_name = squad->name;
}

// Works in two steps: the stored fields first, then values computed by methods of the message,
// which replace a field of the same name and do not pass the filter for empty texts.
static std::string TextOf(const ChatMessage& message) { // texts that say nothing stay out
    const Ref<Dictionary> fields = WriteFields(message);
    auto kept = New<Dictionary>();
    for (const auto& [name, value] : *fields) {
        // AsText gives nothing for a value that is not text, so such values are kept: 0 stays, ""
        // goes.
        if (!value.AsText() || !value.AsText()->empty()) kept->Set(name, value);
    }
    const Dictionary derived{{"limit_donated", message.limit_donated()},
                             {"limit_left", message.limit_left()},
                             {"max_user_limit", message.max_user_limit()},
                             {"user_limit", message.user_limit()},
                             {"limit", message.limit()},
                             {"in_squad", message.in_squad()},
                             {"MessageFromApprentice", message.MessageFromApprentice()}};
    for (const auto& [name, value] : derived) kept->Set(name, value);
    return Json::Write(Value(kept), {.SkipNone = true});
}

// The order matters: text and type first, then the default fields, then configureMessage, which
// can therefore override what was set before. The JSON is written after that, so a change made to
// the message later would not be sent.
ChatAddMessageRequest HalvexGameChat::CreateChatMessage(std::string text, ChatMessageMode mode,
                                                        const std::function<void(ChatMessage&)>& configureMessage) {
    const auto message = New<ChatMessage>();
    message->message = std::move(text);
    message->type = mode;
    AddDefaultFieldsForMessage(*message);
    if (configureMessage) configureMessage(*message);

    MessageEntry entry;
    entry.Locale = Halvex::Locale(_localeManager.CurrentLocale());
    // Message holds the whole JSON and not just the words typed; ParseMessagesToSquadChatMessages
    // expects that form and drops plain text.
    entry.Message = entry.Payload = TextOf(*message);
    entry.MessageType = mode;
    entry.Name = UserName(_userInfo.userName());
    entry.UserUid = Halvex::UserUid(_userInfo.uniqueIdentifier());
    ChatAddMessageRequest request;
    request.Message = std::move(entry);
    request.Censor = true;
    // New for each request: the chat repository keeps one message per nonce, so a reused one would
    // make the second message vanish there.
    request.Nonce = Guid::Create().ToText();
    return request;
}

HalvexGameChat::Result<ChatAddMessageResponse> HalvexGameChat::SendMessageToGlobalRoom(std::string text,
                                                                                       CancellationToken token) {
    _logger.Write(LogLevel::Debug, "Sending a message to the global chat");
    co_return co_await _client.SendMessageToGlobalChat(
        CreateChatMessage(std::move(text), ChatMessageMode::GlobalChatMessage, nullptr), std::move(token));
}

HalvexGameChat::Result<ChatAddMessageResponse>
HalvexGameChat::SendMessageToSquadRoom(std::string text, std::function<void(ChatMessage&)> configureMessage,
                                       CancellationToken token) {
    _logger.Write(LogLevel::Debug, "Sending a message to the squad's chat");
    co_return co_await _client.SendMessageToSquadChat(
        CreateChatMessage(std::move(text), ChatMessageMode::Message, configureMessage), std::move(token));
}

HalvexGameChat::Result<ChatAddMessageResponse> HalvexGameChat::SendReplayToSquadRoom(ShareReplayOptions options) {
    _logger.Write(LogLevel::Debug, "Starting sharing replay in squad");
    // Captures options by value and runs inside CreateChatMessage after the defaults, which is why
    // it can replace the type Message with ShareReplayMessage.
    const auto describe = [this, options](ChatMessage& message) {
        message.type = ChatMessageMode::ShareReplayMessage;
        // Plain base64 may contain + and /, which have a meaning of their own in a URL.
        message.replay_ident = Core::CryptoUtils::ConvertBase64ToUrlFriendly(options.ReplayIdent);
        message.attacker_squad = options.AttackerSquad;
        message.attacker_squad_badge =
            options.AttackerSquadBadge ? options.AttackerSquadBadge : Badge::GetDefaultBage();
        message.attacker_name = options.AttackerName;
        message.attacker_user_params = options.AttackerUserParams;
        message.defender_name = options.Defender;
        message.defender_user_params = options.DefenderUserParams;
        message.percent = options.Percent;
        message.stars = options.Stars;
        message.trophy_count = options.TrophyCount;
        message.ai_version = _buildSettings.aiVersion;
        message.is_attack = options.IsAttack;
        message.damage_percent = options.DamagePercent;
        message.is_squad_war_replay = options.IsSquadWarReplay;
    };
    // The token is empty, so a caller has no way to cancel this sending.
    return SendMessageToSquadRoom(ShareUtils::GenerateReplayShareString(options.Attacker, options.Defender), describe,
                                  {});
}

// Translates just the words inside the JSON. The translation is stored in the entry itself and the
// same entry is returned, so others that hold it see the result too; a failed call leaves an
// earlier translation in place.
HalvexGameChat::Result<Ref<GameMessageEntry>>
HalvexGameChat::TranslateGameMessage(Ref<GameMessageEntry> entry, std::string target, CancellationToken token) {
    _logger.Write(LogLevel::Debug, nullptr, "Translating a chat message to {0}", target);
    const Ref<ChatMessage> message = entry->ToSyncDataChatMessage();
    if (!message) co_return std::make_exception_ptr(Error("Can't convert message to syncdata"));
    const auto result = co_await _client.Translate({message->message, Halvex::Locale(target)}, std::move(token));
    if (result.IsError()) co_return result.GetError();
    entry->TranslationResponse = result.GetValue();
    co_return entry;
}

} // namespace orvanta
