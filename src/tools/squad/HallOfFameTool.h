#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class HallOfFameTool : public ToolBase { // It shows the winners of the squads' tournament.
public:
    static Ref<HallOfFameTool> Create(MapView* view);
};

} // namespace orvanta
