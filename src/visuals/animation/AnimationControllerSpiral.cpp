/*
 * Computes points on a spiral in two ways. The stepping controller keeps its angle and position
 * between calls, so Init must come first and UpdateSpiral then yields one point after another
 * until it reports the end. The uniform controller keeps no progress and works out a point
 * directly from the share of the way it is given.
 */
#include "visuals/animation/AnimationControllerSpiral.h"

#include "engine/base/Error.h"

namespace orvanta {

static float Animated(bool on, float factor) {
    return on ? factor : 1;
}

// Needed before the first step and after a change of CountSegments: while dtPos is 0,
// currentPointPos never moves.
void AnimationControllerSpiral::Init() {
    CurrentSegment = currentPointPos = f = 0;
    dtPos = 1 / CountSegments;
    Complete = false;
}

bool AnimationControllerSpiral::UpdateSpiral() {
    if (Complete) return true;
    if (CurveShape.IsEmpty() || CurveDistortion.IsEmpty())
        throw InvalidOperationError("A spiral needs both its curves");
    // The step grows with the segment number: with 64 segments it goes from 0 up to 1/64.
    currentPointPos += CurrentSegment / CountSegments * dtPos;
    const float radius = CurveShape.Evaluate(ShapeOffset + currentPointPos * ShapeFactor) * Radius *
                         Animated(Radius_Animation, Radius_Anim_Value);
    // The animated turns are added, not multiplied, so their neutral value is 0 instead of 1.
    const float turns = CountSegments * (NumberTurnsConstant + (NumberTurns_Animation ? NumberTurns_Anim_Value : 0));
    const float distortion = CurveDistortion.Evaluate(currentPointPos) * ShapeDistorsion *
                             Animated(ShapeDistorsion_Animation, ShapeDistorsion_Anim_Value);
    f += turns * Maths::Pi * 0.001f;
    CurrentPosition = {radius * std::cos(f), radius * std::sin(f),
                       distortion * Distance * currentPointPos * Animated(Distance_Animation, Distance_Anim_Value)};
    // The test uses the number before the increment, so 64 segments give 65 points, numbers 0 to
    // 64.
    return Complete = CurrentSegment++ >= CountSegments;
}

// With the default fields and no keys, a normalDist of 0.25 gives a quarter turn: x 0, y 1, z
// 0.25.
Vector3 AnimationControllerSpiralUniform::UpdateSpiral(float normalDist) const {
    const auto factor = [normalDist](const AnimationCurve& curve) {
        return curve.IsEmpty() ? 1 : curve.Evaluate(normalDist);
    };
    const float radius = factor(CurveRadius) * Radius * Animated(Radius_Animation, Radius_Anim_Value);
    const float distance =
        factor(CurveDistance) * Distance * normalDist * Animated(Distance_Animation, Distance_Anim_Value);
    const float angle =
        factor(CurveTurns) * Turns * Animated(Turns_Animation, Turns_Anim_Value) * normalDist * 2 * Maths::Pi;
    return {radius * std::cos(angle), radius * std::sin(angle), distance};
}

} // namespace orvanta
