/*
 * Fills the shop's offer for the pass: a golden part with limited and unlimited tokens, a diamond
 * part, and a promotion banner for both. Refresh checks the token data, fetches the promotion data
 * and passes them to SetGolden and SetDiamond, which set texts, prices and button states. While
 * enabled, the widget listens for countdowns that run out and refreshes itself when one of its two
 * banners is concerned.
 */
#include "ui/shop/UIShopPassGiftWidget.h"

#include "config/texts/FormOrvantaPort.h"
#include "config/texts/PassConstants.h"
#include "config/texts/ShopStrings.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "features/inventory/InventoryHelper.h"
#include "features/pass/OrvantaPassHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/motion/UIShiny.h"
#include "ui/pass/OrvantaPassPromoData.h"
#include "ui/shop/ShopItemDetails.h"
#include "ui/shop/UIFormShop.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Widget = UIShopPassGiftWidget;
using Texts = GlobalConstants::PassConstants;

static const Registered<Widget> registered;

UIShopPassGiftWidget::~UIShopPassGiftWidget() = default;

// Needs a running season, the port and both token items. SetGolden dereferences both items, so
// Refresh must not get past a false result.
bool ShopPassTokensData::IsValid() const {
    return OrvantaPassHelper::GetSeasonId() > 0 && InventoryHelper::HasOrvantaPort() && UnlimitedItem && LimitedItem;
}

void UIShopPassGiftWidget::Promo::Show(bool isActive, std::string_view title, std::string_view till) const {
    Widget->SetActive(isActive);
    Title->SetText(title);
    Till->SetText(till);
}

void UIShopPassGiftWidget::OnEnable() {
    UIScrollItem::OnEnable();
    tokensDescription->SetText(Texts::PassShopTokenDescription.Text());
    goldName->SetText(Texts::PassShopGoldName.Text());
    diamondName->SetText(Texts::PassShopDiamondName.Text());
    limitedTokensName->SetText(Texts::PassShopTokenName.Text());
    unlimitedTokensName->SetText(Texts::PassShopTokenName.Text());
    // Must be paired with the Remove in OnDisable; the event is static and would otherwise keep
    // calling a widget that is disabled.
    ZoText::TimeBecameInThePast.Add(this, &Widget::TimeBecameInThePast);
}

void UIShopPassGiftWidget::OnDisable() {
    ZoText::TimeBecameInThePast.Remove(this, &Widget::TimeBecameInThePast);
    UIScrollItem::OnDisable();
}

void UIShopPassGiftWidget::TimeBecameInThePast(ZoText& sender) {
    // The event comes from texts anywhere in the interface, so the sender is compared with the two
    // banner countdowns. Refreshing with the same data fetches the promotion again, now that its
    // time is over.
    if (&sender == promoGolden.Till.Get() || &sender == promoDiamond.Till.Get()) Refresh(ScrollItemData);
}

Ref<ShopPassTokensData> UIShopPassGiftWidget::Data() const {
    return As<ShopPassTokensData>(ScrollItemData);
}

void UIShopPassGiftWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const Ref<ShopPassTokensData> tokens = Data();
    // Returns before anything is changed, so after bad data the widget still shows its former
    // contents.
    if (!tokens || !tokens->IsValid()) return zoLog::Error(this, "data == null || !data.IsValid");
    const Ref<OrvantaPassPromoData> promo = OrvantaPassHelper::GetOrvantaPassPromoData();
    // Must come before SetGolden, which switches one group on again. Without promotion data the
    // widget stops right after this, with its groups off.
    DisableAllLogicalGroups();
    if (!promo) return;
    SetGolden(*promo, *tokens);
    SetDiamond(*promo);
    promoGolden.Show(promo->HasGoldenPromo(), promo->GetGoldenTitleText(), promo->GetGoldenTillText());
    promoDiamond.Show(promo->HasDiamondPromo(), promo->GetDiamondTitleText(), promo->GetDiamondTillText());
}

static std::string LinesOf(std::span<const std::string_view> keys) {
    std::string lines;
    // The break goes before a line and only once there is text, so two entries "a" and "b" give
    // "a\nb" with none at the end.
    for (const std::string_view key : keys) lines += (lines.empty() ? "" : "\n") + L10N::GetLocalizedL10NInfo(key);
    return lines;
}

void UIShopPassGiftWidget::SetGolden(const OrvantaPassPromoData& promo, const ShopPassTokensData& tokens) {
    // The group is found by the name of the enumerator, so renaming a PassState value also means
    // renaming the group in the scene.
    EnableLogicalGroup(NameOf(promo.HasBoughtGolden() ? PassState::Activated : PassState::NotActivated));
    goldActivateButton->SetText(promo.ActionGoldenButtonText());
    goldProfits->SetText(LinesOf(OrvantaPassHelper::ShopGoldProfits));
    const ShopItemDetails& limited = *tokens.LimitedItem;
    const int32_t bought = StaticDependenciesHolder::LibModel->GetFromOurWorldNoDry("pass_tokens", "purchased_count",
                                                                                    IntKey(limited.ItemCode));
    // A limit of 5 with 2 bought leaves 3. The maximum with 0 keeps the text from going negative
    // when more were bought than the limit now allows, such as 7 of 5.
    limitedTokensCount->SetText(Format("{0} #Y{1}##", GlobalConstants::FormOrvantaPort::ItemsAvailable.Text(),
                                       std::max(limited.Limit - bought, 0)));
    unlimitedTokensCount->SetText(FormatOrAsIs(GlobalConstants::ShopStrings::HaveOrvantaPassTokenLabel.Text(),
                                               OrvantaPassHelper::GetBoughtTokensCount()));
    unlimitedTokensBuyButton->SetText(tokens.UnlimitedItem->Price());
    limitedTokensBuyButton->SetText(limited.Price());
    // One answer drives both lines below, so the effect plays only while the button is not grey.
    const bool canBuy = OrvantaPassHelper::CanBuyTokensByLimit(limited);
    UIExtentions::SetGrayScale(limitedTokensBuyButton.Get(), !canBuy);
    limitedBuyButtonEffect->SetActive(canBuy);
}

void UIShopPassGiftWidget::SetDiamond(const OrvantaPassPromoData& promo) {
    const std::string locked = promo.DiamondLockedReasonText();
    // A reason for the lock is shown first; the text for a bought pass appears only when that
    // reason is empty.
    diamondPassStateInfo->SetText(locked.empty() ? promo.DiamondBoughtText() : locked);
    diamondActivateButton->SetText(promo.ActionDiamondButtonText());
    // The button and the state text take turns: the same condition is used directly here and
    // negated below, so just one of them is active.
    diamondActivateButton->GetSceneObject().SetActive(promo.ActionDiamondButtonIsVisible());
    diamondPassStateInfo->GetSceneObject().SetActive(!promo.ActionDiamondButtonIsVisible());
    diamondFade->SetAlpha(promo.HasBoughtDiamond() ? 0.6f : 1);
    // The shine may be left unassigned in the scene. Where it is set, it stops once the diamond
    // pass is bought, together with the fade to 0.6 above.
    if (diamondShine) diamondShine->SetEnabled(!promo.HasBoughtDiamond());
    diamondProfits->SetText(LinesOf(OrvantaPassHelper::ShopDiamondProfits));
}

} // namespace orvanta
