#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

struct MicroPassToolData {
    int32_t Code = 0; // of the pass to show first
};

class MicroPassTool : public ToolBase { // the window of the short event passes
public:
    using Data = MicroPassToolData;
    void ToggleMicroPass(int32_t code); // as if the player pressed its button
};

} // namespace orvanta
