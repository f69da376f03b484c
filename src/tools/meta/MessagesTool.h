/*
 * Declares the calls for what is laid over the game: the plain spinner is just shown and hidden,
 * the downloads spinner is also fed a DownloadStatus when shown and updated, and inbox notices
 * have resets of their own apart from ClearMessages.
 */
#pragma once

#include "app/MessagesManager.h"
#include "tools/ToolBase.h"

namespace orvanta {

class MessagesTool : public ToolBase { // what floats over the game: messages, spinners, news of the inbox
public:
    void AddMessage(std::string_view msg, MessageDetailsType type, const Callback<void(Text&)>& setupCallback);
    void ShowSpinner();
    void HideSpinner();
    void ShowDownloadsSpinner(const DownloadStatus& status);
    void UpdateDownloadsSpinner(const DownloadStatus& status);
    void HideDownloadsSpinner();
    void FadeIn(float duration);
    void FadeOut(float duration);
    void AddInboxMessageNotification(InboxItemNotificationData data);
    void ResetInboxNotifications();
    void ResetPlannedToShowInboxNotifications();
    void StopCurrentInboxNotification();
    void ClearMessages();
};

} // namespace orvanta
