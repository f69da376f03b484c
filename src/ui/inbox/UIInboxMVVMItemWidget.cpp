/*
 * Fills one inbox row from its message and asks the view to hide it. UpdateStaticData copies the
 * message into bound properties. HideWidget sends its request through a property too, with two
 * callbacks: one reports the scroll lock, the other the end of the hiding.
 */
#include "ui/inbox/UIInboxMVVMItemWidget.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Transform.h"
#include "features/inbox/InboxHelper.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/world/PassRewardData.h"
#include "sync/records/InboxMessage.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/mvvm/views/ImageViews.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIInboxMVVMItemWidget> registered;
static const Registered<UIInboxMvvmItemWidgetViewViewModelHolder> registeredHolder;
static const BindableViewModel<UIInboxMVVMItemWidget> members;

UIInboxMVVMItemWidget::~UIInboxMVVMItemWidget() = default;

Ref<InboxMessage> UIInboxMVVMItemWidget::Data() const {
    return As<InboxMessage>(ScrollItemData);
}

void UIInboxMVVMItemWidget::Refresh(const Ref<IScrollItemData>& value) {
    // UpdateStaticData reads ScrollItemData rather than value, so the base call has to come first.
    UIScrollItem::Refresh(value);
    UpdateStaticData();
}

void UIInboxMVVMItemWidget::UpdateStaticData() {
    const Ref<InboxMessage> message = Data();
    if (!message) return;
    ShowTexts(*message);
    MessageTimeFormat.SetValue(StaticDependenciesHolder::InboxHelper->GetInfoTimeFormat(message.get()));
    IndexIsEven.SetValue(index % 2 == 0);
    ShowIcon(*message, BadgeScale, {});
    // The button needs both the flag and a text: a flagged message with an empty button_text shows
    // none.
    ShowOptionalButton.SetValue(message->show_button && !message->button_text.empty());
    OptionalButtonText.SetValue(L10N::GetLocalizedL10NInfo(message->button_text));
    // A missing reward counts as 0, which hides the counter, though its text is still set.
    const int32_t count = message->reward ? message->reward->count : 0;
    ImageCounterIsActive.SetValue(count > 0);
    ImageCounterText.SetValue(TextHelper::ToDigitNumber(count));
}

void UIInboxMVVMItemWidget::HideWidget(Callback<void()> completedCallback) {
    // The row may be gone when the view calls back, so the lambda keeps a Handle and tests it
    // first.
    const auto lock = [self = Handle(this)](bool locked) {
        if (self) OnShouldActivateScrollLockerEvent(*self, locked);
    };
    ShowHideItem.SetValue(New<Mvvm2Param<bool, Callback<void(bool)>>>(false, lock, std::move(completedCallback)));
}

Vector3 UIInboxMVVMItemWidget::GetIconWorldPosition() const {
    return iconMarker ? iconMarker->GetTransform().Position() : Vector3();
}

} // namespace orvanta
