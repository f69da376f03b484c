/*
 * Shows a hero whose two guns warm up while he attacks and cool down afterwards. The start and
 * stop of an attack just set a flag, and OnFrame moves the heat between 0 and 1 accordingly and
 * passes changes to the gun renderer. Shots come from the clip instead: one pooled effect flashes
 * at both muzzles, and a bullet leaves each gun.
 */
#include "battle/combat/BattleMapObject.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/particles/Particles.h"
#include "visuals/audio/ZoAudioPlayFromAnimation.h"
#include "visuals/controllers/HeroViewControllerBase.h"
#include "visuals/controllers/Switch.h"
#include "visuals/controllers/Tint.h"
#include "visuals/controllers/ViewSteps.h"

namespace orvanta {

class AtlasHeroViewController : public HeroViewControllerBase { // His guns glow hotter as long as he keeps firing.
public:
    Color GunBurnNormalRimColor;
    Handle<Renderer> GunBurnRenderer;
    float GunWarmAttackSpeed = 1, GunWarmReleaseSpeed = 0.2f, ShotMuzzleFXTimelenght = 0;
    std::string GunPrewarmSoundName, ShotMuzzleFXName;
    Handle<Transform> ShotTransfrorm_1, ShotTransfrorm_2;
    Handle<SceneObject> JetFlame;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        HeroViewControllerBase::AfterInstantiateImpl(parentLogicObject);
        m_isGunBurnWarming = false;
        // Called directly because OnFrame passes on changes alone. It switches off a glow left
        // from earlier use.
        ForceSetGunBurnWarmingValue(0);
    }
    void OnFrame() override {
        // By default the guns heat fully in one second and need five to cool. From 0.5, a frame of
        // 0.1 seconds leads to 0.6 while firing and to 0.48 otherwise.
        const float heat =
            Maths::Clamp01(_heat + Time::Delta() * (m_isGunBurnWarming ? GunWarmAttackSpeed : -GunWarmReleaseSpeed));
        if (heat != _heat) ForceSetGunBurnWarmingValue(heat);
    }
    void StartAttackContinuousffectsImpl() override {
        m_isGunBurnWarming = true;
        if (auto* voice = AnimatorVC ? AnimatorVC->GetComponent<ZoAudioPlayFromAnimation>() : nullptr)
            voice->PlaySound(GunPrewarmSoundName);
    }
    void StopAttackContinuousffectsImpl() override { m_isGunBurnWarming = false; }
    void SetAbilityState(bool abilityEnable, SetAbilityStateSource source) override {
        HeroViewControllerBase::SetAbilityState(abilityEnable, source);
        Switch(JetFlame, abilityEnable);
    }
    void MakeShot_FromAnimation() {
        // Both muzzles are required: with one missing, neither gun fires.
        if (!ShotTarget(*this) || !ShotTransfrorm_1 || !ShotTransfrorm_2) return;
        // The positions are copied now, so the flash stays where the shot was made even if the
        // guns have moved when the effect appears.
        const auto flash =
            [guns = std::array{ShotTransfrorm_1->Position(), ShotTransfrorm_2->Position()}](Handle<SceneObject> made) {
                for (const Vector3& muzzle : guns)
                    EmitAt(made ? made->GetComponent<ParticleSystem>() : nullptr, muzzle);
            };
        PooledEffect{.Code = ShotMuzzleFXName,
                     .Position = GetTransform().Position(),
                     .TargetId = InstanceId(),
                     .Seconds = ShotMuzzleFXTimelenght,
                     .OnShown = flash}
            .Show();
        for (const auto& muzzle : {ShotTransfrorm_1, ShotTransfrorm_2})
            FireBullet(*this, "1006000.1", muzzle, /*withDirection=*/true);
    }

private:
    void ForceSetGunBurnWarmingValue(float heat) {
        // Returning before _heat is stored means the heat does not build up without a renderer.
        if (!GunBurnRenderer) return;
        _heat = heat;
        // At zero the renderer is off and its tint is removed, not just set to a cold colour.
        GunBurnRenderer->SetEnabled(heat > 0);
        if (heat > 0)
            SetTint(GunBurnRenderer, Lerp(Color(), GunBurnNormalRimColor, heat));
        else
            ClearOnRenderer(GunBurnRenderer);
    }

    bool m_isGunBurnWarming = false;
    float _heat = 0;

    BOOST_DESCRIBE_CLASS(AtlasHeroViewController, (HeroViewControllerBase),
                         (GunBurnNormalRimColor, GunBurnRenderer, GunWarmAttackSpeed, GunWarmReleaseSpeed,
                          ShotMuzzleFXTimelenght, GunPrewarmSoundName, ShotMuzzleFXName, ShotTransfrorm_1,
                          ShotTransfrorm_2, JetFlame, MakeShot_FromAnimation),
                         (), ())
};

static const AllRegistered<AtlasHeroViewController> registered;

} // namespace orvanta
