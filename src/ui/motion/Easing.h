#pragma once

namespace orvanta {

enum class EasingType : int32_t { Step = 0, Linear, Sine, Quadratic, Cubic, Quartic, Quintic };
BOOST_DESCRIBE_ENUM(EasingType, Step, Linear, Sine, Quadratic, Cubic, Quartic, Quintic)

// Gives curves from 0 to 1. Steps outside count as the nearer end.
class Easing {
public:
    static float EaseIn(double step, EasingType type);
    static float EaseOut(double step, EasingType type);
    static float EaseInOut(double step, EasingType type);
    static float EaseInOut(double step, EasingType easeInType, EasingType easeOutType);
    // The curve goes out and back.
    static float EaseWithReturn(double step, EasingType ease);
    // Above 0 the curve starts slowly, below 0 fast.
    static float Ease(double step, float acceleration, EasingType type);

    struct Sine {
        static float EaseIn(double step);
        static float EaseOut(double step);
        static float EaseInOut(double step);
    };
    struct Power {
        static float EaseIn(double step, int32_t power);
        static float EaseOut(double step, int32_t power);
        static float EaseInOut(double step, int32_t power);
    };
};

} // namespace orvanta
