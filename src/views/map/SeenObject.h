// What a person sees under his finger. The ground's cell tells another thing as soon as something high stands before
// it.
#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

class ISelectableSceneObject;
class MapObject;
class MapView;

struct SeenObject {
    MapObject* Object = nullptr; // none: open ground
    float Distance = std::numeric_limits<float>::max();

    static SeenObject On(const Ray& ray, const MapView& view);
    static Ray RayTo(const Vector3& ground); // from the camera
};

// What hears taps by its collider, the nearest first, without those that others hide. Colliders are larger than what
// they hold. Whoever strolls through the base only takes what is meant for nothing that stands there.
std::vector<ISelectableSceneObject*> FindSelectable(const Ray& ray, const SeenObject& seen);
MapObject* MapObjectOf(ISelectableSceneObject& selectable); // none: it is no model of one

} // namespace orvanta
