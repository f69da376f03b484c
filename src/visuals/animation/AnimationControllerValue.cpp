/*
 * Moves a number from a start to a finish over a set time and offers eased readings of the same
 * progress. Init prepares the run, and every update function goes through Step, which moves the
 * value, derives the share of the way from it and decides on completion. The sine variants then
 * bend that share without changing the linear value beneath. A smaller class does the same for a
 * plain share between 0 and 1, with the direction chosen on each call.
 */
#include "visuals/animation/AnimationControllerValue.h"

#include "engine/base/Maths.h"
#include "engine/base/tasks/Time.h"

namespace orvanta {

// The smallest normal positive float, used as a floor so that a time or distance of zero can be
// divided by.
static constexpr float Smallest = std::numeric_limits<float>::min();

AnimationControllerValue::AnimationControllerValue(float timeSec, float startValue, float finishValue,
                                                   float errorThreshold)
    : StartValue(startValue)
    , FinishValue(finishValue)
    , TimeSec(timeSec)
    , ErrorThreshold(errorThreshold) {
    Init();
}

// Run this again after changing TimeSec or ErrorThreshold, since the jump point is worked out only
// here. With 1 second and a threshold of 0.1, the value jumps to the finish beyond a share of 0.9.
void AnimationControllerValue::Init(float position) {
    TimeSec = std::max(TimeSec, Smallest);
    m_CoefficientDifference = 1 - ErrorThreshold / TimeSec;
    Reset(position);
}

// Speed carries the sign of the direction, while AllDistance is always positive.
void AnimationControllerValue::BeginRun() {
    AllDistance = std::max(std::abs(FinishValue - StartValue), Smallest);
    CurrentDistance = 0;
    Speed = (FinishValue - StartValue) / TimeSec;
    Complete = false;
}

void AnimationControllerValue::Reset(float position) {
    BeginRun();
    CurrentNormalValue = Maths::Clamp01(position);
    CurrentValueLerpFromNormalValue = CurrentValue = Maths::Lerp(StartValue, FinishValue, position);
}

// CurrentValue is kept, so the way back starts where the value stands, at full-distance speed. On
// a run from 0 to 10 reversed at 4, the next step counts from a share of 0.6.
void AnimationControllerValue::Reverse() {
    std::swap(StartValue, FinishValue);
    BeginRun();
}

// Only an overshoot in the direction of travel is cut back; at speed 0 nothing is changed.
void AnimationControllerValue::CheckOutRange() {
    if ((Speed < 0 && CurrentValue < FinishValue) || (Speed > 0 && CurrentValue > FinishValue))
        CurrentValue = FinishValue;
}

// 370 becomes 10 and -30 becomes 330, while 360 itself stays.
float AnimationControllerValue::ClampAngle(float degrees) {
    if (degrees > 360) degrees -= 360;
    return degrees < 0 ? degrees + 360 : degrees;
}

bool AnimationControllerValue::Step(float dt) {
    if (Complete) return true;
    if (dt > 0) CurrentValue += Speed * dt;
    // Must come before the distance is measured: on a run from 0 to 1, an overshoot to 1.3 would
    // otherwise count as 0.7 of the way.
    CheckOutRange();
    CurrentDistance = AllDistance - std::abs(FinishValue - CurrentValue);
    // The equality test ends runs with an ErrorThreshold of 0, where the share would have to
    // exceed 1, and runs whose start equals their finish.
    if (std::abs(CurrentDistance) / AllDistance > m_CoefficientDifference || CurrentValue == FinishValue) {
        CurrentDistance = AllDistance;
        CurrentValue = FinishValue;
        Complete = true;
    }
    CurrentNormalValue = Maths::Clamp01(CurrentDistance / AllDistance);
    CurrentValueLerpFromNormalValue = Maths::Lerp(StartValue, FinishValue, CurrentNormalValue);
    return Complete;
}

float AnimationControllerValue::SineOf(float degrees) {
    CurrentAngleValue = degrees;
    CurrentRadians = degrees * Maths::ToRadians;
    return CurrentSin = std::sin(CurrentRadians);
}

bool AnimationControllerValue::UpdateFunctionLinear() {
    return Step(Time::SmoothDelta());
}

// The cap keeps one long frame from carrying the value too far at once.
bool AnimationControllerValue::UpdateFunctionLinear(float maxDt) {
    return Step(std::min(Time::SmoothDelta(), maxDt));
}

bool AnimationControllerValue::UpdateFunctionLinearUnscaledDeltaTime() {
    return Step(Time::UnscaledDelta());
}

// Fast at first, then slowing: half the way reads as sin 45°, about 0.71.
bool AnimationControllerValue::UpdateFunction_Sin_90() {
    UpdateFunctionLinear();
    CurrentValueLerpFromSin = Maths::Lerp(StartValue, FinishValue, SineOf(CurrentNormalValue * 90));
    return Complete;
}

// Slow at first, then speeding up: the ends are swapped and the angle runs from 90 down to 0, so
// half the way reads as about 0.29.
bool AnimationControllerValue::UpdateFunction_Back_Sin_90() {
    UpdateFunctionLinear();
    CurrentValueLerpFromSin = Maths::Lerp(FinishValue, StartValue, SineOf((1 - CurrentNormalValue) * 90));
    return Complete;
}

// Slow at both ends: the sine runs from -1 to 1 and is mapped to 0 to 1, so a quarter of the way
// reads as about 0.15.
bool AnimationControllerValue::UpdateFunction_Sin_180() {
    UpdateFunctionLinear();
    CurrentValueLerpFromSin = Maths::Lerp(StartValue, FinishValue, (SineOf((CurrentNormalValue - 0.5f) * 180) + 1) / 2);
    return Complete;
}

// The direction here only picks the starting end; UpdateValue_sin_180 takes its own on each call
// and may turn around midway.
void AC_NormalizedValue::SetValue(float timePlay, bool playForward) {
    Speed = 1 / std::max(timePlay, Smallest);
    Value = playForward ? 0 : 1;
}

float AC_NormalizedValue::UpdateValue_sin_180(bool playForward) {
    Value = Maths::Clamp01(Value + (playForward ? Speed : -Speed) * Time::SmoothDelta());
    return ValueSin = Maths::Clamp01(std::sin(Value * Maths::Pi / 2));
}

} // namespace orvanta
