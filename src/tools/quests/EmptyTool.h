#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class EmptyTool : public ToolBase { // It is the root under story dialogs, and shows nothing of its own.
public:
    using ToolBase::ToolBase;
};

} // namespace orvanta
