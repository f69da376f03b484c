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
#include "ui/text/ZoText.h"
#include "ui/widgets/UIButtonsMenu.h"

namespace orvanta {

using Holder = StaticDependenciesHolder;
using Form = UIFormChat;
using Texts = GlobalConstants::FormChatConstants;
using SquadTexts = GlobalConstants::FormSquadControlConstants;
using Entries = GlobalConstants::SelectedItemMenuConstants;

static const Registered<UIFormChat> registered;

Form::~UIFormChat() = default;

void Form::OnEnable() {
    UIGlobalChatForm::OnEnable();
    SquadChatSwitchButton->SetText(Texts::SquadChat.Text());
    GlobalChatSwitchButton->SetText(Texts::GlobalChat.Text());
    Listen(true);
}

void Form::OnDisable() {
    Listen(false);
    for (const Handle<AnimationCurves>& animation : {NormalModeAnimation, HiddenModeAnimation})
        if (animation) animation->StopAnimation();
    _fullScreenJob.Cancel();
    UIGlobalChatForm::OnDisable();
}

void Form::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire.Signal<ScreenDimensionChangeSignal>(*_signalBus, &Form::OnScreenChanged);
}

void Form::OnScreenChanged(const ScreenDimensionChangeSignal&) {
    constexpr float delay = 0.1f;
    if (ChatFormIsHidden()) return MarkAllScrollsNeedToRefresh();
    ActiveChatScroll()->Clear();
    ShowRefreshMessagesChatScroll();
    _refillsAt = Time::Real() + delay;
}

void Form::OnLateFrame() {
    const auto isDue = [](std::optional<float>& at) {
        const bool due = at && *at <= Time::Real();
        if (due) at.reset();
        return due;
    };
    if (isDue(_refillsAt)) RefillChat();
    if (isDue(_slidesInAt))
        if (const Done slideIn = std::exchange(_afterScrollPopulatedAction, {})) slideIn();
}

// ---- Which chat

UIScrollList* Form::ChatScroll(ChatScrollMode mode) const {
    const bool isFull = _mode == FormMode::FullScreen;
    if (mode == ChatScrollMode::GlobalChat)
        return (isFull ? ChatScrollListGlobalChatFS : ChatScrollListGlobalChat).Get();
    return (isFull ? ChatScrollListSquadChatFS : ChatScrollListSquadChat).Get();
}

void Form::SetChatMode(ChatScrollMode mode) {
    if (_chatMode == mode) return;
    _chatMode = mode;
    ShowElements();
    const bool isGlobal = mode == ChatScrollMode::GlobalChat;
    SquadChatSwitchButton->SetStyle(isGlobal ? ChatSwitchButtonOffStyle : ChatSwitchButtonOnStyle);
    GlobalChatSwitchButton->SetStyle(isGlobal ? ChatSwitchButtonOnStyle : ChatSwitchButtonOffStyle);
    ControlAvailableTimeToSendMessage();
    HideButtonsMenu(/*animation=*/true);
    BreakInput();
    ActiveChatScroll()->StopScroll();
    InvokeUIAction(ChatModeChangedEvent);
}

// ---- Its lists. While one is made, it lies out of sight.

void Form::MarkSquadChatScrollsNeedToRefresh() {
    _filled.erase(ChatScrollListSquadChat.Get());
    _filled.erase(ChatScrollListSquadChatFS.Get());
}

void Form::MarkGlobalChatScrollsNeedToRefresh() {
    _filled.erase(ChatScrollListGlobalChat.Get());
    _filled.erase(ChatScrollListGlobalChatFS.Get());
}

void Form::MoveContentAway(bool away) {
    constexpr float HideScrollXOffset = 10000;
    if (!ChatScrollContainer) return;
    auto& place = *ChatScrollContainer->GetComponent<RectTransform>();
    place.SetAnchoredPosition({away ? -HideScrollXOffset : 0, place.AnchoredPosition().y});
}

void Form::ShowRefreshMessagesChatScroll() {
    MoveContentAway(true);
    ShowLoading(Holder::LibModel->IsInSquad() ? GlobalConstants::DialogStrings::Loading.Text() : "");
}

void Form::UpdateActiveChatScrollList(const Messages& messages, Callback<void()> callback) {
    if (_chatMode == ChatScrollMode::None) {
        MarkAllScrollsNeedToRefresh();
        ChatFilled();
        return callback();
    }
    _filled.insert(ActiveChatScroll());
    FillChat(*ActiveChatScroll(), messages, std::move(callback));
}

void Form::ChatFilled() {
    constexpr float delay = 0.01f;
    MoveContentAway(false);
    if (_afterScrollPopulatedAction) _slidesInAt = Time::Real() + delay;
}

void Form::CheckInvisibleDonateRequests() {
    UILostRequestsPointer* pointer = ChatFormIsHidden() ? nullptr : LostRequestsPointer();
    if (!pointer || pointer->Locked()) return;
    SetShown(Handle(pointer), true);
    pointer->CheckInvisibleRequests();
}

void Form::UnlockLostRequestPointerAndStart() {
    for (const Handle<UILostRequestsPointer>& pointer : {SquadLostRequestsPointer, SquadLostRequestsPointerFS})
        if (pointer) pointer->SetLocked(false);
    CheckInvisibleDonateRequests();
}

int32_t Form::MaxMessageLength() const {
    return _isModal && _mode == FormMode::FullScreen ? ConfigConstants::full_screen_chat_message_max_chars
                                                     : UIChatFormBase::MaxMessageLength();
}

} // namespace orvanta
