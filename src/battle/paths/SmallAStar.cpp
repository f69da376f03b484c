/*
 * Finds a path between two cells with A* on a node buffer that the caller supplies. GetPath shifts
 * both points into grid indices and searches from `to` towards `from`, so that ReadPath can follow
 * the parents from `from` and get the cells in walking order. The stamps grow by two with each
 * call, so nodes left by earlier calls on the same object read as unvisited.
 */
#include "battle/paths/SmallAStar.h"

#include "battle/objects/MapObject.h"
#include "battle/paths/PathFinderFixed.h"
#include "core/collections/PriorityQueue.h"
#include "core/log/zoLog.h"

namespace orvanta {
namespace {

// The queue holds bare locations and looks up F in the map; the location is the second key, so two
// different cells do not tie.
struct ByEstimate {
    std::span<const PathFinderNode> map;
    int32_t operator()(int32_t a, int32_t b) const {
        return SimpleComparer<std::pair<int32_t, int32_t>>()({map[a].F, a}, {map[b].F, b});
    }
};

// Blocked cells are dear, not forbidden: one closed cell costs as much as 100 other blocked ones,
// so a path crosses them only where a way round would cost more.
int32_t WeightOf(MapObjectType kind) {
    if (kind == MapObjectType::Walkable) return 0;
    return kind == MapObjectType::Closed ? PathFinderFixed::BIGGER_WEIGHT : PathFinderFixed::BIG_WEIGHT;
}

} // namespace

std::vector<Int2> SmallAStar::GetPath(std::span<PathFinderNode> map, const Grid<MapObjectType>& mapByType,
                                      const MapObjectGrid& originalMapObjectsByPosition, const Int2& from,
                                      const Int2& to, int32_t offset, int32_t lowBorderX, int32_t lowBorderY,
                                      int32_t highBorderX, int32_t highBorderY, int32_t mapSize, int32_t border,
                                      bool noDiagonalBelowBorder) {
    _gridXMinus1 = mapSize - 1;
    _gridYLog2 = PathFinderFixed::Log2(mapSize);
    OPENED_NODE_VALUE += 2;
    CLOSED_NODE_VALUE += 2;
    const Int2 goal(from.x - offset, from.y - offset), source(to.x - offset, to.y - offset);
    if (!mapByType.Contains(goal.x, goal.y) || !mapByType.Contains(source.x, source.y)) return {};

    const auto inBorders = [&](int32_t x, int32_t y) {
        return x >= lowBorderX && x < highBorderX && y >= lowBorderY && y < highBorderY && mapByType.Contains(x, y);
    };
    const auto stepOnto = [&](int32_t x, int32_t y, int32_t direction) {
        if (direction <= DIAGONAL_DIRECTION_ID) return PathFinderFixed::STRAIGHT_STEP;
        const bool taken = x < mapSize - 1 && y < mapSize - 1 && originalMapObjectsByPosition(x, y);
        // A doubled diagonal costs 112 against 80 for two straight steps, so it is discouraged
        // rather than ruled out. Objects in the last row and column are not looked up.
        return PathFinderFixed::SQUARE_ROOT * (taken || (noDiagonalBelowBorder && y + offset < border) ? 2 : 1);
    };

    PriorityQueueB<int32_t, ByEstimate> open({map});
    // Being its own parent marks the source as the end of the chain for ReadPath.
    map[Location(source.x, source.y)].PX = static_cast<uint16_t>(source.x);
    map[Location(source.x, source.y)].PY = static_cast<uint16_t>(source.y);
    for (open.Push(Location(source.x, source.y)); open.Count() > 0;) {
        const int32_t location = open.Pop(), x = GetXByLocation(location), y = GetYByLocation(location);
        if (Int2(x, y) == goal) break;
        // A cell that got cheaper while it waited is queued twice; the second entry finds it
        // closed and is dropped.
        if (!inBorders(x, y) || std::exchange(map[location].Status, CLOSED_NODE_VALUE) == CLOSED_NODE_VALUE) continue;
        for (int32_t direction = 0; direction < 8; ++direction) {
            const int32_t nextX = x + Directions[direction].dx, nextY = y + Directions[direction].dy;
            if (!inBorders(nextX, nextY)) continue;
            const int32_t cost =
                map[location].G + WeightOf(mapByType(nextX, nextY)) + stepOnto(nextX, nextY, direction);
            PathFinderNode& next = map[Location(nextX, nextY)];
            // Closed is above open, so this covers both states, and a closed cell with a lower
            // cost is opened again.
            if (next.Status >= OPENED_NODE_VALUE && cost >= next.G) continue;
            next.Status = OPENED_NODE_VALUE;
            next.PX = static_cast<uint16_t>(x);
            next.PY = static_cast<uint16_t>(y);
            next.G = cost;
            next.F = cost + PathFinderFixed::ApproxDistance(nextX - goal.x, nextY - goal.y);
            open.Push(Location(nextX, nextY));
        }
    }
    return ReadPath(map, from, to, offset);
}

// The result leaves out `from` and ends with `to`, in the caller's coordinates; if both are the
// same cell, it holds just `from`. PATH_LIMIT stops a chain of parents that does not end, and the
// cells read until then are returned with a warning in the log.
std::vector<Int2> SmallAStar::ReadPath(std::span<const PathFinderNode> map, const Int2& from, const Int2& to,
                                       int32_t offset) {
    std::vector<Int2> path;
    for (Int2 cell(from.x - offset, from.y - offset); path.size() <= PATH_LIMIT;) {
        const PathFinderNode& node = map[Location(cell.x, cell.y)];
        if (Int2(node.PX, node.PY) == cell) return path.empty() ? std::vector{from} : path;
        cell = Int2(node.PX, node.PY);
        path.emplace_back(cell.x + offset, cell.y + offset);
    }
    zoLog::Warn("SmallAStar", Format("Wrong path. From = {0} to = {1}", from.ToString(), to.ToString()));
    return path;
}

} // namespace orvanta
