/*
 * Builds the shop catalogue from config records and the player's world, and answers what can be
 * bought, at what price and how much of it is new. InitShopForm fills ShopItems once, by category,
 * from the item records, then adds containers and daily offers and sorts the pages; ClearShopItems
 * must empty it before another fill does anything. Items carry pointers to the static checks
 * further down, which judge availability against the current world instead of the moment of
 * creation. The counters walk the same catalogue and feed one sum to the shop button, and the last
 * methods open the shop tool on a chosen category.
 */
#include "tools/chain/ToolBase.h"
#include "config/Names.h"
#include "views/base/BuilderMapView.h"

#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "config/ClassIds.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/texts/ShopStrings.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/Guarded.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/DateTimeUtils.h"
#include "debug/console/DebugTool.h"
#include "features/boxes/UniversalBoxHelper.h"
#include "features/quests/UnlockersHelper.h"
#include "features/shop/MoneyItems.h"
#include "features/skins/LandSkinsHelper.h"
#include "features/skins/SkinsHelper.h"
#include "localisation/L10N.h"
#include "model/rules/LibProcessor.h"
#include "model/world/ConfigSearchHelper.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "model/world/ResourceType.h"
#include "model/world/ShopCategory.h"
#include "scripting/lua/LuaHelper.h"
#include "sync/commands/ShopActions.h"
#include "sync/queue/ActionBase.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SystemResponse.h"
#include "tools/chain/ToolForms.h"
#include "tools/shop/ShopTool.h"
#include "ui/hud/HudButtons.h"
#include "ui/shop/ShopItemDetails.h"
#include "views/map/MapView.h"

namespace orvanta {

using Read = DictionaryUtils;
using Ids = GlobalConstants::ObjectsClassIds;

// An empty result means that the text under the key names no value of the enum, so callers choose
// their own fallback with value_or.
template <class Enum> static std::optional<Enum> Named(const Dictionary* record, std::string_view key) {
    return EnumNamed<Enum>(Read::GetStringOrEmpty(record, key));
}

// The values of an inventory item are numbers or texts, as it comes.
static std::string TextIn(const Dictionary* record, std::string_view key) {
    return Read::GetValueOrDefault(record, key).ToText();
}

// Reads leading digits and stops at the first other character: "12abc" gives 12. Text without a
// leading number, or with one too large for 32 bits, gives 0, because from_chars then leaves the
// variable untouched.
static int32_t NumberOf(std::string_view text) {
    int32_t number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

static Dictionary* ItemRecord(int32_t code) {
    return Holder::ConfigQueryHelpers->GetConfigItemByCode(code);
}

// Runs the purchase dry just to have its price and amount worked out; the errors that the run
// returns are dropped here. The flag is set first because it has to be in place when the run
// starts. Read SpiceNeeded or Amount from the result, not from a purchase that has not been run.
template <class Purchase> static Ref<Purchase> Priced(int32_t code) {
    const auto purchase = New<Purchase>(code);
    purchase->RegisterNotEnoughSpiceError = false;
    purchase->DryRun();
    return purchase;
}

// The price comes from a dry purchase, not from the record. LastSeenMaxBuildings is set equal to
// the current limit, so there is no difference between the two for a shield.
static Ref<ShopItemDetails> ShieldItem(int32_t code, const Dictionary* record) {
    const auto item =
        New<ShopItemDetails>(code, Read::GetIntOrDefault(record, "class_id", -1),
                             Priced<BuyShieldAction>(code)->SpiceNeeded(), ResourceType::spice, ShopCategory::Shield);
    item->Cooldown = Read::GetIntOrDefault(record, "cooldown", 0);
    item->DisableAction = &ToolBase::UpdateShieldAvailability;
    item->LastSeenMaxBuildings = item->MaxBuildingsCurrentLevel;
    return item;
}

// Price and amount are both read from one dry purchase, while the currency shown comes from the
// record's BuyForResource. UpdateBuyResourceItem later replaces the cost with a freshly computed
// one.
static Ref<ShopItemDetails> SupplyItem(int32_t code, const Dictionary* record) {
    const auto purchase = Priced<BuyResourceAction>(code);
    const auto item = New<ShopItemDetails>(code, Read::GetIntOrDefault(record, "class_id", -1), purchase->SpiceNeeded(),
                                           Named<ResourceType>(record, "BuyForResource").value_or(ResourceType::none),
                                           ShopCategory::Supply);
    item->ResourceAmount = purchase->Amount();
    item->resourceType = Named<ResourceType>(record, "Resource").value_or(ResourceType::none);
    item->SortId = Read::GetIntOrDefault(record, "sort_id", 0);
    item->IconPath = Read::GetStringOrEmpty(record, "icon_path");
    item->DisableAction = &ToolBase::UpdateBuyResourceItem;
    item->LastSeenMaxBuildings = item->MaxBuildingsCurrentLevel;
    return item;
}

// Here the price is the plain Cost of the record, with no dry purchase. A record without a numeric
// pass_tokens value yields one token, and a missing limit is stored as 0.
static Ref<ShopItemDetails> PassTokenItem(int32_t code, const Dictionary* record) {
    const auto item =
        New<ShopItemDetails>(code, Read::GetIntOrDefault(record, "class_id", -1),
                             Read::GetIntOrDefault(record, "Cost", 0), ResourceType::spice, ShopCategory::Supply);
    item->OrvantaPassToken = true;
    item->OrvantaPassTokenAmount = Read::GetIntOrDefault(record, "pass_tokens", 1);
    item->Limit = Read::GetIntOrDefault(record, "limit", 0);
    item->LastSeenMaxBuildings = item->MaxBuildingsCurrentLevel;
    return item;
}

// A record without month_in_shop is sold all year. Otherwise the month by server time is compared
// as text without a leading zero, so month 3 matches an entry "3" but not "03". An empty list
// matches no month.
static bool IsInSeason(const Dictionary* record) {
    if (!record->Find("month_in_shop")) return true;
    const auto today = DateTimeUtils::DateFromTimestamp::calcDate(Holder::SyncQueue->ServerTimeSec());
    return std::ranges::count(Read::GetListOrEmpty(record, "month_in_shop"), std::to_string(today.month)) > 0;
}

// Fills how many are built, how many the present command center permits, how many the last one
// permits, and which level raises the limit next. A level that doesn't mention the class permits
// MAX_ITEMS.
static void SetLimits(ShopItemDetails& item, std::string_view classKey, const Dictionary* center,
                      const Dictionary* lastCenter) {
    const auto limitAt = [&](const Dictionary* level) {
        return Read::GetIntOrDefault(level, classKey, ToolBase::MAX_ITEMS);
    };
    // The galactic port keeps its built count in a section of its own, so the common buildings
    // table is not asked for it.
    item.BuildingsCount = item.ItemClass == Ids::GalacticPort
                              ? Holder::LibModel->Get("galactic_port", "data", "built")
                              : Holder::LibModel->Get(WorldSections::User, "buildings", classKey);
    item.MaxBuildingsCurrentLevel = limitAt(center);
    item.MaxBuildingsMaxLevel = limitAt(lastCenter);
    // Both fields start at the present level. If no level permits more,
    // CommandCenterToIncreaseLimit therefore stays equal to the current level.
    item.CommandCenterToIncreaseLimit = item.CurrentCommandCenterLevel = Read::GetIntOrDefault(center, "level", 0);
    for (const Dictionary* level : ConfigSearchHelper::BuildingLevels(center)) {
        // Levels with the same or a smaller limit are passed over, and the walk ends at the first
        // larger one. With a present limit of 2 and levels 4, 5 and 6 permitting 2, 3 and 5, the
        // result is level 5.
        if (limitAt(level) <= item.MaxBuildingsCurrentLevel) continue;
        item.CommandCenterToIncreaseLimit = Read::GetIntOrDefault(level, "level", 0);
        break;
    }
}

// Joins the record's fixed values with limits and locks taken from the current world. The limits
// have to be set before the drone bay cost is worked out, as that cost reads MaxBuildingsMaxLevel.
static Ref<ShopItemDetails> BuildingItem(int32_t code, const Dictionary* record, ShopCategory category,
                                         const Dictionary* center, const Dictionary* lastCenter) {
    const auto number = [record](std::string_view key, int32_t missing = 0) {
        return Read::GetIntOrDefault(record, key, missing);
    };
    const auto item =
        New<ShopItemDetails>(code, number("class_id", -1), number("BuildCost"),
                             Named<ResourceType>(record, "BuildResource").value_or(ResourceType::none), category);
    SetLimits(*item, IntKey(number("class_id")), center, lastCenter);
    item->RequiredLevel = number("CommandCenterLevel", 1);
    // player_lvl counts only when check_lvl is exactly 1; otherwise the required user level is 0.
    item->RequiredUserLevel = number("check_lvl") == 1 ? number("player_lvl") : 0;
    item->BuildTime = number("BuildTime");
    item->SortId = number("shop_sort_id");
    item->UnlockerCode = Read::GetIntOrNull(record, "UnlockerCode");
    // A failed unlock check explains itself with its own error text, and the record's unlock_desc
    // fills in when that text is empty. The locks of DebugTool are looked up only for items that
    // passed the check, so they can add a lock but not lift one.
    if (const CheckUnlockResult unlocked = Holder::UnlockersHelper->CheckBuildingUnlocked(code); !unlocked.Success) {
        item->Locked = true;
        if (unlocked.Error) item->UnlockDesc = unlocked.Error->Text();
        if (item->UnlockDesc.empty()) item->UnlockDesc = Read::GetStringOrEmpty(record, "unlock_desc");
    } else if (const auto lock = DebugTool::LockedShopItems.find(item->Name());
               lock != DebugTool::LockedShopItems.end()) {
        item->Locked = true;
        item->UnlockDesc = lock->second.UnlockDesc;
    }
    // The price depends on how many bays stand already, so the function is kept for later updates
    // and also called once now, to replace BuildCost from the start.
    if (item->ItemClass == Ids::DroneBay) {
        item->CostUpdate = &ToolBase::UpdateDroneBayCost;
        item->CostUpdate(*item);
    }
    // What is stored is the function and not its answer, because the answer changes as the player
    // builds or as asteroids run out.
    if (item->ItemClass == Ids::UnitsLab) item->DisableAction = &ToolBase::UnitsLabAvailability;
    if (item->ItemClass == Ids::GalacticPort) item->DisableAction = &ToolBase::GalacticPortAvailability;
    if (ToolBase::IsSpaceportStorage(item->ItemClass)) item->DisableAction = &ToolBase::SpaceportStorageDisabled;
    return item;
}

// Containers and daily offers share this test: our command center must have reached ShopCCLvl, 1
// if absent, and the category must be exactly "Supply".
static bool IsOnOffer(const Dictionary* record) {
    return Holder::LibProcessor->cc_level(/*ourWorld=*/true) >= Read::GetIntOrDefault(record, "ShopCCLvl", 1) &&
           Read::GetStringOrEmpty(record, "ShopCategory") == "Supply";
}

// Turns the offers stored in the player's world into supply items. The world holds the code and
// count of each offer, while price, currency and contents are looked up in the config by that
// code.
static void AddDailyOffers(ShopCatalogue& catalogue) {
    const Dictionary* offers = Read::GetSection(Holder::LibModel->our_world.get(), {"daily_offers"});
    if (!offers) return;
    for (const auto& [name, offer] : *offers) {
        const std::string key(name);
        // Other entries live in the same section. "offer_1" is taken, "inapp_offer_1" is skipped
        // because of "inapp_", and a key without "offer_" is skipped as well.
        if (key.find("offer_") == key.npos || key.find("inapp_") != key.npos) continue;
        const int32_t code = Holder::LibModel->GetFromOurWorldNoDry("daily_offers", key, "code");
        const Dictionary* record = Holder::ConfigQueryHelpers->GetConfigDailyOfferByCode(IntKey(code));
        // A code below 1 without a record is passed over silently; only a positive code that the
        // config doesn't know is logged. Neither gets into the shop.
        if (!record && code >= 1)
            zoLog::Error("ToolBase", Format("Daily offer with code {0} not found in config!", code));
        if (!record || !IsOnOffer(record)) continue;
        const auto item = New<ShopItemDetails>(code, /*classId=*/0, Read::GetIntOrDefault(record, "Cost", 0),
                                               Named<ResourceType>(record, "Resource").value_or(ResourceType::none),
                                               ShopCategory::Supply);
        item->DailyOfferKey = key;
        item->DailyOfferInventory =
            ToolBase::GetRubinItem(Read::GetIntOrDefault(record, "inventory_code", 0),
                                   Holder::LibModel->GetFromOurWorldNoDry("daily_offers", key, "count"));
        // Key, contents and code together make the name, so an offer that returns under the same
        // key with another code gets another name.
        item->ItemName = Format("{0}_{1}_{2}", key, item->DailyOfferInventory->GetResourceStr(), code);
        catalogue[ShopCategory::Supply].push_back(item);
    }
}

// While a sale runs, its items take the place of the usual supplies.
static ShopCategory CategoryOf(const Dictionary* record, const std::string& sale) {
    // With sale "X", a record marked "SupplySale_X" goes to Supply whatever its usual category is.
    // The line at the end then turns ordinary Supply records into None, which hides them, and
    // leaves all other categories alone. Without a sale the usual category stands.
    if (!sale.empty() && Read::GetStringOrEmpty(record, "SaleShopCategory") == "SupplySale_" + sale)
        return ShopCategory::Supply;
    const ShopCategory usual = Named<ShopCategory>(record, "ShopCategory").value_or(ShopCategory::None);
    return !sale.empty() && usual == ShopCategory::Supply ? ShopCategory::None : usual;
}

// Builds the whole catalogue, but only when it is empty and the config has items. Call
// ClearShopItems first to have changed limits, locks or sales taken into account.
void ToolBase::InitShopForm() {
    const Dictionary* records = Read::GetSection(Holder::ConfigQueryHelpers->GetConfigs(), {"items"});
    if (ShopItems.Count() > 0 || !records) return;
    // Looked up once, outside the loop, since the last command center level is the same for all
    // items.
    const Dictionary* lastCenter = ItemRecord(GetCommandCenterMaxCode());
    const std::string sale = Holder::AppGlobalState->GetSaleType();
    const auto add = [&](const std::string& key) {
        const int32_t code = NumberOf(key);
        const Dictionary* record = ItemRecord(code);
        const ShopCategory category = CategoryOf(record, sale);
        if (category == ShopCategory::None) return;
        const int32_t unlocker = Read::GetIntOrDefault(record, "UnlockerCode", 0);
        // An inactive unlocker does not hide an item by itself; only ShouldBeHiddenInGui does.
        // Items that are merely locked stay visible and are marked in BuildingItem.
        if (unlocker > 0 && Holder::UnlockersHelper->CheckUnlockerIsActive(unlocker).ShouldBeHiddenInGui) return;

        ShopItemList& page = ShopItems[category];
        if (category == ShopCategory::Shield) {
            page.push_back(ShieldItem(code, record));
        } else if (category == ShopCategory::Supply) {
            // The order decides when a record fits more than one kind: pass tokens come first,
            // then money items, and a plain supply is what remains. The result may be null, and
            // such an item is left out.
            const Ref<ShopItemDetails> item = record->Find("pass_tokens") ? PassTokenItem(code, record)
                                              : MoneyItems::Has(record)   ? MoneyItems::Create(code, record)
                                                                          : SupplyItem(code, record);
            if (!item) return;
            page.push_back(item);
        } else {
            if (!IsInSeason(record)) return;
            // The current command center is looked up here and not before the loop, so only
            // building records cause that lookup.
            page.push_back(BuildingItem(code, record, category, GetCurrentCommandCenterConfig(), lastCenter));
            page.back()->Experience = GetBuildExperience(code);
            // Needs the limits that BuildingItem has just set, because it starts from
            // MaxBuildingsCurrentLevel.
            CategoryNewItemsUpdate(*page.back());
        }
        // Relies on each path above having either added an item or returned; otherwise back()
        // would be another item, or the page would be empty.
        page.back()->Subcategory = Read::GetStringOrEmpty(record, "Subcategory");
    };
    for (const auto& [key, value] : *records) Guarded(this, key, [&] { add(key); });
    // Containers and offers are added straight to the Supply page, so sorting has to come after
    // both.
    AddShopContainers();
    AddDailyOffers(ShopItems);
    SortShopItems();
}

void ToolBase::ClearShopItems() {
    ShopItems.Clear();
}

// The upgrades table stores the config code of the command center's present level, not the level
// number, so it can be looked up directly as an item.
Dictionary* ToolBase::GetCurrentCommandCenterConfig() const {
    return ItemRecord(Holder::LibModel->Get(WorldSections::User, "upgrades", IntKey(Ids::CommandCenter)));
}

// Starts at the first command center level, whose code is the class id plus one, and follows the
// UpgradeTo links. If the chain yields no code, the first level's code is returned.
int32_t ToolBase::GetCommandCenterMaxCode() const {
    constexpr int32_t first = Ids::CommandCenter + 1;
    return Read::GetIntOrDefault(ConfigSearchHelper::GetBuildingConfigChain("UpgradeTo", ItemRecord(first)), "code",
                                 first);
}

// Asks the Lua rules for the building data of this very code, not of its next level. A result
// without Experience counts as 0.
int32_t ToolBase::GetBuildExperience(int32_t itemCode) const {
    const Ref<Dictionary> question = Dictionary{{"code", itemCode}, {"nextLevel", false}}.Copy();
    return Read::GetIntOrDefault(
        Holder::LuaHelper->CallFunction("zo.getBuildingUpgradeData", LuaHelper::Twice(question)).get(), "Experience",
        0);
}

// The keys of shop_containers are container codes in text form: the key itself finds the record,
// and its number becomes the item code. Containers that IsOnOffer turns down are left out.
void ToolBase::AddShopContainers() {
    const Dictionary* stock = Read::GetSection(Holder::LibModel->our_world.get(), {"shop_containers"});
    if (!stock) return;
    for (const auto& [key, value] : *stock) {
        const Dictionary* record = Holder::ConfigQueryHelpers->GetConfigContainerByCode(key);
        if (!IsOnOffer(record)) continue;
        const auto item = New<ShopItemDetails>(NumberOf(key), /*classId=*/0, Read::GetIntOrDefault(record, "Cost", 0),
                                               ResourceType::spice, ShopCategory::Supply);
        item->IsContainer = true;
        item->ItemName = Format("container_{0}", key); // The page scrolls to it by this name.
        // The fragment count is filled in only when the player has at least one such container
        // already; otherwise the field keeps its initial value.
        if (SkinsHelper::GetContainerCount(item->ItemCode) >= 1)
            item->FragmentsCount = Read::GetIntOrNull(record, "fragments_count");
        // A price in coins is added beside the spice price, and only when it is at least 1.
        if (const int32_t coins = Read::GetIntOrDefault(record, "CostCoins", 0); coins >= 1)
            item->ItemCostCoins = New<CostValueType>(coins, ResourceType::zo_coins);
        ShopItems[ShopCategory::Supply].push_back(item);
    }
}

// Orders each page by SortId and, where that is equal, by item code. Items equal in both keep the
// order in which they were added.
void ToolBase::SortShopItems() {
    for (auto& [category, page] : ShopItems)
        std::ranges::stable_sort(
            page, {}, [](const Ref<ShopItemDetails>& item) { return std::pair(item->SortId, item->ItemCode); });
}

// ---- What a daily offer holds

static Ref<ShopInventoryBase> GetRubinInventoryInternal(const Dictionary* record, int32_t count) {
    // The meaning of v2 and v3 depends on the kind named by v1, so the resource is set before any
    // of the Is... questions are asked. An unknown name in v1 is treated as deduva.
    const auto goods = New<RubinInventory>();
    const int32_t second = NumberOf(TextIn(record, "v2"));
    goods->resource = EnumNamed<RubinResourceType>(TextIn(record, "v1")).value_or(RubinResourceType::deduva);
    goods->count = count;
    if (goods->IsContainer()) {
        // The count of the offer is multiplied by the pieces in v3: a count of 2 with v3 of 5
        // gives 10 containers of the code in v2. A v3 that is not a number makes it 0.
        goods->count *= NumberOf(TextIn(record, "v3"));
        goods->container_code = second;
    } else if (goods->IsSpeedUp()) {
        goods->time = second;
    } else if (goods->IsCrystal()) {
        // Here v2 is the size of one portion: a count of 3 with v2 of 100 gives 300.
        goods->count *= second;
    } else if (goods->IsInventory()) {
        goods->inventory_code = second;
    } else if (goods->IsDarkMatter()) {
        // Dark matter takes its amount from v2 alone; the count passed in is replaced, not
        // multiplied.
        goods->count = second;
    } else {
        // For the remaining kinds v2 is subtracted from 100, so 30 is stored as a fill of 70
        // percent.
        goods->inventoryFillPercent = 100 - second;
    }
    return goods;
}

// The offer's own count plays no part here: a reward brings its amount in v3. Type and code are
// set before IsBox is asked, and only a box gets a preview name.
static Ref<ShopInventoryBase> GetGiveRewardActionInventoryInternal(const Dictionary* record) {
    const auto reward = New<PassRewardDataItem>();
    reward->type = PassRewardType(NumberOf(TextIn(record, "v1")));
    reward->code = TextIn(record, "v2");
    reward->id = NumberOf(reward->code);
    reward->count = NumberOf(TextIn(record, "v3"));
    return New<GiveRewardActionInventory>(
        reward, reward->IsBox() ? Holder::UniversalBoxHelper->GetUniversalBoxPreviewName(reward->code) : "");
}

// The record's action picks the kind of goods, while icon and title are read the same way for both
// kinds. Only the Rubin goods make use of count.
Ref<ShopInventoryBase> ToolBase::GetRubinItem(int32_t inventoryCode, int32_t count) {
    const Dictionary* record = Holder::ConfigQueryHelpers->GetConfigInventoryByCode(inventoryCode);
    const Ref<ShopInventoryBase> goods = Read::GetStringOrEmpty(record, "action") == "inventory_give_reward"
                                             ? GetGiveRewardActionInventoryInternal(record)
                                             : GetRubinInventoryInternal(record, count);
    goods->Icon = Read::GetStringOrEmpty(record, "inbox_icon");
    goods->TitleKey = Read::GetStringOrEmpty(record, "inbox_title");
    goods->TitleParams = Read::GetListOrEmpty(record, "inbox_title_params");
    return goods;
}

// ---- What cannot be bought now

using Texts = GlobalConstants::ShopStrings;
using Refusals = GlobalConstants::ActionsErrorsCodes;

static int32_t Built(int32_t classId) {
    return Holder::LibModel->Get(WorldSections::User, "buildings", IntKey(classId));
}

// Writes both reasons on every call and empties them when the item is enabled, so no text from an
// earlier refusal stays behind. It returns the flag unchanged, which lets the checks end with it.
static bool Explain(ShopItemDetails& item, bool disabled, std::string_view first, std::string_view second) {
    item.LockedReason1 = disabled ? first : "";
    item.LockedReason2 = disabled ? second : "";
    return disabled;
}

bool ToolBase::IsSpaceportStorage(int32_t classId) {
    return classId == Ids::UraniumSpaceportStorage || classId == Ids::MineralSpaceportStorage ||
           classId == Ids::GoldOreSpaceportStorage;
}

// Other classes get false at once, so the counter below may ask this about any item. For a storage
// it also rewrites the lock reasons, even when called just for counting.
bool ToolBase::SpaceportStorageDisabled(ShopItemDetails& item) {
    if (!IsSpaceportStorage(item.ItemClass)) return false;
    const Dictionary* record = ItemRecord(item.ItemCode);
    if (!record) return true;
    const std::string resource = Read::GetStringOrEmpty(record, "Resource");
    // Disabled only if the resource name is a known one and the player has no asteroids of it. A
    // name that the enum doesn't know never disables the item here.
    const bool lacks = EnumNamed<ResourceType>(resource) &&
                       Holder::LibModel->Get(WorldSections::User, "res_asteroids_count", resource) == 0;
    return Explain(item, lacks, Texts::ItemIsLockedNow.Text(),
                   lacks ? L10N::GetLocalizedL10NInfo("shiw_no_asteroids_" + resource) : "");
}

// There may be no more labs than factories: with one of each the next lab is refused, and a second
// factory frees it.
bool ToolBase::UnitsLabAvailability(ShopItemDetails& item) {
    return Explain(item, Built(Ids::UnitsLab) >= Built(Ids::Factory), Texts::NeedMoreFactories.Text(),
                   Texts::NeedMoreFactoriesText.Text());
}

bool ToolBase::GalacticPortAvailability(ShopItemDetails& item) {
    return Explain(item, Holder::LibModel->Get("galactic_port", "data", "built") >= 1, Texts::LimitReached.Text(),
                   Texts::LimitReachedFull.Text());
}

// Only the refusal ShieldIsNotAvailable disables the item. Lack of resources is passed over when
// there is another error, and taken alone it does not match, so a player short of spice still
// finds the shield enabled.
bool ToolBase::UpdateShieldAvailability(ShopItemDetails& item) {
    const auto purchase = New<BuyShieldAction>(item.ItemCode);
    return !purchase->DryRun().empty() &&
           ActionBase::ErrorCode(purchase->GetFirstNonInsufficientResourceErrorOrFirst().get()) ==
               Refusals::ShieldIsNotAvailable;
}

// Does two things at once: it refreshes the price and tells whether the item is disabled. Only
// full storages or the limit on the amount disable it, not a lack of spice.
bool ToolBase::UpdateBuyResourceItem(ShopItemDetails& item) {
    const Dictionary* record = ItemRecord(item.ItemCode);
    if (!record) return false;
    // Below the command center level for gold ore storages the answer is given before any dry run,
    // so the price stays as it was.
    if (Read::GetStringOrEmpty(record, "Resource") == "gold_ore" &&
        Holder::LibProcessor->current_view_cc_level() < ConfigConstants::gold_ore_storage_cc_level)
        return true;
    const auto purchase = New<BuyResourceAction>(item.ItemCode);
    const bool refused = !purchase->DryRun().empty();
    // Set before the result is looked at, so that the price is renewed for allowed and refused
    // purchases alike. It has to follow the dry run, which works out SpiceNeeded.
    item.ItemCost = New<CostValueType>(purchase->SpiceNeeded(), ResourceType::spice);
    if (!refused) return false;
    const std::string code = ActionBase::ErrorCode(purchase->GetFirstNonInsufficientResourceErrorOrFirst().get());
    return code == Refusals::StoragesLimit || code == Refusals::CantGetMoreThanLimit;
}

// CostProgressive lists the price of each further bay, indexed by the number already built. With
// prices 100, 200 and 300 and one bay standing, the next costs 200. At the highest limit, or past
// the end of the list, the cost is 0.
void ToolBase::UpdateDroneBayCost(ShopItemDetails& item) {
    const int32_t bays = Built(Ids::DroneBay);
    const std::vector<std::string> prices = Read::GetListOrEmpty(ItemRecord(item.ItemCode), "CostProgressive");
    item.ItemCost->Value = bays < item.MaxBuildingsMaxLevel && bays < std::ssize(prices) ? NumberOf(prices[bays]) : 0;
}

// ---- What waits in the shop

void ToolBase::CategoryNewItemsUpdate(ShopItemDetails& item) {
    // Both numbers are config codes of command center levels: the present one, and the one last
    // seen in this item's category.
    const int32_t center = Holder::LibModel->Get(WorldSections::User, "upgrades", IntKey(Ids::CommandCenter));
    const int32_t seen =
        Holder::LibModel->Get(WorldSections::User, "limit_seen_for_cc", NameOf(item.OpenedShopCategory));
    // The default says that nothing is new. It stays if the player has seen this level already, if
    // either code is 0, or if the category has not been counted yet.
    item.LastSeenMaxBuildings = item.MaxBuildingsCurrentLevel;
    if (center == 0 || seen == 0 || seen == center ||
        !_numberOfAvailableBuildingsPerCategory.Find(item.OpenedShopCategory))
        return;
    // Takes the limit from the level seen last. If that level permitted 2 and the present one
    // permits 4, the two fields differ by 2. A class missing there counts as 0, unlike in
    // SetLimits, so a newly introduced building is new in full.
    if (const Dictionary* record = ItemRecord(seen))
        item.LastSeenMaxBuildings = Read::GetIntOrDefault(record, IntKey(item.ItemClass), 0);
}

void ToolBase::UpdateShopCategoriesSeen() {
    for (auto& [category, page] : ShopItems)
        for (const Ref<ShopItemDetails>& item : page) CategoryNewItemsUpdate(*item);
}

// Adds up the weights of all items in the first category and the three fixed ones, and stores a
// subtotal for each. A category without a page is skipped, so its former subtotal remains but is
// not part of the total.
template <class Weight>
static int32_t Count(const ShopCatalogue& catalogue, ShopCategory first, OrderedMap<ShopCategory, int32_t>& counts,
                     Weight weight) {
    int32_t total = 0;
    for (const ShopCategory category : {first, ShopCategory::Army, ShopCategory::Defences, ShopCategory::Specials}) {
        const ShopItemList* page = catalogue.Find(category);
        if (!page) continue;
        int32_t& count = counts[category] = 0;
        for (const Ref<ShopItemDetails>& item : *page) count += weight(*item);
        total += count;
    }
    return total;
}

void ToolBase::CheckNewShopBuildingsCount() {
    // During the tutorial nothing is recounted, and the button is given the total as it last
    // stood.
    if (Holder::LibModel->TutorialCompleted()) {
        _totalNumberOfAvailableShopBuildings = Count(
            ShopItems, ShopCategory::Resources, _numberOfAvailableBuildingsPerCategory, [](ShopItemDetails& item) {
                const int32_t free = item.MaxBuildingsCurrentLevel - item.BuildingsCount;
                // A disabled storage counts 0. Other classes count their free places, so a limit
                // of 5 with 3 built gives 2, but walls count 1 at most, or their many free places
                // would swamp the number.
                return SpaceportStorageDisabled(item) ? 0 : item.ItemClass == Ids::Wall ? std::min(free, 1) : free;
            });
        // A sale of land skins counts as one more thing to see until it has been shown.
        if (!LandSkinsHelper::SkinsSaleShowed && Holder::LandSkinsHelper->HasSkinsSale())
            ++_totalNumberOfAvailableShopBuildings;
    }
    UpdateShopCounter();
}

void ToolBase::CheckUnlockerCounters() {
    // Unlike the building total, this one is set back to 0 first, so during the tutorial it shows
    // nothing.
    _totalNumberOfUnlockerCounters = 0;
    if (Holder::LibModel->TutorialCompleted()) {
        const ActiveUnlockersResult active = Holder::UnlockersHelper->GetActiveUnlockers();
        _totalNumberOfUnlockerCounters =
            Count(ShopItems, ShopCategory::Decorations, _numberOfUnlockerCounters, [&](const ShopItemDetails& item) {
                // The test against 0 comes first for a reason: it also rules out an empty
                // UnlockerCode, which must not be dereferenced at the end.
                return item.UnlockerCode.value_or(0) != 0 && !item.IsLocked() && active.Has(*item.UnlockerCode);
            });
    }
    UpdateShopCounter();
}

// The button shows one number made of both totals. Each check renews its own total and relies on
// the other being kept from its last run.
void ToolBase::UpdateShopCounter() {
    SetupUIForm<UIFormShopButton>([this](UIFormShopButton& form) {
        form.SetNumberOfAvailableShopBuildings(_totalNumberOfUnlockerCounters + _totalNumberOfAvailableShopBuildings);
    });
}

// ---- Opening the shop

void ToolBase::OpenShopCategoryInternal(ShopCategory category, int32_t scrollToRecomendedObjClassId,
                                        ResourceType scrollToResource, ToolBase* addChildToTool,
                                        const ShopItemPredicate& scrollToItemPredicate) {
    // Without a view of its own the tool borrows the city map; only if that is missing too does it
    // log and give up.
    MapView* view = View() ? View() : Holder::AppViews->CityMapView();
    if (!view) return zoLog::Error(this, "OpenShopCategoryInternal -> view == null");
    // The reference is taken before the child is removed, so the parent stays alive even if it is
    // that child.
    const Ref<ToolBase> parent(addChildToTool ? addChildToTool : this);
    RemoveChildTool(false);
    const Ref<ShopTool> shop = ShopTool::Create(view, /*mainCategories=*/true);
    // The shop joins the tool chain before a category is opened in it. Only this tool's child was
    // removed above, also when the shop goes to another parent.
    parent->AddChildTool(shop).Forget();
    shop->OpenCategory(category, scrollToRecomendedObjClassId, scrollToResource, scrollToItemPredicate);
}

void ToolBase::OpenShopCategoryInternal(ShopCategory category, const ShopItemPredicate& scrollToItemPredicate) {
    // A shop that is already open is switched to the category instead of being built anew. Only
    // when the child is no shop does the longer overload replace it.
    if (const auto shop = As<ShopTool>(ChildTool()))
        return shop->OpenCategory(category, -1, ResourceType::none, scrollToItemPredicate);
    OpenShopCategoryInternal(category, -1, ResourceType::none, nullptr, scrollToItemPredicate);
}

// Opens the Supply page from the active tool of the city map, whichever tool it is called on.
// Without a map or an active tool nothing happens.
void ToolBase::OpenShopShowDeduvas() {
    const MapView* home = Holder::AppViews->CityMapView();
    if (const Ref<ToolBase> root = home ? home->ActiveTool() : nullptr)
        root->OpenShopCategoryInternal(ShopCategory::Supply, -1, ResourceType::spice, nullptr, {});
}

} // namespace orvanta
