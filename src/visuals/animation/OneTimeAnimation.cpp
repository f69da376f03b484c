/*
 * Plays an effect on enabling until Played is set; from then on enabling jumps straight to the
 * finished look. The controller passes the same calls on to a list of such components, which
 * FillList collects from the objects below, inactive ones included.
 */
#include "visuals/animation/OneTimeAnimation.h"

#include "core/scene/ParticleHelper.h"
#include "engine/draw/particles/Particles.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/controllers/Switch.h"

namespace orvanta {

static const Registered<OneTimeAnimation> registeredOneTimeAnimation;
static const Registered<OneTimeAnimationsController> registeredOneTimeAnimationsController;

OneTimeAnimation::~OneTimeAnimation() = default;
OneTimeAnimationsController::~OneTimeAnimationsController() = default;

void OneTimeAnimation::OnEnable() {
    if (Played) return SetFinishedStateImmediately();
    for (const Handle<ParticleSystem>& system : ParticleSystems) ParticleHelper::EnableEmission(system.Get(), true);
    if (UseOneTimeGO) Switch(OneTimeGO, true);
    if (Animator) Animator->Evaluate(0);
    // Without SetPlayedAutomatically it stays false, so the effect plays at each enabling until
    // SetPlayed is called.
    Played = SetPlayedAutomatically;
}

void OneTimeAnimation::SetFinishedStateImmediately() {
    if (Animator) {
        // The trigger comes first, then the finished state; with neither, the current state is
        // played from its end.
        if (Animator->HasParameter(FINISHED_TRIGGER_NAME))
            Animator->SetTrigger(FINISHED_TRIGGER_NAME);
        else if (Animator->HasState(FINISHED_ANIMATION_NAME))
            Animator->Play(FINISHED_ANIMATION_NAME);
        else
            Animator->Play(Animator->State().Id, /*normalizedTime=*/1);
        Animator->Evaluate(0);
    }
    for (const Handle<ParticleSystem>& system : ParticleSystems) {
        ParticleHelper::EnableEmission(system.Get(), false);
        // Switching emission off leaves the living particles, so they are cleared too.
        if (system) system->Clear();
    }
    if (UseOneTimeGO) Switch(OneTimeGO, true);
}

void OneTimeAnimationsController::FillList() {
    const std::vector<OneTimeAnimation*> found =
        GetSceneObject().GetComponentsBelow<OneTimeAnimation>(Search::WithInactive);
    OneTimeAnimations.assign(found.begin(), found.end());
}

void OneTimeAnimationsController::ForAll(void (OneTimeAnimation::*action)()) {
    // Empty entries in the list are skipped.
    for (const Handle<OneTimeAnimation>& animation : OneTimeAnimations)
        if (animation) (animation.Get()->*action)();
}

} // namespace orvanta
