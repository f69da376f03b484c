#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/draw/Fwd.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

class MaterialCustomAnimationPropHolder_Base : public DataAsset {}; // how a material changes over time

class MaterialCustomAnimationWorkerBase : public RefCounted {
public:
    void Dispose();
};

class MaterialCustomAnimationWorkerFactory {
public:
    static Ref<MaterialCustomAnimationWorkerBase>
    CreateWorker(std::vector<Handle<Renderer>> in_rendererArray, int32_t in_submaterialIndex,
                 MaterialCustomAnimationPropHolder_Base* in_materialAnimationPropHolder,
                 CancellationToken in_cancellationToken);
};

} // namespace orvanta
