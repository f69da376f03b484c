#pragma once

#include "render/managers/SubsystemMgrBase.h"

namespace orvanta {

class MapObject;

class BoostGameObjectRenderMgr : public SubsystemMgrBase<BoostGameObjectRenderMgr> { // the glow of boosted buildings
public:
    void RegisterMapObject(MapObject& object, bool withFadeIn);
    void UnregisterMapObject(MapObject& object, bool withFadeout);
    void ClearAll();
};

} // namespace orvanta
