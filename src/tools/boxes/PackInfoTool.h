#pragma once

#include "engine/base/Maths.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class PackInfoTool : public ToolBase { // It shows what a pack can hold.
public:
    static Ref<PackInfoTool> CreateToOpenContent(MapView* view, int32_t code, Vector3 fromScreenPoint,
                                                 Callback<void()> completed);
};

} // namespace orvanta
