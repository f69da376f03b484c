#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class SquadTool : public ToolBase { // It shows the player's squad.
public:
    static Ref<SquadTool> GetTool(MapView* view, const Value& data); // It restores what Save gave, or gives none.
    void UpdateRequestReinforcementTime();
    void ResetRequestCost();
    void UpdateRequestsButton();
    static Ref<SquadTool> Create(MapView* view, MapObject* squadBuilding);
};

} // namespace orvanta
