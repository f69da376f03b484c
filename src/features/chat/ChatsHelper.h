#pragma once

#include "core/services/SignalRecord.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class ChatGlobalChatHistoryReceivedSignal;
class ChatMessage;
class ChatNewGlobalMessageSignal;
class ChatNewSquadMessageSignal;
class ChatSquadChatHistoryReceivedSignal;
class HalvexGameChat;
class IGlobalChat;
class ISquadChat;
class LibModel;
class LocaleManager;
class OnlineUpdatedForUidSignal;
class SignalBus;
class ZoIdWebGLLibHelper;
enum class SquadMemberRole : int32_t;

// The squad's chat and the global one as screens show them: newest first, without muted players, and without requests
// that are answered. Screens register, and get a copy of the list after each change.
class ChatsHelper {
public:
    class ResetNewSquadMessagesEventSignal { // all messages of the squad are read
    public:
        SIGNAL_RECORD(ResetNewSquadMessagesEventSignal)
    };
    using Messages = std::vector<Ref<ChatMessage>>;
    static constexpr int32_t DefaultSquadChatMessagesToLoad = 50, DefaultGlobalChatMessagesToLoad = 50;

    ChatsHelper(HalvexGameChat& chat, LibModel& libModel, LocaleManager& localeManager, ZoIdWebGLLibHelper& words,
                SignalBus& signalBus);
    ~ChatsHelper();

    void RegisterToSquadChat(ISquadChat& view);
    void DeregisterFromSquadChat(ISquadChat& view);
    void RegisterToGlobalChat(IGlobalChat& view);
    void DeregisterFromGlobalChat(IGlobalChat& view);

    // What is known is shown at once, unless a page of older messages is wanted and there is one.
    Task<> LoadSquadChatHistory(bool forceLoadNextMessages);
    Task<> LoadGlobalChatHistory(bool forceLoadNextMessages);
    void RefreshSquadChat();
    void RefreshGlobalChat();
    void RemoveSquadChatMessageAfterFadeout(const Ref<ChatMessage>& message);
    Task<> TranslateSquadChatMessage(Ref<ChatMessage> message); // or back
    Task<> TranslateGlobalChatMessage(Ref<ChatMessage> message);
    Task<> SendMessageToSquadChat(std::string text, CancellationToken token);
    Task<> SendMessageToGlobalChat(std::string text, CancellationToken token);

    SquadMemberRole GetOurSquadRole() const; // apprentice without a squad
    bool ApplicationIsAnswered(const ChatMessage& message) const;
    static bool FilterAcceptToSquadChatMessageBySquadRole(const ChatMessage& msg, SquadMemberRole role);

private:
    void FillSquadList();
    void FillGlobalList();
    bool AcceptDonateRequest(ChatMessage& message, const Messages& kept) const;
    void OnSquadHistory();
    void OnGlobalHistory();
    void NewSquadChatMessageHandler(const ChatNewSquadMessageSignal& signal);
    void NewGlobalChatMessageHandler(const ChatNewGlobalMessageSignal& signal);
    void OnOnlineUpdated(const OnlineUpdatedForUidSignal& signal);
    bool IsRegistered(const Handle<ISquadChat>& view) const; // It may close while its rows are made.
    void MarkAsRead();
    Task<bool> Translate(Ref<ChatMessage> message);
    Task<bool> TextIsAllowed(std::string text, CancellationToken token);
    void ClearSquadChat();
    void ClearAll();

    HalvexGameChat& _chat;
    LibModel& _libModel;
    LocaleManager& _localeManager;
    ZoIdWebGLLibHelper& _words;
    SignalBus& _signalBus;
    Messages _squadChatMessages, _globalChatMessages;
    Ref<ChatMessage> _newestSquadMessage; // also of those that are not shown
    std::vector<Handle<ISquadChat>> _squadChats;
    std::vector<Handle<IGlobalChat>> _globalChats;
    Task<> _squadChatHistoryDownloadTask, _globalChatHistoryDownloadTask;
    bool _squadChatHistoryWasRequested = false, _globalChatHistoryWasRequested = false;
};

} // namespace orvanta
