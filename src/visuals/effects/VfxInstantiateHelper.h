#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Transform.h"
#include "render/pools/ObjectPrefabType.h"

namespace orvanta {

// Knows enough to give an effect back to its pool, without keeping it alive.
class VfxHolder : public RefCounted {
public:
    Handle<SceneObject> ObjWptr;
    std::string Name;
    ObjectPrefabType Type{};
    bool ForceDelete = false;
};

// Owns the effects that were linked to it, and gives them back at its end.
class IVfxInstantiateUser {
public:
    virtual ~IVfxInstantiateUser() = default;
    virtual std::vector<Ref<VfxHolder>>& LinkedVfxList() = 0;
    virtual void ClearAllLinkedVfxImpl() = 0;
};

using VfxCallback = Callback<void(Handle<SceneObject>)>;
using VfxHolderCallback = Callback<void(Ref<VfxHolder>)>;

struct VfxInstantiateProperties {
    struct AddOffset {
        Vector3 pos;
    };
    struct AddRotation {
        Quaternion rotation;
        Space rotationSpace = Space::World;
    };

    std::string Name;
    ObjectPrefabType Type = ObjectPrefabType::Effect;
    // Without one it is the world's origin.
    Handle<Transform> ParentTransform;
    bool LinkToParent = false, UseParentOrientation = false, UseParentScale = false, UseParentLayer = true;
    // Its IVfxInstantiateUser gives a linked effect back.
    Handle<SceneObject> VfxUser;
    bool UseAutoDisable = true;
    // Counts seconds when it is above 0.
    float OverrideLifetime = -1;
    bool ForceDelete = false, IgnoreInstantiateCooldown = false;
    std::optional<AddOffset> Offset;
    std::optional<AddRotation> Rotation;

    VfxInstantiateProperties Clone() const { return *this; }
    SceneObject* CreateVFX() const;
    Task<Handle<SceneObject>> CreateVFXAsync(CancellationToken token, VfxCallback onCreated = {}) const;
    Task<Ref<VfxHolder>> CreateVFXHolderAsync(CancellationToken token, VfxHolderCallback onCreated = {}) const;
    // Gives the hash of the owner, for the pool's cooldown.
    std::optional<int32_t> GetContextHash() const;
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

    // A second call does nothing.
    static void ClearLinkedVfx(VfxHolder& holder);
    static void ClearLinkedVfxWithNullCheck(const Ref<VfxHolder>& holder);
    static void ClearAllLinkedVfx(IVfxInstantiateUser& user);
};

} // namespace orvanta
