/*
 * Ties a building's view to battle: it registers for collisions, shows damage by health and leaves
 * a ruin behind when destroyed. AfterInstantiateImpl begins the registration, and both release and
 * destruction end it. Release also disposes of the damage effects, while destruction stops their
 * emission and starts the ruin on a separate object. The damage helper is made on first use and
 * lives until ClearDamageEffects.
 */
#include "visuals/controllers/BuildingViewController.h"

#include "app/signals/BattleSignals.h"
#include "battle/objects/MapObject.h"
#include "config/ConfigConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/SignalBus.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "views/base/BuildingCollisionMgr.h"
#include "views/battle/DamageEffectHelper.h"
#include "visuals/destruction/BuildingDestroyAnimationVC.h"
#include "visuals/destruction/BuildingDestroyDescHolder.h"
#include "visuals/destruction/DestructionConfig.h"
#include "visuals/effects/AutoDisableObject.h"

namespace orvanta {

static const Registered<BuildingViewController> registered;

// The header only forward-declares DamageEffectHelper, so constructor and destructor are defined
// here, where the type held by _damageHelper is complete.
BuildingViewController::~BuildingViewController() = default;

BuildingViewController::BuildingViewController() = default;

static void LeaveCollisions(const Component& view) {
    if (StaticDependenciesHolder::BuildingCollisionMgr)
        StaticDependenciesHolder::BuildingCollisionMgr->UnRegister(view);
}

void BuildingViewController::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    EffectsControllerWithAnimator::AfterInstantiateImpl(parentLogicObject);
    // Views outside a battle or replay, or without a logic object, take no part in collisions.
    if (ParentLogicObj() && ParentLogicObj()->IsBattleOrReplay())
        StaticDependenciesHolder::BuildingCollisionMgr->Register(*this, GetTransform().Position());
}

void BuildingViewController::OnReleaseImpl() {
    ClearDamageEffects();
    LeaveCollisions(*this);
    EffectsControllerWithAnimator::OnReleaseImpl();
}

// The ruin is built first, since it reads the logic object's turret and this view's transform,
// before the base class does its own clean-up.
void BuildingViewController::OnDestroyImpl() {
    if (_damageHelper) _damageHelper->EmissionOffPS();
    DestroyBuilding();
    LeaveCollisions(*this);
    EffectsControllerWithAnimator::OnDestroyImpl();
}

void BuildingViewController::ShowDamageEffects(float health, float maxHealth) {
    if (!DestructionConfig || !ConfigConstants::damage_system_v2) return;
    if (!_damageHelper) _damageHelper = New<DamageEffectHelper>(*this, DestructionConfig);
    // The helper gets a fraction, not points: 30 of 120 health is passed as 0.25.
    _damageHelper->UpdateDamageView(health / maxHealth);
}

void BuildingViewController::ClearDamageEffects() {
    // The field is emptied before Dispose runs, so a second call does nothing and the next
    // ShowDamageEffects makes a new helper.
    if (_damageHelper) std::exchange(_damageHelper, nullptr)->Dispose();
}

// Without a logic object or turret the default rotation is returned, so DestroyBuilding needs no
// check of its own.
Quaternion BuildingViewController::GetHorizontalRotationGun() const {
    const Transform* turret = ParentLogicObj() ? ParentLogicObj()->RotationTransformBasic() : nullptr;
    return turret ? turret->Rotation() : Quaternion();
}

// Rotation and position share this lookup, so both always describe the same transform.
static const Transform* BarrelOf(const MapObject* building) {
    return building ? building->VerticalRotationTransformBasic() : nullptr;
}

Quaternion BuildingViewController::GetVerticalRotationGun() const {
    const Transform* barrel = BarrelOf(ParentLogicObj());
    return barrel ? barrel->Rotation() : Quaternion();
}

Vector3 BuildingViewController::GetVerticalPositionGun() const {
    const Transform* barrel = BarrelOf(ParentLogicObj());
    return barrel ? barrel->Position() : Vector3();
}

// The ruin lives on an object of its own, since this model goes back to the pool.
void BuildingViewController::DestroyBuilding() {
    if (!BuildingDestroyDescHolder) return;
    // The name carries the building's code, as in "BuildingDestroyVC_12_(GENERATED)", or 0 without
    // a logic object.
    SceneObject& host = SceneObject::Create(
        Format("BuildingDestroyVC_{0}_(GENERATED)", ParentLogicObj() ? ParentLogicObj()->Code() : 0));
    host.GetTransform().SetPositionAndRotation(GetTransform().Position(), GetTransform().Rotation());
    // Limits the ruin's life by scaled game time, so it does not depend on this view, which may be
    // gone by then.
    AutoDisableObject::LinkAndSetup(host, BuildingDestroyAnimationVC::CANCEL_AFTER_SEC, /*useUnscaledTime=*/false);
    BuildingDestroyAnimationVC& ruin = host.AddComponent<BuildingDestroyAnimationVC>();
    ruin.Init(BuildingDestroyDescHolder, GetHorizontalRotationGun(), GetVerticalRotationGun(),
              GetVerticalPositionGun());
    // Nobody waits for the task; it runs on after this method returns.
    ruin.DestroyBuildingTask().Forget();
    // Sent last, so listeners receive a host that already has its pose and its animation.
    StaticDependenciesHolder::Signals->Fire(NewNotPoolGameObjectsSignal{{&host}});
}

} // namespace orvanta
