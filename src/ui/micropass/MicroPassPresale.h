/*
 * Declares what a presale window binds to: one view model for the window and one for each offer
 * inside it. Both take their model in the constructor, and the window's one creates the offers'
 * ones while it copies its data. A click on an offer leaves through one static event that carries
 * the offer's model, so a listener needs no link to the window.
 */
#pragma once

#include "ui/micropass/MicroPassModels.h"
#include "ui/mvvm/views/ImageViews.h"
#include "ui/rewards/OfferRewardWidget.h"

namespace orvanta {

class PresaleOfferViewModel : public ViewModel<Ref<MicroPassPresaleOfferItem>> {
public:
    // Static, so one subscription hears the clicks of all offers; the argument tells which one was
    // clicked.
    inline static Event<const Ref<MicroPassPresaleOfferItem>&> OnPresaleOfferClicked;
    explicit PresaleOfferViewModel(const Ref<MicroPassPresaleOfferItem>& offer) { SetModel(offer); }
    ~PresaleOfferViewModel() override;
    Property<std::string> Title, Cooldown, Price, FakePrice;
    Property<Ref<IViewModel>> Reward1, Reward2;
    Property<bool> ShowPromo, IsBought;
    Property<PictureByUrl> PromoImage;

    void UpdateStaticData() override;
    // Blanks the countdown alone. The offer keeps its price and its click handler.
    void OnPresaleTimeBecameInThePast(const orvanta::Value&) { Cooldown.SetValue(""); }
    void OnBuyPremiumClick() { OnPresaleOfferClicked(Model); }

private:
    // A failed load reports false, which leaves the promo hidden.
    void OnPromoLoaded(bool isLoaded) { ShowPromo.SetValue(isLoaded); }
    // Boost.Describe takes the bases, then the public, protected and private members. A new
    // property has to be added to the public list, or reflection will not find it.
    BOOST_DESCRIBE_CLASS(PresaleOfferViewModel, (),
                         (Title, Cooldown, Price, FakePrice, Reward1, Reward2, ShowPromo, IsBought, PromoImage,
                          OnPresaleTimeBecameInThePast, OnBuyPremiumClick),
                         (), ())
};

// What the window of a micro pass sells until the pass begins: one or two offers, with a bonus for its resource.
class MicroPassPresaleViewModel : public ViewModel<Ref<MicroPassPresaleData>> {
public:
    explicit MicroPassPresaleViewModel(const Ref<MicroPassPresaleData>& presale) { SetModel(presale); }
    ~MicroPassPresaleViewModel() override;
    // The Bought texts are filled together with their plain counterparts, whatever IsOfferBought
    // says, so a view can switch between them without new data.
    Property<std::string> Title, BoughtTitle, Description1, Description2, BoughtDescription1, BoughtDescription2,
        StartMicroPassCooldown, BoughtStartMicroPassCooldown, ResourceCount, ResourceIcon;
    Property<bool> IsAvailable, IsOfferBought, ShowOffer1, ShowOffer2;
    // Each is set just when its ShowOffer flag is true, so read the flag first.
    Property<Ref<IViewModel>> Offer1, Offer2;

    void UpdateStaticData() override;
    void OnPresaleTimeBecameInThePast(const orvanta::Value&);

private:
    BOOST_DESCRIBE_CLASS(MicroPassPresaleViewModel, (),
                         (Title, BoughtTitle, Description1, Description2, BoughtDescription1, BoughtDescription2,
                          StartMicroPassCooldown, BoughtStartMicroPassCooldown, ResourceCount, ResourceIcon,
                          IsAvailable, IsOfferBought, ShowOffer1, ShowOffer2, Offer1, Offer2,
                          OnPresaleTimeBecameInThePast),
                         (), ())
};

class MicroPassPresaleViewModelHolder : public ViewModelHolder<MicroPassPresaleViewModel> {
    BOOST_DESCRIBE_CLASS(MicroPassPresaleViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class PresaleOfferViewModelHolder : public ViewModelHolder<PresaleOfferViewModel> {
    BOOST_DESCRIBE_CLASS(PresaleOfferViewModelHolder, (ViewModelHolderBase), (), (), ())
};

} // namespace orvanta
