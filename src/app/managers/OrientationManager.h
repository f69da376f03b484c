#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

// Some phones start the game, which is wide, on an upright screen.
class OrientationManager {
public:
    void FixOrientationIfNeeded();
    // Turns the screen once around.
    static Task<> ForceAndFixOrientation();
};

} // namespace orvanta
