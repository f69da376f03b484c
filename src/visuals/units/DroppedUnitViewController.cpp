/*
 * Runs the landing of a unit that drops onto the field: a falling clip and a movement down a
 * curve, then a landing clip with a shake, then a wait until the unit stands. The _isDeploy flag
 * is true during that time, and release reads it to learn whether a fall was cut short. The waits
 * share the lifetime token.
 */
#include "visuals/units/DroppedUnitViewController.h"

#include "battle/objects/MapObject.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/motion/Tween.h"
#include "engine/motion/Tweens.h"
#include "views/battle/IDeployEffectUserHelper.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"
#include "visuals/controllers/UnitViewControllerBase.h"
#include "visuals/controllers/ViewSteps.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"

namespace orvanta {

// The rules move the root of a model, so the fall belongs to a part below it.
Transform* DroppedUnitViewController::FallingPart() const {
    const auto* parts = GetComponent<ObjectPropertiesCommon>();
    return parts ? parts->BasicTransform.Get() : nullptr;
}

Task<> DroppedUnitViewController::Drop(int32_t fallingClip, int32_t landingClip, float secondsToStand) {
    const CancellationToken token = LifetimeToken();
    const Handle<Transform> body = FallingPart();
    // When something needed is absent, the coroutine ends before the flag is set, so release has
    // nothing to undo.
    if (GuiNow() || !AnimatorVC || !DeployFallVfxPropHolder || !body) co_return;
    _isDeploy = true;
    PlayState(AnimatorVC, fallingClip, /*instantly=*/true);
    // The result is awaited only after the landing, so the fall does not wait for the effect to be
    // made.
    const auto wrap = DeployFallVfxPropHolder->CreateVfxWithHolderAsync(&GetSceneObject(), body.Get(), token);
    co_await Ramp(DEPLOY_DURATION, token, [&](float share) {
        // The curve gives a share of DEPLOY_HEIGHT: a value of 0.5 puts the body at 0.5 * 15 = 7.5
        // on its local y axis.
        body->SetLocalPosition({0, DeployCurveFall.Evaluate(share) * DEPLOY_HEIGHT, 0});
    });
    MakeVfx(DeployLandingVfxPropHolder, &GetTransform(), &GetSceneObject(), token);
    PlayState(AnimatorVC, landingClip, /*instantly=*/true);
    Tweens::Shake(*body, DEPLOY_SHAKE_DURATION, {DEPLOY_SHAKE_STRENGTH, 0, 0}, 10, 0, /*wholeUnits=*/false,
                  /*fadeOut=*/true);
    PlayStateOf(co_await wrap, 1, /*instantly=*/true);
    co_await WaitSeconds(secondsToStand, token);
    _isDeploy = false;
    ResetLastPlayedAnimationIndex();
    OnAnimationChangeImpl(ParentLogicObj()); // It has missed the changes of that time.
}

void DroppedUnitViewController::OnReleaseImpl() {
    UnitViewControllerBase::OnReleaseImpl();
    if (!std::exchange(_isDeploy, false) || !FallingPart()) return;
    // Tweens go first, since one still running would move the body away from zero again.
    Tween::KillAll(*FallingPart());
    FallingPart()->SetLocalPosition({});
}

static const AllRegistered<DroppedUnitViewController> registered;

} // namespace orvanta
