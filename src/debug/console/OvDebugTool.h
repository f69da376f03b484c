#pragma once

#include "debug/console/DebugTool.h"

namespace orvanta {

class OvDebugTool : public DebugTool { // with this game's own rows
public:
    using DebugTool::DebugTool;
};

} // namespace orvanta
