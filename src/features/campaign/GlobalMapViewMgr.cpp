/*
 * Computes flight paths between two asteroids that lead around the others. AddObstacles puts
 * temporary navigation obstacles where the asteroids are, and BuildPathAroundObstacle picks a slot
 * at both ends and lets the path builder asset connect them. The asset is loaded when the manager
 * is created and supplies the offsets too. Obstacles are shared by overlapping users through a
 * counter.
 */
#include "features/campaign/GlobalMapViewMgr.h"

#include "core/log/zoLog.h"
#include "engine/scene/Resources.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/world/Collider.h"
#include "engine/world/NavMesh.h"
#include "visuals/campaign/AsteroidViewController.h"

namespace orvanta {

void GlobalMapViewMgr::OnMgrCreated() {
    _pathBuilder =
        Resources::Load<GlobalMapFlyPathBuilderHolder>(Format("Other/{0}", GLOBAL_MAP_FLY_PATH_BUILDER_ASSET_NAME));
    // A missing asset is not fatal: the build and visual methods then return null, and the slot
    // offsets are all 0.
    if (_pathBuilder) return;
    zoLog::Warn(this,
                Format("!!! Resource  {0} for GLOBAL_MAP_FLY not found !!!", GLOBAL_MAP_FLY_PATH_BUILDER_ASSET_NAME));
}

void GlobalMapViewMgr::AddObstacles(const std::vector<Handle<SceneObject>>& objects) {
    // Only the first of overlapping users creates obstacles. The objects passed by later ones are
    // ignored, so they have to rely on the first list.
    if (++_prepareObstacleUseCounter > 1) return;
    for (const Handle<SceneObject>& target : objects) {
        const float radius = target ? GetGlobalMapObjectRadius(*target) : 0;
        // Dead handles and objects without a usable radius get no obstacle.
        if (radius <= 0) continue;
        SceneObject& object = SceneObject::Create("NAV_MASH_OBSTACLE");
        object.GetTransform().SetPosition(target->GetTransform().Position());
        NavObstacle& obstacle = object.AddComponent<NavObstacle>();
        obstacle.SetRadius(radius);
        obstacle.SetHeight(3 * radius);
        _navMeshObstacleList.emplace_back(&object);
    }
}

void GlobalMapViewMgr::ClearObstacles() {
    // The old value is compared: going from 2 to 1 returns, going from 1 to 0 destroys. A clear
    // without an earlier add would drive the counter below 0, and the next add would no longer be
    // counted as the first.
    if (_prepareObstacleUseCounter-- > 1) return;
    for (const Handle<SceneObject>& obstacle : std::exchange(_navMeshObstacleList, {})) DestroyObject(obstacle.Get());
}

float GlobalMapViewMgr::GetGlobalMapObjectRadius(const SceneObject& in_obj) {
    // The component made for flight paths takes precedence over the collider, so an object can
    // keep another distance than its collision shape.
    if (const auto* obstacle = in_obj.GetComponent<GlobalMapFlyPathObstacle>()) return obstacle->Radius;
    const auto* sphere = in_obj.GetComponent<SphereCollider>();
    return sphere ? sphere->Radius() : 0;
}

GlobalMapViewMgr::SlotOffsets GlobalMapViewMgr::GetAsteroidSlotOffsets(const SceneObject& in_obj) {
    const GlobalMapFlyPathBuilderHolder* builder = instance()._pathBuilder.Get();
    if (!builder) return {};
    const float radius = GetGlobalMapObjectRadius(in_obj);
    // With a radius of 10, an Offset of 2, a PathFinderOffset of 3 and a PathSlotRadius of 1.5,
    // this gives 12, 13 and 3.
    return {radius + builder->Offset, radius + builder->PathFinderOffset, builder->PathSlotRadius * 2};
}

PathSlot GlobalMapViewMgr::GetAsteroidSlotPositions(GlobalMapFlyPath::FLY_PATH_SLOTS_MODE in_slotsMode,
                                                    AsteroidViewController& in_asteroidVC,
                                                    AsteroidViewController& in_askedAsteroidVC,
                                                    bool in_isFromAskerDirection) {
    const SlotOffsets offsets = GetAsteroidSlotOffsets(in_asteroidVC.GetSceneObject());
    const Vector3 own = in_asteroidVC.GetTransform().Position(), asked = in_askedAsteroidVC.GetTransform().Position();
    // Height is dropped so that the direction lies in the horizontal plane, whatever the
    // asteroids' heights.
    const Vector3 direction = Normalized(Vector3{asked.x - own.x, 0, asked.z - own.z});
    if (in_slotsMode == GlobalMapFlyPath::FLY_PATH_SLOTS_MODE::FREE) {
        Ref<AsteroidPathSlots>& ring = in_asteroidVC.AsteroidPathSlots;
        // The ring is made on first use and kept on the asteroid, so position and offsets are
        // those of that moment.
        if (!ring) ring = New<AsteroidPathSlots>(own, offsets.Slot, offsets.PathFinder, offsets.Width);
        return ring->GetSlot(direction);
    }
    if (const auto& sorted = in_asteroidVC.SortedAsteroidPathSlots)
        return sorted->GetSlot(&in_askedAsteroidVC, in_isFromAskerDirection);
    zoLog::Error(this, "PATH FINDER: try get CLOCKWISE_SORTED slots, but controller dont created");
    // Without sorted slots the point facing the other asteroid is used, at height 0, so a path can
    // still be built.
    const Vector3 middle{own.x, 0, own.z};
    return {middle + direction * offsets.Slot, middle + direction * offsets.PathFinder, direction};
}

Ref<GlobalMapFlyPath::PathData> GlobalMapViewMgr::BuildPathAroundObstacle(GlobalMapFlyPath::FLY_PATH_SLOTS_MODE mode,
                                                                          AsteroidViewController& start,
                                                                          AsteroidViewController& target) {
    if (!_pathBuilder) return nullptr;
    // Each end is asked with the other asteroid as its partner. The flags differ so that sorted
    // slots can tell the departing end from the arriving one.
    const PathSlot from = GetAsteroidSlotPositions(mode, start, target, /*in_isFromAskerDirection=*/false);
    const PathSlot to = GetAsteroidSlotPositions(mode, target, start, /*in_isFromAskerDirection=*/true);
    auto path = New<GlobalMapFlyPath::PathData>();
    path->Points = _pathBuilder->CalcPath(from.Point, from.PathFinderPoint, to.Point, to.PathFinderPoint);
    path->StartDirection = from.Direction;
    path->EndDirection = to.Direction;
    path->StartSlotIndex = from.Index;
    path->EndSlotIndex = to.Index;
    return path;
}

GlobalMapFlyPathAnimation* GlobalMapViewMgr::CreatePathVisual(const GlobalMapFlyPath::PathData& pathData,
                                                              GlobalMapFlyPath::FLY_PATH_TYPE type, int32_t layer) {
    return _pathBuilder ? _pathBuilder->CreatePathVisual(pathData, type, layer) : nullptr;
}

} // namespace orvanta
