#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/Component.h"

namespace orvanta {

class ILandSkinHelper;
class IPrewarmLoader;
class MapObject;
class ToolBase;

enum class PrepareFirstToolResult : int32_t { None = 0, RestoredByHierarchy = 1, Success = 2, Cancelled = 3 };

class MapView : public Component { // one map in a scene
public:
    ~MapView() override;
    void ProcessWorldBeforeInit();
    virtual std::shared_ptr<IPrewarmLoader> GetPrewarmLoader() = 0; // a new one
    virtual Ref<ILandSkinHelper> GetLandSkinHelper() = 0;
    Task<> Init();
    bool Initialized() const;
    int64_t SceneLoadedTime() const; // ms of the server's clock, at its first frame
    Task<> FocusCommandCenter(bool smooth);
    Task<PrepareFirstToolResult> PrepareFirstTool(CancellationToken token);
    Ref<ToolBase> ActiveTool() const; // the root tool, or none
    void SetBackplateQualityAndResetBackplateMgr_Debug(int32_t quality);
    MapObject* CommandCenter() const; // none while there is none
    MapObject* FindSquad() const;     // the squad building
    const std::vector<Ref<MapObject>>& Asteroids() const;
    const OrderedMap<int32_t, Ref<MapObject>>& MapObjectsGeneral() const; // by id
    int32_t LastObjectId() const;                                         // the highest one seen
    MapObject* FindObjectById(int32_t id) const;
    MapObject* FindFirstObjectByClass(int32_t class_id) const;
    MapObject* FindFirstObjectByCode(int32_t code, bool includeAsteroids) const;
};

} // namespace orvanta
