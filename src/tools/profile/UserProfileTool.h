#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class UserProfileTool : public ToolBase {}; // It shows the profile of a player.

} // namespace orvanta
