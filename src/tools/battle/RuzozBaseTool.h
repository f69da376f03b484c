#pragma once

#include "tools/ToolBase.h"

namespace orvanta {

class RuzozBaseTool : public ToolBase {}; // the zerg base's root tool

} // namespace orvanta
