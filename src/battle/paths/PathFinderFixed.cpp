/*
 * Searches one grid of nodes, each of which keeps its cost and its parent. The order of calls is
 * NextGeneration, SetupMap, then Start for a wave from many sources or StartSimple for a single
 * goal. Both pop the cheapest location from a heap and hand it to FindNext, which asks MayEnter
 * about each neighbour it tries and lets StepTo price it. GetPathFromPosition then follows the
 * parents, which lead towards the source, so no path has to be reversed.
 */
#include "battle/paths/PathFinderFixed.h"

#include "app/root/AppGlobalState.h"
#include "battle/objects/MapObject.h"
#include "battle/paths/UnitPath.h"
#include "config/GlobalConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "render/pools/FrameBudgetManager.h"
#include "render/quality/FpsCounter.h"
#include "views/replay/AIVersionHelper.h"

namespace orvanta {

std::string PathFinderNode::ToString() const {
    return Format("G: {0} P: {1}:{2} S:{3}", G, PX, PY, Status);
}

// The grid, the maps and the state are held by span or reference and must outlive the finder. A
// location is x + (y << GridYLog2), and FindNext takes it apart with a mask and a shift, which
// relies on sides that are powers of two: with side 64, cell (5, 3) is 197, 197 & 63 gives 5 and
// 197 >> 6 gives 3. A heap entry has 16 bits for it, so a square grid can have a side of 256 at
// most.
PathFinderFixed::PathFinderFixed(std::span<PathFinderNode> calcGrid, int32_t maxWaveRaidus, int32_t gridX,
                                 int32_t gridY, const Grid<MapObjectType>& originalMap,
                                 const MapObjectGrid& originalMapObjectsByPosition, int32_t lowBorder,
                                 int32_t highBorder, bool isFlying, UnitPathState& state)
    : CalcGrid(calcGrid)
    , GridXMinus1(gridX - 1)
    , GridYLog2(Log2(gridY))
    , _state(state)
    , _originalMap(originalMap)
    , _originalMapObjectsByPosition(originalMapObjectsByPosition)
    , _gridX(gridX)
    , _gridY(gridY)
    , _maxWaveRadius(maxWaveRaidus)
    , _lowBorder(std::max(lowBorder, 0))
    , _highBorder(highBorder)
    , _isBuilder(StaticDependenciesHolder::AppGlobalState->BuilderOrVisit())
    , _isFlying(isFlying) {
    if (calcGrid.empty()) throw Error("calcGrid == null");
    _open.reserve(512);
    _closedCellsFixed = AIVersionHelper::PathfinderClosedCellsFixed();
}

// The stamps move on by two so that even a closed node of the last search falls below the new open
// value: 1 and 2 become 3 and 4, and an old 2 fails CheckNodeStatus. StartSimple does not lower
// _completed itself, so without this call it would expand nothing after an earlier search.
void PathFinderFixed::NextGeneration() {
    _closedNodes = 0;
    OpenedNodeValue += 2;
    ClosedNodeValue += 2;
    _open.clear();
    _completed = false;
    _closedCellsFixed = AIVersionHelper::PathfinderClosedCellsFixed();
}

void PathFinderFixed::SetupMap(const std::vector<CoordWeightMapObj>& mapObjectsCoords, double weightMultiplier,
                               bool wallsAreWalkable, int32_t wallsWeight) {
    _wallsWeight = wallsWeight;
    const bool weightless = std::abs(weightMultiplier) <= std::numeric_limits<double>::denorm_min();
    const auto weightOf = [&](const MapObject& object, bool isWall) {
        if (weightless) return 0;
        // For a builder the multiplier matters only as zero or not; otherwise the price follows HP
        // up to a cap.
        if (_isBuilder && !isWall) return BIG_WEIGHT;
        return Maths::ToInt(std::min<double>(object.HP() * weightMultiplier, GlobalConstants::MaxWeightOccupied));
    };
    for (const auto& [cell, object, weight, color] : mapObjectsCoords) {
        if (!object || !Contains(cell.x, cell.y)) continue;
        PathFinderNode& node = CalcGrid[Location(cell)];
        const bool isWall = object->IsWall();
        node.Occupied = !object->IsDestroyed() && !(isWall && (wallsAreWalkable || weightless));
        if (!node.Occupied) continue;
        node.OccupiedWeight = weightOf(*object, isWall);
        // The cell is stamped as touched before a wave gets there, so StepTo adds OccupiedWeight
        // on the first arrival. The huge G lets that arrival win, and being its own parent ends a
        // path here if none comes.
        node.PX = static_cast<uint16_t>(cell.x);
        node.PY = static_cast<uint16_t>(cell.y);
        node.Status = OpenedNodeValue;
        node.D = -1;
        node.G = BIGGER_WEIGHT;
        node.Radius = 0;
        node.ObjId = object->ObjectId();
    }
}

void PathFinderFixed::BeginWave(const CoordWeightMapObj& point, bool check) {
    const Int2& cell = point.Coord;
    if (!Contains(cell.x, cell.y)) return;
    if (_closedCellsFixed && _originalMap(cell.x, cell.y) == MapObjectType::Closed) return;
    PathFinderNode& node = CalcGrid[Location(cell)];
    if (check && node.Occupied && CheckNodeStatus(node)) return;
    node.PX = static_cast<uint16_t>(cell.x);
    node.PY = static_cast<uint16_t>(cell.y);
    node.G = point.Weight;
    node.Status = OpenedNodeValue;
    node.Radius = 0;
    node.ObjId = point.Object ? point.Object->ObjectId() : 0;
    node.D = -1;
    PushLocation(point.Weight, Location(cell));
}

bool PathFinderFixed::Start(const std::vector<CoordWeightMapObj>& startPoints, bool check) {
    if (_state.PathFinderSetupStart()) {
        for (const CoordWeightMapObj& point : startPoints) BeginWave(point, check);
        _state.PathFinderSetupDone(static_cast<int32_t>(_open.size()));
        _state.WaveStart();
        _completed = false;
    }
    // The wave is never put off: it is charged, so that other work of this frame gives way.
    const BudgetType budget = _isFlying ? BudgetType::PFWaveFlying : BudgetType::PFWave;
    FrameBudgetManager::AskForBudget(budget, {}, /*maxSkip=*/0);
    while (!_completed && !_open.empty()) FindNext(PopLocation(), Int2());
    _completed = true;
    _state.WaveDone();
    _useDoubleRadius = false;
    FrameBudgetManager::BudgetUsed(budget, {});
    return true;
}

// Runs backwards from `end`, so the goal that FindNext steers to is the unit's own cell. Once that
// cell is popped, its chain of parents is ready and it need not be expanded.
void PathFinderFixed::StartSimple(const Int2& start, const Int2& end, MapObject* endObj) {
    BeginWave({end, endObj}, /*check=*/false);
    while (!_completed && !_open.empty()) {
        const int32_t location = PopLocation();
        if (location == Location(start)) break;
        FindNext(location, start);
    }
    _completed = true;
    FpsCounter::AddCounter(_closedNodes);
    _useDoubleRadius = false;
}

bool PathFinderFixed::FindNext(int32_t location, const Int2& end) {
    PathFinderNode& node = CalcGrid[location];
    if (node.Status == ClosedNodeValue) return false;
    const bool isOpen = node.Status == OpenedNodeValue;
    // A cell past the radius keeps its cost and parent but spreads no further. With a limit of
    // 400, ten straight steps of 40 still expand, and the eleventh, at 440, is only reached. A
    // goal search has no such limit.
    if (!end.Inited && isOpen && node.Radius > (_useDoubleRadius ? _maxWaveRadius << 1 : _maxWaveRadius)) return false;
    const int32_t x = location & GridXMinus1, y = location >> GridYLog2;
    if (_originalMap(x, y) == MapObjectType::Closed) return false;
    if (_closedNodes > _searchLimit) {
        _completed = true;
        return false;
    }

    const GridStep* arrival = isOpen && node.D >= 0 ? &Directions[node.D] : nullptr;
    for (int32_t direction = 0; direction < 8; ++direction) {
        const auto [dx, dy] = Directions[direction];
        // Only directions that share dx or dy with the arrival are tried. After (1, 0) these are
        // (1, 0), (-1, 0), (1, -1) and (1, 1); a source, with D at -1, tries all eight.
        if (arrival && dx != arrival->dx && dy != arrival->dy) continue;
        if (MayEnter(x + dx, y + dy, end)) StepTo(node, x + dx, y + dy, direction, end);
    }
    ++_closedNodes;
    node.Status = ClosedNodeValue;
    return true;
}

// Walls pass here because StepTo charges for them. With _closedCellsFixed off a closed cell may be
// entered too, but FindNext does not expand it, so a path can start there and not lead through.
bool PathFinderFixed::MayEnter(int32_t x, int32_t y, const Int2& end) const {
    if (x < _lowBorder || x >= _highBorder || y < _lowBorder || y >= _highBorder || !Contains(x, y)) return false;
    const MapObjectType kind = _originalMap(x, y);
    if (kind == MapObjectType::Closed) return !_closedCellsFixed;
    if (_isFlying || kind == MapObjectType::Walkable || kind == MapObjectType::Wall) return true;
    // The whole row and column of the goal are open.
    if (end.Inited && (x == end.x || y == end.y)) return true;
    return UnitPath::WalkableType(kind) || !_originalMapObjectsByPosition(x, y);
}

void PathFinderFixed::StepTo(const PathFinderNode& from, int32_t x, int32_t y, int32_t direction, const Int2& end) {
    const int32_t location = Location(x, y);
    PathFinderNode& node = CalcGrid[location];
    const bool diagonal = direction > DIAGONAL_DIRECTION_ID, touched = CheckNodeStatus(node);
    const int32_t step = diagonal ? SQUARE_ROOT : STRAIGHT_STEP;
    int32_t newG = from.G + step;
    if (node.Occupied && touched) newG += node.OccupiedWeight;
    if (_originalMap(x, y) == MapObjectType::Wall) newG += std::max(_wallsWeight, 0);
    // Moving diagonally onto an object's cell costs 56 + 56 = 112 before weights, more than the 80
    // of two straight steps, so ground units prefer to go round the corner.
    if (diagonal && !_isFlying && _originalMapObjectsByPosition(x, y)) newG += SQUARE_ROOT;
    if (newG < 0) throw Error("");

    // On equal cost the first parent stays, so the order of expansion decides between equal paths.
    if (!touched || newG < node.G) {
        node.D = direction;
        node.G = newG;
        node.Color = from.Color;
        node.ColorStatus = from.ColorStatus;
        node.PX = static_cast<uint16_t>(x - Directions[direction].dx);
        node.PY = static_cast<uint16_t>(y - Directions[direction].dy);
        node.Radius = from.Radius + step;
        // The node keeps its place in the queue.
        if (node.Status == OpenedNodeValue && node.InWave == OpenedNodeValue) return;
        // Three kinds of cell get here: untouched ones, closed ones that became cheaper and are
        // opened again, and occupied ones that SetupMap marked open without queueing them, which
        // is why InWave is tested as well as Status. A wave orders by cost alone, a goal search
        // adds the estimate.
        node.F = end.Inited ? newG + ApproxDistance(x - end.x, y - end.y) : newG;
        node.Status = OpenedNodeValue;
        return PushLocation(node.F, location);
    }
    // A red wave opens each orange cell once more.
    if (end.Inited || from.Occupied || from.Color != NodeColor::Red) return;
    if (node.Color != NodeColor::Orange || node.ColorStatus >= OpenedNodeValue) return;
    node.ColorStatus = node.Status = OpenedNodeValue;
    node.Radius = from.Radius + step;
    PushLocation(node.F, location);
}

// Only 16 bits of F count, with a sign: from 32768 on a node comes before all cheap ones.
void PathFinderFixed::PushLocation(int32_t F, int32_t location) {
    CalcGrid[location].InWave = OpenedNodeValue;
    // F sits above the location, so the smallest entry is the cheapest and equal costs go to the
    // lower location: F 40 at location 197 is 40 * 65536 + 197 = 2621637.
    _open.push_back(location | static_cast<int32_t>(static_cast<uint32_t>(F) << 16));
    std::push_heap(_open.begin(), _open.end(), std::greater());
}

// The queue must not be empty; both search loops test that before they call.
int32_t PathFinderFixed::PopLocation() {
    const int32_t location = PeekLocation();
    std::pop_heap(_open.begin(), _open.end(), std::greater());
    _open.pop_back();
    return location;
}

// The path leaves out the given cell and ends at the source; asked for a source itself, it holds
// just that cell. On false `path` is left as it was.
bool PathFinderFixed::GetPathFromPosition(int32_t posX, int32_t posY, std::vector<Int2>& path) const {
    if (!CheckNodeStatus(GetNode(posX, posY))) return false;
    path.clear();
    Int2 cell(posX, posY);
    for (int32_t lastG = std::numeric_limits<int32_t>::max();;) {
        const PathFinderNode& node = CalcGrid[Location(cell)];
        const Int2 parent(node.PX, node.PY);
        if (parent == cell) break;
        path.push_back(cell = parent);
        const int32_t G = CalcGrid[Location(parent)].G;
        // Costs must fall strictly from parent to parent. If they do not, the trace stops and the
        // cells found so far are still returned as a path.
        if (G >= std::exchange(lastG, G)) {
            zoLog::Error(this, "cycle detectec");
            break;
        }
    }
    if (path.empty()) path.push_back(cell);
    return true;
}

PathFinderNode PathFinderFixed::GetNode(int32_t posX, int32_t posY) const {
    return Contains(posX, posY) ? CalcGrid[Location(posX, posY)] : PathFinderNode();
}

void PathFinderFixed::ResetCoord(int32_t x, int32_t y) {
    if (!Contains(x, y)) return;
    PathFinderNode& node = CalcGrid[Location(x, y)];
    node.Occupied = false;
    // This value is below every open stamp, so the next arrival treats the cell as new and queues
    // it.
    node.Status = _notInWaveNodeValue;
}

// Counts about 30 for a cell where a straight step costs 40, so on free ground it does not exceed
// the real cost. Offsets up to 9 come from the table: (3, 4) gives 150. Longer ones use integers:
// (12, 5) gives (2952 + 510) >> 8 = 13, times 30 is 390.
int32_t PathFinderFixed::ApproxDistance(int32_t dx, int32_t dy) {
    static const auto SquareRootsTable = [] {
        std::array<std::array<int32_t, 10>, 10> table;
        for (int32_t a = 0; a < 10; ++a) {
            for (int32_t b = 0; b < 10; ++b) {
                table[a][b] = Maths::FloorToInt(std::sqrt(static_cast<float>(a * a + b * b)) * 30.f);
            }
        }
        return table;
    }();
    const int32_t low = std::min(std::abs(dx), std::abs(dy)), high = std::max(std::abs(dx), std::abs(dy));
    return high > 9 ? ((high * 246 + low * 102) >> 8) * 30 : SquareRootsTable[low][high];
}

} // namespace orvanta
