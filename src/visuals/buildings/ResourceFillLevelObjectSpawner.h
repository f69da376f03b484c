#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/scene/Component.h"
#include "engine/scene/DataAsset.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"

namespace orvanta {

class ResourceFillLevelObjectSpawnerProps : public DataAsset { // Stages are named by the prefix and a number from 0.
public:
    std::string StagePrefix;
    int32_t StageCount = 3;

    BOOST_DESCRIBE_CLASS(ResourceFillLevelObjectSpawnerProps, (DataAsset), (StagePrefix, StageCount), (), ())
};

// It shows how full a building is by one of a few pooled heaps. The new one comes before the old one goes. Make it with
// `New`.
class ResourceFillLevelObjectSpawner : public RefCounted {
public:
    ResourceFillLevelObjectSpawner(Handle<ResourceFillLevelObjectSpawnerProps> props,
                                   const VfxInstantiatePropertiesHolderWithTr& fillStagePropWithTr,
                                   SceneObject& parent);
    ~ResourceFillLevelObjectSpawner() override;

    static int32_t StageOf(float value, int32_t stageCount);
    void SetFillValue(float value, CancellationToken lifetime);
    void Dispose();

private:
    Task<> Load(std::string name, CancellationToken token);
    void ClearObj();

    int32_t _stage = -1, _shownStage = -1; // They differ while a heap loads.
    Handle<ResourceFillLevelObjectSpawnerProps> _props;
    VfxInstantiatePropertiesHolderWithTr _fillStagePropWithTr;
    Handle<SceneObject> _parentObjWptr;
    Ref<VfxHolder> _fillObjHolder;
    RunSlot _loadingCts;
};

} // namespace orvanta
