#pragma once

#include "engine/base/Describe.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"

namespace orvanta {

class TargetBubble : public Component { // marks what is attacked
public:
    ~TargetBubble() override;

    AnimationCurve Curve;
    Vector3 Offset{0, 1, 0}, DefaultScale{0.01f, 0.01f, 0.01f};

    Vector3 GetScaleBySize(int32_t size) const; // of the target, in cells

    BOOST_DESCRIBE_CLASS(TargetBubble, (Component), (Curve, Offset, DefaultScale), (), ())
};

} // namespace orvanta
