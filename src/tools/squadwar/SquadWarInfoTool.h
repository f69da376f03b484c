#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class SquadWarInfoTool : public ToolBase { // It shows both sides of a squad war.
public:
    static Ref<SquadWarInfoTool> GetTool(MapView* view,
                                         const Value& data); // It restores what Save gave, or gives none.
};

} // namespace orvanta
