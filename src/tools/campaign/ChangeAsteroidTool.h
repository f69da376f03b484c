#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class ChangeAsteroidTool : public ToolBase { // It lets the player choose another land.
public:
    static Ref<ChangeAsteroidTool> GetTool(MapView* view,
                                           const Value& data); // It restores what Save gave, or gives none.
};

} // namespace orvanta
