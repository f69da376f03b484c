#include "ui/inbox/UINewItemNotification.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Enums.h"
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
    if (auto* holder = GetComponent<ViewModelHolderBase>()) holder->SetViewModel(viewModel);
}

NewInboxItemNotificationViewModel::NewInboxItemNotificationViewModel(Ref<InboxMessage> message) {
    SetModel(std::move(message));
}
NewInboxItemNotificationViewModel::~NewInboxItemNotificationViewModel() = default;

void NewInboxItemNotificationViewModel::UpdateStaticData() {
    if (!Model) return;
    InboxHelper& inbox = *StaticDependenciesHolder::InboxHelper;
    MessageTimeInPastFutureStrings.SetValue(inbox.GetInfoTimeInPastFutureText(Model.get()));
    MessageTimeFormatType.SetValue(inbox.GetInfoTimeFormat(Model.get()));
    CanvasGroupInteractable.SetValue(!Model->notification_only);
    Title.SetValue(inbox.GetTitle(Model.get()));
    Message.SetValue(inbox.GetInfo(Model.get()));
    ShowIcon();
}

void NewInboxItemNotificationViewModel::ShowIcon() {
    using enum InboxHelper::InboxIconType;
    InboxHelper& inbox = *StaticDependenciesHolder::InboxHelper;
    const InboxHelper::InboxIconType kind = inbox.GetIconSetupType(Model.get());
    ActiveLogicalGroupId.SetValue(std::string(NameOf(kind)));
    const auto showPicture = [this](auto& property, const std::string& name) {
        if (property.Value() && property.Value()->Value == name) return;
        property.SetValue(New<MvvmParam<std::string, bool>>(name, [self = Handle(this)](bool) {
            if (self) self->Show(true, false);
        }));
    };
    if (kind == FriendsPhoto) {
        showPicture(FriendName, Model->sender_name);
    } else if (kind == Texture2dImage) {
        showPicture(Texture2dUrl, Model->image_id);
    } else if (kind == SquadBadge) {
        const Ref<orvanta::Badge> badge = inbox.GetBadge(Model.get());
        if (Badge.Value() && Badge.Value()->Value1 == badge) return;
        Badge.SetValue(New<Mvvm2Param<Ref<orvanta::Badge>, int32_t>>(badge, BadgeScale));
        Show(true, false);
    } else if (kind == ImageFromAtlas) {
        const InboxHelper::AtlasImage image = inbox.GetImageFromAtlas(Model.get());
        const auto icon = New<ImageFromAtlasParams>();
        icon->IconId = image.IconId;
        icon->SetNativeSize = image.SetNativeSize;
        AtlasIconId.SetValue(icon);
        Show(true, false);
    }
}

void NewInboxItemNotificationViewModel::Show(bool show, bool instantly, Callback<void()> completedCallback) {
    ShowItem.SetValue(New<Mvvm2Param<bool, bool>>(show, instantly, std::move(completedCallback)));
}

void NewInboxItemNotificationViewModel::OnItemClickedHandler() {
    if (Model && !Model->notification_only) OnClickedEvent(*this);
}

} // namespace orvanta
