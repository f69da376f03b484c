/*
 * Turns a step into an eased value. The functions that take a type clamp the step and let Curve
 * choose between a sine and a power function, which the caller passes in for the wanted direction.
 * EaseWithReturn and Ease are built on top of these.
 */
#include "ui/motion/Easing.h"

#include "engine/base/Error.h"
#include "ui/motion/MathHelper.h"

namespace orvanta {

float Easing::Sine::EaseIn(double step) {
    // This is the sine from -90 to 0 degrees, lifted by 1: a step of 0.5 gives about 0.29.
    return float(std::sin(step * MathHelper::HalfPi - MathHelper::HalfPi) + 1);
}

float Easing::Sine::EaseOut(double step) {
    return float(std::sin(step * MathHelper::HalfPi));
}

float Easing::Sine::EaseInOut(double step) {
    return float((std::sin(step * MathHelper::Pi - MathHelper::HalfPi) + 1) / 2);
}

float Easing::Power::EaseIn(double step, int32_t power) {
    return float(std::pow(step, power));
}

float Easing::Power::EaseOut(double step, int32_t power) {
    // An even power loses the minus of step - 1, so the sign puts it back: at 0.5, power 2 gives
    // -(0.25 - 1) = 0.75 and power 3 gives -0.125 + 1 = 0.875.
    const int32_t sign = power % 2 == 0 ? -1 : 1;
    return float(sign * (std::pow(step - 1, power) + sign));
}

float Easing::Power::EaseInOut(double step, int32_t power) {
    // Each half holds a whole curve at half height: 0.25 with power 2 gives EaseIn(0.5) / 2 =
    // 0.125.
    return step < 0.5 ? EaseIn(step * 2, power) / 2 : EaseOut((step - 0.5) * 2, power) / 2 + 0.5f;
}

// One curve of each kind for one type
template <class OfSine, class OfPower>
static float Curve(double step, EasingType type, OfSine ofSine, OfPower ofPower) {
    step = std::clamp(step, 0.0, 1.0);
    switch (type) {
    case EasingType::Step:
        return step < 0.5 ? 0.0f : 1.0f;
    case EasingType::Linear:
        return float(step);
    case EasingType::Sine:
        return ofSine(step);
    case EasingType::Quadratic:
    case EasingType::Cubic:
    case EasingType::Quartic:
    case EasingType::Quintic:
        // The power is counted from Quadratic, so these four must stay in a row in the enum:
        // Quartic gives 5 - 3 + 2 = 4.
        return ofPower(step, int32_t(type) - int32_t(EasingType::Quadratic) + 2);
    }
    throw InvalidOperationError("There is no such easing");
}

float Easing::EaseIn(double step, EasingType type) {
    return Curve(step, type, &Sine::EaseIn, &Power::EaseIn);
}

float Easing::EaseOut(double step, EasingType type) {
    return Curve(step, type, &Sine::EaseOut, &Power::EaseOut);
}

float Easing::EaseInOut(double step, EasingType type) {
    return Curve(step, type, &Sine::EaseInOut, &Power::EaseInOut);
}

float Easing::EaseInOut(double step, EasingType easeInType, EasingType easeOutType) {
    return EaseInOut(step, step < 0.5 ? easeInType : easeOutType);
}

float Easing::EaseWithReturn(double step, EasingType ease) {
    step = std::clamp(step, 0.0, 1.0);
    // Past the middle the step runs back, so 0.75 eases like 0.25.
    return EaseOut(step <= 0.5 ? 2 * step : 2 - 2 * step, ease);
}

float Easing::Ease(double step, float acceleration, EasingType type) {
    if (acceleration == 0) return float(step);
    const double eased = acceleration > 0 ? EaseIn(step, type) : EaseOut(step, type);
    // The acceleration weighs the curve against the straight line: 0.5 with Quadratic and weight
    // 0.5 gives 0.5 + (0.25 - 0.5) * 0.5 = 0.375.
    return float(step + (eased - step) * std::abs(acceleration));
}

} // namespace orvanta
