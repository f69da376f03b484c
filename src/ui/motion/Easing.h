#pragma once

namespace orvanta {

enum class EasingType : int32_t { Step = 0, Linear, Sine, Quadratic, Cubic, Quartic, Quintic };
BOOST_DESCRIBE_ENUM(EasingType, Step, Linear, Sine, Quadratic, Cubic, Quartic, Quintic)

class Easing { // curves from 0 to 1; steps outside count as the nearer end
public:
    static float EaseIn(double step, EasingType type);
    static float EaseOut(double step, EasingType type);
    static float EaseInOut(double step, EasingType type);
    static float EaseInOut(double step, EasingType easeInType, EasingType easeOutType);
    static float EaseWithReturn(double step, EasingType ease);           // out and back
    static float Ease(double step, float acceleration, EasingType type); // above 0 it starts slowly, below 0 fast

    struct Sine { // the bare curves, for any step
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
