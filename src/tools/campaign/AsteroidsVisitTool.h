#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class AsteroidsVisitTool : public ToolBase {}; // It is the root tool of the asteroid map of a visited player.

} // namespace orvanta
