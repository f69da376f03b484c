#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

// Two rings pulse on the ground.
class GroundCirclesEffect : public Component {
public:
    void UpdateScaleCurveMultiplier(int32_t size);
};

} // namespace orvanta
