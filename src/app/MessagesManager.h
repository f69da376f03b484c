/*
 * Declares the interface for what floats over the game: a downloads spinner driven by a status,
 * plain text messages with a severity, and inbox notifications with a position and a style.
 */
#pragma once

#include "sync/InboxMessage.h"

namespace orvanta {

// A forward declaration is enough here, since the methods below take the status by reference.
struct DownloadStatus;
enum class MessageDetailsType : int32_t { Normal = 0, Critical = 1 };
enum class InboxMessagePositionType : int32_t { Bottom = 0, Top = 1 };
enum class InboxMessageStyle : int32_t { Green = 0, Dark = 1 };

struct InboxItemNotificationData { // a message of the inbox that floats by
    Ref<InboxMessage> Message;
    // With only a Message set, the notification goes to the bottom in green; a caller that wants
    // anything else has to say so.
    InboxMessagePositionType PositionType = InboxMessagePositionType::Bottom;
    InboxMessageStyle Style = InboxMessageStyle::Green;
};

class MessagesManager { // floating messages over the game
public:
    void ShowDownloadsSpinner(const DownloadStatus& status);
    void UpdateDownloadsSpinner(const DownloadStatus& status);
    void HideDownloadsSpinner();
    void ShowMessage(std::string_view msg, MessageDetailsType type);
    void AddInboxMessageNotification(InboxItemNotificationData data);
};

} // namespace orvanta
