#pragma once

#include "render/managers/SubsystemMgrBase.h"
#include "visuals/campaign/GlobalMapFlyPath.h"

namespace orvanta {

class AsteroidViewController;

class GlobalMapViewMgr : public SubsystemMgrBase<GlobalMapViewMgr> { // finds and shows the paths between asteroids
public:
    inline static bool PATH_ENABLED = true; // the harvesters' paths on the asteroid map

    void AddObstacles(const std::vector<Handle<SceneObject>>& objects); // Each call is matched by ClearObstacles.
    void ClearObstacles();
    Ref<GlobalMapFlyPath::PathData> BuildPathAroundObstacle(GlobalMapFlyPath::FLY_PATH_SLOTS_MODE mode,
                                                            AsteroidViewController& start,
                                                            AsteroidViewController& target);
    GlobalMapFlyPathAnimation* CreatePathVisual(const GlobalMapFlyPath::PathData& pathData,
                                                GlobalMapFlyPath::FLY_PATH_TYPE type, int32_t layer);
};

} // namespace orvanta
