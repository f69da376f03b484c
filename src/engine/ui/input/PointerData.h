#pragma once

#include "engine/base/Maths.h"
#include "engine/base/Ref.h"

namespace orvanta {

class SceneObject;

enum class PointerButton : int32_t { Left = 0, Right = 1, Middle = 2 };

// There is one for each press, and whoever needs it longer keeps a Ref.
class PointerData : public RefCounted {
public:
    // Is a finger id, or -1, -2 or -3 for the mouse's left, right or middle button.
    int32_t PointerId = -1;
    PointerButton Button = PointerButton::Left;
    // Counts pixels.
    Vector2 Position;
    // Counts pixels since the event before.
    Vector2 Delta;
    Vector2 PressPosition;
    // Counts notches, where up and right are positive.
    Vector2 WheelDelta;
    bool Dragging = false;
    Handle<SceneObject> Hovered;
    // Is what the press ray hit, either an element or a collider's object.
    Handle<SceneObject> PressHit;
    Vector3 PressWorldPosition;
};

} // namespace orvanta
