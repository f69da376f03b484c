#pragma once

#include "core/values/Int2.h"
#include "engine/base/Maths.h"

namespace orvanta {

class MapObject;

// The finger that drags the preview of a building over the base.
class PreviewDrag {
public:
    void Touch(const MapObject& preview, const Vector3& finger);
    // The cell under the finger while that holds the preview. None: the drag moves the camera.
    std::optional<Int2> Move(const MapObject* preview, const Vector3& finger);

    bool HasMoved() const { return _hasMoved; } // since the last touch
    const Vector3& Offset() const { return _offset; }

private:
    Vector3 _offset; // from the finger to the preview's middle
    bool _isHolding = false, _hasMoved = false;
};

} // namespace orvanta
