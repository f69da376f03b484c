/*
 * Plays a timed amplitude after each hit and leaves the actual movement to the derived class.
 * SetDamage sets up on first use and rewinds the time, OnFrame advances it until the completion
 * event, and Clear drops the animation, so the next hit builds a new one.
 */
#include "visuals/destruction/UniversalDamageViewControllerBase.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<UniversalDamageViewControllerBase> registered;

UniversalDamageViewControllerBase::~UniversalDamageViewControllerBase() = default;

void UniversalDamageViewControllerBase::TryInit() {
    if (m_damageAmplitudeAnimation) return;
    // Has to fill the optional, which is dereferenced right after.
    TryInitImpl();
    m_damageAmplitudeAnimation->AnimationCompliteEvent.Add(
        this, &UniversalDamageViewControllerBase::OnDamageAnimationComplite);
}

void UniversalDamageViewControllerBase::SetDamage(const Vector3& damageDirection, float damagePower,
                                                  float normalizedHpLeft) {
    TryInit();
    SetDamageImpl(damageDirection, damagePower, normalizedHpLeft);
    m_damageAnimationComplite = false;
    m_damageAmplitudeAnimation->SetCurrentTime(0);
}

void UniversalDamageViewControllerBase::OnFrame() {
    if (m_damageAnimationComplite) return;
    m_damageAmplitudeAnimation->Update(Time::Delta());
    // Update can raise the completion event, which sets the flag, so it is checked again.
    if (!m_damageAnimationComplite) UpdateImpl();
}

void UniversalDamageViewControllerBase::OnDamageAnimationComplite() {
    m_damageAnimationComplite = true;
    OnDamageAnimationCompliteImpl();
}

void UniversalDamageViewControllerBase::Clear() {
    if (!m_damageAmplitudeAnimation) return;
    OnDamageAnimationComplite();
    m_damageAmplitudeAnimation.reset();
    OnDisableImpl();
}

} // namespace orvanta
