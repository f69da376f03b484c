/*
 * Holds the views of several shooting units: two seeresses with a common base, a witch, a flying
 * bat and a snowman. Most of their work is timed: animation methods fire bullets or create an orb,
 * and tasks held in RunSlots wait, fly or turn until they are restarted or cancelled. Tokens
 * decide how long an effect may go on, and some effects are meant to remain after the unit is
 * destroyed. Destroying shows the end of a unit, while releasing clears up the view, so the two
 * treat orbs and renderers differently.
 */
#include "battle/combat/AttackerBattleMapObject.h"
#include "battle/combat/BattleMapObject.h"
#include "battle/objects/MapObject.h"
#include "battle/units/Unit.h"
#include "engine/draw/Renderer.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/motion/Animator.h"
#include "engine/world/Rigidbody.h"
#include "visuals/animation/ParticleFadeByDistanceHelper.h"
#include "visuals/controllers/EffectsControllerWithAnimator.h"
#include "visuals/controllers/UnitViewControllerBase.h"
#include "visuals/controllers/ViewSteps.h"
#include "visuals/destruction/TolvanePhisxExplosionParts.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"
#include "visuals/units/ISummonUnitDeploy.h"

namespace orvanta {

// Between her deeds a seeress conjures an orb, which bursts after a while or when she does something else.
class SeeresViewController_Base : public UnitViewControllerBase, public ISummonUnitDeploy {
public:
    static constexpr int32_t SEERES_IDLE_GUI_ANIMATION_INDEX = 6, SEERES_AURA_SHOWN_ANIMATION_INDEX = 0,
                             SEERES_AURA_HIDDEN_ANIMATION_INDEX = 1;

    Handle<Transform> ShotTransform;
    VfxInstantiatePropertiesHolderWithTr OrbIdleEffectVfx, OrbIdleEffectVfx_UI, OrbIdleExplosionEffectVfx,
        OrbIdleExplosionEffectVfx_UI;
    int32_t CallOrbIdleExplosionDelayInMs = 0;
    Switcher AuraAnimatorVC;
    std::string OrbDeploySound;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        UnitViewControllerBase::AfterInstantiateImpl(parentLogicObject);
        // Set-up shows the aura at once, undoing the hidden state that OnDestroyImpl leaves
        // behind; there the change is not forced to be instant.
        PlayState(AuraAnimatorVC, SEERES_AURA_SHOWN_ANIMATION_INDEX, /*instantly=*/true);
    }
    void OnGUISetupImpl(MapObject* logicMapObject) override {
        UnitViewControllerBase::OnGUISetupImpl(logicMapObject);
        PlayState(AnimatorVC, SEERES_IDLE_GUI_ANIMATION_INDEX, /*instantly=*/true);
    }
    void OnDestroyImpl() override {
        UnitViewControllerBase::OnDestroyImpl();
        PlayState(AuraAnimatorVC, SEERES_AURA_HIDDEN_ANIMATION_INDEX);
    }
    void OnReleaseImpl() override {
        // On release the orb is dropped without its burst, unlike in ExplodeOrb.
        ClearVfx(_orbIdleVfxHolder);
        UnitViewControllerBase::OnReleaseImpl();
    }
    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override {
        // Every request for an animation bursts a held orb, whichever state is asked for, so this
        // method must not be called merely to look up an index.
        ExplodeOrb();
        return UnitViewControllerBase::GetAnimationIndexByState(state);
    }
    void PlayVfxEffectOnSummonUnitDeploy() override { PlaySoundMasterAudio(OrbDeploySound); }
    void MakeShot_fromAnimation() { FireBullet(*this, BulletPrefabName(), ShotTransform, /*withDirection=*/true); }
    void CreateOrbIdleEffect_fromAnimation() {
        // An orb still held is burst before the next one starts, so that its explosion is not lost
        // when the holder is filled again.
        ExplodeOrb();
        // A clip may play before the view has its life.
        KeepOrb(_orb.Restart({LifetimeToken(), DestroyToken()})).Forget();
    }

private:
    virtual std::string BulletPrefabName() const { return "Seeres-ShotVfx"; }
    // Holds the orb and bursts it after the delay, which is given in milliseconds: 1500 waits 1.5
    // seconds. In the GUI real time is used, so the wait does not depend on the speed of the game.
    // If no orb effect is set, nothing is held and no wait begins.
    Task<> KeepOrb(CancellationToken token) {
        const auto& [orb, hand] = GuiNow() ? OrbIdleEffectVfx_UI : OrbIdleEffectVfx;
        if (!orb) co_return;
        HoldVfx(VfxOn(orb->Desc, hand, *this), token, _orbIdleVfxHolder);
        co_await Frame::Delay(float(CallOrbIdleExplosionDelayInMs) / 1000, GuiNow() ? TimeKind::Real : TimeKind::Game,
                              token);
        ExplodeOrb();
    }
    // Can be called at any time: with no orb held it makes no explosion and only cancels the wait.
    // The holder is tested before it is cleared, because it is what tells whether there is an orb
    // to burst. The explosion has its own effect and is tied to the view's lifetime, not to the
    // orb's token.
    void ExplodeOrb() {
        if (_orbIdleVfxHolder)
            (GuiNow() ? OrbIdleExplosionEffectVfx_UI : OrbIdleExplosionEffectVfx)
                .CreateVfxAsyncAndForget(&GetSceneObject(), LifetimeToken());
        ClearVfx(_orbIdleVfxHolder);
        // Stops the wait of an orb that was burst early, so that it cannot run on and burst the
        // next one.
        _orb.Cancel();
    }

    Ref<VfxHolder> _orbIdleVfxHolder;
    RunSlot _orb;

    BOOST_DESCRIBE_CLASS(SeeresViewController_Base, (UnitViewControllerBase),
                         (ShotTransform, OrbIdleEffectVfx, OrbIdleEffectVfx_UI, OrbIdleExplosionEffectVfx,
                          OrbIdleExplosionEffectVfx_UI, CallOrbIdleExplosionDelayInMs, AuraAnimatorVC, OrbDeploySound,
                          MakeShot_fromAnimation, CreateOrbIdleEffect_fromAnimation),
                         (), ())
};

// Adds nothing to the base, and so keeps its plain bullet and its usual attack animation.
class SeeresViewController : public SeeresViewController_Base {
    BOOST_DESCRIBE_CLASS(SeeresViewController, (SeeresViewController_Base), (), (), ())
};

class SuperSeeresViewController : public SeeresViewController_Base {
public:
    static constexpr int32_t ATTACK_RIGHT_ANIMATION_INDEX = 3, ATTACK_LEFT_ANIMATION_INDEX = 4;

    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override {
        // The base is asked even for an attack, where its answer is thrown away, because the call
        // also bursts the orb.
        const int32_t usual = SeeresViewController_Base::GetAnimationIndexByState(state);
        if (state != STANDART_ANIMATION_STATE_ENUM::ATTACK) return usual;
        // The flag starts as false, so the first attack returns 3, the second 4, and so on in
        // turn.
        return std::exchange(_prevAttackSide, !_prevAttackSide) ? ATTACK_LEFT_ANIMATION_INDEX
                                                                : ATTACK_RIGHT_ANIMATION_INDEX;
    }

private:
    std::string BulletPrefabName() const override { return "Seeres-ShotVfx_Gold"; }

    bool _prevAttackSide = false;

    BOOST_DESCRIBE_CLASS(SuperSeeresViewController, (SeeresViewController_Base), (), (), ())
};

// Fires the same gold bullet as the super seeress, but has no orb and keeps the usual animation
// indices.
class WitchViewController : public UnitViewControllerBase {
public:
    static constexpr auto BULLET_PREFAB_NAME = "Seeres-ShotVfx_Gold";

    Handle<Transform> ShotTransform;

    void MakeShot_fromAnimation() { FireBullet(*this, BULLET_PREFAB_NAME, ShotTransform, /*withDirection=*/true); }

    BOOST_DESCRIBE_CLASS(WitchViewController, (UnitViewControllerBase), (ShotTransform, MakeShot_fromAnimation), (), ())
};

class WitchBatViewController : public UnitViewControllerBase { // It never keeps still, and its cry needs a second.
public:
    static constexpr std::string_view ATTACK_SOUND_NAME = "unit_witchbat_attack",
                                      COLLISION_TRANSFORM_NAME = "CollisionTransform";
    static constexpr int32_t ATTACK_ANIMATION_INDEX = 1, BULLET_FLY_TIME_MS = 1000;
    static constexpr float FLY_IN_RADIUS = 1, FLY_RANDOM_TIMELENGHT = 2, TARGETING_TIME = 0.5f,
                           TO_DEFAULT_ROTATE_TIME = 0.5f, MIN_UPWARD_FORCE = 2, MAX_UPWARD_FORCE = 5, MAX_TORQUE = 5;

    AnimationCurve FlyRandomCurve;
    VfxSettings ShotVfxPropHolder;
    Handle<Transform> ShotPoint, TargetingLocator;
    std::vector<Handle<Renderer>> HideRenderer;
    VfxInstantiatePropertiesHolderWithTr ExplosionVfxPropHolder, ExplosionPhysicalPartVfxPropHolder;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        UnitViewControllerBase::AfterInstantiateImpl(parentLogicObject);
        // The flight task uses the locator without checking it, so it is started only when there
        // is one.
        if (TargetingLocator) FlyAnimateTask(_fly.Restart({LifetimeToken()})).Forget();
    }
    void OnTargetChangeImpl(AttackerBattleMapObject* attacker) override {
        // The counted reference is captured by the turn below, which keeps the target object alive
        // until the turn is over.
        const Ref<BattleMapObject> target(attacker ? Target() : nullptr);
        // Losing the target calls off a shot that is still waiting. A change to another target
        // leaves it waiting, and MakeShot aims at whatever is the target by then.
        if (!target) _waitAndShoot.Cancel();
        if (!TargetingLocator) return;
        Ramp(target ? TARGETING_TIME : TO_DEFAULT_ROTATE_TIME, _turn.Restart({LifetimeToken()}),
             [body = TargetingLocator, target](float share) {
                 // The goal is worked out anew at each step, since bat and target both move.
                 // Without a target the bat turns back to its parent's rotation.
                 const Quaternion goal =
                     target ? LookRotation(target->DamagePosition() - body->Position()) : body->Parent()->Rotation();
                 // The blend starts from the present rotation and not from the first one, so each
                 // step covers a share of what is left: 0.5 halves the remaining angle, and 1
                 // lands on the goal.
                 body->SetRotation(Lerp(body->Rotation(), goal, share));
             })
            .Forget();
    }
    void StartAttackRepeatableEffectsImpl() override {
        // The attack clip plays only if this call returns true. The shot itself is a callback held
        // in _waitAndShoot, so a lost target or a destroyed bat can still cancel it.
        if (ShootBeforeNextAction(*this, BULLET_FLY_TIME_MS, _waitAndShoot.Restart({LifetimeToken()}),
                                  Owned(this, [this] { MakeShot(); })))
            PlayState(AnimatorVC, ATTACK_ANIMATION_INDEX, /*instantly=*/true);
    }
    void OnDestroyImpl() override {
        // The tasks are stopped first, as this also brings the locator back to rest before the
        // explosion is made.
        StopTasks();
        orvanta::EnableRenderers(HideRenderer, false);
        // The explosion runs on the map's token and not on the view's, so it can outlast the bat.
        // Where there is no map token there is no explosion.
        if (const auto map = VfxInstantiatePropertiesHolder::TryGetMapViewCancellationToken()) MakeExplosion(*map);
        UnitViewControllerBase::OnDestroyImpl();
    }
    void OnReleaseImpl() override {
        StopTasks();
        // Turns on again what OnDestroyImpl hid, so that the view can be used for another bat.
        orvanta::EnableRenderers(HideRenderer, true);
        UnitViewControllerBase::OnReleaseImpl();
    }

private:
    Task<> FlyAnimateTask(CancellationToken token) {
        // Each round is one leg of 2 seconds, from wherever the locator is to a random point
        // within 1 of its rest position. Waiting a frame between legs means that the loop gives
        // way even if a leg ends at once. The ramp may capture the two points by reference because
        // it is awaited while they are in scope.
        for (;; co_await Frame::Next(token)) {
            const Vector3 from = TargetingLocator->LocalPosition(), to = Random::InsideUnitSphere() * FLY_IN_RADIUS;
            co_await Ramp(FLY_RANDOM_TIMELENGHT, token, [&](float share) {
                SetPlace(TargetingLocator, Lerp(from, to, FlyRandomCurve.Evaluate(share)));
            });
        }
    }
    void MakeShot() {
        // The target is checked again here, because this runs as a callback and the target may
        // have gone since the attack began.
        if (!ShotPoint || !ShotVfxPropHolder || !ShotTarget(*this)) return;
        PlaySoundMasterAudio(ATTACK_SOUND_NAME);
        const float distance = Length(ShotPoint->Position() - Target()->DamagePosition());
        // The distance is copied into the callback, so the effect uses the one measured at the
        // moment of firing even if it is created later.
        MakeVfx(ShotVfxPropHolder, ShotPoint, &GetSceneObject(), LifetimeToken(), [distance](Handle<SceneObject> cry) {
            if (auto* fade = cry->GetComponent<ParticleFadeByDistanceHelper>()) fade->SetupAndPlay(distance);
        });
    }
    // Neither callback captures the view, so both can run after it is gone.
    void MakeExplosion(CancellationToken map) const {
        ExplosionVfxPropHolder.CreateVfxAsyncAndForget(map, [](Handle<SceneObject> burst) {
            if (Transform* ground = burst->GetTransform().FindBelow(COLLISION_TRANSFORM_NAME)) ground->SetPosition({});
        });
        ExplosionPhysicalPartVfxPropHolder.CreateVfxAsyncAndForget(map, [](Handle<SceneObject> piece) {
            auto* body = piece->GetComponent<Rigidbody>();
            if (!body) return;
            // The piece is thrown upwards at between 2 and 5, with a small sideways push; a piece
            // without a body is left as it was made.
            body->AddVelocity({float(Random::Range(-1, 1)), Random::Range(MIN_UPWARD_FORCE, MAX_UPWARD_FORCE),
                               float(Random::Range(-1, 1))});
            body->AddSpin(TolvanePhisxExplosionParts::GetRandomForceVector({}, Uniform(MAX_TORQUE)));
        });
    }
    // Cancelling comes before the reset, or a running flight or turn could move the locator away
    // from rest again.
    void StopTasks() {
        for (RunSlot* task : {&_fly, &_turn, &_waitAndShoot}) task->Cancel();
        SetPlace(TargetingLocator, {});
        TurnToRest(TargetingLocator);
    }

    // Flight, turn and shot have a slot each, so a new target restarts the turn without stopping
    // the flight or the waiting shot.
    RunSlot _fly, _turn, _waitAndShoot;

    BOOST_DESCRIBE_CLASS(WitchBatViewController, (UnitViewControllerBase),
                         (FlyRandomCurve, ShotVfxPropHolder, ShotPoint, TargetingLocator, HideRenderer,
                          ExplosionVfxPropHolder, ExplosionPhysicalPartVfxPropHolder),
                         (), ())
};

class SuperSnowmanViewController : public UnitViewControllerBase { // It leaves snow for as long as its frost lasts.
public:
    static constexpr std::string_view COOL_SPRAY_FADEOUT_ANIMATION_NAME = "CoolSpray_fadeout",
                                      PILE_SNOW_FADEOUT_ANIMATION_NAME = "Release";
    static constexpr float PILE_SNOW_FADEOUT_ANIMATION_TIME = 3;

    Handle<Transform> ShotTr;
    VfxInstantiatePropertiesHolderWithTr PreShotVfxDesc, CoolSprayVfxDesc, PileSnowVfxDesc;

    void StartAttackRepeatableEffectsImpl() override { PreShotVfxDesc.CreateVfxAsyncAndForget(LifetimeToken()); }
    void MakeShot_fromAnimation() { FireBullet(*this, "SuperSnowman-Snowball", ShotTr, /*withDirection=*/true); }
    void OnDestroyImpl() override {
        const Unit* snowman = AsUnit(ParentLogicObj());
        if (!snowman) return;
        const float frost = snowman->GetBuildingFreezeTime();
        if (CoolSprayVfxDesc.Holder)
            Leave(VfxOn(CoolSprayVfxDesc.Holder->Desc, CoolSprayVfxDesc.Tr, *this), frost,
                  COOL_SPRAY_FADEOUT_ANIMATION_NAME);
        if (PileSnowVfxDesc.Holder) {
            VfxInstantiateProperties pile = VfxOn(PileSnowVfxDesc.Holder->Desc, PileSnowVfxDesc.Tr, *this);
            // The pile must last through the frost and its own fade. With a frost of 5 seconds it
            // lives for 8: the fade starts at 5 and has 3 seconds to play. The spray has no such
            // override.
            pile.OverrideLifetime = frost + PILE_SNOW_FADEOUT_ANIMATION_TIME;
            Leave(pile, frost, PILE_SNOW_FADEOUT_ANIMATION_NAME);
        }
        UnitViewControllerBase::OnDestroyImpl();
    }

private:
    // The state name is kept as a view until the delay ends, so it must refer to text that lives
    // on, as the constants above do.
    void Leave(const VfxInstantiateProperties& effect, float seconds, std::string_view lastState) const {
        MakeVfx(effect, LifetimeToken(), [seconds, lastState, token = LifetimeToken()](Handle<SceneObject> made) {
            // The delay is counted from the moment the effect exists, not from the call. The
            // animator is held by a handle and tested when the delay ends, since the effect may
            // have none or may be gone by then.
            After(seconds, token, [animator = Handle<Animator>(made->GetComponent<Animator>()), lastState] {
                if (animator) animator->Play(lastState);
            });
        });
    }

    BOOST_DESCRIBE_CLASS(SuperSnowmanViewController, (UnitViewControllerBase),
                         (ShotTr, PreShotVfxDesc, CoolSprayVfxDesc, PileSnowVfxDesc, MakeShot_fromAnimation), (), ())
};

static const AllRegistered<SeeresViewController_Base, SeeresViewController, SuperSeeresViewController,
                           WitchViewController, WitchBatViewController, SuperSnowmanViewController>
    registered;

} // namespace orvanta
