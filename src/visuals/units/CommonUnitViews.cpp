// Units that add to their clips only a shot, a flash, an explosion or a sound.
#include "battle/units/Unit.h"
#include "core/scene/TransformHelper.h"
#include "render/managers/GameObjectMaterialSwitchMgr.h"
#include "render/pools/ObjectsPool.h"
#include "visuals/animation/EmitPartcleByTransforms.h"
#include "visuals/controllers/ViewTools.h"
#include "visuals/perks/DropPodAnimationSwitch.h"
#include "visuals/units/HornetRocketViewController.h"

namespace orvanta {

using UnitView = UnitViewControllerBase;
using enum STANDART_ANIMATION_STATE_ENUM;

// Adds nothing to the base, like the three views after it; it exists to be described and
// registered as a type of its own.
class MarineViewController : public UnitView {
    BOOST_DESCRIBE_CLASS(MarineViewController, (UnitView), (), (), ())
};

class BlastViewController : public UnitView {
    BOOST_DESCRIBE_CLASS(BlastViewController, (UnitView), (), (), ())
};

class ZergBugViewController : public UnitView {
    BOOST_DESCRIBE_CLASS(ZergBugViewController, (UnitView), (), (), ())
};

class ZergScarabViewController : public UnitView {
    BOOST_DESCRIBE_CLASS(ZergScarabViewController, (UnitView), (), (), ())
};

class C4botViewController : public UnitView {
public:
    VfxInstantiateProperties ExplosionVfx;
    Handle<SceneObject> ObjectPrefab; // its body

    // The body hidden at death is put back here, so the view can be shown again.
    void OnDisable() override { Switch(ObjectPrefab, true); }

    // Asking for the DEATH index is what hides the body and sets off the explosion, so each
    // further call with that state makes another one. The base still supplies the index.
    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override {
        if (state == DEATH) {
            Switch(ObjectPrefab, false);
            MakeVfxNow(ExplosionVfx);
        }
        return UnitView::GetAnimationIndexByState(state);
    }

    BOOST_DESCRIBE_CLASS(C4botViewController, (UnitView), (ExplosionVfx, ObjectPrefab), (), ())
};

class FlyingZergViewController : public UnitView {
public:
    std::vector<Handle<Renderer>> HideRenderer;
    VfxInstantiateProperties ExplosionVfxDesc;

    // Undoes what the animation hid, so the unit is whole when it is switched on again.
    void OnEnable() override { orvanta::EnableRenderers(HideRenderer, true); }
    void MakeExplosion_fromAnimation() { MakeVfx(ExplosionVfxDesc, LifetimeToken()); }
    void HideRenderer_fromAnimation() { orvanta::EnableRenderers(HideRenderer, false); }

    // The two _fromAnimation methods are described beside the fields, so that they can be found by
    // name; no code in this class calls them. If one is renamed, the name has to change here as
    // well.
    BOOST_DESCRIBE_CLASS(FlyingZergViewController, (UnitView),
                         (HideRenderer, ExplosionVfxDesc, MakeExplosion_fromAnimation, HideRenderer_fromAnimation), (),
                         ())
};

class HawkViewController : public UnitView {
public:
    Handle<Transform> ShotPoint;

    void MakeShot_fromAnimation() { FireBullet(*this, "HawkProjectile", ShotPoint, /*withDirection=*/true); }

    BOOST_DESCRIBE_CLASS(HawkViewController, (UnitView), (ShotPoint, MakeShot_fromAnimation), (), ())
};

class DazuViewController : public UnitView {
public:
    Handle<Transform> ShotPoint; // It is shown while the attack repeats.

    // The muzzle shown by the first shot stays on between shots and goes off only here.
    void StopAttackRepeatableEffectsImpl() override { Switch(ShotPoint, false); }

    void MakeShot_fromAnimation() {
        // The muzzle needs a target to light up, but FireBullet is called in any case.
        if (ShotTarget(*this)) Switch(ShotPoint, true);
        FireBullet(*this, "1000200.1", ShotPoint, /*withDirection=*/true);
    }

    BOOST_DESCRIBE_CLASS(DazuViewController, (UnitView), (ShotPoint, MakeShot_fromAnimation), (), ())
};

class HornetViewController : public UnitView {
public:
    Handle<Transform> ShotPointLeft, ShotPointRight;
    VfxInstantiatePropertiesHolderWithTr RocketVfxPropHolderWithTr;
    VfxSettings DestroyVfxPropHolder;

    // The rocket starts only with both launch points and a filled attack context; else nothing is
    // fired.
    void StartAttackRepeatableEffectsImpl() override {
        AttackContextData context;
        if (!ShotPointLeft || !ShotPointRight || !TryGetAttackContextData(context)) return;
        // The callback holds copies of the two handles and not the view, so it does not depend on
        // the view being there when it runs. A rocket of another kind fails the cast and is left
        // as it is.
        RocketProjectileFactory::Create(RocketVfxPropHolderWithTr, context,
                                        [left = ShotPointLeft, right = ShotPointRight](IRocketVC& rocket) {
                                            if (auto* salvo = dynamic_cast<HornetRocketViewController*>(&rocket))
                                                salvo->SetShotTransformsWeak(left, right);
                                        });
    }

    void OnDestroyImpl() override {
        // Made before the base handles the destruction, with an empty token in place of
        // LifetimeToken, so it is not tied to this view's lifetime.
        MakeVfx(DestroyVfxPropHolder, ModelRootOf(*this), &GetSceneObject(), {});
        UnitView::OnDestroyImpl();
    }

    BOOST_DESCRIBE_CLASS(HornetViewController, (UnitView),
                         (ShotPointLeft, ShotPointRight, RocketVfxPropHolderWithTr, DestroyVfxPropHolder), (), ())
};

class WaspViewController : public UnitView {
public:
    Handle<Transform> ShotTransfrorm_right, ShotTransfrorm_left;
    VfxInstantiateProperties ShotVfx;

    void MakeShotRight_fromAnimation() { Shoot(ShotTransfrorm_right); }
    void MakeShotLeft_fromAnimation() { Shoot(ShotTransfrorm_left); }

private:
    void Shoot(const Handle<Transform>& muzzle) {
        // One description serves both muzzles, so its parent is written anew before each shot; a
        // parent set in the data is never used.
        ShotVfx.ParentTransform = muzzle;
        MakeVfxNow(ShotVfx);
        PlaySoundMasterAudio("WASP_shot");
    }

    BOOST_DESCRIBE_CLASS(WaspViewController, (UnitView),
                         (ShotTransfrorm_right, ShotTransfrorm_left, ShotVfx, MakeShotRight_fromAnimation,
                          MakeShotLeft_fromAnimation),
                         (), ())
};

class ZergEaterViewController : public UnitView {
public:
    VfxSettings UpAttackVfxDesc; // It serves the strikes downwards too.
    Handle<Transform> DownAttackVfxTr_L, DownAttackVfxTr_R, UpAttackVfxTr_L, UpAttackVfxTr_R;

    void OnDownAttackVfx_L_fromAnimation() { MakeAttackVfx(DownAttackVfxTr_L); }
    void OnDownAttackVfx_R_fromAnimation() { MakeAttackVfx(DownAttackVfxTr_R); }
    void OnUpAttackVfx_L_fromAnimation() { MakeAttackVfx(UpAttackVfxTr_L); }
    void OnUpAttackVfx_R_fromAnimation() { MakeAttackVfx(UpAttackVfxTr_R); }

private:
    void MakeAttackVfx(const Handle<Transform>& claw) { MakeVfx(UpAttackVfxDesc, claw, nullptr, LifetimeToken()); }

    BOOST_DESCRIBE_CLASS(ZergEaterViewController, (UnitView),
                         (UpAttackVfxDesc, DownAttackVfxTr_L, DownAttackVfxTr_R, UpAttackVfxTr_L, UpAttackVfxTr_R,
                          OnDownAttackVfx_L_fromAnimation, OnDownAttackVfx_R_fromAnimation,
                          OnUpAttackVfx_L_fromAnimation, OnUpAttackVfx_R_fromAnimation),
                         (), ())
};

class MaverickNewViewController : public UnitView { // Its jets carry it over walls.
public:
    static constexpr int32_t FlyMoveAnimationIndex = 4, AttackFlyingTargetAnimationIndex = 6,
                             JetOnTheBackDeathAnimationIndex = 9, UpsideDownDeathAnimationIndex = 10;

    VfxInstantiateProperties ExplosionVfxDesc;
    std::vector<Handle<Transform>> JetFlameTransform;
    Handle<SceneObject> TrailGameObj;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        UnitView::AfterInstantiateImpl(parentLogicObject);
        Switch(TrailGameObj, false);
    }

    void OnFrame() override {
        static const int32_t JET_POWER_PROP_ID = Animator::Id("JetPower");
        // The flames follow the animator's JetPower on all three axes: 0.5 gives half the size, 0
        // makes them vanish.
        for (const Handle<Transform>& flame : JetFlameTransform)
            if (flame) flame->SetLocalScale(Uniform(AnimatorFloat(*this, JET_POWER_PROP_ID)));
    }

    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override {
        const Unit* unit = AsUnit(ParentLogicObj());
        const bool aboveWall = unit && unit->IsAboveWall();
        if (state == DEATH || state == DEATH_EPIC) {
            // A draw of 0 gives index 10, 1 gives 9, and 2 falls through to the base's own death
            // clip. Above a wall the bound is 2 in place of 3, which keeps that third case for the
            // ground. Each call draws anew, so a caller that needs the same death twice has to
            // keep the index.
            const int32_t drawn = Random::Range(0, aboveWall ? 2 : 3);
            if (drawn < 2) return drawn == 0 ? UpsideDownDeathAnimationIndex : JetOnTheBackDeathAnimationIndex;
        }
        if (aboveWall && state == MOVE) return FlyMoveAnimationIndex;
        // Despite the constant's name, the test is that this unit is above a wall, not that its
        // target flies.
        if (aboveWall && state == ATTACK) return AttackFlyingTargetAnimationIndex;
        return UnitView::GetAnimationIndexByState(state);
    }

    void MakeExplosionUpsideDownDeath_fromAnimation() { Explode("maverick_air_destroy.1"); }
    void MakeExplosionJetOnTheBackDeath_fromAnimation() { Explode("maverick_ground_destroy.1"); }

private:
    void Explode(std::string name) {
        // The two deaths share one description, so its name is replaced on each call before the
        // effect is made.
        ExplosionVfxDesc.Name = std::move(name);
        MakeVfx(ExplosionVfxDesc, {});
    }

    BOOST_DESCRIBE_CLASS(MaverickNewViewController, (UnitView),
                         (ExplosionVfxDesc, JetFlameTransform, TrailGameObj, MakeExplosionUpsideDownDeath_fromAnimation,
                          MakeExplosionJetOnTheBackDeath_fromAnimation),
                         (), ())
};

class ArcViewController : public UnitView { // It falls into a black hole.
public:
    static constexpr const char *BlackHole = "ArcBlackHoleFX", *Explosion = "ArcBlackHoleExplosion";

    Handle<Transform> DeathBlackHoleTransform;
    Handle<ParticleSystem> CoreReadyBlinkPS;
    Handle<EmitPartcleByTransforms> OnDeathEmiter;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        UnitView::AfterInstantiateImpl(parentLogicObject);
        // The emitter stays switched off until OnDestroyImpl wakes it.
        if (OnDeathEmiter) OnDeathEmiter->GetSceneObject().SetActive(false);
    }

    void OnReleaseImpl() override {
        UnitView::OnReleaseImpl();
        // The handle is emptied as it is read, so a second release does not return the same hole
        // twice, and the next death asks the pool for one again. The code, the "1" and the type
        // have to name the same pool entry as the request in OnDestroyImpl.
        if (SceneObject* hole = std::exchange(m_deathBlackHoleFXObj, {}).Get())
            ObjectsPool::instance().disable_obj(hole, BlackHole, "1", ObjectPrefabType::Effect);
    }

    void OnDestroyImpl() override {
        UnitView::OnDestroyImpl();
        // A hole still held is used again, so that no pooled object is lost by overwriting its
        // handle.
        if (!m_deathBlackHoleFXObj)
            m_deathBlackHoleFXObj =
                ObjectsPool::instance().request_obj_instance(BlackHole, "1", {}, {}, ObjectPrefabType::Effect);
        if (m_deathBlackHoleFXObj)
            TransformHelper::LinkAndResetTransform(DeathBlackHoleTransform.Get(),
                                                   &m_deathBlackHoleFXObj->GetTransform());
        if (!OnDeathEmiter) return;
        OnDeathEmiter->GetSceneObject().SetActive(true);
        OnDeathEmiter->Emit();
    }

    void PlayCoreReadyBlink_fromAnimation() {
        if (CoreReadyBlinkPS) CoreReadyBlinkPS->Emit(1);
    }

    void MakeDeathBlackHoleExplosionFX_fromAnimation() {
        // Shown at the hole's position but not linked under a transform as the hole is, with 5
        // seconds given as its time. Without the transform there is no place for it, so it is left
        // out.
        if (DeathBlackHoleTransform)
            PooledEffect{.Code = Explosion,
                         .Position = DeathBlackHoleTransform->Position(),
                         .TargetId = 1,
                         .Sound = Explosion,
                         .Seconds = 5}
                .Show();
    }

private:
    Handle<SceneObject> m_deathBlackHoleFXObj;

    BOOST_DESCRIBE_CLASS(ArcViewController, (UnitView),
                         (DeathBlackHoleTransform, CoreReadyBlinkPS, OnDeathEmiter, PlayCoreReadyBlink_fromAnimation,
                          MakeDeathBlackHoleExplosionFX_fromAnimation),
                         (), ())
};

class CyborgViewController : public UnitView {
public:
    Handle<Transform> ShotTransform;
    VfxSettings ShotVfxPropHolder, DamageVfxPropHolder, DamageVfxAirPropHolder;

    void OnInstantiateDamageEffectImpl() override {
        if (!Target()) return;
        const VfxSettings& hit = Target()->IsFlying() ? DamageVfxAirPropHolder : DamageVfxPropHolder;
        if (!hit) return;
        // The effect may be ready only after the target is gone, so the callback holds a handle
        // and checks it again.
        MakeVfx(hit->Desc, LifetimeToken(), [target = Handle<BattleMapObject>(Target())](Handle<SceneObject> effect) {
            if (!target) return;
            // The effect is moved first, so that the sound, which is played at its transform,
            // comes from the point of the hit.
            effect->GetTransform().SetPositionAndRotation(target->DamagePosition(), {});
            MasterAudioHelper::Play3DSound("Cyborg_damage", effect->GetTransform());
        });
    }

    void MakeShot_fromAnimation() {
        // Without a target there is no flash, though FireBullet is still called.
        if (ShotTarget(*this)) MakeVfx(ShotVfxPropHolder, ShotTransform, nullptr, LifetimeToken());
        FireBullet(*this, "CyborgBullet", ShotTransform, /*withDirection=*/true);
    }

    BOOST_DESCRIBE_CLASS(CyborgViewController, (UnitView),
                         (ShotTransform, ShotVfxPropHolder, DamageVfxPropHolder, DamageVfxAirPropHolder,
                          MakeShot_fromAnimation),
                         (), ())
};

// ATTACK sets a flag, and StartPendingAttack uses it up once the view is enabled. An attack that
// is chosen before OnEnable is thus kept and started by it, not lost.
class MorosViewController : public UnitView { // The effect of its attack has an animator of its own.
public:
    Handle<Animator> AttackFXAnimator;
    Handle<SceneObject> DestroyFX;

    void OnEnable() override {
        m_animationIsValid = true;
        StartPendingAttack();
    }

    void OnReleaseImpl() override {
        UnitView::OnReleaseImpl();
        m_animationIsValid = false;
        Switch(DestroyFX, false);
    }

    void OnDestroyImpl() override {
        // Stays on until OnReleaseImpl switches it off.
        Switch(DestroyFX, true);
        GameObjectMaterialSwitchMgr::instance().RemoveAllEffectsMaterialFromGameObject(GetSceneObject());
    }

    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override {
        const int32_t index = UnitView::GetAnimationIndexByState(state);
        if (state == ATTACK) {
            m_needStartNewAnimation = true;
            // Index 3 becomes 0 and 4 becomes 1 for the effect's own animator. Another index
            // leaves the last value as it was, at first -1.
            if (index == 3 || index == 4) m_animationIndex = index - 3;
        }
        StartPendingAttack();
        return index;
    }

private:
    void StartPendingAttack() {
        // The order of the tests matters: the flag is read and cleared only if the view is
        // enabled, so a waiting attack survives until then. The animator is tested last, so the
        // flag is cleared even when there is none.
        if (!m_animationIsValid || !std::exchange(m_needStartNewAnimation, false) || !AttackFXAnimator) return;
        AttackFXAnimator->SetTrigger("PlayAnimation");
        AttackFXAnimator->SetInt("StartAnimationIndex", m_animationIndex);
    }

    bool m_needStartNewAnimation = false, m_animationIsValid = false;
    int32_t m_animationIndex = -1;

    BOOST_DESCRIBE_CLASS(MorosViewController, (UnitView), (AttackFXAnimator, DestroyFX), (), ())
};

class MorosSphereViewController : public UnitView { // Its beam spans the way to its target.
public:
    Handle<Transform> BulletDirectionTransform;
    float ReferenceDistanceToTarget = 1, OffcetTime = 0;
    VfxInstantiatePropertiesHolderWithTr DeathExplosionVfx;
    Handle<ParticleSystem> P1, P2;

    void OnTargetChangeImpl(AttackerBattleMapObject* attacker) override {
        const SceneObject* target = attacker && attacker->Target() ? attacker->Target()->GameObject() : nullptr;
        // Without a target the beam keeps its last direction and length. The reference distance is
        // a divisor below, so zero and less are turned away.
        if (!target || !BulletDirectionTransform || ReferenceDistanceToTarget <= 0) return;
        const Vector3 end = target->GetTransform().Position();
        BulletDirectionTransform->LookAt(end);
        // The beam is stretched along its z, which LookAt has just aimed. With a reference of 5, a
        // target 10 away gives a scale of 2.
        BulletDirectionTransform->SetLocalScale(
            {1, 1, Length(end - BulletDirectionTransform->Position()) / ReferenceDistanceToTarget});
    }

    void OnDestroyImpl() override {
        DeathExplosionVfx.CreateVfxAsyncAndForget(LifetimeToken());
        UnitView::OnDestroyImpl();
    }

    void OnGUISetupImpl(MapObject* logicMapObject) override { // A still picture shall show grown particles.
        UnitView::OnGUISetupImpl(logicMapObject);
        // Children are not advanced with their parent, so only the two listed systems jump ahead
        // by OffcetTime.
        for (const Handle<ParticleSystem>& system : {P1, P2})
            if (system) system->Simulate(OffcetTime, /*withChildren=*/false);
    }

    BOOST_DESCRIBE_CLASS(MorosSphereViewController, (UnitView),
                         (BulletDirectionTransform, ReferenceDistanceToTarget, OffcetTime, DeathExplosionVfx, P1, P2),
                         (), ())
};

class PirateDropPodAnimationSwitch : public DropPodAnimationSwitch {
public:
    VfxInstantiateProperties DropVfx;

    void MakeDropVfx_fromAnimation() { MakeVfx(DropVfx, {}); }

    BOOST_DESCRIBE_CLASS(PirateDropPodAnimationSwitch, (DropPodAnimationSwitch), (DropVfx, MakeDropVfx_fromAnimation),
                         (), ())
};

// A view added to this file has to be named in this list too, besides having its own description.
static const AllRegistered<MarineViewController, BlastViewController, ZergBugViewController, ZergScarabViewController,
                           C4botViewController, FlyingZergViewController, HawkViewController, DazuViewController,
                           HornetViewController, WaspViewController, ZergEaterViewController, MaverickNewViewController,
                           ArcViewController, CyborgViewController, MorosViewController, MorosSphereViewController,
                           PirateDropPodAnimationSwitch>
    registered;

} // namespace orvanta
