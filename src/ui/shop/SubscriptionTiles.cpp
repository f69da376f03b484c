/*
 * Fills the subscription tiles of the shop from an offer each time Refresh() hands them one. Every
 * Refresh() runs its base first and stops if there is no offer. The two VIP tiles share their
 * texts and differ in how a bonus line is marked up, which a virtual method decides. The spice
 * tile has two faces: a price and a promised total while it is for sale, and the progress so far
 * while it runs.
 */
#include "ui/shop/SubscriptionTiles.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/text/TextMarkup.h"
#include "features/shop/StoreSubscriptionsHelper.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/world/LibModel.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/shop/UIShopItem.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIStoreSubscriptionWidget> storeSubscription;
static const Registered<UIStoreSubscriptionWidgetNew> storeSubscriptionNew;
static const Registered<UISubscriptionItemWidget> subscription;

UIStoreSubscriptionWidget::~UIStoreSubscriptionWidget() = default;
UISubscriptionItemWidget::~UISubscriptionItemWidget() = default;

// A layout of a VIP tile may lack some of its texts; those are skipped.
static void Write(const Handle<ZoText>& text, std::string_view words) {
    if (text) text->SetText(words);
}

template <class... Values> static std::string Words(std::string_view key, const Values&... values) {
    // The values go into the localised text, so the placeholders belong in the translation and not
    // in the key.
    return FormatOrAsIs(L10N::GetLocalizedL10NInfo(key), values...);
}

// ---- The VIP subscription

void UIStoreSubscriptionWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    _data = As<ShopItemDetails>(data);
    // With no offer the tile keeps its old texts, but _data is already empty.
    if (!_data) return;
    SetName(std::to_string(_data->ItemCode));
    Write(Bonuses, GetBonusesTextLines());
    Write(Total, Words("store_subsc_total_deduvas", TextHelper::ToDigitNumber(_data->StoreSubscrTotalAmount)));
    Write(TotalLabel, Words("store_subsc_if_collect_label"));
    SetupIcon();
    // The player's subscription is known by its code. Its tile glows, hides the subscribe button
    // and cannot be clicked.
    const bool held = _data->ItemCode == Holder::StoreSubscriptionsHelper->GetSubscriptionCodeFromModel();
    if (SubscribeButton) SubscribeButton->GetSceneObject().SetActive(!held);
    if (CardButton) CardButton->SetInteractable(!held);
    if (OldPriceGroup) OldPriceGroup->SetActive(false);
    Write(SubscribeText, _data->GetCostText());
    if (Glow) Glow->SetActive(held);
}

void UIStoreSubscriptionWidget::SetupIcon() {
    if (!Icon) return;
    // The default picture is tried only if the offer's own is not found. If neither is, the image
    // is hidden, so that a tile used again does not show the picture of its last offer.
    const bool found = FormUtility::SetImageFromAtlas(Icon.Get(), _data->IconPath) ||
                       FormUtility::SetImageFromAtlas(Icon.Get(), DefaultIconId);
    Icon->GetSceneObject().SetActive(found);
}

std::string UIStoreSubscriptionWidget::BonusLines(std::string_view mask) const {
    std::string lines;
    const std::vector<std::string>& parameters = _data->StoreSubscrBonusesParams;
    for (size_t i = 0; i < _data->StoreSubscrBonusesLocalizationCodes.size(); ++i) {
        // Three codes with one parameter give a first line with that parameter and two lines with
        // an empty one. The finished line then goes into the mask.
        const std::string line =
            Words(_data->StoreSubscrBonusesLocalizationCodes[i], i < parameters.size() ? parameters[i] : std::string());
        // Spaces left at the ends, as by an empty parameter, are cut off. Each line ends with a
        // break, the last one too.
        lines += std::string(Strings::Trim(FormatOrAsIs(mask, line))) + "\n";
    }
    return lines;
}

std::string UIStoreSubscriptionWidget::GetBonusesTextLines() const {
    return BonusLines("{0}");
}

std::string UIStoreSubscriptionWidgetNew::GetBonusesTextLines() const {
    return BonusLines("<sprite name=accept><indent=10%>{0}</indent>");
}

void UIStoreSubscriptionWidgetNew::Refresh(const Ref<IScrollItemData>& data) {
    // This already writes the bonuses, through the GetBonusesTextLines() of this class.
    UIStoreSubscriptionWidget::Refresh(data);
    // The base returns early without an offer, but control still comes back here, so it is checked
    // again.
    if (!_data) return;
    Write(ClubText, Words("store_club_text"));
    const Color32 color = ParseColor(_data->VipClubTextColor).value_or(Color32{255, 255, 255, 255});
    // Colour parts go from 0..255 to 0..1. Dividing by 255.0f keeps the fraction: 128 becomes
    // about 0.5, where whole numbers would give 0.
    if (ClubText) ClubText->SetColor(Color{color.r / 255.0f, color.g / 255.0f, color.b / 255.0f, color.a / 255.0f});
    Write(Title, Words("store_subscribe_trial_title_text", _data->SubscriptionDays));
}

void UIStoreSubscriptionWidgetNew::SetActivityInfoButton(bool active) {
    if (InfoButton) InfoButton->SetActive(active);
}

// ---- Spice for some days

void UISubscriptionItemWidget::Refresh(const Ref<IScrollItemData>& data) {
    ShopTileBase::Refresh(data);
    if (!_data) return;
    const bool runs = _data->SubscriptionIsActive;
    const std::string reward = std::to_string(_data->SubscriptionEverydayReward);
    DaysLeft->GetSceneObject().SetActive(runs);
    PriceButton->SetActive(!runs);
    // Hidden only for a true subscription that runs. Its text is written below all the same.
    Total->GetSceneObject().SetActive(!runs || !_data->TrueSubscription);
    if (runs) {
        LibModel& model = *Holder::LibModel;
        DaysLeft->SetText(_data->TrueSubscription
                              ? Words("shiw_subscription_is_active")
                              : Words("shiw_subscription_is_active_days_left", _data->SubscriptionDaysLeft));
        // What has been claimed so far comes from the model, not from the offer.
        Total->SetText(Words("ds_deduvas_got_current_total", model.ActiveSubscriptionDeduvaClaimed(),
                             model.ActiveSubscriptionDeduvaTotal()));
    } else {
        Price->SetText(_data->GetCostText());
        Total->SetText(
            L10N::GetPluralized(L10N::GetLocalizedL10NInfo("shiw_subscription_total_reward"),
                                {std::to_string(_data->SubscriptionEverydayReward * _data->SubscriptionDays)}));
    }
    // Shown on both faces. The daily reward is the first parameter and the number of days the
    // second, and the translations must keep to that.
    Description->SetText(L10N::GetPluralized(L10N::GetLocalizedL10NInfo("shiw_subscription_everyday_reward"),
                                             {reward, std::to_string(_data->SubscriptionDays)}));
    UpdateIcon();
}

// It looks like the pack of spice that it replaces.
static std::string_view PictureOf(int32_t code) {
    // Several codes share one picture. The views point to literals, so they stay valid after the
    // return.
    switch (code) {
    case 1111136:
    case 1111137:
        return "1111112";
    case 1111138:
    case 1111139:
    case 1111143:
    case 1111145:
    case 1111148:
        return "1111111";
    case 1111140:
    case 1111141:
        return "1111113";
    default:
        return "";
    }
}

void UISubscriptionItemWidget::UpdateIcon() {
    // The item's own code comes first, so 1111138 shows "1111111" whatever it hides. ItemToHide is
    // asked only when the own code has no picture.
    const std::string_view own = PictureOf(_data->ItemCode);
    UIShopItem::SetImageFromAtlas(Icon.Get(), _data.get(), own.empty() ? PictureOf(_data->ItemToHide) : own,
                                  /*resizeTargetByNativeSize=*/true, /*applyCustomPivot=*/true);
}

} // namespace orvanta
