#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class TVTool : public ToolBase {}; // It lists the battles that are worth watching.

} // namespace orvanta
