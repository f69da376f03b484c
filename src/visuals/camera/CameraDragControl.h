#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class CameraDragControl : public Component {
public:
    float DragLerpSpeed = 10; // of the way to the fingers, per second
    void UpdateMinDragPoint(int32_t minDrag);
};

} // namespace orvanta
