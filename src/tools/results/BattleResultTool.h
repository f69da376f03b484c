#pragma once

#include "engine/base/Value.h"

namespace orvanta {

class BattleResultTool : public ToolBase {
public:
    using ToolBase::ToolBase;
};

} // namespace orvanta
