/*
 * Declares the models, view models and forms for a set of offers and for the rewards claimed from
 * one. The models are plain data: an offer holds its packs by value, and a pack shares its rewards
 * and its button by reference. Setting a model on a view model leads to UpdateStaticData, which
 * copies it into bound properties and lists. Clicks go the other way, through handlers that raise
 * static events, so listeners need no particular view model.
 */
#pragma once

#include "core/collections/IScrollItemData.h"
#include "features/rewards/OfferRewardWidgetModel.h"
#include "model/world/Label.h"
#include "ui/forms/UIForm.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/mvvm/views/ControlViews.h"
#include "ui/mvvm/views/PopupViews.h"
#include "ui/rewards/OfferRewardWidget.h"
#include "ui/widgets/UIButtonModel.h"

namespace orvanta {

class OfferRewardWidgetModel;
class UIButtonModel;
class UIButtonViewModel;

struct OfferWidgetModel { // one pack of an offer
    // Goes out with BuyButtonClicked and tells the listener which pack was chosen.
    int32_t InApp = 0;
    Label Name, Description, Info, ProfitValue, ProfitDesc, BestProfitDesc, ChooseLabelText;
    bool ShowChooseLabel = false;
    std::string Background;
    std::vector<Ref<OfferRewardWidgetModel>> Rewards;
    // May be null; the view model then shows an empty button.
    Ref<UIButtonModel> BuyButton;
    BOOST_DESCRIBE_CLASS(OfferWidgetModel, (),
                         (InApp, Name, Description, Info, ProfitValue, ProfitDesc, BestProfitDesc, ShowChooseLabel,
                          Background, ChooseLabelText, Rewards, BuyButton),
                         (), ())
};

struct OffersModel {
    Label Name, Description, CooldownText;
    // The order here is the order of the cards in the list.
    std::vector<OfferWidgetModel> OfferWidgetModels;
    BOOST_DESCRIBE_CLASS(OffersModel, (), (Name, Description, CooldownText, OfferWidgetModels), (), ())
};

struct OfferClaimedRewardsModel {
    Label Title, Description;
    std::vector<Ref<OfferRewardWidgetModel>> Rewards;
    Ref<UIButtonModel> ActionButton;
    BOOST_DESCRIBE_CLASS(OfferClaimedRewardsModel, (), (Title, Description, Rewards, ActionButton), (), ())
};

// Stands behind one card and is at the same time the item that the scroll list holds, so no
// wrapper is needed between the two.
class OfferWidgetViewModel : public ViewModel<OfferWidgetModel>, public IScrollItemData {
public:
    inline static Event<int32_t> BuyButtonClicked; // with the store's code of the pack

    Property<std::string> OfferName, Description, Info, ProfitValue, Background, ProfitDesc, BestProfitDesc,
        ChooseLabelText;
    // IsFlipped is changed only by the two info handlers. UpdateStaticData leaves it alone, so a
    // new model doesn't turn the card back.
    Property<bool> ShowChooseLabel, IsFlipped;
    ScrollItemDataViewList<OfferRewardWidgetViewModel> Rewards;
    Property<Ref<UIButtonViewModel>> BuyButton;

    // Reads the model directly, so it doesn't wait for OfferName to be filled.
    std::string Name() const override { return Model.Name.Text(); }
    void UpdateStaticData() override;
    // All cards share one event, so the pack's number has to go with it.
    void OnBuyButtonClickedHandler() { BuyButtonClicked(Model.InApp); }
    void OnShowInfoClickedHandler() { IsFlipped.SetValue(true); }
    void OnHideInfoClickedHandler() { IsFlipped.SetValue(false); }

    BOOST_DESCRIBE_CLASS(OfferWidgetViewModel, (),
                         (OfferName, Description, Info, ProfitValue, Background, ProfitDesc, BestProfitDesc,
                          ShowChooseLabel, ChooseLabelText, IsFlipped, Rewards, BuyButton, OnBuyButtonClickedHandler,
                          OnShowInfoClickedHandler, OnHideInfoClickedHandler),
                         (), ())
};

class OffersViewModel : public ViewModel<OffersModel> {
public:
    // Belongs to the offers alone; the claimed rewards have an event of the same name in their own
    // class.
    inline static Event<> OnCloseEvent;

    Property<std::string> Name, Description, CooldownText;
    Property<Ref<PopupTextData>> ShowHideInfoPopup;
    ScrollItemDataViewList<OfferWidgetViewModel> Offers;

    void UpdateStaticData() override;
    void OnCloseClick() { OnCloseEvent(); }
    // The end of the countdown raises the same event as the close button, so listeners can't tell
    // the two apart.
    void OnTimeBecameInThePast(const Value&) { OnCloseEvent(); }

    BOOST_DESCRIBE_CLASS(OffersViewModel, (),
                         (Name, Description, CooldownText, ShowHideInfoPopup, Offers, OnCloseClick,
                          OnTimeBecameInThePast),
                         (), ())
};

class OfferClaimedRewardsViewModel : public ViewModel<OfferClaimedRewardsModel> {
public:
    inline static Event<> OnCloseEvent;

    Property<std::string> Title, Description;
    ScrollItemDataViewList<OfferRewardWidgetViewModel> Rewards;
    // Filled from the model's ActionButton, in spite of the different name.
    Property<Ref<UIButtonViewModel>> BuyButton;
    Property<Ref<PopupTextData>> ShowHideInfoPopup;

    void UpdateStaticData() override;
    void OnCloseClick() { OnCloseEvent(); }

    BOOST_DESCRIBE_CLASS(OfferClaimedRewardsViewModel, (),
                         (Title, Description, Rewards, BuyButton, ShowHideInfoPopup, OnCloseClick), (), ())
};

// Adds nothing to UIForm but a type of its own, which the source file registers.
class UIFormOffers : public UIForm {
    BOOST_DESCRIBE_CLASS(UIFormOffers, (UIForm), (), (), ())
};

class UIFormOfferClaimedRewards : public UIForm {
    BOOST_DESCRIBE_CLASS(UIFormOfferClaimedRewards, (UIForm), (), (), ())
};

} // namespace orvanta
