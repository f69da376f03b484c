#pragma once

#include "engine/motion/AnimationCurve.h"
#include "visuals/controllers/HeroViewControllerBase.h"

namespace orvanta {

// Shows two shields that grow while the hero's ability is on.
class KratosHeroViewController : public HeroWithCloakViewControllerBase {
public:
    ~KratosHeroViewController() override;
    void OnCreate() override { SetActiveForEffectObjects(m_currentShieldValue > 0); }
    void OnFrame() override;
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void SetupAbilityStateForUIRender(bool abilityEnable) override;

    Handle<Transform> ArmShieldObjLeft, ArmShieldObjRight;
    Handle<SceneObject> ArmEnergyShieldObjLeft, ArmEnergyShieldObjRight;
    AnimationCurve LocalShieldScaleCurveX, LocalShieldScaleCurveZ;
    float ShildScaleSpeedInSecond = 0.5f;

    // A value of 0 is hidden, and 1 is fully grown.
    void SetEffectValue(float value);
    void SetActiveForEffectObjects(bool isActive);

private:
    float m_currentShieldValue = 0;

    BOOST_DESCRIBE_CLASS(KratosHeroViewController, (HeroWithCloakViewControllerBase),
                         (ArmShieldObjLeft, ArmShieldObjRight, ArmEnergyShieldObjLeft, ArmEnergyShieldObjRight,
                          LocalShieldScaleCurveX, LocalShieldScaleCurveZ, ShildScaleSpeedInSecond),
                         (), ())
};

} // namespace orvanta
