/*
 * Holds one piece of inbox news until its turn. CanShow decides at that moment whether it is still
 * worth telling, and Show passes it to the form and marks it as no longer waiting.
 */
#include "tools/dialogs/MessageFormNotification.h"

#include "core/services/StaticDependenciesHolder.h"
#include "features/inbox/InboxHelper.h"
#include "model/world/LibModel.h"
#include "ui/dialogs/UIFormMessages.h"

namespace orvanta {

// The check reads _data, because the parameter has been moved from by then.
MessageFormNotification::MessageFormNotification(UIFormMessages& formMessages, InboxItemNotificationData data,
                                                 InboxHelper& inboxHelper)
    : _formMessages(&formMessages)
    , _data(std::move(data))
    , _inboxHelper(inboxHelper)
    , _isInInbox(_data.Message && inboxHelper.MessageExistsInInbox(*_data.Message)) {}

MessageFormNotification::~MessageFormNotification() = default;

bool MessageFormNotification::CanShow() {
    bool hasTime = false;
    // Several with the same words are announced once, by one that the player has not answered meanwhile.
    if (_isInInbox && _data.Message) _data.Message = _inboxHelper.FindInInbox(*_data.Message);
    // If the inbox no longer had the message, it is null here and stays so for later calls.
    return _formMessages && StaticDependenciesHolder::LibModel->TutorialCompleted() && _data.Message &&
           !_data.Message->HasTimeParameterAndInThePast(hasTime) && !_inboxHelper.MessageIsShown(*_data.Message);
}

// Uses the form unchecked, so CanShow must have agreed first.
Task<> MessageFormNotification::Show(Ref<ToolBase>, CancellationToken token) {
    _isWaiting = false;
    return _formMessages->ShowNotification(_data, std::move(token));
}

} // namespace orvanta
