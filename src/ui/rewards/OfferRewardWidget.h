/*
 * Declares the reward cell in its two halves: a view model that holds what is shown and a scroll
 * item that listens to it. Refresh hands the widget its view model, and Follow moves the
 * subscription to InfoButtonClicked along with it. The view model reports clicks through an event
 * of its own and through static events, which pass the model so that shared listeners can tell the
 * rewards apart.
 */
#pragma once

#include "ui/rewards/RewardWidgetViewModels.h"
#include "ui/scroll/UIViewModelScrollItem.h"

namespace orvanta {

class UITrigger;
class ZO_Btn;

// The cell that offers, roulettes, passes and battle results share. Only the view model of its reward's kind is set.
class OfferRewardWidgetViewModel : public ViewModel<Ref<OfferRewardWidgetModel>>, public IScrollItemData {
public:
    static inline Event<const Ref<OfferRewardWidgetModel>&, ZO_Btn*> InfoButtonWithArgsClicked;
    static inline Event<const Ref<OfferRewardWidgetModel>&, UITrigger*> RewardClicked;

    explicit OfferRewardWidgetViewModel(Ref<OfferRewardWidgetModel> model) { SetModel(std::move(model)); }
    ~OfferRewardWidgetViewModel() override;

    Property<Ref<RarityRewardWidgetViewModel>> RarityViewModel;
    Property<Ref<CrystalRewardWidgetViewModel>> CrystalViewModel;
    Property<Ref<BoxRewardWidgetViewModel>> BoxViewModel;
    Property<Ref<ResourceRewardWidgetViewModel>> ResourceViewModel;
    Property<Ref<PseudoRewardWidgetViewModel>> PseudoViewModel;
    Property<Ref<CardRewardWidgetViewModel>> CardViewModel;
    Property<Ref<UnlockerRewardWidgetViewModel>> UnlockerViewModel;
    Property<std::string> Count; // "x25"
    // Belongs to this view model alone, unlike the static events above, so a widget hears only the
    // one it follows.
    Event<> InfoButtonClicked;

    void UpdateStaticData() override;
    std::string Name() const override { return "OfferReward"; }
    // Null when no kind is set, as with an empty model.
    Ref<IAnimationViewModel> GetActiveRewardViewModel() const;
    void OnInfoButtonClicked() { InfoButtonClicked(); }
    void OnInfoButtonWithArgsClicked(ZO_Btn* sender) { InfoButtonWithArgsClicked(Model, sender); }
    void OnRewardClicked(UITrigger* sender) { RewardClicked(Model, sender); }

private:
    BOOST_DESCRIBE_CLASS(OfferRewardWidgetViewModel, (),
                         (RarityViewModel, CrystalViewModel, BoxViewModel, ResourceViewModel, PseudoViewModel,
                          CardViewModel, UnlockerViewModel, Count, OnInfoButtonClicked, OnInfoButtonWithArgsClicked,
                          OnRewardClicked),
                         (), ())
};

class OfferRewardWidgetViewModelHolder : public ViewModelHolder<OfferRewardWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(OfferRewardWidgetViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class OfferRewardWidget : public UIViewModelScrollItem<OfferRewardWidgetViewModel> {
public:
    static inline Event<const std::string&, RectTransform*> InfoButtonClicked; // the text and the button
    static inline Event<const std::string&> BoxInfoButtonClicked;              // the box's id

    ~OfferRewardWidget() override;
    // Drops the subscription, so the view model can outlive the cell without calling into it.
    void OnRemoved() override { Follow(nullptr); }
    void Refresh(const Ref<IScrollItemData>& data) override;

private:
    void Follow(Ref<OfferRewardWidgetViewModel> viewModel);
    void OnInfoClicked();

    Handle<RectTransform> _infoButton;
    // Null until the first Refresh that brings a view model, and again after OnRemoved.
    // OnInfoClicked uses it unchecked, since it is subscribed only while this is set.
    Ref<OfferRewardWidgetViewModel> _viewModel;
    BOOST_DESCRIBE_CLASS(OfferRewardWidget, (UIScrollItem), (), (), (_infoButton))
};

} // namespace orvanta
