#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class ZikkuratRuzozTool : public ToolBase { // It shows the ziggurat of the zerg.
public:
    void PerformTaps();
    void SelectZergUnitItem(int32_t cellId);
};

} // namespace orvanta
