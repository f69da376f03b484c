#include "features/boxes/UniversalBoxHelper.h"

#include "core/log/zoLog.h"
#include "engine/base/Container.h"
#include "engine/base/text/Format.h"
#include "render/pools/ObjectsPool.h"

namespace orvanta {

Task<Handle<SceneObject>> UniversalBoxHelper::GetHarvesterUniversalBoxObject(CancellationToken cancellationToken) {
    const std::string path(HarvesterUniversalBoxPrefabPath);
    const Handle<SceneObject> model = co_await ObjectsPool::instance().request_obj_instance_async(
        path, "", {}, {}, ObjectPrefabType::Unknown, cancellationToken, {}, true);
    if (!model) {
        zoLog::Error(nullptr, Format("No universal container harvester model found, path: {0}", path));
    }
    co_return model;
}

static const RegisteredService<UniversalBoxHelper> service;

} // namespace orvanta
