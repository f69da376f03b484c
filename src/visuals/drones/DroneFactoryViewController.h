#pragma once

#include "engine/motion/AnimationCurve.h"
#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

class DroneFactoryViewController : public EffectsControllerBase { // the view of the drones laboratory
public:
    Handle<Transform> DeployFlyTr; // where the first flight of a new drone ends
    AnimationCurve FlySpeedCurve, RotationSpeedCurve;
};

} // namespace orvanta
