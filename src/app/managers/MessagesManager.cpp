/*
 * Passes messages, spinners, fades and inbox notifications on to one MessagesTool. Most calls go
 * through MadeTool, which creates the tool when it is first needed and then returns the same one.
 * Calls that merely stop or clear something leave a missing tool missing.
 */
#include "app/managers/MessagesManager.h"

#include "engine/base/Container.h"
#include "tools/dialogs/MessagesTool.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

MessagesManager::MessagesManager(Container& container, Lazy<UICamera>& uiCamera)
    : _container(container)
    , _uiCamera(uiCamera) {}

// Defined here, where MessagesTool is a complete type; the header just declares it.
MessagesManager::~MessagesManager() = default;

orvanta::MessagesTool& MessagesManager::MadeTool() {
    if (!_messagesTool) {
        _messagesTool = _container.Get<Factory<orvanta::MessagesTool, MapView*>>().Create(nullptr);
        // Nobody waits for the setup, so the caller may get the tool before its setup has ended.
        _messagesTool->SetupTool({}).Forget();
    }
    return *_messagesTool;
}

void MessagesManager::ShowMessage(std::string_view msg, MessageDetailsType type,
                                  const Callback<void(Text&)>& setupCallback) {
    // The camera is asked first, so a message that can't be seen is dropped without making the
    // tool.
    if (_uiCamera.Get().IsActiveAndEnabled()) MadeTool().AddMessage(msg, type, setupCallback);
}

void MessagesManager::ShowSpinner() {
    MadeTool().ShowSpinner();
}

void MessagesManager::HideSpinner() {
    MadeTool().HideSpinner();
}

void MessagesManager::ShowDownloadsSpinner(const DownloadStatus& status) {
    MadeTool().ShowDownloadsSpinner(status);
}

void MessagesManager::UpdateDownloadsSpinner(const DownloadStatus& status) {
    MadeTool().UpdateDownloadsSpinner(status);
}

void MessagesManager::HideDownloadsSpinner() {
    MadeTool().HideDownloadsSpinner();
}

void MessagesManager::FadeIn(float duration) {
    MadeTool().FadeIn(duration);
}

void MessagesManager::FadeOut(float duration) {
    MadeTool().FadeOut(duration);
}

void MessagesManager::AddInboxMessageNotification(InboxItemNotificationData data) {
    MadeTool().AddInboxMessageNotification(std::move(data));
}

void MessagesManager::ResetInboxMessageNotifications() {
    MadeTool().ResetInboxNotifications();
}

// Without a tool nothing can be planned, so none is made just to be reset.
void MessagesManager::ResetPlannedToShowInboxNotifications() {
    if (_messagesTool) _messagesTool->ResetPlannedToShowInboxNotifications();
}

void MessagesManager::ForgetTakenInboxMessage(const InboxMessage& message) {
    MadeTool().ForgetTakenInboxMessage(message);
}

void MessagesManager::StopCurrentInboxNotification() {
    if (_messagesTool) _messagesTool->StopCurrentInboxNotification();
}

// Works on an existing tool alone, and so can be called at any time, even before the first
// message.
void MessagesManager::ClearAllMessages() {
    if (_messagesTool) _messagesTool->ClearMessages();
}

static const RegisteredService<MessagesManager> service;

} // namespace orvanta
