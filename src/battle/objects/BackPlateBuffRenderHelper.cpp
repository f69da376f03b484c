/*
 * Creates the buff plates that the manager names for a map object and hangs them on its link
 * transform. Show starts all creations together, and each finished plate goes through Attach,
 * which either records it or clears it at once. Hide stops a running Show and clears the recorded
 * plates.
 */
#include "battle/objects/BackPlateBuffRenderHelper.h"

#include "battle/objects/MapObject.h"
#include "engine/scene/Transform.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/selection/BackPlateBuffRenderMgr.h"

namespace orvanta {

BackPlateBuffRenderHelper::BackPlateBuffRenderHelper(BackPlateBuffRenderMgr& backPlateBuffRenderMgr)
    : _backPlateBuffRenderMgr(backPlateBuffRenderMgr) {}

BackPlateBuffRenderHelper::~BackPlateBuffRenderHelper() = default;

Task<> BackPlateBuffRenderHelper::Show(Handle<MapObject> in_mapObj, CancellationToken in_token) {
    // Keeps the helper alive while the task waits; the callback holds it too.
    const Ref self(this);
    const CancellationToken token = _showTask.Restart({in_token});
    const VfxHolderCallback attach = [self, in_mapObj](Ref<VfxHolder> plate) { self->Attach(in_mapObj.Get(), plate); };
    std::vector<Task<>> creations;
    for (const auto& [name, rotation] :
         _backPlateBuffRenderMgr.TryGetBackPlateBuffPrefabNameAndRotation(in_mapObj.Get())) {
        const VfxInstantiateProperties plate{.Name = name,
                                             .Type = ObjectPrefabType::Unknown,
                                             .UseParentOrientation = true,
                                             .UseParentScale = true,
                                             .UseAutoDisable = false,
                                             .ForceDelete = true,
                                             .Rotation = {{rotation, Space::World}}};
        creations.push_back(plate.CreateVFXHolderAsync(token, attach));
    }
    co_await WhenAll(std::move(creations)).Quietly();
    _showTask.End(token);
}

void BackPlateBuffRenderHelper::Attach(MapObject* mapObject, const Ref<VfxHolder>& plate) {
    Transform* parent = mapObject ? mapObject->LinkTransform() : nullptr;
    // Creation takes time, so the object may be gone by now. The plate is then cleared, as nothing
    // would record it for Hide.
    if (!parent) return VfxInstantiateHelper::ClearLinkedVfxWithNullCheck(plate);
    if (plate->ObjWptr) plate->ObjWptr->GetTransform().SetParent(parent, /*keepWorld=*/false);
    _upgradeObjList.push_back(plate);
}

void BackPlateBuffRenderHelper::Hide() {
    // Stopping comes first, so that unfinished creations are cancelled before the list is emptied.
    StopShowTask();
    for (const Ref<VfxHolder>& plate : std::exchange(_upgradeObjList, {}))
        VfxInstantiateHelper::ClearLinkedVfxWithNullCheck(plate);
}

} // namespace orvanta
