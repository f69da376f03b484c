/*
 * Turns the popup parameters from the server into the properties that the promotion form shows,
 * and passes clicks, closing and the end of the timer on as events. Setup fills all the properties
 * in one go from the data model. A click is told twice: first to the listeners of this view model,
 * then to the data model as a query with the button's action.
 */
#include "ui/offers/FormPromoPopUpViewModel.h"

#include "core/log/zoLog.h"
#include "engine/scene/Fields.h"
#include "features/pass/OrvantaPassHelper.h"
#include "localisation/L10N.h"
#include "sync/records/PopupParameters.h"
#include "ui/dialogs/PopupChoice.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const Registered<UIFormPromoPopUp> registered;
static const Registered<UIFormPromoPopUpViewModelHolder> registeredHolder;
static const BindableViewModel<FormPromoPopUpViewModel> bindableModel;

// These are defined here because the header only forward-declares PopupParameters, and destroying
// a Ref to it needs the full type.
PromoPopUpDataModel::PromoPopUpDataModel() = default;
PromoPopUpDataModel::~PromoPopUpDataModel() = default;
FormPromoPopUpViewModel::FormPromoPopUpViewModel() = default;
FormPromoPopUpViewModel::~FormPromoPopUpViewModel() = default;
UIFormPromoPopUp::~UIFormPromoPopUp() = default;

// A missing promo counts as the type none. That type and the others in the list give an empty icon
// id, without asking the helper.
static std::string IconOf(const PopUpPromoParameters* promo) {
    const auto type = promo ? static_cast<PassRewardType>(promo->product_type) : PassRewardType::none;
    constexpr std::array withoutIcon{PassRewardType::none, PassRewardType::cards_chest, PassRewardType::card_full,
                                     PassRewardType::rarity};
    return std::ranges::find(withoutIcon, type) == withoutIcon.end() ? OrvantaPassHelper::GetIconId(type, 0).IconId
                                                                     : "";
}

void FormPromoPopUpViewModel::SetupPromoPopUpViewModel(const Ref<PromoPopUpDataModel>& model) {
    // Without parameters the properties keep their earlier values.
    if (!model || !model->PopupParameters)
        return zoLog::Error(this, "FormPromoPopUpViewModel -> model.PopupParameters == null");
    const PopupParameters& popup = *model->PopupParameters;
    // Text marked as localized is used as it came; otherwise it is a key to look up.
    const auto text = [&](const std::string& given) {
        return popup.localized ? given : L10N::GetLocalizedL10NInfo(given);
    };
    Title.SetValue(text(popup.title));
    Name.SetValue(text(popup.name));
    // Visibility goes by the raw field and not by the looked-up text.
    NameVisibility.SetValue(!popup.name.empty());
    BonusValue.SetValue(popup.promo ? popup.promo->value : "");
    BonusText.SetValue(popup.promo ? text(popup.promo->text) : "");
    BonusVisibility.SetValue(popup.promo && !popup.promo->text.empty());
    // Only the first button is shown, and OnClickButton acts on the same one.
    const PopupButton* button = popup.buttons.empty() ? nullptr : popup.buttons.front().get();
    ButtonText.SetValue(button ? text(button->text) : "");
    ButtonVisibility.SetValue(button != nullptr);
    ContinuationDescription.SetValue(text(popup.description));
    DescriptionVisibility.SetValue(!popup.description.empty());
    CounterTitle.SetValue(L10N::GetLocalizedL10NInfo(model->SaleStarted ? "ds_ending_text" : "ds_actually_text"));
    // A time of "90" gives "<sprite name=time> #@90##". An empty time still builds a text, but the
    // next line hides it.
    TimeCounter.SetValue("<sprite name=time> #@" + popup.time + "##");
    TimerVisibility.SetValue(!popup.time.empty());
    Texture2dUrl.SetValue(New<MvvmParam<std::string, bool>>(popup.pic_url));
    ProductTypeIconId.SetValue(IconOf(popup.promo.get()));
    ButtonEffectIsActive.SetValue(model->SaleStarted);
}

void FormPromoPopUpViewModel::OnClickButton() {
    // The two local references keep this view model and its data alive if a listener drops them,
    // for example by closing the form.
    const Ref self(this);
    const Ref<PromoPopUpDataModel> model = Model;
    // This is raised even when there is no button to act on.
    OnBtnClickEvent.ActionReference()(UIEventArgs(this));
    if (!model || !model->PopupParameters || model->PopupParameters->buttons.empty()) return;
    const PopupButton& button = *model->PopupParameters->buttons.front();
    const PopupChoice choice{button.action, button.url, button.disable_blurscreen, model->PopupParameters->app_open_url,
                             button.meta_type};
    model->OnActionQuery.ActionReference()(*choice.ToArgs(this));
}

void FormPromoPopUpViewModel::OnClose() {
    OnCloseEvent.ActionReference()(UIEventArgs(this));
}

void FormPromoPopUpViewModel::OnTimeBecameInThePast(const Value&) {
    // The text is emptied before the event, so listeners already find it blank.
    TimeCounter.SetValue("");
    OnTimerBecameInThePastEvent.ActionReference()(UIEventArgs(this));
}

} // namespace orvanta
