/*
 * Runs two modal windows, one for the current offer and one for the rewards of a claimed pack.
 * Each gets its model from OffersHelper and gives it to its form inside a view model, while clicks
 * come back through events wired in Listen. The offer window is set up anew whenever the offers
 * change, and closes when its model has no widgets or an offer's lifetime ends. The rewards window
 * keeps the model it was created with. Both place their info bubbles with the same function.
 */
#include "tools/offers/OffersTool.h"

#include "app/signals/EconomySignals.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/ui/RectTransform.h"
#include "features/boxes/UniversalBoxHelper.h"
#include "features/offers/OffersHelper.h"
#include "localisation/L10N.h"
#include "tools/chain/ToolBase.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/offers/OfferClaimedRewardsTool.h"
#include "ui/forms/UIForm.h"
#include "ui/mvvm/views/PopupViews.h"
#include "ui/offers/UIFormOffers.h"
#include "ui/rewards/OfferRewardWidget.h"
#include "views/map/MapView.h"

namespace orvanta {

// The bubble's arrow follows the button, so that the bubble stays inside the form.
static Ref<PopupTextData> Bubble(const UIForm& form, const std::string& text, RectTransform& button) {
    const float width = form.rectTransform().LocalRect().width;
    const float x = form.GetTransform().ToLocalPoint(button.Position()).x;
    const auto bubble = New<PopupTextData>();
    bubble->Show = true;
    bubble->Text = text;
    bubble->Position = &button;
    // With a width of 1000, x = 150 gives 0.65, while x = 400 gives 0.9 and is held at 0.8. A form
    // that has no width yet gets the middle, which also avoids a division by zero.
    bubble->Pivot = width > 0 ? std::clamp(0.5f + x / width, 0.2f, 0.8f) : 0.5f;
    return bubble;
}

// ---- The offer

Ref<OffersTool> OffersTool::Create(MapView* view) {
    return FactorySlot<OffersTool>().Create(view);
}

OffersTool::OffersTool(MapView* view, OffersHelper& offersHelper) : ToolBase(view), _offersHelper(offersHelper) {}

OffersTool::~OffersTool() = default;

void OffersTool::Listen(bool listen) {
    // The flag makes the same list serve for connecting and disconnecting, so a handler added
    // below is also taken off again.
    const Wiring wire(this, listen);
    wire.Signal<OffersChangedSignal>(*Holder::Signals, &OffersTool::OnOffersChanged);
    wire.Signal<OfferLifetimeElapsedSignal>(*Holder::Signals, &OffersTool::OnOfferLifetimeEnded);
    wire(OffersViewModel::OnCloseEvent, &OffersTool::OnClose);
    wire(OfferWidgetViewModel::BuyButtonClicked, &OffersTool::OnBuy);
    wire(OfferRewardWidget::InfoButtonClicked, &OffersTool::OnRewardInfoClicked);
    wire(OfferRewardWidget::BoxInfoButtonClicked, &OffersTool::OnBoxRewardInfoClicked);
}

void OffersTool::AddAllForms() {
    ShowFormModal<UIFormOffers>([this](UIFormOffers& form) { SetupFormOffers(form); });
}

void OffersTool::SetupFormOffers(UIFormOffers& form) {
    OffersModel offer = _offersHelper.GetFormOffersModel();
    // This also runs for an open window after a change of the offers, so the window closes when
    // the last widget has gone. The session flag below then stays as it was.
    if (offer.OfferWidgetModels.empty()) return OnClose();
    _viewModel = New<OffersViewModel>();
    // The offer is moved away here and must not be read afterwards.
    _viewModel->SetModel(std::move(offer));
    form.SetViewModel(_viewModel);
    OffersHelper::StartSessionShowed = true;
}

void OffersTool::OnOffersChanged(const OffersChangedSignal&) {
    // The signal can come while there is no form. Then there is nothing to refresh.
    if (auto* form = GetForm<UIFormOffers>()) SetupFormOffers(*form);
}

void OffersTool::OnBuy() {
    ShowMessage(L10N::GetLocalizedL10NInfo("shop_nothing_is_sold"));
}

void OffersTool::OnRewardInfoClicked(const std::string& text, RectTransform* button) {
    const auto* form = GetForm<UIFormOffers>();
    // The widget event is shared with the rewards window below, so a click there can arrive here
    // too. While a child tool is open this window therefore shows no bubble. The view model is
    // missing until an offer with widgets was set up.
    if (form && button && _viewModel && !ChildTool())
        _viewModel->ShowHideInfoPopup.SetValue(Bubble(*form, text, *button));
}

void OffersTool::OnBoxRewardInfoClicked(const std::string& boxId) {
    // The click does not wait for the box window, so the task is let go.
    if (!ChildTool()) Holder::UniversalBoxHelper->OpenUniversalBoxInfo(*this, boxId).Forget();
}

// ---- What a pack has brought

using Claimed = OfferClaimedRewardsTool;

Ref<Claimed> OfferClaimedRewardsTool::Create(MapView* view, std::string packId) {
    return FactorySlot<Claimed>().Create(view, std::move(packId));
}

OfferClaimedRewardsTool::OfferClaimedRewardsTool(MapView* view, std::string packId, OffersHelper& offersHelper)
    : ToolBase(view)
    , _viewModel(New<OfferClaimedRewardsViewModel>()) {
    // The id is needed for this one lookup only and is not kept. Listen does not follow changes of
    // the offers, so the content stays the same while the window is open.
    _viewModel->SetModel(offersHelper.GetFormOfferRewardsModel(packId));
}

OfferClaimedRewardsTool::~OfferClaimedRewardsTool() = default;

void OfferClaimedRewardsTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(OfferClaimedRewardsViewModel::OnCloseEvent, &Claimed::CloseOfferClaimedRewards);
    wire(OfferRewardWidget::InfoButtonClicked, &Claimed::OnRewardInfoClicked);
    wire(OfferRewardWidget::BoxInfoButtonClicked, &Claimed::OnBoxRewardInfoClicked);
}

void OfferClaimedRewardsTool::AddAllForms() {
    ShowFormModal<UIFormOfferClaimedRewards>(
        [this](UIFormOfferClaimedRewards& form) { form.SetViewModel(_viewModel); });
}

void OfferClaimedRewardsTool::OnRewardInfoClicked(const std::string& text, RectTransform* button) {
    const auto* form = GetForm<UIFormOfferClaimedRewards>();
    if (form && button) _viewModel->ShowHideInfoPopup.SetValue(Bubble(*form, text, *button));
}

void OfferClaimedRewardsTool::OnBoxRewardInfoClicked(const std::string& boxId) {
    Holder::UniversalBoxHelper->OpenUniversalBoxInfo(*this, boxId).Forget();
}

} // namespace orvanta
