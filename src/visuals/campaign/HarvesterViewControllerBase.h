#pragma once

#include "battle/buildings/TimePeriod.h"
#include "engine/scene/Component.h"

namespace orvanta {

class HarvesterViewControllerBase : public Component { // a harvester ship, on the base or on the asteroid map
public:
    float MaxSpeed = 5;

    virtual Task<> MovedOnPath(TimePeriod period, bool forward, float pathLength, CancellationToken cancel) = 0;
    virtual void ShowLandMode() {}
    virtual void ShowFlyMode() {}
    virtual void SetupForGlobalMap() = 0;
    virtual void SetupForLocalMap() = 0;
    virtual void UpdateShadows() = 0;
    virtual void SetIdleAnimationActive(bool active) = 0; // It hovers.
};

} // namespace orvanta
