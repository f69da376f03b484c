#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class SquadWarAsteroid;

class SquadWarTool : public ToolBase { // It is the root tool of the first kind of squad war.
public:
    static void ResetLastWaypoint();
    void RestoreAsteroidSelection(const SquadWarAsteroid& asteroid); // His member chooses the asteroid.
};

} // namespace orvanta
