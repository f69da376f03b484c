/*
 * Works out damage and delivers it, either to one target or to the objects within a splash.
 * DealDamage heals allies, hits the target and may stun it. A splash goes in steps:
 * FillSplashCoords gives each cell its damage, the FillTargets methods sort objects into those
 * cells, and DealSplashDamage hits them. _splashCoords, _targetsCoords and _addedObjects carry the
 * state between the steps, so cells must be filled before targets, and ClearSplashData must come
 * before a new gathering. Other methods stun or freeze what was hit, pass on a shot that is under
 * way and trace a line of cells.
 */
#include "battle/combat/AttackerBattleMapObject.h"

#include "battle/ai/BattleStates.h"
#include "battle/ai/BuildingStates.h"
#include "battle/paths/UnitPath.h"
#include "battle/units/Unit.h"
#include "core/log/zoLog.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/ListSort.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Transform.h"
#include "views/map/MapObjectFactory.h"
#include "views/replay/AIVersionHelper.h"

namespace orvanta {

Hit AttackerBattleMapObject::DirectHit(int32_t damage, int64_t time) const {
    return {.Damage = damage,
            .Time = time,
            .AttackerCode = Code(),
            .Attacker = IsItAttacker(),
            .Perk = GetObjectType() == MapObjectType::Perk,
            .DamageCenterPos = GetFixedPosition(),
            .FromUnit = AsUnit(this) != nullptr};
}

// The centre is the one stored by GetSplashCoordFixed, so the cells of this splash must have been
// filled beforehand.
Hit AttackerBattleMapObject::SplashHit(int32_t damage, int64_t time) const {
    Hit hit = DirectHit(damage, time);
    hit.Splash = true;
    hit.DamageCenterPos = _lastSplashCoord;
    return hit;
}

void AttackerBattleMapObject::WarnOfForeignTarget() const {
    zoLog::Warn(this, Format("Target is not BattleMapObject. Target is {0}. Attacker is {1}. Attacker ObjId {2}",
                             ClassInfo::Of(*Target()).Name(), ClassInfo::Of(*this).Name(), ObjectId()));
}

void AttackerBattleMapObject::DealDamage(int64_t time, MapObjectType favouriteTarget) {
    if (!Target()) return;
    const Ref victim(TargetAsBattleMapObject());
    // A target of another kind only causes a warning. The healing, the self destruction check and
    // the dropping of a lost target still take place.
    if (!victim) WarnOfForeignTarget();
    HealAllies(time);
    const int32_t damage = GetDamage(favouriteTarget);
    if (victim) {
        victim->ReceiveDamage(DirectHit(damage, time));
        StunTarget(time, GetStunAffectedClasses(), victim.get(), GetFixedPosition());
    }
    CheckAttackSelfDestruction(time);
    DropLostTarget();
}

int32_t AttackerBattleMapObject::GetDamage(MapObjectType favouriteTarget) {
    return AgainstTarget(Damage(), favouriteTarget);
}

bool AttackerBattleMapObject::IsFavourite(const MapObject* target, MapObjectType favouriteTarget) const {
    return target && (target->GetObjectType() == favouriteTarget || TargetIsUnitAndFavourite(target, favouriteTarget));
}

// The bonus for a favourite comes first and the wall factor applies to the result. Damage 10 with
// a bonus of 3 and a wall factor of 5 gives 150.
int32_t AttackerBattleMapObject::AgainstTarget(int32_t dmg, MapObjectType favouriteTarget) const {
    return GetWallDmg(Target(), IsFavourite(Target(), favouriteTarget) ? dmg * PreferedTargetDamageMod() : dmg);
}

int32_t AttackerBattleMapObject::AgainstType(int32_t dmg, const MapObject& target,
                                             MapObjectType favouriteTarget) const {
    return target.GetObjectType() == favouriteTarget ? dmg * PreferedTargetDamageMod() : dmg;
}

int32_t AttackerBattleMapObject::AgainstClass(int32_t dmg, const MapObject* target,
                                              const Names& favouriteClasses) const {
    return target && ListsClass(favouriteClasses, target->ClassId()) ? dmg * PreferedTargetDamageMod() : dmg;
}

int32_t AttackerBattleMapObject::GetWallDmg(const MapObject* target, int32_t dmg) const {
    if (!target || !target->IsWall()) return dmg;
    // The multiplier is a whole factor and the buff is in percent: 2 and 50 turn 30 damage into
    // (200 + 50) * 30 / 100 = 75. Dividing last loses the least in integer arithmetic.
    return (GetBuffedProperty("WallsDmgMultipler", 1) * 100 + GetBuffedProperty("WallsDmgMultiplerBuff")) * dmg / 100;
}

int32_t AttackerBattleMapObject::GetDamageForFavouriteTarget(int32_t dmg, const MapObject& target,
                                                             MapObjectType favouriteTarget,
                                                             const Names& favouriteClasses) const {
    dmg = AgainstType(dmg, target, favouriteTarget);
    // The wall factor for splashes depends on the AI version; without it walls take the same as
    // other objects.
    return AIVersionHelper::WallDmgFix() ? GetWallDmg(&target, dmg) : dmg;
}

void AttackerBattleMapObject::HealAllies(int64_t time) {
    if (HealAttack() == 0) return;
    const bool defends = IsDefender();
    HealUnitsGroup(time, defends ? DefendersUnitsTargets : UnitsTargets);
    // Only the attacking side has squad groups to heal.
    if (!defends) HealUnitsGroup(time, SquadUnitsTargets);
    HealUnitsGroupList(time, defends ? DefenderHeroes : AttackerHeroes);
}

void AttackerBattleMapObject::HealUnitsGroup(int64_t time, const Groups* in_unitsGroup) {
    for (const Objects* list : Lists(in_unitsGroup)) HealUnitsGroupList(time, list);
}

void AttackerBattleMapObject::HealUnitsGroupList(int64_t time, const Objects* in_unitsList) {
    for (size_t i = 0; in_unitsList && i < in_unitsList->size(); ++i) { // A hit may shorten the list.
        Unit* ally = AsUnit((*in_unitsList)[i].get());
        // The healer does not heal itself, and allies that are not deployed, not alive or not of
        // the Unit type are passed over.
        if (!ally || ally == this || !ally->DeployedAndAlive() || ally->GetObjectType() != MapObjectType::Unit)
            continue;
        // Squares are compared, which saves a root. An ally exactly on the radius is still healed.
        if (Position().GetDistanceSquared(ally->Position()) > HealAttackRadiusSqr()) continue;
        // Healing travels the same way as damage, through ReceiveDamage. The perk mark is taken
        // off even when the healer is a perk.
        Hit heal = DirectHit(HealAttack(), time);
        heal.Perk = false;
        ally->ReceiveDamage(heal);
    }
}

void AttackerBattleMapObject::FillSplashCoords(int32_t reductionCoeff, int32_t splashRadius, int32_t damage) {
    // Minus one stands for the attacker's own radius, and likewise for its own damage in the next
    // line.
    const int32_t radius = splashRadius == -1 ? SplashRadius() : splashRadius;
    const int32_t full = damage == -1 ? GetDamageForSplash() : damage;
    _splashCoords.Clear();
    // Must be set before the loop, which tests every cell against it. The added one keeps cells
    // exactly on the radius inside: radius 2 gives a limit of 5, so (2, 0) with 4 is in and (2, 1)
    // with 5 is out, leaving 13 cells.
    _squareRadius = radius * radius + 1;
    const Int2 centre = GetSplashCoordFixed();
    for (int32_t x = -radius; x <= radius; ++x) {
        for (int32_t y = -radius; y <= radius; ++y) {
            if (CheckIfSplashDoesntReachCoord(x, y)) continue;
            const Int2 cell = centre + Int2(x, y);
            // A coefficient of 1 means no reduction at all. Otherwise only the centre takes full
            // damage, and the ring of a cell is the larger of its two distances, so (1, 1) lies in
            // ring 1.
            const bool isFull = reductionCoeff == 1 || cell == centre;
            _splashCoords.Set(cell,
                              isFull ? full : DamageOfRing(std::max(std::abs(x), std::abs(y)), reductionCoeff, full));
        }
    }
}

// The product starts from the coefficient itself, so with 75 the first ring takes 56 percent.
int32_t AttackerBattleMapObject::DamageOfRing(int32_t ring, int32_t reductionCoeff, int32_t damage) const {
    // A fixed splash damage replaces the percentage, whatever the ring.
    if (FixedSplashDamage() >= 1) return FixedSplashDamage();
    // A negative coefficient counts as zero, which leaves nothing for the rings around the centre.
    const int32_t factor = std::max(reductionCoeff, 0);
    int32_t percent = factor;
    // The fraction is dropped at every step: 75 becomes 56 in ring 1 and 42 in ring 2, so 200
    // damage comes to 84 there.
    for (int32_t i = 0; i < ring; ++i) percent = percent * factor / 100;
    return percent * damage / 100;
}

bool AttackerBattleMapObject::CheckIfSplashDoesntReachCoord(int32_t x, int32_t y) const {
    return IsOutsideWiderSplash(x, y, 0);
}

bool AttackerBattleMapObject::IsOutsideWiderSplash(int32_t x, int32_t y, int32_t extra) const {
    // Until a radius has been set, no cell is outside. The extra widens the squared radius, not
    // the radius: with radius 2 and extra 3 the limit is 8, so (2, 1) is in and (2, 2) is out.
    return _squareRadius && x * x + y * y >= *_squareRadius + extra;
}

// More than a getter: it also stores the centre that SplashHit later puts into each hit.
Int2 AttackerBattleMapObject::GetSplashCoordFixed() {
    const Int2 centre = ClosestSplashCoord() ? GetClosestCoordToSplashCoord() : splashCoord;
    _lastSplashCoord = centre.ToVector3_XZ();
    return centre;
}

// Does not apply when the attacker stands on the splash cell itself.
bool AttackerBattleMapObject::ClosestSplashCoord() const {
    return GetProperty("closest_splash_coord") && Position() != splashCoord;
}

Int2 AttackerBattleMapObject::GetClosestCoordFromTargetToPos(const MapObject* target, Int2 defaultResult) const {
    if (!target || (target->Width() == 1 && target->Height() == 1)) return defaultResult;
    const std::vector<Int2> cells = target->GetObjectCoords();
    // The given cell is replaced only if it belongs to the target; a cell elsewhere is returned
    // unchanged.
    if (std::ranges::none_of(cells, [&](Int2 cell) { return Int2::Equals(cell, defaultResult); })) return defaultResult;
    const Int2 own = Position();
    Int2 best = defaultResult;
    for (const Int2 cell : cells) {
        // Looks for the target's cell nearest to the attacker, leaving out the attacker's own.
        // From (0, 0), a given cell (4, 4) yields to (3, 3), since 18 is less than 32. On a tie
        // the earlier cell stays.
        if (cell != own && own.GetDistanceSquared(cell) < own.GetDistanceSquared(best)) best = cell;
    }
    return {best.x, best.y, defaultResult.Inited};
}

// Objects left in _addedObjects would be skipped by the next gathering, so both maps are emptied
// together. The cell damages stay.
void AttackerBattleMapObject::ClearSplashData() {
    _targetsCoords.Clear();
    _addedObjects.Clear();
}

void AttackerBattleMapObject::AddSplashTarget(MapObject& target, Int2 cell) {
    // The object is noted even if its cell lies outside the splash; it is then not looked at again
    // but takes no damage.
    _addedObjects.Set(&target, cell);
    if (_splashCoords.Contains(cell)) _targetsCoords[cell].emplace_back(&target);
}

bool AttackerBattleMapObject::HasCell(const MapObject& unit) const {
    if (unit.Position().Inited) return true;
    zoLog::Error(this, Format("Target Position is not inited. Our code = {0} Target.Code = {1}", Code(), unit.Code()));
    return false;
}

void AttackerBattleMapObject::FillTargetsForBuildingsSplash() {
    FillTargetsForBuildingsSplashForTargets(UnitsTargets);
    FillTargetsForBuildingsSplashForTargets(SquadUnitsTargets);
    FillTargetsForBuildingsSplashForTargetsLIST(AttackerHeroes);
}

void AttackerBattleMapObject::FillTargetsForUnitsSplash() {
    // The path is looked up by the attacker's own code, and without one no buildings are gathered.
    FillSplashBuildingsTargets(UnitPath::GetPath(Code()));
    FillTargetsForBuildingsSplashForTargets(DefendersUnitsTargets);
    FillTargetsForBuildingsSplashForTargetsLIST(DefenderHeroes);
}

void AttackerBattleMapObject::FillTargetsForBuildingsSplashForTargets(const Groups* targets) {
    for (const Objects* list : Lists(targets)) FillTargetsForBuildingsSplashForTargetsLIST(list);
}

void AttackerBattleMapObject::FillTargetsForBuildingsSplashForTargetsLIST(const Objects* targets) {
    if (!targets) return;
    for (const Ref<MapObject>& target : *targets) {
        const Unit* unit = AsUnit(target.get());
        // A unit that was already added is skipped, so one listed in several groups is hit once.
        if (!unit || !unit->IsDeployed() || unit->IsPerk() || _addedObjects.Contains(target.get())) continue;
        if (CanAttackTargetflyingOrGround(*unit) && HasCell(*unit)) AddSplashTarget(*target, unit->Position());
    }
}

// A building under several cells is hit once, at the first of those with the highest damage.
void AttackerBattleMapObject::FillSplashBuildingsTargets(const UnitPath* unitPath) {
    if (!unitPath) return;
    for (const auto& [cell, damage] : _splashCoords) {
        // The bounds are tested on the cell as it is, before the offset is taken off to look up
        // the building.
        if (!unitPath->IsCoordWithinMap(cell.x) || !unitPath->IsCoordWithinMap(cell.y)) continue;
        const Int2 place = unitPath->SubtractOffset(cell);
        MapObject* building = unitPath->OriginalMapObjectsByPosition(place.x, place.y).get();
        if (!As<BattleMapObject>(building)) continue;
        if (const Int2* before = _addedObjects.Find(building)) {
            if (_splashCoords.Get(*before, 0) >= damage) continue;
            // The building leaves its weaker cell before it joins the stronger one, otherwise it
            // would be hit in both. Found first at 56 and then at 100, it ends up with 100 only.
            std::erase(_targetsCoords[*before], building);
            _addedObjects.Remove(building);
        }
        if (CanAttackTargetflyingOrGround(*building)) AddSplashTarget(*building, cell);
    }
}

// Returns a separate list, so hits dealt while walking through it do not disturb the maps it came
// from.
std::vector<AttackerBattleMapObject::SplashVictim> AttackerBattleMapObject::SplashVictims(bool byDeployTime) const {
    std::vector<SplashVictim> victims, ofCell;
    for (const auto& [cell, targets] : _targetsCoords) {
        const int32_t* damage = _splashCoords.Find(cell);
        if (!damage) continue;
        ofCell.clear();
        for (const Handle<MapObject>& target : targets) {
            if (auto* object = As<BattleMapObject>(target.Get())) ofCell.push_back({object, *damage});
        }
        // Sorting happens within one cell; the order of the cells themselves stays.
        if (byDeployTime) {
            ListSort(ofCell, [](const SplashVictim& a, const SplashVictim& b) {
                return CompareUnitsByDeployTime(*a.Object, *b.Object);
            });
        }
        std::ranges::move(ofCell, std::back_inserter(victims));
    }
    return victims;
}

void AttackerBattleMapObject::DealSplashDamage(int64_t time, MapObjectType favouriteTarget) {
    const Names stunClasses = GetStunAffectedClasses(), favouriteClasses = GetListProperty("FavouriteClasses");
    const Vector3 origin = GetFixedPosition();
    // One hit serves all victims, and only its damage changes from one to the next.
    Hit hit = SplashHit(0, time);
    for (const auto& [victim, damage] : SplashVictims()) {
        hit.Damage = GetDamageForFavouriteTarget(damage, *victim, favouriteTarget, favouriteClasses);
        victim->ReceiveDamage(hit);
        // The stun follows the damage, so StunTarget judges the unit in the state the hit left it
        // in.
        StunTarget(time, stunClasses, victim.get(), origin);
        FreezeMilitaryBuilding(time, victim.get());
        OnSplashDamage(time, *victim);
    }
}

void AttackerBattleMapObject::StunTarget(int64_t time, const Names& stunAffectedClasses, BattleMapObject* target,
                                         Vector3 attackerPos) {
    Unit* unit = AsUnit(target);
    if (!unit || !unit->CanBeTarget() || !ListsClass(stunAffectedClasses, unit->ClassId())) return;
    // A dead attacker uses its own stun time for that case, and the ordinary one if that is zero.
    const int32_t onDeath = HP() <= 0 ? GetBuffedProperty("stun_time_on_death") : 0;
    const int32_t length = onDeath != 0 ? onDeath : GetBuffedProperty("stun_time");
    if (length == 0) return;
    // The effect is shown only if the unit accepted the state. A length of 1500 ends the stun 1500
    // ms after the hit and shows the effect for 1.5 seconds.
    if (!unit->SetToDisruptedState({{.At = time + length, .Coord = unit->Position()}}, attackerPos, /*canMove=*/false))
        return;
    const Transform* point = unit->DamagePoint();
    ShowEffect({.Code = std::string(STUN_EFFECT_CODE),
                .Position = point ? point->Position() : unit->GetFixedPosition(),
                .TargetId = unit->GetAISortId(),
                .Seconds = static_cast<float>(length) / 1000});
}

bool AttackerBattleMapObject::SetToDisruptedState(std::vector<AtCoordPair> coords, Vector3 attackerPosition,
                                                  bool canMove) {
    Vector3 rotateTo;
    // While ObjectForSingleAction is set, no second double is made. With nothing pending, rotateTo
    // stays a zero vector.
    if (!ObjectForSingleAction && NeedFinishLastAction()) {
        rotateTo = NextAction->UseRotateTo ? NextAction->RotateTo : NextAction->Destination;
        HandOverPendingShot();
    }
    SetState(New<DisruptedState>(*this, coords, attackerPosition, canMove, rotateTo));
    return true;
}

// A shot that is under way still lands: an unseen double of the shooter delivers it.
void AttackerBattleMapObject::HandOverPendingShot() {
    const Ref<Unit> substitute = _mapObjectFactory->CreateUnit(Code());
    if (!substitute) return;
    if (IsBattleOrReplay()) substitute->SetState(New<WaitingState>(*substitute));
    substitute->IgnoreAIInStateMachine = true;
    CopyTargets(*substitute);
    substitute->SetTarget(Target());
    substitute->SetNewSplashCoord(splashCoord);
    substitute->SetPosition(Position());
    // The double gets a copy, so that changing its animation speed and receiver leaves the
    // shooter's own action alone.
    substitute->NextAction = New<AIAction>(*NextAction);
    substitute->NextAction->KeepLastAnimationSpeed = true;
    // Without a new receiver the action would still be carried out on the shooter.
    substitute->NextAction->Action = NextAction->Action.WithReceiver(substitute.get());
    ObjectForSingleAction = substitute;
}

void AttackerBattleMapObject::FreezeMilitaryBuilding(int64_t time, MapObject* target) {
    if (!target || target->IsDestroyed() || target->GetObjectType() != MapObjectType::Military) return;
    const int32_t onDeath = HP() < 1 ? GetBuffedProperty("BuildingFreezeTimeOnDeath") : 0;
    const int32_t length = onDeath != 0 ? onDeath : GetBuffedProperty("BuildingFreezeTime");
    if (length < 1) return;
    const int64_t frozenTill = target->FreezedTill();
    target->LastActionAt = time;
    target->SetState(
        New<DeactivatedState>(*target, frozenTill >= 1 ? std::max(frozenTill, time + length) : time + length, length));
    InstantiateDamageEffect(target->GetFixedPosition(), target->ObjectId(), nullptr, static_cast<float>(length) / 1000);
}

void AttackerBattleMapObject::TryApplyKronosAttackPerk(int64_t time) {
    if (!GetProperty("EnableKronosAttackPerk")) return;
    Unit* perk = Summon({.Code = GetBuffedProperty("KronosPerkCode"),
                         .At = time,
                         .Cell = Position(),
                         .Defender = IsDefender(),
                         .SetState = true});
    // Ties the summoned perk to its attacker; Summon may return nothing.
    if (perk) perk->Summoner = this;
}

std::vector<Int2> AttackerBattleMapObject::GetPathBresenham(Int2 from, Int2 to, bool includeFrom, int32_t maxPath,
                                                            const Callback<bool(Int2)>& stopFilter) {
    std::vector<Int2> cells;
    if (includeFrom) cells.push_back(from);
    // The limit counts the first cell too, and the check inside the loop would come too late for a
    // limit of 1.
    if (includeFrom && maxPath == 1) return cells;
    const Int2 way = to - from, diagonal = Signs(way);
    const int32_t longest = std::max(std::abs(way.x), std::abs(way.y)),
                  shortest = std::min(std::abs(way.x), std::abs(way.y));
    const Int2 straight = std::abs(way.x) > std::abs(way.y) ? Int2(diagonal.x, 0) : Int2(0, diagonal.y);
    Int2 cell = from;
    // Each step goes along the longer axis, and the error tells when to move on the shorter one as
    // well. From (0, 0) to (4, 2) the cells are (1, 0), (2, 1), (3, 1) and (4, 2).
    for (int32_t step = 0, error = longest / 2; step < longest; ++step) {
        error -= shortest;
        cell = cell + (error < 0 ? diagonal : straight);
        if (error < 0) error += longest;
        // The cell that stops the walk is not part of the path.
        if (stopFilter(cell)) break;
        cells.push_back(cell);
        // A limit of zero or less never equals the size here, so it leaves the path unlimited.
        if (std::ssize(cells) == maxPath) break;
    }
    return cells;
}

} // namespace orvanta
