#pragma once

#include "engine/base/Ref.h"
#include "model/ResourceType.h"

namespace orvanta {

class CostValueType : public RefCounted { // an amount of one resource
public:
    CostValueType(int32_t value, ResourceType type) : Value(value), Type(type) {}
    int32_t Value;
    ResourceType Type;
};

} // namespace orvanta
