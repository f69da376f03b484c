/*
 * Tints a hero's highlight renderer for the current mode, or fades the tint out over time and then
 * deactivates its object. SetColorMode activates the object again, which undoes a finished fade.
 */
#include "visuals/heroes/HeroColorController.h"

#include "core/scene/ShaderPropertyIDHolder.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/Transform.h"
#include "visuals/controllers/Tint.h"

namespace orvanta {

void HeroColorController::SetColorMode(bool isWrath) {
    if (!HiglightRenderer) return;
    SetOnRenderer(HiglightRenderer, ShaderPropertyIDHolder::TintColor(),
                  isWrath ? HiglightWrathColor : HiglightNormalColor);
    HiglightRenderer->GetSceneObject().SetActive(true);
}

Task<> HeroColorController::StartFadeoutAnimationTask(CancellationToken token) {
    // The renderer is copied because this object may end during the waits.
    const Handle<Renderer> glow = HiglightRenderer;
    if (!glow) co_return;
    const CancellationToken run = _fadeout.Restart({token, glow->DestroyToken()});
    const int32_t tint = ShaderPropertyIDHolder::TintColor();
    const Color start = glow->SharedMaterial()->GetColor(tint);
    // Each frame takes off its part of the two seconds: a frame of 0.1 s lowers value by 0.05. The
    // loop ends before value reaches 0 or less, so Faded gets only positive shares.
    for (float value = 1; (value -= Time::Delta() / FADEOUT_TIMELENGHT) > 0; co_await Frame::Next(run))
        SetOnRenderer(glow, tint, Faded(start, value));
    glow->GetSceneObject().SetActive(false);
}

} // namespace orvanta
