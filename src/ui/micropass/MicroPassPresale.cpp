/*
 * Turns the models of a presale into values that a view can bind to. MicroPassPresaleViewModel
 * fills its own texts and flags first, then wraps the first two offers of its model in offer view
 * models, which in turn wrap their first two rewards. The promo picture arrives later than the
 * rest, through a callback. When the presale time has passed, the countdown texts are blanked and
 * the other values stay.
 */
#include "ui/micropass/MicroPassPresale.h"

#include "engine/scene/Fields.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

using Offer = PresaleOfferViewModel;
using Presale = MicroPassPresaleViewModel;

static const BindableViewModel<Offer> offer;
static const BindableViewModel<Presale> presale;
static const Registered<PresaleOfferViewModelHolder> offerHolder;
static const Registered<MicroPassPresaleViewModelHolder> presaleHolder;

PresaleOfferViewModel::~PresaleOfferViewModel() = default;
MicroPassPresaleViewModel::~MicroPassPresaleViewModel() = default;

void PresaleOfferViewModel::UpdateStaticData() {
    Title.SetValue(Model->Title.Text());
    const auto& rewards = Model->RewardWidgets;
    // Each index is guarded by the size, and rewards after the second are not read.
    if (!rewards.empty()) Reward1.SetValue(Ref<IViewModel>(New<OfferRewardWidgetViewModel>(rewards[0])));
    if (rewards.size() > 1) Reward2.SetValue(Ref<IViewModel>(New<OfferRewardWidgetViewModel>(rewards[1])));
    Cooldown.SetValue(Model->Cooldown.Text());
    Price.SetValue(Model->PriceText.Text());
    FakePrice.SetValue(Model->OldPriceText.Text());
    IsBought.SetValue(Model->State == PromoItemState::Bought);
    // Hide the promo before the picture is requested: set afterwards, this would undo a callback
    // that had already reported success. An offer without a picture returns just below and stays
    // hidden.
    ShowPromo.SetValue(false);
    if (Model->PromoImage.empty()) return;
    PromoImage.SetValue(
        New<MvvmParam<std::string, bool>>(Model->PromoImage, Callback<void(bool)>(this, &Offer::OnPromoLoaded)));
}

void MicroPassPresaleViewModel::UpdateStaticData() {
    Title.SetValue(Model->Title.Text());
    BoughtTitle.SetValue(Model->BoughtTitle.Text());
    Description1.SetValue(Model->Description1.Text());
    Description2.SetValue(Model->Description2.Text());
    BoughtDescription1.SetValue(Model->BoughtDescription1.Text());
    BoughtDescription2.SetValue(Model->BoughtDescription2.Text());
    ResourceCount.SetValue("x" + Model->ResourceCount);
    ResourceIcon.SetValue(Model->ResourceIcon);
    BoughtStartMicroPassCooldown.SetValue(Model->BoughtCooldown.Text());
    StartMicroPassCooldown.SetValue(Model->Cooldown.Text());
    IsAvailable.SetValue(Model->Available);
    IsOfferBought.SetValue(Model->OffersBought);
    const auto& offers = Model->Offers;
    // The flags also guard the indexing below: one offer gives true and false, so offers[1] is not
    // touched.
    ShowOffer1.SetValue(!offers.empty());
    ShowOffer2.SetValue(offers.size() > 1);
    if (ShowOffer1.Value()) Offer1.SetValue(Ref<IViewModel>(New<Offer>(offers[0])));
    if (ShowOffer2.Value()) Offer2.SetValue(Ref<IViewModel>(New<Offer>(offers[1])));
}

void MicroPassPresaleViewModel::OnPresaleTimeBecameInThePast(const orvanta::Value&) {
    // Both forms of the countdown go, so neither the bought nor the unbought text keeps an old
    // time.
    StartMicroPassCooldown.SetValue("");
    BoughtStartMicroPassCooldown.SetValue("");
}

} // namespace orvanta
