#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class FactoryBuilderMapObject;

class OrderUnitsTool : public ToolBase { // It orders units at a factory.
public:
    static Ref<OrderUnitsTool> Create(MapView* view, FactoryBuilderMapObject& factory);
};

} // namespace orvanta
