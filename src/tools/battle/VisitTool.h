#pragma once

#include "tools/ToolBase.h"

namespace orvanta {

class VisitTool : public ToolBase {}; // the root tool of a base that is visited

} // namespace orvanta
