/*
 * Adds a unit's sounds and its deploy and death effects to the life of an animated view.
 * Instantiation ends with the deploy sound, destruction begins with the death sound, and release
 * empties the attack callback before the base cleans up. The names come from the property asset,
 * and without it the sounds and the death effect are skipped.
 */
#include "visuals/controllers/UnitViewControllerBase.h"

#include "battle/units/Unit.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

static const Registered<UnitViewControllerPropHolder> registeredUnitViewControllerPropHolder;
static const Registered<UnitViewControllerBase> registeredUnitViewControllerBase;

UnitViewControllerPropHolder::~UnitViewControllerPropHolder() = default;
UnitViewControllerBase::~UnitViewControllerBase() = default;

void UnitViewControllerBase::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    EffectsControllerWithAnimator::AfterInstantiateImpl(parentLogicObject);
    // Silent for a defender and for a view whose logic object is no unit.
    if (const Unit* unit = AsUnit(ParentLogicObj()); unit && !unit->DefenderUnit) PlayDeploySound(/*isForUI=*/false);
}

void UnitViewControllerBase::OnReleaseImpl() {
    OnAttackCulminationFromAnimationAction = {};
    EffectsControllerWithAnimator::OnReleaseImpl();
}

void UnitViewControllerBase::OnDestroyImpl() {
    PlayDeathSound(/*isForUI=*/false);
    EffectsControllerWithAnimator::OnDestroyImpl();
}

void UnitViewControllerBase::MakeDeployVFX(const Vector3& deployPosition) {
    // The description comes from a virtual, so a subclass can change the effect and keep this
    // check.
    if (IsLive()) IDeployEffectUserHelper::MakeDeployVFX(deployPosition, DeployVfxDescImpl(), LifetimeToken());
}

IDeployEffectUserHelper::DeployVfxDesc UnitViewControllerBase::DeployVfxDescImpl() const {
    return IDeployEffectUserHelper::GetDefaultDeployVfxDesc();
}

void UnitViewControllerBase::OnAttackCulmination_fromAnimation() {
    // The outside handler runs before the subclass's own step, so an override sees what the
    // handler changed.
    OnAttackCulminationFromAnimationAction();
    OnAttackCulminationImpl();
}

void UnitViewControllerBase::PlayDeploySound(bool isForUI) const {
    if (UnitPropHolder) PlaySoundMasterAudio(UnitPropHolder->DeploySoundName, isForUI);
}

void UnitViewControllerBase::PlayDeathSound(bool isForUI) const {
    if (UnitPropHolder) PlaySoundMasterAudio(UnitPropHolder->DeathSoundName, isForUI);
}

void UnitViewControllerBase::MakeDeathVfxOnZiggurat(CancellationToken lifetimeToken) {
    if (!UnitPropHolder || UnitPropHolder->DeathVfxName.empty()) return;
    const VfxInstantiateProperties death{.Name = UnitPropHolder->DeathVfxName,
                                         .ParentTransform = &GetTransform(),
                                         .UseParentOrientation = true,
                                         .UseParentScale = true,
                                         .VfxUser = &GetSceneObject(),
                                         .ForceDelete = true};
    // Nothing waits for the effect: its creation goes on by itself, under the caller's token and
    // not the view's own.
    death.CreateVFXAsync(lifetimeToken).Forget();
}

} // namespace orvanta
