/*
 * Paints a grid of colours with floods that react to what they meet. InitialFillMap sends red in
 * from the low corner first and then orange from each building, so an orange flood that meets red
 * knows it stands in the open and turns yellow. ProcessCell walks the cells, and Paint decides for
 * each one its colour and whether the flood goes on. When a wall falls, WaveFromDestroyedWall lets
 * red into the compartment behind it.
 */
#include "battle/paths/PathFinderWalls.h"

#include "battle/objects/MapObject.h"
#include "config/ConfigConstants.h"

namespace orvanta {

using enum NodeColor;

PathFinderWalls::PathFinderWalls(const Grid<MapObjectType>& originalMap, const ObjectsByType& mapObjectsByType,
                                 int32_t mapSize, int32_t mapOffset, int32_t lowBorder, int32_t highBorder)
    : _grid(mapSize, mapSize, White)
    , OriginalMap(originalMap)
    , _mapObjectsByType(mapObjectsByType)
    , _mapOffset(mapOffset)
    , _lowBorder(std::max(lowBorder, 0))
    , _highBorder(std::min(highBorder, mapSize)) {}

int32_t PathFinderWalls::ORANGE_WEIGHT() const {
    // Read on first use and kept, so a later change of the setting does not reach this object.
    if (_orangeWeight == -1) _orangeWeight = ConfigConstants::chicken_bots_orange_weight;
    return _orangeWeight;
}

void PathFinderWalls::InitialFillMap() {
    ProcessCell(_lowBorder, _lowBorder, Red, 0);
    const MapObjectList* buildings = _mapObjectsByType.Find(MapObjectType::Any);
    if (!buildings) return;
    for (const Ref<MapObject>& building : *buildings) {
        ProcessCell(building->Position().x - _mapOffset, building->Position().y - _mapOffset, Orange, 0);
    }
}

// Depth first, since the reach of yellow depends on the order; on a stack of its own, since it goes thousands deep.
void PathFinderWalls::ProcessCell(int32_t startX, int32_t startY, NodeColor color, int32_t depth) {
    Visit start{startX, startY, depth, color};
    if (!_grid.Contains(startX, startY) || !Paint(start)) return;
    for (std::vector<Visit> way{start}; !way.empty();) {
        Visit& from = way.back();
        if (from.nextDirection == Directions.size()) {
            way.pop_back();
            continue;
        }
        const auto [dx, dy] = Directions[from.nextDirection++];
        // The colour comes from the parent as Paint left it, so a branch that turned yellow stays
        // yellow. Pushing `next` may move the stack, so `from` must not be used after that.
        Visit next{from.x + dx, from.y + dy, from.depth + 1, from.color};
        if (!InBounds(next.x, next.y) || (from.wallsOnly && !IsWall(next.x, next.y))) continue;
        if (Paint(next)) way.push_back(next);
    }
}

bool PathFinderWalls::Paint(Visit& visit) {
    NodeColor& cell = _grid(visit.x, visit.y);
    // Yellow may repaint yellow, so only this depth limit ends it. An orange flood that meets red
    // at depth 10 paints that one cell yellow, and its neighbours at depth 11 are refused.
    if (cell == Black || (visit.color == Yellow && visit.depth > MAX_YELLOW_WAVE_DEPTH)) return false;
    if (CheckWallAndRedWave(visit.x, visit.y, visit.color)) return false;
    // From an orange wall the flood runs on along walls only, so it cannot leak through to the
    // cells on the other side.
    if (CheckOrangeWall(visit.x, visit.y, visit.color)) return visit.wallsOnly = true;

    if (cell == Yellow || cell == Red) {
        // Red stops at red and yellow but runs over orange, which is how an opened compartment
        // becomes outside.
        if (visit.color == Red) return false;
        visit.color = Yellow;
    } else if (cell == Orange && visit.color == Orange) {
        return false;
    }
    const bool endsOnWall = cell != Orange && IsWall(visit.x, visit.y);
    cell = endsOnWall ? Black : visit.color;
    return !endsOnWall;
}

bool PathFinderWalls::CheckWallAndRedWave(int32_t x, int32_t y, NodeColor color) {
    if (!IsWall(x, y) || (color != Red && color != Yellow)) return false;
    _grid(x, y) = Black;
    return true;
}

bool PathFinderWalls::CheckOrangeWall(int32_t x, int32_t y, NodeColor waveColor) {
    if (waveColor != Orange || !IsWall(x, y) || _grid(x, y) != White || TouchesOutside(x, y)) return false;
    _grid(x, y) = Orange;
    return true;
}

// The map must already show the cell as no wall, or the red flood would paint it black and stop.
// The cell is set to white first because Paint refuses black ones.
void PathFinderWalls::WaveFromDestroyedWall(int32_t x, int32_t y) {
    if (!_grid.Contains(x, y)) return;
    const bool opens = TouchesOutside(x, y);
    _grid(x, y) = opens ? White : Orange;
    if (opens) ProcessCell(x, y, Red, 0);
}

int32_t PathFinderWalls::GetMinMaxDifferenceAroundLocation(int32_t x, int32_t y, bool& hasNeighborWalls) const {
    hasNeighborWalls = false;
    std::optional<int32_t> worth;
    for (int32_t direction = 0; direction < 8; ++direction) {
        const int32_t nextX = x + Directions[direction].dx, nextY = y + Directions[direction].dy;
        if (!InBounds(nextX, nextY)) continue;
        if (direction <= DIAGONAL_DIRECTION_ID && IsWall(nextX, nextY)) hasNeighborWalls = true;
        if (_grid(nextX, nextY) == Orange) worth = ORANGE_WEIGHT();
        // An empty optional compares less than a number, so yellow counts when nothing was found
        // before. A later orange neighbour replaces it, whichever weight is greater.
        if (_grid(nextX, nextY) == Yellow && worth < YELLOW_WEIGHT) worth = YELLOW_WEIGHT;
    }
    return worth.value_or(0);
}

bool PathFinderWalls::TouchesOutside(int32_t x, int32_t y) const {
    return std::ranges::any_of(Directions, [&](const GridStep& step) {
        if (!InBounds(x + step.dx, y + step.dy)) return false;
        const NodeColor color = _grid(x + step.dx, y + step.dy);
        return color == Red || color == Yellow;
    });
}

bool PathFinderWalls::InBounds(int32_t x, int32_t y) const {
    return x >= _lowBorder && x < _highBorder && y >= _lowBorder && y < _highBorder;
}

} // namespace orvanta
