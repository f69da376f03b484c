#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class LoginInputTool : public ToolBase {}; // It asks for the player's name.

} // namespace orvanta
