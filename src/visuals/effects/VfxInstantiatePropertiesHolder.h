/*
 * Ties a stored effect description and a sound name to the creation of that effect. The overloads
 * come in two families, one whose task gives the made scene object and one whose task gives a
 * holder of it, and both run under a cancellation token. The forget variants start the same tasks
 * without anyone waiting for the result. A small struct pairs such an asset with a transform, so
 * that a view can keep an effect and its place in one field and pass just a token and perhaps a
 * user.
 */
#pragma once

#include "engine/scene/DataAsset.h"
#include "engine/scene/Transform.h"
#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

// An effect as a settings asset, with the sound of its appearing. The short forms change a copy of the description.
class VfxInstantiatePropertiesHolder : public DataAsset {
public:
    using Effect = Task<Handle<SceneObject>>;
    using Held = Task<Ref<VfxHolder>>;

    ~VfxInstantiatePropertiesHolder() override;

    // The asset may be shared by many users, so take a copy before changing this, as
    // VfxMakeOnEnable::MakeVfx does with the parent.
    VfxInstantiateProperties Desc;
    std::string SoundName;

    Effect CreateVfxAsync(const VfxInstantiateProperties& desc, CancellationToken token, VfxCallback cb = {}) const;
    Effect CreateVfxAsync(const Vector3& worldPos, CancellationToken token, VfxCallback cb = {}) const;
    Effect CreateVfxAsync(const Vector3& worldPos, const Quaternion& rotation, Space space, CancellationToken token,
                          VfxCallback cb = {}) const;
    Effect CreateVfxAsync(std::string name, const Vector3& worldPos, const Quaternion& rotation, Space space,
                          CancellationToken token, VfxCallback cb = {}) const;
    Effect CreateVfxAsync(Transform* parentTr, CancellationToken token, VfxCallback cb = {}) const;
    Effect CreateVfxAsync(SceneObject* user, Transform* parentTr, CancellationToken token, VfxCallback cb = {}) const;

    Held CreateVfxWithHolderAsync(const VfxInstantiateProperties& desc, CancellationToken token,
                                  VfxHolderCallback cb = {}) const;
    Held CreateVfxWithHolderAsync(const Vector3& worldPos, CancellationToken token, VfxHolderCallback cb = {}) const;
    Held CreateVfxWithHolderAsync(Transform* parentTr, CancellationToken token, VfxHolderCallback cb = {}) const;
    Held CreateVfxWithHolderAsync(SceneObject* user, Transform* parentTr, CancellationToken token,
                                  VfxHolderCallback cb = {}) const;

    // These take the arguments of the forms above.
    template <class... Args>
    void CreateVfxAsyncAndForget(Args&&... args) const
        requires requires { this->CreateVfxAsync(std::forward<Args>(args)...); }
    {
        // The requires clause drops this template when no CreateVfxAsync overload takes the
        // arguments. Without it, a call with a user, a parent and a lambda but no token would
        // prefer the template to the plain overload below, and fail to compile in here.
        CreateVfxAsync(std::forward<Args>(args)...).Forget();
    }
    template <class... Args> void CreateVfxWithHolderAsyncAndForget(Args&&... args) const {
        // There is no requires clause on this one, so a wrong argument list fails here in the body
        // and not at the call.
        CreateVfxWithHolderAsync(std::forward<Args>(args)...).Forget();
    }
    void CreateVfxAsyncAndForget(SceneObject* user, Transform* parentTr, VfxCallback cb = {}) const; // on a map alone
    // This argument list lacks the Space that CreateVfxAsync wants before the token, so the
    // template drops out and the call lands here.
    void CreateVfxAsyncAndForget(const Vector3& worldPos, const Quaternion& worldRotation, CancellationToken token,
                                 VfxCallback cb = {}) const;

    // Callers must be ready for an empty result: HeroHeliosBulletViewController::OnAttackPlanned
    // then leaves out its hit effect.
    static std::optional<CancellationToken> TryGetMapViewCancellationToken();

private:
    VfxInstantiateProperties DescAt(const Vector3& worldPos) const;
    VfxInstantiateProperties DescOn(Transform* parentTr, SceneObject* user) const;

    // Boost.Describe sees just the members named here, so a new setting has to be added to the
    // list to be reflected.
    BOOST_DESCRIBE_CLASS(VfxInstantiatePropertiesHolder, (DataAsset), (Desc, SoundName), (), ())
};

struct VfxInstantiatePropertiesHolderWithTr { // an effect with its place on a model; without either it makes nothing
    using Effect = VfxInstantiatePropertiesHolder::Effect;
    using Held = VfxInstantiatePropertiesHolder::Held;

    Handle<VfxInstantiatePropertiesHolder> Holder;
    Handle<Transform> Tr;

    Effect CreateVfxAsync(CancellationToken token, VfxCallback cb = {}) const;
    Effect CreateVfxAsync(SceneObject* user, CancellationToken token, VfxCallback cb = {}) const;
    Held CreateVfxWithHolderAsync(SceneObject* user, CancellationToken token, VfxHolderCallback cb = {}) const;
    void CreateVfxAsyncAndForget(CancellationToken token, VfxCallback cb = {}) const {
        CreateVfxAsync(token, std::move(cb)).Forget();
    }
    void CreateVfxAsyncAndForget(SceneObject* user, CancellationToken token, VfxCallback cb = {}) const {
        CreateVfxAsync(user, token, std::move(cb)).Forget();
    }
    void CreateVfxWithHolderAsyncAndForget(SceneObject* user, CancellationToken token,
                                           VfxHolderCallback cb = {}) const {
        CreateVfxWithHolderAsync(user, token, std::move(cb)).Forget();
    }
};
BOOST_DESCRIBE_STRUCT(VfxInstantiatePropertiesHolderWithTr, (), (Holder, Tr))

} // namespace orvanta
