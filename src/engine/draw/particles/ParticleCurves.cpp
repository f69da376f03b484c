/*
 * Picks the value of a curve or gradient from a time and a random share, and converts both kinds
 * to and from data values. FromValue resets its target and then goes by the form of the value it
 * is given. ToValue writes the short form when a single constant or colour says enough, and a full
 * record otherwise. The record structs mirror the members so that ReadFields and WriteFields can
 * go through them.
 */
#include "engine/base/Describe.h"
#include "engine/draw/particles/ParticleData.h"

namespace orvanta {

// The random share blends between the lower and the upper bound, so a caller that passes the same
// share again stays on the same line between them. Constants 2 and 4 with share 0.25 and
// multiplier 2 give 2.5 * 2 = 5.
float MinMaxCurve::Evaluate(float time, float random) const {
    switch (Mode) {
    case CurveMode::Curve:
        return CurveMax.Evaluate(time) * Multiplier;
    case CurveMode::TwoCurves:
        return Maths::Lerp(CurveMin.Evaluate(time), CurveMax.Evaluate(time), random) * Multiplier;
    case CurveMode::TwoConstants:
        return Maths::Lerp(ConstantMin, ConstantMax, random) * Multiplier;
    default:
        return ConstantMax * Multiplier;
    }
}

Color MinMaxGradient::Evaluate(float time, float random) const {
    switch (Mode) {
    case GradientMode::Gradient:
        return GradientMax.Evaluate(time);
    case GradientMode::TwoColors:
        return Lerp(ColorMin, ColorMax, random);
    case GradientMode::TwoGradients:
        return Lerp(GradientMin.Evaluate(time), GradientMax.Evaluate(time), random);
    case GradientMode::RandomColor:
        // The random share is the position in the gradient here, and time plays no part.
        return GradientMax.Evaluate(random);
    default:
        return ColorMax;
    }
}

// In data: a number, a list of two numbers, a curve, or a record of all members.
struct CurveRecord {
    CurveMode Mode = CurveMode::Constant;
    float ConstantMin = 0, ConstantMax = 0, Multiplier = 1;
    AnimationCurve CurveMin, CurveMax;
};
BOOST_DESCRIBE_STRUCT(CurveRecord, (), (Mode, ConstantMin, ConstantMax, Multiplier, CurveMin, CurveMax))

void FromValue(const Value& from, MinMaxCurve& curve) {
    curve = MinMaxCurve();
    if (const Dictionary* record = from.AsDictionary()) {
        CurveRecord read;
        ReadFields(*record, read);
        curve.Mode = read.Mode;
        curve.ConstantMin = read.ConstantMin;
        curve.ConstantMax = read.ConstantMax;
        curve.Multiplier = read.Multiplier;
        curve.CurveMin = read.CurveMin;
        curve.CurveMax = read.CurveMax;
    } else if (const List* range = from.AsList()) {
        // The target is already reset at this point, so a failed read leaves defaults in it and
        // not its former values.
        if (range->Count() != 2) throw ConversionError("A range has two numbers");
        curve.Mode = CurveMode::TwoConstants;
        curve.ConstantMin = (*range)[0].ToFloat();
        curve.ConstantMax = (*range)[1].ToFloat();
    } else {
        curve.ConstantMax = from.ToFloat();
    }
}

Value ToValue(const MinMaxCurve& curve) {
    // A bare number cannot carry a multiplier: 5 with multiplier 2 goes out as a record, or it
    // would come back as plain 5.
    if (curve.Mode == CurveMode::Constant && curve.Multiplier == 1) return curve.ConstantMax;
    return WriteFields(CurveRecord{curve.Mode, curve.ConstantMin, curve.ConstantMax, curve.Multiplier, curve.CurveMin,
                                   curve.CurveMax});
}

struct GradientRecord {
    GradientMode Mode = GradientMode::Color;
    Color ColorMin{1, 1, 1, 1}, ColorMax{1, 1, 1, 1};
    Gradient GradientMin, GradientMax;
};
BOOST_DESCRIBE_STRUCT(GradientRecord, (), (Mode, ColorMin, ColorMax, GradientMin, GradientMax))

// In data: a colour, or a record of all members.
void FromValue(const Value& from, MinMaxGradient& gradient) {
    gradient = MinMaxGradient();
    const Dictionary* record = from.AsDictionary();
    if (!record) return FromValue(from, gradient.ColorMax);
    GradientRecord read;
    ReadFields(*record, read);
    gradient.Mode = read.Mode;
    gradient.ColorMin = read.ColorMin;
    gradient.ColorMax = read.ColorMax;
    gradient.GradientMin = read.GradientMin;
    gradient.GradientMax = read.GradientMax;
}

Value ToValue(const MinMaxGradient& gradient) {
    // Evaluate reads nothing but ColorMax in this mode, so the other members can be left out.
    if (gradient.Mode == GradientMode::Color) return ToValue(gradient.ColorMax);
    return WriteFields(GradientRecord{gradient.Mode, gradient.ColorMin, gradient.ColorMax, gradient.GradientMin,
                                      gradient.GradientMax});
}

} // namespace orvanta
