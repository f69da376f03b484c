/*
 * Gives static access to the inventory: a catalogue of configured items, what the player holds of
 * them, their texts and icons, and the means to use one. An item is found by its code or its
 * action and handed over by value, so callers keep their own copy. The described enums let names
 * in the configuration become members. The described structs group labels, times and flags into
 * one result, which several of the calls return as an optional.
 */
#pragma once

#include "battle/results/BoostHelper.h"
#include "core/collections/EnumUtils.h"
#include "core/collections/IScrollItemData.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "model/world/Label.h"
#include "model/world/PassRewardData.h"
#include "model/world/ResourceType.h"

namespace orvanta {

class ActionBase;
class Changes;
class MapObject;
class MapView;
class PassRewardData;
class SelectedObjectData;
class ToolBase;

enum class ResourceType : int32_t;

// Records in the configuration carry these names under their type key, so a renamed member no
// longer matches them and its items drop out of the catalogue.
enum class InventoryType : int32_t {
    instant_completion,
    army,
    boost,
    resources,
    instant_upgrade,
    // Both preview types stay in the catalogue but are left out of the deck.
    preview,
    pseudo_preview
};
// Boost.Describe knows just the members listed here, so a new one must be added in both places.
BOOST_DESCRIBE_ENUM(InventoryType, instant_completion, army, boost, resources, instant_upgrade, preview, pseudo_preview)

enum class InventoryAction : int32_t {
    // The zero value, and so also the action of an empty item and of a record whose action can't
    // be read.
    finish_building,
    finish_unit_upgrade,
    finish_hero_upgrade,
    boost_army,
    boost_extractor,
    boost_factory,
    boost_hero_level,
    boost_hero_regen,
    boost_ship,
    boost_builders,
    fill_mineral_storages,
    fill_uranium_storages,
    fill_gold_ore_storages,
    unit_upgrade,
    instant_upgrade,
    instant_hero_upgrade,
    boost_ore_extractor
};

BOOST_DESCRIBE_ENUM(InventoryAction, finish_building, finish_unit_upgrade, finish_hero_upgrade, boost_army,
                    boost_extractor, boost_factory, boost_hero_level, boost_hero_regen, boost_ship, boost_builders,
                    fill_mineral_storages, fill_uranium_storages, fill_gold_ore_storages, unit_upgrade, instant_upgrade,
                    instant_hero_upgrade, boost_ore_extractor)

struct InventoryCooldown {
    Label CooldownTitleText, CooldownCounterText;
    int32_t Cooldown = 0;
    // The lists stand for base classes, then public, protected and private members. A field left
    // out is invisible to code that walks the description.
    BOOST_DESCRIBE_CLASS(InventoryCooldown, (), (CooldownTitleText, CooldownCounterText, Cooldown), (), ())
};

struct InventoryBoost {
    Label BoostTitleText, BoostCounterText, BoostDeployCounterText;
    int32_t BoostTill = 0;
    BOOST_DESCRIBE_CLASS(InventoryBoost, (), (BoostTitleText, BoostCounterText, BoostDeployCounterText, BoostTill), (),
                         ())
};

// The items of the inventory. The configuration describes them, and the scripts say when one may be used.
class InventoryHelper {
public:
    // Has to stay an aggregate, since ItemOf fills it with designated initialisers: a constructor
    // would break them, and a field moved here must be moved there too.
    struct InventoryItem { // an empty one stands for no item
        int32_t code = 0, required_cc_level = 0;
        InventoryAction action{};
        InventoryType type{};
        int32_t sell_price = 0, cost_price = 0, active_length = 0, limit = 0;
        ResourceType sell_resource{}, cost_resource{};
        // ItemOf sets Initialized, so it tells an item read from a record from an empty one, even
        // if the record's code is 0.
        bool cc_action = false, use_button_visible = false, set_active_at = false, Initialized = false;
        RarityType rarity{};
        std::string main_icon, action_icon, NameKey, DescKey;
    };
    using Items = std::vector<InventoryItem>;
    struct InventoryData : RefCounted, IScrollItemData {
        // Items of one type keep the order of the catalogue, and a type without items has no key.
        OrderedMap<InventoryType, Items> Data;
        std::string Name() const override { return {}; }
    };
    using InventoryCooldown = orvanta::InventoryCooldown;
    struct InventoryCooldownData {
        std::optional<InventoryCooldown> CooldownData;
        BOOST_DESCRIBE_CLASS(InventoryCooldownData, (), (CooldownData), (), ())
    };
    struct UnavailabilityReason {
        std::string Reason;
        bool UnavailableByCooldown = false;
        std::optional<InventoryCooldown> CooldownData;
    };
    using InventoryBoost = orvanta::InventoryBoost;
    struct InventoryBoostData {
        std::optional<InventoryBoost> BoostData;
        Label Error;
        BOOST_DESCRIBE_CLASS(InventoryBoostData, (), (BoostData, Error), (), ())
    };
    struct BottomLabelData {
        Label Text, Error;
        BOOST_DESCRIBE_CLASS(BottomLabelData, (), (Text, Error), (), ())
    };
    struct ActionButtonData {
        Label MainActionButtonText, AdditionalText;
        bool ActionButtonIsVisible = false, ActionButtonIsDisabled = false;
        int32_t ClassId = 0;
        std::string InventoryIconId, InventoryActionIconId, ActionName;
        BOOST_DESCRIBE_CLASS(ActionButtonData, (),
                             (MainActionButtonText, AdditionalText, ActionButtonIsVisible, ActionButtonIsDisabled,
                              ClassId, InventoryIconId, InventoryActionIconId, ActionName),
                             (), ())
    };
    enum class CheckRewardLimitResult : int32_t { None, NoLimit, SellLimit, Cancel };

    // ---- The catalogue (InventoryHelper.cpp) is read when it is first asked for.

    static void ResetInventoryData();
    // Returns the shared vector itself, whose items are gone after ResetInventoryData; copy what
    // has to last longer.
    static const Items& GetInventoryConfigItems();
    // A code of 0 in the result means that nothing was found.
    static InventoryItem GetInventoryItemByCode(int32_t code);
    static InventoryItem GetInventoryItem(InventoryAction action);
    // Searches the pseudo previews alone, so an item of another type with the same code is passed
    // over.
    static InventoryItem GetPseudoItemDataByCode(int32_t code);
    // Wants the exact name of an action, and gives the empty item while the inventory feature is
    // off.
    static InventoryItem GetInventoryItemBySelectedObjectActionName(std::string_view action);
    // Each call makes a new deck from copies, so changing it leaves the catalogue as it was.
    static Ref<InventoryData> GetInventoryDeckData();
    static Items GetGalacticPortDataItems();

    static int32_t GetInventoryItemsCount(int32_t code);
    // A point in server time, in seconds, to be compared with the present one, not the seconds
    // that remain.
    static int32_t GetInventoryItemCooldown(InventoryAction action);
    static bool IsInventoryItemAvailableByCooldown(InventoryAction action);
    static bool HasOrvantaPort();
    static bool HasUnitInstantUpgradeChanges(const Changes& changes);

    static RewardIcon GetInventoryIcons(int32_t code); // the item's main icon and its action icon
    static std::string GetPseudoItemIcon(int32_t code) { return GetPseudoItemDataByCode(code).main_icon; }
    static std::string GetInventoryActionIcon(InventoryAction action) { return GetInventoryItem(action).action_icon; }
    static std::string GetInventoryName(int32_t code);
    // Passes on the code alone, so with inventory_v2 at 1 the item is looked up again, and a
    // NameKey changed in the given item has no effect.
    static std::string GetInventoryName(const InventoryItem& item) { return GetInventoryName(item.code); }
    static std::string GetInventoryDescription(int32_t code);
    static std::string GetInventoryDescription(const InventoryItem& item) { return GetInventoryDescription(item.code); }
    // Overrides below 1 are ignored, so by default the object's own class and code are used. The
    // object may be null: the prompt then comes back without its argument filled in.
    static std::string GetInventoryActionPrompt(const InventoryItem& item, MapObject* obj, int32_t overrideClassId = -1,
                                                int32_t overrideCode = -1);
    static std::string GetFragmentsDescriptionItemByRarity(RarityType rarityType);

    // ---- Using an item (InventoryHelper.Actions.cpp)

    static std::optional<Label> CanUseRarity(int32_t inventoryCode, std::optional<int32_t> mapId); // why not, or none
    static std::optional<InventoryCooldownData> GetInventoryCooldown(int32_t inventoryCode);
    static std::optional<InventoryBoostData> GetRarityBoostTill(int32_t inventoryCode);
    static std::optional<BottomLabelData> GetSelectObjectBottomLabel(int32_t inventoryCode);
    static int32_t GetBoostedHeroLevel(int32_t heroCode, int32_t defaultHeroLevel, int32_t rarityCode, int32_t cCLevel);
    static bool IsInventoryActionUnavailable(MapView* view, InventoryAction action, UnavailabilityReason& reason,
                                             MapObject* selectedObject);
    static std::optional<ActionButtonData> GetInventoryActionButtonData(int32_t objectId, InventoryAction action,
                                                                        std::optional<bool> ccCannon = {},
                                                                        std::optional<int32_t> unitClassId = {});
    static bool GetSelectedObjectDataInventory(std::string_view action, std::string_view classId, MapObject* obj,
                                               Ref<SelectedObjectData>& data);
    static Ref<SelectedObjectData> GetInventorySelectedObjectData(const InventoryItem& item, int32_t objectId,
                                                                  int32_t classId);
    static MapObject* CheckMapObjectForActions(MapObject* obj, int32_t inventoryCode);
    static Ref<ActionBase> GetInventoryAction(const InventoryItem& item, MapObject* obj,
                                              const Dictionary* pars = nullptr);
    static void CreateInventoryActionWithPromptDialog(ToolBase& tool, const InventoryItem& item, MapObject* obj,
                                                      Callback<void(const Ref<ActionBase>&)> onYes,
                                                      Ref<Dictionary> pars = {}, int32_t overrideClassId = -1,
                                                      int32_t overrideCode = -1);
    // The tool comes by reference, which does not keep it alive, so the caller must see that it
    // outlasts the task.
    static Task<CheckRewardLimitResult> CheckRewardLimit(ToolBase& tool, Ref<PassRewardData> data,
                                                         CancellationToken token);
    static Task<CheckRewardLimitResult> CheckInventoryItemLimit(ToolBase& tool, int32_t code, int32_t count,
                                                                CancellationToken token);
};

} // namespace orvanta
