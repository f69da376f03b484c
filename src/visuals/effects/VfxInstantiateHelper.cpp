/*
 * Takes effect objects from the pool, places them by their properties and gives them back. Start
 * values are worked out before the request, as the pool wants a position and rotation;
 * AfterInstantiate then sets timer, layer, scale and final place and switches the object on. An
 * effect linked to its parent is also noted in its user's list, from which ClearAllLinkedVfx later
 * returns it. The asynchronous calls check their token after the wait, so an effect whose token
 * has ended goes back to the pool.
 */
#include "visuals/effects/VfxInstantiateHelper.h"

#include "core/scene/TransformHelper.h"
#include "render/pools/IInstantiateCooldownContext.h"
#include "render/pools/ObjectsPool.h"
#include "visuals/effects/AutoDisableObject.h"
#include "visuals/effects/LifetimeHolder.h"

namespace orvanta {

namespace {

// Keeps only a reference, so the properties must outlive it. CreateVFXAsync has them by value in
// its coroutine frame, where they last through the wait for the pool.
class CooldownContext final : public IInstantiateCooldownContext {
public:
    explicit CooldownContext(const VfxInstantiateProperties& properties) : _properties(properties) {}
    std::optional<int32_t> GetContextHash() const override { return _properties.GetContextHash(); }
    bool ShouldIgnoreInstantiateCooldown() const override { return _properties.ShouldIgnoreInstantiateCooldown(); }

private:
    const VfxInstantiateProperties& _properties;
};

Ref<VfxHolder> Hold(SceneObject& vfx, const VfxInstantiateProperties& properties) {
    const Ref<VfxHolder> holder = New<VfxHolder>();
    holder->ObjWptr = &vfx;
    holder->Name = properties.Name;
    holder->Type = properties.Type;
    holder->ForceDelete = properties.ForceDelete;
    return holder;
}

void PlaceAtParent(Transform& effect, const VfxInstantiateProperties& properties) {
    Transform& parent = *properties.ParentTransform;
    // Linking keeps the world size unless the parent's scale is wanted: under a parent of scale 2,
    // an effect of size 1 stays at 1, or becomes 2 with UseParentScale. An effect that is not
    // linked copies the parent's scale once and does not follow later changes.
    if (properties.LinkToParent)
        effect.SetParent(&parent, /*keepWorld=*/!properties.UseParentScale);
    else if (properties.UseParentScale)
        effect.SetLocalScale(parent.WorldScale());
    // Must come after SetParent, which may change where the effect stands in the world.
    effect.SetPositionAndRotation(parent.Position(),
                                  properties.UseParentOrientation ? parent.Rotation() : Quaternion());

    if (properties.Offset) {
        // An effect that is not linked has no place below its parent: its offset counts in the world's axes.
        if (properties.LinkToParent)
            effect.SetLocalPosition(properties.Offset->pos);
        else
            effect.SetPosition(parent.Position() + properties.Offset->pos);
    }
    // This replaces the rotation set above instead of adding to it.
    if (const auto& turn = properties.Rotation) {
        if (turn->rotationSpace == Space::Own)
            effect.SetLocalRotation(turn->rotation);
        else
            effect.SetRotation(turn->rotation);
    }
}

} // namespace

SceneObject* VfxInstantiateProperties::CreateVFX() const {
    return VfxInstantiateHelper::CreateVFX(*this);
}

Task<Handle<SceneObject>> VfxInstantiateProperties::CreateVFXAsync(CancellationToken token,
                                                                   VfxCallback onCreated) const {
    return VfxInstantiateHelper::CreateVFXAsync(*this, token, std::move(onCreated));
}

Task<Ref<VfxHolder>> VfxInstantiateProperties::CreateVFXHolderAsync(CancellationToken token,
                                                                    VfxHolderCallback onCreated) const {
    return VfxInstantiateHelper::CreateVFXHolderAsync(*this, token, std::move(onCreated));
}

std::optional<int32_t> VfxInstantiateProperties::GetContextHash() const {
    return VfxUser ? std::optional(VfxUser->InstanceId()) : std::nullopt;
}

// Without a parent the offset alone is the world position: (0, 2, 0) stays (0, 2, 0), while a
// parent at (1, 0, 0) makes it (1, 2, 0). With a parent this is only a first place, which
// PlaceAtParent sets again.
VfxInstantiateHelper::StartParams VfxInstantiateHelper::GetStartParams(const VfxInstantiateProperties& properties) {
    StartParams start;
    if (const Transform* parent = properties.ParentTransform.Get()) {
        start.useParentTransform = true;
        if (properties.UseParentLayer) start.parentLayer = parent->GetSceneObject().Layer();
        start.startPos = parent->Position();
        if (properties.UseParentOrientation) start.startRotation = parent->Rotation();
    }
    if (properties.Offset) start.startPos += properties.Offset->pos;
    if (const auto& turn = properties.Rotation)
        start.startRotation =
            turn->rotationSpace == Space::World ? turn->rotation : turn->rotation * start.startRotation;
    return start;
}

SceneObject* VfxInstantiateHelper::CreateVFX(const VfxInstantiateProperties& properties) {
    const StartParams start = GetStartParams(properties);
    const CooldownContext context(properties);
    SceneObject* vfx = ObjectsPool::instance().request_obj_instance(
        properties.Name, "", start.startPos, start.startRotation, properties.Type, /*useMap=*/true,
        /*ignoreObjectsTakenStats=*/false, &context);
    if (vfx) AfterInstantiate(*vfx, properties, start);
    return vfx;
}

Task<Handle<SceneObject>> VfxInstantiateHelper::CreateVFXAsync(VfxInstantiateProperties properties,
                                                               CancellationToken token, VfxCallback onCreated) {
    const StartParams start = GetStartParams(properties);
    const CooldownContext context(properties);
    ObjectsPool& pool = ObjectsPool::instance();
    const Handle<SceneObject> vfx = co_await pool.request_obj_instance_async(
        properties.Name, "", start.startPos, start.startRotation, properties.Type, token, {},
        /*ignoreObjectsTakenStats=*/false, "", &context);
    if (!vfx) co_return nullptr;
    // The object may arrive although the token ended during the wait. It has not been set up yet,
    // so it goes straight back, and onCreated is not called.
    if (token.IsCancelled()) {
        pool.disable_obj(vfx.Get(), properties.Name, "", properties.Type, /*forceDelete=*/true);
        co_return nullptr;
    }
    AfterInstantiate(*vfx, properties, start);
    onCreated(vfx);
    co_return vfx;
}

Task<Ref<VfxHolder>> VfxInstantiateHelper::CreateVFXHolderAsync(VfxInstantiateProperties properties,
                                                                CancellationToken token, VfxHolderCallback onCreated) {
    const Handle<SceneObject> vfx = co_await CreateVFXAsync(properties, token);
    if (!vfx) co_return nullptr;
    const Ref<VfxHolder> holder = Hold(*vfx, properties);
    // By now the effect is set up and may have a running timer, so it is released through
    // ClearLinkedVfx, which deals with both.
    if (token.IsCancelled()) {
        ClearLinkedVfx(*holder);
        co_return nullptr;
    }
    onCreated(holder);
    co_return holder;
}

void VfxInstantiateHelper::AfterInstantiate(SceneObject& vfx, const VfxInstantiateProperties& properties,
                                            const StartParams& start) {
    if (properties.UseAutoDisable)
        AutoDisableObject::LinkAndSetup(vfx, properties.Name, properties.Type,
                                        LifetimeHolder::GetLifetime(vfx, properties.OverrideLifetime),
                                        properties.ForceDelete, /*useUnscaledTime=*/false);
    if (start.parentLayer) ObjectLayer::SetLayerForObject(vfx, *start.parentLayer, /*includeChilds=*/true);

    Transform& effect = vfx.GetTransform();
    // A pooled object may still have the scale of its last use, and PlaceAtParent builds on a
    // scale of 1.
    effect.SetLocalScale({1, 1, 1});
    // The handle is tested again because the parent may have been destroyed while the object
    // loaded. The effect then appears at the start values taken before the wait.
    if (start.useParentTransform && properties.ParentTransform) {
        PlaceAtParent(effect, properties);
        IVfxInstantiateUser* owner =
            properties.VfxUser ? properties.VfxUser->GetComponent<IVfxInstantiateUser>() : nullptr;
        // An effect that is not linked stays off the list, so clearing its user leaves it to its
        // own timer or holder.
        if (owner && properties.LinkToParent) owner->LinkedVfxList().push_back(Hold(vfx, properties));
    } else {
        effect.SetLocalPosition(start.startPos);
        effect.SetLocalRotation(start.startRotation);
    }
    // Comes last, so that components which act on being enabled find the final place, scale and
    // layer.
    vfx.SetActive(true);
}

void VfxInstantiateHelper::ClearLinkedVfx(VfxHolder& holder) {
    // The holder forgets the effect first, as the pool may hand it to somebody else at once.
    SceneObject* vfx = std::exchange(holder.ObjWptr, {}).Get();
    if (!vfx) return;
    ObjectsPool& pool = ObjectsPool::instance();
    // An active timer is left to do the release itself, so that it doesn't run on for an object
    // already given back. Without one, IsUsed keeps an object that has already returned from being
    // returned again.
    if (AutoDisableObject* timer = vfx->GetComponent<AutoDisableObject>(); timer && timer->IsTimerActive())
        timer->ClearSelf();
    else if (pool.IsUsed(vfx, holder.Name, "", holder.Type))
        pool.disable_obj(vfx, holder.Name, "", holder.Type, holder.ForceDelete);
}

void VfxInstantiateHelper::ClearLinkedVfxWithNullCheck(const Ref<VfxHolder>& holder) {
    if (holder) ClearLinkedVfx(*holder);
}

// An effect that went back to the pool earlier may hang on another model by now.
static bool ServesAnother(const VfxHolder& holder, const IVfxInstantiateUser& user) {
    // Finding this user at any height settles it, even with another user in between. Only a chain
    // that holds other users but not this one counts as taken. An effect with no user above it
    // gives false, and ClearLinkedVfx then decides by the timer and the pool.
    bool isTaken = false;
    for (Transform* at = holder.ObjWptr ? holder.ObjWptr->GetTransform().Parent() : nullptr; at; at = at->Parent()) {
        const IVfxInstantiateUser* owner = at->GetComponent<IVfxInstantiateUser>();
        if (owner == &user) return false;
        isTaken |= owner != nullptr;
    }
    return isTaken;
}

void VfxInstantiateHelper::ClearAllLinkedVfx(IVfxInstantiateUser& user) {
    // The list is swapped out before the loop, so a release that reaches the user's list again
    // cannot disturb the iteration or clear a holder twice.
    for (const Ref<VfxHolder>& holder : std::exchange(user.LinkedVfxList(), {}))
        if (holder && !ServesAnother(*holder, user)) ClearLinkedVfx(*holder);
}

} // namespace orvanta
