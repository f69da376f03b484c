/*
 * Leads a unit over the grid and decides when it stops to attack. In battle, GetNewPath takes a
 * route from a path map chosen by the unit's code, CanMoveBattle tests the next cell, and
 * MoveToNextPoint steps onto it. Path and _pathIndex hold the route and must change together;
 * NeedNewPath and _checkPathEveryMove ask for a fresh one. Units at a military base use a general
 * map instead and walk between two points. Attack range is compared in squares of cell distances.
 */
#include "battle/units/Unit.h"

#include "battle/ai/BaseSceneStates.h"
#include "battle/ai/BattleStates.h"
#include "battle/buildings/MilitaryBaseBuilderMapObject.h"
#include "battle/paths/UnitPath.h"
#include "battle/results/BattleLogBuilder.h"
#include "config/GlobalConstants.h"
#include "debug/sections/BattleVisualDebugHelper.h"
#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

UnitPath* Unit::OwnPathMap() const {
    return UnitPath::GetPath(Code());
}

UnitPath* Unit::ForcedPathMap() const {
    return UnitPath::GetPath(UnitPath::GetForcedTargetPathMapCode(Code()));
}

UnitPath* Unit::GeneralPathMap() {
    return UnitPath::GetPath(GlobalConstants::UNITPATH_INDEX_TWO_POINTS);
}

// A controlled target has its own map, so taking or losing control changes which map answers all
// the questions below.
UnitPath* Unit::PathMapInUse() {
    return HasControlledTarget() ? ForcedPathMap() : OwnPathMap();
}

int32_t Unit::DefaultMoveSpeed() const {
    if (!_defaultMoveSpeed) _defaultMoveSpeed = GetRawValue(MOVE_SPEED_PROPERTY);
    return *_defaultMoveSpeed;
}

// Past the end it gives a default Int2; callers can tell it by Inited.
Int2 Unit::NextPoint() const {
    return _pathIndex < std::ssize(Path) ? Path[_pathIndex] : Int2();
}

// A unit that already stands on its next cell counts as finished too, since a step would not move
// it.
bool Unit::IsEndOfPath() const {
    return Position() == NextPoint() || _pathIndex >= std::ssize(Path);
}

std::string Unit::PathToString(std::span<const Int2> path) {
    std::string text;
    for (const Int2& cell : path) text += cell.ToString() + ", ";
    return text;
}

// With force the map for a controlled target is used even if the unit has none at the moment. The
// log entry is written only for a map that has to be rebuilt, and before BuildPaths runs, while
// the map is still marked dirty.
void Unit::BuildPath(bool force) {
    UnitPath* map = force ? ForcedPathMap() : PathMapInUse();
    if (!map) return;
    if (map->Dirty()) { // The server builds its wave at the same moments.
        BattleLogBuilder::Instance().AddEntryUnit(Code(), UnitIndex, LastActionAt,
                                                  {.Action = UnitLogAction::M,
                                                   .Cell = Position(),
                                                   .Hero = IsHero(),
                                                   .NotSent = !NotDeployIgnoreAndDefender(),
                                                   .Squad = SquadUnit,
                                                   .Ignore = true,
                                                   .ZergCellId = ZergCellId,
                                                   .KeySuffix = "p"});
    }
    map->BuildPaths();
}

// The route is not replaced at once; the flag makes the next GetNewPath do it.
void Unit::PathChangedHandler() {
    if (UnitPath* forced = HasControlledTarget() ? ForcedPathMap() : nullptr) forced->UseDoubleWaveRadius();
    NeedNewPath = true;
}

// A route is renewed if the last one was invalid, if someone asked for it, if it is used up, or if
// the unit stands outside the last wave of its map. A missing map also gives true.
bool Unit::ShouldGetNewPath() {
    if (_checkPathEveryMove || NeedNewPath || IsEndOfPath()) return true;
    const UnitPath* map = PathMapInUse();
    return !map || !map->IsPositionWithinTheLastWave(Position());
}

Int2 Unit::GetPriorityPoint() {
    const MapObject* favourite = GetUnitFavouriteTarget();
    return favourite ? favourite->Position() : Int2();
}

std::vector<Int2> Unit::GetNewPathInternal(bool& pathIsValid) {
    pathIsValid = false;
    UnitPath* map = PathMapInUse();
    if (!map) return {};
    // The favourite target steers the route only while no controlled target does.
    return map->GetPath(Position(), HasControlledTarget() ? Int2() : GetPriorityPoint(), pathIsValid);
}

void Unit::GetNewPath() {
    if (!_isDeployed) {
        // A request made before deployment is dropped, not kept for later.
        NeedNewPath = false;
        return;
    }
    if (ShouldGetNewPath()) {
        bool isValid = false;
        _pathIndex = 0;
        Path = GetNewPathInternal(isValid);
        // An invalid route is asked for again on the next call, even if nothing else has changed.
        _checkPathEveryMove = !isValid;
        if (BattleVisualDebugHelper::PathEnabledForUnit(ClassId())) BattleVisualDebugHelper::ShowPath(Path).Forget();
    }
    // A wall was only in the way, and the new path may lead round it.
    if (!HasLiveTarget() || (Target()->IsWall() && GetFavouriteTarget() != MapObjectType::Wall)) {
        SearchForTarget();
        NotifyTargetChange();
    }
    // This comes after the new path and the target search, because it needs both: only when no
    // target was found does the object at the end of the path get the bubble.
    if (const Int2 end = FinalPoint(); end.Inited && !Target()) {
        if (MapObject* goal = GetObjectForPosition(end.x, end.y)) TargetUpdateBubble(*goal);
    }
    NeedNewPath = false;
}

// False means stop, either because the target can be hit from here or because the next cell is
// closed. Flying units skip the cell test and with it the wall effects.
bool Unit::CanMoveBattle() {
    const UnitPath* map = PathMapInUse();
    if (!map || IsEndOfPathAndCheckAttack()) return false;
    if (IsFlying()) return true;
    const MapObjectType type = map->GetPointType(NextPoint());
    if (!SpecialCanMove(type)) return false;
    ApplyMovingToTypeEffect(type);
    return true;
}

bool Unit::SpecialCanMove(MapObjectType nextPointType) const {
    return UnitPath::WalkableType(nextPointType) || (nextPointType == MapObjectType::Wall && WallsAreWalkable());
}

// Does nothing for units that cannot cross walls. The start effect plays on the first wall cell
// only, guarded by _aboveWall, which MoveToNextPoint clears once the unit has stepped off.
void Unit::ApplyMovingToTypeEffect(MapObjectType originalType) {
    if (!WallsAreWalkable() || !IsGeneralMovingState()) return;
    if (originalType != MapObjectType::Wall)
        return EffectsControllerBaseHelper::OnStopAboveWall(EffectsController.Get(), this);
    if (!_aboveWall) EffectsControllerBaseHelper::OnStartAboveWall(EffectsController.Get(), this);
    _aboveWall = true;
    RestartAnimation();
}

// A step is diagonal when both coordinates change, and then takes the longer distance. Without a
// next cell the straight distance is used.
int32_t Unit::GetLogicalDistance(bool visual) const {
    const Int2 next = visual ? GetNextPoint() : NextPoint(), cell = Position();
    return next.Inited && next.x != cell.x && next.y != cell.y ? GlobalConstants::SquareRoot
                                                               : GlobalConstants::MovementSpeedMultiplier;
}

int64_t Unit::GetMovePeriod(bool visual) const {
    // Twice the speed halves the period. The lower bound of 1 avoids a division by zero for a unit
    // that stands still.
    return GetLogicalDistance(visual) * GlobalConstants::OneSecondTicks / std::max(MoveSpeed(), 1);
}

void Unit::StepAlongPath() {
    // The position must be set first, because NextPoint depends on the index.
    SetPosition(NextPoint());
    ++_pathIndex;
}

// Whether the unit was on a wall has to be read before the step. From wall to ground the flag is
// cleared and the animation restarted; from wall to wall the method returns early and the flag
// stays. Units that cannot cross walls have no map here and leave at the same point.
void Unit::MoveToNextPoint(int64_t time) {
    const UnitPath* map = WallsAreWalkable() ? OwnPathMap() : nullptr;
    const bool wasOnWall = map && map->IsPositionOfType(Position(), MapObjectType::Wall);
    StepAlongPath();
    if (ShouldLog() && IsBattleOrReplay() && ObjStateIs<MovingState>()) LogAct(time, UnitLogAction::M);
    OnUnitMoved();
    NoticeLastWave();
    if (!map || map->IsPositionOfType(Position(), MapObjectType::Wall)) return;
    _aboveWall = false;
    if (wasOnWall) RestartAnimation();
}

// The latest wave may know a better way for whoever walks into it.
void Unit::NoticeLastWave() {
    const UnitPath* map = _previousPosition.Inited ? PathMapInUse() : nullptr;
    if (!map || !map->IsWallOrWalkable(Position())) return;
    // Only crossing into the wave asks for a new route; a unit that moves about inside it keeps
    // the one it has.
    if (!map->IsPositionWithinTheLastWave(_previousPosition) && map->IsPositionWithinTheLastWave(Position()))
        NeedNewPath = true;
}

void Unit::MoveToNextExternalPoint(int64_t time) {
    if (!ExternalNextPoint.Inited) return;
    // Taking the point out as it is used makes it count once. The route and its index stay
    // untouched.
    SetPosition(std::exchange(ExternalNextPoint, {}));
    if (ShouldLog() && IsBattleOrReplay() && ObjStateIs<DisruptedState>()) LogAct(time, UnitLogAction::M);
    OnUnitMoved();
}

void Unit::MoveToNextPointBuilder(int64_t time) {
    StepAlongPath();
    OnUnitMoved();
}

int32_t Unit::AttackDistance() const {
    return BattleVisualDebugHelper::DisableAttackDistance ? 0 : Cached(_attackDistance, "AttackDistance");
}

// The added 1 widens the range slightly: a distance of 3 gives 10, so a cell 3 across and 1 up, at
// 9 + 1, is still in reach.
int32_t Unit::GetAttackDistancePow2() const {
    if (!_attackDistancePow2) _attackDistancePow2 = AttackDistance() * AttackDistance() + 1;
    return *_attackDistancePow2;
}

// Units stop at different distances by their number, so that they do not all stand on one ring.
int32_t Unit::GetAttackDistanceByIndexPow2() const {
    if (_attackDistanceByIndexPow2 < 0) {
        // With an attack distance of 4, unit 6 gets 6 % 4 = 2 and so 2 * 2 + 1 = 5, while unit 4
        // gets 0 and must come next to its target. Heroes use the full distance, and a distance
        // below 1 is kept as it is to avoid a modulo by zero. The result is at least 1, which
        // leaves negative values free to mean "not read yet".
        const int32_t distance = AttackDistance() < 1 || IsHero() ? AttackDistance() : UnitIndex % AttackDistance();
        _attackDistanceByIndexPow2 = distance * distance + 1;
    }
    return _attackDistanceByIndexPow2;
}

bool Unit::CanAttackFromPathIndex() const {
    // Counts the cells left after the next one: with 10 cells and index 6 there are 3, which is
    // enough for a distance of 4.
    return std::ssize(Path) - _pathIndex - 1 < AttackDistance();
}

bool Unit::IsEndOfPathAndCheckAttack() {
    // The count of remaining cells is tested first, as it is much cheaper than the search for
    // obstacles along the line.
    return (CanAttackFromPathIndex() && CanAttackFinalTargetForPosition(Position())) || IsEndOfPath();
}

bool Unit::CanAttackFinalTargetForPosition(Int2 position) {
    Int2 aim = FinalPoint();
    if (!position.Inited || !aim.Inited) return false;
    const MapObject* goal = GetObjectForPosition(aim.x, aim.y);
    if (!goal) return false;
    // If the next cell already lies inside the goal, the distance is measured to it rather than to
    // the end of the path.
    if (const Int2 next = NextPoint(); goal->CoordIsInsideObject(next, /*strict=*/true)) aim = next;
    const int32_t reach = GetAttackDistanceByIndexPow2();
    if (reach == 0 || reach < GetDistanceToPos(aim)) return false;
    // Flying units shoot over anything; for others the goal itself does not count as an obstacle.
    return IsFlying() || !BresenhamLineContainsObjects(aim.x, aim.y, position.x, position.y, goal);
}

MapObject* Unit::GetObjectForPosition(int32_t x, int32_t y) {
    const UnitPath* map = PathMapInUse();
    return map ? map->GetTargetForPosition(map->SubtractOffset({x, y})) : nullptr;
}

bool Unit::BresenhamLineContainsObjects(int32_t xStart, int32_t yStart, int32_t xEnd, int32_t yEnd,
                                        const MapObject* exceptObj) const {
    const UnitPath* map = OwnPathMap();
    if (!map) return false;
    for (const int32_t coord : {xStart, yStart, xEnd, yEnd}) {
        // A line that starts or ends off the map is reported as free.
        if (!map->IsCoordWithinMap(coord)) return false;
    }
    return std::ranges::any_of(
        GetPathBresenham({xStart, yStart}, {xEnd, yEnd}, /*includeFrom=*/false, FarAway), [&](Int2 cell) {
            // The object lookup wants coordinates without the map's offset, whereas GetPointType
            // takes the cell as it is. A cell blocks only if it holds another object and cannot be
            // walked on.
            const Int2 place = map->SubtractOffset(cell);
            const Ref<MapObject>& object = map->OriginalMapObjectsByPosition(place.x, place.y);
            return object && object != exceptObj && !UnitPath::WalkableType(map->GetPointType(cell));
        });
}

// A wall counts as occupied even for a unit that can cross walls.
bool Unit::IsCurrentPositionOccupied() const {
    const UnitPath* map = OwnPathMap();
    return map && !map->PositionIsWalkable(Position(), /*wallsAreWalkable=*/false);
}

void Unit::SetUnitMilitaryBase(MapObject* base) {
    _unitMilitaryBase = base;
    UpdateMilitaryBaseCoords();
}

// The cells are copied, so this has to be called again whenever the base's cells change. Without a
// fitting base the list becomes empty, and no rally position is found.
void Unit::UpdateMilitaryBaseCoords() {
    const auto* base = As<MilitaryBaseBuilderMapObject>(UnitMilitaryBase());
    _militaryBaseCoords = base ? base->GetMilitaryBaseCoords(/*checkExcluded=*/true) : std::vector<Int2>();
}

// The flag is spent even when no base is found, so arrival is handled once. A unit already on the
// base's list is not added twice.
void Unit::AddToMilitaryBase() {
    auto* base = std::exchange(UpdateMilitaryBaseWhenArrived, false)
                     ? As<MilitaryBaseBuilderMapObject>(UnitMilitaryBase())
                     : nullptr;
    if (base && std::find(base->Units.begin(), base->Units.end(), this) == base->Units.end())
        base->Units.emplace_back(this);
}

Int2 Unit::GetRallyPosition() {
    return _militaryBaseCoords.empty() ? Int2() : AnyOf(_militaryBaseCoords);
}

// The unit starts roaming even if it has no rally position; BuildPath then leaves its old path in
// place.
void Unit::ReadyToRoam(int64_t time) {
    BuildPath(GetRallyPosition());
    SetState(New<RoamingState>(*this));
}

void Unit::BuildPath(Int2 destination) {
    UnitPath* map = GeneralPathMap();
    if (!destination.Inited || !map) return;
    _pathIndex = 0;
    _checkPathEveryMove = false;
    NeedNewPath = true;
    Path = CreatePath(destination, *map);
}

// Nothing stands in the way on a military base, or outside the borders.
std::vector<Int2> Unit::CreatePath(Int2 destination, UnitPath& pathMap) const {
    const Int2 start = Position();
    const auto isInside = [&](Int2 cell) {
        // The lower border is inside and the upper one is not: with borders 2 and 42, cell (2, 41)
        // is inside and (42, 5) is outside.
        return std::min(cell.x, cell.y) >= pathMap.LowBorder && std::max(cell.x, cell.y) < pathMap.HighBorder;
    };
    const bool isOnBase =
        std::ranges::any_of(_militaryBaseCoords, [&](Int2 cell) { return Int2::Equals(cell, start); });
    // The map search is used only when both ends are inside the borders and the unit does not
    // start on its base; otherwise a straight line is taken, which heeds no obstacles.
    if (isOnBase || !isInside(start) || !isInside(destination))
        return UnitPath::GetStraightPathToDestination(start.x, start.y, destination.x, destination.y, FarAway);
    return pathMap.GetPathBetweenTwoPoints(start, destination, IsFlying(), /*wallsAreWalkable=*/false,
                                           /*addOffset=*/true, /*endObj=*/nullptr, /*weightMultiplier=*/1000,
                                           /*wallsWeight=*/0);
}

} // namespace orvanta
