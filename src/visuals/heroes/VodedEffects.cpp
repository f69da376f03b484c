/*
 * Aims a pair of gun effects, fits the life of their bullets to the distance, and drives a jet
 * animator through start, idle and stop. SetupTargetMode picks either a fixed pose or a target
 * that OnFrame follows, and both ways set the bullets through the same helper. The jet methods
 * share one flag: start and idle raise it, stop lowers it, and the event at the clip's end turns
 * the animator off.
 */
#include "visuals/heroes/VodedEffects.h"

#include "visuals/controllers/ViewTools.h"

namespace orvanta {

static const AllRegistered<VodedGunEffectViewController, VodedHeroJetViewController> registered;

VodedGunEffectViewController::~VodedGunEffectViewController() = default;
VodedHeroJetViewController::~VodedHeroJetViewController() = default;

void VodedGunEffectViewController::OnEnable() {
    m_fireSound.emplace("", "voded_gunfire_loop", "", GetTransform(), /*isForUI=*/false).PlayLoopSound();
}

void VodedGunEffectViewController::SetupTargetMode(bool isUnit, Transform* damagePoint) {
    m_damagePointTransform = damagePoint;
    m_isUnit = isUnit;
    // A target that is no unit needs one setup: OnFrame leaves the guns alone from here on.
    if (isUnit) return;
    for (const Handle<Transform>& gun : {GunEffectRootTransform_L, GunEffectRootTransform_R})
        if (gun) gun->SetLocalEuler({0, -90, 0});
    if (damagePoint) SetupBulletParticleLenght(damagePoint->Position());
}

void VodedGunEffectViewController::OnFrame() {
    if (!m_isUnit || !m_damagePointTransform) return;
    const Vector3 target = m_damagePointTransform->Position();
    SetupBulletParticleLenght(target);
    for (const Handle<Transform>& gun : {GunEffectRootTransform_L, GunEffectRootTransform_R})
        if (gun) gun->LookAt(target);
}

void VodedGunEffectViewController::SetupBulletParticleLenght(const Vector3& target) {
    const float speed = GunEffectRootPS_L ? GunEffectRootPS_L->Main().StartSpeed.Evaluate(0) : 0;
    // This also covers a missing left system, so the lines below may use it. The left speed serves
    // both guns: 10 units at speed 20 give a lifetime of 0.5 seconds.
    if (speed <= 0) return;
    const float seconds = Length(target - GunEffectRootPS_L->GetTransform().Position()) / speed;
    GunEffectRootPS_L->Main().StartLifetime = seconds;
    if (GunEffectRootPS_R) GunEffectRootPS_R->Main().StartLifetime = seconds;
}

void VodedHeroJetViewController::StartJetAnimation() {
    if (!JetAnimator) return;
    JetAnimator->SetEnabled(_burns = true);
    JetAnimator->BlendTo("Voded_JetEngineStart", 0.1f);
}

void VodedHeroJetViewController::PlayIdleJetAnimation() {
    if (!JetAnimator) return;
    JetAnimator->SetEnabled(_burns = true);
    JetAnimator->Play("Voded_JetEngineIdle");
}

void VodedHeroJetViewController::StopJetAnimation() {
    // Repeated calls do not restart the clip. The animator stays enabled until OnJetAnimationStop,
    // or the clip could not play out.
    if (std::exchange(_burns, false) && JetAnimator) JetAnimator->BlendTo("Voded_JetEngineStop", 0.1f);
}

void VodedHeroJetViewController::OnJetAnimationStop() {
    _burns = false;
    if (JetAnimator) JetAnimator->SetEnabled(false);
}

} // namespace orvanta
