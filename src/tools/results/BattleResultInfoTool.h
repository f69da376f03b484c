#pragma once

#include "engine/base/Value.h"

namespace orvanta {

class BattleResultInfoTool : public ToolBase {
public:
    using ToolBase::ToolBase;
};

} // namespace orvanta
