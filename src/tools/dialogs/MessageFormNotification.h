#pragma once

#include "app/managers/MessagesManager.h"
#include "tools/chain/INotification.h"

namespace orvanta {

class InboxHelper;
class UIFormMessages;

class MessageFormNotification : public INotification { // news of the inbox that waits its turn
public:
    MessageFormNotification(UIFormMessages& formMessages, InboxItemNotificationData data, InboxHelper& inboxHelper);
    ~MessageFormNotification() override;
    bool CanShow() override;
    Task<> Show(Ref<ToolBase> parentTool, CancellationToken token) override;
    bool IsWaiting() const { return _isWaiting; }

private:
    Handle<UIFormMessages> _formMessages;
    InboxItemNotificationData _data;
    InboxHelper& _inboxHelper;
    bool _isInInbox; // Some news are only told.
    bool _isWaiting = true;
};

} // namespace orvanta
