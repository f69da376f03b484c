#pragma once

#include "engine/base/Event.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class EngineerTool : public ToolBase { // the engineer says one thing after the other
public:
    Event<const std::string&> MessageDisplayedEvent; // the id of what the player has closed
};

} // namespace orvanta
