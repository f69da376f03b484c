/*
 * Describes one offer of the shop in open fields that are filled from outside and read by the
 * tiles. An offer reaches its goods through ShopInventoryBase, so a reader need not know whether
 * they are a plain resource or a pass reward. Most answers are worked out from the fields at the
 * moment of the call, but Disabled is a stored result that has to be refreshed before the lock is
 * asked for. Several Ref members are empty unless the offer is of the kind that uses them.
 */
#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/base/Callback.h"
#include "engine/base/Value.h"
#include "model/world/CostValueType.h"
#include "model/world/Label.h"
#include "model/world/PassRewardData.h"
#include "model/world/ShopCategory.h"

namespace orvanta {

class SceneObject;
// Only declared here, which is enough for the Ref below; the destructor of ShopItemDetails is
// therefore defined in the .cpp.
class VipSubscriptionItem;

// The order matters: RubinInventory::IsCrystal() takes everything from entity_fr (5) to
// statue_booster (17) as a crystal. A new good that is no crystal must stay outside that range.
enum class RubinResourceType : int32_t {
    deduva,
    minerals,
    uranium,
    gold_ore,
    speed_up,
    entity_fr,
    entity_sh,
    entity_cr,
    shadow_fr,
    shadow_sh,
    shadow_cr,
    spirit_fr,
    spirit_sh,
    spirit_cr,
    impulse_fr,
    impulse_sh,
    impulse_cr,
    statue_booster,
    container,
    inventory,
    dark_matter
};
// This list is kept by hand. A new enumerator must be added here too, or code that goes by the
// description will not know it.
BOOST_DESCRIBE_ENUM(RubinResourceType, deduva, minerals, uranium, gold_ore, speed_up, entity_fr, entity_sh, entity_cr,
                    shadow_fr, shadow_sh, shadow_cr, spirit_fr, spirit_sh, spirit_cr, impulse_fr, impulse_sh,
                    impulse_cr, statue_booster, container, inventory, dark_matter)

class ShopInventoryBase : public RefCounted { // what a daily offer or a pack gives
public:
    // A code of 0 means that there is none: GetDailyOfferItemName() takes the goods for a
    // container only if container_code is above 0.
    int32_t count = 0, time = 0, inventoryFillPercent = 0, container_code = 0, inventory_code = 0, card_code = 0;
    std::string boxId;
    int32_t inapp = 0; // Above 0, the offer costs real money.
    // TitleKey names the goods when they are neither a container with a code nor a box.
    std::string Icon, TitleKey;
    std::vector<std::string> TitleParams;

    virtual bool IsCrystal() const = 0;
    virtual bool IsDarkMatter() const = 0;
    virtual bool IsContainer() const = 0;
    virtual bool IsInventory() const = 0;
    virtual bool IsMinerals() const = 0;
    virtual bool IsUranium() const = 0;
    virtual bool IsGoldOre() const = 0;
    virtual bool IsDeduva() const = 0;
    // These defaults serve the class that has no such goods. RubinInventory keeps IsBox() and the
    // empty box name, and GiveRewardActionInventory keeps IsSpeedUp() at false.
    virtual bool IsBox() const { return false; }
    virtual bool IsSpeedUp() const { return false; }
    virtual std::string UniversalBoxName() const { return {}; }
    virtual std::string GetResourceStr() const = 0;
    // Compares the kind of goods, not how much of them there is.
    virtual bool ResourcesEquals(const ShopInventoryBase& other) const = 0;
};

class RubinInventory : public ShopInventoryBase { // an amount of one good
public:
    using enum RubinResourceType;
    // Until it is set, a new inventory counts as deduva.
    RubinResourceType resource = deduva;

    // A range test, with both ends included: impulse_cr (16) is a crystal, container (18) is not.
    bool IsCrystal() const override { return resource >= entity_fr && resource <= statue_booster; }
    bool IsDarkMatter() const override { return resource == dark_matter; }
    bool IsContainer() const override { return resource == container; }
    bool IsInventory() const override { return resource == inventory; }
    bool IsMinerals() const override { return resource == minerals; }
    bool IsUranium() const override { return resource == uranium; }
    bool IsGoldOre() const override { return resource == gold_ore; }
    bool IsDeduva() const override { return resource == deduva; }
    bool IsSpeedUp() const override { return resource == speed_up; }
    std::string GetResourceStr() const override;
    bool ResourcesEquals(const ShopInventoryBase& other) const override;
};

class GiveRewardActionInventory : public ShopInventoryBase { // any reward that a pass could give
public:
    GiveRewardActionInventory(Ref<PassRewardDataItem> info, std::string boxName);

    // Shared with whoever else holds the reward, and never null. It cannot be pointed at another
    // reward later.
    const Ref<PassRewardDataItem> Info;

    // The kind is asked of Info at each call, while the count and the codes were copied in the
    // constructor. If a reward changes afterwards, the two can disagree.
    bool IsCrystal() const override { return Info->IsCrystal(); }
    bool IsDarkMatter() const override { return Info->IsDarkMatter(); }
    // The reward has other words for these two: a container is its cards chest, and inventory is
    // its rarity. The constructor fills container_code and inventory_code to match.
    bool IsContainer() const override { return Info->IsCardsChest(); }
    bool IsInventory() const override { return Info->IsRarity(); }
    bool IsMinerals() const override { return Info->IsMinerals(); }
    bool IsUranium() const override { return Info->IsUranium(); }
    bool IsGoldOre() const override { return Info->IsGoldOre(); }
    bool IsDeduva() const override { return Info->IsDeduva(); }
    bool IsBox() const override { return Info->IsBox(); }
    std::string UniversalBoxName() const override;
    std::string GetResourceStr() const override;
    bool ResourcesEquals(const ShopInventoryBase& other) const override;

private:
    // Kept as given and localised at each call of UniversalBoxName().
    std::string _boxName;
};

struct RubinData : RefCounted { // a pack of goods for real money
    std::string prefab_path;
    // The pack's code is the first number in the key of its name, before the item's code.
    int32_t code = 0, till = 0, extra_deduva = 0, extra_value = 0;
    std::vector<Ref<ShopInventoryBase>> items;
};

struct SpecialOfferItem {
    ResourceType resource{};
    int32_t amount = 0;
    std::string name;
    int32_t count = 0, days = 0;
};

// One offer of the shop. A new one is neither limited nor locked.
class ShopItemDetails : public RefCounted, public IScrollItemData {
public:
    using NameParameters = std::vector<std::string>;
    static constexpr int32_t SubcategoryCode = -1; // Such an item is a tile that opens a sub-category.

    ShopItemDetails();
    ~ShopItemDetails() override;
    ShopItemDetails(int32_t code, int32_t classId, int32_t cost, ResourceType costType, ShopCategory category,
                    NameParameters nameParams = {});

    // What it is
    int32_t ItemCode = 0, ItemClass = -1, SortId = 0, SpiceSortIdStoreNew = 0, ItemToHide = 0;
    ShopCategory OpenedShopCategory = ShopCategory::Supply;
    std::string IapItemCode, ItemName, SubName, Description, InfoText, InfoTextFormatted, Subcategory, IconPath;
    // Must stay declared below ItemName. Members are set in this order, and the constructor reads
    // the parameters for the name before it moves them in here.
    NameParameters NameParams;

    // What it costs
    Ref<CostValueType> ItemCost, ItemCostCoins;
    // GetBonusPercent() reads this as the amount with the bonus, to be compared with
    // ResourceAmount, and not as a price.
    int32_t CostOld = 0;
    std::string TextCost; // the store's own wording of a price in real money
    // TextCost is shown only while HasLocalizedCost is true; writing the text alone changes
    // nothing.
    bool HasLocalizedCost = false, CostRefreshed = false;
    Callback<void(ShopItemDetails&)> CostUpdate;

    // What it gives
    ResourceType resourceType{};
    // With a ResourceAmount of 0 there is nothing to divide by, and the bonus is given as 1
    // percent.
    int32_t ResourceAmount = 0, ResourceAmountOld = 0, InventoryFillPercent = 0, PlusPercentsAmount = 0;
    int32_t BuildTime = 0, Cooldown = 0, Experience = 0, OrvantaPassTokenAmount = 0, Limit = 0, RubinIndex = 0;
    bool OrvantaPassToken = false, IsSpecialOffers = false, IsContainer = false, IsRubin = false;
    std::optional<int32_t> FragmentsCount, FirstPurchaseSpiceRewardAmount;
    std::vector<SpecialOfferItem> SpecialOfferItems;
    Ref<RubinData> Rubin;
    Ref<ShopInventoryBase> DailyOfferInventory;
    std::string DailyOfferKey; // empty: this is no daily offer

    // Subscriptions
    bool IsSubscription = false, TrueSubscription = false, SubscriptionIsActive = false, StoreSubscriptionItem = false;
    int32_t SubscriptionDays = 0, SubscriptionDaysLeft = 0, SubscriptionEverydayReward = 0;
    int32_t StoreSubscrEverydayDeduva = 0, StoreSubscrTotalAmount = 0, StoreSubscrCost = 0;
    // Paired by index with the parameters below. That list may be shorter; a line without a
    // parameter gets an empty one.
    std::vector<std::string> StoreSubscrBonusesLocalizationCodes;
    std::vector<std::string> StoreSubscrBonusesParams;
    // Parsed when the tile is filled; a text that is no colour gives white.
    std::string VipClubTextColor;
    Ref<VipSubscriptionItem> VipSubscription;

    // What keeps the player from buying it
    int32_t BuildingsCount = 0, LastSeenMaxBuildings = 0, MaxBuildingsCurrentLevel = 1, MaxBuildingsMaxLevel = 1;
    // The defaults lock nothing: level 1 is needed and level 1 is there, and 0 buildings of 1 are
    // built.
    int32_t RequiredLevel = 1, RequiredUserLevel = 1, CurrentCommandCenterLevel = 1, CommandCenterToIncreaseLimit = 1;
    std::optional<int32_t> UnlockerCode;
    bool Locked = false, Disabled = false;
    std::string UnlockDesc, LockedReason1, LockedReason2;
    // Returns true to disable the offer. It runs only from UpdateDisabled().
    Callback<bool(ShopItemDetails&)> DisableAction;

    // How its card looks
    bool Flipped = false, Glow = false, Pulse = false, Highlight = false, ShowHot = false,
         ShowUnlockerIndicator = false;
    int32_t UnlockersCount = 0;

    static std::string GetItemName(int32_t code, int32_t classId, const NameParameters& nameParams = {});
    static std::string GetItemName(const Dictionary* itemConfig);
    static NameParameters GetNameParams(const Dictionary* itemConfig);
    static bool IsItSkinItem(int32_t code);
    // This is the class as text, not ItemName, so offers without a class all answer "-1".
    std::string Name() const override { return std::to_string(ItemClass); }
    std::string GetDailyOfferItemName(bool showNextTomorrowIfCountZero) const;
    std::string GetRubinName() const;

    std::string Price() const;
    std::string GetCostText() const; // of what is paid with money
    int32_t GetBonusPercent() const;

    // Other kinds of offer can give spice as well, so each of them is ruled out by its own mark. A
    // new kind that gives spice needs its mark here.
    bool IsSpicePack() const {
        return resourceType == ResourceType::spice && !IsRubin && !IsSpecialOffers && !IsSubscription &&
               !VipSubscription && !IsDailyOffer();
    }
    bool IsDailyOffer() const { return !DailyOfferKey.empty(); }
    // Looks only at the goods and not at DailyOfferKey, so it can be true where IsDailyOffer() is
    // false.
    bool IsDailyOfferInapp() const { return DailyOfferInventory && DailyOfferInventory->inapp > 0; }
    bool InsufficientUserLevel() const;
    // Reaching the number is enough. With 2 built, 2 allowed now and 6 at the highest level, this
    // is true and MaxLimitReached() is false.
    bool LimitReached() const { return BuildingsCount >= MaxBuildingsCurrentLevel; }
    bool MaxLimitReached() const { return BuildingsCount >= MaxBuildingsMaxLevel; }
    // Overwrites Disabled each time: without a DisableAction it becomes false, even if it was set
    // by hand.
    void UpdateDisabled() { Disabled = DisableAction && DisableAction(*this); }
    bool IsLocked() const;
};

using ShopItemList = std::vector<Ref<ShopItemDetails>>;
using ShopCatalogue = OrderedMap<ShopCategory, ShopItemList>;

} // namespace orvanta
