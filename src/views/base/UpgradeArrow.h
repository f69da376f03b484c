#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

// The arrows over one building. A fade that is turned around goes on from the same visibility.
struct UpgradeArrow {
    enum class FADE_STATE_ENUM : int32_t { SHOW = 0, FADE_IN = 1, FADE_OUT = 2 };
    static constexpr float PARTICLE_LIFE_TIME = 1.5f; // seconds of a fade

    FADE_STATE_ENUM State = FADE_STATE_ENUM::SHOW;
    float LifeTime = 0; // what is left of the fade
    float Rotation = 0;
    Vector3 Position;
    bool ShowPrimaryArrow = false;   // the building can be upgraded
    bool ShowSecondaryArrow = false; // one of its modules can

    void RegisterUpgradeArrow(const Vector3& in_upgradeBubblePosition);
    void FadeIn() { Fade(FADE_STATE_ENUM::FADE_IN, FADE_STATE_ENUM::FADE_OUT); }
    void FadeOut() { Fade(FADE_STATE_ENUM::FADE_OUT, FADE_STATE_ENUM::FADE_IN); }
    void Advance(float seconds);

private:
    void Fade(FADE_STATE_ENUM state, FADE_STATE_ENUM opposite);
};

} // namespace orvanta
