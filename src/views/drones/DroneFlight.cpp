/*
 * Moves a drone by two looping coroutines that share one DroneHolder. DronesFlyTask is a small
 * state machine: it deploys a new drone, rests, or flies a Segment to a random point around the
 * centre, and writes the next DroneState itself. LevitationAnimationTask drifts the child
 * transform around the body, within the radius that the flight sets in localFlyInRadius. Both
 * check their transforms after a wait, because the model can vanish while they are suspended.
 */
#include "views/drones/DroneFlight.h"

#include "engine/base/Random.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/Transform.h"
#include "views/drones/DroneHolder.h"

namespace orvanta {

namespace {

using enum DroneState_ENUM;

constexpr float DeploySpeed = 0.25f, RelinkTurnSpeed = 0.5f; // progress in a second
constexpr float DistanceToAimAnew = 0.5f, WidestTurnAroundHero = 180;

Vector3 Level(const Vector3& way) {
    return {way.x, 0, way.z};
}

Quaternion Facing(const Vector3& way) {
    const Vector3 direction = Normalized(way);
    return direction == Vector3{} ? Quaternion{} : LookRotation(direction);
}

DroneState_ENUM RestOrFly() {
    return Random::Range(1, 3) == 1 ? IDLE : FLY;
}

bool CanFly(const DroneHolder& drone) {
    return drone.AnimatorTr && drone.TargetCenterTr && drone.LocalFlyTr;
}

// A point of the cylinder, some way around from where the drone is. It counts from the centre.
Vector3 DrawNextPoint(const DroneHolder& drone, const Vector3& center) {
    const Vector3 bearing = Normalized(Level(drone.flyCurrentPos - center));
    const float radius = drone.CylinderRadiusIn + Random::Range(0.0f, drone.CylinderRadiusOut - drone.CylinderRadiusIn);
    const float height = Random::Range(drone.CylinderHeightMin, drone.CylinderHeightMax);
    float angle = Random::Range(DroneFlight::LABORATORY_CYLINDER_RANDOM_ANGLE_MIN,
                                DroneFlight::LABORATORY_CYLINDER_RANDOM_ANGLE_MAX);
    if (!drone.IsStaticLinking) angle = Random::Range(0.0f, WidestTurnAroundHero);
    if (Random::Range(0, 2) == 0) angle = -angle;
    return AngleAxis(angle, {0, 1, 0}) * Vector3{bearing.x * radius, height, bearing.z * radius};
}

// One flight from where the drone is to the next point.
class Segment {
public:
    Segment(DroneHolder& drone, const DroneFlight::Curves& curves)
        : _drone(drone)
        , _curves(curves)
        , _followsHeroGradually(drone.DroneState == Relink && !drone.IsStaticLinking)
        , saveTargetCenterPos(drone.TargetCenterTr->Position())
        , dampPosTo(saveTargetCenterPos) {
        drone.flyTo = DrawNextPoint(drone, saveTargetCenterPos);
        // Both ends count from the centre, so flyFrom plus the centre is where the drone is now,
        // and the new segment starts without a jump.
        drone.flyFrom = drone.flyCurrentPos - saveTargetCenterPos;
        const float length = Length(drone.flyTo - drone.flyFrom) + std::numeric_limits<float>::denorm_min();
        // The time reference is seconds for each unit, so 6 units take 12 seconds at 2, but 3
        // seconds in a relink at 0.5.
        _moveSpeed = 1 / (length * (drone.DroneState == Relink ? DroneFlight::FLY_RELINK_TIME_REF : drone.FlyTimeRef));
        _turnSpeed = _followsHeroGradually ? RelinkTurnSpeed : 1 / drone.FlyRotationTime;
        Aim(drone.flyTo - drone.flyFrom);
    }

    // The negated comparison also ends the segment when the progress is not a number, which 0 *
    // infinity would give for a way of no length in a frame of no time.
    bool IsOver() const { return !(animationValue < 1) || !CanFly(_drone); }

    void Step() {
        Vector3 target = _drone.TargetCenterTr->Position();
        // Right after a relink to a hero the target slides from where the hero stood at the start
        // to where it is now, in step with the progress.
        if (_followsHeroGradually) target = Lerp(saveTargetCenterPos, target, animationValue);
        dampPosTo =
            SmoothDamp(dampPosTo, target, worldVelocity, DroneFlight::SOFT_LINK_POSITION_SMOOTH_TIME, Time::Delta());
        _drone.flyCurrentPos =
            Lerp(_drone.flyFrom, _drone.flyTo, _curves.FlySpeed.Evaluate(animationValue)) + dampPosTo;
        _drone.AnimatorTr->SetPosition(_drone.flyCurrentPos);

        const Vector3 flown = Level(_drone.AnimatorTr->Position() - oldDronPos);
        // After more than 0.5 units of level travel the turn is aimed anew, so the drone faces the
        // way it really went, the motion of the centre included.
        if (Length(flown) > DistanceToAimAnew) Aim(flown);
        // The turn can finish before the flight does, and its progress then runs past 1, hence the
        // clamp.
        const float turned = _curves.RotationSpeed.Evaluate(Maths::Clamp01(animationRotationValue));
        _drone.LocalFlyTr->SetLocalRotation(Lerp(localRotFrom, localRotTo, turned));

        animationValue += Time::SmoothDelta() * _moveSpeed;
        animationRotationValue += Time::SmoothDelta() * _turnSpeed;
    }

private:
    void Aim(const Vector3& way) {
        // A new turn starts from the present rotation, so aiming anew in the middle of a turn does
        // not snap.
        animationRotationValue = 0;
        localRotFrom = _drone.LocalFlyTr->LocalRotation();
        localRotTo = Facing(Level(way));
        oldDronPos = _drone.AnimatorTr->Position();
    }

    DroneHolder& _drone;
    const DroneFlight::Curves& _curves;
    bool _followsHeroGradually;
    float _moveSpeed = 0, _turnSpeed = 0;
    Vector3 saveTargetCenterPos, dampPosTo, worldVelocity, oldDronPos;
    Quaternion localRotFrom, localRotTo;
    float animationValue = 0, animationRotationValue = 0;
};

Task<> FlyOutOfLaboratory(Ref<DroneHolder> drone, AnimationCurve speed, CancellationToken token) {
    // With a radius of 0 the hover draws no new offsets while the drone flies out; DronesFlyTask
    // restores the radius on its next pass.
    drone->localFlyInRadius = 0;
    drone->localAnimationCurrentPos = {};
    drone->LocalFlyTr->SetLocalPosition({});
    drone->LocalFlyTr->SetLocalRotation(Facing(drone->flyTo - drone->flyFrom));
    for (float progress = 0; progress < 1 && drone->AnimatorTr;) {
        drone->flyCurrentPos = Lerp(drone->flyFrom, drone->flyTo, speed.Evaluate(progress));
        drone->AnimatorTr->SetLocalPosition(drone->flyCurrentPos);
        progress += Time::SmoothDelta() * DeploySpeed;
        co_await Frame::Next(token);
    }
}

} // namespace

// A cancelled token ends both tasks in their next wait.

Task<> DroneFlight::DronesFlyTask(Ref<DroneHolder> in_droneHolder, Curves curves, CancellationToken in_token) {
    DroneHolder& drone = *in_droneHolder;
    while (!in_token.IsCancelled()) {
        drone.localFlyInRadius = LOCAL_FLY_IN_RADIUS;
        if (drone.DroneState == IDLE) {
            co_await Frame::Delay(Random::Range(drone.IdleTimeMin, drone.IdleTimeMax), TimeKind::Game, in_token);
            drone.DroneState = RestOrFly();
        } else if (drone.DroneState == EMPTY) {
            if (!drone.AnimatorTr || !drone.LocalFlyTr) co_return;
            co_await FlyOutOfLaboratory(in_droneHolder, curves.FlySpeed, in_token);
            drone.DroneState = FLY;
        } else {
            if (!CanFly(drone)) co_return;
            for (Segment segment(drone, curves); !segment.IsOver();) {
                segment.Step();
                co_await Frame::Next(in_token);
            }
            // This also ends Relink, so only the first segment after a new link uses the quick
            // pace. Only a drone with a static centre may rest.
            drone.DroneState = drone.IsStaticLinking ? RestOrFly() : FLY;
        }
        co_await Frame::Next(in_token);
    }
}

Task<> DroneFlight::LevitationAnimationTask(Ref<DroneHolder> in_droneHolder, Curves curves,
                                            CancellationToken in_token) {
    DroneHolder& drone = *in_droneHolder;
    while (!in_token.IsCancelled() && drone.LocalFlyTr) {
        // Each drift begins where the last one ended, and a changed radius counts from the next
        // drift on.
        drone.localAnimationFrom = drone.localAnimationCurrentPos;
        drone.localAnimationTo = Random::InsideUnitSphere() * drone.localFlyInRadius;
        const float speed = 1 / Random::Range(LOCAL_FLY_TIME_MIN, LOCAL_FLY_TIME_MAX);
        for (float progress = 0; progress < 1 && drone.LocalFlyTr;) {
            drone.localAnimationCurrentPos =
                Lerp(drone.localAnimationFrom, drone.localAnimationTo, curves.FlySpeed.Evaluate(progress));
            drone.LocalFlyTr->SetLocalPosition(drone.localAnimationCurrentPos);
            progress += Time::SmoothDelta() * speed;
            co_await Frame::Next(in_token);
        }
        co_await Frame::Next(in_token);
    }
}

} // namespace orvanta
