#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class SquadInfoTool : public ToolBase {
public:
    static Ref<SquadInfoTool> Create(MapView* view, int32_t squadId);    // shows the members of any squad
    static Ref<SquadInfoTool> GetTool(MapView* view, const Value& data); // It restores what Save gave, or gives none.
};

} // namespace orvanta
