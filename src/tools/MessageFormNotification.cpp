/*
 * Decides whether an inbox message may appear as a notification and passes it to the message form.
 * CanShow holds the conditions; Show tests none of them, so it relies on CanShow having passed.
 */
#include "tools/MessageFormNotification.h"

#include "app/StaticDependenciesHolder.h"
#include "features/InboxHelper.h"
#include "model/LibModel.h"
#include "ui/UIFormMessages.h"

namespace orvanta {

MessageFormNotification::MessageFormNotification(UIFormMessages& formMessages, InboxItemNotificationData data,
                                                 InboxHelper& inboxHelper)
    : _formMessages(&formMessages)
    , _data(std::move(data))
    , _inboxHelper(inboxHelper) {}

MessageFormNotification::~MessageFormNotification() = default;

bool MessageFormNotification::CanShow() {
    bool hasTime = false;
    // The message is tested for null before the two checks that dereference it. hasTime only
    // satisfies the call and is not read.
    return _formMessages && StaticDependenciesHolder::LibModel->TutorialCompleted() && _data.Message &&
           !_data.Message->HasTimeParameterAndInThePast(hasTime) && !_inboxHelper.MessageIsShown(*_data.Message);
}

Task<> MessageFormNotification::Show(Ref<ToolBase>, CancellationToken token) {
    return _formMessages->ShowNotification(_data, std::move(token));
}

} // namespace orvanta
