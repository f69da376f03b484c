#pragma once

#include "render/managers/SceneRenderMgr.h"
#include "visuals/campaign/GlobalMapEnvViewController.h"
#include "visuals/land/TerrainViewController.h"

namespace orvanta {

// Gives the terrain of the base's land, or none before that is loaded.
inline TerrainViewController* FindLandTerrain() {
    SceneObject* level = SceneRenderMgr::GetRootLevelObj();
    const auto* surroundings = level ? level->GetComponent<GlobalMapEnvViewController>() : nullptr;
    if (!surroundings || !surroundings->LandBaseRootObj) return nullptr;
    return surroundings->LandBaseRootObj->GetComponent<TerrainViewController>();
}

} // namespace orvanta
