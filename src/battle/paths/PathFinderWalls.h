#pragma once

#include "battle/paths/MapTables.h"
#include "battle/paths/PathFinderNode.h"
#include "core/collections/Grid.h"

namespace orvanta {

// Colours a base for the units that break walls, in grid indices. Red is the outside, and black a wall that touches it.
// Orange are closed compartments with their inner walls; yellow is where a building stands open to the outside.
class PathFinderWalls {
public:
    static constexpr int32_t MAX_YELLOW_WAVE_DEPTH = 3, YELLOW_WEIGHT = 100;

    PathFinderWalls(const Grid<MapObjectType>& originalMap, const ObjectsByType& mapObjectsByType, int32_t mapSize,
                    int32_t mapOffset, int32_t lowBorder, int32_t highBorder);

    void InitialFillMap();
    void ProcessCell(int32_t startX, int32_t startY, NodeColor color, int32_t depth);
    void WaveFromDestroyedWall(int32_t x, int32_t y);
    NodeColor GetLocationColor(int32_t x, int32_t y) const { return _grid(x, y); }
    // What there is to win behind a wall.
    int32_t GetMinMaxDifferenceAroundLocation(int32_t x, int32_t y, bool& hasNeighborWalls) const;
    int32_t ORANGE_WEIGHT() const;

private:
    struct Visit { // a cell from which a flood goes on
        int32_t x, y, depth;
        NodeColor color;
        bool wallsOnly = false;
        size_t nextDirection = 0;
    };
    bool Paint(Visit& visit); // false: the flood ends here
    bool CheckWallAndRedWave(int32_t x, int32_t y, NodeColor color);
    bool CheckOrangeWall(int32_t x, int32_t y, NodeColor waveColor);
    bool TouchesOutside(int32_t x, int32_t y) const;
    bool InBounds(int32_t x, int32_t y) const;
    bool IsWall(int32_t x, int32_t y) const { return OriginalMap(x, y) == MapObjectType::Wall; }

    Grid<NodeColor> _grid;
    const Grid<MapObjectType>& OriginalMap;
    const ObjectsByType& _mapObjectsByType;
    const int32_t _mapOffset, _lowBorder, _highBorder;
    mutable int32_t _orangeWeight = -1;
};

} // namespace orvanta
