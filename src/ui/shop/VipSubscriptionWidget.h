/*
 * Declares a subscription card as a view model that is also the item of a scroll list, so one
 * object serves as list data and as the source of the bindings. Its properties are filled from
 * Model by UpdateStaticData, and its clicks leave through static events that carry the card. The
 * widget finds the card in its scroll data and passes it to the holder.
 */
#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/base/tasks/Cancellation.h"
#include "features/shop/StoreSubscriptionsHelper.h"
#include "ui/mvvm/BindingCallbacks.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/scroll/UIViewModelScrollItem.h"
#include "ui/widgets/SimpleItemViewModel.h"

namespace orvanta {

// The card of a VIP subscription: what it gives and costs, or how much of it is left.
class VipSubscriptionWidgetViewModel : public ViewModel<Ref<VipSubscriptionItem>>, public IScrollItemData {
public:
    // All cards share these, so a listener recognises the card by the argument.
    inline static Event<VipSubscriptionWidgetViewModel&> OnClickEvent, OnToKnowMoreEvent;

    Property<std::string> BackgroundSpriteId, ItemsBackgroundSpriteId, VipSpriteId, SubscriptionTimeLeft, ToKnowMore,
        UnavailableText, SubscribeButtonText, VipName, SubscriptionDays, ProfitLabel, ClubLabel;
    Property<bool> ShowItemsBackgroundGlow, SubscriptionTimeLeftIsActive, SubscriptionProgressIsActive,
        ToKnowMoreIsActive, UnavailableIsActive, SubscribeButtonIsActive, Interactable, StartStopAnimation;
    Property<float> SubscriptionProgressValue, Alpha;
    ScrollItemDataViewList<SimpleItemViewModel> ItemsRow1, ItemsRow2;

    // Without a model the name ends in 0, so cards that are still empty share one name.
    std::string Name() const override { return Format("vip_subscription_{0}", Model ? Model->Code : 0); }
    void UpdateStaticData() override;
    void OnClick() { OnClickEvent(*this); }
    void OnToKnowMoreClick() { OnToKnowMoreEvent(*this); }
    // Only the words are cleared; the flag that shows the text stays as UpdateStaticData set it.
    void OnTimeLeftBecameInThePast(const Value&) { SubscriptionTimeLeft.SetValue(""); }
    void OnProgressMonoEvent(LifecycleEvents event);

private:
    void StartProgressTask();
    void StopProgressTask() { _progress.Cancel(); }
    Task<> RefreshProgressTask(CancellationToken token);
    // Both this and SetRewardItems read Model without a test, so call them only once it is known
    // to be set.
    void RefreshProgressValue();
    void SetRewardItems();

    // One slot holds the progress loop, which StartProgressTask restarts and StopProgressTask
    // cancels.
    RunSlot _progress;

    // Properties and click methods must be listed to be found by name; the private helpers stay
    // out.
    BOOST_DESCRIBE_CLASS(VipSubscriptionWidgetViewModel, (),
                         (BackgroundSpriteId, ItemsBackgroundSpriteId, VipSpriteId, ShowItemsBackgroundGlow,
                          SubscriptionTimeLeft, SubscriptionTimeLeftIsActive, SubscriptionProgressValue,
                          SubscriptionProgressIsActive, ToKnowMore, ToKnowMoreIsActive, UnavailableText,
                          UnavailableIsActive, SubscribeButtonText, SubscribeButtonIsActive, VipName, SubscriptionDays,
                          ProfitLabel, ClubLabel, Interactable, Alpha, ItemsRow1, ItemsRow2, StartStopAnimation,
                          OnClick, OnToKnowMoreClick, OnTimeLeftBecameInThePast, OnProgressMonoEvent),
                         (), ())
};

class UIVipSubscriptionMvvmWidgetHolder : public ViewModelHolder<VipSubscriptionWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(UIVipSubscriptionMvvmWidgetHolder, (ViewModelHolderBase), (), (), ())
};

class UIVipSubscriptionMvvmWidget : public UIViewModelScrollItem<VipSubscriptionWidgetViewModel> {
public:
    // The result is null when the scroll data is no card of this type, and Refresh tests for that.
    Ref<VipSubscriptionWidgetViewModel> Data() const { return As<VipSubscriptionWidgetViewModel>(ScrollItemData); }
    void Refresh(const Ref<IScrollItemData>& value) override;
    // The base named here is UIScrollItem, past the template that lies between.
    BOOST_DESCRIBE_CLASS(UIVipSubscriptionMvvmWidget, (UIScrollItem), (), (), ())
};

} // namespace orvanta
