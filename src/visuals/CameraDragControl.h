/*
 * Lets callers update the minimum drag of a scene component.
 */
#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class CameraDragControl : public Component {
public:
    void UpdateMinDragPoint(int32_t minDrag);
};

} // namespace orvanta
