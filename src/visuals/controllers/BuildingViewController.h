#pragma once

#include "visuals/controllers/EffectsControllerWithAnimator.h"
#include "visuals/controllers/ViewInterfaces.h"

namespace orvanta {

class BuildingDestroyDescHolder;
class DamageEffectHelper;
class DestructionConfig;

// The view of a building or tower: fires as it is damaged, and falls apart when it is destroyed.
class BuildingViewController : public EffectsControllerWithAnimator, public IDestruction {
public:
    BuildingViewController();
    ~BuildingViewController() override;
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void OnReleaseImpl() override;
    void OnDestroyImpl() override;
    void ShowDamageEffects(float health, float maxHealth) override;
    void ClearDamageEffects() override;

    Handle<orvanta::DestructionConfig> DestructionConfig;
    Handle<orvanta::BuildingDestroyDescHolder> BuildingDestroyDescHolder;

    // The pose in which the ruin's turret starts, in the world.
    virtual Quaternion GetHorizontalRotationGun() const;
    virtual Quaternion GetVerticalRotationGun() const;
    virtual Vector3 GetVerticalPositionGun() const;
    void DestroyBuilding();

private:
    Ref<DamageEffectHelper> _damageHelper;

    BOOST_DESCRIBE_CLASS(BuildingViewController, (EffectsControllerWithAnimator),
                         (DestructionConfig, BuildingDestroyDescHolder), (), ())
};

} // namespace orvanta
