#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class VisitTool : public ToolBase {}; // the root tool of a base that is visited

} // namespace orvanta
