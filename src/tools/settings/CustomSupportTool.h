#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class CustomSupportTool : public ToolBase {}; // asks for an address and what is wrong, then sends both

} // namespace orvanta
