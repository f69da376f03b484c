#pragma once

#include "engine/base/Callback.h"
#include "model/world/Label.h"
#include "model/world/PassRewardData.h"

namespace orvanta {

class ActionBase;
class MapObject;
class SelectedObjectData;
class ToolBase;
class Changes;
class MapView;

enum class InventoryAction : int32_t {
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

class InventoryHelper {
public:
    struct InventoryItem { // An empty one stands for no item.
        int32_t code = 0;
        std::string main_icon, action_icon;
    };
    struct UnavailabilityReason {
        std::string Reason;
    };
    struct InventoryBoost {
        Label BoostTitleText, BoostCounterText, BoostDeployCounterText;
        int32_t BoostTill = 0;
    };
    struct InventoryBoostData {
        std::optional<InventoryBoost> BoostData;
    };

    static void ResetInventoryData();
    static RewardIcon GetInventoryIcons(int32_t code); // It gives the item's main icon and its action icon.
    static std::string GetPseudoItemIcon(int32_t code);
    static std::string GetInventoryName(int32_t code);
    static std::string GetInventoryDescription(int32_t code);
    static int32_t GetBoostedHeroLevel(int32_t heroCode, int32_t defaultHeroLevel, int32_t rarityCode, int32_t cCLevel);
    static bool IsInventoryActionUnavailable(MapView* view, InventoryAction action, UnavailabilityReason& reason,
                                             MapObject* selectedObject);
    static std::optional<InventoryBoostData> GetRarityBoostTill(int32_t inventoryCode);
    static bool HasOrvantaPort();
    static bool HasUnitInstantUpgradeChanges(const Changes& changes);
    static std::string GetInventoryActionIcon(InventoryAction action);
    static InventoryItem GetInventoryItem(InventoryAction action);
    // The action bar asks these.
    struct ActionButtonData {
        Label MainActionButtonText, AdditionalText;
        bool ActionButtonIsVisible = false, ActionButtonIsDisabled = false;
        std::string InventoryIconId, InventoryActionIconId;
    };
    static InventoryItem GetInventoryItemBySelectedObjectActionName(std::string_view action);
    static MapObject* CheckMapObjectForActions(MapObject* obj, int32_t inventoryCode);
    static std::optional<ActionButtonData> GetInventoryActionButtonData(int32_t objectId, InventoryAction action,
                                                                        std::optional<bool> ccCannon = {},
                                                                        std::optional<int32_t> unitClassId = {});
    static Ref<ActionBase> GetInventoryAction(const InventoryItem& item, MapObject* obj);
    static bool GetSelectedObjectDataInventory(std::string_view action, std::string_view classId, MapObject* obj,
                                               Ref<SelectedObjectData>& data);
    static void CreateInventoryActionWithPromptDialog(ToolBase& tool, const InventoryItem& item, MapObject* obj,
                                                      Callback<void(const Ref<ActionBase>&)> onYes,
                                                      Ref<Dictionary> pars = {}, int32_t overrideClassId = -1,
                                                      int32_t overrideCode = -1);
};

} // namespace orvanta
