#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class LastAttacksTool : public ToolBase { // It shows the attacks that the player has not seen.
public:
    static Ref<LastAttacksTool> GetTool(MapView* view, const Value& data); // It restores what Save gave, or gives none.
};

} // namespace orvanta
