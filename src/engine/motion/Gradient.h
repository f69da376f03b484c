#pragma once
// Colours over time, with keys of their own for the alpha. Colours may exceed 1.
#include "engine/base/Maths.h"

namespace orvanta {

class Value;

struct ColorKey {
    Color Value;
    float Time = 0;
};
struct AlphaKey {
    float Value = 1;
    float Time = 0;
};

class Gradient {
public:
    Color Evaluate(float time) const; // white and opaque without keys
    const std::vector<ColorKey>& ColorKeys() const { return _colors; }
    const std::vector<AlphaKey>& AlphaKeys() const { return _alphas; }
    void SetKeys(std::vector<ColorKey> colors, std::vector<AlphaKey> alphas);

private:
    std::vector<ColorKey> _colors;
    std::vector<AlphaKey> _alphas;
};

// In data: { "Colors": [[time, r, g, b]], "Alphas": [[time, alpha]] }
void FromValue(const Value& from, Gradient& gradient);
Value ToValue(const Gradient& gradient);

} // namespace orvanta
