/*
 * Runs the life of units and drones outside combat, one planned action at a time. A stopped unit
 * plays a series of idle animations, the last of which ends in ReadyToRoam. A walking unit plans
 * single steps until PlanStep finds none left; then roaming falls back to the stopped state, and
 * hurrying chooses a state by the mode of the app. Hurrying changes the unit's own speed, so its
 * Enter and Leave belong together.
 */
#include "battle/ai/BaseSceneStates.h"

#include "app/root/AppGlobalState.h"
#include "assets/prewarm/SimulateBattleManager.h"
#include "battle/ai/BattleStates.h"
#include "battle/ai/BuildingStates.h"
#include "battle/heroes/Drone.h"
#include "battle/paths/MapGeometry.h"
#include "core/services/StaticDependenciesHolder.h"
#include "visuals/controllers/EffectsControllerWithAnimator.h"
#include "visuals/drones/DroneWorkerViewController.h"

namespace orvanta {

void BuilderSceneStoppedState::Leave() {
    GameObjectState::Leave();
    // StartIdleAnimation leaves this flag raised, and it would hold back the animation of the next
    // state.
    if (_obj.UseNewAnimationSystem) _obj.IgnoreAnimationChange = false;
}

// Plans one idle animation per call. If 4 are drawn on the first call, the first three end in
// ForcedAnimationAction and the fourth in ReadyToRoam, and a further call plans nothing.
void BuilderSceneStoppedState::UpdateAction() {
    Unit* unit = AsUnit(&_obj);
    if (!unit || !unit->Position().Inited || (_atLeastOneActionPlanned && _actionsPlanned >= _actionsToPlan)) return;
    if (!std::exchange(_atLeastOneActionPlanned, true)) _actionsToPlan = Random::Range(MIN_ANIMATIONS, MAX_ANIMATIONS);
    ++_actionsPlanned;
    int64_t length = StartIdleAnimation();

    const Drone* drone = As<Drone>(unit);
    const MapObject* workplace = drone ? drone->WorkingWithObject.Get() : nullptr;
    if (workplace) {
        unit->UnitCheckMovementRotation();
        if (drone->Bot && drone->HasConsumingObjects()) {
            // This must come before the end is chosen below: with 1 to plan, the present action is
            // already the last. A clip of 3000 then leads to roaming after 1500.
            _actionsToPlan = 1;
            length /= 2;
        } else if (SceneObject* view = unit->GameObject()) {
            if (auto* worker = view->GetComponent<DroneWorkerViewController>()) worker->PlayWorkAnimation();
        }
    }

    const AIAction::Method end = _actionsPlanned >= _actionsToPlan
                                     ? AIAction::Method(unit, &Unit::ReadyToRoam)
                                     : AIAction::Method(unit, &MapObject::ForcedAnimationAction);
    AIAction& action = Plan(Now() + length, unit->GetPositionWithOffset(), end, length);
    // The length may be halved or random, so the clip keeps its speed and is not stretched to it.
    action.KeepLastAnimationSpeed = action.CheckAnimations = true;
    action.UseRotateTo = workplace != nullptr;
    if (workplace) action.RotateTo = workplace->Position().ToVector3_XZ();
}

// A model without a clip waits too. With a length of 0, a unit that cannot roam would plan for the same moment for
// ever.
int64_t BuilderSceneStoppedState::StartIdleAnimation() {
    int64_t length = _obj.SetForcedAnimation(_obj.GetBuilderStoppedStateForcedAnimation());
    if (_obj.UseNewAnimationSystem) {
        // The flag is lowered just long enough for this clip to start, then raised so that it is
        // left to play.
        _obj.IgnoreAnimationChange = false;
        _obj.PlayAnimationForCurrentState();
        _obj.IgnoreAnimationChange = true;
        const auto* view = As<EffectsControllerWithAnimator>(_obj.EffectsController.Get());
        // The clip's seconds become milliseconds, 2.5 giving 2500, and replace the length found
        // above.
        length = view ? Maths::FloorToInt(view->GetCurrentAnimationTimelenghtImpl() * 1000) : 0;
    }
    return length > 0 ? length : Random::Range(1000, 3000);
}

bool WalkingState::PlanStep() {
    Unit* unit = AsUnit(&_obj);
    if (!unit || !unit->CanMove()) return false;
    unit->UnitCheckMovementRotation();
    // The offset is renewed before GetNextPositionWithOffset reads it for the destination.
    unit->UpdatePositionOffset(/*deploy=*/false);
    // Both positions are reported as the step begins, while MoveToNextPointBuilder is called only
    // when its period is over.
    unit->OnLeavingPosition(unit->Position());
    unit->OnMovingToPosition(unit->NextPoint());
    const int64_t period = unit->GetMovePeriod(/*visual=*/false);
    Plan(Now() + period, unit->GetNextPositionWithOffset(), {unit, &Unit::MoveToNextPointBuilder}, period);
    return true;
}

void RoamingState::Leave() {
    if (Unit* unit = AsUnit(&_obj)) unit->AddToMilitaryBase();
    GameObjectState::Leave();
}

void RoamingState::UpdateAction() {
    if (!PlanStep()) _obj.SetStoppedState();
}

void HurryUpState::Enter(bool dontRaiseEvent) {
    Unit* unit = AsUnit(&_obj);
    if (unit) unit->SetMoveSpeed(unit->MoveSpeed() * 2);
    // Without a rally point the stopped state takes over, and the base Enter is not run for the
    // state it replaces.
    if (!unit || !_rallyPoint.Inited) return _obj.SetState(New<BuilderSceneStoppedState>(_obj));
    unit->BuildPath(_rallyPoint);
    GameObjectState::Enter(dontRaiseEvent);
}

void HurryUpState::Leave() {
    GameObjectState::Leave();
    if (Unit* unit = AsUnit(&_obj)) unit->ResetMoveSpeed();
}

void HurryUpState::UpdateAction() {
    if (!PlanStep()) _obj.SetState(StateOnArrival());
}

Ref<GameObjectState> HurryUpState::StateOnArrival() const {
    const AppGlobalState& app = *StaticDependenciesHolder::AppGlobalState;
    const Drone* drone = As<Drone>(&_obj);
    // Tested before the battle modes, so a drone in a simulated battle goes to work or idles
    // instead of dying.
    if (app.BuilderOrVisit() || (drone && SimulateBattleManager::Enabled)) {
        if (drone && drone->Bot) return New<BuilderSceneStoppedState>(_obj);
        return New<DroneIsInWorkingState>(_obj);
    }
    if (app.BattleOrReplay()) return New<DeadState>(_obj);
    return New<FreezeState>(_obj);
}

void DroneIsInWorkingState::Enter(bool dontRaiseEvent) {
    Drone* drone = As<Drone>(&_obj);
    if (const MapObject* workplace = drone ? drone->WorkingWithObject.Get() : nullptr) {
        Vector3 point = workplace->GetFixedPosition();
        // The point is raised by the height of the ground at the workplace. Without a workplace
        // the drone keeps its direction.
        point.y += MapGeometry::GetPositionHeight(workplace->Position(), 0);
        drone->RotateModelInstant(point);
    }
    GameObjectState::Enter(dontRaiseEvent);
}

} // namespace orvanta
