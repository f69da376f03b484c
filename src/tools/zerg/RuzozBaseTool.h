#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class RuzozBaseTool : public ToolBase { // the zerg base's root tool
public:
    void MoveCameraToMilitaryBase();
};

} // namespace orvanta
