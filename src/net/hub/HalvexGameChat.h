/*
 * Puts one interface over squad chat and global chat. The plain reads and clears go straight to
 * the two repositories inside HalvexGameChatClient, so this class keeps no message list of its
 * own. Calls that load, send or translate return a task whose result carries either a value or an
 * error. The state kept here is a message counter and one history task per chat. Handlers for
 * leaving a squad and for being kicked from one tie the chat to squad changes.
 */
#pragma once

#include "net/hub/HalvexGameChatClient.h"
#include "sync/records/Badge.h"
#include "sync/records/UserParams.h"

namespace orvanta {

class BuildSettingsAsset;
class LibModel;
class LocaleManager;
class NickNameHelper;
class OnSquadKickedSignal;
class OnSquadLeftSignal;
class SyncQueue;
class UserInfo;

struct ShareReplayOptions { // a replay, as the squad's chat shows it
    std::string Attacker, Defender;
    Ref<UserParams> AttackerUserParams, DefenderUserParams;
    std::string ReplayIdent, AttackerName, AttackerSquad;
    Ref<Badge> AttackerSquadBadge;
    int32_t Percent = 0, Stars = 0, TrophyCount = 0;
    bool IsAttack = false;
    int32_t DamagePercent = 0;
    bool IsSquadWarReplay = false;
};

// The squad's chat and the global one. What a message says travels as a ChatMessage in JSON, so that it may also be a
// request for units, a replay or a question.
class HalvexGameChat {
public:
    // Same shape as the alias in HalvexGameChatClient, so a task from the client can be handed on
    // without conversion.
    template <class T> using Result = Task<HalvexSafeHubResult<T>>;
    // Keeps the stored entry beside the content read from it, so a caller can show Message and
    // still hand Entry to TranslateGameMessage.
    struct ParsedMessage {
        Ref<GameMessageEntry> Entry;
        Ref<ChatMessage> Message;
    };
    using Parsed = std::vector<ParsedMessage>; // oldest first

    HalvexGameChat(LoggerOf<HalvexGameChat>& logger, UserInfo& userInfo, LocaleManager& localeManager,
                   HalvexGameChatClient& client, BuildSettingsAsset& buildSettings, SyncQueue& syncQueue,
                   NickNameHelper& nickNameHelper, LibModel& libModel, SignalBus& signalBus);

    bool SquadHistoryCompleted() const { return _client.RepositorySquad.HistoryCompleted; }
    bool GlobalChatHistoryCompleted() const { return _client.RepositoryGlobal.HistoryCompleted; }
    // Empties the client's own repository, so other readers of that repository lose the messages
    // too, not just callers of this class.
    void ClearSquadChatHistory() { _client.RepositorySquad.Clear(); }
    void ClearGlobalChatHistory() { _client.RepositoryGlobal.Clear(); }
    std::vector<Ref<GameMessageEntry>> SquadMessages() const { return _client.RepositorySquad.MessagesOldestFirst(); }
    std::vector<Ref<GameMessageEntry>> GlobalChatMessages() const {
        return _client.RepositoryGlobal.MessagesOldestFirst();
    }
    Parsed SquadMessagesParsed() const;
    Parsed GlobalChatMessagesParsed() const;
    Parsed ParseMessagesToSquadChatMessages(const std::vector<Ref<GameMessageEntry>>& messages) const;

    // The next older page; a signal tells when it is there. Callers at the same time share one request.
    Result<Halvex::ChatHistoryResponse> LoadMoreSquadChatHistory(int32_t amount, CancellationToken token);
    Result<Halvex::ChatHistoryResponse> LoadMoreGlobalChatHistory(int32_t amount, CancellationToken token);

    Result<Halvex::ChatAddMessageResponse> SendMessageToGlobalRoom(std::string text, CancellationToken token);
    // configureMessage gets the ChatMessage by reference, which lets the caller turn a plain text
    // into one of the richer kinds.
    Result<Halvex::ChatAddMessageResponse> SendMessageToSquadRoom(std::string text,
                                                                  std::function<void(ChatMessage&)> configureMessage,
                                                                  CancellationToken token);
    // Takes no token, unlike the other sends, so the caller has no way to cancel it.
    Result<Halvex::ChatAddMessageResponse> SendReplayToSquadRoom(ShareReplayOptions options);
    Result<Ref<GameMessageEntry>> TranslateGameMessage(Ref<GameMessageEntry> entry, std::string target,
                                                       CancellationToken token); // the same entry, translated

    void AddDefaultFieldsForMessage(ChatMessage& message); // who sends it, and when
    // Returns the request itself rather than a task, so building a message and sending it are
    // separate steps.
    Halvex::ChatAddMessageRequest CreateChatMessage(std::string text, ChatMessageMode mode,
                                                    const std::function<void(ChatMessage&)>& configureMessage);

private:
    // Lets the squad and global versions share LoadMore and Announce; what differs between the two
    // chats is passed in as a Room.
    struct Room;
    Result<Halvex::ChatHistoryResponse> LoadMore(const Room& room, int32_t amount, CancellationToken token);
    Result<Halvex::ChatHistoryResponse> Announce(const Room& room, Result<Halvex::ChatHistoryResponse> page);
    void OnSquadLeft(const OnSquadLeftSignal& signal);
    void OnSquadKicked(const OnSquadKickedSignal& signal);

    Logger& _logger;
    UserInfo& _userInfo;
    LocaleManager& _localeManager;
    HalvexGameChatClient& _client;
    BuildSettingsAsset& _buildSettings;
    SyncQueue& _syncQueue;
    NickNameHelper& _nickNameHelper;
    LibModel& _libModel;
    SignalBus& _signalBus;
    int32_t _nextMessageId = 0;
    // One task for each chat, so a squad page and a global page can be under way independently.
    Result<Halvex::ChatHistoryResponse> _loadingSquad, _loadingGlobal;
};

} // namespace orvanta
