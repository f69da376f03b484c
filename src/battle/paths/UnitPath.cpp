/*
 * Finds the ways of units by sending a wave out from their targets and reading it back from
 * wherever a unit stands. BuildPaths turns the current targets into wave points, lays the occupied
 * cells that all maps share into PathFinder and starts it; GetPath then reads one unit's way, and
 * falls back on a search between two cells or a straight line. Destroyed objects and changed
 * targets only mark a map dirty, and the next BuildPaths does the work. The maps keep references
 * to the caller's grids and tables, so they must be deleted or Reset before those go away.
 */
#include "battle/paths/UnitPath.h"

#include "battle/objects/MapObject.h"
#include "battle/paths/MapGeometry.h"
#include "battle/paths/PathFinderFixed.h"
#include "battle/paths/PathFinderWalls.h"
#include "config/ConfigQueryHelpers.h"
#include "config/GlobalConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "model/world/ConfigSearchHelper.h"
#include "render/pools/FrameBudgetManager.h"
#include "render/quality/FpsCounter.h"
#include "views/replay/AIVersionHelper.h"

namespace orvanta {
namespace {

using Kind = MapObjectType;

// A refill through one map is seen by all the others, since none keeps a copy of its own.
struct SharedTables {
    SlotMap<int32_t, Ref<UnitPath>> Paths;
    OrderedMap<int32_t, int32_t> UnitCodeToPathKey;
    std::vector<CoordWeightMapObj> MapObjectsCoords; // the cells that every map marks as occupied
    bool _mapCoordsDirty = true;
    std::map<std::pair<int32_t, int32_t>, std::vector<Int2>> CoordsForRange; // by range and size
};

// The tables outlive the program: a game that quits leaves its map as it is.
SharedTables& Shared() {
    static auto* tables = new SharedTables;
    return *tables;
}

Dictionary* UnitItem(int32_t code) {
    return StaticDependenciesHolder::ConfigQueryHelpers->GetConfigAllUnitsByCode(code);
}

// Only zero and the smallest denormal pass, so a very small damage or step time still counts as a
// real one.
bool IsZero(double value) {
    return std::abs(value) <= std::numeric_limits<double>::denorm_min();
}

Footprint CellsOf(const MapObject& obj) {
    return {obj.Position(), obj.Width(), obj.Height()};
}

// The offsets form a rounded square. Size 3 with range 1 gives reach 2 and limit 6 (2.5 * 2.5 =
// 6.25), so -2 to 2 is tried on both axes and only the four corners, at 8, drop out: 21 cells. An
// even size leaves out the row and column at +reach, so size 2 runs from -2 to 1.
std::vector<Int2> GetCoordsForRangeAndSize(int32_t size, int32_t range) {
    const int32_t reach = range + size / 2, limit = Maths::FloorToInt((reach + 0.5) * (reach + 0.5));
    std::vector<Int2> offsets;
    for (int32_t i = -reach; i < reach + size % 2; ++i) {
        for (int32_t j = -reach; j < reach + size % 2; ++j) {
            if (i * i + j * j <= limit) offsets.emplace_back(i, j);
        }
    }
    return offsets;
}

} // namespace

// ---- The table of maps

SlotMap<int32_t, Ref<UnitPath>>& UnitPath::Paths() {
    return Shared().Paths;
}

// The table key comes from `code`, the unit's values from `unitCode`, so one unit can have a
// second map under a code of its own. If a map is found, the other arguments are ignored.
UnitPath* UnitPath::CreatePathMap(int32_t code, const PathGround& ground, int32_t unitCode, int32_t range,
                                  bool wallsAreWalkable) {
    if (!GetPath(code)) {
        Paths().Set(GetPathIdFromCode(code),
                    New<UnitPath>(ground, /*forUnit=*/true, unitCode, range, wallsAreWalkable));
    }
    return GetPath(code);
}

// Such a map reads no unit values and watches no objects. GetPathBetweenTwoPoints gets flight,
// walls and weights with each call instead.
UnitPath* UnitPath::CreateAStarPathMap(int32_t unitCode, const PathGround& ground) {
    if (!GetPath(unitCode)) {
        Paths().Set(GetPathIdFromCode(unitCode),
                    New<UnitPath>(ground, /*forUnit=*/false, unitCode, 0, /*wallsAreWalkable=*/false));
    }
    return GetPath(unitCode);
}

UnitPath* UnitPath::GetPath(int32_t code) {
    const Ref<UnitPath>* found = Paths().Find(GetPathIdFromCode(code));
    return found ? found->get() : nullptr;
}

void UnitPath::DeleteUnitPath(int32_t code) {
    UnitPath* path = GetPath(code);
    if (!path) return;
    // The events hold handlers bound to this map and the destructor does not remove them, so this
    // comes before the table drops its reference.
    path->UnsubscribeAll();
    Paths().Remove(GetPathIdFromCode(code));
}

// Unsubscribes every map before the table lets go of them. The cached path ids go too, so they are
// read from the config again, and the dirty flag makes the next unit map refill the shared cells.
// CoordsForRange can stay, as it depends on nothing but range and size.
void UnitPath::Reset() {
    for (const auto& [id, path] : Paths()) path->UnsubscribeAll();
    Paths().Clear();
    Shared().MapObjectsCoords.clear();
    Shared()._mapCoordsDirty = true;
    Shared().UnitCodeToPathKey.Clear();
}

// Units of one upgrade chain get the same id and so share a map. The result is cached; 0 stands
// for not cached yet, so an id below 1 would be worked out again on each call.
int32_t UnitPath::GetPathIdFromCode(int32_t code) {
    int32_t id = Shared().UnitCodeToPathKey.Get(code, 0);
    if (id >= 1) return id;
    Dictionary* item = UnitItem(code);
    if (item) item = ConfigSearchHelper::GetUnitConfigChain("UpgradeFrom", item);
    id = DictionaryUtils::GetIntOrDefault(item, "code", code);
    Shared().UnitCodeToPathKey.Set(code, id);
    return id;
}

bool UnitPath::WalkableType(MapObjectType type) {
    // Cells outside the grid are Closed as well, so this answer also covers them wherever a caller
    // has not checked the bounds first.
    if (type == Kind::Closed) return !AIVersionHelper::PathfinderClosedCellsFixed();
    return type == Kind::Walkable || type == Kind::MilitaryBase || type == Kind::Bomb || type == Kind::Obstacle ||
           type == Kind::Decor || type == Kind::Statue;
}

// The reference stays good when other ranges are added later, because a std::map does not move its
// entries.
const std::vector<Int2>& UnitPath::GetCoordsForRangedUnits(int32_t size, int32_t range) {
    const auto [place, isNew] = Shared().CoordsForRange.try_emplace({range, size});
    if (isNew) place->second = GetCoordsForRangeAndSize(size, range);
    return place->second;
}

// ---- One map, and the objects that it watches

UnitPath::UnitPath(const PathGround& ground, bool forUnit, int32_t unitCode, int32_t range, bool wallsAreWalkable)
    : LowBorder(ground.lowBorder)
    , HighBorder(ground.highBorder)
    , MapOffset(ground.mapOffset)
    , OriginalMap(ground.map)
    , OriginalMapObjectsByPosition(ground.mapObjectsByPosition)
    , MapObjects(ground.mapObjects)
    , MaxWaveDepth(GlobalConstants::DEFAULT_WAVE_DEPTH)
    , _code(GetPathIdFromCode(unitCode))
    , _mapSizeX(ground.map.Width())
    , _mapSizeY(ground.map.Height())
    , _state(_code)
    , _mapObjectsByType(ground.mapObjectsByType) {
    // A map for searches between two cells stops here and keeps the default values.
    if (!forUnit) return;
    ReadUnit(range, wallsAreWalkable);
    _wavePoints.reserve(500);
    for (const auto& [type, objects] : _mapObjectsByType) {
        // The Any list repeats objects that also stand under their own kind, and each subscription
        // searches the observed list from the start.
        if (type == Kind::Any) continue;
        for (const Ref<MapObject>& obj : objects) SubscribeToDestroyed(*obj);
    }
    // The first unit map after a Reset fills the shared cells, and later ones find them ready.
    if (Shared()._mapCoordsDirty) FillMapObjectCoords();
}

UnitPath::~UnitPath() = default;

void UnitPath::ReadUnit(int32_t range, bool wallsAreWalkable) {
    // _code is the first unit of the upgrade chain, so speed, damage and favourites are those of
    // the first level for every level that shares the map.
    const Dictionary* item = UnitItem(_code);
    const auto number = [&](std::string_view key, int32_t missing) {
        return DictionaryUtils::GetIntOrDefault(item, key, missing);
    };
    IsC4 = std::ranges::count(DictionaryUtils::GetListOrEmpty(item, "classes"), C4_CLASS) > 0;
    for (const std::string& name : DictionaryUtils::GetListOrEmpty(item, "PreferedTargetBuilding")) {
        const std::optional<MapObjectType> type = EnumNamed<MapObjectType>(name);
        // A wrong first name switches all favourites off.
        if (!type && _preferableClasses.empty()) break;
        // Later wrong names are skipped: Wall, a wrong name and Statue leave Wall and Statue, in
        // that order of preference.
        if (type) _preferableClasses.push_back(*type);
    }
    IsFlying = DictionaryUtils::GetBoolOrDefault(item, "IsFlying", false);
    WallsAreWalkable = wallsAreWalkable;
    _wallsWeight = number("WallsWeight", 0);
    // A walker that may cross walls gets one cell less, but not below 0: 3 becomes 2, and 1
    // becomes 0, where the wave starts on the target's own footprint.
    Range = wallsAreWalkable && !IsFlying ? std::max(range - 1, 0) : range;
    _movementSpeed = number("MoveSpeed", 1) / 100.0;
    const int32_t attackSpeed = number("AttackSpeed", 0);
    // This is damage per millisecond. An attack speed of 0 would divide by zero, so the activation
    // time takes its place.
    _dps = static_cast<double>(number("Damage", 0)) / (attackSpeed != 0 ? attackSpeed : number("activate_time", 1));
}

// Turns hit points into path cost by the time it takes to shoot them down. At 1 cell a second a
// step takes 1000 ms, and at 0.01 damage a millisecond 10 hit points take as long, so each costs a
// tenth of STRAIGHT_STEP. Flyers pay nothing for what stands below them. The absolute value keeps
// the cost positive when the damage is negative, and a unit with no damage gets the plain factor
// 1.
double UnitPath::GetObjectWeightMultiplier() const {
    if (IsFlying) return 0;
    const double stepTime = 1000 / _movementSpeed;
    return IsZero(_dps) || IsZero(stepTime) ? 1 : PathFinderFixed::STRAIGHT_STEP / stepTime / std::abs(_dps);
}

// Rebuilds the shared list in grid indices from the lists by kind. Walls block all their cells,
// other objects leave their ring free to walk on. ObjectDestroyedHandler does not refill it, so an
// entry may name an object that has been destroyed since.
void UnitPath::FillMapObjectCoords() {
    std::vector<CoordWeightMapObj>& coords = Shared().MapObjectsCoords;
    coords.clear();
    for (const auto& [type, objects] : _mapObjectsByType) {
        const bool isWall = type == Kind::Wall;
        for (const Ref<MapObject>& obj : objects) {
            const Footprint cells = CellsOf(*obj);
            cells.ForEachCell([&](int32_t x, int32_t y) {
                if (isWall || !cells.IsOnRing(x, y)) coords.push_back({SubtractOffset({x, y}), obj});
            });
        }
    }
    Shared()._mapCoordsDirty = false;
}

// The object must be in the lists by kind already, because the refill reads those. Only this map
// subscribes and turns dirty, so every other map that should notice the object needs its own call.
void UnitPath::AddMapObject(MapObject& obj) {
    SubscribeToDestroyed(obj);
    FillMapObjectCoords();
    SetDirty(true);
}

// The observed list holds a reference, which keeps the object and its event alive until it is
// unsubscribed. The search keeps a repeated call from adding the handler twice.
void UnitPath::SubscribeToDestroyed(MapObject& obj) {
    if (std::find(_observedMapObjects.begin(), _observedMapObjects.end(), &obj) != _observedMapObjects.end()) return;
    _observedMapObjects.emplace_back(&obj);
    obj.Destroyed.Add(this, &UnitPath::ObjectDestroyedHandler);
}

void UnitPath::UnsubscribeToDestroyed(MapObject& obj) {
    obj.Destroyed.Remove(this, &UnitPath::ObjectDestroyedHandler);
    std::erase(_observedMapObjects, &obj);
}

void UnitPath::UnsubscribeAll() {
    // The exchange empties the member first, so a second call finds nothing to do.
    for (const Ref<MapObject>& obj : std::exchange(_observedMapObjects, {})) {
        obj->Destroyed.Remove(this, &UnitPath::ObjectDestroyedHandler);
    }
}

// Chooses between a full rebuild and freeing a few cells. The lists by kind must already be
// without the object, since GetCurrentPriorityType reads them here to tell what the unit wants
// now.
void UnitPath::ObjectDestroyedHandler(MapObject& obj, int64_t) {
    CheckForceTarget();
    CheckForcedTargets();
    obj.Destroyed.Remove(this, &UnitPath::ObjectDestroyedHandler);

    const MapObjectType kind = obj.GetObjectType(), priority = GetCurrentPriorityType();
    const bool wasInTheWay = kind == Kind::Wall && !IsFlying && !WallsAreWalkable;
    // When the last object of a favourite kind falls, the priority has already moved on, and only
    // _lastType still shows that the standing wave was aimed at it.
    const bool wasWanted = priority == Kind::Any || _lastType == Kind::Any || kind == priority || kind == _lastType;
    if (wasInTheWay || wasWanted) {
        // The next UpdateMapForC4 works through these positions.
        if (IsC4 && kind == Kind::Wall) _destroyedWalls.push_back(obj.Position());
        return SetDirty(true);
    }
    if (!PathFinder) return;
    // The object was neither target nor obstacle that matters, so its inner cells are freed in the
    // present wave without a rebuild. Its ring was left free from the start.
    const Footprint cells = CellsOf(obj);
    cells.ForEachCell([&](int32_t x, int32_t y) {
        if (!cells.IsOnRing(x, y)) PathFinder->ResetCoord(x - MapOffset, y - MapOffset);
    });
}

// ---- Targets

void UnitPath::SetForceTarget(MapObject& target) {
    // This call clears _forceTarget, so the target has to be stored after it.
    SetForcePriorityPoint(target.Position());
    _forceTarget = &target;
}

void UnitPath::SetForcePriorityPoint(const Int2& priorityPoint) {
    SetDirty(true);
    _forceTarget = nullptr;
    _priorityPoint = priorityPoint;
}

void UnitPath::ResetForcedTarget() {
    // A default Int2 is not Inited, which SetUpWave and GetPath take as no point at all.
    SetForcePriorityPoint(Int2());
}

void UnitPath::SetForcedTargets(const std::shared_ptr<MapObjectList>& forcedTargets) {
    // An empty or missing list is ignored and does not lift the earlier one. Lists are compared by
    // pointer, so a list changed in place and passed again does not make the map dirty.
    if (!forcedTargets || forcedTargets->empty() || forcedTargets == _forcedTargets) return;
    SetDirty(true);
    _forcedTargets = forcedTargets;
}

void UnitPath::CheckForceTarget() {
    if (_forceTarget && !_forceTarget->CanBeTarget()) ResetForcedTarget();
}

void UnitPath::CheckForcedTargets() {
    if (!_forcedTargets || _forcedTargets->empty()) return;
    // One member that can still be a target keeps the whole list in force.
    if (std::ranges::any_of(*_forcedTargets, [](const Ref<MapObject>& obj) { return obj->CanBeTarget(); })) return;
    _forcedTargets = nullptr;
    SetDirty(true);
}

// Takes the first favourite kind that still has objects. With Wall before Statue, the answer is
// Wall while a wall stands, then Statue, then Any. It reads the live lists, so it can change
// between two builds.
MapObjectType UnitPath::GetCurrentPriorityType() const {
    for (const MapObjectType type : _preferableClasses) {
        const MapObjectList* objects = _mapObjectsByType.Find(type);
        if (objects && !objects->empty()) return type;
    }
    return Kind::Any;
}

// A single forced target beats the forced list, and both beat the kind asked for.
MapObjectList UnitPath::GetTargets(MapObjectType type) const {
    if (_forceTarget) return {_forceTarget};
    if (_forcedTargets && !_forcedTargets->empty()) return *_forcedTargets;
    return _mapObjectsByType.Get(type, {});
}

// Takes grid indices but returns map coordinates. The distance is the sum of both axes, and on a
// tie the earlier cell wins. With no objects of the kind the result is not Inited.
Int2 UnitPath::GetPriorityPoint(int32_t posX, int32_t posY) const {
    const MapObjectList* objects = _mapObjectsByType.Find(GetCurrentPriorityType());
    Int2 nearest;
    if (!objects) return nearest;
    int32_t best = std::numeric_limits<int32_t>::max();
    const auto offer = [&](const Int2& cell) {
        const int32_t distance = std::abs(cell.x - MapOffset - posX) + std::abs(cell.y - MapOffset - posY);
        if (distance >= best) return;
        best = distance;
        nearest = Int2(cell.x, cell.y);
    };
    for (const Ref<MapObject>& obj : *objects) {
        if (obj->Width() <= MIN_WIDTH_FOR_OBJ_DIRECT_POSITION) {
            offer(obj->Position());
            continue;
        }
        // The centre of a wide object may be far from its nearest side, so each of its cells that
        // is not plain walkable ground is offered instead.
        for (const Int2& cell : obj->GetObjectCoords()) {
            if (GetPointType(cell) != Kind::Walkable) offer(cell);
        }
    }
    return nearest;
}

// ---- The wave

void UnitPath::SetDirty(bool dirty) {
    // Passing false changes nothing: it passes on a clean map and throws on a dirty one.
    if (dirty)
        _state.Reset();
    else if (Dirty())
        throw Error(" can't force dirty! use state");
}

// A clean map returns before OnPathChanged, so listeners hear only of builds. When the state
// refuses a new setup, the wave starts again from the points of the last one.
void UnitPath::BuildPaths() {
    if (!Dirty()) return;
    if (_state.UnitPathSetupStart()) SetUpWave();
    if (PathFinder) PathFinder->Start(_wavePoints, /*check=*/true);
    OnPathChanged();
}

void UnitPath::UseDoubleWaveRadius() {
    if (PathFinder) PathFinder->UseDoubleWaveRadius();
}

void UnitPath::ForgetPaths() {
    // PathFinder was built over the nodes in PathFinderMap, so it goes before they do.
    PathFinder.reset();
    PathFinderMap.clear();
    _lastType = Kind::Closed;
    HasFavouriteTarget = false;
    SetDirty(true);
}

void UnitPath::SetUpWave() {
    const MapObjectType priority = GetCurrentPriorityType();
    HasFavouriteTarget = priority != Kind::Any;
    // The weights of the wave points are read from this wall map, so it must be up to date before
    // they are collected.
    if (HasFavouriteTarget && IsC4) UpdateMapForC4();

    _visitedCoords.assign(static_cast<size_t>(_mapSizeX * _mapSizeY), false);
    _wavePoints.clear();
    // SetForceTarget sets a priority point too, so the point counts on its own only when no forced
    // target is there. It then opens the nine cells on and around it.
    if (!_priorityPoint.Inited || _forceTarget)
        AddWavePointsToList(priority, GetTargets(priority));
    else
        AddWavePointsToList(_priorityPoint, /*range=*/1);
    _lastType = priority;

    // The first call creates PathFinder and its nodes, which the lines below use without a check.
    NextGeneration();
    PathFinder->SetupMap(Shared().MapObjectsCoords, GetObjectWeightMultiplier(), WallsAreWalkable, _wallsWeight);
    if (IsC4 && priority == Kind::Wall) {
        for (const CoordWeightMapObj& point : _wavePoints) {
            // Weight 0 means that the wall is worth at least ORANGE_WEIGHT; the remaining ones
            // become red.
            PathFinderMap[PathFinder->Location(point.Coord)].Color =
                point.Weight == 0 ? NodeColor::Orange : NodeColor::Red;
        }
    }
    _state.UnitPathSetupDone(static_cast<int32_t>(_wavePoints.size()));
}

void UnitPath::NextGeneration() {
    if (PathFinder) {
        // GetPathBetweenTwoPoints may change IsFlying from call to call, so it is handed over
        // again.
        PathFinder->SetIsFlying(IsFlying);
        return PathFinder->NextGeneration();
    }
    // The nodes must have their final size before PathFinder gets them, as a later resize could
    // move them.
    PathFinderMap.resize(static_cast<size_t>(_mapSizeX * _mapSizeY));
    PathFinder = std::make_unique<PathFinderFixed>(PathFinderMap, MaxWaveDepth, _mapSizeX, _mapSizeY, OriginalMap,
                                                   OriginalMapObjectsByPosition, LowBorder - MapOffset,
                                                   HighBorder - MapOffset, IsFlying, _state);
}

void UnitPath::UpdateMapForC4() {
    if (!_wallsPathFinder) {
        _wallsPathFinder = std::make_unique<PathFinderWalls>(OriginalMap, _mapObjectsByType, _mapSizeX, MapOffset,
                                                             LowBorder - MapOffset, HighBorder - MapOffset);
        // The whole map is filled once. From then on each destroyed wall is worked in by itself,
        // and the exchange below sees to it that none is taken twice.
        _wallsPathFinder->InitialFillMap();
    }
    for (const Int2& wall : std::exchange(_destroyedWalls, {})) {
        _wallsPathFinder->WaveFromDestroyedWall(wall.x - MapOffset, wall.y - MapOffset);
    }
}

int32_t UnitPath::GetWeightForWavePoint(int32_t x, int32_t y, bool& hasNeighborWalls) const {
    hasNeighborWalls = false;
    if (!IsC4 || !_wallsPathFinder) return 0;
    const int32_t worth = _wallsPathFinder->GetMinMaxDifferenceAroundLocation(x, y, hasNeighborWalls);
    // The more a wall is worth, the lower its weight: 2 short of ORANGE_WEIGHT gives 2, and
    // anything above it gives 0.
    return std::max(_wallsPathFinder->ORANGE_WEIGHT() - worth, 0);
}

void UnitPath::AddWavePointsToList(MapObjectType type, const MapObjectList& targets) {
    // A walker cannot shoot from on top of a wall, so wall cells are left out unless walls are the
    // target or the unit flies.
    const bool avoidsClosed = AIVersionHelper::PathfinderClosedCellsFixed(),
               avoidsWalls = type != Kind::Wall && !IsFlying;
    for (const Ref<MapObject>& target : targets) {
        const Int2 centre = SubtractOffset(target->Position());
        // Stays true for all but C4 units that aim at walls, so the others skip the case of the
        // lone wall.
        bool inRow = true;
        const int32_t weight = type == Kind::Wall && IsC4 ? GetWeightForWavePoint(centre.x, centre.y, inRow) : 0;
        // A wall that stands alone is the last thing to break.
        if (!inRow) {
            AddWavePoint(centre, target.get(), PathFinderFixed::BIG_WEIGHT);
            continue;
        }
        for (const Int2& offset : GetCoordsForRangedUnits(target->Width(), Range)) {
            // The kind is looked up by map coordinates, whereas the wave point is stored as a grid
            // index.
            const MapObjectType kind = GetPointType(AddOffsetPosition(centre + offset));
            if ((kind == Kind::Closed && avoidsClosed) || (kind == Kind::Wall && avoidsWalls)) continue;
            AddWavePoint(centre + offset, target.get(), weight);
        }
    }
}

// Here `target` is in map coordinates. Closed cells are left out whatever AIVersionHelper says,
// walls are not, and the points carry no object.
void UnitPath::AddWavePointsToList(const Int2& target, int32_t range) {
    for (const Int2& offset : GetCoordsForRangedUnits(1, range)) {
        if (GetPointType(target + offset) != Kind::Closed) AddWavePoint(SubtractOffset(target + offset), nullptr, 0);
    }
}

// The first point to claim a cell keeps it, so where the ranges of two targets overlap, the
// earlier target in the list gets the shared cells.
void UnitPath::AddWavePoint(const Int2& cell, MapObject* target, int32_t weight) {
    if (OutBoundsForOriginalMap(cell.x, cell.y)) return;
    // For std::vector<bool> `auto` is a proxy, so the assignment below marks the vector itself; a
    // `bool` would only change a copy.
    auto visited = _visitedCoords[static_cast<size_t>(cell.x * _mapSizeY + cell.y)];
    if (visited) return;
    visited = true;
    _wavePoints.push_back({cell, target, weight});
}

void UnitPath::ClearWavePoints() {
    // Points made from a priority point have no object and stay.
    std::erase_if(_wavePoints, [](const auto& point) { return point.Object && point.Object->IsDestroyed(); });
}

void UnitPath::CreateWavePointAStar(const Int2& end) {
    _wavePoints = {{end}};
}

// ---- Paths

std::vector<Int2> UnitPath::GetPath(const Int2& position, const Int2& forcedPriorityPoint, bool& pathIsValid) {
    std::vector<Int2> path;
    pathIsValid = true;
    // Before the first build the path is empty but still reported as valid.
    if (!PathFinder) return path;

    const Int2 cell = SubtractOffset(position);
    pathIsValid = PathFinder->GetPathFromPosition(cell.x, cell.y, path);
    if (StandsInTheWrongObject(position, path)) {
        path.clear();
        pathIsValid = false;
    }
    if (path.empty()) {
        // The map's own point comes first, then the caller's, then the nearest object of the
        // wanted kind. A path found this way leaves pathIsValid as the wave set it, so it can be
        // false beside a path that is not empty.
        Int2 goal = _priorityPoint.Inited ? _priorityPoint : forcedPriorityPoint;
        if (!goal.Inited) goal = GetPriorityPoint(cell.x, cell.y);
        if (goal.Inited) path = GetPathToGoal(position, goal);
    }
    // Both sources give grid indices, so the offset is added once, at the end.
    AddOffset(path);
    return path;
}

bool UnitPath::StandsInTheWrongObject(const Int2& position, const std::vector<Int2>& path) const {
    const Int2 cell = SubtractOffset(position);
    // A path that consists of the unit's own cell says that it has arrived. That is doubted only
    // if something occupies the cell.
    if (path.size() != 1 || path.front() != cell || !PathFinder->GetNode(cell.x, cell.y).Occupied) return false;
    const MapObjectType kind = GetPointType(position), priority = GetCurrentPriorityType();
    // Without a favourite only a wall is wrong, and only with WallPathFix; with one, any other
    // kind is.
    return (priority != Kind::Wall && kind == Kind::Wall && AIVersionHelper::WallPathFix()) ||
           (priority != Kind::Any && priority != kind);
}

std::vector<Int2> UnitPath::GetPathToGoal(const Int2& position, const Int2& goal) const {
    // This map is looked up, not created, so without it the straight line is used.
    if (UnitPath* twoPoints = GetPath(TwoPointsCode)) {
        std::vector<Int2> path =
            twoPoints->GetPathBetweenTwoPoints(position, goal, IsFlying, WallsAreWalkable, /*addOffset=*/false, nullptr,
                                               GetObjectWeightMultiplier(), _wallsWeight);
        if (!path.empty()) return path;
    }
    const Int2 from = SubtractOffset(position), to = SubtractOffset(goal);
    // The line ignores whatever stands in between and has no length limit.
    return GetStraightPathToDestination(from.x, from.y, to.x, to.y, std::numeric_limits<int32_t>::max());
}

std::vector<Int2> UnitPath::GetPathBetweenTwoPoints(const Int2& start, const Int2& end, bool isFlying,
                                                    bool wallsAreWalkable, bool addOffset, MapObject* endObj,
                                                    double weightMultiplier, int32_t wallsWeight) {
    const double began = Time::RealExact();
    FrameBudgetManager::AskForBudget(BudgetType::PF2points, {}, /*maxSkip=*/0);
    // These belong to one search and overwrite the last one's. They are set before NextGeneration,
    // which passes IsFlying on.
    WallsAreWalkable = wallsAreWalkable;
    IsFlying = isFlying;
    _wallsWeight = wallsWeight;
    NextGeneration();
    if (_state.UnitPathSetupStart()) {
        // The cells are refilled only if the map is dirty, but SetupMap below runs for each
        // search, since weights and wall rules may differ.
        FillMapObjectCoords();
        _state.UnitPathSetupDone(static_cast<int32_t>(Shared().MapObjectsCoords.size()));
    }
    PathFinder->SetupMap(Shared().MapObjectsCoords, weightMultiplier, WallsAreWalkable, _wallsWeight);

    const Int2 from = SubtractOffset(start);
    std::vector<Int2> path;
    PathFinder->StartSimple(from, SubtractOffset(end), endObj);
    PathFinder->GetPathFromPosition(from.x, from.y, path);
    if (addOffset) AddOffset(path);
    FrameBudgetManager::BudgetUsed(BudgetType::PF2points, {});
    FpsCounter::Add(static_cast<float>(Time::RealExact() - began));
    return path;
}

std::vector<Int2> UnitPath::GetStraightPathToDestination(int32_t startX, int32_t startY, int32_t destX, int32_t destY,
                                                         int32_t maxLength) {
    // The longer axis sets the number of steps, so the path runs diagonally first and then
    // straight: (0, 0) to (5, 2) gives (1, 1), (2, 2), (3, 2), (4, 2), (5, 2). The start is left
    // out, and equal cells give an empty path.
    const int32_t length = std::min(std::max(std::abs(destX - startX), std::abs(destY - startY)), maxLength);
    std::vector<Int2> path;
    for (int32_t step = 1; step <= length; ++step) {
        path.emplace_back(startX + std::clamp(destX - startX, -step, step),
                          startY + std::clamp(destY - startY, -step, step));
    }
    return path;
}

// ---- Cells

MapObject* UnitPath::GetTargetForPosition(const Int2& position) const {
    if (!PathFinder) return nullptr;
    // PathFinder gives an object id; one that the table does not know ends as null.
    const auto found = MapObjects.find(PathFinder->GetTargetForPosition(position));
    return found != MapObjects.end() ? found->second.get() : nullptr;
}

bool UnitPath::IsPositionWithinTheLastWave(const Int2& position) const {
    const Int2 cell = SubtractOffset(position);
    return PathFinder && PathFinder->CheckNodeStatus(PathFinder->GetNode(cell.x, cell.y));
}

bool UnitPath::IsCoordWithinMap(int32_t coord) const {
    // One test serves x and y and measures by the width, which takes a square map.
    return coord >= MapOffset && coord < MapOffset + _mapSizeX;
}

bool UnitPath::OutBoundsForOriginalMap(int32_t gridX, int32_t gridY) const {
    return !OriginalMap.Contains(gridX, gridY);
}

MapObjectType UnitPath::PositionType(int32_t x, int32_t y) const {
    return OutBoundsForOriginalMap(x - MapOffset, y - MapOffset) ? Kind::Closed
                                                                 : OriginalMap(x - MapOffset, y - MapOffset);
}

bool UnitPath::IsWallOrWalkable(int32_t x, int32_t y) const {
    return PositionIsWalkable({x, y}, /*wallsAreWalkable=*/true);
}

bool UnitPath::IsPositionOfType(const Int2& pos, MapObjectType type) const {
    // Without the bounds checks, a question for Closed would be answered with yes outside the
    // grid.
    return pos.Inited && IsCoordWithinMap(pos.x) && IsCoordWithinMap(pos.y) && GetPointType(pos) == type;
}

bool UnitPath::PositionIsWalkable(const Int2& pos, bool wallsAreWalkable) const {
    if (!pos.Inited || !IsCoordWithinMap(pos.x) || !IsCoordWithinMap(pos.y)) return false;
    const MapObjectType kind = GetPointType(pos);
    return WalkableType(kind) || (wallsAreWalkable && kind == Kind::Wall);
}

void UnitPath::AddOffset(std::vector<Int2>& cells) const {
    // The cells are changed in place, so a second call would shift them twice.
    for (Int2& cell : cells) cell = AddOffsetPosition(cell);
}

} // namespace orvanta
