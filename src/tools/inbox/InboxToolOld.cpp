/*
 * Shows the inbox and the global chat in one form and connects both to their sources. Message rows
 * go to the shared steps of InboxMessagesTool, while chat events go to ChatsHelper, which reaches
 * this tool through its IGlobalChat methods after Listen has registered it. A taken message leaves
 * in stages: the scroll is locked, the row hides, its place collapses, and then the list is
 * refreshed and unlocked. Unsent chat text travels to the full-screen chat and back.
 */
#include "tools/inbox/InboxToolOld.h"

#include "config/Feature.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/chat/CanSendGlobalChatMessageHelper.h"
#include "features/chat/ChatMuteHelper.h"
#include "features/chat/ChatsHelper.h"
#include "features/inbox/InboxHelper.h"
#include "sync/records/InboxMessage.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/chat/ChatActions.h"
#include "tools/chat/FullScreenChatTool.h"
#include "tools/hud/MainBuilderTool.h"
#include "ui/inbox/UIFormInbox.h"
#include "ui/inbox/UIInboxItemWidget.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Tool = InboxToolOld;

Ref<Tool> InboxToolOld::GetTool(MapView* view, const Value&) {
    return FactorySlot<Tool>().Create(view);
}

InboxToolOld::InboxToolOld(MapView* view, ChatsHelper& chats) : InboxMessagesTool(view), _chats(chats) {}
InboxToolOld::~InboxToolOld() = default;

void InboxToolOld::AddAllForms() {
    ShowFormModal<Form>(std::bind_front(&Tool::SetupFormInbox, this));
}

void InboxToolOld::Listen(bool listen) {
    InboxMessagesTool::Listen(listen);
    const Wiring wire(this, listen);
    wire(ZoText::TimeBecameInThePast, &Tool::TimeBecameInThePastEvent);
    // Registration follows the same flag as the events, so the chat helper lets go of this tool
    // when it stops listening.
    if (listen)
        _chats.RegisterToGlobalChat(*this);
    else
        _chats.DeregisterFromGlobalChat(*this);
}

void InboxToolOld::SetupFormInbox(Form& form) {
    ChatActions::Serve(*this, form);
    Subscribe(form.CloseEvent, [this](const UIEventArgs&) { Destroy(/*stopAllJobs=*/false); });
    Subscribe(form.InboxMessageButtonClickedEvent, [this](UIInboxItemWidget* row) { RunMessage(*row); });
    Subscribe(form.JoinSquadEvent, &Tool::JoinSquad);
    Subscribe(form.ChatFullScreenEvent, [this](const UIEventArgs&) {
        // The text typed so far goes along as the first content of the larger chat;
        // OnBeforeChildRemoved brings it back.
        AddChildTool(FullScreenChatTool::Create(View(), {.ModalInitMessage = GetForm<Form>()->InputText()})).Forget();
    });
    Subscribe(form.OnSendMessageEvent, [this](std::string text) { Send(std::move(text)).Forget(); });
    Subscribe(form.LoadNextMessagesEvent,
              [this](const UIEventArgs&) { _chats.LoadGlobalChatHistory(/*forceLoadNextMessages=*/true).Forget(); });
    Subscribe(form.TranslateMessageClickedEvent,
              [this](Ref<ChatMessage> message) { _chats.TranslateGlobalChatMessage(message).Forget(); });
    // Muting waits for the player's answer, so the name is copied into the callback. The history
    // is loaded again afterwards because the mute list has changed.
    Subscribe(form.OnMuteEvent, [this](const Form::Sender& sender) {
        ChatActions::AskToMute(*this, sender.Name, /*forGood=*/Feature::SaveToPrefMutedPlayersInChat(),
                               Owned(this, [this, name = sender.Name] {
                                   ChatMuteHelper::Mute(name);
                                   _chats.LoadGlobalChatHistory(/*forceLoadNextMessages=*/false).Forget();
                               }));
    });
    form.UpdateFormElementsActivity();
    form.ResetScrollsPositions();
    // The loading message goes up before the first fill of the list, and the later steps replace
    // or refresh what is shown as their data arrives.
    form.ShowLoadingMessageAndHideInboxMessagesScroll();
    UpdateInboxMessages();
    RebindFriendsAndRefreshInboxMessagesScroll().Forget();
    _chats.LoadGlobalChatHistory(/*forceLoadNextMessages=*/false).Forget();
}

void InboxToolOld::JoinSquad() {
    // Without a MainBuilderTool above this one there is nobody to open the squad, and the inbox
    // stays open.
    const Ref<MainBuilderTool> root(FindParentToolInHierarchy<MainBuilderTool>());
    if (!root) return;
    // The form closes at once, before the squad handler starts.
    GetFormProxy<Form>()->CloseImmediately();
    root->OnSquadHandler();
}

Task<> InboxToolOld::Send(std::string text) {
    // The sending state and the form's waiting time are updated before the message is awaited, so
    // the form reacts at once and not after the reply.
    CanSendGlobalChatMessageHelper::SendMsgGlobalChatUpdateState();
    GetUIForm<Form>(&Form::ControlAvailableTimeToSendMessage);
    co_await _chats.SendMessageToGlobalChat(std::move(text), {});
}

// What the player has not sent stays in the line.
void InboxToolOld::OnBeforeChildRemoved(ToolBase& child) {
    InboxMessagesTool::OnBeforeChildRemoved(child);
    const auto* chat = dynamic_cast<FullScreenChatTool*>(&child);
    if (!chat) return;
    // Read while the child is still there; after its removal the typed text would be lost.
    const std::string text = chat->GetInputMessage(UIFormChat::ChatScrollMode::GlobalChat);
    GetUIForm<Form>([&](Form& form) { form.RestoreMessage(text); });
}

// ---- Its lists

void InboxToolOld::UpdateInboxMessages() {
    GetUIForm<Form>([](Form& form) { form.UpdateInboxMessagesScrollList(InboxHelper::GetInboxMessages()); });
}

void InboxToolOld::ResetInboxScrollPosition() {
    GetUIForm<Form>(&Form::ResetInboxScrollPositions);
}

void InboxToolOld::TimeBecameInThePastEvent(ZoText& text) {
    // The event is raised for texts of the whole game, so one that has no inbox row above it is
    // ignored.
    if (const auto* row = text.GetSceneObject().GetComponentAbove<UIInboxItemWidget>()) RemoveOutdated(*row);
}

Vector3 InboxToolOld::GetIconWorldPosition(const UIScrollItem& row) {
    return static_cast<const UIInboxItemWidget&>(row).ImageGroup->GetTransform().Position();
}

// Its message goes, then its place closes; meanwhile the list takes no touches.
void InboxToolOld::HideWidget(UIScrollItem& row) {
    auto& widget = static_cast<UIInboxItemWidget&>(row);
    // Locked until the finish step of CollapsePlaceOf, which has to run for the list to take
    // touches again.
    GetUIForm<Form>(&Form::LockScrollTouches);
    // The Ref keeps the tool alive until the hiding ends, and the Handle shows whether the row
    // still exists then.
    widget.Hide([this, self = Ref(this), shown = Handle(&widget)] { CollapsePlaceOf(shown); });
}

void InboxToolOld::CollapsePlaceOf(Handle<UIInboxItemWidget> row) {
    const auto finish = [this, self = Ref(this)] {
        UpdateInboxMessages();
        GetUIForm<Form>(&Form::UnlockScrollTouches);
    };
    Form* form = GetForm<Form>();
    // The collapse is animated if both form and row still exist and are active. In other cases
    // finish runs directly, so the refresh and the unlocking are not skipped.
    const bool isSeen = form && form->IsActiveAndEnabled() && row && row->IsActiveAndEnabled();
    if (isSeen)
        form->AnimateScrollCollapsing(*row, finish);
    else
        finish();
}

void InboxToolOld::GlobalChatJumpTo(int32_t index) {
    GetUIForm<Form>([index](Form& form) { form.ChatScrollList->JumpTo(index); });
}

void InboxToolOld::GlobalChatScrollTo(int32_t index) {
    GetUIForm<Form>([index](Form& form) { form.ChatScrollList->ScrollTo(index, /*smooth=*/true); });
}

void InboxToolOld::GlobalChatStepUp() {
    GetUIForm<Form>([](Form& form) { form.ChatScrollList->StepUp(); });
}

void InboxToolOld::RefreshGlobalChat(IGlobalChat::Messages messages, Callback<void()> callback) {
    GetUIForm<Form>([&](Form& form) { form.UpdateChatScrollList(messages, std::move(callback)); });
}

} // namespace orvanta
