#pragma once

#include "engine/base/Task.h"

namespace orvanta {

class ToolBase;

class Tools { // the root of the tool chain
public:
    void ResetHierarchy(); // nothing to restore
    void SaveHierarchy();  // to be restored later
    Task<> ChangeRootTool(Ref<ToolBase> newRoot, CancellationToken token);
};

} // namespace orvanta
