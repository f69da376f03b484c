/*
 * Loops the scale and opacity curves of two rings on one shared clock. OnCreate measures the loop,
 * OnEnable starts it from the beginning, and OnFrame moves the clock and shows both rings at that
 * time.
 */
#include "ui/motion/GroundCirclesEffect.h"

#include "engine/base/Ref.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<GroundCirclesEffect> registered;

void GroundCirclesEffect::OnCreate() {
    // The longest curve sets the loop for both rings, which keeps them in step: lengths of 1, 1.5,
    // 0.8 and 1.2 give 1.5 seconds.
    _animationTime = std::max({InCircleScaleCurve.Length(), OutCircleScaleCurve.Length(), InCircleOpacityCurve.Length(),
                               OutCircleOpacityCurve.Length()});
    _initialInLocalScale = InCircle->GetTransform().LocalScale();
    _initialOutLocalScale = OutCircle->GetTransform().LocalScale();
}

void GroundCirclesEffect::OnEnable() {
    InCircle->GetTransform().SetLocalScale(_initialInLocalScale);
    OutCircle->GetTransform().SetLocalScale(_initialOutLocalScale);
    _animCurrentTime = 0;
}

void GroundCirclesEffect::OnFrame() {
    // The time is held at the end for one frame, so the last values of the curves are shown before
    // the clock returns to 0.
    _animCurrentTime = std::min(_animCurrentTime + Time::Delta(), _animationTime);
    ShowRing(*InCircle, InCircleScaleCurve, InCircleOpacityCurve, InCircleColor);
    ShowRing(*OutCircle, OutCircleScaleCurve, OutCircleOpacityCurve, OutCircleColor);
    if (_animCurrentTime >= _animationTime) _animCurrentTime = 0;
}

void GroundCirclesEffect::ShowRing(Renderer& ring, const AnimationCurve& scale, const AnimationCurve& opacity,
                                   const Color& color) const {
    static const int32_t colorId = Shader::PropertyId("_Color");
    const float size = scale.Evaluate(_animCurrentTime) * _scaleMultiplier;
    // The curve's size replaces the scale noted in OnCreate and does not multiply it.
    ring.GetTransform().SetLocalScale({size, 1, size});
    if (size > 0) ring.OwnMaterial()->SetColor(colorId, color * opacity.Evaluate(_animCurrentTime));
}

} // namespace orvanta
