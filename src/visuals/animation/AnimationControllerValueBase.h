/*
 * Provides a clock with three ways of ending or repeating, and curves that plug into it. The base
 * class owns the time, the direction and the last value, and asks CalculateValueImpl for the
 * number at a given share. Each derived class adds only its curve and that curve's parameters.
 * Owners have to call an update function themselves, as nothing here runs on its own.
 */
#pragma once

#include "engine/base/Maths.h"
#include "ui/motion/Easing.h"

namespace orvanta {

// Turns time into a number along a curve, for views that step it themselves.
class AnimationControllerValueBase {
public:
    // ONCE holds at the end, LOOP starts over from the beginning, and PINPONG turns around after
    // each cycle.
    enum class LOOP_MODE : int32_t { ONCE = 0, LOOP = 1, PINPONG = 2 };

    AnimationControllerValueBase(float length, LOOP_MODE loopMode)
        : m_animationTimeLenght(length)
        , m_loopMode(loopMode) {}
    virtual ~AnimationControllerValueBase();

    Event<> AnimationCompliteEvent; // at the end of each cycle
    // Mirrors the share before the curve is read, so 0.25 is read as 0.75. PINPONG flips it too,
    // so a value set from outside is only its starting direction.
    bool IsReverseAnimation = false;

    float CurrentTime() const { return m_currentTime; }
    void SetCurrentTime(float seconds);
    float CurrentValue();
    // Stores the result for CurrentValue without touching the time; the next Update overwrites it.
    void CalculateValue(float t) { m_currentValue = CalculateValueImpl(t); }
    void Update(float dt);
    void Update();
    void UpdateWithMaxDeltaTime(float maximum);
    static float ClampAngle(float degrees);

protected:
    virtual float CalculateValueImpl(float t) const { return 0; }

private:
    // Not clamped: above 1 it tells Update that a cycle has ended. Without a length it is 1, the
    // finished state.
    float Share() const { return m_animationTimeLenght > 0 ? m_currentTime / m_animationTimeLenght : 1; }

    float m_animationTimeLenght, m_currentTime = 0;
    LOOP_MODE m_loopMode;
    // Empty until first needed. The base constructor could not fill it, because a virtual call
    // there would not reach the derived curve.
    std::optional<float> m_currentValue;
};

class AnimationControllerLinear : public AnimationControllerValueBase {
public:
    AnimationControllerLinear(float length, LOOP_MODE loopMode, float start, float finish)
        : AnimationControllerValueBase(length, loopMode)
        , m_startValue(start)
        , m_finishValue(finish) {}

private:
    float CalculateValueImpl(float t) const override { return Maths::Lerp(m_startValue, m_finishValue, t); }

    float m_startValue, m_finishValue;
};

// The share is scaled to an angle: with 180 degrees the value rises from 0 to 1 at half time and
// falls back to 0.
class AnimationControllerSin : public AnimationControllerValueBase {
public:
    AnimationControllerSin(float length, LOOP_MODE loopMode, float degrees)
        : AnimationControllerValueBase(length, loopMode)
        , m_angle(degrees) {}

private:
    float CalculateValueImpl(float t) const override { return std::sin(t * Maths::ToRadians * m_angle); }

    float m_angle;
};

// The easing type picks the curve, and the share is passed on as it is, already mirrored when
// running in reverse.
class AnimationControllerEasingIn : public AnimationControllerValueBase {
public:
    AnimationControllerEasingIn(float length, LOOP_MODE loopMode, EasingType type)
        : AnimationControllerValueBase(length, loopMode)
        , m_type(type) {}

private:
    float CalculateValueImpl(float t) const override { return Easing::EaseIn(t, m_type); }

    EasingType m_type;
};

// Differs from AnimationControllerEasingIn only in calling the easing's other end.
class AnimationControllerEasingOut : public AnimationControllerValueBase {
public:
    AnimationControllerEasingOut(float length, LOOP_MODE loopMode, EasingType type)
        : AnimationControllerValueBase(length, loopMode)
        , m_type(type) {}

private:
    float CalculateValueImpl(float t) const override { return Easing::EaseOut(t, m_type); }

    EasingType m_type;
};

} // namespace orvanta
