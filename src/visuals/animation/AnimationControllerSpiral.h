#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Maths.h"
#include "engine/motion/AnimationCurve.h"

namespace orvanta {

// Points of spirals around the z axis. Each factor that is called "animated" counts only while its switch is on.

class AnimationControllerSpiral { // one point for each call, in ever longer steps
public:
    float CountSegments = 64, Distance = 10, ShapeDistorsion = 1, NumberTurnsConstant = 1, Radius = 1;
    AnimationCurve CurveShape, CurveDistortion;
    float ShapeOffset = 0, ShapeFactor = 1;
    bool Distance_Animation = false, ShapeDistorsion_Animation = false, NumberTurns_Animation = false,
         Radius_Animation = false;
    float Distance_Anim_Value = 0, ShapeDistorsion_Anim_Value = 0, NumberTurns_Anim_Value = 0, Radius_Anim_Value = 0;

    Vector3 CurrentPosition;
    float CurrentSegment = 0;
    bool Complete = false;

    void Init();
    bool UpdateSpiral(); // true: that was the last

private:
    float f = 0, currentPointPos = 0, dtPos = 0; // the first is the angle, in radians

    BOOST_DESCRIBE_CLASS(AnimationControllerSpiral, (),
                         (CountSegments, Distance, ShapeDistorsion, NumberTurnsConstant, Radius, CurveShape,
                          CurveDistortion, ShapeOffset, ShapeFactor, Distance_Animation, ShapeDistorsion_Animation,
                          NumberTurns_Animation, Radius_Animation, Distance_Anim_Value, ShapeDistorsion_Anim_Value,
                          NumberTurns_Anim_Value, Radius_Anim_Value),
                         (), ())
};

class AnimationControllerSpiralUniform { // the point at any share of the way
public:
    float Radius = 1, Distance = 1, Turns = 1;
    AnimationCurve CurveRadius, CurveDistance, CurveTurns; // factors; 1 without keys
    bool Radius_Animation = false, Distance_Animation = false, Turns_Animation = false;
    float Radius_Anim_Value = 0, Distance_Anim_Value = 0, Turns_Anim_Value = 0;

    Vector3 UpdateSpiral(float normalDist) const;

    BOOST_DESCRIBE_CLASS(AnimationControllerSpiralUniform, (),
                         (Radius, Distance, Turns, CurveRadius, CurveDistance, CurveTurns, Radius_Animation,
                          Distance_Animation, Turns_Animation, Radius_Anim_Value, Distance_Anim_Value,
                          Turns_Anim_Value),
                         (), ())
};

} // namespace orvanta
