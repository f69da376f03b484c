/*
 * Fills the view model with button texts and the player's messages, and reports when the form has
 * opened. A static update first resets texts and locker, then reads the messages anew.
 */
#include "ui/inbox/UIFormMVVMInbox.h"

#include "config/texts/FormInboxConstants.h"
#include "features/inbox/InboxHelper.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

using Texts = GlobalConstants::FormInboxConstants;

static const BindableViewModel<FormMVVMInboxViewModel> members;
static const Registered<UIFormMvvmInboxViewModelHolder> registeredHolder;
static const Registered<UIFormMVVMInbox> registeredForm;

FormMVVMInboxViewModel::~FormMVVMInboxViewModel() = default;

void FormMVVMInboxViewModel::SetToInitialState() {
    InboxButtonText.SetValue(Texts::InboxButton);
    CommunicationButtonText.SetValue(Texts::CommunicationButton);
    ActivateScrollLocker(false);
}

void FormMVVMInboxViewModel::UpdateStaticData() {
    SetToInitialState();
    RefreshInboxScroll();
}

void FormMVVMInboxViewModel::RefreshInboxScroll() {
    std::vector<Ref<InboxMessage>> messages = InboxHelper::GetInboxMessages();
    // Set before the messages are moved into the list, after which the vector can no longer be
    // asked.
    IsEmpty.SetValue(messages.empty());
    InboxMessages.SetRange(std::move(messages));
}

void FormMVVMInboxViewModel::ResetInboxScrollPosition() {
    // An empty list has no item 0 to focus.
    if (InboxMessages.Count() > 0) InboxMessages.FocusItem(0, /*smooth=*/false);
}

void UIFormMVVMInbox::AfterFormOpened() {
    UIForm::AfterFormOpened();
    InvokeUIAction(OnOpenedEvent);
}

} // namespace orvanta
