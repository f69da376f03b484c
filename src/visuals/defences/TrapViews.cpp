#include "visuals/controllers/BombEffectsControllerBase.h"
#include "visuals/controllers/EffectPropHolders.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/controllers/EffectsControllerWithAnimator.h"
#include "visuals/controllers/ViewSteps.h"
#include "visuals/destruction/TolvanePhisxExplosionParts.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"
#include "visuals/projectiles/RocketChargeBaseViewController.h"
#include "visuals/projectiles/RocketProjectileFactory.h"

namespace orvanta {

// A trap answers its activation, after a delay, with an explosion or with rockets. Mines and wall traps do it alike.

static void ExplodeLater(const EffectsControllerBase& view, RunSlot& attack, float delay, const VfxSettings& explosion,
                         const Component* place) {
    const CancellationToken token = attack.Restart({view.LifetimeToken()});
    if (place)
        After(delay, token, [&view, explosion, place, token] {
            MakeVfx(explosion, &place->GetTransform(), &view.GetSceneObject(), token);
        });
}

class MineRocketAttackComponent { // It waits for its launch as long as the trap and its target are there.
public:
    void Create(const EffectsControllerBase& view, float delay, const VfxInstantiatePropertiesHolderWithTr& salvo,
                const VfxInstantiatePropertiesHolderWithTr& flash = {}) {
        EffectsControllerBase::AttackContextData attack;
        if (!view.TryGetAttackContextData(attack)) return;
        flash.CreateVfxAsyncAndForget(view.LifetimeToken());
        CleanUp();
        if (!salvo.Holder) return zoLog::Warn(&view, "RocketMineVfxPropHolderTr is null. Cannot create component.");
        After(delay, _waitToLaunch.Restart({attack.SelfMapObjectLifetimeToken, attack.TargetMapObjectLifetimeToken}),
              [salvo, attack] { RocketProjectileFactory::Create(salvo, attack); });
    }
    void CleanUp() { _waitToLaunch.Cancel(); }

private:
    RunSlot _waitToLaunch;
};

class RocketChargeMineViewController : public RocketChargeBaseViewController { // Its rockets start from a grid.
public:
    int32_t _gridNumberCell = 3, _gridOffset = 1;
    float _cellSize = 0.125f;

private:
    Vector3 GetOffsetSpawnPos(int32_t index) override {
        if (!RocketChargePropertiesHolder || _gridNumberCell < 1) return {};
        return {_cellSize * float(index % _gridNumberCell - _gridOffset),
                RocketChargePropertiesHolder->OffsetRocketForwardWhenStart,
                _cellSize * float(index / _gridNumberCell - _gridOffset)};
    }

    BOOST_DESCRIBE_CLASS(RocketChargeMineViewController, (RocketChargeBaseViewController),
                         (_gridNumberCell, _gridOffset, _cellSize), (), ())
};

class MineBombEffectsViewController : public BombEffectsControllerBase {
public:
    VfxSettings ExplosionVfxPropHolder;
    float DelayBeforeAttack = 2;

    void OnEnterActivationStateImpl() override {
        BombEffectsControllerBase::OnEnterActivationStateImpl();
        ExplodeLater(*this, _attack, DelayBeforeAttack, ExplosionVfxPropHolder, BombAnimator.Get());
    }

private:
    RunSlot _attack;

    BOOST_DESCRIBE_CLASS(MineBombEffectsViewController, (BombEffectsControllerBase),
                         (ExplosionVfxPropHolder, DelayBeforeAttack), (), ())
};

class MineRocketChargeBombEffectsViewController : public BombEffectsControllerBase {
public:
    VfxInstantiatePropertiesHolderWithTr RocketMineVfxPropHolderTr;
    float DelayBeforeAttack = 2;

    void OnEnterActivationStateImpl() override {
        BombEffectsControllerBase::OnEnterActivationStateImpl();
        _rocketAttackComponent.Create(*this, DelayBeforeAttack, RocketMineVfxPropHolderTr, LaunchFlash());
    }
    void OnReleaseImpl() override {
        _rocketAttackComponent.CleanUp();
        BombEffectsControllerBase::OnReleaseImpl();
    }

private:
    virtual VfxInstantiatePropertiesHolderWithTr LaunchFlash() const { return {}; }

    MineRocketAttackComponent _rocketAttackComponent;

    BOOST_DESCRIBE_CLASS(MineRocketChargeBombEffectsViewController, (BombEffectsControllerBase),
                         (RocketMineVfxPropHolderTr, DelayBeforeAttack), (), ())
};

class MineRocketBombEffectsViewController : public MineRocketChargeBombEffectsViewController {
public:
    MineRocketBombEffectsViewController() { DelayBeforeAttack = 0; }

    VfxInstantiatePropertiesHolderWithTr LaunchVfxPropHolderTr;

private:
    VfxInstantiatePropertiesHolderWithTr LaunchFlash() const override { return LaunchVfxPropHolderTr; }

    BOOST_DESCRIBE_CLASS(MineRocketBombEffectsViewController, (MineRocketChargeBombEffectsViewController),
                         (LaunchVfxPropHolderTr), (), ())
};

class PumpkinBombViewController : public EffectsControllerWithAnimator {
public:
    VfxInstantiateProperties PumpkinChargeVfxDesc, PumpkinExplosionVfxDesc;

    void MakeCharge_fromAnimation() { MakeVfxNow(PumpkinChargeVfxDesc); }
    void MakeExplosion_fromAnimation() { MakeVfxNow(PumpkinExplosionVfxDesc); }

    BOOST_DESCRIBE_CLASS(PumpkinBombViewController, (EffectsControllerWithAnimator),
                         (PumpkinChargeVfxDesc, PumpkinExplosionVfxDesc, MakeCharge_fromAnimation,
                          MakeExplosion_fromAnimation),
                         (), ())
};

// ---- In walls

static void Levitate(Handle<Transform> part, Handle<WallTrapPropHolder> settings, CancellationToken token) {
    if (!part || !settings) return;
    EachFrame(token, [part, settings, phase = std::make_shared<float>(Random::Unit())] {
        *phase = WrapAboveOne(*phase + Time::Delta() * settings->LevitationSpeed);
        SetPlace(part, {0, settings->LevitationAnimationCurve.Evaluate(*phase), 0});
    });
}

class WallTrapBuilderViewController : public EffectsControllerBase {
public:
    Handle<Transform> RootTransform;
    Handle<WallTrapPropHolder> WallTrapPropertiesHolder;

    void StartLevitation() {
        Levitate(RootTransform, WallTrapPropertiesHolder, _levitation.Restart({LifetimeToken()}));
    }

private:
    RunSlot _levitation;

    BOOST_DESCRIBE_CLASS(WallTrapBuilderViewController, (EffectsControllerBase),
                         (RootTransform, WallTrapPropertiesHolder), (), ())
};

// Whether it strikes or is only found, it comes out of its wall, breaks to pieces, and burns away.
class WallTrapBattleViewController : public BombEffectsCommonControllerBase {
public:
    static constexpr int32_t MINE_EMPTY_ANIMATION_INDEX = 0, MINE_ATTACK_ANIMATION_INDEX = 1,
                             MINE_UNHIDE_ANIMATION_INDEX = 2, MINE_HIDE_ANIMATION_INDEX = 3,
                             MINE_HIDE_BROKEN_ANIMATION_INDEX = 4;

    Switcher AnimatorVC;
    Handle<TolvanePhisxExplosionParts> PhisxExplosionParts;
    Handle<TolvanePhisxHandTuneForceDesc> ExplosionCustomForces;
    Handle<WallTrapPropHolder> WallTrapPropertiesHolder;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        EffectsControllerBase::AfterInstantiateImpl(parentLogicObject);
        if (PhisxExplosionParts) PhisxExplosionParts->OnInstantiate();
        PlayState(AnimatorVC, MINE_EMPTY_ANIMATION_INDEX);
    }
    void OnEnterActivationStateImpl() override {
        Animate(MINE_ATTACK_ANIMATION_INDEX, MINE_HIDE_BROKEN_ANIMATION_INDEX).Forget();
    }
    void StartUnhideImp() override { Animate(MINE_UNHIDE_ANIMATION_INDEX, MINE_HIDE_ANIMATION_INDEX).Forget(); }
    void OnReleaseImpl() override {
        if (PhisxExplosionParts) PhisxExplosionParts->OnRelease();
        EffectsControllerBase::OnReleaseImpl();
    }
    void StartLevitation() {
        if (AnimatorVC)
            Levitate(&AnimatorVC->GetTransform(), WallTrapPropertiesHolder, _levitation.Restart({LifetimeToken()}));
    }

private:
    Task<> Animate(int32_t first, int32_t last) {
        const CancellationToken token = _animation.Restart({LifetimeToken()});
        if (!AnimatorVC || !PhisxExplosionParts || !WallTrapPropertiesHolder) co_return;
        PlayState(AnimatorVC, first);
        co_await WaitSeconds(WallTrapPropertiesHolder->DelayBeforyDestroy, token);
        _levitation.Cancel();
        PhisxExplosionParts->StartSimulate(TolvanePhisxExplosionParts::ApplayHandTuneForcesEnum::YES);
        PhisxExplosionParts->AddCustomHandTuneForces(ExplosionCustomForces.Get(), &AnimatorVC->GetTransform());
        co_await WaitSeconds(WallTrapPropertiesHolder->DelayBeforyIncineration, token);
        PlayState(AnimatorVC, last);
    }

    RunSlot _levitation, _animation;

    BOOST_DESCRIBE_CLASS(WallTrapBattleViewController, (BombEffectsCommonControllerBase),
                         (AnimatorVC, PhisxExplosionParts, ExplosionCustomForces, WallTrapPropertiesHolder), (), ())
};

class WallTrapExplosionBattleViewController : public WallTrapBattleViewController {
public:
    VfxSettings ExplosionVfxPropHolder;
    float DelayBeforeAttack = 2;

    void OnEnterActivationStateImpl() override {
        WallTrapBattleViewController::OnEnterActivationStateImpl();
        ExplodeLater(*this, _attack, DelayBeforeAttack, ExplosionVfxPropHolder, AnimatorVC.Get());
    }

private:
    RunSlot _attack;

    BOOST_DESCRIBE_CLASS(WallTrapExplosionBattleViewController, (WallTrapBattleViewController),
                         (ExplosionVfxPropHolder, DelayBeforeAttack), (), ())
};

class WallTrapRocketChargeBattleViewController : public WallTrapBattleViewController {
public:
    VfxInstantiatePropertiesHolderWithTr RocketMineVfxPropHolderTr;
    float DelayBeforeAttack = 2;

    void OnEnterActivationStateImpl() override {
        WallTrapBattleViewController::OnEnterActivationStateImpl();
        _rocketAttackComponent.Create(*this, DelayBeforeAttack, RocketMineVfxPropHolderTr, LaunchFlash());
    }
    void OnReleaseImpl() override {
        _rocketAttackComponent.CleanUp();
        WallTrapBattleViewController::OnReleaseImpl();
    }

private:
    virtual VfxInstantiatePropertiesHolderWithTr LaunchFlash() const { return {}; }

    MineRocketAttackComponent _rocketAttackComponent;

    BOOST_DESCRIBE_CLASS(WallTrapRocketChargeBattleViewController, (WallTrapBattleViewController),
                         (RocketMineVfxPropHolderTr, DelayBeforeAttack), (), ())
};

class WallTrapRocketBattleViewController : public WallTrapRocketChargeBattleViewController {
public:
    WallTrapRocketBattleViewController() { DelayBeforeAttack = 0; }

    VfxInstantiatePropertiesHolderWithTr LaunchVfxPropHolderTr;

private:
    VfxInstantiatePropertiesHolderWithTr LaunchFlash() const override { return LaunchVfxPropHolderTr; }

    BOOST_DESCRIBE_CLASS(WallTrapRocketBattleViewController, (WallTrapRocketChargeBattleViewController),
                         (LaunchVfxPropHolderTr), (), ())
};

static const AllRegistered<RocketChargeMineViewController, MineBombEffectsViewController,
                           MineRocketChargeBombEffectsViewController, MineRocketBombEffectsViewController,
                           PumpkinBombViewController, WallTrapBuilderViewController, WallTrapBattleViewController,
                           WallTrapExplosionBattleViewController, WallTrapRocketChargeBattleViewController,
                           WallTrapRocketBattleViewController>
    registered;

} // namespace orvanta
