/*
 * Makes flame parts pulse by scaling each between two sizes in a repeating cycle. ReInit collects
 * the parts and gives each a random phase so they don't pulse in step; until it has run, OnFrame
 * has nothing to move.
 */
#include "visuals/perks/JetFlameAnimation.h"

#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "ui/motion/Easing.h"
#include "visuals/controllers/Tint.h"

namespace orvanta {

static const Registered<JetFlameAnimation> registered;

JetFlameAnimation::~JetFlameAnimation() = default;

void JetFlameAnimation::ReInit() {
    _flames.clear();
    for (const Handle<Transform>& part : Transforms)
        if (part) _flames.push_back({part, UseStartScale ? part->LocalScale() : Vector3{1, 1, 1}, Random::Unit()});
}

void JetFlameAnimation::OnFrame() {
    if (Period <= 0) return;
    for (auto& [part, startScale, phase] : _flames) {
        phase = Maths::Repeat(phase + FrameTime(UseUnscaleTimeSource()) / Period, 1);
        // With the peak at 0.25, phase 0.1 gives 0.4 on the way up and phase 0.625 gives 0.5 on
        // the way down. A peak at 0 takes the second branch, so it isn't a divisor.
        const float rise =
            phase < CulminationPointPos ? phase / CulminationPointPos : (1 - phase) / (1 - CulminationPointPos);
        const Vector3 scale = Lerp(StartEndScale, CulminationScale, Easing::EaseInOut(rise, EasingType::Sine));
        if (part) part->SetLocalScale(Scaled(Scaled(scale, ScaleMulForAnimation), startScale));
    }
}

} // namespace orvanta
