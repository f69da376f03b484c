/*
 * Fills a shop card from its ShopItemDetails and runs its clicks, flip animation and icon loading.
 * Refresh stops a running flip, lets the item update its cost, sets the texts and counters, and
 * then chooses which face to show. The icon arrives later through a coroutine, and the highlight
 * is applied in the next OnLateFrame. Both coroutines get their cancellation tokens from slots of
 * the card, so that Refresh or OnDisable can end work that belongs to an earlier state.
 */
#include "ui/shop/UIShopItem.h"
#include "config/ClassIds.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"

#include "app/root/AppGlobalState.h"
#include "config/texts/ShopStrings.h"
#include "core/collections/IScrollItemData.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Ref.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/world/LibModel.h"
#include "model/world/ResourceType.h"
#include "model/world/ShopCategory.h"
#include "ui/controls/UIIconValueCostCounter.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/graphics/UIRenderer3D.h"
#include "ui/scroll/UIScrollItem.h"
#include "ui/shop/ShopItemDetails.h"
#include "ui/shop/ShopItemIconCollection.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Texts = GlobalConstants::ShopStrings;
using Ids = GlobalConstants::ObjectsClassIds;

static const Registered<UIShopItem> registered;

UIShopItem::UIShopItem() = default;
UIShopItem::~UIShopItem() = default;

struct LockedLines {
    // Copies both texts, since some callers pass temporary strings that would not outlive the
    // statement.
    LockedLines(std::string_view first, std::string_view second) : First(first), Second(second) {}
    std::string First, Second;
};

// Explains a disabled item by category first, then by limit. The last return is reached only when
// both reasons of the item are non-empty and the maximum is not reached.
static LockedLines WhyDisabled(const ShopItemDetails& item) {
    if (item.OpenedShopCategory == ShopCategory::Supply) {
        // With no gold ore storage built, the count is 0 and the card asks for one; from 1
        // upwards, or for another resource, it says that the storages are full.
        const bool lacksStorage =
            item.resourceType == ResourceType::gold_ore &&
            Holder::LibModel->Get(WorldSections::User, "buildings", IntKey(Ids::GoldOreStorage)) < 1;
        return {"", lacksStorage ? Texts::OreStorageNeededText.Text() : Texts::StoragesAreFilled.Text()};
    }
    // The stored shield value plus the cooldown is the moment the wait ends: 1000 stored and a
    // cooldown of 600 give "#@1600##", the same markup ShowSale uses for the end of a bonus.
    if (item.OpenedShopCategory == ShopCategory::Shield)
        return {Format("#@{0}##",
                       item.Cooldown + Holder::LibModel->Get(WorldSections::User, "shield", IntKey(item.ItemCode))),
                Texts::ShopStringWaitForCooldown.Text()};
    // One missing reason is enough to use the general limit texts, so the card does not show half
    // an explanation.
    if (item.LockedReason1.empty() || item.LockedReason2.empty())
        return {Texts::LimitReached.Text(), Texts::ShopStringCantGetMoreThanLimit.Text()};
    if (item.MaxLimitReached()) return {Texts::LimitReached.Text(), Texts::LimitReachedFull.Text()};
    return {item.LockedReason1, item.LockedReason2};
}

// The first matching cause wins, so the order of the tests is the order of importance. Refresh
// also calls this for items that are not locked; they end up at the last return, and ShowFace
// decides separately whether the locked face is shown.
static LockedLines WhyLocked(const ShopItemDetails& item) {
    const std::string_view notYet = Texts::NotAvailable.Text(), atLimit = Texts::LimitReached.Text();
    const LockedLines tooYoung(notYet,
                               FormatOrAsIs(Texts::ShopStringRiseUserLevelFormat.Text(), item.RequiredUserLevel));
    if (item.Locked) return {notYet, L10N::GetLocalizedOrInputValue(item.UnlockDesc)};
    // A level that is too low outranks the reasons by category, as no storage or cooldown matters
    // until the player has reached it.
    if (item.Disabled) return item.InsufficientUserLevel() ? tooYoung : WhyDisabled(item);
    if (item.MaxLimitReached())
        return {atLimit, item.OpenedShopCategory == ShopCategory::Decorations ? "" : Texts::LimitReachedFull.Text()};
    // With BuildingsCount at 0 a reached limit means that nothing can be built yet, so the level
    // texts below are used instead of the limit text.
    if (item.LimitReached() && item.BuildingsCount > 0)
        return {atLimit,
                FormatOrAsIs(Texts::ShopStringBuildMoreComCenLevFormat.Text(), item.CommandCenterToIncreaseLimit)};
    if (item.InsufficientUserLevel()) return tooYoung;
    return {notYet, FormatOrAsIs(Texts::ShopStringUnlockComCenLevFormat.Text(), item.RequiredLevel)};
}

// The bonus in percent for this item code. Its callers treat a value below 1 as no bonus.
static int32_t BonusOf(const ShopItemDetails& item) {
    return Holder::LibModel->Get(WorldSections::User, "bonus_deduva", IntKey(item.ItemCode));
}

static std::string SecondLineOf(const ShopItemDetails& item) {
    if (item.OpenedShopCategory == ShopCategory::Shield)
        return FormatOrAsIs(Texts::ShieldCooldownFormat.Text(),
                            FormUtility::FormatSecondsTwoMaxNoZeros(item.Cooldown, true, false));
    if (item.OpenedShopCategory != ShopCategory::Supply) return {};
    // The active subscription must be tested before the general case below, which would otherwise
    // catch it and show the daily reward instead of the progress.
    if (item.IsSubscription && item.SubscriptionIsActive)
        return L10N::Format("ds_deduvas_got_current_total",
                            {std::to_string(Holder::LibModel->ActiveSubscriptionDeduvaClaimed()),
                             std::to_string(Holder::LibModel->ActiveSubscriptionDeduvaTotal())});
    if (item.IsSubscription)
        return L10N::GetPluralized(
            L10N::GetLocalizedL10NInfo("shiw_subscription_everyday_reward"),
            {std::to_string(item.SubscriptionEverydayReward), std::to_string(item.SubscriptionDays)});
    const std::string amount = TextHelper::ToDigitNumber(item.ResourceAmount);
    // An amount of 500 with a bonus of 20 reads "500 #G+20%##"; with a bonus of 0 it is just the
    // amount.
    const int32_t bonus = BonusOf(item);
    return bonus < 1 ? amount : Format("{0} #G+{1}%##", amount, bonus);
}

void UIShopItem::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    // The card may be receiving another item, so a flip begun for the old one must not go on and
    // turn the new one over.
    EndFlip();
    ShopItemDetails* item = Data();
    if (!item) return zoLog::Error(this, "data as ShopItemDetails is null");
    UnlockersCounter->SetActive(item->ShowUnlockerIndicator);
    UnlockersText->SetText(std::to_string(item->UnlockersCount));
    // The highlight waits for OnLateFrame, which uses up this flag and so raises the event once,
    // however often the card was refreshed before.
    _needToControlSelection = true;

    const bool isTile = item->ItemCode == ShopItemDetails::SubcategoryCode;
    // Runs before the lock state and the price are read, so that changes the callback makes to the
    // item show up in this same refresh.
    if (item->CostUpdate) item->CostUpdate(*item);
    SetAllowSendClickedMessage(isTile || !item->IsLocked());
    ItemButton->SetInteractable(allowSendClickedMessage());
    Title->SetText(isTile ? L10N::GetLocalizedOrInputValue(item->Subcategory) : item->ItemName);
    ShowFacts(*item);
    if (isTile) {
        ShowFace("subcategory");
        FormUtility::SetImageFromAtlas(SubcategoryIcon.Get(), item->Subcategory);
        // A cancelled load leaves _refreshingIconCode alone, so it is reset here by hand.
        // Otherwise going from item 42 to a tile and back to 42 would look like a load still under
        // way, and the icon would not come.
        _iconLoad.Cancel();
        _refreshingIconCode = -1;
        return;
    }
    const LockedLines why = WhyLocked(*item);
    LockedLine1->SetText(why.First);
    LockedLine2->SetText(why.Second);
    InfoText->SetText(item->InfoText);
    ShowPrice(*item);
    ShowFace(*item);
    // The field holds the code being loaded. A second refresh with 42 during the load of 42 starts
    // nothing, while 43 restarts the slot. LoadIcon sets it back to -1 when done, so a later
    // refresh loads again.
    if (std::exchange(_refreshingIconCode, item->ItemCode) != item->ItemCode)
        LoadIcon(item->ItemCode, item->OpenedShopCategory, _iconLoad.Restart({DestroyToken()})).Forget();
}

static constexpr int32_t NoLimit = 999; // of buildings of which the configuration tells no number

void UIShopItem::ShowFacts(const ShopItemDetails& item) {
    const ShopCategory category = item.OpenedShopCategory;
    // Leaves the items that count as buildings or decorations: tiles, supplies and shields have no
    // build time, limit or info button to show.
    const bool isBuilt = item.ItemCode != ShopItemDetails::SubcategoryCode && category != ShopCategory::Supply &&
                         category != ShopCategory::Shield;
    // A limit of 5 now against 3 last seen gives "+2". If none was seen before, the badge reads as
    // new instead of showing a number.
    const int32_t more = item.MaxBuildingsCurrentLevel - item.LastSeenMaxBuildings;
    IncreaseCounter->SetActive(isBuilt && more != 0 && !item.ShowUnlockerIndicator);
    IncreaseText->SetText(item.LastSeenMaxBuildings < 1 ? std::string(Texts::NewText.Text()) : Format("+{0}", more));
    InfoButton->SetActive(isBuilt && category != ShopCategory::Decorations);
    Facts->SetActive(isBuilt && !ShopItemDetails::IsItSkinItem(item.ItemCode));
    TimerText->SetText(item.BuildTime > 0 ? FormUtility::FormatSecondsTwoMaxNoZeros(item.BuildTime, false, true)
                                          : std::string(Texts::NoneText.Text()));
    // A limit of 4 with 1 built reads "1/4"; from NoLimit upwards the counter is left empty.
    const bool isLimited = item.MaxBuildingsCurrentLevel < NoLimit;
    AvailableCounter->SetText(isLimited ? Format("{0}/{1}", item.BuildingsCount, item.MaxBuildingsCurrentLevel) : "");
    Experience->SetActive(item.Experience > 0);
    ExperienceText->SetText(FormatOrAsIs(L10N::GetLocalizedL10NInfo("fbu_experience_counter_format"),
                                         TextHelper::ToDigitNumber(item.Experience)));
    SecondLine->SetText(SecondLineOf(item));
    Hot->SetActive(item.ShowHot);
    ShowSale(item);
}

// The badge is for packs sold for real currency, not for subscriptions. A bonus on the item takes
// the caption over a general sale, and only a bonus has an end time to show.
void UIShopItem::ShowSale(const ShopItemDetails& item) {
    const bool isPack = item.OpenedShopCategory == ShopCategory::Supply && !item.IsSubscription &&
                        item.ItemCost->Type == ResourceType::currency;
    const bool hasBonus = BonusOf(item) >= 1;
    Sale->SetActive(isPack && (hasBonus || !Holder::AppGlobalState->GetSaleType().empty()));
    SaleCaption->SetText(hasBonus ? Texts::BonusText.Text() : Texts::SaleText.Text());
    OldAmount->SetText(TextHelper::ToDigitNumber(item.ResourceAmountOld));
    const int32_t end = Holder::LibModel->Get(WorldSections::User, "other", "bonus_deduva_end_at");
    BonusTime->SetText(hasBonus ? L10N::Format("shiw_time_till", {Format("#@{0}##", end)}) : "");
}

void UIShopItem::ShowPrice(const ShopItemDetails& item) {
    // A skin the player already has shows no price. The cost below is still filled in, so the
    // hidden object does not keep the text of an earlier item.
    Price->SetActive(!ShopItemDetails::IsItSkinItem(item.ItemCode) ||
                     !Holder::LibModel->IsSkinAvailable(item.ItemCode));
    // Only prices in game resources are checked against what the player has; currency prices use
    // AffordableStyle throughout.
    if (item.ItemCost->Type != ResourceType::currency) {
        Cost->SetupCost(item.ItemCost, item.ItemCost->Enough() ? AffordableStyle : UnaffordableStyle,
                        /*iconFromRight=*/true, TextAnchor::MiddleCenter);
    } else if (item.IsSubscription && item.SubscriptionIsActive) {
        Cost->SetupText(FormatOrAsIs(L10N::GetLocalizedL10NInfo("shiw_subscription_is_active_days_left"),
                                     item.SubscriptionDaysLeft),
                        AffordableStyle);
    } else {
        Cost->SetupText(item.GetCostText(), AffordableStyle);
    }
}

void UIShopItem::ShowFace(std::string_view face) {
    // The groups of the previous face are switched off first, or two faces would show on top of
    // each other. The alpha is also written for the other faces, because a reused card may still
    // be dimmed.
    DisableAllLogicalGroups();
    EnableLogicalGroup(face);
    Model->SetAlpha(face == "locked" ? GlobalConstants::LockedShopItemRendererAlpha : 1);
}

Task<> UIShopItem::LoadIcon(int32_t code, ShopCategory category, CancellationToken token) {
    // Hides the model of the former item while the new one loads.
    Model->GetSceneObject().SetActive(false);
    const Handle<SceneObject> icon =
        co_await Holder::ShopItemIconCollection->LoadAsync(std::to_string(code), category, "1", token);
    // This must stand before the reset below: by now the field may hold the code of a newer load,
    // and the card itself may be gone.
    if (token.IsCancelled()) co_return;
    _refreshingIconCode = -1;
    // If no icon came, the model stays hidden; the code is already -1, so the next refresh tries
    // again.
    if (!icon) co_return;
    icon->SetActive(false);
    Model->GetSceneObject().SetActive(true);
    Model->SetObjectToRender(icon.Get());
}

void UIShopItem::OnLateFrame() {
    // The exchange comes first, so the flag is cleared even when there is no item to highlight.
    if (!std::exchange(_needToControlSelection, false) || !Data()) return;
    Selection->SetActive(Data()->Highlight);
    OnShopItemHighlightedEvent(*this, Data()->Highlight);
}

void UIShopItem::OnDisable() {
    UIScrollItem::OnDisable();
    // A card disabled in the middle of a flip would otherwise come back narrowed and refuse
    // clicks.
    EndFlip();
}

void UIShopItem::Click() {
    // A click on a turned card only turns it back; a message goes up to the parents just from the
    // front.
    if (!Data() || _isFlipping) return;
    if (Data()->Flipped) return FlippClick();
    GetSceneObject().CallUpwards(Data()->ItemCode == ShopItemDetails::SubcategoryCode ? "SubcategoryItemClick"
                                                                                      : "ItemClick",
                                 Value(Ref(Data())));
}

void UIShopItem::FlippClick() {
    if (Data() && !std::exchange(_isFlipping, true)) Flip(_flip.Restart({DestroyToken()})).Forget();
}

// The width runs from 1 to -1 and its absolute value is the scale, so the card narrows, changes
// its face at zero and widens again in about 0.2 seconds. At 0.016 seconds a frame the step is
// 0.16, and the face changes on the seventh step, from 0.04 to -0.12.
Task<> UIShopItem::Flip(CancellationToken token) {
    constexpr float flipSpeed = 10; // This is the card's width in a second.
    for (float width = 1; width > -1; co_await Frame::Next(token)) {
        const float before = std::exchange(width, std::max(-1.0f, width - flipSpeed * Time::UnscaledDelta()));
        // True on exactly one step. Even a frame of 0.5 seconds, which is clamped to -1 straight
        // from 1, passes through here and changes the face.
        if (before > 0 && width <= 0) {
            Data()->Flipped = !Data()->Flipped;
            ShowFace(*Data());
        }
        Root->GetTransform().SetLocalScale({std::abs(width), 1, 1});
    }
    _isFlipping = false;
}

void UIShopItem::EndFlip() {
    // Does nothing unless a flip is running. The item's Flipped flag stays as it is, so a flip
    // stopped before the middle leaves the item on its old side.
    if (!std::exchange(_isFlipping, false)) return;
    _flip.Cancel();
    Root->GetTransform().SetLocalScale({1, 1, 1});
}

bool UIShopItem::SetImageFromAtlas(Image* target, const ShopItemDetails* data, std::string_view manualMappedIconId,
                                   bool resizeTargetByNativeSize, bool applyCustomPivot) {
    if (!target || !data) return false;
    // The first id found in the atlas wins. With an empty IconPath, a mapped id "box" and code 42,
    // it tries "box" and then "42"; the result is false if neither is there.
    for (const std::string& id : {data->IconPath, std::string(manualMappedIconId), std::to_string(data->ItemCode)})
        if (!id.empty() && FormUtility::SetImageFromAtlas(target, id, resizeTargetByNativeSize, applyCustomPivot))
            return true;
    return false;
}

} // namespace orvanta
