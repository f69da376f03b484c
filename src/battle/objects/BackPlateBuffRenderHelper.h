#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class BackPlateBuffRenderMgr;
class MapObject;
class VfxHolder;

// Shows copies of a building's buff plates that fly with it while it is dragged.
class BackPlateBuffRenderHelper : public RefCounted {
public:
    explicit BackPlateBuffRenderHelper(BackPlateBuffRenderMgr& backPlateBuffRenderMgr);
    ~BackPlateBuffRenderHelper() override;

    Task<> Show(Handle<MapObject> in_mapObj, CancellationToken in_token);
    void StopShowTask() { _showTask.Cancel(); }
    void Hide();
    void Dispose() { Hide(); }

private:
    void Attach(MapObject* mapObject, const Ref<VfxHolder>& plate);

    BackPlateBuffRenderMgr& _backPlateBuffRenderMgr;
    std::vector<Ref<VfxHolder>> _upgradeObjList;
    RunSlot _showTask;
};

} // namespace orvanta
