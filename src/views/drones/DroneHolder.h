#pragma once

#include "engine/base/Maths.h"
#include "engine/base/tasks/Cancellation.h"
#include "render/pools/ObjectsPool.h"

namespace orvanta {

class DroneTargetObserver;
class Transform;

enum class DroneState_ENUM : int32_t { EMPTY = 0, IDLE = 1, FLY = 2, Relink = 3 }; // EMPTY: before its first flight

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
    bool IsStaticLinking = false; // the centre never moves, and the drone may pause
    float IdleTimeMin = 0, IdleTimeMax = 0;
    float FlyTimeRef = 0; // for each unit of distance
    float FlyRotationTime = 0;
};

// What the flight and the hover of one drone share. See DroneFlight.h for both.
class DroneHolder : public RefCounted, public DroneLink {
public:
    DroneHolder();
    ~DroneHolder() override;

    void SetTargetCenter(const DroneLink& link); // a link without a centre changes nothing
    void SetTargetObserver(Ref<DroneTargetObserver> observer);
    void Release(); // puts the model's parts back where they were

    CancellationSource FlyCts, LevitationCts;
    std::optional<ObjectsPool::CreatedObjectHolder> ObjectHolder; // none when the view belongs to a unit
    DroneState_ENUM DroneState = DroneState_ENUM::EMPTY;
    Handle<Transform> AnimatorTr; // the body, which flies
    Vector3 AnimatorTrSaveLocalPos;
    Handle<Transform> LocalFlyTr; // its child, which hovers and turns
    float localFlyInRadius = 0;
    Vector3 localAnimationFrom, localAnimationTo, localAnimationCurrentPos;
    Vector3 flyFrom, flyTo, flyCurrentPos;

private:
    Ref<DroneTargetObserver> _targetObserver;
};

} // namespace orvanta
