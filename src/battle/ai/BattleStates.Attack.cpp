// The states in which an object aims, shoots, heals or changes its weapon.
#include "battle/ai/BattleStates.h"

#include "battle/defences/BombBattleMapObject.h"
#include "battle/defences/SquadBattleMapObject.h"
#include "battle/units/UnitTargeted.h"
#include "battle/units/kinds/Boiler.h"

namespace orvanta {

using Attacker = AttackerBattleMapObject;

static bool IsMilitary(const MapObject& obj) {
    return obj.GetObjectType() == MapObjectType::Military;
}

// Attacks without a period would fill one millisecond for ever, so they come once a second, as the card tells. What
// dies of its attacks may make all of them at once.
static int32_t LengthOfShot(const Attacker& attacker, int64_t period) {
    // Speed 0 and delay 0 give 1000 unless AttacksBeforeDie is at least 1. Speed 800 with delay
    // 200 makes a period of 1000, but the length is still 800.
    constexpr int32_t missingPeriod = 1000;
    return period < 1 && attacker.AttacksBeforeDie() < 1 ? missingPeriod : attacker.AttackSpeed();
}

// ---- What they share

AIAction& CombatState::PlanInPlace(int64_t length, AIAction::Method action, int64_t period, const Vector3& rotateTo) {
    // Counted from the last action and not from the present time, so a late frame does not shift
    // the schedule: 5000 plus 800 is 5800 whenever this runs. The returned reference lets a caller
    // adjust the plan.
    AIAction& planned = Plan(_obj.LastActionAt + length, StandingPoint(), std::move(action), period);
    planned.UseRotateTo = true;
    planned.RotateTo = rotateTo;
    return planned;
}

Vector3 CombatState::StandingPoint() {
    Unit* unit = AsUnit(&_obj);
    if (!unit) return _obj.Position().ToVector3_XZ();
    unit->UnitCheckMovementRotation();
    return unit->GetPositionWithOffset();
}

Vector3 CombatState::RotateToTarget() const {
    Unit* unit = AsUnit(&_obj);
    // For an object that is no unit this is the zero vector.
    return unit ? unit->GetRotateTo() : Vector3();
}

bool CombatState::AttackDelayIsPending() const {
    const Attacker* attacker = As<Attacker>(&_obj);
    return attacker && attacker->DelayAttack() && attacker->AttackDelay() > 0;
}

void CombatState::PlanAttackDelay(Attacker& attacker, const Vector3& rotateTo) {
    // The wait is an action of its own that ends in DelayAttackEnd and fires nothing. The shot is
    // planned by a later UpdateAction.
    PlanInPlace(attacker.AttackDelay(), {&attacker, &Attacker::DelayAttackEnd}, attacker.AttackDelay(), rotateTo);
}

void CombatState::ShowDamageEffectOnEnter() {
    Attacker* attacker = As<Attacker>(&_obj);
    if (attacker && attacker->DamageEffectOnEnterAttack()) attacker->InstantiateDamageEffectAnyway();
}

void CombatState::EnterActivation() {
    _obj.SetState(New<ActivationState>(_obj));
}

// ---- ActivationState

void ActivationState::Enter(bool dontRaiseEvent) {
    // PrepareTargeted may put another state in place of this one, which could release it while
    // Enter is still running.
    const Ref self(this);
    if (Attacker* attacker = As<Attacker>(&_obj)) {
        if (IsMilitary(_obj)) attacker->RotateTurretForTime(attacker->GetRotateAt());
        if (IsMilitary(_obj) || As<Boiler>(&_obj) || As<BombBattleMapObject>(&_obj)) attacker->OnEnterActivationState();
    }
    if (Unit* unit = AsUnit(&_obj)) unit->UnitCheckMovementRotation();
    // When another state has taken over, the base Enter must not run for this one.
    if (auto* targeted = As<UnitTargeted>(&_obj); targeted && !PrepareTargeted(*targeted)) return;
    GameObjectState::Enter(dontRaiseEvent);
}

// True means that the unit stays and activates, false that it has already been given another
// state. An unreachable target is approached if the unit can move, and kept if it cannot but the
// target is still valid. Otherwise the target is dropped and a search begins.
bool ActivationState::PrepareTargeted(UnitTargeted& unit) {
    bool ready = unit.TargetIsOkAndReachable();
    if (!ready) {
        unit.SearchForTarget();
        ready = unit.TargetIsOkAndReachable();
    }
    // Its attacks follow the time line of its target.
    if (ready) {
        // A unit at 4000 whose target is at 4600 goes on from 4600, while one that is already
        // ahead keeps its time.
        if (unit.Target()) unit.LastActionAt = std::max(unit.LastActionAt, unit.Target()->LastActionAt);
        return true;
    }
    if (unit.HasTarget()) {
        if (unit.CanMoveBattle()) {
            unit.SetState(New<MovingState>(unit));
            return false;
        }
        if (unit.IsTargetOk()) return true;
        unit.ResetTargetAndCoord();
    }
    unit.SetState(New<SearchingForTargetState>(unit));
    return false;
}

void ActivationState::Leave() {
    if (Attacker* attacker = As<Attacker>(&_obj)) {
        if (IsMilitary(_obj)) attacker->StopRotating();
        if (IsMilitary(_obj) || As<Boiler>(&_obj)) attacker->OnLeaveActivationState();
    }
    GameObjectState::Leave();
}

void ActivationState::UpdateAction() {
    Attacker* attacker = As<Attacker>(&_obj);
    if (!attacker) return;
    const int32_t length = attacker->ActivationTime();
    // A time in _at replaces the last action as the start. With a length of 300, a last action at
    // 2000 and _at at 2500, activation ends at 2800, and the 2300 set by PlanInPlace is
    // overwritten.
    const int64_t at = _at.value_or(_obj.LastActionAt) + length;
    PlanInPlace(length, {attacker, &Attacker::Activate}, length, RotateToTarget()).At = at;
    // PlanAttack creates the effect under the opposite condition, so it appears either here or
    // with the shot.
    if (attacker->GroundEffectOnActivation()) attacker->CreateGroundEffect();
    _obj.OnObjectStateActionPlanned(at);
}

// ---- AttackState

void AttackState::Enter(bool dontRaiseEvent) {
    // Kept before the base Enter because UpdateAction and Leave both decide by it.
    _type = _obj.GetObjectType();
    if (Attacker* attacker = As<Attacker>(&_obj)) {
        // A delay left over from an earlier attack is ended on entering, and again on leaving, so
        // it does not carry over.
        attacker->DelayAttackEnd(_obj.LastActionAt);
        attacker->OnEnterAttackState();
        attacker->ResetBurstAttacks();
        attacker->ResetAttacksInOneState();
        if (_type == MapObjectType::Military) attacker->StartRotatingToTarget();
        // LookForAnotherTarget compares with this to tell whether a search found anything new.
        _previousTarget = attacker->Target();
    }
    GameObjectState::Enter(dontRaiseEvent);
}

void AttackState::Leave() {
    if (Attacker* attacker = As<Attacker>(&_obj)) {
        attacker->DelayAttackEnd(_obj.LastActionAt);
        attacker->OnLeaveAttackState();
        attacker->ResetAttacksInOneState();
        if (_type == MapObjectType::Military) attacker->StopRotating();
    }
    GameObjectState::Leave();
}

void AttackState::ApplyEffectsAndSound() {
    // While the delay is pending, effects and sound are held back.
    if (!AttackDelayIsPending()) GameObjectState::ApplyEffectsAndSound();
}

// The order of the checks matters: a pending delay comes before everything, then a tower makes
// sure of its target, then a running burst goes on, and only after that is a full attack planned.
void AttackState::UpdateAction() {
    Attacker* attacker = As<Attacker>(&_obj);
    if (!attacker || _obj.IsDestroyed()) return;
    if (AttackDelayIsPending()) return PlanAttackDelay(*attacker, _lastRotateTo);
    if (!attacker->BurstActive()) attacker->ResetBurstAttacks();
    // Towers are military buildings and squad objects that are not units. The others have their
    // target checked further down.
    const bool isTower = _type == MapObjectType::Military || (!AsUnit(&_obj) && As<SquadBattleMapObject>(&_obj));
    if (isTower && !attacker->CheckTarget()) return RetargetBuilding(*attacker);

    if (attacker->BurstActive()) {
        // A shot within a burst waits only BurstSpeed and skips what PlanAttack does, such as
        // creating bullets.
        const int32_t length = attacker->BurstSpeed();
        PlanInPlace(length, {attacker, &Attacker::Attack}, length, _lastRotateTo = RotateToTarget());
        return;
    }
    const MapObject* target = attacker->Target();
    // A perk needs no target, and a bomb goes on even if its target can no longer be chosen as
    // one.
    if (_type == MapObjectType::Perk || (target && (target->CanBeTarget() || _type == MapObjectType::Bomb)))
        PlanAttack(*attacker);
    else
        LookForAnotherTarget(*attacker);
}

// A building that finds nothing goes back to searching. With a new target it either activates
// again or, if it may stay, turns and starts UpdateAction over, so that the checks there apply to
// the new target too.
void AttackState::RetargetBuilding(Attacker& attacker) {
    attacker.SearchForTarget();
    if (!attacker.Target()) return _obj.SetState(New<SearchingForTargetState>(_obj));
    if (!attacker.ShouldStayInAttackStateIfStillHasTarget()) return EnterActivation();
    attacker.ResetBurstAttacks();
    attacker.StartRotatingToTarget();
    UpdateAction();
}

void AttackState::PlanAttack(Attacker& attacker) {
    // Set before the direction and the bullets, which depend on the target.
    attacker.SetTargetAndSplashCoord(attacker.Target(), /*notifyTargetChange=*/true);
    ShowDamageEffectOnEnter();
    int64_t period = attacker.AttackSpeed() + attacker.AttackDelay();
    // The period covers the whole cycle: speed 1000, delay 200 and 3 bursts of 100 make 1500. The
    // attack itself still comes after 1000, as LengthOfShot returns the speed.
    if (const int32_t bursts = attacker.BurstCount(); bursts > 0) period += bursts * attacker.BurstSpeed();
    _lastRotateTo = RotateToTarget();
    const int32_t length = LengthOfShot(attacker, period);
    const int64_t at = PlanInPlace(length, {&attacker, &Attacker::Attack}, period, _lastRotateTo).At;
    _obj.OnObjectStateActionPlanned(at);
    // Bullets are created when the shot is planned, and Attack is called when its length has
    // passed.
    attacker.CreateBullets();
    if (!attacker.GroundEffectOnActivation()) attacker.CreateGroundEffect();
}

void AttackState::LookForAnotherTarget(Attacker& attacker) {
    Unit* unit = AsUnit(&_obj);
    // Defenders come first. True means that the unit has already turned to one, so nothing more
    // may be planned here.
    if (unit && unit->CheckDefendersAndAttackIfPossible()) return;
    CheckPaths();
    attacker.SearchForTarget();
    // Finding the target it entered with counts as finding none, or the unit would enter the
    // attack again on a target just refused.
    if (!attacker.Target() || _previousTarget == attacker.Target()) {
        if (unit) unit->LeaveAttackState();
    } else if (unit && unit->ActivationTime() == 0) {
        _obj.SetState(New<AttackState>(_obj));
    } else {
        EnterActivation();
    }
}

// ---- Defenders and healers

void DefendHealingBaseState::Enter(bool dontRaiseEvent) {
    if (auto* targeted = As<UnitTargeted>(&_obj)) targeted->ResetNextPoint();
    ShowDamageEffectOnEnter();
    GameObjectState::Enter(dontRaiseEvent);
}

// Runs on both entering and leaving, so neither a delay nor, for a BoilerDefender, the count of
// attacks passes from one defence to the next.
void DefendState::EndAttacks(UnitTargeted& defender) {
    defender.DelayAttackEnd(_obj.LastActionAt);
    if (As<BoilerDefender>(&defender)) defender.ResetAttacksInOneState();
}

void DefendState::Enter(bool dontRaiseEvent) {
    if (auto* defender = As<UnitTargeted>(&_obj)) {
        EndAttacks(*defender);
        defender->OnEnterDefendState();
    }
    DefendHealingBaseState::Enter(dontRaiseEvent);
}

void DefendState::Leave() {
    if (auto* defender = As<UnitTargeted>(&_obj)) {
        EndAttacks(*defender);
        defender->OnLeaveDefendState();
    }
    GameObjectState::Leave();
}

void DefendState::ApplyEffectsAndSound() {
    if (!AttackDelayIsPending()) GameObjectState::ApplyEffectsAndSound();
}

void DefendState::UpdateAction() {
    auto* defender = As<UnitTargeted>(&_obj);
    if (!defender || _obj.IsDestroyed()) return;
    if (AttackDelayIsPending()) return PlanAttackDelay(*defender, _lastRotateTo);
    // Checked before every shot, so a target that died or moved out of reach ends the defence.
    if (!defender->TargetIsOkAndReachable()) return defender->LeaveAttackState();
    ShowDamageEffectOnEnter();
    // Without a target object the last direction is kept.
    if (defender->Target()) _lastRotateTo = RotateToTarget();
    const int32_t period = defender->AttackSpeed() + defender->AttackDelay();
    PlanInPlace(LengthOfShot(*defender, period), {defender, &Attacker::Attack}, period, _lastRotateTo);
    defender->CreateBullets();
}

void HealingState::Leave() {
    // Leaving for whatever reason must take the healer off its patient's count.
    SetRegistered(false);
    GameObjectState::Leave();
}

void HealingState::UpdateAction() {
    auto* healer = As<UnitTargeted>(&_obj);
    if (!healer || _obj.IsDestroyed()) return;
    if (!healer->TargetIsOkAndReachable()) {
        // The old patient is released before activation can pick another.
        SetRegistered(false);
        return EnterActivation();
    }
    ShowDamageEffectOnEnter();
    // Called for every shot, but only the first one counts.
    SetRegistered(true);
    const int32_t period = healer->AttackSpeed();
    PlanInPlace(LengthOfShot(*healer, period), {healer, &Attacker::Attack}, period, RotateToTarget());
    healer->CreateBullets();
}

// Counts this healer on its patient once: the first shot takes HealersCount from 0 to 1, later
// shots leave it at 1, and leaving brings it back to 0. Asking for the present value changes
// nothing.
void HealingState::SetRegistered(bool registered) {
    if (std::exchange(_healerRegistered, registered) == registered) return;
    // The patient is remembered because the healer's target may be another by the time the count
    // is taken back. Registering needs an attacker, which UpdateAction has checked.
    if (registered) _patient = As<Attacker>(&_obj)->Target();
    if (Unit* patient = AsUnit(_patient.Get())) patient->HealersCount += registered ? 1 : -1;
}

// ---- SwitchingState

void SwitchingState::Enter(bool dontRaiseEvent) {
    _obj.EnterSwitchState();
    GameObjectState::Enter(dontRaiseEvent);
}

void SwitchingState::Leave() {
    _obj.LeaveSwitchState();
    GameObjectState::Leave();
}

void SwitchingState::ApplyEffectsAndSound() {
    const Attacker* attacker = As<Attacker>(&_obj);
    // With a delay, effects start in its first stage, and the second goes on without starting them
    // again.
    if (!attacker || attacker->SwitchDelay() < 1 || !attacker->DelaySwitch()) GameObjectState::ApplyEffectsAndSound();
}

// With a delay the change takes two actions. For delay 400 and period 600, the first ends after
// 400 in DelaySwitchBegin, with its animation spread over 1000, and the second calls Switch 600
// later, facing the same way. Without a delay only the second is planned.
void SwitchingState::UpdateAction() {
    Attacker* attacker = As<Attacker>(&_obj);
    if (!attacker) return;
    const int32_t delay = attacker->SwitchDelay(), period = attacker->SwitchPeriod();
    if (delay < 1 || attacker->DelaySwitch())
        PlanInPlace(period, {attacker, &Attacker::Switch}, period, _lastRotateTo);
    else
        PlanInPlace(delay, {attacker, &Attacker::DelaySwitchBegin}, delay + period, _lastRotateTo = RotateToTarget());
}

} // namespace orvanta
