/*
 * Declares the data asset that names a unit's sounds and death effect, and the view base that
 * plays them. The base extends the animated view's life cycle and leaves two hooks to subclasses:
 * an empty one for the moment of the hit and one that returns the default landing effect.
 */
#pragma once

#include "engine/scene/DataAsset.h"
#include "views/battle/IDeployEffectUserHelper.h"
#include "visuals/controllers/EffectsControllerWithAnimator.h"
#include "visuals/controllers/ViewInterfaces.h"

namespace orvanta {

class UnitViewControllerPropHolder : public DataAsset {
public:
    ~UnitViewControllerPropHolder() override;

    std::string InfoSoundName, DeploySoundName, DeathSoundName, DeathVfxName;

    BOOST_DESCRIBE_CLASS(UnitViewControllerPropHolder, (DataAsset),
                         (InfoSoundName, DeploySoundName, DeathSoundName, DeathVfxName), (), ())
};

class UnitViewControllerBase : public EffectsControllerWithAnimator, public IDeployEffectUser {
public:
    ~UnitViewControllerBase() override;
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void OnReleaseImpl() override;
    void OnDestroyImpl() override;
    void MakeDeployVFX(const Vector3& deployPosition) override;

    Handle<UnitViewControllerPropHolder> UnitPropHolder;
    // Emptied on release, so a view that is used again needs its handler assigned anew.
    Callback<void()> OnAttackCulminationFromAnimationAction;

    void OnAttackCulmination_fromAnimation(); // an event of the attack's clip, at the moment of the hit
    virtual void OnAttackCulminationImpl() {}
    virtual IDeployEffectUserHelper::DeployVfxDesc DeployVfxDescImpl() const;

    void PlayDeploySound(bool isForUI) const;
    void PlayDeathSound(bool isForUI) const;
    void PlayDeploySoundOnZiggurat() const { PlayDeploySound(/*isForUI=*/false); }
    void PlayDeathSoundOnZiggurat() const { PlayDeathSound(/*isForUI=*/false); }
    void MakeDeathVfxOnZiggurat(CancellationToken lifetimeToken);

    // The clip event's method is described beside the field, so renaming it also changes the name
    // in the description.
    BOOST_DESCRIBE_CLASS(UnitViewControllerBase, (EffectsControllerWithAnimator),
                         (UnitPropHolder, OnAttackCulmination_fromAnimation), (), ())
};

} // namespace orvanta
