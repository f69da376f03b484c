#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class RuzozResourcesTool : public ToolBase { // the resources of the zerg base
public:
    void RefreshResources();
};

} // namespace orvanta
