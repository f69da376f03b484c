/*
 * Declares the manager that turns a pair of asteroids into a path and a path into a visual. The
 * path data passes between the two steps, and the obstacle list lives from the first add to the
 * last clear.
 */
#pragma once

#include "render/managers/SubsystemMgrBase.h"
#include "visuals/campaign/AsteroidPathSlots.h"
#include "visuals/campaign/GlobalMapFlyPath.h"

namespace orvanta {

class AsteroidViewController;

// Finds and shows the paths between asteroids. Users add obstacles, wait a frame, build, and clear the obstacles.
class GlobalMapViewMgr : public SubsystemMgrBase<GlobalMapViewMgr> {
public:
    static constexpr std::string_view GLOBAL_MAP_FLY_PATH_BUILDER_ASSET_NAME = "GlobalMapFlyPathBuilderHolder";
    inline static bool PATH_ENABLED = true; // slow devices show no paths
    // Slot and PathFinder are distances from the asteroid's centre, its radius included; Width is
    // the full width of one slot.
    struct SlotOffsets {
        float Slot = 0, PathFinder = 0, Width = 0;
    };

    void AddObstacles(const std::vector<Handle<SceneObject>>& objects); // each call is matched by ClearObstacles
    void ClearObstacles();
    static float GetGlobalMapObjectRadius(const SceneObject& in_obj);
    static SlotOffsets GetAsteroidSlotOffsets(const SceneObject& in_obj);
    // May create the free ring on in_asteroidVC, so that controller is changed by the call.
    PathSlot GetAsteroidSlotPositions(GlobalMapFlyPath::FLY_PATH_SLOTS_MODE in_slotsMode,
                                      AsteroidViewController& in_asteroidVC, AsteroidViewController& in_askedAsteroidVC,
                                      bool in_isFromAskerDirection);
    // Null when the builder asset did not load.
    Ref<GlobalMapFlyPath::PathData> BuildPathAroundObstacle(GlobalMapFlyPath::FLY_PATH_SLOTS_MODE mode,
                                                            AsteroidViewController& start,
                                                            AsteroidViewController& target);
    GlobalMapFlyPathAnimation* CreatePathVisual(const GlobalMapFlyPath::PathData& pathData,
                                                GlobalMapFlyPath::FLY_PATH_TYPE type, int32_t layer);

protected:
    void OnMgrCreated() override;

private:
    Handle<GlobalMapFlyPathBuilderHolder> _pathBuilder;
    // Owned here: the objects are created by AddObstacles and destroyed by the last
    // ClearObstacles.
    std::vector<Handle<SceneObject>> _navMeshObstacleList;
    // The number of users that have added and not yet cleared.
    int32_t _prepareObstacleUseCounter = 0;
};

} // namespace orvanta
