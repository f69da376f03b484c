/*
 * Supplies the weapon's numbers, mostly by working out a value on first request and keeping it,
 * and hands out the target tables as lists for one side. Values derived from others, such as the
 * squared ranges, go stale when their source changes, so ResetCachedProperties drops them together
 * with it.
 */
#include "battle/combat/AttackerBattleMapObject.h"

#include "config/GlobalConstants.h"
#include "core/tasks/Job.h"
#include "debug/sections/BattleVisualDebugHelper.h"
#include "engine/base/ClassInfo.h"

namespace orvanta {

static const Registered<AttackerBattleMapObject> registered;

AttackerBattleMapObject::AttackerBattleMapObject() = default;

AttackerBattleMapObject::~AttackerBattleMapObject() {
    // The turning routines run on this object's members, so the job must not outlive it.
    JobHelper::kill_job(_rotateTurretJob);
}

void AttackerBattleMapObject::ResetCachedProperties() {
    // Values put in by SetRange, SetAttackSpeed or SetDamage are lost here as well. Caches that
    // this body does not name, such as _triggerRadius, are left as they were.
    BattleMapObject::ResetCachedProperties();
    _attackRange = _realAttackRange = _splashRadius = -1;
    _attackRangePow2 = _minAttackRangePow2 = _attackDistancePow2 = std::nullopt;
    ResetAttackSpeed();
    ResetDamage();
}

void AttackerBattleMapObject::Clear() {
    ReleaseTargetCube();
    StopRotating();
    ReleaseParticleBullet();
    BattleMapObject::Clear();
}

void AttackerBattleMapObject::CopyTargets(AttackerBattleMapObject& receiver) const {
    // Only pointers are copied: both objects then read the same tables, which have to outlive them
    // both.
    receiver.UnitsTargets = UnitsTargets;
    receiver.SquadUnitsTargets = SquadUnitsTargets;
    receiver.DefendersUnitsTargets = DefendersUnitsTargets;
    receiver.AttackerHeroes = AttackerHeroes;
    receiver.DefenderHeroes = DefenderHeroes;
    receiver.BuildingsTargets = BuildingsTargets;
}

std::vector<const AttackerBattleMapObject::Objects*> AttackerBattleMapObject::Lists(const Groups* groups) {
    std::vector<const Objects*> lists;
    if (!groups) return lists;
    // The spare place is for the list of heroes that Army may add.
    lists.reserve(groups->size() + 1);
    for (const auto& [code, list] : *groups) lists.push_back(&list);
    return lists;
}

std::vector<const AttackerBattleMapObject::Objects*> AttackerBattleMapObject::Army(Side side) const {
    const bool defends = side == Side::Defenders;
    std::vector<const Objects*> lists = Lists(defends ? DefendersUnitsTargets : UnitsTargets);
    // Only attackers have a squad. With unit codes 1 and 2, squad code 5 and heroes, the result is
    // four lists in that order.
    if (!defends) std::ranges::copy(Lists(SquadUnitsTargets), std::back_inserter(lists));
    if (const Objects* heroes = defends ? DefenderHeroes : AttackerHeroes) lists.push_back(heroes);
    return lists;
}

float AttackerBattleMapObject::AttackTimeLenghtSec_ForRender() const {
    return static_cast<float>(AttackSpeed() + AttackDelay()) * GlobalConstants::TickToSecond;
}

int32_t AttackerBattleMapObject::DelayAfterSummonedUnitAttack() const {
    return Cached(_delayAfterSummonedUnitAttack, "delay_after_summoned_unit_attack");
}

int32_t AttackerBattleMapObject::ActivationTime() const {
    if (_activationTime < 0) _activationTime = GetActivationTime();
    return _activationTime;
}

int32_t AttackerBattleMapObject::GetAttackRangePow2() const {
    // A range of 5 gives 26, while the minimum range below is squared without the extra one.
    if (!_attackRangePow2) _attackRangePow2 = AttackRange() * AttackRange() + 1;
    return *_attackRangePow2;
}

int32_t AttackerBattleMapObject::GetMinAttackRangePow2() const {
    if (!_minAttackRangePow2) _minAttackRangePow2 = MinAttackRange() * MinAttackRange();
    return *_minAttackRangePow2;
}

int32_t AttackerBattleMapObject::GetAttackDistancePow2() const {
    if (!_attackDistancePow2) {
        const int32_t distance =
            BattleVisualDebugHelper::DisableAttackDistance ? 0 : GetBuffedProperty("AttackDistance");
        // A distance of 0 means none was set: 3 gives 9, but 0 with a range of 5 falls back to 26.
        _attackDistancePow2 = distance != 0 ? distance * distance : GetAttackRangePow2();
    }
    return *_attackDistancePow2;
}

int32_t AttackerBattleMapObject::FixedSplashDamage() const {
    if (!_fixedSplashDamage) _fixedSplashDamage = GetBuffedValAsForProperty("fixed_splash_damage", "Damage");
    return *_fixedSplashDamage;
}

float AttackerBattleMapObject::BulletDamageMultiplyer() const {
    // The property counts in ten-thousandths, so 12500 gives 1.25. The cast comes before the
    // division to keep the fraction.
    return static_cast<float>(GetBuffedProperty("BulletDamagePercent", 10000)) / 10000;
}

const MapObject::Names& AttackerBattleMapObject::PreferedTargetBuilding() const {
    // An empty list is cached too, because the optional and not the list's size tells whether it
    // was fetched.
    if (!_preferedTargetBuilding) _preferedTargetBuilding = GetListProperty("PreferedTargetBuilding");
    return *_preferedTargetBuilding;
}

int32_t AttackerBattleMapObject::HealAttackRadiusSqr() const {
    if (_healAttackRadiusSqr < 0) _healAttackRadiusSqr = HealAttackRadius() * HealAttackRadius();
    return _healAttackRadiusSqr;
}

} // namespace orvanta
