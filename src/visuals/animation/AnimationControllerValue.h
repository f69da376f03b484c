#pragma once

#include "engine/base/Describe.h"

namespace orvanta {

// A number that travels from a start to a finish at one speed. Each update answers whether it is there.
class AnimationControllerValue {
public:
    AnimationControllerValue() { Init(); }
    AnimationControllerValue(float timeSec, float startValue, float finishValue, float errorThreshold = 0.1f);

    float StartValue = 0, FinishValue = 1, TimeSec = 1;
    float ErrorThreshold = 0.1f; // seconds before its end it jumps there

    float CurrentValue = 0, CurrentNormalValue = 0; // the second is the share of the way
    float CurrentValueLerpFromSin = 0, CurrentValueLerpFromNormalValue = 0;
    float CurrentAngleValue = 0, CurrentRadians = 0, CurrentSin = 0;
    float CurrentDistance = 0, AllDistance = 0, Speed = 0;
    bool Complete = false;

    void Init(float position = 0);
    void Reset(float position = 0);
    void Reverse(); // back from where it is
    void CheckOutRange();
    static float ClampAngle(float degrees); // by one turn at most

    bool UpdateFunctionLinear();
    bool UpdateFunctionLinear(float maxDt);
    bool UpdateFunctionLinearUnscaledDeltaTime();
    bool UpdateFunction_Sin_90();
    bool UpdateFunction_Back_Sin_90();
    bool UpdateFunction_Sin_180();

private:
    void BeginRun();
    bool Step(float dt);
    float SineOf(float degrees);

    float m_CoefficientDifference = 0; // the share of the way that counts as all of it

    BOOST_DESCRIBE_CLASS(AnimationControllerValue, (), (StartValue, FinishValue, TimeSec, ErrorThreshold), (), ())
};

class AC_NormalizedValue { // from 0 to 1 or back, read along a quarter of a sine
public:
    AC_NormalizedValue(float timePlay, bool playForward) { SetValue(timePlay, playForward); }

    float Speed = 0, Value = 0, ValueSin = 0;

    void SetValue(float timePlay, bool playForward);
    float UpdateValue_sin_180(bool playForward);
};

} // namespace orvanta
