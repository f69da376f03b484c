#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

// Describes one blow or one heal, as its dealer hands it to the victim.
struct Hit {
    int32_t Damage = 0; // A negative amount heals.
    int64_t Time = 0;
    bool Splash = false;
    int32_t AttackerCode = 0;
    bool Attacker = false; // The dealer fights on the attacking side.
    bool Perk = false;
    Vector3 DamageCenterPos;
    bool FromUnit = false;
};

} // namespace orvanta
