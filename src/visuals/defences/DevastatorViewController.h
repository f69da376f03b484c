/*
 * Declares a building view that is driven from three sides: the life and attack hooks it
 * overrides, changes of the camera's mode, and two public notices about activation and charge.
 * Both notices carry an instant flag beside the new state. A charge flag and two ray handles are
 * the private state that lasts from one call to the next.
 */
#pragma once

#include "engine/scene/SceneObject.h"
#include "visuals/camera/CameraMode.h"
#include "visuals/controllers/BuildingViewController.h"
#include "visuals/controllers/ViewInterfaces.h"

namespace orvanta {

class AnimatorViewController_OV_Wex;
class MapObject;
class RefCounted;

// It shows whether the devastator is awake and loaded, and in a battle its two rays.
class DevastatorViewController : public BuildingViewController, public ICameraModeChangedListener {
public:
    // Both pairs use the values 0 and 1, so a constant of the wrong pair compiles and acts alike
    // until one pair is renumbered.
    static constexpr int32_t TO_UNCHARGE_STATE = 0, TO_CHARGE_STATE = 1, TO_DISABLE_STATE = 0, TO_ENABLE_STATE = 1;
    static constexpr auto RAY_PREFAB_NAME = "devastator_shot_from_tower",
                          MARKER_RAY_PREFAB_NAME = "devastator_white_ray";

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void OnGUISetupImpl(MapObject* logicMapObject) override;
    void OnReleaseImpl() override;
    void OnInstantiateDamageEffectImpl() override;
    void StartAttackContinuousffectsImpl() override;
    void StopAttackContinuousffectsImpl() override;
    void OnGameCameraSwitchCamera(CameraMode mode) override;

    Handle<AnimatorViewController_OV_Wex> ChargeTowerAnimatorVC, TowerAnimatorVC;

    void OnChangeActivationState(bool active, bool instant);
    void OnChangeStateForCharge(bool charged, bool instant);

private:
    bool _isCharged = false;
    Handle<SceneObject> _shotRay, _markerRay;

    BOOST_DESCRIBE_CLASS(DevastatorViewController, (BuildingViewController), (ChargeTowerAnimatorVC, TowerAnimatorVC),
                         (), ())
};

} // namespace orvanta
