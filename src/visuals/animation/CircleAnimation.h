/*
 * Declares the component that drives a scale, the colours of three renderers and the rotation of
 * two of them from curves over one shared clock. RadiusTransform and RadiusCurve must be set for
 * anything to move, while each renderer may be absent.
 */
#pragma once

#include "engine/base/Describe.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Renderer;

class CircleAnimation : public Component { // a target circle that grows, turns and fades, once each time it is shown
public:
    ~CircleAnimation() override;
    void OnEnable() override;
    void OnFrame() override;

    Handle<Transform> RadiusTransform;
    Handle<Renderer> m_centerPointObj, m_crossObj, m_planeObj;
    float animationTimeLength = 0;
    AnimationCurve RadiusCurve, OpacityCurve, PointRotationCurve;

    void SetScaleMulForRadiusTransform(float factor) { m_radiusTransformScaleMul = factor; }

private:
    bool m_isInited = false;
    float _elapsed = 0, m_radiusTransformScaleMul = 1;
    // Rotations from before the first run; each turn is applied to these, not to the current
    // rotation.
    Quaternion m_startCenterPointRotation, m_crossRotation;

    BOOST_DESCRIBE_CLASS(CircleAnimation, (Component),
                         (RadiusTransform, m_centerPointObj, m_crossObj, m_planeObj, animationTimeLength, RadiusCurve,
                          OpacityCurve, PointRotationCurve),
                         (), ())
};

} // namespace orvanta
