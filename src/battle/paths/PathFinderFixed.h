#pragma once

#include "battle/objects/MapObjectGrid.h"
#include "battle/objects/MapObjectType.h"
#include "battle/paths/PathFinderNode.h"

namespace orvanta {

class UnitPathState;

// The search under every path map, in grid indices. A wave spreads from many sources at once; a goal search runs from
// the destination until it meets the unit. Every cost, order and tie here is a rule of battle that replays depend on,
// also where a textbook would do it otherwise.
class PathFinderFixed {
public:
    static constexpr int32_t STRAIGHT_STEP = 40, SQUARE_ROOT = 56, BIG_WEIGHT = 100000, BIGGER_WEIGHT = 10000000;

    PathFinderFixed(std::span<PathFinderNode> calcGrid, int32_t maxWaveRaidus, int32_t gridX, int32_t gridY,
                    const Grid<MapObjectType>& originalMap, const MapObjectGrid& originalMapObjectsByPosition,
                    int32_t lowBorder, int32_t highBorder, bool isFlying, UnitPathState& state);

    void NextGeneration(); // all nodes are stale from now on
    void SetupMap(const std::vector<CoordWeightMapObj>& mapObjectsCoords, double weightMultiplier,
                  bool wallsAreWalkable, int32_t wallsWeight);
    void BeginWave(const CoordWeightMapObj& point, bool check); // with `check`, an occupied cell makes no source
    bool Start(const std::vector<CoordWeightMapObj>& startPoints, bool check);
    void StartSimple(const Int2& start, const Int2& end, MapObject* endObj);
    bool FindNext(int32_t location, const Int2& end); // whether it expanded the node; a wave has no end

    bool GetPathFromPosition(int32_t posX, int32_t posY, std::vector<Int2>& path) const; // false: never reached
    int32_t GetTargetForPosition(const Int2& position) const { return GetNode(position.x, position.y).ObjId; }
    PathFinderNode GetNode(int32_t posX, int32_t posY) const; // an untouched one outside the grid
    bool CheckNodeStatus(const PathFinderNode& node) const { return node.Status >= OpenedNodeValue; }
    bool CheckLocationStatus(int32_t location) const { return CheckNodeStatus(CalcGrid[location]); }
    int32_t Location(int32_t x, int32_t y) const { return x + (y << GridYLog2); }
    int32_t Location(const Int2& cell) const { return Location(cell.x, cell.y); }

    void PushLocation(int32_t F, int32_t location);
    int32_t PopLocation();
    int32_t PeekLocation() const { return _open.front() & 0xFFFF; }

    void ResetCoord(int32_t x, int32_t y); // it counts as free and untouched
    void SetIsFlying(bool isFlying) { _isFlying = isFlying; }
    void UseDoubleWaveRadius() { _useDoubleRadius = true; } // in the next wave
    static int32_t ApproxDistance(int32_t dx, int32_t dy);
    static int32_t Log2(int32_t side) { return Maths::FloorToInt(std::log2(static_cast<float>(side)) + 0.5f); }

    const std::span<PathFinderNode> CalcGrid;
    const int32_t GridXMinus1, GridYLog2;
    int32_t OpenedNodeValue = 1, ClosedNodeValue = 2;

private:
    static constexpr int32_t _searchLimit = 50000, _notInWaveNodeValue = 0;

    bool Contains(int32_t x, int32_t y) const { return x >= 0 && y >= 0 && x < _gridX && y < _gridY; }
    bool MayEnter(int32_t x, int32_t y, const Int2& end) const;
    void StepTo(const PathFinderNode& from, int32_t x, int32_t y, int32_t direction, const Int2& end);

    UnitPathState& _state;
    const Grid<MapObjectType>& _originalMap;
    const MapObjectGrid& _originalMapObjectsByPosition;
    const int32_t _gridX, _gridY, _maxWaveRadius, _lowBorder, _highBorder;
    const bool _isBuilder;
    std::vector<int32_t> _open; // a heap of packed entries: equal ones cannot be told apart, so any queue serves
    int32_t _closedNodes = 0, _wallsWeight = 0;
    bool _isFlying, _useDoubleRadius = false, _completed = false;
    bool _closedCellsFixed = true; // the version of the rules, read once for each search
};

} // namespace orvanta
