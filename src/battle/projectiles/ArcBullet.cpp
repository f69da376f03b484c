/*
 * Finds targets and works out damage for bullets that jump from victim to victim or choose their
 * own mark. For the plain arc, PerformAttack remembers the victim and hurts it, then the landing
 * code of BouncerBullet calls SearchForTarget, which skips the remembered ones and weakens the
 * damage. The self-directed kind uses the same search before its only flight, but excludes what
 * the list shared by its volley holds. The last two classes differ in how their damage is worked
 * out.
 */
#include "battle/projectiles/ArcBullet.h"

#include "battle/results/BattleLogBuilder.h"
#include "engine/base/ClassInfo.h"
#include "scripting/lua/MapObjectCachedValueSource.h"
#include "views/replay/AIVersionHelper.h"

namespace orvanta {

static const Registered<ArcBullet> registeredArcBullet;
static const Registered<ArcBulletSelfDirected> registeredArcBulletSelfDirected;
static const Registered<ZeusBullet> registeredZeusBullet;
static const Registered<HeroSpecialBullet> registeredHeroSpecialBullet;

ArcBullet::~ArcBullet() = default;

int32_t ArcBullet::DamageFrom(const AttackerBattleMapObject& parent) const {
    // The base is the bullet's own Damage(), not the shooter's as in BouncerBullet; the shooter
    // only goes along to ApplyBuff.
    return _valueSource->ApplyBuff(Damage(), "Damage", parent);
}

void ArcBullet::SetupBullet(AttackerBattleMapObject* parent, int64_t time) {
    Owner = parent;
    BouncerBullet::SetupBullet(parent, time);
    NotifyTargetChange();
}

void ArcBullet::LogHit(int64_t time) const {
    const Unit* unit = AsUnit(Target());
    // Needs a target. One that is no unit is logged by its object id.
    LogAct(time, UnitLogAction::A, unit ? unit->UnitIndex : Target()->ObjectId());
}

void ArcBullet::PerformAttack(int64_t time) {
    if (!Target()) return;
    // SearchForTarget relies on this entry twice: to leave the victim out and to widen the reach
    // by its width.
    RememberTarget(*Target());
    // The rule version decides both the log and the damage: either the victim is logged and hurt
    // directly, or a plain entry is logged and the damage goes out as a splash around the victim's
    // cell.
    if (AIVersionHelper::ArcBombAndSplashFixed()) {
        LogHit(time);
        DealDamage(time, GetFavouriteTarget());
    } else {
        LogAct(time, UnitLogAction::A);
        splashCoord = Target()->Position();
        SplashAround(time, 1, GetCells("DamageSplashRadius"), Damage());
    }
    CheckAttackSelfDestruction(time);
    ShowHitOnTarget();
}

void ArcBullet::SearchForTarget() {
    const MapObject* last = _rememberedTargets.empty() ? nullptr : _rememberedTargets.back().Get();
    // A wide victim must not use up the reach: with a splash radius of 4 and a last victim 3 wide,
    // the radius is 4 + (3 + 1) / 2 = 6. It is passed on squared, as 36, to match the squared
    // distances.
    const int32_t radius = SplashRadius() + (last ? (last->Width() + 1) / 2 : 0);
    if (MapObject* next = FindNextTarget(radius * radius, SearchCentre())) {
        SetTarget(next);
        splashCoord = next->Position();
        // The loss builds up, since each jump starts from the damage already reduced: at 80
        // percent, 100 becomes 80, then 64, then 51 with the fraction cut off. When nothing is
        // found the target stays empty and the flight ends.
        SetDamage(Damage() * GetBuffedProperty("DamageMultiplier") / 100);
    }
    NotifyTargetChange();
}

MapObject* ArcBullet::FindNextTarget(int32_t maxDistanceSqr, Int2 position) const {
    const std::vector<MapObject*> found = FindClosestOfEachKind(maxDistanceSqr, position);
    // The first kind with a candidate wins, not the nearest of all: an attacker's arc takes a unit
    // 5 cells away before a hero 1 cell away.
    return found.empty() ? nullptr : found.front();
}

std::vector<MapObject*> ArcBullet::FindClosestOfEachKind(int32_t maxDistanceSqr, Int2 position) const {
    const auto units = [&](const Groups* groups) {
        return FindClosestUnitDictionary(groups, position, maxDistanceSqr);
    };
    const auto heroes = [&](const Objects* list) { return FindClosestUnit(list, position, maxDistanceSqr); };
    // The order of these lists is the order of preference in FindNextTarget. Kinds with nothing in
    // range leave a null, which is erased so that callers can use every entry.
    std::vector found = IsDefender()
                            ? std::vector{units(UnitsTargets), units(SquadUnitsTargets), heroes(AttackerHeroes)}
                            : std::vector{units(DefendersUnitsTargets), heroes(DefenderHeroes),
                                          FindClosestBuilding(position, maxDistanceSqr)};
    std::erase(found, nullptr);
    return found;
}

// A unit of a lower code is taken even when one of a higher code is nearer.
MapObject* ArcBullet::FindClosestUnitDictionary(const Groups* targets, Int2 from, int32_t maxDistanceSqr) const {
    for (const Objects* list : Lists(targets)) {
        if (MapObject* unit = FindClosestUnit(list, from, maxDistanceSqr)) return unit;
    }
    return nullptr;
}

// The range includes its rim, and of two that are equally near the later wins.
MapObject* ArcBullet::FindClosestUnit(const Objects* targets, Int2 from, int32_t maxDistanceSqr) const {
    if (!targets) return nullptr;
    MapObject* closest = nullptr;
    for (const Ref<MapObject>& unit : *targets) {
        const int32_t distance = unit->Position().GetDistanceSquared(from);
        if (distance > maxDistanceSqr || !CanHit(unit.get()) || Contains(Excluded(), unit.get())) continue;
        closest = unit.get();
        // Each find narrows the range for the rest. With squared distances 16, 9 and 9 the third
        // unit is returned, because 9 > 9 does not reject it.
        maxDistanceSqr = distance;
    }
    return closest;
}

// Here the rim is left out, and the earlier wins.
MapObject* ArcBullet::FindClosestBuilding(Int2 from, int32_t maxDistanceSqr) const {
    if (!BuildingsTargets) return nullptr;
    MapObject* closest = nullptr;
    for (const auto& [id, building] : *BuildingsTargets) {
        const int32_t distance = building->Position().GetDistanceSquared(from);
        if (distance >= maxDistanceSqr || building->IsWall() || !CanBeStruck(*building) ||
            Contains(Excluded(), building.get()))
            continue;
        closest = building.get();
        maxDistanceSqr = distance;
        // Under the other rule version the scan stops at the first building that passes, however
        // near a later one may be.
        if (!AIVersionHelper::ArcBulletGetsClosestBuilding()) break;
    }
    return closest;
}

void ArcBullet::BulletAttackActionPlanned(int64_t attackAt) {
    BouncerBullet::BulletAttackActionPlanned(attackAt);
    // Until the model exists the plan is kept, and AfterInstantiate shows its effect.
    if (!_instantiated) _attackEffectOnInstantiate = {attackAt, Target()};
}

void ArcBullet::AfterInstantiate() {
    BouncerBullet::AfterInstantiate();
    _instantiated = true;
    // The exchange empties the store, so the kept effect is shown once. A target that has gone by
    // now shows none.
    const auto [at, target] = std::exchange(_attackEffectOnInstantiate, {});
    if (target) RefreshEffectControllerOnAttackPlanned(at, target.Get());
}

MapObject* ArcBulletSelfDirected::GetTarget() {
    // Two passes: within the inner range the order of kinds decides, and only if that gives
    // nothing is the nearest of all kinds sought in the full attack range. The choice joins the
    // volley's list, so the next rocket skips it.
    const int32_t preferred = AttackRangeTargetSelectable();
    MapObject* target = FindNextTarget(preferred * preferred, SearchCentre());
    if (!target) target = FindNextClosestTarget(AttackRange() * AttackRange(), SearchCentre());
    if (target) _rememberedBulletsTargets->emplace_back(target);
    return target;
}

MapObject* ArcBulletSelfDirected::FindNextClosestTarget(int32_t maxDistanceSqr, Int2 position) const {
    const std::vector<MapObject*> found = FindClosestOfEachKind(maxDistanceSqr, position);
    const auto distance = [&](const MapObject* one) { return one->Position().GetDistanceSquared(position); };
    const auto closest = std::ranges::min_element(found, {}, distance);
    // An empty list gives end(), so that is tested first. The rim is left out here: at a range of
    // 10, a unit with a squared distance of 100 passes FindClosestUnit but is refused.
    return closest != found.end() && distance(*closest) < maxDistanceSqr ? *closest : nullptr;
}

void ArcBulletSelfDirected::Deploy(int64_t time) {
    SetupBullet(As<AttackerBattleMapObject>(Summoner.Get()), time);
}

void ArcBulletSelfDirected::SetupBullet(AttackerBattleMapObject* parent, int64_t time) {
    if (!parent) return End(time);
    Launch(*parent, time);
    // An override is not entered in the volley's list, while GetTarget enters its choice even if
    // the next test then ends the rocket.
    MapObject* target = OverrideTarget ? OverrideTarget.Get() : GetTarget();
    if (!target || !target->CanBeTarget()) return End(time);
    Hop(time, *target);
    FirstPointing = false;
    NotifyTargetChange();
}

void ArcBulletSelfDirected::PerformAttack(int64_t time) {
    // The target may have died during the flight; then the rocket ends without a log entry or a
    // hit.
    if (!HasLiveTarget()) return End(time);
    LogHit(time);
    ShowHitOnTarget();
    DealDamage(time, GetFavouriteTarget());
}

int32_t ZeusBullet::GetDamage(MapObjectType favouriteTarget) {
    return AgainstClass(Damage(), Target(), GetListProperty("FavouriteClasses"));
}

int32_t HeroSpecialBullet::DamageFrom(const AttackerBattleMapObject& parent) const {
    // The property counts ten-thousandths: 2500 gives a share of 0.25, and a damage of 130 becomes
    // 32.5, floored to 32.
    const float share = static_cast<float>(parent.GetBuffedProperty("BulletDamagePercent")) / 10000;
    return static_cast<int32_t>(std::floor(share * static_cast<float>(parent.GetBuffedProperty("Damage"))));
}

} // namespace orvanta
