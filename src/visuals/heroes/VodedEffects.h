#pragma once

#include "engine/scene/Component.h"
#include "visuals/audio/LoopSoundHelper.h"

namespace orvanta {

class Animator;
class ParticleSystem;

class VodedGunEffectViewController : public Component { // Voded's two guns: their bullets end at the target.
public:
    ~VodedGunEffectViewController() override;
    void OnEnable() override;
    void OnDisable() override { m_fireSound.reset(); }
    void OnFrame() override;

    Handle<Transform> GunEffectRootTransform_L, GunEffectRootTransform_R;
    Handle<ParticleSystem> GunEffectRootPS_L, GunEffectRootPS_R;

    void SetupTargetMode(bool isUnit, Transform* damagePoint); // The guns follow a unit, and point ahead otherwise.

private:
    void SetupBulletParticleLenght(const Vector3& target);

    Handle<Transform> m_damagePointTransform;
    bool m_isUnit = false;
    std::optional<LoopSoundHelper> m_fireSound;

    BOOST_DESCRIBE_CLASS(VodedGunEffectViewController, (Component),
                         (GunEffectRootTransform_L, GunEffectRootTransform_R, GunEffectRootPS_L, GunEffectRootPS_R), (),
                         ())
};

class VodedHeroJetViewController : public Component { // Its animator runs only while the jets burn.
public:
    ~VodedHeroJetViewController() override;

    Handle<Animator> JetAnimator;

    void StartJetAnimation();
    void PlayIdleJetAnimation();
    void StopJetAnimation();
    void OnJetAnimationStop(); // an event at the end of the stopping clip

private:
    bool _burns = false;

    BOOST_DESCRIBE_CLASS(VodedHeroJetViewController, (Component), (JetAnimator, OnJetAnimationStop), (), ())
};

} // namespace orvanta
