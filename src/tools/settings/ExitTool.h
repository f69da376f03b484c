#pragma once

#include "engine/base/Event.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class ExitTool : public ToolBase { // asks whether the player wants to leave
public:
    Event<bool> DestroySelf; // true: yes
};

} // namespace orvanta
