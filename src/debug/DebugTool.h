#pragma once

#include "engine/base/Event.h"
#include "engine/base/Value.h"
#include "tools/ToolBase.h"

namespace orvanta {

class DebugTool : public ToolBase {
public:
    inline static Event<Value> OnFpsInfoClicked; // the frame-rate check box of the debug console
};

} // namespace orvanta
