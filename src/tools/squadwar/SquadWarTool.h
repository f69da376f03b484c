#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class SquadWarTool : public ToolBase { // It is the root tool of the first kind of squad war.
public:
    static void ResetLastWaypoint();
};

} // namespace orvanta
