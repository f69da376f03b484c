#pragma once

#include "model/world/CostValueType.h"

namespace orvanta {

struct UnitUpgradingInfo {   // This describes a research that is running.
    Ref<CostValueType> Cost; // It finishes the research now.
    float Progress = 0;
    std::string TimeUpgradeIn;
};

} // namespace orvanta
