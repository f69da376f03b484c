/*
 * Plays one timed run for a circle: OnEnable restores the scale, records the starting rotations
 * the first time, and calls OnFrame, which moves the clock and samples three curves at one share.
 * Once the clock reaches animationTimeLength, OnFrame changes nothing until the next enable.
 */
#include "visuals/animation/CircleAnimation.h"

#include "core/scene/ShaderPropertyIDHolder.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/controllers/Tint.h"

namespace orvanta {

static const Registered<CircleAnimation> registered;

CircleAnimation::~CircleAnimation() = default;

static void Fade(const Handle<Renderer>& part, int32_t property, float share) {
    // Starts from the shared material's colour, so the fades of successive frames don't multiply.
    if (part) SetOnRenderer(part, property, Faded(part->SharedMaterial()->GetColor(property), share));
}

void CircleAnimation::OnEnable() {
    if (RadiusTransform) RadiusTransform->SetLocalScale({1, 1, 1});
    // Only the first enable records these, because later ones would find rotations the animation
    // has already turned.
    if (!std::exchange(m_isInited, true)) {
        if (m_centerPointObj) m_startCenterPointRotation = m_centerPointObj->GetTransform().Rotation();
        if (m_crossObj) m_crossRotation = m_crossObj->GetTransform().Rotation();
    }
    _elapsed = 0;
    OnFrame();
}

void CircleAnimation::OnFrame() {
    // A length of 0 stops here, before the division.
    if (!RadiusTransform || RadiusCurve.IsEmpty() || _elapsed >= animationTimeLength) return;
    // The last step can pass the end: 0.98 plus 0.04 of a length of 1 gives a share of 1.02.
    const float share = (_elapsed += Time::SmoothDelta()) / animationTimeLength;
    const float radius = m_radiusTransformScaleMul * RadiusCurve.Evaluate(share);
    RadiusTransform->SetLocalScale({radius, 1, radius});
    const float opacity = OpacityCurve.Evaluate(share), turn = PointRotationCurve.Evaluate(share);
    Fade(m_centerPointObj, ShaderPropertyIDHolder::TintColor(), opacity);
    Fade(m_crossObj, ShaderPropertyIDHolder::TintColor(), opacity);
    Fade(m_planeObj, ShaderPropertyIDHolder::Color(), opacity);
    if (m_centerPointObj)
        m_centerPointObj->GetTransform().SetRotation(AngleAxis(90 * turn, {0, 1, 0}) * m_startCenterPointRotation);
    if (m_crossObj) m_crossObj->GetTransform().SetRotation(AngleAxis(-45 * turn, {0, 1, 0}) * m_crossRotation);
}

} // namespace orvanta
