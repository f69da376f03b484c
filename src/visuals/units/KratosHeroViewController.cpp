/*
 * Grows and shrinks two arm shields as the hero's ability goes on and off. One value between 0 and
 * 1 holds the growth: each frame moves it toward the ability's state, and SetEffectValue turns it
 * into visibility and scale.
 */
#include "visuals/units/KratosHeroViewController.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "render/managers/LendBridgePlainRender.h"
#include "visuals/controllers/Switch.h"

namespace orvanta {

static const Registered<KratosHeroViewController> registered;

KratosHeroViewController::~KratosHeroViewController() = default;

void KratosHeroViewController::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    HeroWithCloakViewControllerBase::AfterInstantiateImpl(parentLogicObject);
    // The hero before may have left the shields half grown.
    SetEffectValue(0);
}

void KratosHeroViewController::OnFrame() {
    // The speed is growth per second, so a speed of 2 opens the shields fully in half a second.
    SetEffectValue(
        Maths::MoveTowards(m_currentShieldValue, _abilityEnable ? 1 : 0, Time::Delta() * ShildScaleSpeedInSecond));
}

void KratosHeroViewController::SetupAbilityStateForUIRender(bool abilityEnable) {
    HeroWithCloakViewControllerBase::SetupAbilityStateForUIRender(abilityEnable);
    for (const Handle<SceneObject>& arm : {ArmEnergyShieldObjLeft, ArmEnergyShieldObjRight})
        if (auto* surface = arm ? arm->GetComponent<LendBridgePlainRender>() : nullptr)
            surface->SetUpdateTimerUsageSource(/*in_usePureGuiTimer=*/true);
    // The interface gets the final size at once, without the growth over frames.
    SetEffectValue(abilityEnable ? 1 : 0);
}

void KratosHeroViewController::SetEffectValue(float value) {
    // An unchanged value ends the call, so frames at rest touch no scene objects.
    if (std::exchange(m_currentShieldValue, value) == value) return;
    // At zero the shields are only switched off and keep their last scale, which the next growth
    // overwrites.
    SetActiveForEffectObjects(value > 0);
    for (const Handle<Transform>& shield : {ArmShieldObjLeft, ArmShieldObjRight})
        if (shield && value > 0)
            shield->SetLocalScale({LocalShieldScaleCurveX.Evaluate(value), 1, LocalShieldScaleCurveZ.Evaluate(value)});
}

void KratosHeroViewController::SetActiveForEffectObjects(bool isActive) {
    Switch(ArmShieldObjLeft, isActive);
    Switch(ArmShieldObjRight, isActive);
}

} // namespace orvanta
