/*
 * Keeps the resource panel in step with the account: goods with their limits, premium currency,
 * builders and the offers button. UpdateWidgets reads the current state and passes it to one
 * method for each section, so callers hand in no values. The premium currency icon also draws
 * attention to an offer until the amount changes. The screen position of its plus button is
 * remembered, and has to be found again whenever the layout may have moved. Clicks on the icons
 * build a hint and pass it to an action's subscribers.
 */
#include "ui/hud/UIFormResources.h"

#include "app/root/AppGlobalState.h"
#include "app/signals/ScreenDimensionChangeSignal.h"
#include "config/Feature.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/layout/VerticalLayoutGroup.h"
#include "features/shop/StoreSubscriptionsHelper.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/world/LibModel.h"
#include "model/world/ResourceType.h"
#include "platform/account/UserInfo.h"
#include "sync/records/PopupParameters.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/motion/CounterSpriteAnimation.h"
#include "ui/motion/UISmoothScale.h"
#include "ui/motion/UISmoothTextCounter.h"
#include "ui/offers/OffersButtonViewModel.h"
#include "ui/offers/OffersButtonWidget.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormResources> registered;

static Ref<Dictionary> Hint(std::string_view title, std::string_view message, std::string_view button) {
    return Dictionary{{"title", L10N::GetLocalizedL10NInfo(title)},
                      {"message_code", L10N::GetLocalizedL10NInfo(message)},
                      {"buttonText", L10N::GetLocalizedL10NInfo(button)}}
        .Copy();
}

static Ref<Dictionary> HintToBuy(std::string_view title, std::string_view message, ResourceType resource) {
    Ref<Dictionary> hint = Hint(title, message, "ds_buy");
    // Adds the resource to the finished hint, so the button can show its icon beside the text.
    hint->Set("buttonResource", resource);
    hint->Set("buttonContentType", ContentType::TextAndResourceIcon);
    return hint;
}

// The first amount stands there at once; later ones are counted up to. Rewards may lead above the limit.
static void ShowGood(UISmoothTextCounter& counter, UISmoothScale& bar, ZoText& most, int32_t amount, int32_t limit) {
    // An amount of 1200 with a limit of 1000 is counted as 1200 while the bar stops at 1000; a
    // negative amount shows as 0 in both.
    counter.SetCounterValue(std::max(0, amount));
    most.SetText(TextHelper::ToDigitNumber(limit));
    // The inner max keeps the upper bound from falling below 0, since std::clamp requires ordered
    // bounds.
    bar.SetValue(float(std::clamp(amount, 0, std::max(0, limit))), 0, float(limit));
}

void UIFormResources::OnCreate() {
    UIForm::OnCreate();
    // A new screen size can move the plus button, so the remembered point must be worked out
    // again.
    _signalBus->Subscribe<ScreenDimensionChangeSignal>(this, &UIFormResources::ReInitializeDeduvaReceivedPoint);
}

void UIFormResources::OnEnable() {
    UIForm::OnEnable();
    for (const Handle<ZoText>& label : {MineralsLabelMax, UraniumLabelMax, GoldOreLabelMax})
        if (label) label->SetText(L10N::GetLocalizedL10NInfo("qvm_max"));
    DeduvaBonusText->SetText(L10N::GetLocalizedL10NInfo("shiw_bonus_text"));
    // The layout has to be on before the point is worked out, as it places the button whose
    // position is taken.
    RootLayout->SetEnabled(true);
    ReInitializeDeduvaReceivedPoint();
}

void UIFormResources::OnDisable() {
    UIForm::OnDisable();
    // A disabled form must not leave the pulse running.
    StopGemsIconPulse();
    if (RootLayout) RootLayout->SetEnabled(false);
}

void UIFormResources::OnRemoved() {
    UIForm::OnRemoved();
    // Names the same signal and method as OnCreate, which is what pairs the two calls.
    _signalBus->TryUnsubscribe<ScreenDimensionChangeSignal>(this, &UIFormResources::ReInitializeDeduvaReceivedPoint);
    if (offersButton) offersButton->StopAnimation();
}

void UIFormResources::UpdateWidgets() {
    // An error in one section is logged and does not reach the caller. The sections before it stay
    // updated, and those after it are skipped until the next call.
    try {
        const UserInfo& user = *Holder::UserInfo;
        ShowSections();
        ShowGood(*MineralsCounter, *MineralsScale, *CounterMineralsMax, user.minerals, user.mineralsLimit);
        ShowGood(*UraniumCounter, *UraniumScale, *CounterUraniumMax, user.uranium, user.uraniumLimit);
        ShowGood(*GoldOreCounter, *GoldOreScale, *CounterGoldOreMax, user.gold_ore, user.goldOreLimit);
        ShowPremiumCurrency();
        ShowBuilders();
    } catch (...) {
        zoLog::Error(std::current_exception());
    }
}

void UIFormResources::ShowSections() {
    // With this feature on, the plus buttons are grey until the tutorial is completed; with it
    // off, their colour is left alone.
    if (Feature::GoogleFeaturing())
        for (const Handle<ZO_Btn>& plus : {DeduvasPlusButton, DronBayPlusButton})
            if (plus) UIExtentions::SetGrayScale(plus.Get(), !Holder::LibModel->TutorialCompleted());
    const bool isHome = Holder::AppGlobalState->AppState == AppState::Builder;
    SetShown(DeduvasGroup, isHome);
    // DronesSectionIsVisible can only hide the section further; it cannot show it away from the
    // home base.
    SetShown(DronesGroup, isHome && DronesSectionIsVisible);
    SetShown(GoldOreGroup, Feature::GoldOreGUI());
}

void UIFormResources::ShowPremiumCurrency() {
    // The three names are bound by position, so they must keep the member order of BonusParams.
    const auto [sale, bonus, rubin] = GetBonusParams();
    const bool special = Holder::LibModel->SpecialDeduvaQuestIsStarted();
    SetShown(DeduvasSaleSprite, sale);
    // A sale hides both texts. Without one, the percentage shows for a special quest or a rubin,
    // and the bonus text for a bonus quest unless a special one runs; a rubin with a bonus quest
    // therefore shows both.
    SetShown(DeduvaPercentsText, !sale && (special || rubin));
    SetShown(DeduvaBonusText, !sale && !special && bonus);
    ControlGemsIconSalePulseAndCounterValue(sale, bonus, rubin);
}

void UIFormResources::ShowBuilders() {
    const int32_t extra = Holder::StoreSubscriptionsHelper->GetExtraBuildersAvailable();
    // Extra builders count on both sides: 1 free of 2, plus 1 extra that is also free, gives 2/3.
    // The marked-up format is used only when there are extras.
    BuildersCounter->SetText(
        Format(extra > 0 ? "#G{0}##/#G{1}##" : "{0}/{1}",
               Holder::UserInfo->builders + Holder::StoreSubscriptionsHelper->GetExtraBuildersFree(),
               Holder::UserInfo->buildersLimit + extra));
}

UIFormResources::BonusParams UIFormResources::GetBonusParams() const {
    return {.SaleMode = !Holder::AppGlobalState->GetSaleType().empty(),
            .BonusMode = Holder::LibModel->BonusDeduvaQuestIsStarted(),
            .HasRubin = Holder::LibModel->GetActiveRubinCode() > 0};
}

void UIFormResources::ControlGemsIconSalePulseAndCounterValue(bool saleMode, bool bonusMode, bool hasRubin) {
    const int32_t spice = Holder::UserInfo->spice;
    // With a maximum of 100, a balance of 120 is shown as 100 and a negative one as 0. Without a
    // maximum the balance is passed on unchanged.
    GemsCounter->SetCounterValue(DeduvaRefreshClampMaxValue ? std::max(0, std::min(spice, *DeduvaRefreshClampMaxValue))
                                                            : spice);
    const bool hasOffer = (saleMode || bonusMode || hasRubin) && Holder::LibModel->TutorialCompleted();
    if (DeduvaIconSaleEffect) {
        // Remembers the first balance seen, with or without an offer, as the mark to compare later
        // ones with.
        if (!_firstGemsCountValue) _firstGemsCountValue = spice;
        // The effect shines only while the balance equals that first value, so buying or spending
        // ends it. GemsPulse takes its place whenever it is off.
        const bool shines = hasOffer && spice == *_firstGemsCountValue;
        SetShown(DeduvaIconSaleEffect, shines);
        SetShown(GemsPulse, !shines);
    } else if (hasOffer && !_firstGemsCountValue) {
        // Without the effect widget, the pulse starts when an offer is first seen, and the balance
        // is recorded then. As that value is now set, this branch does not start the pulse again.
        GemsPulse->StartAnimation();
        _firstGemsCountValue = spice;
    } else if (hasOffer && GemsPulse->Running() && spice != *_firstGemsCountValue) {
        StopGemsIconPulse();
    }
}

void UIFormResources::StopGemsIconPulse() {
    if (GemsPulse) GemsPulse->StopAnimation();
}

void UIFormResources::UpdateOffersButton(const Ref<OffersButtonModel>& model) {
    // Without a widget or a model nothing is touched, so the button keeps what it showed before.
    if (!offersButton || !model) return;
    const auto button = New<OffersButtonViewModel>();
    // The view model gets its model before the widget gets the view model, so the widget is never
    // handed an empty one.
    button->SetModel(model);
    offersButton->SetViewModel(button);
    if (model->IsActive)
        offersButton->StartAnimation();
    else
        offersButton->StopAnimation();
}

Vector3 UIFormResources::DeduvaReceivedPoint() const {
    // Until a point has been stored, the button's present position serves, and without a button
    // the zero vector does.
    return _deduvaReceivedPoint.value_or(DeduvasPlusButton ? DeduvasPlusButton->GetTransform().Position() : Vector3{});
}

Task<> UIFormResources::FindDeduvaReceivedPoint() {
    co_await Frame::Next(); // The layout has run by then.
    // The form may have been destroyed during the frame that was waited for, so that is checked
    // before any member is used.
    if (!IsFormDestroyed() && DeduvasPlusButton) _deduvaReceivedPoint = DeduvasPlusButton->GetTransform().Position();
}

// ---- Hints

void UIFormResources::RaiseHint(const UIAction<>& action, Ref<Dictionary> hint) {
    // Unlike the method of the same name in UIFormPlayer, this one does not look at the app state.
    InvokeUIAction(action, New<UIEventArgsWithObj>(this, std::move(hint)));
}

Ref<Dictionary> UIFormResources::GetMineralsInfoPopupParams() {
    // Only builds the hint and returns it; raising it is left to the caller, whereas the gold ore
    // and gems handlers raise theirs themselves.
    return HintToBuy("qvm_minerals_text", "gui_hint_minerals", ResourceType::minerals);
}

Ref<Dictionary> UIFormResources::GetUraniumInfoPopupParams() {
    return HintToBuy("qvm_uranium_text", "gui_hint_uran", ResourceType::uranium);
}

void UIFormResources::IconGoldOreClicked() {
    RaiseHint(OnGoldOreInfoEvent, HintToBuy("qvm_gold_ore_text", "gui_hint_gold_ore", ResourceType::gold_ore));
}

void UIFormResources::OnIconGemsSpriteClicked() {
    RaiseHint(OnGemsInfoEvent, HintToBuy("qvm_deduvas_text", "gui_hint_deduva", ResourceType::spice));
}

void UIFormResources::IconDronSpriteClicked() {
    // Drones are not offered for sale here, so this hint has a plain confirming button and no
    // resource.
    RaiseHint(OnDronesInfoEvent, Hint("qvm_drones", "gui_hint_drons", "ds_ok"));
}

} // namespace orvanta
