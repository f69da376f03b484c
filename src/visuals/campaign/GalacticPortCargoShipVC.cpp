/*
 * Runs a cargo ship that keeps landing at a port and flying out again. A timer loop starts the two
 * phases, each of which sets one animation on the flight path and one on the ship. Events in the
 * clips then call the _FromAnimator methods, which change the ship's animation, make smoke or hide
 * the ship. Every frame the engine flames and trails are set from numbers read off the path's
 * animator. A click on the ship opens the port in campaign mode.
 */
#include "visuals/campaign/GalacticPortCargoShipVC.h"

#include "app/root/AppViews.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/draw/Lines.h"
#include "engine/motion/Animator.h"
#include "render/pools/MasterAudioHelper.h"
#include "views/base/BuilderMapView.h"
#include "visuals/camera/ISelectableSceneObject.h"
#include "visuals/controllers/AnimatorViewController_OV_Wex.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/controllers/Switch.h"
#include "visuals/controllers/ViewSteps.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/perks/JetFlameAnimation.h"

namespace orvanta {

void GalacticPortCargoShipVC::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    // Read before the base class runs, so nothing done there can sway the choice. An object that
    // is live already keeps the loop it has, as a second one would play the phases out of step.
    const bool hasTimetable = IsLive();
    EffectsControllerBase::AfterInstantiateImpl(parentLogicObject);
    if (!hasTimetable) ChangeTargetStateRoutineAsync(LifetimeToken()).Forget();
}

Task<> GalacticPortCargoShipVC::ChangeTargetStateRoutineAsync(CancellationToken token) {
    // The landing stands in the loop's last clause, so the first pass waits without playing it.
    // The waits are 15.33 + 12 = 27.33 seconds before the flyout and 9 + 25 = 34 before the next
    // landing, a round of about 61.33 seconds. The loop has no exit of its own and depends on the
    // token given to both waits.
    for (;; PlayLandingAnimation()) {
        co_await WaitSeconds(LANDING_TIMELENGHT + STAY_TIMELENGHT, token);
        PlayFlyoutAnimation();
        co_await WaitSeconds(FLYOUT_TIMELENGHT + BEFORE_LANDING_TIMELENGHT, token);
    }
}

void GalacticPortCargoShipVC::PlayLandingAnimation() {
    zoLog::Debug(this, "CARGO: PlayLandingAnimation");
    // The ship starts in its flying animation; LandingStart_FromAnimator changes it to the landing
    // one once the path's clip gets that far. The states are set instantly, while the flyout
    // leaves that flag off.
    Show(FLY_PATH_LANDING_ANIMATION_INDEX, SHIP_FLY_ANIMATION_INDEX, /*instantly=*/true);
}

void GalacticPortCargoShipVC::PlayFlyoutAnimation() {
    zoLog::Debug(this, "CARGO: PlayFlyoutAnimation");
    Show(FLY_PATH_FLYOUT_ANIMATION_INDEX, SHIP_FLYOUT_ANIMATION_INDEX, /*instantly=*/false);
}

void GalacticPortCargoShipVC::Show(int32_t way, int32_t ship, bool instantly) {
    // The end of a flyout hides this node, so it has to be turned on again before the next
    // animations play.
    Switch(ShipVisibilityNode, true);
    PlayState(FlyPathAC, way, instantly);
    PlayState(ShipAC, ship, instantly);
}

void GalacticPortCargoShipVC::LandingStart_FromAnimator() {
    PlayState(ShipAC, SHIP_LANDING_ANIMATION_INDEX);
}

void GalacticPortCargoShipVC::FlyoutComplite_FromAnimator() {
    Switch(ShipVisibilityNode, false);
}

void GalacticPortCargoShipVC::MakeLandingSmoke_FromAnimator() {
    MakeVfx(LandingSmokeFX, {});
}

void GalacticPortCargoShipVC::OnFrame() {
    static const int32_t SHIP_ENGINE_POWER_PROP_ID = Animator::Id("EnginePower"),
                         SHIP_ENGINE_TRAIL_PROP_ID = Animator::Id("EngineTrailTime");
    // Without a path controller there are no numbers to follow, so flames and trails keep the
    // state they have.
    if (!FlyPathAC) return;
    const float power = FlyPathAC->ChangeStateAnimator->Float(SHIP_ENGINE_POWER_PROP_ID),
                trailTime = FlyPathAC->ChangeStateAnimator->Float(SHIP_ENGINE_TRAIL_PROP_ID);
    for (const auto& jet : {JetFlameAnimation, JetCircleAnimation}) {
        if (!jet) continue;
        jet->ScaleMulForAnimation = Uniform(power);
        // At zero power the flame is switched off altogether, not just scaled down to nothing. The
        // trails below follow the same rule with their time.
        jet->GetSceneObject().SetActive(power > 0);
    }
    for (const auto& trail : {EngineTrailL, EngineTrailR}) {
        if (!trail) continue;
        trail->SetTime(trailTime);
        trail->GetSceneObject().SetActive(trailTime > 0);
    }
}

bool GalacticPortCargoShipVC::OnHit() {
    BuilderMapView* base = StaticDependenciesHolder::AppViews->CityMapView();
    // Without a city map view the hit does nothing, not even the sound, and false reports that.
    if (!base) return false;
    MasterAudioHelper::Play2DSound(SELECT_SOUND_NAME);
    base->EnterCampaignModeAndShowGalacticPort();
    return true;
}

static const AllRegistered<GalacticPortCargoShipVC> registered;

} // namespace orvanta
