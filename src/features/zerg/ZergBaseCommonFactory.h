#pragma once

#include "render/pools/ObjectsPool.h"

namespace orvanta {

class ZergBaseCommonFactory { // It takes models from the pool, and puts them on the layer of the zerg base.
public:
    using Holder = std::shared_ptr<ObjectsPool::CreatedObjectHolder>;

    static Task<Holder> CreateGameObjectOnZergBaseAsync(std::string path, Vector3 position, Quaternion rotation,
                                                        CancellationToken token);
};

} // namespace orvanta
