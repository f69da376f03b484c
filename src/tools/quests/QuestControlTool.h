#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class QuestControlTool : public ToolBase {}; // It shows the player's tasks and achievements.

} // namespace orvanta
