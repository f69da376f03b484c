#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Maths.h"
#include "engine/base/tasks/Task.h"
#include "engine/draw/Renderer.h"

namespace orvanta {

class HeroColorController { // the glow of a hero: another colour during its ability, and fading at its death
public:
    static constexpr float FADEOUT_TIMELENGHT = 2; // seconds

    Color HiglightWrathColor, HiglightNormalColor;
    Handle<Renderer> HiglightRenderer; // none: nothing happens

    void SetColorMode(bool isWrath);
    Task<> StartFadeoutAnimationTask(CancellationToken token);
    void StopFadeoutAnimationTask() { _fadeout.Cancel(); }
    void Dispose() { StopFadeoutAnimationTask(); }

private:
    RunSlot _fadeout;

    BOOST_DESCRIBE_CLASS(HeroColorController, (), (HiglightWrathColor, HiglightNormalColor, HiglightRenderer), (), ())
};

} // namespace orvanta
