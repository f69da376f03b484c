/*
 * Sends a bullet along a straight line through its target's cell and beyond, hitting what it meets
 * there. SetupBullet plans the whole flight at once as a list of timed cells. Attack looks for a
 * victim on the bullet's current cell, and PerformAttack deals direct damage or, with a splash
 * radius, a splash. The Helios kind works out its damage just before it strikes, from its own base
 * and its hero. The hunter needs no victim, splashes cell by cell and spends a full AttackSpeed on
 * each cell.
 */
#include "battle/projectiles/BlastBullet.h"

#include "battle/heroes/HeliosHero.h"
#include "battle/paths/MapGeometry.h"
#include "battle/paths/UnitPath.h"
#include "engine/base/ClassInfo.h"
#include "views/battle/BattleMapView.h"
#include "visuals/heroes/HeroHeliosHunterBulletViewController.h"

namespace orvanta {

static const Registered<BlastBullet> registeredBlastBullet;
static const Registered<HeliosBullet> registeredHeliosBullet;
static const Registered<HunterBullet> registeredHunterBullet;

BlastBullet::~BlastBullet() = default;

void BlastBullet::SetupBullet(AttackerBattleMapObject* parent, int64_t time) {
    Owner = parent;
    // The position has to be set before the line is worked out, since both the way and its end are
    // measured from it.
    SetPosition(parent->Position());
    Deploy(time);
    // HeliosBullet only stores its summoner here and leaves the damage until it strikes.
    SetBulletDamage(*parent);
    _attackerCodeForStats = parent->Code();
    _savedTarget = parent->Target();
    if (!_savedTarget) return;
    const Int2 first = _savedTarget->Position(), way = first - Position(), end = EndOfLine(*_savedTarget);
    const std::vector<Int2> beyond = GetPath(first, end);
    // A diagonal step counts as one cell, and the floor of 1 keeps the interval from being divided
    // by zero when shooter and target share a cell.
    const int32_t cellsToFirstTarget = std::max({std::abs(way.x), std::abs(way.y), 1});
    // From (0,0) to a target at (3,1) is 3 cells; with 2 beyond and an AttackSpeed of 1000 the
    // interval is 1000 / 5 = 200. The stops then fall at 600, 800 and 1000 after the start.
    const int32_t interval = GetBetweenTwoCellsFlyInterval(cellsToFirstTarget + static_cast<int32_t>(beyond.size()));
    std::vector<AtCoordPair> flight{{time + cellsToFirstTarget * interval, first, interval}};
    for (const Int2 cell : beyond) flight.push_back({flight.back().At + interval, cell, interval});

    // The model flies the whole line in one move, while the rules step from cell to cell.
    const Vector3 destination = beyond.empty() ? end.ToVector3_XZ() : beyond.back().ToVector3_XZ() + _positionOffset;
    _bulletStateFlyTime = static_cast<int32_t>(flight.back().At - time);
    SetNextDestinationForced(destination);
    SetNextAtForced(flight.back().At);
    Fly(std::move(flight), destination);
}

Int2 BlastBullet::EndOfLine(const MapObject& target) const {
    const Vector3 point = target.Position().ToVector3_XZ(), way = point - Position().ToVector3_XZ();
    const float length = std::sqrt(way.x * way.x + way.z * way.z);
    // A shooter on the target's own cell gives no direction, and the division by length below
    // would fail.
    if (length <= 0.00001f) return target.Position();
    // Half the width lets the line clear a wide target. A distance of 4 and a width of 3 reach 5,
    // so a target at (10,10) seen along (3,4) puts the end at (13,14).
    const auto reach = static_cast<float>(NextTargetDistance() + target.Width() / 2);
    const auto along = [&](float start, float part) {
        return static_cast<int32_t>(std::floor(start + part / length * reach));
    };
    return {along(point.x, way.x), along(point.z, way.z)};
}

std::vector<Int2> BlastBullet::GetPath(Int2 from, Int2 to) const {
    return GetPathBresenham(from, to, /*includeFrom=*/false, FarAway);
}

MapObject* BlastBullet::FindTarget(Int2 coord) {
    MapObject* unit = UnitAt(EnemySide(), coord, nullptr);
    // Buildings are looked up only for an attacker's bullet, and only when no unit stands on the
    // cell.
    return unit || IsDefender() ? unit : BuildingAt(coord);
}

void BlastBullet::Attack(int64_t time) {
    SetTarget(FindTarget(Position()));
    // After the first attack the shooter's own target is passed over, or a building that covers
    // several cells of the line would be struck again on each.
    if (!Target() || (AttacksCounter >= 1 && _savedTarget == Target())) return;
    splashCoord = Position();
    Bullet::Attack(time);
}

void BlastBullet::PerformAttack(int64_t time) {
    const Ref victim(TargetAsBattleMapObject());
    if (!victim) return;
    if (SplashRadius() < 1) {
        victim->ReceiveDamage({.Damage = Damage(),
                               .Time = time,
                               .AttackerCode = _attackerCodeForStats,
                               .Attacker = true,
                               .DamageCenterPos = GetFixedPosition(),
                               .FromUnit = true});
    } else {
        SplashAround(time, ReductionCoefficient());
    }
    ShowHitOnTarget();
}

// Each victim goes through the virtual SetDamageToBattleMapObject, where the hunter adds its hit
// effect.
void BlastBullet::DealSplashDamage(int64_t time, MapObjectType favouriteTarget) {
    for (const auto& [victim, damage] : SplashVictims())
        SetDamageToBattleMapObject(time, *victim, GetDamageForFavouriteTarget(damage, *victim, favouriteTarget, {}));
}

void BlastBullet::SetDamageToBattleMapObject(int64_t time, BattleMapObject& battleMapObj, int32_t dmg) {
    Hit hit = SplashHit(dmg, time);
    hit.AttackerCode = _attackerCodeForStats;
    battleMapObj.ReceiveDamage(hit);
}

void BlastBullet::BulletNoMoves(int64_t time) {
    InstantiateDamageEffect(GetCurrentDamageEffectPosition(), GetAISortId());
    End(time);
}

int32_t HeliosBullet::HeliosBulletDamage() {
    // Worked out once and kept. SetupHeliosBulletDamage overwrites Damage() with the result, so a
    // second calculation would build on its own output. A base of 50, a damage of 200 and a hero's
    // 30 percent give 50 + 60 = 110.
    if (!_heliosBulletDamage) {
        auto* hero = As<HeliosHero>(Summoner.Get());
        _heliosBulletDamage = BaseDamage() + (hero ? Damage() * hero->GetHeliosBulletFromHeroDamage(100) / 100 : 0);
    }
    return *_heliosBulletDamage;
}

void HeliosBullet::SetupHeliosBulletDamage() {
    // The exchange lets the multiplier count once: with 3 and a damage of 110, the first strike
    // deals 330 and later ones 110.
    SetDamage((std::exchange(_isFirstAttack, false) ? FirstTargetMultiplier() : 1) * HeliosBulletDamage());
}

void HeliosBullet::PerformAttack(int64_t time) {
    SetupHeliosBulletDamage();
    BlastBullet::PerformAttack(time);
}

bool HunterBullet::ExtendBulletVisualLifeAfterDestroy() const {
    return BattleView() && !BattleView()->IsRuzozCampaign();
}

int32_t HunterBullet::NextTargetDistance() const {
    return MapGeometry::MapDiagonal();
}

std::vector<Int2> HunterBullet::GetPath(Int2 from, Int2 to) const {
    const UnitPath* map = UnitPath::GetPath(Code());
    // Without a path map nothing lies beyond the target, so the flight has the target's cell as
    // its single stop.
    if (!map) return {};
    return GetPathBresenham(from, to, /*includeFrom=*/false, FarAway, [map](Int2 cell) {
        if (!MapGeometry::IsInBuildableArea(cell.x, cell.y)) return true;
        const MapObjectType type = map->GetPointType(cell);
        return type == MapObjectType::Closed || type == MapObjectType::Unknown;
    });
}

void HunterBullet::Attack(int64_t time) {
    // Unlike the base, this goes on without a victim, so empty cells get their splash too.
    splashCoord = Position();
    Bullet::Attack(time);
}

void HunterBullet::PerformAttack(int64_t time) {
    if (SplashRadius() <= 0) return;
    SetupHeliosBulletDamage();
    SplashAround(time, ReductionCoefficient());
}

void HunterBullet::SetDamageToBattleMapObject(int64_t time, BattleMapObject& battleMapObj, int32_t dmg) {
    HeliosBullet::SetDamageToBattleMapObject(time, battleMapObj, dmg);
    auto* view = ControllerAs<HeroHeliosHunterBulletViewController>();
    // AddOnce comes last on purpose: a splash from a neighbouring cell must not use up the one
    // effect a victim gets when the bullet is on its cell.
    if (view && battleMapObj.Position() == Position() && AddOnce(_damagedTargets, battleMapObj))
        view->MakeDamageVfx(battleMapObj.DamagePosition());
}

} // namespace orvanta
