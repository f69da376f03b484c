#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class SelectBaseTool : public ToolBase { // It shows the saved layouts.
public:
    static Ref<SelectBaseTool> Create(MapView* view, bool squadWar, bool fromBuilder);
};

} // namespace orvanta
