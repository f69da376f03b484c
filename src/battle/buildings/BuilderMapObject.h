#pragma once

#include "battle/objects/MapObject.h"

namespace orvanta {

class SceneObject;

class BuilderMapObject : public MapObject { // of the home base
public:
    SceneObject* GameObject() const; // none before its view is made
    void SyncModelPositionWithPosition();
    void UpdateRotation();
};

} // namespace orvanta
