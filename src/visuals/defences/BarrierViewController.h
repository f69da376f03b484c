/*
 * Declares a view that turns the rules' reports into one looping state of the charge tower: off,
 * ready or reloading. A cast interrupts that state with a pulse clip, after which the state is
 * worked out again from the remembered charge and reload token. The camera's return to normal
 * replays the state at once.
 */
#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "visuals/camera/CameraMode.h"
#include "visuals/controllers/BuildingViewController.h"
#include "visuals/controllers/ViewInterfaces.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"

namespace orvanta {

class AnimatorViewController_OV_Wex;
class MapObject;
class RefCounted;

// It shows whether the barrier is loaded, and each of its casts.
class BarrierViewController : public BuildingViewController, public ICameraModeChangedListener {
public:
    static constexpr int32_t DISABLE_STATE_ANIMATION = 0, ENABLE_STATE_ANIMATION = 1, RELOAD_STATE_ANIMATION = 2,
                             PULSE_ANIMATION = 3;
    static constexpr std::string_view SOUND_RELOADED = "perk_antenna_reloaded";

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void OnGUISetupImpl(MapObject* logicMapObject) override;
    void OnReleaseImpl() override;
    void OnGameCameraSwitchCamera(CameraMode mode) override;

    Handle<AnimatorViewController_OV_Wex> ChargeTowerAnimatorVC;
    VfxInstantiatePropertiesHolderWithTr AntennaVfx, CorePulseVfx, ActivationRadiusVfx;

    void OnChangeStateForCharge(bool charged, bool instant);
    void OnStartPerkDeploy(bool in_isLastDeploy, CancellationToken in_reloadToken); // The token ends with the reload.

private:
    void ApplyChangeStateForCharge(int32_t animation, bool instant);

    // Kept apart from the shown state, because during a pulse the view must remember what to show
    // afterwards.
    bool _isChargedFromLogic = false;
    // Empty when no reload is known. While it is set and not cancelled, a charged barrier shows
    // the reload.
    std::optional<CancellationToken> _reloadTokenFromLogic;
    int32_t _currentVisualState = DISABLE_STATE_ANIMATION, _lastAnimationIndex = -1; // The second skips pulses.
    // Holds the wait for the end of the pulse; a newer state or cast ends it.
    RunSlot _afterPulse;

    BOOST_DESCRIBE_CLASS(BarrierViewController, (BuildingViewController),
                         (ChargeTowerAnimatorVC, AntennaVfx, CorePulseVfx, ActivationRadiusVfx), (), ())
};

} // namespace orvanta
