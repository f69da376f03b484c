/*
 * Pi as float constants, and a linear blend: 2 to 4 at 1.5 gives 5.
 */
#pragma once

namespace orvanta {

class MathHelper {
public:
    static constexpr float Pi = 3.1415927f, HalfPi = 1.5707964f;
    static float Lerp(double from, double to, double step) { return float((to - from) * step + from); } // also beyond
};

} // namespace orvanta
