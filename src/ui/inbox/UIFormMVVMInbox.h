#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class InboxMessage;
class UIScrollList;
class ZoText;

class UIFormMVVMInbox : public UIForm { // the player's messages
public:
    ~UIFormMVVMInbox() override;

    UIAction<> OnCloseEvent, OnCommunicationEvent;
    void ShowMessages(const std::vector<Ref<InboxMessage>>& messages);
    void ResetInboxScrollPosition();

    Handle<UIScrollList> InboxMessages;
    Handle<ZoText> NoMessagesText;

    void OnClose() { InvokeUIAction(OnCloseEvent); }
    void OnCommunication() { InvokeUIAction(OnCommunicationEvent); }

private:
    BOOST_DESCRIBE_CLASS(UIFormMVVMInbox, (UIForm), (InboxMessages, NoMessagesText, OnClose, OnCommunication), (), ())
};

} // namespace orvanta
