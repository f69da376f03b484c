/*
 * Drives the animator of a resource extractor from the state of its logic object and from camera
 * and battle events. Animation changes and boost changes both end in one update, which picks
 * standing, working or boosted and passes the choice on only when it differs from the stored one.
 * The start of a battle takes another path: it poses the animator directly and switches it off
 * after a delay.
 */
#include "visuals/buildings/ResourceExtractBuildingViewController.h"

#include "app/signals/BattleSignals.h"
#include "battle/ai/BattleStates.h"
#include "battle/ai/BuildingStates.h"
#include "battle/objects/MapObject.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<ResourceExtractBuildingViewController> registered;

ResourceExtractBuildingViewController::~ResourceExtractBuildingViewController() = default;

using enum ResourceExtractBuildingViewController::ExtractorBuildingAnimationState;

void ResourceExtractBuildingViewController::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    BuildingViewController::AfterInstantiateImpl(parentLogicObject);
    _animationState = STAY;
    _isLogicBoostNow = false;
    // A battle leaves the animator off, so each new life of the view has to turn it on again.
    SetEnableStateToAnimator(true);
}

void ResourceExtractBuildingViewController::OnReleaseImpl() {
    BuildingViewController::OnReleaseImpl();
    // A pending switch-off must not reach the animator once the view is released.
    _autoDisableAnimator.Cancel();
}

void ResourceExtractBuildingViewController::SubscribeToSignalsImpl() {
    BuildingViewController::SubscribeToSignalsImpl();
    if (_signalBus)
        _signalBus->Subscribe<OnBattleStartedSignal>(this, &ResourceExtractBuildingViewController::OnBattleStarted);
}

void ResourceExtractBuildingViewController::UnsubscribeFromSignalsImpl() {
    BuildingViewController::UnsubscribeFromSignalsImpl();
    if (_signalBus)
        _signalBus->TryUnsubscribe<OnBattleStartedSignal>(this,
                                                          &ResourceExtractBuildingViewController::OnBattleStarted);
}

void ResourceExtractBuildingViewController::SetBoostState(bool boosted) {
    // The argument only tells that something changed; the update reads the boost from the object
    // again.
    if (boosted != _isLogicBoostNow) UpdateAnimationStateWithBoostCheck(ParentLogicObj());
}

void ResourceExtractBuildingViewController::OnGameCameraSwitchCamera(CameraMode mode) {
    // Other modes are ignored. The stored state is sent straight to the animator here, because the
    // usual update would skip a state that has not changed.
    if (mode == CameraMode::Normal) SetAnimationStateToAnimator(_animationState, /*instant=*/true);
}

void ResourceExtractBuildingViewController::UpdateAnimationStateWithBoostCheck(const MapObject* object) {
    if (!object) return;
    _isLogicBoostNow = object->BoostTill() > 0;
    // A boost shows only in the normal or waiting state. A boosted object in some other state gets
    // STAY, although _isLogicBoostNow is true.
    const auto state = !object->ObjStateIs<NormalState, WaitingState>() ? STAY : _isLogicBoostNow ? BOOST : WORK;
    // Stores the new state and stops if it equals the old one, so repeated calls neither restart
    // the animation nor rebuild the boost effects.
    if (std::exchange(_animationState, state) == state) return;
    SetAnimationStateToAnimator(state, /*instant=*/false);
    // A change from STAY to WORK passes false although no boost was on, so overrides must bear a
    // repeated false.
    SetBoostStateImpl(state == BOOST);
}

void ResourceExtractBuildingViewController::SetAnimationStateToAnimator(ExtractorBuildingAnimationState state,
                                                                        bool instant) {
    if (!AnimatorVC) return;
    AnimatorVC->SetSpeed(1);
    // UNDEFINED falls through to the standing animation as well.
    AnimatorVC->SetSpecialState(state == BOOST  ? BOOST_ANIMATION_INDEX
                                : state == WORK ? WORK_ANIMATION_INDEX
                                                : STAY_ANIMATION_INDEX,
                                instant);
}

void ResourceExtractBuildingViewController::SetEnableStateToAnimator(bool enabled) {
    if (AnimatorVC && AnimatorVC->ChangeStateAnimator) AnimatorVC->ChangeStateAnimator->SetEnabled(enabled);
}

void ResourceExtractBuildingViewController::OnBattleStarted() {
    if (!AnimatorVC) return;
    AnimatorVC->SetSpecialState(IdleToBattle_AnimationIndex, /*instantly=*/false);
    DisableAfterDelay().Forget();
}

Task<> ResourceExtractBuildingViewController::DisableAfterDelay() {
    // 2000 / 1000.0f gives the pose 2 seconds of game time before the animator stops. The wait
    // also ends with the view's lifetime.
    co_await Frame::Delay(AutoDisableAnimatorOnBattleStartedDelayInMS / 1000.0f, TimeKind::Game,
                          _autoDisableAnimator.Restart({LifetimeToken()}));
    SetEnableStateToAnimator(false);
}

} // namespace orvanta
