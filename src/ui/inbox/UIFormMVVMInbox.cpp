#include "ui/inbox/UIFormMVVMInbox.h"

#include "localisation/L10N.h"
#include "sync/records/InboxMessage.h"
#include "ui/forms/Shown.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormMVVMInbox> registered;

UIFormMVVMInbox::~UIFormMVVMInbox() = default;

void UIFormMVVMInbox::ShowMessages(const std::vector<Ref<InboxMessage>>& messages) {
    ShowText(NoMessagesText, L10N::GetLocalizedL10NInfo("ds_no_new_messages_text"), messages.empty());
    if (messages.empty()) return InboxMessages->Clear();
    InboxMessages->StopScroll();
    InboxMessages->Refresh(std::vector<Ref<IScrollItemData>>(messages.begin(), messages.end()));
}

void UIFormMVVMInbox::ResetInboxScrollPosition() {
    InboxMessages->JumpTo(0);
}

} // namespace orvanta
