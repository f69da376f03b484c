/*
 * Advances the animation clock and turns it into a value. Update adds the time step, folds time
 * beyond the length back into a cycle, computes the value through the derived class and then
 * raises the completion event. The other update calls and a changed SetCurrentTime all lead there.
 */
#include "visuals/animation/AnimationControllerValueBase.h"

#include "engine/base/tasks/Time.h"

namespace orvanta {

AnimationControllerValueBase::~AnimationControllerValueBase() = default;

void AnimationControllerValueBase::SetCurrentTime(float seconds) {
    if (std::exchange(m_currentTime, seconds) != seconds) Update(0);
}

// Before the first Update there is no value yet, so it is computed from the current time and kept.
float AnimationControllerValueBase::CurrentValue() {
    if (!m_currentValue) CalculateValue(Share());
    return *m_currentValue;
}

void AnimationControllerValueBase::Update(float dt) {
    m_currentTime += dt;
    float share = Share();
    int32_t cycles = 0;
    // Nothing is left to animate.
    if (m_animationTimeLenght <= 0) {
        // With no length there is nothing to divide by, so only ONCE reports an end, and only when
        // time really passes.
        cycles = m_loopMode == LOOP_MODE::ONCE && dt > 0;
    } else if (share > 1) {
        cycles = m_loopMode == LOOP_MODE::ONCE ? 1 : Maths::ToInt(share);
        share = m_loopMode == LOOP_MODE::ONCE ? 1 : share - float(cycles);
        // With length 2 and time 2.5 the share is 1.25: one cycle ends, 0.25 remains, and the
        // flipped direction reads the curve at 0.75. An even number of cycles leaves the direction
        // as it was.
        if (m_loopMode == LOOP_MODE::PINPONG && cycles % 2 == 1) IsReverseAnimation = !IsReverseAnimation;
        m_currentTime = share * m_animationTimeLenght;
    }
    CalculateValue(IsReverseAnimation ? 1 - share : share);
    // Raised after the value is set, so listeners read the new one.
    for (int32_t i = 0; i < cycles; ++i) AnimationCompliteEvent();
}

void AnimationControllerValueBase::Update() {
    Update(Time::SmoothDelta());
}

void AnimationControllerValueBase::UpdateWithMaxDeltaTime(float maximum) {
    Update(std::min(Time::SmoothDelta(), maximum));
}

float AnimationControllerValueBase::ClampAngle(float degrees) {
    return degrees > 360 ? std::fmod(degrees, 360.0f) : degrees < 0 ? 360 + std::fmod(degrees, 360.0f) : degrees;
}

} // namespace orvanta
