#pragma once

#include "model/world/CostValueType.h"
#include "model/world/ResourceNameValue.h"

namespace orvanta {

// What the player has received and has yet to see fly: an amount of one resource, or the resources of a micro pass.
struct ResourceVfxEffectData {
    Ref<CostValueType> ResourceTypeValue;
    std::vector<ResourceNameValue> ResourceNameValues;
};

} // namespace orvanta
