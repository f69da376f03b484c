/*
 * Counts down the fade of one arrow and turns it by one unit of rotation per second.
 */
#include "views/base/UpgradeArrow.h"

#include "engine/base/Random.h"

namespace orvanta {

void UpgradeArrow::RegisterUpgradeArrow(const Vector3& in_upgradeBubblePosition) {
    LifeTime = PARTICLE_LIFE_TIME;
    Position = in_upgradeBubblePosition;
    Rotation = Random::Range(0.0f, Maths::Pi);
}

void UpgradeArrow::Fade(FADE_STATE_ENUM state, FADE_STATE_ENUM opposite) {
    // Turned around with 1.0 seconds left, a fade goes on with 1.5 - 1.0 = 0.5 left in the other
    // direction.
    if (LifeTime <= 0)
        LifeTime = PARTICLE_LIFE_TIME;
    else if (State == opposite)
        LifeTime = PARTICLE_LIFE_TIME - LifeTime;
    State = state;
}

void UpgradeArrow::Advance(float seconds) {
    Rotation += seconds;
    if (LifeTime > 0)
        LifeTime -= seconds;
    else if (State == FADE_STATE_ENUM::FADE_IN)
        State = FADE_STATE_ENUM::SHOW;
}

} // namespace orvanta
