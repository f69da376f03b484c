#include "ui/inbox/UIInboxMVVMItemWidget.h"

#include "engine/scene/Transform.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/world/PassRewardData.h"
#include "sync/records/InboxMessage.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/Shown.h"
#include "ui/inbox/UINewItemNotification.h"
#include "ui/motion/CounterSpriteAnimation.h"
#include "ui/scroll/RowCollapse.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Widget = UIInboxMVVMItemWidget;

static const Registered<UIInboxMVVMItemWidget> registered;

Widget::~UIInboxMVVMItemWidget() = default;

Ref<InboxMessage> Widget::Data() const {
    return As<InboxMessage>(ScrollItemData);
}

void Widget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const Ref<InboxMessage> message = Data();
    if (!message) return;
    const auto shown = New<NewInboxItemNotificationViewModel>(message);
    shown->UpdateStaticData();
    if (shown->ActiveLogicalGroupId.Value() == "Texture2dImage" && message->image_id.empty())
        shown->ActiveLogicalGroupId.SetValue("None"); // a letter
    if (auto* holder = GetComponent<ViewModelHolderBase>()) holder->SetViewModel(shown);
    SetShown(OptionalButton, message->show_button && !message->button_text.empty());
    OptionalButton->SetText(L10N::GetLocalizedL10NInfo(message->button_text));
    const int32_t count = message->reward ? message->reward->count : 0;
    SetShown(ImageCounter, count > 0);
    ShowText(ImageCounterText, TextHelper::ToDigitNumber(count), count > 0);
}

// ---- A message that is dealt with fades, and its place closes.

void Widget::HideWidget(Callback<void()> completedCallback) {
    Hidden();
    _hidden = std::move(completedCallback);
    if (!HideController || !IsActiveAndEnabled()) return Hidden();
    OnShouldActivateScrollLockerEvent(true);
    HideController->StartAnimation(
        [this](CounterSpriteAnimation&, bool) { Collapse(_collapse.Restart({DestroyToken()})).Forget(); });
}

Task<> Widget::Collapse(CancellationToken token) {
    co_await CollapseRow(Handle<UIScrollItem>(this), token);
    if (token.IsCancelled()) co_return;
    HideController->Restore();
    Hidden();
}

void Widget::Hidden() {
    if (!_hidden) return;
    OnShouldActivateScrollLockerEvent(false);
    std::exchange(_hidden, {})();
}

void Widget::OnDisable() {
    _collapse.Cancel();
    if (HideController) {
        HideController->StopAnimation();
        HideController->Restore();
    }
    Hidden();
    UIScrollItem::OnDisable();
}

Vector3 Widget::GetIconWorldPosition() const {
    return iconMarker ? iconMarker->GetTransform().Position() : Vector3();
}

} // namespace orvanta
