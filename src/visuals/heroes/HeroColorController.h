#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Maths.h"
#include "engine/base/tasks/Task.h"
#include "engine/draw/Renderer.h"

namespace orvanta {

// Is the glow of a hero, with another colour during its ability, and fading at its death.
class HeroColorController {
public:
    // Counts seconds.
    static constexpr float FADEOUT_TIMELENGHT = 2;

    Color HiglightWrathColor, HiglightNormalColor;
    // Without one nothing happens.
    Handle<Renderer> HiglightRenderer;

    void SetColorMode(bool isWrath);
    Task<> StartFadeoutAnimationTask(CancellationToken token);
    void StopFadeoutAnimationTask() { _fadeout.Cancel(); }
    void Dispose() { StopFadeoutAnimationTask(); }

private:
    RunSlot _fadeout;

    BOOST_DESCRIBE_CLASS(HeroColorController, (), (HiglightWrathColor, HiglightNormalColor, HiglightRenderer), (), ())
};

} // namespace orvanta
