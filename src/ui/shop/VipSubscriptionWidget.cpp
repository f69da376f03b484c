/*
 * Turns a subscription item into the bound properties of its card and keeps the progress bar
 * moving while the card is enabled. Refresh of the widget fills the view model through
 * UpdateStaticData and only then gives it to the holder. The lifecycle event starts and stops a
 * loop that recalculates the progress from server time. The helpers that read Model unchecked rely
 * on their callers having tested it.
 */
#include "ui/shop/VipSubscriptionWidget.h"

#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/Fields.h"
#include "sync/queue/SyncQueue.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

using ViewModelOfCard = VipSubscriptionWidgetViewModel;

static const Registered<UIVipSubscriptionMvvmWidget> widget;
static const Registered<UIVipSubscriptionMvvmWidgetHolder> holder;
static const BindableViewModel<ViewModelOfCard> members;

void VipSubscriptionWidgetViewModel::UpdateStaticData() {
    if (!Model) return;
    const VipSubscriptionItem& item = *Model;
    BackgroundSpriteId.SetValue(item.Sprites.Back);
    ItemsBackgroundSpriteId.SetValue(item.Sprites.ItemsBack);
    VipSpriteId.SetValue(item.Sprites.Vip);
    ShowItemsBackgroundGlow.SetValue(item.ShowItemsBackGlow);

    // A text whose label is missing keeps what it said: it is not seen.
    const auto show = [](const std::optional<Label>& label, Property<bool>& isActive, Property<std::string>& text) {
        isActive.SetValue(label.has_value());
        if (label) text.SetValue(label->Text());
    };
    const SubscriptionTexts& texts = item.Texts;
    show(texts.TimeLeftCounter, SubscriptionTimeLeftIsActive, SubscriptionTimeLeft);
    // The bar appears together with the time counter, and its value is calculated at once without
    // waiting for the loop.
    SubscriptionProgressIsActive.SetValue(texts.TimeLeftCounter.has_value());
    if (texts.TimeLeftCounter) RefreshProgressValue();
    show(texts.ToKnowMoreLabel, ToKnowMoreIsActive, ToKnowMore);
    show(texts.UnavailableLabel, UnavailableIsActive, UnavailableText);
    show(texts.CostCounter, SubscribeButtonIsActive, SubscribeButtonText);

    // Unlike the texts above, these have no visibility flag, so a missing label has to clear the
    // old words.
    const auto textOf = [](const std::optional<Label>& label) { return label ? label->Text() : ""; };
    VipName.SetValue(textOf(texts.Name));
    SubscriptionDays.SetValue(textOf(texts.DaysCounter));
    ProfitLabel.SetValue(textOf(texts.ProfitCounter));
    ClubLabel.SetValue(textOf(texts.ClubLabel));
    Interactable.SetValue(item.Interactable);
    Alpha.SetValue(item.Alpha);
    SetRewardItems();
    StartStopAnimation.SetValue(texts.CostCounter.has_value());
}

void VipSubscriptionWidgetViewModel::SetRewardItems() {
    std::vector<Ref<SimpleItemViewModel>> upper, lower;
    // The first row takes the odd item, except that three split into 1 and 2: four give 2 and 2,
    // five give 3 and 2. Order is kept.
    const size_t count = Model->Items.size(), inFirstRow = count == 3 ? 1 : (count + 1) / 2;
    for (const SimpleItemModel& benefit : Model->Items) {
        const auto cell = New<SimpleItemViewModel>();
        cell->SetModel(benefit);
        (upper.size() < inFirstRow ? upper : lower).push_back(cell);
    }
    ItemsRow1.SetRange(upper);
    ItemsRow2.SetRange(lower);
}

// ---- How much of the present period has gone by

void VipSubscriptionWidgetViewModel::OnProgressMonoEvent(LifecycleEvents event) {
    if (event == LifecycleEvents::Enabled) StartProgressTask();
    if (event == LifecycleEvents::Disabled) StopProgressTask();
}

void VipSubscriptionWidgetViewModel::StartProgressTask() {
    // Zero in ActiveTill means there is no period to follow, so no loop is started.
    if (Model && Model->ActiveTill != 0) RefreshProgressTask(_progress.Restart()).Forget();
}

Task<> VipSubscriptionWidgetViewModel::RefreshProgressTask(CancellationToken token) {
    while (!token.IsCancelled()) {
        // The value is written before the first wait, so an enabled card is up to date
        // immediately.
        RefreshProgressValue();
        co_await Frame::Delay(1, TimeKind::Unscaled, token);
    }
}

void VipSubscriptionWidgetViewModel::RefreshProgressValue() {
    if (Model->ActiveTill == 0) return;
    const int32_t length = Model->Length;
    // The period starts at ActiveTill minus Length. With a length of 100, an end at 1000 and the
    // time at 925, 25 have gone and the bar shows 0.25.
    const int32_t gone = length + StaticDependenciesHolder::SyncQueue->ServerTimeSec() - Model->ActiveTill;
    // Clamping gives 0 when the end lies more than one length ahead and 1 once it has passed. A
    // length of zero avoids the division.
    SubscriptionProgressValue.SetValue(length > 0 ? std::clamp(float(gone) / float(length), 0.0f, 1.0f) : 0.0f);
}

void UIVipSubscriptionMvvmWidget::Refresh(const Ref<IScrollItemData>& value) {
    UIScrollItem::Refresh(value);
    const Ref<ViewModelOfCard> card = Data();
    // On missing or foreign data the holder keeps the view model that it had.
    if (!card) return zoLog::Error(this, "Refresh -> Data is null");
    card->UpdateStaticData();
    Holder().SetViewModel(card);
}

} // namespace orvanta
