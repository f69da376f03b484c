#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class EmptyTool : public ToolBase { // the root under story dialogs; shows nothing of its own
public:
    using ToolBase::ToolBase;
};

} // namespace orvanta
