#pragma once

#include "engine/base/Maths.h"
#include "engine/base/Ref.h"

namespace orvanta {

class SceneObject;

enum class PointerButton : int32_t { Left = 0, Right = 1, Middle = 2 };

class PointerData : public RefCounted { // one for each press; whoever needs it longer keeps a Ref
public:
    int32_t PointerId = -1; // finger id, or -1, -2, -3 for the mouse's left, right, middle button
    PointerButton Button = PointerButton::Left;
    Vector2 Position; // pixels
    Vector2 Delta;    // pixels, since the event before
    Vector2 PressPosition;
    Vector2 WheelDelta; // notches; up and right are positive
    bool Dragging = false;
    Handle<SceneObject> Hovered;  // what lies under the pointer now
    Handle<SceneObject> PressHit; // what the press ray hit: an element or a collider's object
    Vector3 PressWorldPosition;   // where it hit
};

} // namespace orvanta
