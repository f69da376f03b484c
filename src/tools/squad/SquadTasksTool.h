#pragma once

#include "tools/ToolBase.h"

namespace orvanta {

struct SquadTaskItemData { // one squad task, as it is offered
    int32_t Code = 0;
};

class SquadTasksTool : public ToolBase {
public:
    struct TasksGlobal { // the same task in up to three difficulties
        std::string P1, P2;
        std::optional<SquadTaskItemData> Easy, Normal, Hard;
    };
};

} // namespace orvanta
