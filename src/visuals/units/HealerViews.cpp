/*
 * Shows two units: a healer with a ray and a shield, and a second one that fires two guns in turn
 * and breaks into pieces when it dies. The healer passes its attack events on to a ray worker,
 * while the other keeps one flag that ties clip, muzzle and hit effect to the same gun. Both hold
 * their lasting effects in holders and clear them on release, so the next use does not begin with
 * old ones.
 */
#include "battle/combat/AttackerBattleMapObject.h"
#include "battle/combat/BattleMapObject.h"
#include "battle/defences/WallMapObject.h"
#include "battle/objects/MapObject.h"
#include "battle/units/kinds/Medic.h"
#include "engine/draw/Renderer.h"
#include "engine/world/Rigidbody.h"
#include "views/battle/IDeployEffectUserHelper.h"
#include "visuals/controllers/EffectsControllerWithAnimator.h"
#include "visuals/controllers/UnitViewControllerBase.h"
#include "visuals/controllers/ViewSteps.h"
#include "visuals/destruction/TolvanePhisxExplosionParts.h"
#include "visuals/effects/RayVc.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"

namespace orvanta {

class HealerViewController : public UnitViewControllerBase { // A ray joins it to whom it heals, and its shield swells.
public:
    // The first three are played on the shield effect; the last is a clip of the unit itself.
    static constexpr int32_t SHIELD_ANIMATION_INDEX_IDLE = 0, SHIELD_ANIMATION_INDEX_HEAL = 1,
                             SHIELD_ANIMATION_INDEX_HIDDEN = 2, HEALER_ANIMATION_INDEX_ON_FREEZE_STATE = 5;

    VfxInstantiatePropertiesHolderWithTr ShieldVfx, RayVfx, ExplosionVfx;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        UnitViewControllerBase::AfterInstantiateImpl(parentLogicObject);
        if (ShieldVfx.Holder) HoldVfx(VfxOn(ShieldVfx.Holder->Desc, ShieldVfx.Tr, *this), LifetimeToken(), _shield);
        // The worker exists only in battle and when the ray has both a description and a place to
        // start, which is why each hook below tests for it.
        if (IsInBattle(*this) && RayVfx.Holder && RayVfx.Tr)
            _rayVcWorker.emplace(VfxOn(RayVfx.Holder->Desc, RayVfx.Tr, *this),
                                 As<AttackerBattleMapObject>(parentLogicObject), LifetimeToken());
    }
    void OnReleaseImpl() override {
        ClearVfx(_shield);
        _rayVcWorker.reset();
        UnitViewControllerBase::OnReleaseImpl();
    }
    void OnTargetChangeImpl(AttackerBattleMapObject* attacker) override {
        if (_rayVcWorker) _rayVcWorker->OnChangeTarget(Target());
    }
    void StartAttackRepeatableEffectsImpl() override {
        if (_rayVcWorker) _rayVcWorker->OnStartRepeatAttack();
    }
    void OnInstantiateDamageEffectImpl() override {
        if (_rayVcWorker) _rayVcWorker->OnCulmination();
    }
    void StartAttackContinuousffectsImpl() override { PlayStateOf(_shield, SHIELD_ANIMATION_INDEX_HEAL); }
    void StopAttackContinuousffectsImpl() override { StopHealing(SHIELD_ANIMATION_INDEX_IDLE); }
    void OnDestroyImpl() override {
        ExplosionVfx.CreateVfxAsyncAndForget(LifetimeToken());
        // Death only puts the shield into its hidden clip; the effect stays held until release.
        StopHealing(SHIELD_ANIMATION_INDEX_HIDDEN);
        UnitViewControllerBase::OnDestroyImpl();
    }
    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override {
        const auto* medic = As<Medic>(ParentObject());
        // Freezing overrides the requested state: as long as the test holds, the answer is 5 for
        // an attack as well as for a move.
        return medic && medic->IsInFreezeStateButNotDestroyed()
                   ? HEALER_ANIMATION_INDEX_ON_FREEZE_STATE
                   : UnitViewControllerBase::GetAnimationIndexByState(state);
    }

private:
    // The end of healing and death both stop the ray here and differ only in the clip left on the
    // shield.
    void StopHealing(int32_t shieldState) {
        PlayStateOf(_shield, shieldState);
        if (_rayVcWorker) _rayVcWorker->StopWorkAndHide();
    }

    Ref<VfxHolder> _shield;
    std::optional<RayVcWorkerWithBattleMapObjectTarget> _rayVcWorker;

    BOOST_DESCRIBE_CLASS(HealerViewController, (UnitViewControllerBase), (ShieldVfx, RayVfx, ExplosionVfx), (), ())
};

// It fires its two guns in turn, with clips for each kind of target, and dies in two stages.
class HealerChildViewController : public UnitViewControllerBase {
public:
    static constexpr std::string_view ATTACK_SOUND_NAME = "HealerChild_Attack";
    // This is measured in all three axes to the target's damage point, and a target at exactly
    // 2.75 counts as far.
    static constexpr float NEAR_REF_DISTANCE = 2.75f;
    // The clip of the left gun follows each of these.
    static constexpr int32_t ATTACK_AIR_RIGHT_ANIMATION_INDEX = 2, ATTACK_DOWN_RIGHT_ANIMATION_INDEX = 4,
                             ATTACK_DOWN_NEAR_RIGHT_ANIMATION_INDEX = 6, ATTACK_WALL_RIGHT_ANIMATION_INDEX = 8;

    Handle<Transform> ShotLeftTr, ShotRightTr, DestroyBodyScaleTr, DestroyBodyPartsTr, DestroyDownPartTr;
    VfxSettings ShotVfxPropHolder, HitVfxPropHolder, IdleVfxPropHolder, DestroyPartsVfxPropHolder,
        DestroyDownPartVfxPropHolder;
    VfxSettings SecondStageDeathExplosion, SecondStageDropeSmoke, SecondStageDeathSmoke;
    Handle<TolvanePhisxHandTuneForceDesc> ExplosionCustomForces;
    Handle<Renderer> HealerBodyRenderer, HealerAndroidRenderer;

    IDeployEffectUserHelper::DeployVfxDesc DeployVfxDescImpl() const override { return {}; }
    // The object is ignored, so OnReleaseImpl can pass null.
    void EnableRenderers(MapObject* obj, bool enable) override {
        // The namespace is needed: without it the name would find this member and not the free
        // function.
        orvanta::EnableRenderers(std::array{HealerBodyRenderer, HealerAndroidRenderer}, enable);
    }
    void OnGUISetupImpl(MapObject* logicMapObject) override {
        UnitViewControllerBase::OnGUISetupImpl(logicMapObject);
        if (DestroyBodyScaleTr && IdleVfxPropHolder)
            HoldVfx(VfxOn(IdleVfxPropHolder->Desc, DestroyBodyScaleTr, *this), LifetimeToken(), _idleVfxHolder);
    }
    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override {
        // A true flag means the right gun is next and adds nothing; false adds 1 for the left. A
        // flying target with the flag false gives 2 + 1 = 3.
        const int32_t side = _shotTriger ? 0 : 1;
        if (state == STANDART_ANIMATION_STATE_ENUM::ATTACK_FLYING) return ATTACK_AIR_RIGHT_ANIMATION_INDEX + side;
        // The remaining clips depend on what the target is and where it stands, so without one the
        // base class decides.
        if (!IsAttack(state) || !Target()) return UnitViewControllerBase::GetAnimationIndexByState(state);
        // Walls are tested before distance, so a wall close by still gets clip 8 or 9 and not the
        // near clip.
        if (As<WallMapObject>(Target())) return ATTACK_WALL_RIGHT_ANIMATION_INDEX + side;
        // The distance starts at the animated model where there is one, since that can stand apart
        // from the root.
        const Transform& body = AnimatorVC ? AnimatorVC->GetTransform() : GetTransform();
        const bool isNear = Length(Target()->DamagePointWorldPos() - body.Position()) < NEAR_REF_DISTANCE;
        return (isNear ? ATTACK_DOWN_NEAR_RIGHT_ANIMATION_INDEX : ATTACK_DOWN_RIGHT_ANIMATION_INDEX) + side;
    }
    void MakeShot_fromAnimation() {
        if (!IsLive()) return;
        PlaySoundMasterAudio(ATTACK_SOUND_NAME, /*asGUI=*/false);
        // The old value picks the muzzle and the flag flips in the same step. Choosing a clip only
        // reads the flag, so a clip that is asked for twice does not change the gun.
        MakeVfx(ShotVfxPropHolder, std::exchange(_shotTriger, !_shotTriger) ? ShotRightTr : ShotLeftTr, nullptr,
                LifetimeToken());
    }
    void OnInstantiateDamageEffectImpl() override {
        if (!Target()) return;
        // The shot has flipped the flag by now, so the choice is the reverse of the one at the
        // muzzle: true means the left gun has just fired.
        const Handle<Transform> gun = _shotTriger ? ShotLeftTr : ShotRightTr;
        const Vector3 hit = Target()->DamagePointWorldPos();
        // The effect is turned from the hit back toward the gun, and keeps the default rotation
        // when there is no gun.
        MakeVfxAt(HitVfxPropHolder, hit, gun ? LookRotation(gun->Position() - hit) : Quaternion(), LifetimeToken());
    }
    void OnDestroyImpl() override {
        if (!IsLive()) return;
        // DestroyTask uses each of these without a test, so if one is absent the breakup is left
        // out and only the base class destroys the unit.
        if (DestroyBodyScaleTr && DestroyDownPartTr && DestroyBodyPartsTr && DestroyPartsVfxPropHolder &&
            DestroyDownPartVfxPropHolder)
            DestroyTask(_destroy.Restart({LifetimeToken()})).Forget();
        UnitViewControllerBase::OnDestroyImpl();
    }
    void OnReleaseImpl() override {
        // The pieces are found through their holder, so they must be released before the loop
        // below clears it.
        if (auto* pieces = PartOf<TolvanePhisxExplosionParts>(_destroyVfxHolder)) pieces->OnRelease();
        for (Ref<VfxHolder>* effect : {&_idleVfxHolder, &_destroyVfxHolder, &_destroyDownVfxHolder}) ClearVfx(*effect);
        // Undoes the shrinking done by DestroyTask, which would otherwise leave the body invisible
        // in its next use.
        SetScale(DestroyBodyScaleTr, Uniform(1));
        // A battle can end before it was shown.
        EnableRenderers(nullptr, true);
        UnitViewControllerBase::OnReleaseImpl();
    }

private:
    // Death runs in steps: the explosion and the pieces at 0 seconds, a first smoke at 0.9 and a
    // second at 0.9 + 0.3 = 1.2. OnReleaseImpl clears the two held effects even when the steps
    // have not all run.
    Task<> DestroyTask(CancellationToken token) {
        // At 0.001 the body is too small to see, yet its transform can still be inverted, which a
        // scale of zero would prevent.
        SetScale(DestroyBodyScaleTr, Uniform(0.001f));
        MakeVfx(SecondStageDeathExplosion, DestroyBodyScaleTr, nullptr, token);
        HoldVfx(VfxOn(DestroyDownPartVfxPropHolder->Desc, DestroyDownPartTr, *this), token, _destroyDownVfxHolder);
        // The body breaks in the callback, because the pieces do not exist until the effect has
        // been made.
        HoldVfx(VfxOn(DestroyPartsVfxPropHolder->Desc, DestroyBodyPartsTr, *this), token, _destroyVfxHolder,
                Owned(this, [this](Handle<SceneObject>) { BreakBody(); }));
        co_await WaitSeconds(0.9f, token);
        MakeVfxAt(SecondStageDropeSmoke, GetTransform().Position(), {}, token);
        co_await WaitSeconds(0.3f, token);
        MakeVfx(SecondStageDeathSmoke, DestroyBodyScaleTr, nullptr, token);
    }
    void BreakBody() const { // The first piece stays joined to one of the next three.
        auto* pieces = PartOf<TolvanePhisxExplosionParts>(_destroyVfxHolder);
        // The pick below takes index 1, 2 or 3, so at least four pieces are needed.
        if (!pieces || pieces->BreakPartArray.size() < 4 || !pieces->BreakPartArray[0].transform) return;
        // The joint is connected before the simulation starts, so the two pieces are already tied
        // when they begin to move.
        auto* joint = pieces->BreakPartArray[0].transform->GetComponent<FixedJoint>();
        if (Rigidbody* other = pieces->BreakPartArray[Random::Range(1, 4)].RBody(); joint && other)
            joint->SetConnectedBody(other);
        pieces->OnInstantiate();
        pieces->StartSimulate(TolvanePhisxExplosionParts::ApplayHandTuneForcesEnum::YES);
        if (ExplosionCustomForces) pieces->AddCustomHandTuneForces(ExplosionCustomForces.Get(), &GetTransform());
    }

    bool _shotTriger = false; // The right gun fires next.
    Ref<VfxHolder> _idleVfxHolder, _destroyVfxHolder, _destroyDownVfxHolder;
    RunSlot _destroy;

    BOOST_DESCRIBE_CLASS(HealerChildViewController, (UnitViewControllerBase),
                         (ShotLeftTr, ShotRightTr, DestroyBodyScaleTr, DestroyBodyPartsTr, DestroyDownPartTr,
                          ShotVfxPropHolder, HitVfxPropHolder, IdleVfxPropHolder, DestroyPartsVfxPropHolder,
                          DestroyDownPartVfxPropHolder, SecondStageDeathExplosion, SecondStageDropeSmoke,
                          SecondStageDeathSmoke, ExplosionCustomForces, HealerBodyRenderer, HealerAndroidRenderer,
                          MakeShot_fromAnimation),
                         (), ())
};

static const AllRegistered<HealerViewController, HealerChildViewController> registered;

} // namespace orvanta
