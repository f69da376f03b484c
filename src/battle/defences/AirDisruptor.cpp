/*
 * Blows units away from the tower along timed cells. Beside the targets of its base class it keeps
 * each unit in range, whatever its direction, because the cone of a push may reach past the sector
 * in which the tower looks for targets. Attack aims at the target or at the splash cell, DoDamage
 * picks the units in the cone, and Push logs each one and hands it the flight that TimedCells
 * worked out.
 */
#include "battle/defences/AirDisruptor.h"

#include "battle/ai/BattleStates.h"
#include "battle/paths/MapGeometry.h"
#include "battle/results/BattleLogBuilder.h"
#include "battle/units/Unit.h"
#include "core/values/MathUtil.h"
#include "engine/base/ClassInfo.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<AirDisruptor> registered;

AirDisruptor::~AirDisruptor() = default;

// Hundredths of a cell: 141 for a diagonal step, 100 for a straight one, and 100 too when both
// cells are the same or one is unset.
int32_t AirDisruptor::GetLogicalDistance(Int2 from, Int2 to) {
    return from.Inited && to.Inited && from.x != to.x && from.y != to.y ? 141 : 100;
}

// Milliseconds for one step, rounded down. At speed 200 a straight step takes 100 * 1000 / 200 =
// 500 and a diagonal one 705. Speed 0 gives 0 instead of a division by zero.
int64_t AirDisruptor::GetMovePeriod(Int2 from, Int2 to, int32_t speed) {
    return speed != 0 ? GetLogicalDistance(from, to) * 1000 / speed : 0;
}

void AirDisruptor::CheckDistanceAndSetTargetForTurret(MapObject& unit, int64_t time) {
    InitAngles();
    if (!CheckDistanceToPosition(GetTrueDistance(unit))) return RemoveTarget(unit);
    AddOnce(_attackRangeTargets, unit);
    if (CheckDetectAngle(unit.Position().ToVector3_XZ())) SectorTurret::CheckDistanceAndSetTargetForTurret(unit, time);
}

void AirDisruptor::RemoveTarget(MapObject& target) {
    SectorTurret::RemoveTarget(target);
    std::erase(_attackRangeTargets, &target);
}

void AirDisruptor::Attack(int64_t time) {
    DelayAttackBegin();
    ++AttacksCounter;
    LogBuilding(time, BuildingLogAction::A, Target());
    DoDamage(time);
    CheckAttackSelfDestruction(time);
    // Comes last, because the log entry and DoDamage both still need the target.
    ResetTargetAndCoord();
}

void AirDisruptor::DoDamage(int64_t time) {
    if (!Target() && !splashCoord.Inited) return;
    const Vector3 origin = GetFixedPosition(), aim = (Target() ? Target()->Position() : splashCoord).ToVector3_XZ();
    const int32_t centre = IntoSector(MathUtil::AngleBetweenForwardUpWithOrigin(aim, origin));
    // Walks a copy, since RemoveTarget erases from the list and may be called while a unit is
    // being pushed.
    for (const Handle<MapObject>& unit : Candidates(_attackRangeTargets)) {
        if (!unit || !unit->CanBeTarget() || unit->ObjStateIs<ReadyToRetreatState>()) continue;
        // The angle counts to both sides: 30 makes a cone of 60 degrees.
        if (CheckAngles(unit->Position().ToVector3_XZ(), origin, centre - AttackAngle(), centre + AttackAngle()))
            Push(*unit, time);
    }
}

void AirDisruptor::Push(MapObject& unit, int64_t time) {
    const Int2 cell = unit.Position(), way = cell - Position();
    // With the tower on (10, 10), a unit on (12, 11) and a distance of 3, `way` is (2, 1) and the
    // destination (18, 14). It mainly sets the direction; TimedCells may end the flight earlier.
    const Int2 destination = cell + way * DisruptDistance();
    const auto entry = New<LogEntryAirDisruptor>();
    entry->TimeStamp = SinceBattleStart(time);
    entry->DisruptorID = GetAISortId();
    entry->DisruptorPos = Position().ToVector3_XZ();
    entry->TargetID = unit.GetAISortId();
    entry->TargetPos = cell.ToVector3_XZ();
    entry->Direction = way.ToVector3_XZ();
    entry->Destination = destination;
    BattleLogBuilder::Instance().AddDisruptorEntry(entry);

    Unit* pushed = AsUnit(&unit);
    // TimedCells returns at least one entry, so back() is valid, and the effect lasts until the
    // time of the last cell.
    const std::vector<AtCoordPair> flight = TimedCells(cell, destination, time);
    DamageEffect(entry->TargetPos, entry->TargetID, pushed ? pushed->DamagePoint() : nullptr,
                 static_cast<float>(flight.back().At - time) / 1000);
    if (pushed) pushed->SetToDisruptedState(flight, GetFixedPosition(), /*canMove=*/true);
}

std::vector<AtCoordPair> AirDisruptor::TimedCells(Int2 from, Int2 destination, int64_t time) const {
    std::vector<AtCoordPair> flight;
    for (Int2 cell : GetPathBresenham(from, destination, /*includeFrom=*/false, DisruptDistance())) {
        // The flight ends before the first cell that breaks the deployable borders or lies at or
        // beyond the attack range.
        if (MapGeometry::SetPositionWithinDeployableBorders(cell) ||
            Position().GetDistanceSquared(cell) >= GetAttackRangePow2())
            break;
        // `from` steps along with the path, so each period covers one step. At speed 200, a
        // straight step and then a diagonal one arrive 500 and 1205 ms after the push.
        const int64_t period = GetMovePeriod(std::exchange(from, cell), cell, DisruptSpeed());
        time += period;
        flight.push_back({time, cell, period});
    }
    // A unit that has nowhere to go is held on its cell for the time of one step.
    if (flight.empty()) flight.push_back({time + GetMovePeriod(from, from, DisruptSpeed()), from, 0});
    return flight;
}

void AirDisruptor::DamageEffect(Vector3 targetPos, int32_t targetId, Transform* ownerTransform, float timeToLive) {
    InstantiateDamageEffect(targetPos, targetId, ownerTransform, timeToLive, /*prolongEffect=*/true);
}

} // namespace orvanta
