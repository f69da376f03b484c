#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class PassSeasonStartedTool : public ToolBase { // It announces a new season of the pass.
public:
    static Ref<PassSeasonStartedTool> Create(MapView* view, Callback<void(bool confirmed)> onHidden);
};

} // namespace orvanta
