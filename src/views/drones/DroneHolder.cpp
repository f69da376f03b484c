/*
 * Keeps the state that a drone's two motions share and fills in its link. The two factories give
 * the presets for a fixed laboratory and a moving hero, and SetTargetCenter puts one into the
 * holder. An observer, replaced by SetTargetObserver, then keeps the centre up to date until
 * Release drops it.
 */
#include "views/drones/DroneHolder.h"

#include "engine/scene/Transform.h"
#include "views/drones/DroneTargetObserver.h"

namespace orvanta {

DroneLink DroneLink::ToLaboratory(Transform* center) {
    return {.TargetCenterTr = center,
            .CylinderRadiusIn = LABORATORY_CYLINDER_RADIUS_IN,
            .CylinderRadiusOut = LABORATORY_CYLINDER_RADIUS_OUT,
            .CylinderHeightMin = LABORATORY_CYLINDER_HEIGHT_MIN,
            .CylinderHeightMax = LABORATORY_CYLINDER_HEIGHT_MAX,
            .IsStaticLinking = true,
            .IdleTimeMin = IDLE_TIME_MIN,
            .IdleTimeMax = IDLE_TIME_MAX,
            .FlyTimeRef = LABORATORY_FLY_TIME_REF,
            .FlyRotationTime = LABORATORY_FLY_ROTATION_TIME};
}

DroneLink DroneLink::ToHero(Transform* center) {
    return {.TargetCenterTr = center,
            .CylinderRadiusIn = HERO_CYLINDER_RADIUS_IN,
            .CylinderRadiusOut = HERO_CYLINDER_RADIUS_OUT,
            .CylinderHeightMin = HERO_CYLINDER_HEIGHT_MIN,
            .CylinderHeightMax = HERO_CYLINDER_HEIGHT_MAX,
            .IsStaticLinking = false,
            .IdleTimeMin = IDLE_TIME_MIN,
            .IdleTimeMax = IDLE_TIME_MAX,
            .FlyTimeRef = HERO_FLY_TIME_REF,
            .FlyRotationTime = HERO_FLY_ROTATION_TIME};
}

DroneHolder::DroneHolder() = default;
DroneHolder::~DroneHolder() = default;

void DroneHolder::SetTargetCenter(const DroneLink& link) {
    // Only the link part is assigned, so the state, the positions and the cancellation sources
    // stay as they are when a drone changes its centre.
    if (link.TargetCenterTr) static_cast<DroneLink&>(*this) = link;
}

void DroneHolder::SetTargetObserver(Ref<DroneTargetObserver> observer) {
    // The old observer has to leave its target first, or it could go on moving this holder's
    // centre to the former target.
    if (_targetObserver) _targetObserver->Unsubscribe();
    _targetObserver = std::move(observer);
    if (_targetObserver) _targetObserver->Subscribe(*this);
}

void DroneHolder::Release() {
    // The handles are empty when the model is already gone.
    if (AnimatorTr) {
        AnimatorTr->SetLocalPosition(AnimatorTrSaveLocalPos);
        AnimatorTr->SetRotation({});
    }
    if (LocalFlyTr) {
        LocalFlyTr->SetLocalPosition({});
        LocalFlyTr->SetRotation({});
    }
    if (ObjectHolder) ObjectHolder->Clear();
    SetTargetObserver(nullptr);
}

} // namespace orvanta
