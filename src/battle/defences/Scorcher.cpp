/*
 * Makes a tower change targets in the middle of a planned attack without losing the shot. When its
 * victim falls, CheckAttackState looks for another target, and CalcRotationSpeed sets a turning
 * speed that brings the turret round before the next action is due. If no target is found, the
 * plan is cancelled and the tower goes back to searching. The raised speeds apply while it aims,
 * and a change of state restores the defaults.
 */
#include "battle/defences/Scorcher.h"

#include "app/root/AppGlobalState.h"
#include "battle/ai/BattleStates.h"
#include "engine/base/ClassInfo.h"
#include "engine/scene/Transform.h"
#include "visuals/defences/ScorcherViewController.h"

namespace orvanta {

static const Registered<Scorcher> registered;

namespace {

Quaternion YawOf(const Quaternion& rotation) {
    // Only the turn about the vertical axis is kept, so that yaw and pitch can be measured and
    // turned apart.
    return AngleAxis(ToEuler(rotation).y, {0, 1, 0});
}

Quaternion PitchOf(const Quaternion& rotation) {
    return AngleAxis(ToEuler(rotation).x, {1, 0, 0});
}

} // namespace

Scorcher::~Scorcher() = default;

int32_t Scorcher::GetDamage(MapObjectType favouriteTarget) {
    return Target() ? Damage() + ShareOf(*Target()) : 0;
}

int32_t Scorcher::GetDamageForFavouriteTarget(int32_t dmg, const MapObject& target, MapObjectType favouriteTarget,
                                              const Names& favouriteClasses) const {
    return TowerWithLimitedShots::GetDamageForFavouriteTarget(dmg, target, favouriteTarget, favouriteClasses) +
           ShareOf(target);
}

void Scorcher::CheckDistanceAndSetTargetForTurret(MapObject& unit, int64_t time) {
    // A tower that aims at nothing live is sent back to searching first, so that the base call can
    // then consider this unit from a fresh state.
    CheckAttackState(time, /*searchForTarget=*/false);
    TowerWithLimitedShots::CheckDistanceAndSetTargetForTurret(unit, time);
}

void Scorcher::CheckTurretOnUnitDestroyed(MapObject& unit, int64_t time) {
    if (&unit == Target()) CheckAttackState(time, /*searchForTarget=*/true);
}

bool Scorcher::IsAiming() const {
    return ObjStateIs<AttackState, ActivationState>();
}

void Scorcher::CheckAttackState(int64_t time, bool searchForTarget) {
    constexpr int64_t tooLateToTurn = 300;
    if (HasLiveTarget() || !IsAiming()) return;
    const bool attacks = ObjStateIs<AttackState>();
    // Less than 300 ms before the shot there is no time left to turn, so the plan stays as it is.
    // With 250 ms to go this returns; with 400 ms a new target is sought.
    if (attacks && NextAction && NextAction->At - time < tooLateToTurn) return;
    if (attacks && searchForTarget) {
        SearchForTarget();
    } else {
        ResetTargetAndCoord();
        NotifyTargetChange();
    }
    if (!HasLiveTarget()) return CancelPlan(time);
    // The time left is in milliseconds and the speed is per second. An action already overdue is
    // cut to 0, which leaves the default speeds.
    if (NextAction)
        CalcRotationSpeed(static_cast<float>(std::max<int64_t>(NextAction->At - GameObjectState::Now(), 0)) / 1000);
}

void Scorcher::CancelPlan(int64_t time) {
    // The pending action becomes due at once, rather than at the time planned for the lost target.
    if (NextAction) NextAction->At = time;
    LastActionAt = time;
    SetState(New<SearchingForTargetState>(*this));
}

void Scorcher::CalcRotationSpeed(float duration) {
    CalcRotationSpeedHorizontal(duration);
    CalcRotationSpeedVertical(duration);
}

// The margins allow for a target that moves on while the turret turns.
void Scorcher::CalcRotationSpeedHorizontal(float duration) {
    _rotationSpeedHorizontal = DefaultRotationSpeedHorizontal;
    Transform* node = RotationTransform() ? RotationTransform() : RotationTransformBasic();
    if (!node || duration <= 0) return;
    // With 90 degrees to turn in half a second, (90 + 30) / 0.5 gives 240 degrees per second. In
    // two seconds it would be 60, and the default of 180 wins.
    const float angle = AngleBetween(YawOf(node->Rotation()), YawOf(GetTargetRotation(node))) + 30;
    _rotationSpeedHorizontal = std::max(angle / duration, DefaultRotationSpeedHorizontal);
}

void Scorcher::CalcRotationSpeedVertical(float duration) {
    _rotationSpeedVertical = DefaultRotationSpeedVertical;
    Transform* node = VerticalRotationTransform() ? VerticalRotationTransform() : VerticalRotationTransformBasic();
    if (!node || duration <= 0) return;
    const float angle = AngleBetween(PitchOf(node->Rotation()), PitchOf(GetTargetRotation(node))) + 20;
    _rotationSpeedVertical = std::max(angle / duration, DefaultRotationSpeedVertical);
}

void Scorcher::RotateHorizontalTo(Quaternion targetDir) {
    if (!IsAiming()) return TowerWithLimitedShots::RotateHorizontalTo(targetDir);
    for (Transform* node : {RotationTransform(), RotationTransformBasic()}) {
        if (node)
            node->SetRotation(
                TurnTowards(node->Rotation(), YawOf(targetDir), _rotationSpeedHorizontal * Time::Delta()));
    }
}

void Scorcher::RotateVerticalTo(Quaternion targetDir) {
    if (!IsAiming()) return TowerWithLimitedShots::RotateVerticalTo(targetDir);
    for (Transform* node : {VerticalRotationTransform(), VerticalRotationTransformBasic()}) {
        if (node)
            node->SetLocalRotation(
                TurnTowards(node->LocalRotation(), PitchOf(targetDir), _rotationSpeedVertical * Time::Delta()));
    }
}

void Scorcher::RotateTurret(int64_t time) {
    // In the builder or on a visit, a tower without charges keeps still.
    if (_hasCharges || !AppGlobalState->BuilderOrVisit()) TowerWithLimitedShots::RotateTurret(time);
}

void Scorcher::OnStateChanged() {
    TowerWithLimitedShots::OnStateChanged();
    _rotationSpeedHorizontal = DefaultRotationSpeedHorizontal;
    _rotationSpeedVertical = DefaultRotationSpeedVertical;
    UpdateFillLevel(/*smooth=*/true);
}

void Scorcher::AfterInstantiate() {
    TowerWithLimitedShots::AfterInstantiate();
    UpdateFillLevel(/*smooth=*/false);
}

void Scorcher::UpdateFillLevelImpl(float level, bool smooth) {
    // The flag is set before the early return, since RotateTurret reads it whether or not the view
    // is updated.
    _hasCharges = level > 0;
    if (IsDestroyed() || ObjStateIs<DeadState>()) return;
    if (auto* view = ControllerAs<ScorcherViewController>()) view->OnChangeStateForCharge(_hasCharges, !smooth);
}

} // namespace orvanta
