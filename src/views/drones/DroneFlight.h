#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/motion/AnimationCurve.h"

namespace orvanta {

class DroneHolder;

// The two motions of a drone. They never write the same value, so each runs by itself until it is cancelled or its
// part of the model is gone.
class DroneFlight {
public:
    struct Curves { // both lead from 0 to 1 as the progress does
        AnimationCurve FlySpeed, RotationSpeed;
    };
    static constexpr float LOCAL_FLY_IN_RADIUS = 1, LOCAL_FLY_TIME_MIN = 2, LOCAL_FLY_TIME_MAX = 4;
    static constexpr float LABORATORY_CYLINDER_RANDOM_ANGLE_MIN = 15, LABORATORY_CYLINDER_RANDOM_ANGLE_MAX = 45;
    static constexpr float SOFT_LINK_POSITION_SMOOTH_TIME = 1, FLY_RELINK_TIME_REF = 0.5f;

    // Moves the body from one point around its centre to the next, and turns the drone to where it flies.
    static Task<> DronesFlyTask(Ref<DroneHolder> in_droneHolder, Curves curves, CancellationToken in_token);
    // Adds a slow drift around the body.
    static Task<> LevitationAnimationTask(Ref<DroneHolder> in_droneHolder, Curves curves, CancellationToken in_token);
};

} // namespace orvanta
