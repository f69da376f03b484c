#pragma once

#include "model/world/PassRewardData.h"

namespace orvanta {

class Changes;
enum class InventoryAction : int32_t;

class InventoryHelper {
public:
    static void ResetInventoryData();
    static RewardIcon GetInventoryIcons(int32_t code); // It gives the item's main icon and its action icon.
    static std::string GetPseudoItemIcon(int32_t code);
    static std::string GetInventoryName(int32_t code);
    static std::string GetInventoryDescription(int32_t code);
    static bool HasOrvantaPort();
    static bool HasUnitInstantUpgradeChanges(const Changes& changes);
    static std::string GetInventoryActionIcon(InventoryAction action);
};

} // namespace orvanta
