#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class AsteroidSelectTool : public ToolBase { // It serves the selected asteroid.
public:
    static Ref<AsteroidSelectTool> GetTool(MapView* view,
                                           const Value& data); // It restores what Save gave, or gives none.
};

} // namespace orvanta
