#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

// The arrows over one building. A fade that is turned around goes on from the same visibility.
struct UpgradeArrow {
    enum class FADE_STATE_ENUM : int32_t { SHOW = 0, FADE_IN = 1, FADE_OUT = 2 };
    // Counts the seconds of a fade.
    static constexpr float PARTICLE_LIFE_TIME = 1.5f;

    FADE_STATE_ENUM State = FADE_STATE_ENUM::SHOW;
    float LifeTime = 0;
    float Rotation = 0;
    Vector3 Position;
    // It is set when the building can be upgraded.
    bool ShowPrimaryArrow = false;
    // It is set when one of its modules can be upgraded.
    bool ShowSecondaryArrow = false;

    void RegisterUpgradeArrow(const Vector3& in_upgradeBubblePosition);
    void FadeIn() { Fade(FADE_STATE_ENUM::FADE_IN, FADE_STATE_ENUM::FADE_OUT); }
    void FadeOut() { Fade(FADE_STATE_ENUM::FADE_OUT, FADE_STATE_ENUM::FADE_IN); }
    void Advance(float seconds);

private:
    void Fade(FADE_STATE_ENUM state, FADE_STATE_ENUM opposite);
};

} // namespace orvanta
