#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class TestEffectsTool : public ToolBase { // It tries the flights of a task's reward.
public:
    static Ref<TestEffectsTool> Create(MapView* view);
};

} // namespace orvanta
