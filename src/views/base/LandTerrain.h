#pragma once

#include "render/managers/SceneRenderMgr.h"
#include "visuals/campaign/GlobalMapEnvViewController.h"
#include "visuals/land/TerrainViewController.h"

namespace orvanta {

inline TerrainViewController* FindLandTerrain() { // of the base's land; none before that is loaded
    SceneObject* level = SceneRenderMgr::GetRootLevelObj();
    const auto* surroundings = level ? level->GetComponent<GlobalMapEnvViewController>() : nullptr;
    if (!surroundings || !surroundings->LandBaseRootObj) return nullptr;
    return surroundings->LandBaseRootObj->GetComponent<TerrainViewController>();
}

} // namespace orvanta
