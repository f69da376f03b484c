#pragma once

#include "engine/base/Describe.h"

namespace orvanta {

// A number that travels from a start to a finish at one speed. Each update answers whether it is there.
class AnimationControllerValue {
public:
    AnimationControllerValue() { Init(); }
    AnimationControllerValue(float timeSec, float startValue, float finishValue, float errorThreshold = 0.1f);

    float StartValue = 0, FinishValue = 1, TimeSec = 1;
    // So many seconds before its end the value jumps there.
    float ErrorThreshold = 0.1f;

    // The second is the share of the way.
    float CurrentValue = 0, CurrentNormalValue = 0;
    float CurrentValueLerpFromSin = 0, CurrentValueLerpFromNormalValue = 0;
    float CurrentAngleValue = 0, CurrentRadians = 0, CurrentSin = 0;
    float CurrentDistance = 0, AllDistance = 0, Speed = 0;
    bool Complete = false;

    void Init(float position = 0);
    void Reset(float position = 0);
    // The value goes back from where it is.
    void Reverse();
    void CheckOutRange();
    // The angle changes by one turn at most.
    static float ClampAngle(float degrees);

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

    // It is the share of the way that counts as all of it.
    float m_CoefficientDifference = 0;

    BOOST_DESCRIBE_CLASS(AnimationControllerValue, (), (StartValue, FinishValue, TimeSec, ErrorThreshold), (), ())
};

// Runs from 0 to 1 or back, read along a quarter of a sine.
class AC_NormalizedValue {
public:
    AC_NormalizedValue(float timePlay, bool playForward) { SetValue(timePlay, playForward); }

    float Speed = 0, Value = 0, ValueSin = 0;

    void SetValue(float timePlay, bool playForward);
    float UpdateValue_sin_180(bool playForward);
};

} // namespace orvanta
