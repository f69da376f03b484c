#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class TechLabBuilderMapObject;

class TechLabTool : public ToolBase { // It makes statues.
public:
    static Ref<TechLabTool> Create(MapView* view, TechLabBuilderMapObject& lab);
};

} // namespace orvanta
