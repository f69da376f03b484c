/*
 * Lays a parabola through the start, a raised middle point and the end of a flight, and measures
 * its initial steepness and its length. Both measures take the finished Parabola, so
 * CulcParabolaCoefs comes first.
 */
#include "ui/rewards/AnimationCurvePathHelper.h"

namespace orvanta {

static float NotZero(float divisor) {
    return divisor != 0 ? divisor : 0.0001f;
}

Parabola AnimationCurvePathHelper::CulcParabolaCoefs(Vector2 start, Vector2 end, const Arc& arc) {
    const float width = std::abs(start.x - end.x), extent = std::max(width, std::abs(start.y - end.y));
    const float rise =
        arc.FixedYAdditionByMaxYAddition ? arc.MaxYAddition : std::min(arc.MaxYAddition, extent * arc.MaxYpercent);
    const Vector2 apex{arc.StartPointIsX1 ? start.x + (end.x - start.x) * arc.MaxXpercent
                                          : std::min(start.x, end.x) + width * arc.MaxXpercent,
                       std::max(start.y, end.y) + rise};
    // The coefficients come from the slopes of the two legs. From (0, 0) to (10, 0) with the apex
    // at (5, 2) the slopes are 0.4 and -0.4, so a = -0.8 / 10 = -0.08, b = 0.4 + 0.08 * 5 = 0.8
    // and c = 0.
    const float ascent = (apex.y - start.y) / NotZero(apex.x - start.x);
    const float descent = (end.y - apex.y) / NotZero(end.x - apex.x);
    const float a = (descent - ascent) / NotZero(end.x - start.x), b = ascent - a * (start.x + apex.x);
    return {start, apex, end, a, b, start.y - (a * start.x + b) * start.x};
}

float AnimationCurvePathHelper::GetCurveDifferential(const Parabola& path, float etalonDX, float movementSpeed) {
    if (path.Start.x == path.End.x) return std::numeric_limits<float>::max();
    const float toApex = std::abs(path.Start.x - path.Apex.x);
    // A short way to the apex halves the step's base, so that at a speed of 1 the step stays on
    // the near side of the apex.
    const float step = (toApex > etalonDX ? etalonDX : toApex / 2) * movementSpeed;
    return std::abs(path.a * (2 * path.Start.x + step) + path.b); // This is (f(x + step) - f(x)) / step, free of noise.
}

float AnimationCurvePathHelper::GetCurveLength(const Parabola& path, int32_t intervalsCount) {
    const float step = intervalsCount > 0 ? (path.End.x - path.Start.x) / float(intervalsCount) : 0;
    // A vertical flight or a missing interval count leaves nothing to sample, so the two straight
    // legs are measured instead.
    if (step == 0) return Length(path.Apex - path.Start) + Length(path.End - path.Apex);
    float length = 0;
    for (int32_t i = 0; i < intervalsCount; ++i) {
        const float x = path.Start.x + step * float(i);
        length += Length(Vector2{step, path.Evaluate(x + step) - path.Evaluate(x)});
    }
    return length;
}

} // namespace orvanta
