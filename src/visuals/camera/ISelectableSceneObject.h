#pragma once

namespace orvanta {

// Is a component that a tap on one of its colliders can reach.
class ISelectableSceneObject {
public:
    virtual ~ISelectableSceneObject() = default;
    // An answer of true takes the tap.
    virtual bool OnHit() = 0;
};
using ISelectableGameObject = ISelectableSceneObject;

} // namespace orvanta
