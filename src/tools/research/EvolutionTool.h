#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class EvolutionTool : public ToolBase { // It upgrades the hive's units.
public:
    static Ref<EvolutionTool> Create(MapView* view, MapObject& chamber);
};

} // namespace orvanta
