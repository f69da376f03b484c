#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class OrientationManager { // some phones start the game, which is wide, on an upright screen
public:
    void FixOrientationIfNeeded();
    static Task<> ForceAndFixOrientation(); // turns the screen once around
};

} // namespace orvanta
