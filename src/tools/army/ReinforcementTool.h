#pragma once

#include "features/army/ReinforcementInputData.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class MapView;
struct ReinforceData;

class ReinforcementTool : public ToolBase { // It manages the army.
public:
    static Ref<ReinforcementTool> Create(MapView* view, const ReinforceData& army);
    static Ref<ReinforcementTool> Create(MapView* view, bool showReinforcementHelp,
                                         std::optional<ReinforcementInputData> inputData);
};

} // namespace orvanta
