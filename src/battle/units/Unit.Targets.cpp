/*
 * Picks what a unit fights and tests whether it can reach it. An attacker takes its target from
 * its path, while the turn towards defenders scans lists and keeps the nearest candidate that
 * passes the filter. Those scans write the unit's target and splash centre as they go, so a caller
 * that may want the old pair back has to save it first. A controlled target works through the path
 * map instead: it is forced into the map, and the path handler is called afterwards.
 */
#include "battle/units/Unit.h"

#include "battle/ai/BattleStates.h"
#include "battle/paths/UnitPath.h"
#include "config/ClassIds.h"
#include "config/ConfigConstants.h"
#include "config/GlobalConstants.h"
#include "views/battle/BattleMapView.h"
#include "views/replay/AIVersionHelper.h"

namespace orvanta {

// An attacker does not look around: its target is what its path map puts at the end of its path, or in its way.
void Unit::SearchForTarget() {
    // Kept because the reset drops the target, and the bubble is refreshed only when the new
    // target differs from this one.
    const MapObject* before = Target();
    ResetTargetAndCoord();
    if (CanMoveBattle()) return;
    const Int2 end = FinalPoint();
    // The end counts as reached once its object can be hit from here, even with cells left to
    // walk. Otherwise the next cell is looked up, and it gives a target only if something stands
    // there.
    const bool hasArrived = end.Inited && (CanAttackFinalTargetForPosition(Position()) || IsEndOfPath());
    if (const Int2 cell = hasArrived ? end : NextPoint(); cell.Inited) SetTarget(GetObjectForPosition(cell.x, cell.y));
    if (!Target()) return;
    if (SplashRadius() >= 1) SetSplashCoord();
    if (Target() != before) TargetUpdateBubble(*Target());
}

void Unit::SetSplashCoord() {
    splashCoord = SplashCoordToTarget() && Target() ? Target()->Position() : Position();
}

void Unit::TargetUpdateBubble(MapObject& target) {
    if (ClassId() != GlobalConstants::UnitCLassIds::MorosSpecial) target.UpdateTargetBubble(GetAISortId());
}

void Unit::Attack(int64_t time) {
    AttackerBattleMapObject::Attack(time);
    if (IsDestroyed()) return;
    OnUnitAttack();
    if (AttackDelay() < 1 || !_delayAttack) AnswerDefenders();
}

// An attacker that a defender has hit turns on the nearest defender, unless it fights one already.
void Unit::AnswerDefenders() {
    MapObject* target = Target();
    const Int2 centre = splashCoord;
    const Unit* opponent = AsUnit(target);
    const bool fightsDefender = opponent && opponent->IsDefender() && opponent->CanBeTarget();
    // GetAttackedByDefenderAndReset is reached only by an attacker that is not already fighting a
    // defender, so a hit taken during such a fight is not used up here.
    if (!fightsDefender && !IsDefender() && GetAttackedByDefenderAndReset() && CheckDefendersAndAttackIfPossible())
        return;
    SetTarget(target);
    splashCoord = centre;
    if (fightsDefender && !CanAttackTarget()) ResetTargetAndCoord();
    Unit* victim = AsUnit(Target());
    if (IsDefender() && victim && !victim->IsDestroyed()) victim->AttackedByDefender = true;
}

bool Unit::CheckDefendersAndAttackIfPossible() {
    if (IsDefender() || IsHealer() || IgnoreDefenders() || (!IsFlying() && IsCurrentPositionOccupied())) return false;
    MapObject* before = Target();
    // The heroes are scanned first and their smallest distance seeds the scan of the defending
    // units, so the winner is the nearest of both groups.
    SetMinDistanceTarget(SetMinDistanceTargetLIST(FarAway, DefenderHeroes), DefendersUnitsTargets);
    if (HasLiveTarget() && CanAttackTarget()) {
        SetState(New<ActivationState>(*this));
        return true;
    }
    if (AIVersionHelper::ArcBombAndSplashFixed()) {
        SetTarget(before);
        SetSplashCoord();
    }
    return false;
}

bool Unit::IgnoreDefenders() {
    if (HasControlledTarget()) return true;
    const UnitPath* map = OwnPathMap();
    return map && map->HasFavouriteTarget;
}

bool Unit::CanAttackTarget() const {
    if (!Target() || ObjStateIs<DisruptedState>()) return false;
    const Unit* other = AsUnit(Target());
    if (other && other->Position() == Position()) return false;
    const int32_t distance = GetDistanceToPos(Target()->Position());
    // Reach and distance are both squares. A defender with range 5 facing a unit with range 3 gets
    // a reach of 9, so at a squared distance of 16 it may not attack, although its own 25 would
    // allow it.
    int32_t reach = GetAttackRangePow2();
    if (!other) return reach >= distance;
    // A defender never outranges the unit that it fights.
    if (IsDefender() && other->AttackRange() < AttackRange()) reach = other->AttackRange() * other->AttackRange();
    // Two heroes with a real range of 1 are measured by attack distance, which replaces any cap
    // set above. A defending hero takes the opponent's distance when that is shorter.
    if (IsHero() && other->IsHero() && RealAttackRange() == 1 && other->RealAttackRange() == 1) {
        reach = (DefenderHero && other->AttackDistance() < AttackDistance() ? other : this)->GetAttackDistancePow2();
    }
    return reach >= distance;
}

void Unit::IncreaseUnitVersusUnitRange() {
    if (RealAttackRange() != 1) return;
    SetRange(1 + (IsDefender() ? ConfigConstants::range_increase_defender_units
                               : ConfigConstants::range_increase_attacker_units));
}

bool Unit::CanBeFought(const Unit& unit) const {
    return &unit != this && !unit.IsPerk() && unit.CanBeTarget() && unit._isDeployed &&
           CanAttackTargetflyingOrGround(unit);
}

// True means rejected, and a perk rejects everything.
bool Unit::FilterTarget(const MapObject& target) const {
    if (IsPerk()) return true;
    const Unit* unit = AsUnit(&target);
    return unit ? !CanBeFought(*unit) || !CheckUnit(target) : target.IsDestroyed() || !CheckBuilding(target);
}

// Of two that are equally near, the one with the larger sort id is taken.
int32_t Unit::CheckAndSaveMinDistanceTarget(int32_t minDistance, MapObject& target) {
    const int32_t distance = GetDistanceToPos(target.Position());
    // The tie is judged against the current target, which must be the one that gave minDistance.
    // With id 40 held at distance 9, a candidate at 9 with id 55 takes its place and one with id
    // 12 does not.
    const bool winsTie = distance == minDistance && Target() && Target()->GetAISortId() < target.GetAISortId();
    if (distance >= minDistance && !winsTie) return minDistance;
    SetTarget(&target);
    SetSplashCoord();
    return distance;
}

int32_t Unit::SetMinDistanceTargetLIST(int32_t minDistance, const Objects* targets) {
    if (!targets) return minDistance;
    for (const Ref<MapObject>& target : *targets) {
        if (!FilterTarget(*target)) minDistance = CheckAndSaveMinDistanceTarget(minDistance, *target);
    }
    return minDistance;
}

int32_t Unit::SetMinDistanceTarget(int32_t minDistance, const Groups* targets) {
    if (!targets) return minDistance;
    for (const auto& [code, list] : *targets) minDistance = SetMinDistanceTargetLIST(minDistance, &list);
    return minDistance;
}

int32_t Unit::SetMinDistanceTargetForBuildings(int32_t minDistance, const Buildings* targets) {
    if (!targets) return minDistance;
    for (const auto& [id, building] : *targets) {
        if (!FilterTarget(*building)) minDistance = CheckAndSaveMinDistanceTarget(minDistance, *building);
    }
    return minDistance;
}

void Unit::InitFavourites() {
    if (IsDefender() || _favourites || FavouriteClass() == 0) return;
    // The empty list is set before the view is looked up, so a non-null _favourites marks the work
    // as done and later calls return at once.
    _favourites = std::make_shared<Objects>();
    const BattleMapView* view = IsBattleOrReplay() ? BattleView() : nullptr;
    if (!view) return;
    if (const auto* ofClass = view->BuildingsByClass().Find(FavouriteClass())) _favourites = *ofClass;
    if (UnitPath* map = OwnPathMap()) map->SetForcedTargets(_favourites);
}

bool Unit::HasFavouriteTargetByClass() {
    InitFavourites();
    return _favourites && !_favourites->empty();
}

MapObject* Unit::GetUnitFavouriteTarget() {
    if (!HasFavouriteTargetByClass()) return nullptr;
    MapObject* nearest = nullptr;
    int32_t least = FarAway;
    for (const Ref<MapObject>& building : *_favourites) {
        const int32_t distance = GetDistanceToPos(building->Position());
        if (distance >= least || FilterTarget(*building)) continue;
        nearest = building.get();
        least = distance;
    }
    return nearest;
}

bool Unit::SaveControlTarget(MapObject& target, int64_t targetTill, bool showSpecialBubble) {
    if (!target.CanBeTarget() || ControlTarget == &target) return false;
    _targetTill = targetTill;
    _targetWas = true;
    ControlTarget = &target;
    return true;
}

bool Unit::HasControlledTarget() {
    if (ControlTarget && ControlTarget->CanBeTarget()) return true;
    // The flag makes this query clean up once after a controlled target is lost; later calls find
    // it false.
    if (_targetWas) ResetControlledTarget();
    return false;
}

void Unit::ResetControlledTarget() {
    _targetWas = false;
    _targetTill = 0;
    ControlTargetCheckNoTarget();
}

void Unit::ResetControlledTargetOnCooldown(int64_t time) {
    ResetControlledTarget();
    ClearControlledTarget();
    if (UnitPath* map = ForcedPathMap()) map->ResetForcedTarget();
    PathChangedHandler();
}

bool Unit::BeginControl() {
    if (IsDestroyed()) return false;
    // A state that cannot be interrupted costs the order, as its data is reset and not kept for
    // later. A result of true promises a non-null ControlTarget, which both callers dereference.
    if (!ObjState() || ObjState()->CanBeInterrupted()) return HasControlledTarget();
    ResetControlledTarget();
    return false;
}

void Unit::SelectControlledTarget(int64_t time) {
    if (!BeginControl()) return;
    if (UnitPath* map = ForcedPathMap()) map->SetForceTarget(*ControlTarget);
    PathChangedHandler();
    AfterSelectControlledTarget(time);
}

void Unit::SelectPriorityPoint(int64_t time) {
    if (!BeginControl()) return;
    if (UnitPath* map = ForcedPathMap()) map->SetForcePriorityPoint(ControlTarget->Position());
    PathChangedHandler();
    AfterSelectControlledTarget(time);
}

} // namespace orvanta
