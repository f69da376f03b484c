/*
 * Builds the message lists of both chats from what the chat service holds, and hands them to the
 * registered screens. A loaded page arrives by signal and rebuilds a list from scratch, while a
 * single new message is put in front of the existing one. Screens that are not available are
 * marked to refresh later. For the squad it also tracks the newest message, to save how far the
 * player has read, and lets answered donation requests fade out before they are removed.
 * Translation and sending go through the same service.
 */
#include "features/chat/ChatsHelper.h"

#include "app/managers/MessagesManager.h"
#include "app/signals/ChatSignals.h"
#include "app/signals/SquadSignals.h"
#include "app/signals/SyncSignals.h"
#include "config/ConfigConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/SignalBus.h"
#include "features/chat/ChatMuteHelper.h"
#include "features/chat/IChats.h"
#include "features/events/SpecialEventsHelper.h"
#include "localisation/L10N.h"
#include "localisation/LocaleManager.h"
#include "model/world/LibModel.h"
#include "net/hub/HalvexGameChat.h"
#include "platform/account/UserInfo.h"
#include "platform/account/ZoIdWebGLLibHelper.h"
#include "sync/records/ChatMessage.h"
#include "sync/records/SquadInfo.h"

namespace orvanta {

static constexpr int32_t fadeoutKey = 1; // under which messages keep our mark

// The caller may hold either a name or a uid, so both are compared.
static bool IsFrom(const ChatMessage& message, std::string_view player) {
    return message.sender_name == player || message.sender_uid == player;
}

ChatsHelper::ChatsHelper(HalvexGameChat& chat, LibModel& libModel, LocaleManager& localeManager,
                         ZoIdWebGLLibHelper& words, SignalBus& signalBus)
    : _chat(chat)
    , _libModel(libModel)
    , _localeManager(localeManager)
    , _words(words)
    , _signalBus(signalBus) {
    // The two history signals are how a loaded page gets into the lists; the load methods
    // themselves just wait for the request.
    _signalBus.Subscribe<ChatSquadChatHistoryReceivedSignal>(this, &ChatsHelper::OnSquadHistory);
    _signalBus.Subscribe<ChatGlobalChatHistoryReceivedSignal>(this, &ChatsHelper::OnGlobalHistory);
    _signalBus.Subscribe<ChatNewSquadMessageSignal>(this, &ChatsHelper::NewSquadChatMessageHandler);
    _signalBus.Subscribe<ChatNewGlobalMessageSignal>(this, &ChatsHelper::NewGlobalChatMessageHandler);
    _signalBus.Subscribe<OnlineUpdatedForUidSignal>(this, &ChatsHelper::OnOnlineUpdated);
    _signalBus.Subscribe<OurSquadInfoCleared>(this, &ChatsHelper::ClearSquadChat);
    _signalBus.Subscribe<RestartAppSignal>(this, &ChatsHelper::ClearAll);
}

ChatsHelper::~ChatsHelper() = default;

// ---- Screens

template <class Chat> static void Remove(std::vector<Handle<Chat>>& chats, const Chat* gone) {
    // Handles whose screen is gone are dropped along the way, so a screen that closed without
    // deregistering does not stay in the list.
    std::erase_if(chats, [gone](const Handle<Chat>& chat) { return !chat || chat == gone; });
}

// Any of them may close while another is told something.
template <class Chat> static std::vector<Ref<Chat>> Held(const std::vector<Handle<Chat>>& chats) {
    // The copy also keeps a loop valid when a screen registers or deregisters in the middle of it,
    // since that changes the member list and not this one.
    std::vector<Ref<Chat>> held;
    for (const Handle<Chat>& chat : chats)
        if (chat) held.push_back(chat.Lock());
    return held;
}

void ChatsHelper::RegisterToSquadChat(ISquadChat& view) {
    // Removing it first keeps one entry per screen, so a screen that registers twice is still told
    // once.
    Remove(_squadChats, &view);
    _squadChats.emplace_back(&view);
}

void ChatsHelper::DeregisterFromSquadChat(ISquadChat& view) {
    Remove(_squadChats, &view);
}

void ChatsHelper::RegisterToGlobalChat(IGlobalChat& view) {
    Remove(_globalChats, &view);
    _globalChats.emplace_back(&view);
}

void ChatsHelper::DeregisterFromGlobalChat(IGlobalChat& view) {
    Remove(_globalChats, &view);
}

bool ChatsHelper::IsRegistered(const Handle<ISquadChat>& view) const {
    return view && std::ranges::count(_squadChats, view) > 0;
}

// Resetting the request flag makes the next load count as the first again, so it asks for a page.
// Registered screens stay registered and are not refreshed here.
void ChatsHelper::ClearSquadChat() {
    _squadChatMessages.clear();
    _newestSquadMessage = nullptr;
    _squadChatHistoryWasRequested = false;
}

void ChatsHelper::ClearAll() {
    ClearSquadChat();
    _globalChatMessages.clear();
    _globalChatHistoryWasRequested = false;
}

// ---- History

static Task<> PageOf(HalvexGameChat::Result<Halvex::ChatHistoryResponse> request) {
    // Turns the typed result into a plain task that a member can hold. The answer itself is not
    // needed, as the messages come with the history signal.
    co_await request;
}

Task<> ChatsHelper::LoadSquadChatHistory(bool forceLoadNextMessages) {
    // The flag is set and its old value read in one step. The first call wants a page even without
    // force; a later one without force shows what the service has, and asks again if that is
    // nothing.
    const bool isFirst = !std::exchange(_squadChatHistoryWasRequested, true);
    const bool wantsPage = forceLoadNextMessages || isFirst;
    if (_chat.SquadHistoryCompleted() || (!wantsPage && !_chat.SquadMessages().empty())) {
        OnSquadHistory();
        co_return;
    }
    // One page is loaded at a time. A second caller returns at once without waiting, and its
    // screen gets the page through the signal like the others.
    if (_squadChatHistoryDownloadTask.IsPending()) co_return;
    // The task is stored before it is awaited, so that a call made in the meantime finds it
    // pending.
    _squadChatHistoryDownloadTask = PageOf(_chat.LoadMoreSquadChatHistory(DefaultSquadChatMessagesToLoad, {}));
    co_await _squadChatHistoryDownloadTask;
}

Task<> ChatsHelper::LoadGlobalChatHistory(bool forceLoadNextMessages) {
    // Same steps as for the squad, with a flag and a task of its own, so the two chats can load at
    // the same time.
    const bool isFirst = !std::exchange(_globalChatHistoryWasRequested, true);
    const bool wantsPage = forceLoadNextMessages || isFirst;
    if (_chat.GlobalChatHistoryCompleted() || (!wantsPage && !_chat.GlobalChatMessages().empty())) {
        OnGlobalHistory();
        co_return;
    }
    if (_globalChatHistoryDownloadTask.IsPending()) co_return;
    _globalChatHistoryDownloadTask = PageOf(_chat.LoadMoreGlobalChatHistory(DefaultGlobalChatMessagesToLoad, {}));
    co_await _globalChatHistoryDownloadTask;
}

void ChatsHelper::OnSquadHistory() {
    // The list must be filled first: the refresh marks messages as read up to the newest one,
    // which is set while filling.
    FillSquadList();
    RefreshSquadChat();
}

void ChatsHelper::OnGlobalHistory() {
    FillGlobalList();
    RefreshGlobalChat();
}

// What no screen shows stays new.
void ChatsHelper::MarkAsRead() {
    // Needs a known newest message and at least one squad screen that is available now. Without
    // either, neither the timestamp nor the signal goes out.
    if (!_newestSquadMessage || std::ranges::none_of(Held(_squadChats), [](const Ref<ISquadChat>& view) {
            return view->SquadChatIsAvailable();
        }))
        return;
    _newestSquadMessage->SaveLastSquadChatMessageTimestamp();
    _signalBus.Fire<ResetNewSquadMessagesEventSignal>();
}

void ChatsHelper::FillSquadList() {
    _squadChatMessages.clear();
    HalvexGameChat::Parsed parsed = _chat.SquadMessagesParsed();
    // The service gives the oldest first. After the turn, the limit keeps the newest messages, and
    // AcceptDonateRequest can rely on the kept ones being newer than the one it judges.
    std::ranges::reverse(parsed);
    const SquadMemberRole role = GetOurSquadRole();
    // Taken before the filters, so a muted player's message at the front still counts as read and
    // does not leave the chat marked as new.
    if (!parsed.empty()) _newestSquadMessage = parsed.front().Message;
    for (const auto& [entry, message] : parsed) {
        // Counts kept messages, not those looked at: with a limit of 2 and a muted message in
        // front, the second and third are shown.
        if (static_cast<int32_t>(_squadChatMessages.size()) >= ConfigConstants::chat_max_messages) return;
        if (message->ignore || ChatMuteHelper::IsMutedInSquadChat(message->sender_name)) continue;
        if (!FilterAcceptToSquadChatMessageBySquadRole(*message, role) || ApplicationIsAnswered(*message)) continue;
        // Comes last because it may mark the message for good, while the tests above leave it
        // unchanged and judge it afresh at each rebuild.
        if (message->type == ChatMessageMode::DonateMessage && !AcceptDonateRequest(*message, _squadChatMessages))
            continue;
        _squadChatMessages.push_back(message);
    }
}

// A request that nobody can answer any more is marked, so that it does not come back.
bool ChatsHelper::AcceptDonateRequest(ChatMessage& message, const Messages& kept) const {
    // These are refused without a mark, so the next rebuild judges them again.
    if (message.is_squad_war || !message.in_squad() || message.MessageFromApprentice()) return false;
    int32_t event = 0;
    SpecialEventsHelper::Dates dates;
    auto state = ESpecialEventState::unavailable;
    SpecialEventsHelper::GetCurrentSpecialEventDatesAndState(event, dates, state);
    const bool isOver = SpecialEventsHelper::DonateSpecialEventResourceMessageIsNotValid(
        message, event, state, dates.availabilityDate, dates.availabilityEndDate);
    // Until the online state is loaded, a request is not taken as done and stays in the chat.
    const bool isDone = message.OnlineLoaded() && message.RequestFullyDonated();
    // Of two requests by one player for the same fragment and event, the newer is already kept, so
    // the older is marked. A request for another fragment stays beside it.
    const bool isReplaced = std::ranges::any_of(kept, [&](const Ref<ChatMessage>& newer) {
        return newer->type == ChatMessageMode::DonateMessage && newer->sender_name == message.sender_name &&
               newer->fragment == message.fragment && newer->special_event == message.special_event;
    });
    message.ignore = isOver || isDone || isReplaced;
    return !message.ignore;
}

void ChatsHelper::FillGlobalList() {
    _globalChatMessages.clear();
    HalvexGameChat::Parsed parsed = _chat.GlobalChatMessagesParsed();
    std::ranges::reverse(parsed);
    for (const auto& [entry, message] : parsed) {
        if (static_cast<int32_t>(_globalChatMessages.size()) >= ConfigConstants::global_chat_max_messages) return;
        if (!ChatMuteHelper::IsMuted(message->sender_name)) _globalChatMessages.push_back(message);
    }
}

// Reading is marked before the screens are told. No callback is passed, as nothing has to fade
// after a plain refresh.
void ChatsHelper::RefreshSquadChat() {
    MarkAsRead();
    for (const Ref<ISquadChat>& view : Held(_squadChats)) {
        if (view->SquadChatIsAvailable())
            view->RefreshSquadChat(_squadChatMessages, {});
        else
            view->SquadChatMarkNeedToRefresh();
    }
}

void ChatsHelper::RefreshGlobalChat() {
    for (const Ref<IGlobalChat>& view : Held(_globalChats)) {
        if (view->GlobalChatIsAvailable())
            view->RefreshGlobalChat(_globalChatMessages, {});
        else
            view->GlobalChatMarkNeedToRefresh();
    }
}

// ---- What comes in. The player's own message comes twice: as the answer, and with the news for all.

static bool IsKnown(const ChatMessage& message, const ChatsHelper::Messages& messages) {
    // Compares identities and not pointers, because each signal's message is converted anew and
    // may be another object for the same message.
    const auto isSame = [&](const Ref<ChatMessage>& other) { return other->getIdent() == message.getIdent(); };
    return std::ranges::any_of(messages, isSame);
}

void ChatsHelper::NewSquadChatMessageHandler(const ChatNewSquadMessageSignal& signal) {
    const Ref<ChatMessage> msg = signal.Message ? signal.Message->ToSyncDataChatMessage() : nullptr;
    if (!msg) return zoLog::Error(this, "NewSquadChatMessageHandler -> msg == null");
    if (IsKnown(*msg, _squadChatMessages)) return;
    // A message refused here or by the mute test below ends before it becomes the newest, so it
    // marks nothing as read.
    if (!FilterAcceptToSquadChatMessageBySquadRole(*msg, GetOurSquadRole())) return;
    if (ChatMuteHelper::IsMutedInSquadChat(msg->sender_name)) return;
    // Set before the war requests are sorted out, so those count as read although they do not
    // enter the list.
    _newestSquadMessage = msg;
    MarkAsRead();
    const bool isRequest = msg->type == ChatMessageMode::DonateMessage;
    if (isRequest && msg->is_squad_war) return;
    // Done before the insertion, so that the search for the earlier request does not meet the new
    // one.
    if (isRequest) std::erase(_squadChatMessages, ChatMessage::GetPreviousDonateMessage(msg.get(), _squadChatMessages));
    _squadChatMessages.insert(_squadChatMessages.begin(), msg);

    const bool goesToTop = msg->IsItOurs() || isRequest || msg->type == ChatMessageMode::MessageToRoom;
    for (const Ref<ISquadChat>& view : Held(_squadChats)) {
        // A screen whose own filter hides the message is skipped entirely, without a refresh or a
        // mark.
        if (!view->SquadChatMessageAllowedBuyFilters(*msg)) continue;
        if (!view->SquadChatIsAvailable()) {
            view->SquadChatMarkNeedToRefresh();
            continue;
        }
        // The callback holds a handle and not a reference, so a waiting one does not keep a closed
        // screen alive. The message is held by reference and stays valid until then.
        view->RefreshSquadChat(_squadChatMessages, [this, view = Handle<ISquadChat>(view), msg] {
            if (!IsRegistered(view) || !msg->Fadeout(fadeoutKey)) return;
            // Cleared before the screen is told, so when several screens are refreshed, the next
            // callback finds no mark and the fade is not started twice.
            msg->SetFadeout(fadeoutKey, false);
            view->SquadChatMessageFadeout(msg);
        });
        // After the insertion the former newest message is at 1. Jumping there and then scrolling
        // to 0 brings the new one into view from its neighbour: with A, B and a new C the list is
        // C, A, B, and the view moves from A to C. Row 1 has to exist, hence the size test.
        if (goesToTop && _squadChatMessages.size() > 1) {
            view->SquadChatJumpTo(1);
            view->SquadChatScrollTo(0);
        } else {
            view->SquadChatStepUp();
        }
    }
}

void ChatsHelper::NewGlobalChatMessageHandler(const ChatNewGlobalMessageSignal& signal) {
    const Ref<ChatMessage> msg = signal.Message ? signal.Message->ToSyncDataChatMessage() : nullptr;
    // Unlike in the squad's chat, a missing message is dropped without a log entry, and nothing is
    // tracked as read.
    if (!msg || ChatMuteHelper::IsMuted(msg->sender_name) || IsKnown(*msg, _globalChatMessages)) return;
    _globalChatMessages.insert(_globalChatMessages.begin(), msg);
    for (const Ref<IGlobalChat>& view : Held(_globalChats)) {
        if (!view->GlobalChatIsAvailable()) {
            view->GlobalChatMarkNeedToRefresh();
            continue;
        }
        view->RefreshGlobalChat(_globalChatMessages, {});
        if (msg->IsItOurs()) {
            view->GlobalChatJumpTo(1);
            view->GlobalChatScrollTo(0);
        } else {
            view->GlobalChatStepUp();
        }
    }
}

void ChatsHelper::OnOnlineUpdated(const OnlineUpdatedForUidSignal& signal) {
    bool isOurs = false;
    // The pass does two jobs: it notes whether one of the player's open requests is ours, and
    // removes those that are complete with no donation to show. Complete ones with a donation
    // stay, to fade out below.
    std::erase_if(_squadChatMessages, [&](const Ref<ChatMessage>& message) {
        if (message->ignore || message->type != ChatMessageMode::DonateMessage || message->is_squad_war ||
            !IsFrom(*message, signal.uid)) {
            return false;
        }
        isOurs |= message->IsItOurs();
        return message->RequestFullyDonated() && !message->DonatedAtLeastOne();
    });
    for (const Ref<ISquadChat>& view : Held(_squadChats)) {
        // Told to each held screen, even one that is not available, before it is decided whether
        // its list is refreshed now.
        view->OnlineUpdated(signal.uid, isOurs);
        if (!view->SquadChatIsAvailable()) {
            view->SquadChatMarkNeedToRefresh();
            continue;
        }
        view->RefreshSquadChat(_squadChatMessages, [this, view = Handle<ISquadChat>(view), player = signal.uid] {
            if (!IsRegistered(view)) return;
            // Loops over a copy, because a screen that is told to fade a message may call
            // RemoveSquadChatMessageAfterFadeout, which erases from the member list.
            for (const Ref<ChatMessage>& message : Messages(_squadChatMessages)) {
                const bool isRequest = message->type == ChatMessageMode::DonateMessage && IsFrom(*message, player);
                // A message that already has a mark, set or cleared, is passed over, so another
                // screen or a later update does not start its fade again.
                if (!isRequest || message->HasFadeoutInfo(fadeoutKey) || !message->RequestFullyDonated()) continue;
                message->SetFadeout(fadeoutKey, message->DonatedAtLeastOne());
                if (message->Fadeout(fadeoutKey)) view->SquadChatMessageFadeout(message);
            }
        });
    }
}

void ChatsHelper::RemoveSquadChatMessageAfterFadeout(const Ref<ChatMessage>& message) {
    // The mark goes first, so that a callback still waiting does not start the fade on a message
    // that is leaving.
    message->SetFadeout(fadeoutKey, false);
    std::erase(_squadChatMessages, message);
    RefreshSquadChat();
}

// ---- Translation

Task<> ChatsHelper::TranslateSquadChatMessage(Ref<ChatMessage> message) {
    // Refreshes when the shown text has really changed; after a failed translation the screens are
    // left as they are.
    if (co_await Translate(message)) RefreshSquadChat();
}

Task<> ChatsHelper::TranslateGlobalChatMessage(Ref<ChatMessage> message) {
    if (co_await Translate(message)) RefreshGlobalChat();
}

Task<bool> ChatsHelper::Translate(Ref<ChatMessage> message) {
    const Ref<GameMessageEntry> entry = message->HalvexGameMessageEntry;
    if (!entry) co_return false;
    // The answer is kept with the entry, so the service is asked once: the first call fetches and
    // shows the translation, the second turns back to the original, and the third shows it again
    // without a request.
    if (!entry->TranslationResponse) {
        const auto answer = co_await _chat.TranslateGameMessage(entry, _localeManager.CurrentLocale(), {});
        // The order matters: the value is looked at after the error is ruled out, and its
        // translation after the value is known to be there.
        if (answer.IsError() || !answer.GetValue() || !answer.GetValue()->TranslationResponse) co_return false;
        entry->TranslationResponse = answer.GetValue()->TranslationResponse;
    }
    message->ShowTranslation = !message->ShowTranslation;
    co_return true;
}

// ---- Sending. What is sent comes back as a new message.

Task<bool> ChatsHelper::TextIsAllowed(std::string text, CancellationToken token) {
    // Words are checked on this one platform; elsewhere the text passes at once.
    if (!PlatformHelper::IsZoIdWebGlPlatform()) co_return true;
    const bool isAllowed = co_await _words.ValidateText(text, token);
    // A cancelled check counts as not allowed, but silently: this stands before the message so
    // that no warning appears for a text that was given up.
    if (token.IsCancelled()) co_return false;
    if (!isAllowed) {
        StaticDependenciesHolder::MessagesManager->ShowMessage(L10N::GetLocalizedL10NInfo("fli_forbidden_words"),
                                                               MessageDetailsType::Critical);
    }
    co_return isAllowed;
}

Task<> ChatsHelper::SendMessageToSquadChat(std::string text, CancellationToken token) {
    // The text is taken by value because the coroutine goes on after the caller's string may be
    // gone. Nothing is added to the list here.
    if (co_await TextIsAllowed(text, token)) co_await _chat.SendMessageToSquadRoom(text, {}, token);
}

Task<> ChatsHelper::SendMessageToGlobalChat(std::string text, CancellationToken token) {
    if (co_await TextIsAllowed(text, token)) co_await _chat.SendMessageToGlobalRoom(text, token);
}

// ---- Roles

SquadMemberRole ChatsHelper::GetOurSquadRole() const {
    const Ref<SquadBasicInfo> squad = _libModel.OurSquadBasicInfo();
    return squad ? static_cast<SquadMemberRole>(squad->role) : SquadMemberRole::apprentice;
}

bool ChatsHelper::ApplicationIsAnswered(const ChatMessage& message) const {
    const Ref<SquadInfo> squad = _libModel.OurSquadInfo();
    // While the squad's data is missing or dirty, the application counts as open, so it is not
    // hidden because of a state that may be out of date.
    if (message.type != ChatMessageMode::YesNoMessage || !squad || squad->Dirty) return false;
    const Ref<SquadMember> applicant = squad->GetSquadMember(message.sender_name);
    // An applicant is listed as an apprentice until someone decides. If he is gone from the
    // members or has another role, the answer was given.
    return !applicant || SquadMemberRole(applicant->type) != SquadMemberRole::apprentice;
}

bool ChatsHelper::FilterAcceptToSquadChatMessageBySquadRole(const ChatMessage& msg, SquadMemberRole role) {
    // Applications are the one type that depends on the role; other messages pass for everyone.
    return msg.type != ChatMessageMode::YesNoMessage || SquadMembersHelper::CanAcceptToSquadChatMessage(role);
}

} // namespace orvanta
