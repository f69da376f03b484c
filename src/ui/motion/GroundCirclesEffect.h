/*
 * A component that makes two flat rings pulse from curves, with a common clock and a common size
 * factor.
 */
#pragma once

#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Renderer;

class GroundCirclesEffect : public Component { // Two rings pulse on the ground.
public:
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;

    // Both must be set before OnCreate, which reads their scales at once.
    Handle<Renderer> InCircle, OutCircle;
    AnimationCurve InCircleScaleCurve, OutCircleScaleCurve, InCircleOpacityCurve, OutCircleOpacityCurve;
    Color InCircleColor{1, 1, 1, 1}, OutCircleColor{0.5f, 0.5f, 0.5f, 1};

    // From a size of 5 on the rings grow by half, so a curve value of 2 gives 3. The next frame
    // picks it up.
    void UpdateScaleCurveMultiplier(int32_t size) { _scaleMultiplier = size < 5 ? 1 : 1.5f; }

private:
    void ShowRing(Renderer& ring, const AnimationCurve& scale, const AnimationCurve& opacity, const Color& color) const;

    Vector3 _initialInLocalScale, _initialOutLocalScale;
    // The first is the length of the loop and the second the place in it, in seconds.
    float _animationTime = 0, _animCurrentTime = 0, _scaleMultiplier = 1;

    BOOST_DESCRIBE_CLASS(GroundCirclesEffect, (Component),
                         (InCircle, OutCircle, InCircleScaleCurve, OutCircleScaleCurve, InCircleOpacityCurve,
                          OutCircleOpacityCurve, InCircleColor, OutCircleColor),
                         (), ())
};

} // namespace orvanta
