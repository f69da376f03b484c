#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class RecommendedAchDialogsTool : public ToolBase { // It suggests what to do next.
public:
    static inline int32_t ForceAsteroidCode = 0;
};

} // namespace orvanta
