#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

struct Parabola { // y = a x² + b x + c
    Vector2 Start, Apex, End;
    float a = 0, b = 0, c = 0;
    float Evaluate(float x) const { return a * x * x + b * x + c; }
};

class AnimationCurvePathHelper { // It finds the arcs along which icons fly over a canvas.
public:
    struct Arc {
        float MaxXpercent = 0.5f; // The apex lies at this share of the way.
        float MaxYpercent = 0;    // It rises over the higher end by this share of the flight's extent,
        float MaxYAddition = 0;   // but by no more than this.
        bool FixedYAdditionByMaxYAddition = false;
        bool StartPointIsX1 = false; // MaxXpercent counts from the start, not from the left end.
    };
    static Parabola CulcParabolaCoefs(Vector2 start, Vector2 end, const Arc& arc);
    static float GetCurveDifferential(const Parabola& path, float etalonDX, float movementSpeed); // at its start
    static float GetCurveLength(const Parabola& path, int32_t intervalsCount);
};

} // namespace orvanta
