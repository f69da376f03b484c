/*
 * Works out the texts and answers that a shop tile needs from one offer: its name, price, bonus
 * percent and lock. The constructor localises the name and the info text once, so they stay as
 * they were until somebody writes them again, while prices, daily offer names and locks are worked
 * out anew at each call. Names and locks also read shared services through Holder, which must be
 * set before those calls. The two inventory classes answer for the goods inside an offer.
 */
#include "ui/shop/ShopItemDetails.h"
#include "config/ClassIds.h"

#include "config/ConfigQueryHelpers.h"
#include "config/texts/ShopStrings.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/shop/StoreSubscriptionsHelper.h"
#include "features/skins/SkinsHelper.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "model/world/ResourceType.h"
#include "model/world/ShopCategory.h"
#include "platform/account/UserInfo.h"

namespace orvanta {

using Read = DictionaryUtils;

std::string RubinInventory::GetResourceStr() const {
    return std::string(NameOf(resource));
}

// The count plays no part. Goods of another class are never equal, as the cast gives null, even if
// both give minerals.
bool RubinInventory::ResourcesEquals(const ShopInventoryBase& other) const {
    const auto* alike = dynamic_cast<const RubinInventory*>(&other);
    return alike && alike->resource == resource;
}

GiveRewardActionInventory::GiveRewardActionInventory(Ref<PassRewardDataItem> info, std::string boxName)
    : Info(std::move(info))
    , _boxName(std::move(boxName)) {
    // Read from Info, since info has been moved from by now. The reward must not be null. These
    // numbers are a copy: a later change of the reward does not reach them.
    count = Info->count;
    inventoryFillPercent = Info->ResourcePercent();
    container_code = Info->CardChestCode();
    inventory_code = Info->RarityCode();
    card_code = Info->CardCode();
    boxId = Info->BoxId();
}

std::string GiveRewardActionInventory::UniversalBoxName() const {
    return L10N::GetLocalizedOrInputValue(_boxName);
}

std::string GiveRewardActionInventory::GetResourceStr() const {
    return std::string(NameOf(Info->type));
}

bool GiveRewardActionInventory::ResourcesEquals(const ShopInventoryBase& other) const {
    const auto* alike = dynamic_cast<const GiveRewardActionInventory*>(&other);
    // Only the type is compared, so two rewards of one type with different codes or counts are
    // equal.
    return alike && alike->Info->type == Info->type;
}

// ---- Names

ShopItemDetails::ShopItemDetails() = default;
ShopItemDetails::~ShopItemDetails() = default;

// An ItemCost is made even for a cost of 0, so Price() can be called at once. An offer made by the
// default constructor has none until one is assigned.
ShopItemDetails::ShopItemDetails(int32_t code, int32_t classId, int32_t cost, ResourceType costType,
                                 ShopCategory category, NameParameters nameParams)
    : ItemCode(code)
    , ItemClass(classId)
    , OpenedShopCategory(category)
    , ItemName(GetItemName(code, classId, nameParams))
    , NameParams(std::move(nameParams))
    , ItemCost(New<CostValueType>(cost, costType)) {
    // InfoText stays empty when no text exists under the class, or under the class with "r8" for a
    // drone bay.
    if (const std::string key =
            Format(classId == GlobalConstants::ObjectsClassIds::DroneBay ? "{0}r8" : "{0}", classId);
        L10N::Contains(key))
        InfoText = L10N::GetLocalizedL10NInfo(key);
}

std::string ShopItemDetails::GetItemName(int32_t code, int32_t classId, const NameParameters& nameParams) {
    if (classId == 0) return {}; // Containers and daily offers are named by what they hold.
    const bool worn = classId != -1 && IsItSkinItem(code) && Holder::LibModel->IsSkinEnabled(code);
    // Class 10100 gives "shop_item_10100", and "_off" follows for a skin that is enabled. Class -1
    // means no class, so code 7 gives "shop_item_7" and the skin is not asked about.
    const std::string key = Format("shop_item_{0}{1}", classId == -1 ? code : classId, worn ? "_off" : "");
    return nameParams.empty() ? L10N::GetLocalizedL10NInfo(key) : L10N::Format(key, nameParams);
}

std::string ShopItemDetails::GetItemName(const Dictionary* itemConfig) {
    // A missing class_id becomes -1 and the name goes by the code. An explicit 0 would give no
    // name at all.
    return GetItemName(Read::GetIntOrDefault(itemConfig, "code", 0), Read::GetIntOrDefault(itemConfig, "class_id", -1),
                       GetNameParams(itemConfig));
}

ShopItemDetails::NameParameters ShopItemDetails::GetNameParams(const Dictionary* itemConfig) {
    // An empty list makes GetItemName take the text without parameters.
    if (!Read::GetBoolOrDefault(itemConfig, "is_subscription", false)) return {};
    return {std::to_string(Read::GetIntOrDefault(itemConfig, "subscription_days", 0))};
}

bool ShopItemDetails::IsItSkinItem(int32_t code) {
    return std::ranges::count(Read::GetListOrEmpty(Holder::ConfigQueryHelpers->GetConfigItemByCode(code), "classes"),
                              "skins") > 0;
}

std::string ShopItemDetails::GetDailyOfferItemName(bool showNextTomorrowIfCountZero) const {
    // Asked before the goods are looked at, so a used-up offer shows this text even without an
    // inventory.
    if (showNextTomorrowIfCountZero &&
        Holder::LibModel->GetFromOurWorldNoDry("daily_offers", DailyOfferKey, "count") < 1)
        return std::string(GlobalConstants::ShopStrings::NextTomorrow.Text());
    if (!DailyOfferInventory) return {};
    const ShopInventoryBase& goods = *DailyOfferInventory;
    // A container code wins over a box, and TitleKey serves the rest. The "1" below picks the form
    // for a single piece.
    const std::string name = goods.container_code > 0 ? SkinsHelper::GetPackName(goods.container_code)
                             : goods.IsBox()          ? goods.UniversalBoxName()
                                                      : goods.TitleKey;
    return TextHelper::ToFirstCapital(
        L10N::GetPluralizedWithoutDigitalValue(L10N::GetLocalizedOrInputValue(name), {"1"}));
}

std::string ShopItemDetails::GetRubinName() const {
    // Pack 3 with item 7 looks up "rubin_name_3_7".
    return Rubin ? L10N::GetLocalizedOrInputValue(Format("rubin_name_{0}_{1}", Rubin->code, ItemCode)) : "";
}

// ---- Prices and locks

std::string ShopItemDetails::Price() const {
    if (ItemCost->Type == ResourceType::currency) return GetCostText();
    return Format("{0} {1}", TextHelper::ToDigitNumber(ItemCost->Value, /*smallSpaceSeparator=*/true),
                  ItemCost->GetSpriteNameTag());
}

// Only a store sells for money, and it has told its own price then.
std::string ShopItemDetails::GetCostText() const {
    // The price in coins shows only while the player can pay it; otherwise the store's price is
    // used.
    if (ItemCostCoins && ItemCostCoins->Enough())
        return ItemCostCoins->GetCostWithTag(/*checkEnoughResources=*/false, /*iconFromRight=*/false,
                                             /*showPlus=*/false);
    return HasLocalizedCost ? TextCost : L10N::GetLocalizedL10NInfo("shop_not_for_sale");
}

int32_t ShopItemDetails::GetBonusPercent() const {
    if (ResourceAmount == 0) return 1;
    // From 1000 to 1500 is 500 * 100 / 1000 = 50. The product is taken in 64 bits, and a smaller
    // or negative result is raised to 1.
    return int32_t(std::max<int64_t>(1, (int64_t(CostOld) - ResourceAmount) * 100 / ResourceAmount));
}

bool ShopItemDetails::InsufficientUserLevel() const {
    return Holder::UserInfo->level < RequiredUserLevel;
}

bool ShopItemDetails::IsLocked() const {
    // One reason is enough. Disabled is read as last stored, so call UpdateDisabled() first if its
    // condition may have changed.
    return Locked || Disabled || CurrentCommandCenterLevel < RequiredLevel || InsufficientUserLevel() ||
           LimitReached() || MaxLimitReached();
}

} // namespace orvanta
