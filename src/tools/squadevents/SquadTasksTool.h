#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class SquadTaskItemData;

class SquadTasksTool : public ToolBase {
public:
    static Ref<SquadTasksTool> Create(MapView* view, std::string member); // "": the player's own tasks
    struct TasksGlobal {                                                  // the same task in up to three difficulties
        std::string P1, P2;
        Ref<SquadTaskItemData> Easy, Normal, Hard;
    };
};

} // namespace orvanta
