#pragma once

namespace orvanta {

class ISelectableSceneObject { // a component that a tap on one of its colliders can reach
public:
    virtual ~ISelectableSceneObject() = default;
    virtual bool OnHit() = 0; // true takes the tap
};
using ISelectableGameObject = ISelectableSceneObject;

} // namespace orvanta
