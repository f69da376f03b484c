/*
 * Switches the chat form between squad and global chat and controls when its lists are refilled
 * and shown. Each chat has one list for the panel and one for full screen, so _chatMode and _mode
 * together pick the active one, while _filled records which lists need no refresh. A refresh moves
 * the content aside, UpdateActiveChatScrollList fills the active list, and ChatFilled brings the
 * content back and returns to the row being read. OnLateFrame serves the two due times, one for a
 * refill after a screen change and one for a waiting slide-in.
 */
#include "ui/chat/UIFormChat.h"

#include "app/signals/ScreenDimensionChangeSignal.h"
#include "config/ConfigConstants.h"
#include "config/Feature.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormChatConstants.h"
#include "config/texts/FormInboxConstants.h"
#include "config/texts/FormSquadControlConstants.h"
#include "config/texts/SelectedItemMenuConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "features/chat/CanSendGlobalChatMessageHelper.h"
#include "features/chat/ChatMuteHelper.h"
#include "model/world/LibModel.h"
#include "net/hub/HalvexGameChat.h"
#include "platform/account/UserInfo.h"
#include "sync/records/ChatMessage.h"
#include "tools/chain/Wiring.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/Shown.h"
#include "ui/motion/AnimationCurves.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/InputProxy.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UIButtonsMenu.h"

namespace orvanta {

using Form = UIFormChat;
using Texts = GlobalConstants::FormChatConstants;

static const Registered<UIFormChat> registered;

UIFormChat::~UIFormChat() = default;

void UIFormChat::OnEnable() {
    UIGlobalChatForm::OnEnable();
    SquadChatSwitchButton->SetText(Texts::SquadChat.Text());
    GlobalChatSwitchButton->SetText(Texts::GlobalChat.Text());
    Listen(true);
}

// Undoes OnEnable in reverse, with the base class last. The animations and the width job are
// stopped so that they do not go on moving a disabled form.
void UIFormChat::OnDisable() {
    Listen(false);
    for (const Handle<AnimationCurves>& animation : {NormalModeAnimation, HiddenModeAnimation})
        if (animation) animation->StopAnimation();
    _fullScreenJob.Cancel();
    UIGlobalChatForm::OnDisable();
}

// One body both connects and disconnects, so a signal added here is also released in OnDisable.
void UIFormChat::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire.Signal<ScreenDimensionChangeSignal>(*_signalBus, &Form::OnScreenChanged);
}

void UIFormChat::OnScreenChanged(const ScreenDimensionChangeSignal&) {
    constexpr float delay = 0.1f;
    // A hidden chat is only marked stale; its lists are filled again when next needed.
    if (ChatFormIsHidden()) return MarkAllScrollsNeedToRefresh();
    UIScrollList& list = *ActiveChatScroll();
    // The row has to be read before Clear takes the widgets away. If another change arrives during
    // the wait and finds no visible row, the earlier number stays.
    if (const auto* first = list.GetFirstVisibleWidget(list.GetVisibleWidgets())) _readRow = list.GetDataIndex(first);
    list.Clear();
    ShowRefreshMessagesChatScroll();
    // Each further change overwrites the due time, so a series of quick changes leads to one
    // refill, 0.1 seconds after the last.
    _refillsAt = Time::Real() + delay;
}

void UIFormChat::OnLateFrame() {
    const auto isDue = [](std::optional<float>& at) {
        const bool due = at && *at <= Time::Real();
        // Cleared before the action runs, so the action can set a new due time without losing it.
        if (due) at.reset();
        return due;
    };
    if (isDue(_refillsAt)) RefillChat();
    if (isDue(_slidesInAt))
        if (const Done slideIn = std::exchange(_afterScrollPopulatedAction, {})) slideIn();
}

// ---- Which chat

UIScrollList* UIFormChat::ChatScroll(ChatScrollMode mode) const {
    const bool isFull = _mode == FormMode::FullScreen;
    if (mode == ChatScrollMode::GlobalChat)
        return (isFull ? ChatScrollListGlobalChatFS : ChatScrollListGlobalChat).Get();
    return (isFull ? ChatScrollListSquadChatFS : ChatScrollListSquadChat).Get();
}

void UIFormChat::SetChatMode(ChatScrollMode mode) {
    if (_chatMode == mode) return;
    // Coming from None is a first choice rather than a switch, so there is no draft to swap
    // further down.
    const bool isChange = std::exchange(_chatMode, mode) != ChatScrollMode::None;
    ShowElements();
    const bool isGlobal = mode == ChatScrollMode::GlobalChat;
    SquadChatSwitchButton->SetStyle(isGlobal ? ChatSwitchButtonOffStyle : ChatSwitchButtonOnStyle);
    GlobalChatSwitchButton->SetStyle(isGlobal ? ChatSwitchButtonOnStyle : ChatSwitchButtonOffStyle);
    ControlAvailableTimeToSendMessage();
    HideButtonsMenu(/*animation=*/true);
    BreakInput();
    // The two drafts trade places. With "hi" typed for the squad and "gg" kept for the global
    // chat, the field now shows "gg" and _otherDraft holds "hi".
    if (isChange) RestoreMessage(std::exchange(_otherDraft, InputText())); // What is meant for the squad stays there.
    if (input && !_otherDraft.empty()) input->KeepDraft();
    ActiveChatScroll()->StopScroll();
    const auto* entries = ActiveChatScroll()->ItemsData();
    // A stale list is left alone here, since the refresh sets its own text. For a current one the
    // text is blank if it has entries.
    if (!NeedToRefreshScroll()) // Both lists share the words of an empty one.
        ShowLoading(entries && entries->Count() > 0 ? "" : GlobalConstants::DialogStrings::NoNewMessagesText.Text());
    InvokeUIAction(ChatModeChangedEvent);
}

// ---- Its lists. While one is made, it lies out of sight.

void UIFormChat::MarkSquadChatScrollsNeedToRefresh() {
    _filled.erase(ChatScrollListSquadChat.Get());
    _filled.erase(ChatScrollListSquadChatFS.Get());
}

void UIFormChat::MarkGlobalChatScrollsNeedToRefresh() {
    _filled.erase(ChatScrollListGlobalChat.Get());
    _filled.erase(ChatScrollListGlobalChatFS.Get());
}

void UIFormChat::MoveContentAway(bool away) {
    constexpr float HideScrollXOffset = 10000;
    if (!ChatScrollContainer) return;
    auto& place = *ChatScrollContainer->GetComponent<RectTransform>();
    // The container is shifted rather than deactivated, because lists fill only while active. Its
    // y is left as it was.
    place.SetAnchoredPosition({away ? -HideScrollXOffset : 0, place.AnchoredPosition().y});
}

void UIFormChat::ShowRefreshMessagesChatScroll() {
    MoveContentAway(true);
    ShowLoading(Holder::LibModel->IsInSquad() ? GlobalConstants::DialogStrings::Loading.Text() : "");
}

void UIFormChat::UpdateActiveChatScrollList(const Messages& messages, Callback<void()> callback) {
    // With no chat chosen there is no list to fill. All are marked stale, the content is moved
    // back, and the callback still runs so that the caller is not left waiting.
    if (_chatMode == ChatScrollMode::None) {
        MarkAllScrollsNeedToRefresh();
        ChatFilled();
        return callback();
    }
    // Recorded before filling starts, so a Mark call that arrives during the fill removes the
    // entry and stays in force.
    _filled.insert(ActiveChatScroll());
    FillChat(*ActiveChatScroll(), messages, std::move(callback));
}

void UIFormChat::ChatFilled() {
    constexpr float delay = 0.01f;
    MoveContentAway(false);
    // Zero means there is no row to return to. A stored 42 causes one jump to row 42 and is then
    // reset, so later fills do not jump again.
    if (const int32_t row = std::exchange(_readRow, 0)) ActiveChatScroll()->JumpTo(row);
    if (_afterScrollPopulatedAction) _slidesInAt = Time::Real() + delay;
}

void UIFormChat::CheckInvisibleDonateRequests() {
    UILostRequestsPointer* pointer = ChatFormIsHidden() ? nullptr : LostRequestsPointer();
    if (!pointer || pointer->Locked()) return;
    SetShown(Handle(pointer), true);
    pointer->CheckInvisibleRequests();
}

void UIFormChat::UnlockLostRequestPointerAndStart() {
    // Both pointers are unlocked, whichever is in use, so a later change of mode finds the other
    // ready. This comes before the check, which returns early on a locked pointer.
    for (const Handle<UILostRequestsPointer>& pointer : {SquadLostRequestsPointer, SquadLostRequestsPointerFS})
        if (pointer) pointer->SetLocked(false);
    CheckInvisibleDonateRequests();
}

// The larger form's own limit needs both conditions; a full-screen chat that is not modal keeps
// the base limit. ShowElements passes the result to the input field again on each call.
int32_t UIFormChat::MaxMessageLength() const {
    return _isModal && _mode == FormMode::FullScreen ? ConfigConstants::full_screen_chat_message_max_chars
                                                     : UIChatFormBase::MaxMessageLength();
}

} // namespace orvanta
