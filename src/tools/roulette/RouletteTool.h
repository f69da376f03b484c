#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class RouletteTool : public ToolBase { // It shows one roulette.
public:
    static Ref<RouletteTool> Create(MapView* view, int32_t rouletteCode);
};

} // namespace orvanta
