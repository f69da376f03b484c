#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class DroneHolder;
class MapObject;

// Keeps the centre of a drone's flight on the present view of the object that it circles.
class DroneTargetObserver : public RefCounted {
public:
    explicit DroneTargetObserver(MapObject& target);

    void Subscribe(DroneHolder& droneHolder);
    void Unsubscribe();

private:
    void TargetGOChanged();

    Handle<MapObject> _target;
    Handle<DroneHolder> _droneHolder;
};

} // namespace orvanta
