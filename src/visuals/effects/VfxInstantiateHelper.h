#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Transform.h"
#include "render/pools/ObjectPrefabType.h"

namespace orvanta {

class VfxHolder : public RefCounted { // enough to give an effect back to its pool, without keeping it alive
public:
    Handle<SceneObject> ObjWptr;
    std::string Name;
    ObjectPrefabType Type{};
    bool ForceDelete = false;
};

class IVfxInstantiateUser { // owns the effects that were linked to it, and gives them back at its end
public:
    virtual ~IVfxInstantiateUser() = default;
    virtual std::vector<Ref<VfxHolder>>& LinkedVfxList() = 0;
    virtual void ClearAllLinkedVfxImpl() = 0;
};

using VfxCallback = Callback<void(Handle<SceneObject>)>;
using VfxHolderCallback = Callback<void(Ref<VfxHolder>)>;

struct VfxInstantiateProperties { // which pooled effect is shown, where, and for how long
    struct AddOffset {
        Vector3 pos;
    };
    struct AddRotation {
        Quaternion rotation;
        Space rotationSpace = Space::World;
    };

    std::string Name;
    ObjectPrefabType Type = ObjectPrefabType::Effect;
    Handle<Transform> ParentTransform; // none: the world's origin
    bool LinkToParent = false, UseParentOrientation = false, UseParentScale = false, UseParentLayer = true;
    Handle<SceneObject> VfxUser; // its IVfxInstantiateUser gives a linked effect back
    bool UseAutoDisable = true;
    float OverrideLifetime = -1; // seconds, when above 0
    bool ForceDelete = false, IgnoreInstantiateCooldown = false;
    std::optional<AddOffset> Offset;
    std::optional<AddRotation> Rotation;

    VfxInstantiateProperties Clone() const { return *this; }
    SceneObject* CreateVFX() const;
    Task<Handle<SceneObject>> CreateVFXAsync(CancellationToken token, VfxCallback onCreated = {}) const;
    Task<Ref<VfxHolder>> CreateVFXHolderAsync(CancellationToken token, VfxHolderCallback onCreated = {}) const;
    std::optional<int32_t> GetContextHash() const; // of the owner, for the pool's cooldown
    bool ShouldIgnoreInstantiateCooldown() const { return IgnoreInstantiateCooldown; }
};
BOOST_DESCRIBE_STRUCT(VfxInstantiateProperties, (),
                      (Name, Type, ParentTransform, LinkToParent, UseParentOrientation, UseParentScale, UseParentLayer,
                       VfxUser, UseAutoDisable, OverrideLifetime, ForceDelete, IgnoreInstantiateCooldown))

// Takes effects from the pool, places them and gives them back. What arrives after its token has ended is never shown.
class VfxInstantiateHelper {
public:
    using VfxHolder = orvanta::VfxHolder;
    struct StartParams {
        bool useParentTransform = false;
        std::optional<int32_t> parentLayer;
        Vector3 startPos;
        Quaternion startRotation;
    };

    static StartParams GetStartParams(const VfxInstantiateProperties& properties);
    static SceneObject* CreateVFX(const VfxInstantiateProperties& properties);
    static Task<Handle<SceneObject>> CreateVFXAsync(VfxInstantiateProperties properties, CancellationToken token,
                                                    VfxCallback onCreated = {});
    static Task<Ref<VfxHolder>> CreateVFXHolderAsync(VfxInstantiateProperties properties, CancellationToken token,
                                                     VfxHolderCallback onCreated = {});
    static void AfterInstantiate(SceneObject& vfx, const VfxInstantiateProperties& properties,
                                 const StartParams& start);

    static void ClearLinkedVfx(VfxHolder& holder); // a second time does nothing
    static void ClearLinkedVfxWithNullCheck(const Ref<VfxHolder>& holder);
    static void ClearAllLinkedVfx(IVfxInstantiateUser& user);
};

} // namespace orvanta
