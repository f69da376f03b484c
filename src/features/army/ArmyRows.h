#pragma once

#include "engine/base/OrderedMap.h"
#include "sync/records/DeployedUnits.h"

namespace orvanta {

inline constexpr int32_t InactiveShipClass = 90200;

struct FactoriesData { // the room in all factories of a base
    int32_t TotalLimit = 0, BuiltUnits = 0, ProductionUnits = 0;

    bool IsFull() const { return TotalLimit == BuiltUnits; }
    bool FillsUp() const { return TotalLimit == BuiltUnits + ProductionUnits; }
};

// The rows of the lists that tell what is missing or being made. The counts stand by class.
std::vector<Ref<DeployedUnits>> RowsOfUnits(const OrderedMap<int32_t, int32_t>& counts);
Ref<DeployedUnits> RowOfEnergy(int32_t amount, int32_t rechargeTime = 0);
std::vector<Ref<DeployedUnits>> SortedByClass(std::vector<Ref<DeployedUnits>> rows);

} // namespace orvanta
