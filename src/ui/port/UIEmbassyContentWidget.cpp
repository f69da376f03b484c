/*
 * Shows the embassy's offers, whose rewards can be of many kinds, on one type of card. A refresh
 * first undoes what the former reward did to the icon, then picks icon, count, name and info text
 * by reward type, and finally applies the lock. Info clicks on chests and boxes go out as events,
 * while other rewards are left to the base card. The sheet itself passes the offers on and shows
 * the time of the next ones.
 */
#include "ui/port/UIEmbassyContentWidget.h"

#include "config/texts/CardsFragmentsConstants.h"
#include "config/texts/FormEarnDeduvasConstants.h"
#include "config/texts/FormOrvantaPort.h"
#include "config/texts/PassConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutElement.h"
#include "features/pass/OrvantaPassHelper.h"
#include "features/skins/SkinsHelper.h"
#include "localisation/TextHelper.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/pass/UIPassRewardAnimationItemController.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Texts = GlobalConstants::FormOrvantaPort;
using Card = UIEmbassyItemWidget;
using Type = PassRewardType;

static const Registered<Card> card;
static const Registered<UIEmbassyContentWidget> sheet;

// Hides the label's object when there is no text, so an empty count or name takes no visible
// label.
static void ShowText(ZoText& label, const std::string& text) {
    label.GetSceneObject().SetActive(!text.empty());
    label.SetText(text);
}

// ---- An offer

UIEmbassyItemWidget::~UIEmbassyItemWidget() = default;

void UIEmbassyItemWidget::OnCreate() {
    UIPortItemWidget::OnCreate();
    InitializeDefaults();
}

void UIEmbassyItemWidget::InitializeDefaults() {
    // The size is taken once, while x is still 0. It must be read before SetupIcon changes the
    // icon, or a resized crystal would become the default for later offers.
    if (defaultIconSize.x == 0) defaultIconSize = MainIcon->Rectangle().SizeDelta();
}

void UIEmbassyItemWidget::Refresh(const Ref<IScrollItemData>& item) {
    UIPortItemWidget::Refresh(item);
    // Repeated here for a card whose size was still 0 in OnCreate; it does nothing once a size is
    // known.
    InitializeDefaults();
    ItemsAvailableLabel->SetText(Texts::ItemsAvailable.Text());
    const Ref<EmbassyRewardData> offer = Data();
    // Without embassy data the card keeps its former contents, apart from the base refresh and the
    // label above.
    if (!offer) return;
    SetupIcon(*offer);
    SetupCountName(*offer);
    ControlInfoButton(*offer);
    if (offer->Locked) LockedReason = {.Reason = offer->LockedReason};
    // Zero leaves the counter blank instead of showing "0".
    ItemsCountCounter->SetText(offer->ItemsCount == 0 ? "" : std::to_string(offer->ItemsCount));
    BuyButton->SetText(CostValueType(offer->CostAmount, offer->CostType)
                           .GetCostWithTag(/*checkEnoughResources=*/true, /*iconFromRight=*/false, /*showPlus=*/false));
    ControlLocked(*offer);
}

void UIEmbassyItemWidget::SetupIcon(const EmbassyRewardData& offer) {
    if (IconRotation) IconRotation->SetEnabled(offer.RewardType == Type::dark_matter);
    // A card that showed dark matter before may have stopped at an angle, so other rewards get the
    // icon set upright again.
    if (offer.RewardType != Type::dark_matter) MainIcon->GetTransform().SetLocalRotation({});
    // Undoes a crystal size from an earlier offer; the branches below that do not resize rely on
    // it.
    MainIcon->Rectangle().SetSizeDelta(defaultIconSize);
    // The skin parts start hidden for every reward. CustomSkinIconSetup depends on this when it
    // asks whether the skin image became active.
    for (const Handle<Image>& part : {HeroSkinIcon, ShipSkinIcon, SkinBorder})
        if (part) part->GetSceneObject().SetActive(false);
    if (offer.RewardType == Type::card_full) return CustomSkinIconSetup(offer);
    const RewardIcon icon = OrvantaPassHelper::GetIconId(offer.RewardType, offer.Value, /*embassy=*/true);
    // Rarity is drawn from two icons, so it leaves before the action icon is cleared below.
    if (offer.RewardType == Type::rarity) return ShowItemIcons(icon.IconId, icon.RarityActionIcon);
    ShowIcon(MainIcon, icon.IconId);
    ShowIcon(ActionIcon, "");
    // Keeps the proportions of the default size. With a default of 120 by 100 and a crystal height
    // of 50, the width becomes 50 * 120 / 100 = 60. The check on y also prevents a division by
    // zero.
    if (icon.CrystalHeight > 0 && defaultIconSize.y > 0)
        MainIcon->Rectangle().SetSizeDelta(
            {icon.CrystalHeight * defaultIconSize.x / defaultIconSize.y, icon.CrystalHeight});
}

void UIEmbassyItemWidget::CustomSkinIconSetup(const EmbassyRewardData& offer) {
    ShowIcon(MainIcon, "");
    ShowIcon(ActionIcon, "");
    // Refers to one of the two members, so what ShowIcon does to it is seen in the check below.
    const Handle<Image>& skin = SkinsHelper::IsHeroSkin(offer.Value) ? HeroSkinIcon : ShipSkinIcon;
    ShowIcon(skin, std::to_string(offer.Value));
    // SetupIcon has switched the image off, so if it is active now, ShowIcon has switched it on.
    // Without a visible skin the border stays hidden too.
    const bool found = skin && skin->GetSceneObject().ActiveSelf();
    if (!found || !SkinBorder) return;
    SkinBorder->GetSceneObject().SetActive(true);
    SkinsHelper::CardRarityBorderSetup(SkinBorder.Get(), offer.Value);
}

void UIEmbassyItemWidget::SetupCountName(const EmbassyRewardData& offer) {
    const RewardTexts texts =
        OrvantaPassHelper::GetCountAndNameByPassRewardType(offer.RewardType, offer.Value, /*embassy=*/true);
    ShowText(*Count, texts.Count);
    ShowText(*Title, TextHelper::ToFirstCapital(texts.Name));
}

bool UIEmbassyItemWidget::CanShowInfoButton(Type rewardType) {
    // Dark matter, full cards and rarity get a text in ControlInfoButton, whereas chests and boxes
    // are also routed to their own events in InfoClicked. A type added here needs a case there, or
    // its info text will be empty.
    constexpr std::array explained{Type::dark_matter, Type::cards_chest, Type::card_full, Type::rarity, Type::box};
    return std::ranges::count(explained, rewardType) > 0;
}

void UIEmbassyItemWidget::ControlInfoButton(const EmbassyRewardData& offer) {
    const bool isExplained = CanShowInfoButton(offer.RewardType);
    if (InfoButton) InfoButton->GetSceneObject().SetActive(isExplained);
    // Rewards without an explanation leave the old info text in place, since their button is
    // hidden.
    if (!isExplained) return;
    switch (offer.RewardType) {
    case Type::dark_matter:
        return Info->SetText(GlobalConstants::PassConstants::PassDarkMatterHint.Text());
    case Type::cards_chest:
        return Info->SetText(GlobalConstants::CardsFragmentsConstants::PackGoalDescription.Text());
    case Type::card_full:
        return Info->SetText(SkinsHelper::GetCardDescription(offer.Value));
    case Type::rarity:
        return Info->SetText(InventoryHelper::GetInventoryDescription(offer.Value));
    // Reached by boxes: InfoClicked raises an event for them, so the text is emptied.
    default:
        Info->SetText("");
    }
}

void UIEmbassyItemWidget::ControlLocked(const EmbassyRewardData& offer) {
    // Kept on the card as well, and written for unlocked offers too, so that a reused card is
    // released again.
    Locked = offer.Locked;
    ControlLockedElementsActivity(Locked);
    if (Locked) ShowLockReason(offer.LockedReason);
}

void UIEmbassyItemWidget::InfoClicked() {
    const Ref<EmbassyRewardData> offer = Data();
    // These two kinds return before the base handler; the listener receives the card and can read
    // its offer through Data.
    if (offer && offer->RewardType == Type::cards_chest) return OnCardInfoClickedEvent(*this);
    if (offer && offer->RewardType == Type::box) return OnInfoClickedEvent(*this);
    UIPortItemWidget::InfoClicked();
}

void UIEmbassyItemWidget::PlayClaimAnimation(Callback<void()> completed) {
    // The callback still runs without a controller, so a caller that waits for the end of the
    // animation can go on.
    if (!ClaimAnimationController) return completed();
    ClaimAnimationController->CreateAndPlay(std::move(completed), "", /*returnOnlyStartToPlayAnimationCallback=*/false,
                                            /*withScaleItem=*/true);
}

// ---- The sheet

UIEmbassyContentWidget::~UIEmbassyContentWidget() = default;

void UIEmbassyContentWidget::OnEnable() {
    UIPortContentWidget::OnEnable();
    TitleLabel->SetText(Texts::EmbassyOfferTitle.Text());
    BoughtOutLabel->SetText(Texts::EmbassyBoughtOut.Text());
    // This label is optional on the embassy sheet, unlike the title and the bought-out text.
    if (NextOfferLabel) NextOfferLabel->SetText(GlobalConstants::FormEarnDeduvasConstants::RefreshIn.Text());
}

void UIEmbassyContentWidget::Refresh(const ScrollItems& offers) {
    RefreshItems(offers);
    ShowNextTime(StaticDependenciesHolder::LibModel->Get("embassy", "shop", "generated"));
}

} // namespace orvanta
