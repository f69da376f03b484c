#pragma once

namespace orvanta {

class SceneChessViewController;

class SceneRenderMgr {
public:
    static SceneChessViewController* GetChessViewController(); // the grid on the base's land, or none
};

} // namespace orvanta
