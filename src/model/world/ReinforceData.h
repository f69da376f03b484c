#pragma once

#include "engine/base/OrderedMap.h"
#include "model/world/CostValueType.h"

namespace orvanta {

class FactoryBuilderMapObject;

struct ReinforceData { // what refilling the army costs and makes
    OrderedMap<ResourceType, Ref<CostValueType>> ReinforceCost;
    OrderedMap<int32_t, int32_t> ReinforceUnits; // counts by unit
    int32_t Time = 0;                            // seconds
    Handle<FactoryBuilderMapObject> Factory;
    bool Energy = false, Larva = false; // their recharge is included
};

} // namespace orvanta
