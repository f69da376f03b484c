/*
 * Turns a hit into a tilt of the building that eases out while it shivers. TryInitImpl keeps the
 * resting rotation and sets up both animations, SetDamageImpl stores the axis and angle of one
 * hit, and UpdateImpl builds the rotation afresh from the resting one, so errors do not add up
 * over the frames. The health left is sorted into bands on the way, and a fall into a lower band
 * asks the pool for an effect.
 */
#include "visuals/destruction/UniversalDamageViewControllerForBuilding.h"

#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "render/managers/UniversalDamageMgr.h"
#include "render/pools/EffectInstantiateQueue.h"
#include "render/pools/ObjectsPool.h"
#include "ui/motion/Easing.h"

namespace orvanta {

static const Registered<UniversalDamageViewControllerForBuilding> registered;

UniversalDamageViewControllerForBuilding::~UniversalDamageViewControllerForBuilding() = default;

void UniversalDamageViewControllerForBuilding::TryInitImpl() {
    using Mode = AnimationControllerValueBase::LOOP_MODE;
    m_damageAmplitudeAnimation.emplace(Setup.RecoveryTimeSec, Mode::ONCE, EasingType::Cubic).IsReverseAnimation = true;
    m_joltingLoopAnimation.emplace(UniversalDamageMgr::instance().GetHolder()->JoltingTimeSec, Mode::LOOP, 0, 1);
    m_startRotation = GetTransform().LocalRotation();
    // The index starts at the top band, so a first hit that stays inside that band shows no
    // effect.
    m_currentHealthPointStepIntervalIndex = Setup.HealthPointStepCount;
}

void UniversalDamageViewControllerForBuilding::SetDamageImpl(const Vector3& damageDirection, float damagePower,
                                                             float normalizedHpLeft) {
    EnterBand(normalizedHpLeft);
    Vector3 direction = Normalized(Vector3{damageDirection.x, 0, damageDirection.z});
    // A hit from straight above or below has no horizontal part that could give a direction.
    if (damageDirection.x == 0 && damageDirection.z == 0) {
        const Vector2 any = Random::InsideUnitCircle();
        direction = {any.x, 0, any.y};
    }
    // The upper limit is applied last. With limits 2 and 5, a power of 9 gives -5 and a power of 1
    // gives -2.
    m_startDamageAmplitude = -std::min(std::max(damagePower, Setup.MinPower), Setup.MaxPower);
    // UpdateImpl multiplies the tilt on the right of m_startRotation, so the axis has to be given
    // in the frame of that rotation.
    m_hitRotationVector = Cross({0, 1, 0}, Inverse(m_startRotation) * direction);
}

void UniversalDamageViewControllerForBuilding::EnterBand(float hpLeft) {
    if (hpLeft < 0 || hpLeft >= 1 || (hpLeft > m_currentIntervalEndValue && hpLeft <= m_currentIntervalStartValue))
        return;
    // A step count of 3 makes bands 0.25 wide. Health 0.6 then gives band 2, from 0.5 to 0.75, and
    // shows the effect if the index was 3 before.
    const float width = 1 / float(Setup.HealthPointStepCount + 1);
    const int32_t band = Maths::FloorToInt(hpLeft / width);
    m_currentIntervalEndValue = float(band) * width;
    m_currentIntervalStartValue = float(band + 1) * width;
    // The exchange comes first in the condition, so the index is stored even when no effect is
    // set.
    if (band >= std::exchange(m_currentHealthPointStepIntervalIndex, band) || Setup.DamageEffectName.empty()) return;
    ObjectsPool::instance().request_effect_instantiation({.code = Setup.DamageEffectName,
                                                          .position = GetTransform().Position(),
                                                          .target_id = GetSceneObject().InstanceId()});
}

void UniversalDamageViewControllerForBuilding::UpdateImpl() {
    m_joltingLoopAnimation->Update(Time::Delta());
    const UniversalDamageHolder& noise = *UniversalDamageMgr::instance().GetHolder();
    const float amplitude = m_damageAmplitudeAnimation->CurrentValue(), at = m_joltingLoopAnimation->CurrentValue();
    const Vector3 shiver = Vector3{noise.JoltingCurveNoiseX.Evaluate(at), 0, noise.JoltingCurveNoiseY.Evaluate(at)} *
                           (Setup.JoltingPowerFactor * amplitude);
    // Scaling (x, 0, z, 1) to length 1 gives a rotation without trigonometry. A shiver of 0.1 on x
    // turns by about 11.4 degrees, a shiver of zero not at all.
    const float length = std::sqrt(Dot(shiver, shiver) + 1);
    const Quaternion jitter{shiver.x / length, 0, shiver.z / length, 1 / length};
    GetTransform().SetLocalRotation(m_startRotation *
                                    AngleAxis(m_startDamageAmplitude * amplitude, m_hitRotationVector) * jitter);
}

void UniversalDamageViewControllerForBuilding::OnDamageAnimationCompliteImpl() {
    GetTransform().SetLocalRotation(m_startRotation);
}

} // namespace orvanta
