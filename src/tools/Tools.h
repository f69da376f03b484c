#pragma once

#include "engine/base/Task.h"

namespace orvanta {

class ToolBase;

class Tools { // the root of the tool chain
public:
    Ref<ToolBase> TopTool() const; // the last of the chain; none without a root
    void ResetHierarchy(); // nothing to restore
    void SaveHierarchy();  // to be restored later
    Task<> ChangeRootTool(Ref<ToolBase> newRoot, CancellationToken token);
};

} // namespace orvanta
