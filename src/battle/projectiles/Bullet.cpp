/*
 * Holds what the bullets share: starting a flight, landing, and finding a unit on a cell. Fly
 * hands a list of timed stops to a BulletState, and BulletAttack moves the bullet to its landing
 * cell before Attack, so that searches from Position() start there. The lookups by cell pass
 * through CanHit, which subclasses use for their own searches as well.
 */
#include "battle/projectiles/Bullet.h"

#include "battle/ai/BattleStates.h"
#include "engine/base/ClassInfo.h"

namespace orvanta {

static const Registered<Bullet> registered;

Bullet::~Bullet() = default;

void Bullet::Deploy(int64_t time) {
    MarkDeployed(time);
    TakeUnitIndex(time);
    ShowModel();
}

void Bullet::Fly(std::vector<AtCoordPair> flight, Vector3 rotateTo) {
    SetState(New<BulletState>(*this, flight, /*useRotateTo=*/false, rotateTo));
}

void Bullet::SetBulletTarget(int64_t at, int64_t interval) {
    // This form has no victim: the bullet lands where it already is, at the given time.
    SetTarget(nullptr);
    SetSplashCoord();
    Fly({{at, Position(), interval}});
}

void Bullet::BulletAttack(int64_t time) {
    // NextAction must be set here. The floor matters below zero: -0.3 belongs to cell -1, while a
    // bare cast would give 0.
    const Vector3& point = NextAction->Destination;
    SetPosition({static_cast<int32_t>(std::floor(point.x)), static_cast<int32_t>(std::floor(point.z))});
    Attack(time);
}

void Bullet::BulletAttackActionPlanned(int64_t attackAt) {
    if (HasLiveTarget()) OnAttackPlanned(attackAt, Target());
}

void Bullet::FillTargetsForUnitsSplash() {
    // Buildings are gathered for attackers' bullets only; a defender's splash takes just the army.
    if (!IsDefender()) FillSplashBuildingsTargets(GeneralPathMap());
    FillArmyInSplash(EnemySide());
}

bool Bullet::CanHit(const MapObject* candidate) const {
    const Unit* unit = AsUnit(candidate);
    // Objects already in _addedObjects are refused, so a splash does not take one twice.
    return unit && unit->IsDeployed() && !unit->IsPerk() && !_addedObjects.Contains(candidate) &&
           CanAttackTargetflyingOrGround(*unit) && HasCell(*unit);
}

bool Bullet::Contains(const Candidates& list, const MapObject* object) {
    return std::ranges::any_of(list, [&](const Handle<MapObject>& one) { return one.Get() == object; });
}

MapObject* Bullet::UnitAt(Side side, Int2 cell, const Candidates* filter) const {
    // The lists are tried in order and the first match is returned. A null filter excludes
    // nothing.
    for (const Objects* list : Army(side)) {
        if (MapObject* unit = GetUnitTargetLIST(*list, cell, filter)) return unit;
    }
    return nullptr;
}

MapObject* Bullet::GetUnitTargetLIST(const Objects& targets, Int2 searchPos, const Candidates* filter) const {
    for (const Ref<MapObject>& unit : targets) {
        if (unit->Position() == searchPos && CanHit(unit.get()) && !(filter && Contains(*filter, unit.get())))
            return unit.get();
    }
    return nullptr;
}

Vector3 Bullet::GetCurrentDamageEffectPosition() const {
    // Without such a target the effect appears at the bullet's own damage position.
    return TargetAsBattleMapObject() ? TargetAsBattleMapObject()->DamagePosition() : DamagePosition();
}

void Bullet::ShowHitOnTarget() {
    if (Target()) InstantiateDamageEffect(GetCurrentDamageEffectPosition(), Target()->GetAISortId());
}

} // namespace orvanta
