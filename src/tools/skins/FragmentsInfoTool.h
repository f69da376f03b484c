#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class FragmentsInfoTool : public ToolBase { // It explains how fragments are got and used.
public:
    struct ToolParams {
        bool IsWatchingProfile = false;
    };
    static Ref<FragmentsInfoTool> Create(MapView* view, ToolParams parameters);
};

} // namespace orvanta
