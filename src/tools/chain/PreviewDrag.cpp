/*
 * Remembers at touch-down whether and where the finger holds a preview, and turns later moves into
 * target cells. Touch has to come before Move, which also gives the drag to the camera when
 * nothing is held.
 */
#include "tools/chain/PreviewDrag.h"

#include "battle/objects/MapObject.h"
#include "tools/chain/Placing.h"

namespace orvanta {

void PreviewDrag::Touch(const MapObject& preview, const Vector3& finger) {
    const std::optional<Vector3> hold = Placing::FindHold(preview, finger);
    _hasMoved = false;
    _isHolding = hold.has_value();
    _offset = hold.value_or(Vector3{});
}

std::optional<Int2> PreviewDrag::Move(const MapObject* preview, const Vector3& finger) {
    const bool isHeld = _isHolding && preview;
    Placing::AllowCameraDrag(!isHeld);
    if (!isHeld) return std::nullopt;
    _hasMoved = true;
    return Placing::DragTarget(finger, _offset, preview->Width(), preview->Height());
}

} // namespace orvanta
