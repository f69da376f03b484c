#pragma once

#include "model/world/CostValueType.h"

namespace orvanta {

// A research that is running
struct UnitUpgradingInfo {
    Ref<CostValueType> Cost; // of finishing it now
    float Progress = 0;
    std::string TimeUpgradeIn;
};

} // namespace orvanta
