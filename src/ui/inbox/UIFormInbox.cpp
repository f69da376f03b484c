#include "ui/inbox/UIFormInbox.h"

#include "localisation/L10N.h"
#include "sync/records/InboxMessage.h"
#include "ui/forms/Shown.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Form = UIFormInbox;

static const Registered<UIFormInbox> registered;

Form::~UIFormInbox() = default;

void Form::UpdateInboxMessagesScrollList(const std::vector<Ref<InboxMessage>>& messages) {
    ShowText(LoadingInboxMessagesTextSprite, L10N::GetLocalizedL10NInfo("ds_no_new_messages_text"), messages.empty());
    if (messages.empty()) return InboxMessagesScrollList->Clear();
    InboxMessagesScrollList->Refresh({messages.begin(), messages.end()});
}

void Form::UpdateChatScrollList(const Messages& messages, Callback<void()> callback) {
    FillChat(*ChatScrollList, messages, std::move(callback));
}

void Form::ResetInboxScrollPositions() {
    InboxMessagesScrollList->JumpTo(0);
}

} // namespace orvanta
