#pragma once

#include "engine/base/Callback.h"
#include "engine/base/tasks/Task.h"
#include "sync/records/InboxMessage.h"

namespace orvanta {

class MessagesTool;
class Text;
class UICamera;
struct DownloadStatus;
enum class MessageDetailsType : int32_t { Normal = 0, Critical = 1 };
enum class InboxMessagePositionType : int32_t { Bottom = 0, Top = 1 };
enum class InboxMessageStyle : int32_t { Green = 0, Dark = 1 };

struct InboxItemNotificationData { // a message of the inbox that floats by
    Ref<InboxMessage> Message;
    InboxMessagePositionType PositionType = InboxMessagePositionType::Bottom;
    InboxMessageStyle Style = InboxMessageStyle::Green;
};

class MessagesManager { // floating messages over the game; their tool is made at the first use
public:
    MessagesManager(Container& container, Lazy<UICamera>& uiCamera);
    ~MessagesManager();
    orvanta::MessagesTool* MessagesTool() const { return _messagesTool.get(); } // none before the first use

    // Nothing while the interface can't be seen. The callback gets the message's text on screen.
    void ShowMessage(std::string_view msg, MessageDetailsType type, const Callback<void(Text&)>& setupCallback = {});
    void CreateMessagesTool() { MadeTool(); } // before its first use, which then costs less
    void ShowSpinner();
    void HideSpinner();
    void ShowDownloadsSpinner(const DownloadStatus& status);
    void UpdateDownloadsSpinner(const DownloadStatus& status);
    void HideDownloadsSpinner();
    void FadeIn(float duration);
    void FadeOut(float duration);
    void AddInboxMessageNotification(InboxItemNotificationData data);
    void ForgetTakenInboxMessage(const InboxMessage& message);
    void ResetInboxMessageNotifications();
    void ResetPlannedToShowInboxNotifications();
    void StopCurrentInboxNotification();
    void ClearAllMessages();

private:
    orvanta::MessagesTool& MadeTool();

    Container& _container;
    Lazy<UICamera>& _uiCamera;
    Ref<orvanta::MessagesTool> _messagesTool;
};

} // namespace orvanta
