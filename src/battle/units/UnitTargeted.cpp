/*
 * Lets a unit pick the nearest live target and approach it one planned step at a time. A search or
 * an offered target leads to activation, which ends in defending once there is no step to take.
 * NextPoint plans a step and keeps it in _nextPoint until MoveToNextPoint uses it up, so repeated
 * reads agree. For splash damage the candidates are first sorted by cell and then taken in the
 * order of the struck cells.
 */
#include "battle/units/UnitTargeted.h"

#include "app/root/AppGlobalState.h"
#include "battle/ai/BattleStates.h"
#include "battle/paths/PathFinderNode.h"
#include "battle/paths/UnitPath.h"
#include "battle/results/BattleLogBuilder.h"
#include "core/log/zoLog.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/text/Format.h"
#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

static const Registered<UnitTargeted> registered;

UnitTargeted::~UnitTargeted() = default;

void UnitTargeted::SetTarget(MapObject& target, int64_t time) {
    // A searching unit takes the first target that passes the filter, whatever its distance. In
    // states other than searching and moving, the offer is ignored.
    if (ObjStateIs<SearchingForTargetState>()) {
        if (FilterTarget(target)) return;
        // The time only moves forward: an offer at 4800 leaves a LastActionAt of 5000 as it is.
        LastActionAt = std::max(LastActionAt, time);
        SetTargetAndSplashCoord(&target, /*notifyTargetChange=*/true);
        SetState(New<ActivationState>(*this));
    } else if (ObjStateIs<MovingState>() && Target() && !FilterTarget(target)) {
        // The new target must be strictly nearer, so two at equal distance do not make the unit
        // switch back and forth.
        if (GetDistanceToPos(target.Position()) < GetDistanceToPos(Target()->Position()))
            SetTargetAndSplashCoord(&target, /*notifyTargetChange=*/true);
    }
}

void UnitTargeted::SearchForTarget() {
    ResetTargetAndCoord();
    SetMinDistanceTargets();
    if (Target()) splashCoord = Target()->Position();
}

void UnitTargeted::SetMinDistanceTargets() {
    const MapObject* before = Target();
    // The innermost call runs first and each passes its minimum outwards, so a hero wins only by
    // being nearer than the units before it.
    SetMinDistanceTargetLIST(SetMinDistanceTarget(SetMinDistanceTarget(FarAway, UnitsTargets), SquadUnitsTargets),
                             AttackerHeroes);
    if (Target() == before || !EffectsController) return;
    if (auto* attacker = As<AttackerBattleMapObject>(Target()))
        EffectsControllerBaseHelper::OnTargetChange(EffectsController.Get(), attacker);
}

// On the ground it does not go for a unit that stands where it cannot, unless it can at least take a step.
bool UnitTargeted::CheckUnit(const MapObject& obj) const {
    const UnitPath* map = IsFlying() ? nullptr : GeneralPathMap();
    if (!map || map->PositionIsWalkable(obj.Position(), IsDefender())) return true;
    // The step leads towards the current target, not towards obj, and reading it may plan and
    // store it. If there is no step, obj is refused.
    const Int2 next = NextPoint();
    return next.Inited && map->PositionIsWalkable(next, IsDefender());
}

void UnitTargeted::Activate(int64_t time) {
    if (!TargetIsOkAndReachable()) return SetState(New<ActivationState>(*this));
    SetState(New<DefendState>(*this));
}

void UnitTargeted::LeaveAttackState() {
    SetState(New<ActivationState>(*this));
}

void UnitTargeted::SetStateAfterDeployed() {
    if (AfterDeployIdleTime() < 1) return SetState(New<ActivationState>(*this));
    Unit::SetStateAfterDeployed();
}

bool UnitTargeted::CanMoveBattle() {
    // The order matters: the first test guards the dereference of Target() in the last.
    return HasLiveTarget() && !CanAttackTarget() && CheckUnit(*Target());
}

Int2 UnitTargeted::NextPoint() const {
    if (AppGlobalState->BuilderOrVisit()) return _nextPoint = Unit::NextPoint();
    // A planned step is kept. The test for a target also protects GetPath below, which
    // dereferences it.
    if (_nextPoint.Inited || !Target()) return _nextPoint;
    if (AsUnit(Target()) && Target()->Position() == Position()) _nextPoint = StepAside();
    if (_nextPoint.Inited) return _nextPoint;
    const std::vector<Int2> path = GetPath(std::nullopt);
    return _nextPoint = path.empty() ? Int2() : path.front();
}

// Nobody can attack a unit on its own cell.
Int2 UnitTargeted::StepAside() const {
    const UnitPath* map = GeneralPathMap();
    for (int32_t i = 0; map && i < std::ssize(Directions); ++i) {
        const Int2 cell = NeighbourCell(i);
        // Cells beyond the edge must be skipped before the map is asked for their type.
        if (!map->IsCoordWithinMap(cell.x) || !map->IsCoordWithinMap(cell.y)) continue;
        const MapObjectType type = map->GetPointType(cell);
        if (type == MapObjectType::Wall || UnitPath::WalkableType(type)) return cell;
    }
    return {};
}

std::vector<Int2> UnitTargeted::GetPath(std::optional<bool> forceWallsAreWalkable) const {
    const Int2 from = Position(), to = Target()->Position();
    if (IsFlying()) return UnitPath::GetStraightPathToDestination(from.x, from.y, to.x, to.y, 1);
    UnitPath* map = GeneralPathMap();
    if (!map) {
        zoLog::Error(this, Format("UnitPath is null! {0}", ClassInfo::Of(*this).Name()));
        return {};
    }
    // Walls count as walkable unless the caller says otherwise; NextPoint passes nullopt, so its
    // steps may lead through them.
    return map->GetPathBetweenTwoPoints(from, to, /*isFlying=*/false, forceWallsAreWalkable.value_or(true),
                                        /*addOffset=*/true, /*endObj=*/nullptr, /*weightMultiplier=*/1000,
                                        /*wallsWeight=*/0);
}

void UnitTargeted::MoveToNextPoint(int64_t time) {
    CheckAndAndApplyBuffsAndDebuffs(time);
    // The exchange clears the plan, so the next reading of NextPoint starts from the new cell.
    if (_nextPoint.Inited) SetPosition(std::exchange(_nextPoint, {})); // Without a way it stays, and keeps its cell.
    if (IsBattleOrReplay() && ObjStateIs<MovingState>()) LogAct(time, UnitLogAction::M);
    OnUnitMoved();
}

void UnitTargeted::FillTargetsForUnitsSplash() {
    // The lists hold plain pointers from the previous fill, so they are emptied before new
    // candidates come in.
    _targetsByCoords.Clear();
    FillAllTargetsForSplash();
    for (const auto& [cell, damage] : _splashCoords) {
        const std::vector<MapObject*>* candidates = _targetsByCoords.Find(cell);
        if (!candidates) continue;
        for (MapObject* candidate : *candidates) {
            // An object already added is skipped, so one blast does not count it twice.
            if (!_addedObjects.Contains(candidate) && CheckUnit(*candidate)) AddSplashTarget(*candidate, cell);
        }
    }
}

void UnitTargeted::FillAllTargetsForSplash() {
    for (const Objects* list : Army(Side::Attackers)) FillTargetsListForSplashLIST(list);
}

void UnitTargeted::FillTargetsListForSplash(const Groups* map) {
    for (const Objects* list : Lists(map)) FillTargetsListForSplashLIST(list);
}

void UnitTargeted::FillTargetsListForSplashLIST(const Objects* list) {
    if (!list) return;
    for (const Ref<MapObject>& entry : *list) {
        if (FilterTarget(*entry)) continue;
        // An unset position is reported here, since it names no cell to look up.
        if (!entry->Position().Inited) {
            zoLog::Error(this,
                         Format("Target Position not inited. Our code = {0} Target.Code = {1}", Code(), entry->Code()));
        } else if (_splashCoords.Contains(entry->Position())) {
            AddToTargetsByCoords(*entry);
        }
    }
}

void UnitTargeted::FillTargetsListForSplashForBuildings(const Buildings* map) {
    if (!map) return;
    for (const auto& [id, building] : *map) {
        // Only the cell in Position() is compared, and that lookup comes before the filter.
        if (_splashCoords.Contains(building->Position()) && !FilterTarget(*building)) AddToTargetsByCoords(*building);
    }
}

void UnitTargeted::AddToTargetsByCoords(MapObject& target) {
    // The first target on a cell creates its list, and further ones on the same cell are appended.
    _targetsByCoords[target.Position()].push_back(&target);
}

} // namespace orvanta
