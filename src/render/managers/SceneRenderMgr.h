#pragma once

namespace orvanta {

class GlobalMapEnvViewController;
class SceneChessViewController;
class SceneLightsHolder;

class SceneRenderMgr {
public:
    static SceneRenderMgr& instance();
    GlobalMapEnvViewController* GetGlobalMapEnvViewController() const;
    SceneLightsHolder* GetSceneLightsHolder() const;
    static SceneChessViewController* GetChessViewController(); // the grid on the base's land, or none
};

} // namespace orvanta
