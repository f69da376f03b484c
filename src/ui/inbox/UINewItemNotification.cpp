/*
 * Shows a new inbox message as a banner. The properties are filled first, and the callback given
 * to ShowIcon then makes the banner appear, so it waits for its picture. The widget only passes
 * the view model to the holder on its object; clicks go out through a static event.
 */
#include "ui/inbox/UINewItemNotification.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Fields.h"
#include "features/inbox/InboxHelper.h"
#include "sync/records/InboxMessage.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/mvvm/views/ImageViews.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UINewItemNotification> registered;
static const Registered<UIDarkItemNotification> registeredDark;
static const Registered<UINewInboxItemNotificationViewViewModelHolder> registeredHolder;
static const BindableViewModel<NewInboxItemNotificationViewModel> bindableModel;

UINewItemNotification::~UINewItemNotification() = default;
UIDarkItemNotification::~UIDarkItemNotification() = default;

void UINewItemNotification::Refresh(const Ref<NewInboxItemNotificationViewModel>& viewModel) {
    // Without a holder component the view model is not bound to anything.
    if (auto* holder = GetComponent<ViewModelHolderBase>()) holder->SetViewModel(viewModel);
}

NewInboxItemNotificationViewModel::NewInboxItemNotificationViewModel(Ref<InboxMessage> message) {
    SetModel(std::move(message));
}
NewInboxItemNotificationViewModel::~NewInboxItemNotificationViewModel() = default;

void NewInboxItemNotificationViewModel::UpdateStaticData() {
    if (!Model) return;
    MessageTimeFormatType.SetValue(StaticDependenciesHolder::InboxHelper->GetInfoTimeFormat(Model.get()));
    // A notification_only message takes no clicks: the canvas is switched off here, and
    // OnItemClickedHandler tests the flag again.
    CanvasGroupInteractable.SetValue(!Model->notification_only);
    ShowTexts(*Model);
    // The callback may run after the view model has gone, hence the Handle.
    ShowIcon(*Model, BadgeScale, [self = Handle(this)] {
        if (self) self->Show(true, false);
    });
}

void NewInboxItemNotificationViewModel::Show(bool show, bool instantly, Callback<void()> completedCallback) {
    ShowItem.SetValue(New<Mvvm2Param<bool, bool>>(show, instantly, std::move(completedCallback)));
}

void NewInboxItemNotificationViewModel::OnItemClickedHandler() {
    if (Model && !Model->notification_only) OnClickedEvent(*this);
}

} // namespace orvanta
