#pragma once

#include "battle/buildings/TimePeriod.h"
#include "engine/scene/Component.h"

namespace orvanta {

class HarvesterViewControllerBase : public Component { // a harvester ship, on the base or on the asteroid map
public:
    static constexpr float OFFSET_HEIGHT_LANDING = 1;
    static constexpr int64_t TIME_MS_UP_DOWN = 4000;
    float MaxSpeed = 5;
    void SetMaxSpeed(float speed) { MaxSpeed = speed; }

    virtual Task<> MovedOnPath(TimePeriod period, bool forward, float pathLength, CancellationToken cancel) = 0;
    virtual void ShowLandMode() {}
    virtual void ShowFlyMode() {}
    virtual void SetupForGlobalMap();
    virtual void SetupForLocalMap();
    virtual void UpdateShadows() = 0;
    virtual void SetIdleAnimationActive(bool active) = 0; // the hovering
};

} // namespace orvanta
