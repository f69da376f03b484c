/*
 * Maps progress from 0 to 1 onto curves. EaseIn holds the formulas, and the other functions
 * mirror, halve or blend its results, so a new kind of easing needs its formula there.
 */
#include "ui/mvvm/Easing.h"

#include "engine/base/Error.h"

namespace orvanta {

static constexpr double quarter = std::numbers::pi / 2;

float Easing::EaseIn(double step, EasingType type) {
    step = std::clamp(step, 0.0, 1.0);
    switch (type) {
    case EasingType::Step: return step < 0.5 ? 0.0f : 1.0f;
    case EasingType::Linear: return float(step);
    // A quarter of a sine wave, moved so that it starts flat at 0: step 0 gives -1 + 1 = 0, and
    // step 1 gives 0 + 1 = 1.
    case EasingType::Sine: return float(std::sin(step * quarter - quarter) + 1);
    case EasingType::Quadratic:
    case EasingType::Cubic:
    case EasingType::Quartic:
    // The exponent is the distance from Quadratic plus 2, so it depends on the order of the
    // enumerators.
    case EasingType::Quintic: return float(std::pow(step, int32_t(type) - int32_t(EasingType::Quadratic) + 2));
    }
    throw InvalidOperationError("There is no such easing");
}

float Easing::EaseOut(double step, EasingType type) { // the same, seen from its end
    step = std::clamp(step, 0.0, 1.0);
    // Step is not mirrored: at exactly 0.5 that would give 0, where EaseIn gives 1.
    return type == EasingType::Step ? EaseIn(step, type) : float(1 - double(EaseIn(1 - step, type)));
}

float Easing::EaseInOut(double step, EasingType easeInType, EasingType easeOutType) {
    step = std::clamp(step, 0.0, 1.0);
    const EasingType type = step < 0.5 ? easeInType : easeOutType;
    // Halving would split the one jump into two, at 0.25 and at 0.75.
    if (type == EasingType::Step) return EaseIn(step, type);
    // With Quadratic on both sides, 0.25 gives 0.25 / 2 = 0.125 and 0.75 gives 0.75 / 2 + 0.5 =
    // 0.875.
    return step < 0.5 ? EaseIn(step * 2, type) / 2 : EaseOut(step * 2 - 1, type) / 2 + 0.5f;
}

// Reaches 1 half way and is back at 0 at the end: 0.25 and 0.75 both become EaseOut(0.5).
float Easing::EaseWithReturn(double step, EasingType ease) {
    step = std::clamp(step, 0.0, 1.0);
    return EaseOut(step <= 0.5 ? 2 * step : 2 - 2 * step, ease);
}

float Easing::Ease(double step, float acceleration, EasingType type) {
    if (acceleration == 0) return float(step);
    const double eased = acceleration > 0 ? EaseIn(step, type) : EaseOut(step, type);
    // Quadratic at step 0.5 with acceleration 0.5 gives 0.5 + (0.25 - 0.5) * 0.5 = 0.375; with
    // -0.5 it gives 0.625.
    return float(step + (eased - step) * std::abs(acceleration));
}

} // namespace orvanta
