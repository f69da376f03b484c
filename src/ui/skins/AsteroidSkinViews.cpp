/*
 * Turns the models of the lands and of the trial offer into properties that views can bind to, and
 * writes texts straight into the preview form and the shop widget. Setting a model runs
 * UpdateStaticData, which rewrites the properties derived from that model. Clicks travel the other
 * way: a handler of a view model raises an event, and whoever listens decides what happens. The
 * namespace-scope constants make the types of both files known to the binding and scene systems.
 */
#include "ui/skins/AsteroidSkinViews.h"

#include "config/texts/ShopStrings.h"
#include "engine/scene/Fields.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/Shown.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/scroll/UIViewModelScrollItem.h"
#include "ui/shop/UIFormShop.h"
#include "ui/text/ZoText.h"

namespace orvanta {

// The description names UIScrollItem as the base, so the template between the two stays out of the
// reflected hierarchy.
class AsteroidSkinWidget : public UIViewModelScrollItem<AsteroidSkinWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(AsteroidSkinWidget, (UIScrollItem), (), (), ())
};
class AsteroidSkinWidgetViewModelHolder : public ViewModelHolder<AsteroidSkinWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(AsteroidSkinWidgetViewModelHolder, (ViewModelHolderBase), (), (), ())
};
class ChangeAsteroidViewModelHolder : public ViewModelHolder<ChangeAsteroidViewModel> {
    BOOST_DESCRIBE_CLASS(ChangeAsteroidViewModelHolder, (ViewModelHolderBase), (), (), ())
};
class ChangeAsteroidDemoInfoViewModelHolder : public ViewModelHolder<ChangeAsteroidDemoInfoViewModel> {
    BOOST_DESCRIBE_CLASS(ChangeAsteroidDemoInfoViewModelHolder, (ViewModelHolderBase), (), (), ())
};

// No code below refers to these constants; they are here for what their construction does. A new
// view model, holder, cell or form needs its own line among them.
static const BindableViewModel<AsteroidSkinWidgetViewModel> bindableLand;
static const BindableViewModel<ChangeAsteroidViewModel> bindableLands;
static const BindableViewModel<ChangeAsteroidDemoInfoViewModel> bindableTrial;
static const Registered<AsteroidSkinWidget> card;
static const Registered<AsteroidSkinWidgetViewModelHolder> cardHolder;
static const Registered<ChangeAsteroidViewModelHolder> landsHolder;
static const Registered<ChangeAsteroidDemoInfoViewModelHolder> trialHolder;
static const Registered<UIFormChangeAsteroid> landsForm;
static const Registered<UIFormChangeAsteroidDemoInfo> trialForm;
static const Registered<UIFormPreviewLandSkin> previewForm;
static const Registered<UIAsteroidSkinsShopWidget> shopWidget;

// The header only declares the control and text classes, so these destructors stand here, where
// their headers are included and the handles can be destroyed with complete types.
UIFormPreviewLandSkin::~UIFormPreviewLandSkin() = default;
UIAsteroidSkinsShopWidget::~UIAsteroidSkinsShopWidget() = default;

// A missing label and a label with an empty text give the same result, so a caller can test both
// with empty().
static std::string TextOf(const std::optional<Label>& label) {
    return label ? label->Text() : std::string();
}

// A land or offer without a button still gets a view model over a default button model, so the
// bound property holds an object and not null.
static Ref<UIButtonViewModel> ButtonOf(const Ref<UIButtonModel>& model) {
    return New<UIButtonViewModel>(model ? model : New<UIButtonModel>());
}

// ---- The lands

void AsteroidSkinWidgetViewModel::UpdateStaticData() {
    const AsteroidSkinWidgetModel& land = *Model;
    const AsteroidSkinSaleData* sale = land.SaleData.get();
    SkinName.SetValue(TextOf(land.SkinName));
    Icon.SetValue(land.Icon);
    // The outline is found by its name alone: an icon "ice" needs a sprite "ice_outline" beside
    // it.
    OutlineIcon.SetValue(land.Icon + "_outline");
    LockedReason.SetValue(TextOf(land.LockedReason));
    // The presence of a reason decides, not its text: a reason whose text is empty still greys the
    // card.
    IsGrayscale.SetValue(land.LockedReason.has_value());
    IsActive.SetValue(land.IsActive);
    ActiveText.SetValue(TextOf(land.ActiveText));
    DemoCooldownText.SetValue(TextOf(land.DemoCooldownText));
    ShowSaleTimer.SetValue(sale != nullptr);
    ShowSaleIcon.SetValue(sale != nullptr);
    // Without a sale the three texts are emptied, so a card that gets a new model does not keep
    // the icon or timers of an earlier sale.
    SaleIcon.SetValue(sale ? sale->SaleIcon : "");
    SaleCooldownText.SetValue(sale ? TextOf(sale->SaleCooldownText) : "");
    ShortSaleCooldownText.SetValue(sale ? TextOf(sale->ShortSaleCooldownText) : "");
    SetButtonViewModel.SetValue(ButtonOf(land.SetButton));
    TryDemoButtonViewModel.SetValue(ButtonOf(land.TryDemoButton));
    SetDemoButtonViewModel.SetValue(ButtonOf(land.SetDemoButton));
}

void AsteroidSkinWidgetViewModel::OnCooldownDemoExpired(const Value&) {
    // The text goes before the event, so listeners already see the card without a cooldown. The
    // model is untouched, and a later UpdateStaticData takes its text from there again.
    DemoCooldownText.SetValue("");
    CooldownDemoExpired(*this);
}

void ChangeAsteroidViewModel::UpdateStaticData() {
    ReturnButtonText.SetValue(std::string(GlobalConstants::ShopStrings::BackText.Text()));
    // The list is emptied first, or a second model would append its lands to the old ones. The
    // cards are shared with the model, not copied.
    Skins.Clear();
    for (const Ref<AsteroidSkinWidgetViewModel>& land : Model.SkinsViewModels) Skins.Add(land);
}

void ChangeAsteroidDemoInfoViewModel::UpdateStaticData() {
    TitleText.SetValue(TextOf(Model->Title));
    DescriptionText.SetValue(TextOf(Model->Description));
    SaleIcon.SetValue(Model->SaleIcon);
    Icon.SetValue(Model->Icon);
    ShowIcon.SetValue(!Model->Icon.empty());
    // A price takes the place of the sale icon. With ShowSale true and a cost of "250" the icon is
    // hidden; with no cost it is shown.
    ShowSaleIcon.SetValue(Model->ShowSale && TextOf(Model->CoinsCost).empty());
    CancelButton.SetValue(ButtonOf(Model->CancelButton));
    DemoButton.SetValue(ButtonOf(Model->DemoButton));
    BuyButton.SetValue(ButtonOf(Model->BuyButton));
}

// ---- The preview

void UIFormPreviewLandSkin::SetBuyButtonText(std::string_view text) {
    SetShown(_buyButton, !text.empty());
    // The text is written even when the button has just been hidden, so no earlier label remains
    // on it.
    if (_buyButton) _buyButton->SetText(text);
}

static void ShowTimer(const Handle<ZoText>& timer, std::string_view text) {
    // The preview and the shop both come through here, so the time formats are emptied before the
    // text in both. The handle is used unchecked and must be set.
    timer->SetEmptyTimeFormatStrings();
    timer->SetText(text);
}

void UIFormPreviewLandSkin::SetSaleTimer(std::string_view text) {
    ShowTimer(_saleTimer, text);
    SetShown(_saleRoot, true);
}

// ---- The shop

void UIAsteroidSkinsShopWidget::OnEnable() {
    using Texts = GlobalConstants::ShopStrings;
    UIScrollItem::OnEnable();
    // These four texts do not depend on the deck item, so they are set here and not in Refresh.
    title->SetText(Texts::AsteroidSkinsShopTitle);
    topDescription->SetText(Texts::AsteroidSkinsShopDesc1);
    bottomDescription->SetText(Texts::AsteroidSkinsShopDesc2);
    activateText->SetText(Texts::AsteroidSkinsShopActivate);
}

void UIAsteroidSkinsShopWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const Ref<ShopDeckItem> deck = As<ShopDeckItem>(data);
    // Data of another kind and a deck without a promo timer end here; only the base class has
    // handled them.
    if (!deck || deck->AsteroidSkinPromoTimer.empty()) return;
    ShowTimer(saleTimer, deck->AsteroidSkinPromoTimer);
    SetShown(saleRoot, true);
    SetShown(saleMark, true);
}

} // namespace orvanta
