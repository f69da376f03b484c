/*
 * Moves a holder's centre to the target's new view whenever GOChanged fires, between Subscribe and
 * Unsubscribe.
 */
#include "views/drones/DroneTargetObserver.h"

#include "battle/objects/MapObject.h"
#include "engine/scene/Transform.h"
#include "views/drones/DroneHolder.h"

namespace orvanta {

DroneTargetObserver::DroneTargetObserver(MapObject& target) : _target(&target) {}

void DroneTargetObserver::Subscribe(DroneHolder& droneHolder) {
    _droneHolder = &droneHolder;
    if (_target) _target->GOChanged.Add(this, &DroneTargetObserver::TargetGOChanged);
}

void DroneTargetObserver::Unsubscribe() {
    _droneHolder = {};
    if (_target) _target->GOChanged.Remove(this, &DroneTargetObserver::TargetGOChanged);
}

void DroneTargetObserver::TargetGOChanged() {
    SceneObject* view = _target->GameObject();
    // Without a view the last centre stays, and the rest of the link is never touched here, so
    // radius and pace do not change.
    if (_droneHolder && view) _droneHolder->TargetCenterTr = &view->GetTransform();
}

} // namespace orvanta
