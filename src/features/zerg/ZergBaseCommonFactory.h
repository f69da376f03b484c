#pragma once

#include "features/zerg/ZergBaseTypes.h"
#include "render/pools/ObjectsPool.h"

namespace orvanta {

class MapObjectWrapper;
class ZergBaseObjectHelper;
class FactoryAddress;

// Takes models from the pool, and puts them on the layer of the zerg base. Each task gives none when no model comes.
class ZergBaseCommonFactory {
public:
    using Holder = std::shared_ptr<ObjectsPool::CreatedObjectHolder>;

    static int32_t ZergBaseLayer();
    static std::string GetVisualPath(ZergBaseObjectType type, int32_t level);
    static std::string GetUpgradePath(ZergBaseObjectType type, int32_t level); // "": this level has no scaffold

    static Task<Holder> CreateGameObjectOnZergBaseAsync(std::string path, Vector3 position, Quaternion rotation,
                                                        CancellationToken token);
    static Task<Holder> CreateZergBaseGameObject(ZergBaseObjectType type, int32_t level, Vector3 position,
                                                 Quaternion rotation, CancellationToken token);
    static Task<Holder> CreateZergBaseUpgradeAsync(ZergBaseObjectType type, int32_t level, Vector3 position,
                                                   Quaternion rotation, CancellationToken token);

    struct CreateVisualObjectResult {
        Vector3 Position;
        Quaternion Rotation;
        Holder ObjectHolder; // none when no model came
    };
    // The building stands at the locator that is named like its place.
    static Task<CreateVisualObjectResult> CreateZergBaseVisualObjectAsync(const Transform& locatorRoot,
                                                                          const Ref<MapObjectWrapper>& logicObj,
                                                                          CancellationToken token);
    // With an address it belongs to that factory.
    static Task<Ref<ZergBaseObjectHelper>> CreateZergBaseObjectHelperAsync(const Transform& locatorRoot,
                                                                           Ref<MapObjectWrapper> logicObj,
                                                                           std::optional<FactoryAddress> address,
                                                                           CancellationToken token);
};

} // namespace orvanta
