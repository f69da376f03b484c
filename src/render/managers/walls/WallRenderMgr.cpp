/*
 * Keeps the set of registered walls and turns it into merged meshes grouped by wall code, and in a
 * battle or replay into collision boxes as well. Registering, removing or changing a wall just
 * sets a flag; the task of each frame or a camera switch then calls the rebuild, which clears it.
 * The rebuild refreshes the map of used cells first, because the caps of a segment depend on the
 * neighbouring cells. It then describes each wall, drops groups left without walls and hands the
 * others their cells.
 */
#include "render/managers/walls/WallRenderMgr.h"

#include "app/root/AppGlobalState.h"
#include "app/signals/ScreenSignals.h"
#include "battle/defences/WallMapObject.h"
#include "battle/defences/WallVisualConst.h"
#include "battle/paths/MapGeometry.h"
#include "config/ConfigConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/SignalBus.h"
#include "render/managers/EveryFrame.h"
#include "render/managers/walls/WallCollisionModule.h"
#include "render/managers/walls/WallRenderGroupObject.h"
#include "render/managers/walls/WallSegmentPropHolder.h"
#include "visuals/camera/CameraMode.h"
#include "visuals/controllers/SideColors.h"
#include "visuals/controllers/WallProperties.h"

namespace orvanta {

constexpr int32_t MapSizeWith1CellBorder = MapGeometry::MapSize + 2;

WallRenderMgr::WallRenderMgr(SignalBus& signalBus)
    : _signalBus(signalBus)
    , _cellUsageMap(MapSizeWith1CellBorder, MapSizeWith1CellBorder, false)
    , _updateEveryFrameTaskCts(CancellationSource::Create()) {
    _signalBus.Subscribe(this, &WallRenderMgr::OnGameCameraSwitchCamera);
    // The task captures this object, so it must be cancelled before the object goes, which Dispose
    // does.
    EveryFrame([this](float) { RebuildMesh(); }, _updateEveryFrameTaskCts.Token(), FramePhase::AfterUpdate).Forget();
}

WallRenderMgr::~WallRenderMgr() {
    Dispose();
}

// The destructor calls this as well, so each step has to bear a second run after an explicit call.
void WallRenderMgr::Dispose() {
    ClearAll();
    _signalBus.TryUnsubscribe(this, &WallRenderMgr::OnGameCameraSwitchCamera);
    StopWallsUpdateTask();
}

void WallRenderMgr::ClearAll() {
    _registeredWallSet.Clear();
    _codeToWallRenderGroupObjectMap.clear();
    _wallCollisionModule.reset();
}

void WallRenderMgr::RegisterWallSegment(WallMapObject& in_wall, bool in_forceCheck) {
    // Indexing creates an empty entry for a new wall, so a filled one means that the wall is
    // already registered. A forced check goes on even then, hiding the model again and asking for
    // a rebuild.
    Handle<WallMapObject>& entry = _registeredWallSet[&in_wall];
    if (entry && !in_forceCheck) return;
    entry = &in_wall;
    _needRebuild = true;
    in_wall.SetRootObjActive(false);
}

void WallRenderMgr::UnregisterWallSegment(WallMapObject& in_wall) {
    if (!_registeredWallSet.Remove(&in_wall)) return;
    _needRebuild = true;
    in_wall.SetRootObjActive(true);
}

void WallRenderMgr::DoOnWallSegmentChanged(const WallMapObject& in_wall) {
    _needRebuild |= _registeredWallSet.Contains(&in_wall);
}

void WallRenderMgr::SetupShadows(bool in_shadowEnable) {
    // Kept for groups that are made later; EnsureGroup passes it on to them.
    _shadowsEnable = in_shadowEnable;
    for (const auto& [code, group] : _codeToWallRenderGroupObjectMap) group->SetupShadows(in_shadowEnable);
}

void WallRenderMgr::SetVisible(VisibleState in_state) {
    for (const auto& [code, group] : _codeToWallRenderGroupObjectMap) group->SetVisible(in_state);
    if (_wallCollisionModule) _wallCollisionModule->SetVisible(in_state);
}

void WallRenderMgr::OnGameCameraSwitchCamera(const GameCameraSwitchCameraSignal& in_obj) {
    // This must be set before the rebuild below, which does nothing while inactive. On return to
    // the normal camera, changes that have waited are drawn at once.
    _isActive = in_obj.GameCameraSwitchCameraType == CameraMode::Normal;
    SetVisible(_isActive ? VisibleState::SHOW : VisibleState::HIDE);
    RebuildMesh();
}

void WallRenderMgr::RebuildMesh() {
    // The flag is cleared only when active, since the first test ends the condition early. Changes
    // made under another camera thus stay pending.
    if (!_isActive || !std::exchange(_needRebuild, false)) return;
    RefreshCellUsageMap();
    std::map<int32_t, std::vector<SegmentRenderDataStruct>> segments;
    for (const auto& [key, wall] : _registeredWallSet) {
        // A wall without a group is left out, so each code in the map has one and the lookup
        // further down finds no null. Such a wall still marks its cell as used.
        if (wall && EnsureGroup(*wall)) segments[wall->Code()].push_back(Describe(*wall));
    }
    // If codes 3 and 7 had groups and the last wall of 7 is gone, the group of 7 is destroyed here
    // with its meshes.
    std::erase_if(_codeToWallRenderGroupObjectMap, [&](const auto& group) { return !segments.contains(group.first); });
    for (const auto& [code, cells] : segments) _codeToWallRenderGroupObjectMap[code]->RebuildMesh(cells);

    if (!ConfigConstants::WallsCollision || !StaticDependenciesHolder::AppGlobalState->BattleOrReplay()) return;
    if (!_wallCollisionModule) _wallCollisionModule = std::make_unique<WallCollisionModule>();
    _wallCollisionModule->RebuildCollision(_cellUsageMap);
}

Int2 WallRenderMgr::GetCellAbsolutePosition(const WallMapObject& in_wall) {
    // The added 1 steps over the border: a wall at MapOffset lands in cell 1, and cell 0 stays a
    // border cell.
    return in_wall.Position() + Int2(1 - MapGeometry::MapOffset, 1 - MapGeometry::MapOffset);
}

// The map is made anew each time, so a wall that has moved leaves no used cell behind.
void WallRenderMgr::RefreshCellUsageMap() {
    _cellUsageMap.Fill(false);
    for (const auto& [key, wall] : _registeredWallSet) {
        if (!wall) continue;
        const Int2 cell = GetCellAbsolutePosition(*wall);
        if (_cellUsageMap.Contains(cell.x, cell.y)) _cellUsageMap(cell.x, cell.y) = true;
    }
}

// The first wall met with a code supplies the holder and the side for its whole group; later walls
// of that code reuse them.
bool WallRenderMgr::EnsureGroup(const WallMapObject& wall) {
    if (_codeToWallRenderGroupObjectMap.contains(wall.Code())) return true;
    const WallProperties* look = wall.WallVc();
    if (!look || !look->Holder) return false;
    const auto create = [&wall, holder = look->Holder.Get()]() -> std::unique_ptr<WallRenderGroupObject> {
        if (const auto* twin = dynamic_cast<const WallSegmentPropHolderDoubleMaterial*>(holder))
            return std::make_unique<WallRenderGroupObjectDoubleMaterial>(wall.Code(), *twin, IsOnEnemySide(wall));
        return std::make_unique<WallRenderGroupObjectSingleMaterial>(
            wall.Code(), dynamic_cast<const WallSegmentPropHolderSingleMaterial&>(*holder), IsOnEnemySide(wall));
    };
    // The right side is evaluated first, so if the holder is of neither kind and the reference
    // cast throws, no empty entry is left in the map.
    const auto& group = _codeToWallRenderGroupObjectMap[wall.Code()] = create();
    group->SetupShadows(_shadowsEnable);
    return true;
}

// A segment gets caps when it ends at a free cell: a short one has one such end, a long one two.
SegmentRenderDataStruct WallRenderMgr::Describe(const WallMapObject& wall) const {
    using Bits = WallVisualConst;
    const auto [x, y, isSet] = GetCellAbsolutePosition(wall);
    const uint8_t shown = wall.ElementsVisibility();
    uint8_t sides = 0;
    // Take a wall at cell (5, 5) with (6, 5) used and (4, 5) free. A long segment gets caps
    // through the second test, while a short one gets none, as it looks at x + 1 alone.
    if ((shown & Bits::WALL_X_AND_LONG_WALL_X_MASK && IsFree(x + 1, y)) ||
        (shown & Bits::LONG_WALL_X_MASK && IsFree(x - 1, y)))
        sides |= Bits::SIDE_MESH_X_MASK;
    if ((shown & Bits::WALL_Z_AND_LONG_WALL_Z_MASK && IsFree(x, y + 1)) ||
        (shown & Bits::LONG_WALL_Z_MASK && IsFree(x, y - 1)))
        sides |= Bits::SIDE_MESH_Z_MASK;
    // The position given back is the wall's own, without the border shift, since the mesh is
    // placed by it.
    return {wall.Position(), shown, sides};
}

} // namespace orvanta
