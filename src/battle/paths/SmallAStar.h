#pragma once

#include "battle/objects/MapObjectGrid.h"
#include "battle/objects/MapObjectType.h"
#include "battle/paths/PathFinderNode.h"

namespace orvanta {

// A plain search between two cells, for callers that bring their own nodes. Nothing is impassable, only dear.
class SmallAStar {
public:
    static constexpr size_t PATH_LIMIT = 100;

    // `from`, `to`, `border` and the result are map coordinates, the other borders grid indices.
    static std::vector<Int2> GetPath(std::span<PathFinderNode> map, const Grid<MapObjectType>& mapByType,
                                     const MapObjectGrid& originalMapObjectsByPosition, const Int2& from,
                                     const Int2& to, int32_t offset, int32_t lowBorderX, int32_t lowBorderY,
                                     int32_t highBorderX, int32_t highBorderY, int32_t mapSize, int32_t border,
                                     bool noDiagonalBelowBorder);
    static int32_t Location(int32_t x, int32_t y) { return x + (y << _gridYLog2); }
    static int32_t GetXByLocation(int32_t location) { return location & _gridXMinus1; }
    static int32_t GetYByLocation(int32_t location) { return location >> _gridYLog2; }

private:
    static std::vector<Int2> ReadPath(std::span<const PathFinderNode> map, const Int2& from, const Int2& to,
                                      int32_t offset);

    inline static int32_t _gridXMinus1 = 0, _gridYLog2 = 0;
    inline static int32_t OPENED_NODE_VALUE = 1, CLOSED_NODE_VALUE = 2;
};

} // namespace orvanta
