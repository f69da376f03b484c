#pragma once

#include "core/collections/Grid.h"
#include "core/values/Int2.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/tasks/Task.h"
#include "render/managers/VisibleState.h"

namespace orvanta {

class GameCameraSwitchCameraSignal;
class WallCollisionModule;
class WallMapObject;
class WallRenderGroupObject;
struct SegmentRenderDataStruct;

// Draws all walls of one code as one mesh for each material. A wall that stands on the ground registers here, and its
// own model is hidden meanwhile. The meshes are rebuilt at most once a frame, and only after a change.
class WallRenderMgr {
public:
    explicit WallRenderMgr(SignalBus& signalBus);
    ~WallRenderMgr();
    void Dispose();

    void RegisterWallSegment(WallMapObject& in_wall, bool in_forceCheck);
    void UnregisterWallSegment(WallMapObject& in_wall);
    void DoOnWallSegmentChanged(const WallMapObject& in_wall);
    void SetupShadows(bool in_shadowEnable);
    bool OldWalls = false; // The player wants posts that stand apart.
    void SetVisible(VisibleState in_state);
    void OnGameCameraSwitchCamera(const GameCameraSwitchCameraSignal& in_obj);
    void RebuildMesh();
    void ClearAll(); // the walls' own models stay hidden
    void StopWallsUpdateTask() { _updateEveryFrameTaskCts.Cancel(); }

private:
    static Int2 GetCellAbsolutePosition(const WallMapObject& in_wall);
    void RefreshCellUsageMap();
    bool IsFree(int32_t x, int32_t y) const { return !_cellUsageMap.Contains(x, y) || !_cellUsageMap(x, y); }
    SegmentRenderDataStruct Describe(const WallMapObject& wall) const;
    bool EnsureGroup(const WallMapObject& wall);

    SignalBus& _signalBus;
    OrderedMap<const WallMapObject*, Handle<WallMapObject>> _registeredWallSet;
    std::map<int32_t, std::unique_ptr<WallRenderGroupObject>> _codeToWallRenderGroupObjectMap;
    Grid<bool> _cellUsageMap; // the map with a border of one cell
    bool _isActive = true, _needRebuild = false, _shadowsEnable = false;
    std::unique_ptr<WallCollisionModule> _wallCollisionModule;
    CancellationSource _updateEveryFrameTaskCts;
};

} // namespace orvanta
