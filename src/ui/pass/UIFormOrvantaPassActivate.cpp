/*
 * Fills the view models of the pass activation window, one for the window and one for a line of
 * the pass. UpdateStaticData copies the model into properties, and the window takes over line view
 * models that are already built. When a promotion runs out, the line clears its own texts and
 * ribbons and then raises PromoPassEnded.
 */
#include "ui/pass/UIFormOrvantaPassActivate.h"

#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

using Card = OrvantaPassActivateWidgetViewModel;

static const BindableViewModel<Card> card;
static const BindableViewModel<OrvantaPassActivateViewModel> window;
static const Registered<OrvantaPassActivateWidgetViewModelHolder> cardHolder;
static const Registered<OrvantaPassActivateViewModelHolder> windowHolder;
static const Registered<OrvantaPassActivateWidget> widget;
static const Registered<UIFormOrvantaPassActivate> form;

OrvantaPassActivateWidgetViewModel::~OrvantaPassActivateWidgetViewModel() = default;
OrvantaPassActivateViewModel::~OrvantaPassActivateViewModel() = default;

void OrvantaPassActivateWidgetViewModel::UpdateStaticData() {
    BigIcon.SetValue(Model->VisualData.BigIcon);
    SmallIcon.SetValue(Model->VisualData.SmallIcon);
    TokenIcon.SetValue(Model->VisualData.TokenIcon);
    TextStyle.SetValue(Model->VisualData.TextStyle);
    Description.SetValue(Model->VisualData.Description.Text());
    ByTokens.SetValue(Model->ByTokens);
    HasBought.SetValue(Model->HasBought);
    WithEffect.SetValue(Model->PassType == PassItemType::Diamond);
    // A model without an action still gets an empty button model, so the property holds a view
    // model either way.
    ActionButton.SetValue(
        Ref<IViewModel>(New<UIButtonViewModel>(Model->ActionButton ? Model->ActionButton : New<UIButtonModel>())));
    TokensText.SetValue(Model->TokensText.Text());
    BoughtText.SetValue(Model->BoughtText.Text());
    LockedReasonText.SetValue(Model->LockedReason.Text());
    // Reads the property set just above, so the order of the two matters.
    ShowLockedReason.SetValue(!LockedReasonText.Value().empty());
    ShowPromo();
}

void OrvantaPassActivateWidgetViewModel::ShowPromo() {
    // Without a promotion the default model overwrites Till and both titles, so no old text
    // remains.
    const OrvantaPassPromoModel promo = Model->Promo.value_or(OrvantaPassPromoModel{});
    LeftRedRibbon.SetValue(Model->Promo && Model->PassType == PassItemType::Golden);
    RightRedRibbon.SetValue(Model->Promo && Model->PassType == PassItemType::Diamond);
    Till.SetValue(promo.Till.Text());
    LeftTitle.SetValue(promo.Title.Text());
    RightTitle.SetValue(promo.Title.Text());
}

void OrvantaPassActivateWidgetViewModel::OnTimeBecameInThePast(const orvanta::Value&) {
    LeftRedRibbon.SetValue(false);
    RightRedRibbon.SetValue(false);
    // Only the properties are cleared; Model->Promo stays, so another UpdateStaticData fills them
    // again.
    for (auto* text : {&Till, &LeftTitle, &RightTitle}) text->SetValue("");
    PromoPassEnded(Model);
}

void OrvantaPassActivateViewModel::UpdateStaticData() {
    Title.SetValue(Model.Title.Text());
    LeftTime.SetValue(Model.LeftTime);
    Passes.SetRange(Model.Passes);
}

} // namespace orvanta
