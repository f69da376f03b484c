#pragma once

#include "battle/paths/MapTables.h"
#include "battle/paths/PathFinderNode.h"
#include "battle/paths/UnitPathState.h"
#include "core/collections/Grid.h"
#include "engine/base/Event.h"

namespace orvanta {

class PathFinderFixed;
class PathFinderWalls;

struct PathGround { // the map as path maps see it; all of it belongs to the view
    Grid<MapObjectType>& map;
    ObjectsById& mapObjects;
    Grid<Ref<MapObject>>& mapObjectsByPosition;
    ObjectsByType& mapObjectsByType;
    int32_t mapOffset, lowBorder, highBorder;
};

// The paths of all units of one kind: one wave from every cell from which they can hit a target, along which each of
// them finds its way back. Positions are map coordinates unless said otherwise.
class UnitPath : public RefCounted {
public:
    static constexpr int32_t PATH_CODE_FORCED_TARGET_OFFSET = 1000000, MIN_WIDTH_FOR_OBJ_DIRECT_POSITION = 3;
    static constexpr int32_t TwoPointsCode = 100000; // of the map for searches between two cells
    static constexpr std::string_view C4_CLASS = "chicken_bot";

    UnitPath(const PathGround& ground, bool forUnit, int32_t unitCode, int32_t range, bool wallsAreWalkable);
    ~UnitPath() override;

    // The table of all maps. A map that exists is given back unchanged.
    static SlotMap<int32_t, Ref<UnitPath>>& Paths();
    static UnitPath* CreatePathMap(int32_t code, const PathGround& ground, int32_t unitCode, int32_t range,
                                   bool wallsAreWalkable);
    static UnitPath* CreateAStarPathMap(int32_t unitCode, const PathGround& ground);
    static UnitPath* GetPath(int32_t code); // may be none
    static void DeleteUnitPath(int32_t code);
    static void Reset();
    static int32_t GetPathIdFromCode(int32_t code); // the first code of the unit's upgrades
    static int32_t GetForcedTargetPathMapCode(int32_t code) { return code + PATH_CODE_FORCED_TARGET_OFFSET; }

    static bool WalkableType(MapObjectType type);
    static std::vector<Int2> GetStraightPathToDestination(int32_t startX, int32_t startY, int32_t destX, int32_t destY,
                                                          int32_t maxLength);
    static const std::vector<Int2>& GetCoordsForRangedUnits(int32_t size, int32_t range); // offsets around a target

    Event<> PathChanged;
    const int32_t LowBorder, HighBorder, MapOffset;
    Grid<MapObjectType>& OriginalMap;
    Grid<Ref<MapObject>>& OriginalMapObjectsByPosition;
    ObjectsById& MapObjects;
    std::vector<PathFinderNode> PathFinderMap;   // empty until somebody looks for a way: most maps are never asked
    std::unique_ptr<PathFinderFixed> PathFinder; // from the first build on
    int32_t Range = 1, MaxWaveDepth;
    bool IsC4 = false, IsFlying = false, WallsAreWalkable = false, HasFavouriteTarget = false;
    int32_t GetCode() const { return _code; }

    bool Dirty() const { return !_state.IsReady(); }
    void SetDirty(bool dirty); // only a build makes it clean
    void BuildPaths();
    void UseDoubleWaveRadius(); // for the next build
    void ForgetPaths();         // as if nobody had looked for a way yet
    virtual void OnPathChanged() { PathChanged(); }

    void AddMapObject(MapObject& obj);
    void FillMapObjectCoords();
    void SubscribeToDestroyed(MapObject& obj);
    void UnsubscribeToDestroyed(MapObject& obj);
    void UnsubscribeAll();

    void SetForceTarget(MapObject& target);
    void SetForcePriorityPoint(const Int2& priorityPoint);
    void ResetForcedTarget();
    void SetForcedTargets(const std::shared_ptr<MapObjectList>& forcedTargets); // the same list again changes nothing
    void CheckForceTarget();
    void CheckForcedTargets();
    MapObjectType GetCurrentPriorityType() const;
    MapObjectList GetTargets(MapObjectType type) const;
    Int2 GetPriorityPoint(int32_t posX, int32_t posY) const; // from grid indices

    // From the first step on; the cell itself only when the unit stands where it should.
    std::vector<Int2> GetPath(const Int2& position, const Int2& forcedPriorityPoint, bool& pathIsValid);
    std::vector<Int2> GetPathBetweenTwoPoints(const Int2& start, const Int2& end, bool isFlying, bool wallsAreWalkable,
                                              bool addOffset, MapObject* endObj, double weightMultiplier,
                                              int32_t wallsWeight);
    double GetObjectWeightMultiplier() const; // what a hit point in the way costs, in steps

    MapObject* GetTargetForPosition(const Int2& position) const; // from grid indices
    bool IsPositionWithinTheLastWave(const Int2& position) const;
    bool IsCoordWithinMap(int32_t coord) const;
    bool OutBoundsForOriginalMap(int32_t gridX, int32_t gridY) const;
    MapObjectType PositionType(int32_t x, int32_t y) const; // Closed outside the grid
    MapObjectType GetPointType(const Int2& point) const { return PositionType(point.x, point.y); }
    bool IsWallOrWalkable(int32_t x, int32_t y) const;
    bool IsWallOrWalkable(const Int2& pos) const { return IsWallOrWalkable(pos.x, pos.y); }
    bool IsPositionOfType(const Int2& pos, MapObjectType type) const;
    bool PositionIsWalkable(const Int2& pos, bool wallsAreWalkable) const;
    void AddOffset(std::vector<Int2>& cells) const;
    Int2 AddOffsetPosition(const Int2& cell) const { return {cell.x + MapOffset, cell.y + MapOffset}; }
    Int2 SubtractOffset(const Int2& cell) const { return {cell.x - MapOffset, cell.y - MapOffset}; }

    void ClearWavePoints(); // of objects that are destroyed
    void CreateWavePointAStar(const Int2& end);

private:
    void ReadUnit(int32_t range, bool wallsAreWalkable);
    void ObjectDestroyedHandler(MapObject& obj, int64_t time);
    void SetUpWave();
    void NextGeneration();
    void UpdateMapForC4();
    int32_t GetWeightForWavePoint(int32_t x, int32_t y, bool& hasNeighborWalls) const;
    void AddWavePointsToList(MapObjectType type, const MapObjectList& targets);
    void AddWavePointsToList(const Int2& target, int32_t range);
    void AddWavePoint(const Int2& cell, MapObject* target, int32_t weight); // unless the cell has one
    bool StandsInTheWrongObject(const Int2& position, const std::vector<Int2>& path) const;
    std::vector<Int2> GetPathToGoal(const Int2& position, const Int2& goal) const; // in grid indices

    const int32_t _code, _mapSizeX, _mapSizeY;
    UnitPathState _state;
    ObjectsByType& _mapObjectsByType;
    std::vector<CoordWeightMapObj> _wavePoints;
    std::vector<MapObjectType> _preferableClasses;
    double _movementSpeed = 1, _dps = 1;
    int32_t _wallsWeight = 0;
    MapObjectType _lastType = MapObjectType::Closed; // what the last build aimed at
    std::unique_ptr<PathFinderWalls> _wallsPathFinder;
    std::vector<Int2> _destroyedWalls; // since the last build
    std::vector<bool> _visitedCoords;
    Int2 _priorityPoint;
    Ref<MapObject> _forceTarget;
    std::shared_ptr<MapObjectList> _forcedTargets;
    MapObjectList _observedMapObjects;
};

} // namespace orvanta
