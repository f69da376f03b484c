#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class SquadWarMemberEditTool : public ToolBase { // It serves a member's base in a squad war.
public:
    static Ref<SquadWarMemberEditTool> GetTool(MapView* view,
                                               const Value& data); // It restores what Save gave, or gives none.
};

} // namespace orvanta
