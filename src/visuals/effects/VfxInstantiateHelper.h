#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "render/pools/ObjectPrefabType.h"

namespace orvanta {

class SceneObject;
class Transform;

class VfxHolder : public RefCounted { // enough to give an effect back to its pool
public:
    Handle<SceneObject> ObjWptr;
    std::string Name;
    ObjectPrefabType Type{};
    bool ForceDelete = false;
};

struct VfxInstantiateProperties { // how an effect is created
    std::string Name;
    ObjectPrefabType Type = ObjectPrefabType::Effect;
    Handle<Transform> ParentTransform; // none: the world's origin
    bool LinkToParent = false, UseParentOrientation = false, UseParentScale = false, UseParentLayer = true;
    Handle<SceneObject> VfxUser;
    bool UseAutoDisable = true;
    float OverrideLifetime = -1;
    bool ForceDelete = false, IgnoreInstantiateCooldown = false;
};

class VfxInstantiateHelper {
public:
    static Task<Ref<VfxHolder>> CreateVFXHolderAsync(VfxInstantiateProperties properties, CancellationToken token);
    static void ClearLinkedVfxWithNullCheck(const Ref<VfxHolder>& holder);
};

} // namespace orvanta
