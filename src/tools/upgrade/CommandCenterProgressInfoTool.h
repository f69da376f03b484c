#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class CommandCenterProgressInfoTool : public ToolBase { // It shows what each level of the command center brings.
public:
    static Ref<CommandCenterProgressInfoTool> Create(MapView* view);
};

} // namespace orvanta
