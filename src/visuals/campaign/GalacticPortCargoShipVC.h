/*
 * Declares the cargo ship's timetable, its animation numbers and the scene parts it drives. Phases
 * are chosen by PlayLandingAnimation, PlayFlyoutAnimation and SetStayStateVisuals, which all go
 * through Show. The methods ending in _FromAnimator are entry points for events in the clips and
 * fill in what happens within a phase.
 */
#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/scene/SceneObject.h"
#include "visuals/camera/ISelectableSceneObject.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

class AnimatorViewController_OV_Wex;
class RefCounted;
class JetFlameAnimation;
class TrailRenderer;

// The ship calls at the port by a fixed timetable. Its flames and trails follow numbers in the clips of its way.
class GalacticPortCargoShipVC : public EffectsControllerBase, public ISelectableGameObject {
public:
    // Seconds. The timer loop waits for landing plus stay, then for flyout plus the pause before
    // landing, so changing one value shifts everything after it.
    static constexpr float BEFORE_LANDING_TIMELENGHT = 25, LANDING_TIMELENGHT = 15.333333f, STAY_TIMELENGHT = 12,
                           FLYOUT_TIMELENGHT = 9;
    // The path and the ship have separate numberings: 1 means staying for the path but landing for
    // the ship. Show takes the path's number first, and both are plain integers, so the compiler
    // will not notice a swap.
    static constexpr int32_t FLY_PATH_LANDING_ANIMATION_INDEX = 0, FLY_PATH_STAY_ANIMATION_INDEX = 1,
                             FLY_PATH_FLYOUT_ANIMATION_INDEX = 2;
    static constexpr int32_t SHIP_FLY_ANIMATION_INDEX = 0, SHIP_LANDING_ANIMATION_INDEX = 1,
                             SHIP_IDLE_ANIMATION_INDEX = 2, SHIP_FLYOUT_ANIMATION_INDEX = 3;
    static constexpr std::string_view SELECT_SOUND_NAME = "galacticPortCargoShip_select";

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void OnFrame() override;
    bool OnHit() override;

    Handle<SceneObject> ShipVisibilityNode, Plate;
    Handle<AnimatorViewController_OV_Wex> FlyPathAC, ShipAC;
    VfxInstantiateProperties LandingSmokeFX;
    // The type needs its namespace because the member JetFlameAnimation has the same name and
    // would hide it inside the class.
    Handle<orvanta::JetFlameAnimation> JetFlameAnimation, JetCircleAnimation;
    Handle<TrailRenderer> EngineTrailL, EngineTrailR;

    void PlayLandingAnimation();
    void PlayFlyoutAnimation();
    void SetStayStateVisuals() { Show(FLY_PATH_STAY_ANIMATION_INDEX, SHIP_IDLE_ANIMATION_INDEX, /*instantly=*/true); }
    void LandingStart_FromAnimator();
    // Does nothing, but it is listed in the description below with the other clip events, so it
    // can still be found by name.
    void LandingComplite_FromAnimator() {}
    void FlyoutComplite_FromAnimator();
    void MakeLandingSmoke_FromAnimator();

private:
    void Show(int32_t way, int32_t ship, bool instantly);
    Task<> ChangeTargetStateRoutineAsync(CancellationToken token);

    BOOST_DESCRIBE_CLASS(GalacticPortCargoShipVC, (EffectsControllerBase),
                         (ShipVisibilityNode, Plate, FlyPathAC, ShipAC, LandingSmokeFX, JetFlameAnimation,
                          JetCircleAnimation, EngineTrailL, EngineTrailR, LandingStart_FromAnimator,
                          LandingComplite_FromAnimator, FlyoutComplite_FromAnimator, MakeLandingSmoke_FromAnimator),
                         (), ())
};

} // namespace orvanta
