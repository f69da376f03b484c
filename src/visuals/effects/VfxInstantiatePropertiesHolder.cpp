/*
 * Creates the effect described by Desc and plays SoundName once it is there. The overloads change
 * a copy of Desc, by position, rotation, name or parent and user, and meet in one CreateVfxAsync
 * and one CreateVfxWithHolderAsync, which put the sound before the caller's callback. The methods
 * at the end pair such a holder with a transform and give an empty result when either is missing.
 */
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"

#include "engine/scene/Fields.h"
#include "render/pools/MasterAudioHelper.h"
#include "views/map/MapView.h"

namespace orvanta {

static const Registered<VfxInstantiatePropertiesHolder> registered;

VfxInstantiatePropertiesHolder::~VfxInstantiatePropertiesHolder() = default;

using Effect = VfxInstantiatePropertiesHolder::Effect;
using Held = VfxInstantiatePropertiesHolder::Held;

// The sound gets a position, not the transform, so it stays where the effect stood at its
// creation.
static void PlayAt(const std::string& sound, const Handle<SceneObject>& vfx) {
    if (vfx && !sound.empty()) MasterAudioHelper::Play3DSound(sound, vfx->GetTransform().Position());
}

// The position replaces Desc's own offset. It is a true world position only while Desc has no
// ParentTransform: with an unlinked effect and a parent at (5, 0, 0), passing (1, 0, 0) ends at
// (6, 0, 0).
VfxInstantiateProperties VfxInstantiatePropertiesHolder::DescAt(const Vector3& worldPos) const {
    VfxInstantiateProperties desc = Desc;
    desc.Offset = {worldPos};
    return desc;
}

// Both values replace those in Desc, even when null. Without a parent the effect is placed from
// the world's origin; without a user a linked effect enters no list and is not returned by
// ClearAllLinkedVfx.
VfxInstantiateProperties VfxInstantiatePropertiesHolder::DescOn(Transform* parentTr, SceneObject* user) const {
    VfxInstantiateProperties desc = Desc;
    desc.ParentTransform = parentTr;
    desc.VfxUser = user;
    return desc;
}

Effect VfxInstantiatePropertiesHolder::CreateVfxAsync(const VfxInstantiateProperties& desc, CancellationToken token,
                                                      VfxCallback cb) const {
    // The sound name is copied into the callback, which therefore doesn't need this object once
    // loading is under way. The callback runs after the effect has been placed and switched on; a
    // failed or cancelled request plays no sound and does not reach cb.
    return desc.CreateVFXAsync(token, [sound = SoundName, cb](Handle<SceneObject> vfx) {
        PlayAt(sound, vfx);
        cb(vfx);
    });
}

Effect VfxInstantiatePropertiesHolder::CreateVfxAsync(const Vector3& worldPos, CancellationToken token,
                                                      VfxCallback cb) const {
    // The description is a temporary. That is enough because the helper takes it by value into its
    // coroutine; a coroutine that kept the reference across a wait would be left with a dangling
    // one.
    return CreateVfxAsync(DescAt(worldPos), token, cb);
}

Effect VfxInstantiatePropertiesHolder::CreateVfxAsync(const Vector3& worldPos, const Quaternion& rotation, Space space,
                                                      CancellationToken token, VfxCallback cb) const {
    return CreateVfxAsync(Desc.Name, worldPos, rotation, space, token, cb);
}

Effect VfxInstantiatePropertiesHolder::CreateVfxAsync(std::string name, const Vector3& worldPos,
                                                      const Quaternion& rotation, Space space, CancellationToken token,
                                                      VfxCallback cb) const {
    VfxInstantiateProperties desc = DescAt(worldPos);
    desc.Name = std::move(name);
    // Replaces Desc's rotation. In world space it also overrides the parent's orientation.
    desc.Rotation = {rotation, space};
    return CreateVfxAsync(desc, token, cb);
}

Effect VfxInstantiatePropertiesHolder::CreateVfxAsync(Transform* parentTr, CancellationToken token,
                                                      VfxCallback cb) const {
    // Desc's own user stays the owner here; only the parent changes.
    return CreateVfxAsync(Desc.VfxUser.Get(), parentTr, token, cb);
}

Effect VfxInstantiatePropertiesHolder::CreateVfxAsync(SceneObject* user, Transform* parentTr, CancellationToken token,
                                                      VfxCallback cb) const {
    return CreateVfxAsync(DescOn(parentTr, user), token, cb);
}

Held VfxInstantiatePropertiesHolder::CreateVfxWithHolderAsync(const VfxInstantiateProperties& desc,
                                                              CancellationToken token, VfxHolderCallback cb) const {
    return desc.CreateVFXHolderAsync(token, [sound = SoundName, cb](Ref<VfxHolder> holder) {
        // The holder is set whenever this runs, but its object may be gone, which PlayAt checks.
        PlayAt(sound, holder->ObjWptr);
        cb(holder);
    });
}

Held VfxInstantiatePropertiesHolder::CreateVfxWithHolderAsync(const Vector3& worldPos, CancellationToken token,
                                                              VfxHolderCallback cb) const {
    return CreateVfxWithHolderAsync(DescAt(worldPos), token, cb);
}

Held VfxInstantiatePropertiesHolder::CreateVfxWithHolderAsync(Transform* parentTr, CancellationToken token,
                                                              VfxHolderCallback cb) const {
    return CreateVfxWithHolderAsync(Desc.VfxUser.Get(), parentTr, token, cb);
}

Held VfxInstantiatePropertiesHolder::CreateVfxWithHolderAsync(SceneObject* user, Transform* parentTr,
                                                              CancellationToken token, VfxHolderCallback cb) const {
    return CreateVfxWithHolderAsync(DescOn(parentTr, user), token, cb);
}

void VfxInstantiatePropertiesHolder::CreateVfxAsyncAndForget(SceneObject* user, Transform* parentTr,
                                                             VfxCallback cb) const {
    // The map view's token bounds the request. With no token nothing is created and cb is not
    // called, and the caller gets no sign of it.
    if (const auto token = TryGetMapViewCancellationToken()) CreateVfxAsync(user, parentTr, *token, cb).Forget();
}

void VfxInstantiatePropertiesHolder::CreateVfxAsyncAndForget(const Vector3& worldPos, const Quaternion& worldRotation,
                                                             CancellationToken token, VfxCallback cb) const {
    CreateVfxAsync(worldPos, worldRotation, Space::World, token, cb).Forget();
}

std::optional<CancellationToken> VfxInstantiatePropertiesHolder::TryGetMapViewCancellationToken() {
    return MapView::CurrentMapViewCancellationToken();
}

Effect VfxInstantiatePropertiesHolderWithTr::CreateVfxAsync(CancellationToken token, VfxCallback cb) const {
    // Here && is the logical and, despite its spacing: both Holder and Tr must be set. Otherwise
    // the task ends with an empty handle and cb is not called.
    co_return Holder&& Tr ? co_await Holder->CreateVfxAsync(Tr.Get(), token, cb) : Handle<SceneObject>();
}

Effect VfxInstantiatePropertiesHolderWithTr::CreateVfxAsync(SceneObject* user, CancellationToken token,
                                                            VfxCallback cb) const {
    co_return Holder&& Tr ? co_await Holder->CreateVfxAsync(user, Tr.Get(), token, cb) : Handle<SceneObject>();
}

Held VfxInstantiatePropertiesHolderWithTr::CreateVfxWithHolderAsync(SceneObject* user, CancellationToken token,
                                                                    VfxHolderCallback cb) const {
    // Without a holder or transform the result is a null Ref, so the caller must test it before
    // reading ObjWptr.
    co_return Holder&& Tr ? co_await Holder->CreateVfxWithHolderAsync(user, Tr.Get(), token, cb) : Ref<VfxHolder>();
}

} // namespace orvanta
