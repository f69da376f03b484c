#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class ReinforcementTool : public ToolBase { // It manages the army.
public:
    static Ref<ReinforcementTool> Create(MapView* view, const ReinforceData& army);
};

} // namespace orvanta
