/*
 * Holds the views of several defences and cannon modules, each turning hooks of the building view
 * into animations, bullets and short effects. The damage or attack hook starts a shot,
 * asynchronous loads bring its effects, and run slots cancel what an earlier shot left running.
 * Effects that arrive late either carry the target they were made for or ask for the current one
 * again. Views that change a model, such as by recoil or a swapped material, put it back on
 * release, because a model may be used again.
 */
#include "battle/ai/BattleStates.h"
#include "battle/ai/BuildingStates.h"
#include "battle/ai/GameObjectState.h"
#include "battle/combat/AttackerBattleMapObject.h"
#include "battle/combat/BattleMapObject.h"
#include "battle/objects/MapObject.h"
#include "core/scene/TransformHelper.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/particles/Particles.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/motion/Animator.h"
#include "engine/world/Collider.h"
#include "engine/world/Rigidbody.h"
#include "visuals/animation/EmitPartcleByTransforms.h"
#include "visuals/controllers/BuildingViewController.h"
#include "visuals/controllers/EffectsControllerWithAnimator.h"
#include "visuals/controllers/ViewSteps.h"
#include "visuals/defences/IExternallyTriggerableDestruction.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"

namespace orvanta {

class SentryCannonViewController : public BuildingViewController { // It rises when it is woken; its barrels take turns.
public:
    static constexpr int32_t BULLET_FLY_TIME_MS = 200, DEPLOY_ANIMATION_INDEX = 1;

    std::vector<Handle<Transform>> ShotPoints;
    VfxSettings ShotVfxPropHolder;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        BuildingViewController::AfterInstantiateImpl(parentLogicObject);
        // A view that is used again starts with its first barrel.
        _currentShotIndex = 0;
    }
    void OnStateChangedImpl(GameObjectState* state) override {
        if (As<TriggeredState>(state)) PlayState(AnimatorVC, DEPLOY_ANIMATION_INDEX, /*instantly=*/true);
    }
    void StartAttackRepeatableEffectsImpl() override {
        // MakeShot takes the index modulo the number of points, so an empty list must not get that
        // far.
        if (!ShotPoints.empty())
            ShootBeforeNextAction(*this, BULLET_FLY_TIME_MS, _waitAndShoot.Restart({LifetimeToken()}),
                                  Owned(this, [this] { MakeShot(); }));
    }

private:
    void MakeShot() {
        // Takes the current barrel and stores the next: three points give 0, 1, 2, 0. The turn
        // passes even when the check below finds no target.
        const Handle<Transform> muzzle =
            ShotPoints[std::exchange(_currentShotIndex, (_currentShotIndex + 1) % ShotPoints.size())];
        if (!ShotTarget(*this)) return;
        FireBullet(*this, "SentryCannon-projectile_vfx", muzzle, /*withDirection=*/true);
        MakeVfx(ShotVfxPropHolder, muzzle, nullptr, LifetimeToken());
    }

    size_t _currentShotIndex = 0;
    RunSlot _waitAndShoot;

    BOOST_DESCRIBE_CLASS(SentryCannonViewController, (BuildingViewController), (ShotPoints, ShotVfxPropHolder), (), ())
};

// A dead spider only turns grey. It falls apart when its bomb goes off.
class SpiderModuleViewController : public BuildingViewController, public IExternallyTriggerableDestruction {
public:
    static constexpr int32_t IDLE_VAR_ANIMATION_INDEX_MAX = 1, ACTION_ANIMATION_INDEX_MIN = 2,
                             ACTION_ANIMATION_INDEX_MAX = 5, IDLE_ATTACK_IN_ANIMATION_INDEX = 6,
                             IDLE_ATTACK_OUT_ANIMATION_INDEX = 8;
    static constexpr float DELAY_PLAYBACK_ANIMATION_MIN = 15, DELAY_PLAYBACK_ANIMATION_MAX = 30;
    static constexpr std::string_view ACTION_SOUND_NAME = "phase_cannon_module_spider_action_";

    Handle<Transform> ShotPoint;
    VfxSettings SplashVfxPropHolder;
    std::vector<Handle<Renderer>> SpiderRenderersArr;
    Handle<Renderer> SpiderRendererWeb;
    Handle<Material> SpiderMaterial, SpiderMaterialDirt;
    VfxInstantiatePropertiesHolderWithTr JoltVfxPropHolder;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        BuildingViewController::AfterInstantiateImpl(parentLogicObject);
        _lastAnimationIndex = 0;
        if (!IsBattleOnScreen()) Fidget();
    }
    void OnSelectedChangedImpl(MapObject* mapObject, bool selected) override {
        if (!selected) return;
        // Set before the animation starts, because the clip's sound calls ask for it. Nothing
        // clears it, so the view is silent until its first selection and may sound from then on.
        _canPlaySfx = true;
        PlayState(AnimatorVC, PickAnother(ACTION_ANIMATION_INDEX_MIN, ACTION_ANIMATION_INDEX_MAX, _lastAnimationIndex));
        // Starts the wait of 15 to 30 seconds afresh, so an idle move that was about to come does
        // not cut into the action.
        Fidget();
    }
    void OnStateChangedImpl(GameObjectState* state) override {
        if (As<ActivationState>(state)) PlayState(AnimatorVC, IDLE_ATTACK_IN_ANIMATION_INDEX, /*instantly=*/true);
    }
    void OnTargetChangeImpl(AttackerBattleMapObject* attacker) override {
        // A missing attacker counts as a lost target.
        if (!attacker || !attacker->Target())
            PlayState(AnimatorVC, IDLE_ATTACK_OUT_ANIMATION_INDEX, /*instantly=*/true);
    }
    void OnDestroyImpl() override { // The time only keeps the model on the map: no result depends on it.
        if (auto* tower = As<AttackerBattleMapObject>(ParentObject()))
            tower->SetDestroyActiveTill(GameObjectState::Now() + tower->GetBuffedProperty("CooldownBeforeDeathDmg"));
        // Only the look changes here. The base class's own destruction is left to
        // TriggerDestruction, and calling it here too would run it twice.
        ShowAlive(false);
        JoltVfxPropHolder.CreateVfxAsyncAndForget(LifetimeToken());
    }
    void TriggerDestruction() override { BuildingViewController::OnDestroyImpl(); }
    void OnReleaseImpl() override {
        // Undoes what the death changed, or a model used again would start grey and without its
        // web.
        ShowAlive(true);
        BuildingViewController::OnReleaseImpl();
    }
    Quaternion GetHorizontalRotationGun() const override { return GetTransform().Rotation(); }

    void MakeShot_fromAnimation() {
        // The splash settings decide about the whole shot: without them no bullet flies either.
        if (!ShotTarget(*this) || !SplashVfxPropHolder) return;
        MakeVfx(SplashVfxPropHolder, ShotPoint, &GetSceneObject(), LifetimeToken());
        FireBullet(*this, "SpiderModuleBullet", ShotPoint, /*withDirection=*/true);
    }
    void PlayActionSfx_1_fromAnimation() { PlayActionSfx(1); }
    void PlayActionSfx_2_fromAnimation() { PlayActionSfx(2); }
    void PlayActionSfx_3_fromAnimation() { PlayActionSfx(3); }
    void PlayActionSfx_4_fromAnimation() { PlayActionSfx(4); }

private:
    void PlayActionSfx(int32_t number) const {
        // The number completes the sound's name, so 3 gives phase_cannon_module_spider_action_3.
        if (_canPlaySfx) PlaySoundMasterAudio(Format("{0}{1}", ACTION_SOUND_NAME, number), /*asGUI=*/true);
    }
    void Fidget() {
        NowAndThen({DELAY_PLAYBACK_ANIMATION_MIN, DELAY_PLAYBACK_ANIMATION_MAX},
                   _playbackAnimations.Restart({LifetimeToken()}), Owned(this, [this] {
                       PlayState(AnimatorVC, IDLE_VAR_ANIMATION_INDEX_MAX);
                       return 0.0f;
                   }));
    }
    void ShowAlive(bool isAlive) const {
        if (SpiderRendererWeb) SpiderRendererWeb->SetEnabled(isAlive);
        for (const Handle<Renderer>& part : SpiderRenderersArr)
            part->SetSharedMaterial(isAlive ? SpiderMaterial : SpiderMaterialDirt);
    }

    int32_t _lastAnimationIndex = 0;
    bool _canPlaySfx = false;
    RunSlot _playbackAnimations;

    // The methods named _fromAnimation are described along with the fields, so renaming one also
    // changes the name by which the description lists it.
    BOOST_DESCRIBE_CLASS(SpiderModuleViewController, (BuildingViewController),
                         (ShotPoint, SplashVfxPropHolder, SpiderRenderersArr, SpiderRendererWeb, SpiderMaterial,
                          SpiderMaterialDirt, JoltVfxPropHolder, MakeShot_fromAnimation, PlayActionSfx_1_fromAnimation,
                          PlayActionSfx_2_fromAnimation, PlayActionSfx_3_fromAnimation, PlayActionSfx_4_fromAnimation),
                         (), ())
};

class BouncerViewController : public BuildingViewController { // Its sting reddens as the clip of its attack says.
public:
    Handle<Renderer> StingRenderer;

    void OnEnable() override {
        // Clears the tint an earlier attack may have left, since OnFrame touches it only while the
        // sting is active.
        SetTint(StingRenderer, {});
        _isStingActive = false;
    }
    void OnFrame() override {
        static const int32_t stingAlpha = Animator::Id("stingAlpha");
        // The clip's value becomes the red part, held between 0 and 1: 0.4 gives a dark red, and
        // 1.7 counts as 1.
        if (_isStingActive) SetTint(StingRenderer, {Maths::Clamp01(AnimatorFloat(*this, stingAlpha)), 0, 0, 1});
    }
    // Besides answering, this notes whether the new state is an attack, and OnFrame relies on
    // that. An override that skips it would leave the sting's colour still.
    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override {
        _isStingActive = IsAttack(state);
        return BuildingViewController::GetAnimationIndexByState(state);
    }

private:
    bool _isStingActive = false;

    BOOST_DESCRIBE_CLASS(BouncerViewController, (BuildingViewController), (StingRenderer), (), ())
};

// ---- The modules of the cannon show their shots as these hit.

constexpr float GUN_ANIMATION_TIME = 0.3f;

class BigCaliberModuleShotVfxVC : public Component { // Its particles break on a sphere that stands for the target.
public:
    Handle<Transform> CollisionTr;
    Handle<SphereCollider> CollisionSphere;

    void Init(const Vector3& position, float radius) {
        if (!CollisionSphere || !CollisionTr) return;
        CollisionSphere->SetRadius(radius);
        // Only the depth along the shot's own axis is used. A target at 1, 2, 9 in local space
        // puts the sphere at 0, 0, 9, so it stays in the line of the particles.
        CollisionTr->SetLocalPosition({0, 0, GetTransform().ToLocalPoint(position).z});
    }

    BOOST_DESCRIBE_CLASS(BigCaliberModuleShotVfxVC, (Component), (CollisionTr, CollisionSphere), (), ())
};

class BigCaliberModuleViewController : public BuildingViewController {
public:
    static constexpr std::string_view SOUND_ATTACK = "cannon_module_big_caliber_attack";
    static constexpr float SHELL_UP_VELOCITY_MIN = 4, SHELL_UP_VELOCITY_MAX = 6, SHELL_TORQUE_IMPULSE = 4;

    VfxInstantiatePropertiesHolderWithTr ShellVfxProp, ShotVfxProp;
    Handle<Transform> RecoilTr;
    AnimationCurve RecoilAnimationCurve;

    void OnInstantiateDamageEffectImpl() override {
        ShellVfxProp.CreateVfxAsyncAndForget(LifetimeToken(), [](Handle<SceneObject> shell) {
            auto* body = shell->GetComponent<Rigidbody>();
            // A shell without a rigid body stays as it was created.
            if (!body) return;
            // The random speed upwards and the random turn to either side keep the shells from
            // flying alike.
            body->SetVelocity({0, Random::Range(SHELL_UP_VELOCITY_MIN, SHELL_UP_VELOCITY_MAX), 0});
            body->AddTorqueImpulse({0, Random::Range(-SHELL_TORQUE_IMPULSE, SHELL_TORQUE_IMPULSE), 0});
        });
        ShotVfxProp.CreateVfxAsyncAndForget(
            LifetimeToken(), [target = Ref<BattleMapObject>(Target())](Handle<SceneObject> made) {
                if (auto* shot = made->GetComponent<BigCaliberModuleShotVfxVC>(); shot && target)
                    shot->Init(target->DamagePointWorldPos(), target->DamagePointRadius());
            });
        PlaySoundMasterAudio(SOUND_ATTACK);
        Recoil({RecoilTr}, RecoilAnimationCurve, GUN_ANIMATION_TIME, _recoil.Restart({LifetimeToken()}));
    }
    void OnReleaseImpl() override {
        // An empty curve and no time replace a kick that may still be running. The token is not
        // tied to LifetimeToken(), so the end of the view's life does not cancel this last step.
        Recoil({RecoilTr}, {}, 0, _recoil.Restart());
        BuildingViewController::OnReleaseImpl();
    }
    void OnDestroyImpl() override {
        _recoil.Cancel();
        BuildingViewController::OnDestroyImpl();
    }

private:
    RunSlot _recoil;

    BOOST_DESCRIBE_CLASS(BigCaliberModuleViewController, (BuildingViewController),
                         (ShellVfxProp, ShotVfxProp, RecoilTr, RecoilAnimationCurve), (), ())
};

// Its barrels fire in turn. One flash and one source of cartridges serve them all, until it has been quiet for a while.
class BulletsFlyingModuleViewController : public BuildingViewController {
public:
    static constexpr std::string_view SOUND_ATTACK = "cannon_module_bullets_flying_attack";
    static constexpr float SHOT_TIME_OUT = 3, DamageEffectCooldown = 0.5f;

    VfxSettings ShotVfx, HitVfx, ShellVfx;
    Handle<Transform> HorizontalTr;
    std::vector<Handle<Transform>> ShellTr, RecoilTr, ShotPoints;
    AnimationCurve RecoilAnimationCurve;

    void OnInstantiateDamageEffectImpl() override {
        // Guards the modulo below against a division by zero.
        if (RecoilTr.empty()) return;
        // The turn passes even if this barrel has no muzzle, so one incomplete barrel does not
        // hold up the rest.
        const size_t gun = std::exchange(_currentGunIndex, (_currentGunIndex + 1) % RecoilTr.size());
        const Handle<Transform> muzzle = EntryOf(ShotPoints, gun);
        // The restart cuts off the previous barrel's kick midway, so the whole list is reset
        // before the next barrel moves.
        Recoil(RecoilTr, {}, 0, _gunAnimation.Restart());
        // Fire uses ShellTr[gun] and ShellVfx without checks of its own, so they are checked here.
        // The second restart gives it a token tied to the view's life.
        if (muzzle && gun < ShellTr.size() && ShellVfx) Fire(gun, _gunAnimation.Restart({LifetimeToken()}));
        if (muzzle && HitVfx) CreateDamageVfx(muzzle);
    }
    void OnReleaseImpl() override {
        Stop();
        BuildingViewController::OnReleaseImpl();
    }
    void OnDestroyImpl() override {
        Stop();
        BuildingViewController::OnDestroyImpl();
    }

private:
    void Fire(size_t gun, CancellationToken token) {
        const Handle<Transform> muzzle = ShotPoints[gun];
        // Made only while none is held. Later shots use the same effect and just move it.
        if (!_shotVfx && ShotVfx) HoldVfx(VfxOn(ShotVfx->Desc, muzzle, *this), token, _shotVfx);
        if (!_shellVfx && HorizontalTr) HoldVfx(VfxOn(ShellVfx->Desc, HorizontalTr, *this), token, _shellVfx);
        // On the first shot the effect may still be loading; then this part is skipped and the
        // rest of the shot goes on.
        if (auto* flash = PartOf<ParticleSystem>(_shotVfx)) {
            TransformHelper::LinkAndResetTransform(muzzle.Get(), &flash->GetTransform());
            flash->Emit(1);
        }
        if (auto* cartridges = PartOf<EmitPartcleByTransforms>(_shellVfx))
            cartridges->EmitFromTransform(ShellTr[gun].Get());
        // One number picks both parts of the name: 5 gives 2R and 6 gives 3L.
        const int32_t trail = Random::Range(0, 8);
        MakeVfx(
            LooseVfx(Format("ModuleBulletsFlying-Trail_{0}{1}", trail / 2, trail % 2 == 0 ? "L" : "R"), muzzle, *this),
            token);
        PlaySoundMasterAudio(SOUND_ATTACK);
        Recoil({RecoilTr[gun]}, RecoilAnimationCurve, GUN_ANIMATION_TIME, token);
        // The next shot restarts the slot and so cancels this wait. With shots at 0, 2 and 4
        // seconds, Stop runs at 7.
        After(SHOT_TIME_OUT, token, Owned(this, [this] { Stop(); }));
    }
    void CreateDamageVfx(Handle<Transform> muzzle) {
        if (Time::Real() - _lastDamageEffectTime < DamageEffectCooldown) return;
        _lastDamageEffectTime = Time::Real();
        // Tied to the view's life and not to the shot's token, or the next barrel's shot would
        // cancel a spark that is still loading.
        MakeVfx(HitVfx->Desc, LifetimeToken(), Owned(this, [this, muzzle](Handle<SceneObject> spark) {
                    if (!Target()) return;
                    const Vector3 back = Normalized(muzzle->Position() - Target()->DamagePointWorldPos());
                    // Places the spark on the side of the target that faces the muzzle. With the
                    // muzzle at 0, the target 10 ahead and a radius of 2, it appears at 8 and
                    // looks back.
                    PlaceAt(spark, Target()->DamagePointWorldPos() + back * Target()->DamagePointRadius(),
                            LookRotation(back));
                }));
    }
    void Stop() {
        // The restart cancels the shot's loads and its wait, so nothing can refill the holders
        // once they are cleared below.
        Recoil(RecoilTr, {}, 0, _gunAnimation.Restart());
        ClearVfx(_shotVfx);
        ClearVfx(_shellVfx);
    }

    Ref<VfxHolder> _shotVfx, _shellVfx;
    size_t _currentGunIndex = 0;
    // Starts one cooldown before zero, so even a hit at time 0 gets its spark: 0 + 0.5 is not less
    // than 0.5.
    double _lastDamageEffectTime = -DamageEffectCooldown;
    // One slot covers the recoil, the loads, the trail and the quiet wait of a shot, so a new shot
    // replaces them together.
    RunSlot _gunAnimation;

    BOOST_DESCRIBE_CLASS(BulletsFlyingModuleViewController, (BuildingViewController),
                         (ShotVfx, HitVfx, ShellVfx, HorizontalTr, ShellTr, RecoilTr, ShotPoints, RecoilAnimationCurve),
                         (), ())
};

// The component classes defined above are listed here by hand; a new one has to be added to be
// registered with them.
static const AllRegistered<SentryCannonViewController, SpiderModuleViewController, BouncerViewController,
                           BigCaliberModuleShotVfxVC, BigCaliberModuleViewController, BulletsFlyingModuleViewController>
    registered;

} // namespace orvanta
