/*
 * A hero view built around one shield value, which starts at 0 and decides whether the shield
 * effects are switched on. Creation applies it at once, and later changes come through
 * SetEffectValue and OnFrame.
 */
#pragma once

#include "engine/motion/AnimationCurve.h"
#include "visuals/controllers/HeroViewControllerBase.h"

namespace orvanta {

class KratosHeroViewController : public HeroWithCloakViewControllerBase { // two shields grow while its ability is on
public:
    ~KratosHeroViewController() override;
    // The value is still 0 on a fresh view, so the test gives false and the effect objects begin
    // switched off.
    void OnCreate() override { SetActiveForEffectObjects(m_currentShieldValue > 0); }
    void OnFrame() override;
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void SetupAbilityStateForUIRender(bool abilityEnable) override;

    Handle<Transform> ArmShieldObjLeft, ArmShieldObjRight;
    Handle<SceneObject> ArmEnergyShieldObjLeft, ArmEnergyShieldObjRight;
    AnimationCurve LocalShieldScaleCurveX, LocalShieldScaleCurveZ;
    float ShildScaleSpeedInSecond = 0.5f;

    void SetEffectValue(float value); // 0 is hidden, 1 fully grown
    void SetActiveForEffectObjects(bool isActive);

private:
    // This must be above 0 for OnCreate to leave the effects on; exactly 0 counts as off.
    float m_currentShieldValue = 0;

    BOOST_DESCRIBE_CLASS(KratosHeroViewController, (HeroWithCloakViewControllerBase),
                         (ArmShieldObjLeft, ArmShieldObjRight, ArmEnergyShieldObjLeft, ArmEnergyShieldObjRight,
                          LocalShieldScaleCurveX, LocalShieldScaleCurveZ, ShildScaleSpeedInSecond),
                         (), ())
};

} // namespace orvanta
