/*
 * Requests a pack's model from the objects pool, under a path built from the name that SkinsHelper
 * gives for the code, and switches it on before handing it over; an empty result is passed on as
 * it is.
 */
#include "ui/boxes/PackModels.h"

#include "engine/base/tasks/Cancellation.h"
#include "engine/scene/SceneObject.h"
#include "features/skins/SkinsHelper.h"
#include "render/pools/ObjectPrefabType.h"
#include "render/pools/ObjectsPool.h"

namespace orvanta {

Task<Handle<SceneObject>> PackModels::Load(int32_t packCode, bool shop, CancellationToken token) {
    const std::string path = "Harvesters/" + SkinsHelper::GetHarvesterModelName(packCode, shop);
    const Handle<SceneObject> model = co_await ObjectsPool::instance().request_obj_instance_async(
        path, "", {}, {}, ObjectPrefabType::Unknown, token, {}, true);
    if (model) model->SetActive(true);
    co_return model;
}

} // namespace orvanta
