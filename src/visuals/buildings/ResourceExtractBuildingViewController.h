/*
 * Declares the view of an extractor building, which turns the state of a logic object into one of
 * a few animations. The choice of state stays private here, and subclasses add their boost effects
 * through a hook that is told of the result.
 */
#pragma once

#include "visuals/camera/CameraMode.h"
#include "visuals/controllers/BuildingViewController.h"
#include "visuals/controllers/ViewInterfaces.h"

namespace orvanta {

class MapObject;

// An extractor stands, works, or works faster. In a battle it takes a pose and keeps it without its animator.
class ResourceExtractBuildingViewController : public BuildingViewController,
                                              public IBoostableVC,
                                              public IFillableResourceBuildingVC,
                                              public ICameraModeChangedListener {
public:
    enum class ExtractorBuildingAnimationState : int32_t { UNDEFINED = 0, STAY, WORK, BOOST };
    static constexpr int32_t AutoDisableAnimatorOnBattleStartedDelayInMS = 2000;
    // These are the animator's indices, one less than the enum's values: WORK is 2 in the enum and
    // 1 here, so neither may be cast to the other.
    static constexpr int32_t STAY_ANIMATION_INDEX = 0, WORK_ANIMATION_INDEX = 1, BOOST_ANIMATION_INDEX = 2;

    ~ResourceExtractBuildingViewController() override;
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void OnReleaseImpl() override;
    void SubscribeToSignalsImpl() override;
    void UnsubscribeFromSignalsImpl() override;
    void OnAnimationChangeImpl(MapObject* parentLogicObj) override {
        UpdateAnimationStateWithBoostCheck(parentLogicObj);
    }
    void SetBoostState(bool boosted) override;
    void OnGameCameraSwitchCamera(CameraMode mode) override;

    int32_t IdleToBattle_AnimationIndex = 2;

protected:
    // The update calls it after the animator has been told, with true only for BOOST.
    virtual void SetBoostStateImpl(bool boosted) {}

    // A subclass that poses the animator by itself must write this too, or the next update may
    // take the state for unchanged.
    ExtractorBuildingAnimationState _animationState = ExtractorBuildingAnimationState::UNDEFINED;

private:
    void UpdateAnimationStateWithBoostCheck(const MapObject* object);
    void SetAnimationStateToAnimator(ExtractorBuildingAnimationState state, bool instant);
    void SetEnableStateToAnimator(bool enabled);
    void OnBattleStarted();
    Task<> DisableAfterDelay();

    // Follows the object's boost even while the building stands.
    bool _isLogicBoostNow = false;
    RunSlot _autoDisableAnimator;

    BOOST_DESCRIBE_CLASS(ResourceExtractBuildingViewController, (BuildingViewController), (IdleToBattle_AnimationIndex),
                         (), ())
};

} // namespace orvanta
