#pragma once

#include "render/managers/UniversalDamageHolder.h"
#include "visuals/animation/AnimationControllerValueBase.h"
#include "visuals/destruction/UniversalDamageViewControllerBase.h"

namespace orvanta {

// A building tilts away from a hit and shivers. Each lower band of its health shows an effect.
class UniversalDamageViewControllerForBuilding : public UniversalDamageViewControllerBase {
public:
    ~UniversalDamageViewControllerForBuilding() override;

    UniversalDamageBuildingSetup Setup;

private:
    void TryInitImpl() override;
    void SetDamageImpl(const Vector3& damageDirection, float damagePower, float normalizedHpLeft) override;
    void UpdateImpl() override;
    void OnDamageAnimationCompliteImpl() override;
    void OnDisableImpl() override { m_joltingLoopAnimation.reset(); }
    void EnterBand(float hpLeft);

    std::optional<AnimationControllerLinear> m_joltingLoopAnimation;
    Vector3 m_hitRotationVector;
    Quaternion m_startRotation;
    float m_startDamageAmplitude = 0; // degrees
    int32_t m_currentHealthPointStepIntervalIndex = 0;
    float m_currentIntervalStartValue = 0, m_currentIntervalEndValue = 0; // the band's upper and lower end

    BOOST_DESCRIBE_CLASS(UniversalDamageViewControllerForBuilding, (UniversalDamageViewControllerBase), (), (), ())
};

} // namespace orvanta
