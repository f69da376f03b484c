#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class HeroDronesTool : public ToolBase { // It shows the drones of the heroes.
public:
    static Ref<HeroDronesTool> Create(MapView* view, MapObject& laboratory);
};

} // namespace orvanta
