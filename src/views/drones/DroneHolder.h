#pragma once

#include "engine/base/Maths.h"
#include "engine/base/tasks/Cancellation.h"
#include "render/pools/ObjectsPool.h"

namespace orvanta {

class DroneTargetObserver;
class Transform;

// A drone is empty before its first flight.
enum class DroneState_ENUM : int32_t { EMPTY = 0, IDLE = 1, FLY = 2, Relink = 3 };

// How a drone circles its centre: it flies from point to point of a hollow cylinder. Times are seconds.
struct DroneLink {
    static constexpr float IDLE_TIME_MIN = 3, IDLE_TIME_MAX = 6;
    static constexpr float LABORATORY_CYLINDER_RADIUS_IN = 3.5f, LABORATORY_CYLINDER_RADIUS_OUT = 7;
    static constexpr float LABORATORY_CYLINDER_HEIGHT_MIN = 1, LABORATORY_CYLINDER_HEIGHT_MAX = 7;
    static constexpr float LABORATORY_FLY_TIME_REF = 2, LABORATORY_FLY_ROTATION_TIME = 2;
    static constexpr float HERO_CYLINDER_RADIUS_IN = 1.5f, HERO_CYLINDER_RADIUS_OUT = 3;
    static constexpr float HERO_CYLINDER_HEIGHT_MIN = 2.5f, HERO_CYLINDER_HEIGHT_MAX = 5;
    static constexpr float HERO_FLY_TIME_REF = 2, HERO_FLY_ROTATION_TIME = 1;

    static DroneLink ToLaboratory(Transform* center);
    static DroneLink ToHero(Transform* center);

    Handle<Transform> TargetCenterTr;
    float CylinderRadiusIn = 0, CylinderRadiusOut = 0, CylinderHeightMin = 0, CylinderHeightMax = 0;
    // The centre never moves, and the drone may pause.
    bool IsStaticLinking = false;
    float IdleTimeMin = 0, IdleTimeMax = 0;
    // It is the time for each unit of distance.
    float FlyTimeRef = 0;
    float FlyRotationTime = 0;
};

// What the flight and the hover of one drone share. See DroneFlight.h for both.
class DroneHolder : public RefCounted, public DroneLink {
public:
    DroneHolder();
    ~DroneHolder() override;

    // A link without a centre changes nothing.
    void SetTargetCenter(const DroneLink& link);
    void SetTargetObserver(Ref<DroneTargetObserver> observer);
    void Release();

    CancellationSource FlyCts, LevitationCts;
    // There is none when the view belongs to a unit.
    std::optional<ObjectsPool::CreatedObjectHolder> ObjectHolder;
    DroneState_ENUM DroneState = DroneState_ENUM::EMPTY;
    // It is the body, which flies.
    Handle<Transform> AnimatorTr;
    Vector3 AnimatorTrSaveLocalPos;
    // It is the body's child, which hovers and turns.
    Handle<Transform> LocalFlyTr;
    float localFlyInRadius = 0;
    Vector3 localAnimationFrom, localAnimationTo, localAnimationCurrentPos;
    Vector3 flyFrom, flyTo, flyCurrentPos;

private:
    Ref<DroneTargetObserver> _targetObserver;
};

} // namespace orvanta
