#pragma once

#include "ui/chat/UIGlobalChatForm.h"

namespace orvanta {

class InboxMessage;

class UIFormInbox : public UIGlobalChatForm { // the older inbox: the messages beside the chat of all players
public:
    ~UIFormInbox() override;

    UIAction<> ChatFullScreenEvent;

    void UpdateInboxMessagesScrollList(const std::vector<Ref<InboxMessage>>& messages);
    void UpdateChatScrollList(const Messages& messages, Callback<void()> callback);
    void ResetInboxScrollPositions();
    void LockScrollTouches(bool locked) { SetShown(ScrollLocker, locked); }

    Handle<UIScrollList> InboxMessagesScrollList, ChatScrollList;
    Handle<ZoText> LoadingInboxMessagesTextSprite;
    Handle<SceneObject> ScrollLocker;

    void CloseButtonClicked() { InvokeUIAction(CloseEvent); }
    void ChatFullScreenClicked() { InvokeUIAction(ChatFullScreenEvent); }

protected:
    UIScrollList* ActiveChatScroll() const override { return ChatScrollList.Get(); }
    bool IsGlobalChat() const override { return true; }
    bool NeedsSquad() const override { return true; }

private:
    BOOST_DESCRIBE_CLASS(UIFormInbox, (UIGlobalChatForm),
                         (InboxMessagesScrollList, ChatScrollList, LoadingInboxMessagesTextSprite, ScrollLocker,
                          CloseButtonClicked, ChatFullScreenClicked),
                         (), ())
};

} // namespace orvanta
