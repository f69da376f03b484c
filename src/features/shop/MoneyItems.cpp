/*
 * Turns a config record of something sold for currency into the details the shop displays. Create
 * first drops records that are not on offer now, then fills the common fields, and lets a helper
 * add those of a subscription or a special offer. Store subscriptions take one more step through
 * StoreSubscriptionsHelper. The result mixes config values with the player's state in the model,
 * so it describes the moment it was made.
 */
#include "features/shop/MoneyItems.h"

#include "config/ConfigQueryHelpers.h"
#include "config/Feature.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Enums.h"
#include "features/shop/StoreSubscriptionsHelper.h"
#include "model/world/LibModel.h"
#include "model/world/ResourceType.h"
#include "tools/chain/ToolBase.h"
#include "ui/shop/ShopItemDetails.h"

namespace orvanta {

using Read = DictionaryUtils;

// A record that does not name BuyForResource counts as sold for currency.
bool MoneyItems::Has(const Dictionary* record) {
    return Read::GetStringOrDefault(record, "BuyForResource", "currency") == "currency";
}

// Text without a leading number gives 0, and so does a number too large for int32_t, since
// from_chars then leaves the variable untouched. "12x" gives 12.
static int32_t NumberOf(std::string_view text) {
    int32_t number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

// Two records are in play: `record` is the rubin's own config, while `item` is the shop record
// whose inventory lists the goods. The result is null unless the model names this very code as
// active, because the model's "till" belongs to the active rubin alone.
static Ref<RubinData> ActiveRubin(int32_t code, const Dictionary* item) {
    const Dictionary* record = Holder::ConfigQueryHelpers->GetConfigRubinByCode(code);
    if (!record || Holder::LibModel->GetActiveRubinCode() != code) return nullptr;
    const auto rubin = New<RubinData>();
    rubin->code = code;
    rubin->till = Holder::LibModel->GetFromOurWorldNoDry("rubin", "till", "val");
    rubin->prefab_path = Read::GetStringOrEmpty(record, "PrefabPath");
    rubin->extra_deduva = Read::GetIntOrDefault(record, "extra_deduva", 0);
    rubin->extra_value = Read::GetIntOrDefault(record, "extra_value", 0);
    for (const std::string& good : Read::GetListOrEmpty(item, "inventory"))
        rubin->items.push_back(ToolBase::GetRubinItem(NumberOf(good), /*count=*/1));
    return rubin;
}

static void AddSpecialOffer(ShopItemDetails& item, const Dictionary* record) {
    item.IsSpecialOffers = true;
    item.InventoryFillPercent = Read::GetIntOrDefault(record, "fill_percent", 0);
    for (const ResourceType resource : {ResourceType::minerals, ResourceType::uranium, ResourceType::gold_ore}) {
        const int32_t limit = Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, "limits", NameOf(resource));
        const int32_t count = Read::GetIntOrDefault(record, Format("count_{0}", NameOf(resource)), 0);
        if (count < 1) continue;
        // The product is widened first: a limit of 50000000 at 50 percent makes 2500000000, more
        // than int32_t holds. The division rounds down before the count is applied, so a limit of
        // 1050 at 5 percent with count 3 gives 52 * 3 = 156, not 157.
        const auto amount = int32_t(int64_t(limit) * item.InventoryFillPercent / 100 * count);
        item.SpecialOfferItems.push_back({.resource = resource, .amount = amount, .count = count});
    }
}

static void AddSubscription(ShopItemDetails& item, const Dictionary* record) {
    LibModel& model = *Holder::LibModel;
    item.IsSubscription = true;
    item.TrueSubscription = Feature::TrueSubscriptions();
    item.SubscriptionEverydayReward = Read::GetIntOrDefault(record, "everyday_reward", 0);
    item.SubscriptionIsActive =
        model.GetFromOurWorldNoDry(WorldSections::User, "subscriptions", "active") == item.ItemCode;
    const int32_t gone = model.GetFromOurWorldNoDry(WorldSections::User, "subscriptions", "total_active_claimed");
    // Relies on SubscriptionDays being set already. With 30 days and 12 claimed, 18 are left; with
    // 31 claimed the result stays at 0 instead of going negative.
    item.SubscriptionDaysLeft = std::max(item.SubscriptionDays - gone, 0);
}

Ref<ShopItemDetails> MoneyItems::Create(int32_t code, const Dictionary* record) {
    const auto number = [record](std::string_view key) { return Read::GetIntOrDefault(record, key, 0); };
    const auto flag = [record](std::string_view key) { return Read::GetBoolOrDefault(record, key, false); };
    LibModel& model = *Holder::LibModel;
    const int32_t rubinCode = number("rubin_code");
    const Ref<RubinData> rubin = rubinCode > 0 ? ActiveRubin(rubinCode, record) : nullptr;
    // A record tied to a rubin is on offer only while that rubin is active; a rubin_code of 0 or
    // less marks an ordinary item, which passes.
    if (rubinCode > 0 && !rubin) return nullptr;
    if (flag("special_offer") && !model.IsSpecialDeduvaAvailableByCode(IntKey(code))) return nullptr;

    const auto item =
        New<ShopItemDetails>(code, Read::GetIntOrDefault(record, "class_id", -1), number("Cost"),
                             ResourceType::currency, ShopCategory::Supply, ShopItemDetails::GetNameParams(record));
    // A missing or unknown resource name falls back to the enum's zero value and does not reject
    // the item.
    item->resourceType = EnumNamed<ResourceType>(Read::GetStringOrEmpty(record, "Resource")).value_or(ResourceType{});
    item->ResourceAmount = number("Amount");
    item->ResourceAmountOld = item->CostOld = number("AmountOld");
    item->SortId = item->SpiceSortIdStoreNew = number("sort_id");
    item->IconPath = Read::GetStringOrEmpty(record, "icon_path");
    item->LastSeenMaxBuildings = item->MaxBuildingsCurrentLevel;
    if (const int32_t bonus = number("first_purchase_bonus"); bonus > 0 && model.FirstDeduvaePurchaseBonusIsActive())
        item->FirstPurchaseSpiceRewardAmount = bonus;
    item->IsRubin = rubin != nullptr;
    item->Rubin = rubin;
    item->RubinIndex = number("rubin_index");
    item->SubscriptionDays = number("subscription_days");
    // Must stay below the line that sets SubscriptionDays, from which AddSubscription works out
    // the days left.
    if (flag("is_subscription")) AddSubscription(*item, record);
    if (flag("special_offer")) AddSpecialOffer(*item, record);
    item->StoreSubscriptionItem = flag("store_subscription");
    if (!item->StoreSubscriptionItem) return item;
    // The item passed in is not null, so its name and icon are kept and only the store
    // subscription fields are added.
    return Holder::StoreSubscriptionsHelper->RefreshShopItemDetailsForStoreSubscriptionByConfig(record, item);
}

} // namespace orvanta
