#pragma once

#include "engine/base/Value.h"

namespace orvanta {

class SquadWarDamageDoneTool : public ToolBase { // It shows what an attack has added to the squad's damage.
public:
    using ToolBase::ToolBase;
};

} // namespace orvanta
