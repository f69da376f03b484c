/*
 * Lets an attacker choose a target, shoot at it and destroy itself once its attacks are spent.
 * Targets holds the candidates, Target() is the one aimed at, and splashCoord is the cell that a
 * splash is centred on; the last two are set and cleared together. A shot is counted first and
 * then goes to a single hit or to a splash, depending on the splash radius. Hooks for entering and
 * leaving a state pass the change on to the effects controller.
 */
#include "battle/combat/AttackerBattleMapObject.h"

#include "battle/ai/BattleStates.h"
#include "battle/results/BattleLogBuilder.h"
#include "battle/units/Unit.h"
#include "config/Feature.h"
#include "debug/sections/BattleVisualDebugHelper.h"
#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

// Null stands both for no target and for a target of another kind; AimsAtBattleObject tells the
// two apart and warns of the second.
BattleMapObject* AttackerBattleMapObject::TargetAsBattleMapObject() const {
    Unit* unit = AsUnit(Target());
    return unit ? unit : As<BattleMapObject>(Target());
}

// The attack info depends on whether the target flies, so it is set up again for each new target.
// Clearing the target leaves the last info in place.
void AttackerBattleMapObject::SetTarget(MapObject* value) {
    _target = value;
    if (value) SetupCurrentAttackInfo(value->IsFlying());
}

// Needs a real object, since enemy is dereferenced; to clear the target use ResetTargetAndCoord.
// The comparison has to come before SetTarget, which overwrites the old target.
void AttackerBattleMapObject::SetTargetAndSplashCoord(MapObject* enemy, bool notifyTargetChange) {
    const bool changed = Target() != enemy;
    SetTarget(enemy);
    // A bomb whose splash does not follow its target goes off where it stands; other attackers aim
    // at the target's cell.
    const bool explodesInPlace = GetObjectType() == MapObjectType::Bomb && !SplashCoordToTarget();
    splashCoord = explodesInPlace ? Position() : enemy->Position();
    if (BattleVisualDebugHelper::ShowTurretTarget) ShowTargetCube(*enemy);
    if (notifyTargetChange && changed) NotifyTargetChange();
}

// One cube is requested on first use and then moved from target to target, until ReleaseTargetCube
// gives it back.
void AttackerBattleMapObject::ShowTargetCube(const MapObject& enemy) {
    if (!Feature::TestServer() || GetObjectType() != MapObjectType::Military) return;
    const Vector3 point = enemy.Position().ToVector3_XZ();
    if (!_targetCube) _targetCube = BattleVisualDebugHelper::RequestDefaultCube(point);
    if (_targetCube) _targetCube->GetTransform().SetPosition(point);
}

void AttackerBattleMapObject::ReleaseTargetCube() {
    if (_targetCube) BattleVisualDebugHelper::ReleaseDefaultCube(std::exchange(_targetCube, {}).Get());
}

void AttackerBattleMapObject::NotifyTargetChange() {
    EffectsControllerBaseHelper::OnTargetChange(EffectsController.Get(), this);
}

void AttackerBattleMapObject::SetTargetAndActivationState(MapObject& target, int64_t time) {
    // The notice is held back here and sent on the next line, so it goes out exactly once even
    // when the target stays the same.
    SetTargetAndSplashCoord(&target, /*notifyTargetChange=*/false);
    NotifyTargetChange();
    // The time of the last action never moves back: with 500 stored, a time of 300 leaves 500.
    LastActionAt = std::max(time, LastActionAt);
    SetState(New<ActivationState>(*this));
}

void AttackerBattleMapObject::ResetTargetAndCoord() {
    SetTarget(nullptr);
    splashCoord = {};
}

void AttackerBattleMapObject::DropLostTarget() {
    if (!HasLiveTarget()) ResetTargetAndCoord();
}

// The first entry of Targets wins, so the order of that list decides. The notice is sent even when
// nothing was found, so that the effects learn of the lost target.
void AttackerBattleMapObject::SearchForTarget() {
    ResetTargetAndCoord();
    if (!Targets.empty() && Targets.front())
        SetTargetAndSplashCoord(Targets.front().Get(), /*notifyTargetChange=*/false);
    NotifyTargetChange();
}

// Keeps the list free of duplicates and its order intact; false means that the object was already
// there.
bool AttackerBattleMapObject::AddOnce(Candidates& list, MapObject& object) {
    if (std::ranges::any_of(list, [&](const Handle<MapObject>& one) { return one == &object; })) return false;
    list.emplace_back(&object);
    return true;
}

void AttackerBattleMapObject::RemoveTarget(MapObject& target) {
    std::erase(Targets, &target);
}

// True means out of reach. Only units are measured against the range: any other object that can be
// a target counts as reachable at whatever distance.
bool AttackerBattleMapObject::IsNotTargetReacheable(const MapObject* target) const {
    if (!target || !target->CanBeTarget()) return true;
    return AsUnit(target) && !CheckDistanceToPosition(GetTrueDistance(*target));
}

// True tells the caller to give the target up. That includes a null target, for which there is
// nothing to erase.
bool AttackerBattleMapObject::RemoveFromTargetsIfTargetIsNotReacheableOrNotOk(MapObject* target) {
    if (!IsNotTargetReacheable(target)) return false;
    if (target) std::erase(Targets, target);
    return true;
}

// False means that another target should be sought: the current one is out of reach, or it is no
// favourite while a favourite unit waits in Targets.
bool AttackerBattleMapObject::CheckTarget() {
    if (RemoveFromTargetsIfTargetIsNotReacheableOrNotOk(Target())) return false;
    const MapObjectType favourite = GetFavouriteTarget();
    if (TargetIsUnitAndFavourite(Target(), favourite)) return true;
    return std::ranges::none_of(
        Targets, [&](const Handle<MapObject>& other) { return TargetIsUnitAndFavourite(other.Get(), favourite); });
}

// Only the first preferred name counts, and the answer is kept after the first call. A name that
// matches no type becomes Unknown, which TargetIsUnitAndFavourite treats as no preference.
MapObjectType AttackerBattleMapObject::GetFavouriteTarget() const {
    if (!_favouriteTarget) {
        const Names& names = PreferedTargetBuilding();
        _favouriteTarget =
            EnumNamed<MapObjectType>(names.empty() ? "" : names.front()).value_or(MapObjectType::Unknown);
    }
    return *_favouriteTarget;
}

bool AttackerBattleMapObject::TargetIsUnitAndFavourite(const MapObject* target, MapObjectType favouriteTarget) {
    if (favouriteTarget == MapObjectType::Any || favouriteTarget == MapObjectType::Unknown) return false;
    return AsUnit(target) && target->ClassId() == static_cast<int32_t>(favouriteTarget);
}

// The result is a point, not a distance: the middle of the enemy's cell, so cell (4, 7) gives
// (4.5, 7.5).
Vector2 AttackerBattleMapObject::GetTrueDistance(const MapObject& enemy) {
    const Int2 cell = enemy.Position();
    return {static_cast<float>(cell.x) + 0.5f, static_cast<float>(cell.y) + 0.5f};
}

// Compares squares, which needs no root, and ignores height; both limits count as within range.
// With squared limits of 4 and 25, an offset of (3, 4) gives 25 and passes, while (1, 1) gives 2
// and is too near.
bool AttackerBattleMapObject::CheckDistanceToPosition(Vector2 pos) const {
    const Vector3 centre = GetFixedPosition();
    const float dx = centre.x - pos.x, dz = centre.z - pos.y;
    const float distance = dx * dx + dz * dz;
    return distance <= static_cast<float>(GetAttackRangePow2()) &&
           distance >= static_cast<float>(GetMinAttackRangePow2());
}

void AttackerBattleMapObject::CheckDistanceAndSetTargetForTurret(MapObject& unit, int64_t time) {
    // The qualified name calls this class's own RemoveTarget, even where a derived class overrides
    // it.
    if (!CheckDistanceToPosition(GetTrueDistance(unit))) return AttackerBattleMapObject::RemoveTarget(unit);
    AddOnce(Targets, unit);
    // A unit in range joins the candidates in any state, but becomes the target only during a
    // search, so a newcomer does not displace the current target.
    if (ObjStateIs<SearchingForTargetState>()) SetTargetAndActivationState(unit, time);
}

void AttackerBattleMapObject::Attack(int64_t time) {
    if (!_burstActive && BurstCount() >= 1) {
        _burstActive = true; // This call only opens the burst.
        return;
    }
    CountShot();
    if (SplashRadius() < 1) {
        AttackTarget(time, GetFavouriteTarget());
    } else {
        AttackWithSplash(time, GetFavouriteTarget());
    }
}

// A whole burst counts as one attack. With a BurstCount of 3, the first two shots keep the burst
// active and the third ends it and raises AttacksCounter; with 0, every shot raises it. The burst
// counter then stays at 3, so without ResetBurstAttacks the next burst would end after a single
// shot.
void AttackerBattleMapObject::CountShot() {
    DelayAttackBegin();
    const int32_t burst = BurstCount();
    if (burst > 0) _burstActive = ++_burstAttacksCounter < burst;
    if (burst == 0 || (burst > 0 && !_burstActive)) ++AttacksCounter;
    ++_attacksInOneStateCounter;
}

// A plain attack by a unit reads Target(), so one must be set; AttackTarget checks this first.
// Units log -1 for a splash, the index of a unit they hit, or the object id of another target.
// Other attackers log a plain attack only when it hits a unit.
void AttackerBattleMapObject::LogAttack(int64_t time, bool splash) const {
    const Unit* victim = AsUnit(Target());
    if (GetObjectType() != MapObjectType::Unit) {
        if (splash || victim) LogBuilding(time, BuildingLogAction::A, victim);
    } else if (const Unit* unit = AsUnit(this); unit->ShouldLog()) {
        unit->LogAct(time, UnitLogAction::A, splash ? -1 : victim ? victim->UnitIndex : Target()->ObjectId());
    }
}

void AttackerBattleMapObject::AttackTarget(int64_t time, MapObjectType favouriteTarget) {
    if (!Target()) return;
    LogAttack(time, /*splash=*/false);
    // Read before the effect plays, so the effect cannot change whether this shot deals damage.
    const bool isThere = Target()->CanBeTarget();
    DamageEffectOnAttack();
    if (isThere) return DealDamage(time, favouriteTarget);
    ResetTargetAndCoord();
    // A shot at a target that is gone has already been counted, so it may have been the last one.
    CheckAttackSelfDestruction(time);
}

void AttackerBattleMapObject::AttackWithSplash(int64_t time, MapObjectType favouriteTarget) {
    LogAttack(time, /*splash=*/true);
    // With nothing to hit, the shot still plays its effect and may still use up the attacks.
    if (!splashCoord.Inited || !Target()) {
        DamageEffectOnAttack();
        ResetTargetAndCoord();
        return CheckAttackSelfDestruction(time);
    }
    // The target may have moved since it was chosen. The centre has to be settled before the cells
    // and the victims are gathered.
    if (SplashCoordToTarget()) splashCoord = Target()->Position();
    FillSplashCoords(DAMAGE_REDUCTION_COEFF);
    ClearSplashData();
    if (GetObjectType() == MapObjectType::Unit) {
        FillTargetsForUnitsSplash();
    } else {
        FillTargetsForBuildingsSplash();
    }
    DamageEffectOnAttack();
    DealSplashDamage(time, favouriteTarget);
    CheckAttackSelfDestruction(time);
    // The damage may have cost the target its life, so it is checked once more and let go if lost.
    DropLostTarget();
}

bool AttackerBattleMapObject::AimsAtBattleObject() const {
    if (Target() && !TargetAsBattleMapObject()) WarnOfForeignTarget();
    return TargetAsBattleMapObject() != nullptr;
}

// Gives at most count objects. Empty handles within that stretch are skipped, not replaced by
// later entries, so fewer may come back.
AttackerBattleMapObject::Objects AttackerBattleMapObject::FirstTargets(int64_t count) const {
    Objects first;
    for (int64_t i = 0; i < std::min<int64_t>(count, std::ssize(Targets)); ++i) {
        if (Targets[i]) first.emplace_back(Targets[i].Get());
    }
    return first;
}

// StrikeTarget leaves its victim as the target, so a caller that strikes several objects can
// restore the earlier one here. Null stands for having had none.
void AttackerBattleMapObject::ReturnToTarget(MapObject* target) {
    if (!target) return ResetTargetAndCoord();
    SetTargetAndSplashCoord(target, /*notifyTargetChange=*/true);
}

void AttackerBattleMapObject::StrikeTarget(MapObject& target, int64_t time, MapObjectType favouriteTarget) {
    SetTargetAndSplashCoord(&target, /*notifyTargetChange=*/true);
    LogBuilding(time, BuildingLogAction::A, &target);
    DamageEffectOnAttack();
    DealDamage(time, favouriteTarget);
}

void AttackerBattleMapObject::CheckAttackSelfDestruction(int64_t time) {
    if (AttacksAreSpent()) SelfDestroy(time);
}

void AttackerBattleMapObject::SelfDestroy(int64_t time) {
    if (IsDestroyed()) return; // A bullet asks three times in one hit.
    // Holds a reference until the method ends, since the steps below may let go of the last other
    // one.
    const Ref self(this);
    ReleaseHpProgresBbl();
    // Set before the state change and OnDestroyed, so that a repeated call from within them stops
    // at the check above.
    SetDestroyed();
    const MapObjectType type = GetObjectType();
    if (type == MapObjectType::Unit) {
        if (AsUnit(this)->ShouldLog()) AsUnit(this)->LogAct(time, UnitLogAction::De);
    } else if (type != MapObjectType::Perk) {
        LogBuilding(time, BuildingLogAction::De);
    }
    SetState(New<SelfDestroyState>(*this));
    OnDestroyed(time);
}

void AttackerBattleMapObject::ResetBurstAttacks() {
    _burstAttacksCounter = 0;
    _burstActive = false;
}

// OnTriggered runs only on the change from false to true; setting the same value again does
// nothing.
void AttackerBattleMapObject::SetTriggered(bool value) {
    if (!std::exchange(_triggered, value) && value) OnTriggered();
}

void AttackerBattleMapObject::Trigger(int64_t time) {
    SetState(New<ActivationState>(*this));
}

void AttackerBattleMapObject::Activate(int64_t time) {
    SetState(New<AttackState>(*this));
}

void AttackerBattleMapObject::OnEnterAttackState() {
    // CountShot starts this delay with each shot; with FirstAttackDelay it also applies before the
    // first one.
    if (FirstAttackDelay()) DelayAttackBegin();
    EffectsControllerBaseHelper::OnEnterAttackStateEffects(EffectsController.Get());
}

void AttackerBattleMapObject::OnLeaveAttackState() {
    EffectsControllerBaseHelper::OnLeaveAttackStateEffects(EffectsController.Get());
}

// Defending has no effects of its own here: it uses the attack state's, both on entering and on
// leaving.
void AttackerBattleMapObject::OnEnterDefendState() {
    EffectsControllerBaseHelper::OnEnterAttackStateEffects(EffectsController.Get());
}

void AttackerBattleMapObject::OnLeaveDefendState() {
    EffectsControllerBaseHelper::OnLeaveAttackStateEffects(EffectsController.Get());
}

void AttackerBattleMapObject::OnEnterActivationState() {
    EffectsControllerBaseHelper::OnEnterActivationStateEffects(EffectsController.Get());
}

void AttackerBattleMapObject::OnLeaveActivationState() {
    EffectsControllerBaseHelper::OnLeaveActivationStateEffects(EffectsController.Get());
}

} // namespace orvanta
