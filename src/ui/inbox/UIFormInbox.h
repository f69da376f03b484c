/*
 * Declares a form that shows messages and chat side by side on top of the shared chat form.
 * Whoever drives it fills the lists through the update methods and listens to its actions, while
 * the click handlers turn input into these actions. One row at a time can be collapsing, which the
 * private fields at the end keep track of.
 */
#pragma once

#include "ui/chat/UIGlobalChatForm.h"

namespace orvanta {

class InboxMessage;
class UIInboxItemWidget;

class UIFormInbox : public UIGlobalChatForm { // the older inbox: the messages beside the chat of all players
public:
    ~UIFormInbox() override;
    void OnEnable() override;
    void OnDisable() override;

    UIAction<> ChatFullScreenEvent;
    UIAction<UIInboxItemWidget*> InboxMessageButtonClickedEvent;

    void ResetScrollsPositions();
    void ResetInboxScrollPositions();
    void ResetChatScrollPositions();
    void ShowLoadingMessageAndHideInboxMessagesScroll();
    void UpdateInboxMessagesScrollList(const std::vector<Ref<InboxMessage>>& messages);
    void UpdateChatScrollList(const Messages& messages, Callback<void()> callback);
    void LockScrollTouches();
    void UnlockScrollTouches();

    // The place of a row closes, one at a time: others are not even told of their end.
    void AnimateScrollCollapsing(UIInboxItemWidget& widget, Callback<void()> complete);
    // Restores the row at once and forgets the callback; does no harm when nothing is collapsing.
    void KillCollapseJob();

    Handle<UIScrollList> InboxMessagesScrollList, ChatScrollList;
    Handle<ZoText> LoadingInboxMessagesTextSprite, GlobalChatLabelTextSprite;
    // Shown while the touches of the lists are locked, hidden otherwise.
    Handle<SceneObject> ScrollLocker;

    void CloseButtonClicked() { InvokeUIAction(CloseEvent); }
    void ChatFullScreenClicked() { InvokeUIAction(ChatFullScreenEvent); }
    void InboxButtonClicked(Component* sender);
    void InboxItemWidgetClicked() { OnListTouched(); }

protected:
    // Tells the base form which list holds the chat here.
    UIScrollList* ActiveChatScroll() const override { return ChatScrollList.Get(); }
    bool IsGlobalChat() const override { return true; }
    bool NeedsSquad() const override { return true; }

private:
    void OnInboxMoved(UIScrollList& list);
    Task<> Collapse(CancellationToken token);
    void RestoreWidget();

    // Set only from the start of a collapse until the row is restored.
    Handle<UIInboxItemWidget> _collapsingWidget;
    RunSlot _collapseJob;
    Callback<void()> _completedCallback;
    // Fields and handlers are described by name, so renaming one changes what is found by
    // reflection.
    BOOST_DESCRIBE_CLASS(UIFormInbox, (UIGlobalChatForm),
                         (InboxMessagesScrollList, ChatScrollList, LoadingInboxMessagesTextSprite,
                          GlobalChatLabelTextSprite, ScrollLocker, CloseButtonClicked, ChatFullScreenClicked,
                          InboxButtonClicked, InboxItemWidgetClicked),
                         (), ())
};

} // namespace orvanta
