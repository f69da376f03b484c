#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class MapObject;
class ToolBase;

class MapView : public Component { // one map in a scene
public:
    Ref<ToolBase> ActiveTool() const; // the root tool, or none
    void SetBackplateQualityAndResetBackplateMgr_Debug(int32_t quality);
    MapObject* FindObjectById(int32_t id) const;
    MapObject* FindFirstObjectByClass(int32_t class_id) const;
    MapObject* FindFirstObjectByCode(int32_t code, bool includeAsteroids) const;
};

} // namespace orvanta
