/*
 * Shows the Helios heroes in their several forms, the twin that drops in beside one of them, and
 * the bullets they fire. The heroes turn a logical state into a clip index, and some keep a
 * counter so that successive attacks run through different clips. Clips call back to name the
 * shooting hand and to flash the muzzle, and StartOf reads that hand to give a bullet its starting
 * point. Bullet views then move by themselves, following the game clock or a ramp, until the logic
 * plans a hit or changes their state. Counters and indices are set back in AfterInstantiateImpl or
 * at the start of an attack, since a view can serve more than once.
 */
#include "battle/ai/BattleStates.h"
#include "battle/ai/GameObjectState.h"
#include "battle/combat/AttackerBattleMapObject.h"
#include "battle/combat/BattleMapObject.h"
#include "battle/objects/MapObject.h"
#include "battle/paths/MovementAlgorithms.h"
#include "battle/projectiles/BlastBullet.h"
#include "core/values/Int2.h"
#include "engine/draw/Lines.h"
#include "render/pools/MasterAudioHelper.h"
#include "render/pools/SoundCooldownLimiterMgr.h"
#include "visuals/animation/Randomizers.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/controllers/EffectsControllerWithAnimator.h"
#include "visuals/controllers/HeroViewControllerBase.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"
#include "visuals/controllers/Switch.h"
#include "visuals/controllers/UnitViewControllerBase.h"
#include "visuals/controllers/ViewSteps.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"
#include "visuals/heroes/HeroHeliosHunterBulletViewController.h"
#include "visuals/units/DroppedUnitViewController.h"

namespace orvanta {

using enum STANDART_ANIMATION_STATE_ENUM;

class HeroHeliosViewController : public HeroViewControllerBase { // His clips tell which hand shoots.
public:
    VfxInstantiatePropertiesHolderWithTr ShotFlashVfxPropHolderWithTr_L, ShotFlashVfxPropHolderWithTr_R;
    Handle<Transform> RightShotTr, LeftShotTr;

    // Bullets ask for this through StartOf. It gives the hand that the clip named last, or the
    // hero's own position when that hand has no transform.
    Vector3 GetShootPosition() const {
        const Handle<Transform>& hand = _isRightHandAttackNow ? RightShotTr : LeftShotTr;
        return hand ? hand->Position() : GetTransform().Position();
    }
    // The clip has to call this before the bullet view is set up, or the bullet starts from the
    // other hand.
    void SetShotPointR_FromAnimation() { _isRightHandAttackNow = true; }
    void SetShotPointL_FromAnimation() { _isRightHandAttackNow = false; }
    void MakeShotR_FromAnimation() { Flash(ShotFlashVfxPropHolderWithTr_R); }
    void MakeShotL_FromAnimation() { Flash(ShotFlashVfxPropHolderWithTr_L); }

protected:
    static constexpr int32_t ATTACK_ANIMATION_INDEX_BASE = 5, COUNT_ATTACK_ANIMATION_INDEX = 4,
                             DEATH_ANIMATION_INDEX_1 = 9, DEATH_ANIMATION_INDEX_2 = 10;

    // Attacks run through clips 5, 6, 7, 8 and back to 5, as the exchange hands out the old offset
    // while storing the next. Other states take the base's index, and 9 or 10 also plays the
    // matching death sound. A call therefore has side effects and should be made once per change
    // of clip, not to look an index up.
    int32_t ChooseInCycle(STANDART_ANIMATION_STATE_ENUM state, std::string_view firstDeath,
                          std::string_view secondDeath) {
        if (IsAttack(state))
            return ATTACK_ANIMATION_INDEX_BASE +
                   std::exchange(_currentAttackIndex, (_currentAttackIndex + 1) % COUNT_ATTACK_ANIMATION_INDEX);
        // The base is named on purpose. Overrides of this method call ChooseInCycle, so a virtual
        // call would come back here without end.
        const int32_t index = HeroViewControllerBase::GetAnimationIndexByState(state);
        if (index == DEATH_ANIMATION_INDEX_1 || index == DEATH_ANIMATION_INDEX_2)
            PlaySoundMasterAudio(index == DEATH_ANIMATION_INDEX_1 ? firstDeath : secondDeath);
        return index;
    }
    void ShowModel(bool shown) const { // In forms an effect stands in for some of them.
        if (const auto* parts = GetComponent<ObjectPropertiesCommon>()) Switch(parts->ObjectTransform, shown);
    }

    int32_t _currentAttackIndex = 0;

private:
    void Flash(const VfxInstantiatePropertiesHolderWithTr& flash) const {
        // The clip can reach its shot after the target is gone, and then there is no flash.
        if (Target() && !Target()->IsDestroyed()) flash.CreateVfxAsyncAndForget(LifetimeToken());
    }

    bool _isRightHandAttackNow = false;

    BOOST_DESCRIBE_CLASS(HeroHeliosViewController, (HeroViewControllerBase),
                         (ShotFlashVfxPropHolderWithTr_L, ShotFlashVfxPropHolderWithTr_R, RightShotTr, LeftShotTr,
                          SetShotPointR_FromAnimation, SetShotPointL_FromAnimation, MakeShotR_FromAnimation,
                          MakeShotL_FromAnimation),
                         (), ())
};

class HeroHeliosGraderViewController : public HeroViewControllerBase {
public:
    static constexpr int32_t ATTACK_OUT_ANIMATION_INDEX = 7;

    VfxInstantiatePropertiesHolderWithTr MuzzleFlashVfxPropHolderWithTr;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        HeroViewControllerBase::AfterInstantiateImpl(parentLogicObject);
        _lastAnimationState = NONE;
    }
    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override {
        // The exchange stores the new state and gives the one before. ATTACK followed by MOVE
        // yields clip 7 once, and a second MOVE in a row goes to the base. It must therefore see
        // each state, even those it leaves to the base.
        const bool walksOn = std::exchange(_lastAnimationState, state) == ATTACK && state == MOVE;
        return walksOn ? ATTACK_OUT_ANIMATION_INDEX : HeroViewControllerBase::GetAnimationIndexByState(state);
    }
    void MakeShot_fromAnimation() {
        MuzzleFlashVfxPropHolderWithTr.CreateVfxAsyncAndForget(&GetSceneObject(), LifetimeToken());
    }

private:
    STANDART_ANIMATION_STATE_ENUM _lastAnimationState = NONE;

    BOOST_DESCRIBE_CLASS(HeroHeliosGraderViewController, (HeroViewControllerBase),
                         (MuzzleFlashVfxPropHolderWithTr, MakeShot_fromAnimation), (), ())
};

// The hunter and the bot both build their roar counters from this range.
constexpr Int2 ROAR_SFX_EVERY_ATTACK_RANGE{3, 5};

static RandomizedTriggerCounter RoarCounter() {
    return {[] { return ROAR_SFX_EVERY_ATTACK_RANGE; }, {}};
}

class HeroHeliosHunterViewController : public HeroHeliosViewController {
public:
    static constexpr std::string_view SOUND_DEATH_1 = "hero_Slicer_death_1", SOUND_DEATH_2 = "hero_Slicer_death_2",
                                      SOUND_ATTACK_ROAR = "hero_Slicer_attack_roar";

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        HeroHeliosViewController::AfterInstantiateImpl(parentLogicObject);
        _roarSfxRandomTrigger.Reset();
    }
    // Each attack begins again with the first clip of the cycle, index 5.
    void StartAttackContinuousffectsImpl() override { _currentAttackIndex = 0; }
    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override {
        // The order of the tests matters. The counter advances on attacks alone, and the limiter
        // is asked just when the counter fires, so a refused roar has used up its turn.
        if (IsAttack(state) && _roarSfxRandomTrigger.Step() &&
            MasterAudioHelper::CanPlay(SoundCooldownLimiterMgr::SoundTag::HeroHeliosSlicer_RoarSfx))
            PlaySoundMasterAudio(SOUND_ATTACK_ROAR);
        return ChooseInCycle(state, SOUND_DEATH_1, SOUND_DEATH_2);
    }

private:
    RandomizedTriggerCounter _roarSfxRandomTrigger = RoarCounter();

    BOOST_DESCRIBE_CLASS(HeroHeliosHunterViewController, (HeroHeliosViewController), (), (), ())
};

class HeroHeliosReplicantViewController : public HeroHeliosViewController {
public:
    static constexpr int32_t ABILITY_ANIMATION_INDEX = 7;

    VfxInstantiatePropertiesHolderWithTr InfoUpgrade_UI_Vfx;

    void OnGUISetupImpl(MapObject* logicMapObject) override {
        HeroHeliosViewController::OnGUISetupImpl(logicMapObject);
        // The model is hidden at GUI setup, and InfoUpgrade_UI_Vfx takes its place once the 3D
        // setup is complete.
        ShowModel(false);
    }
    void OnUIRender3DSetupComplete() override {
        InfoUpgrade_UI_Vfx.CreateVfxAsyncAndForget(&GetSceneObject(), LifetimeToken());
    }
    void OnReleaseImpl() override {
        HeroHeliosViewController::OnReleaseImpl();
        // Undoes the hiding for the GUI. Without this, a view used again on the map would have no
        // visible model.
        ShowModel(true);
    }
    void OnAnimationChangeImpl(MapObject* parent) override {
        if (!parent) return;
        // While the perk is cast the clip is started directly and the base is not told of the
        // change. Other states go the usual way.
        if (parent->ObjStateIs<PerkCastingState>())
            PlayOutOfTurn(*this, ABILITY_ANIMATION_INDEX);
        else
            HeroHeliosViewController::OnAnimationChangeImpl(parent);
    }

    BOOST_DESCRIBE_CLASS(HeroHeliosReplicantViewController, (HeroHeliosViewController), (InfoUpgrade_UI_Vfx), (), ())
};

class HeroHeliosTectonicViewController : public HeroHeliosViewController { // He kneels for his ability, then stands up.
public:
    static constexpr int32_t ABILITY_IN_ANIMATION_INDEX = 12, ABILITY_OUT_ANIMATION_INDEX = 13;
    static constexpr std::string_view SOUND_DEATH_1 = "hero_Pulsecore_death_1",
                                      SOUND_DEATH_2 = "hero_Pulsecore_death_2";

    VfxInstantiatePropertiesHolderWithTr InfoUpgrade_UI_Vfx;

    void StartAttackContinuousffectsImpl() override { _currentAttackIndex = 0; }
    void OnStateChangedImpl(GameObjectState* state) override {
        const auto* wait = As<WaitWithTicksState>(state);
        const auto* hero = As<AttackerBattleMapObject>(ParentObject());
        // The standing up is timed backwards from the end of the wait, leaving the hero's attack
        // delay for it. With a period of 3000 ms and a delay of 800 it starts after 2.2 seconds.
        if (wait && hero)
            After(float(wait->MilliSecondsTicksPeriod - hero->DelayAfterSummonedUnitAttack()) / 1000, LifetimeToken(),
                  Owned(this, [this] { PlayOutOfTurn(*this, ABILITY_OUT_ANIMATION_INDEX); }));
    }
    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override {
        const MapObject* hero = ParentLogicObj();
        // The hero's own state is asked before the animation state passed in, so casting the perk
        // wins over whatever clip that would give.
        if (hero && hero->ObjStateIs<PerkCastingState>()) return ABILITY_IN_ANIMATION_INDEX;
        // While he waits the answer is -1, which is no clip of his, and ChooseInCycle is not
        // called, so neither the attack cycle nor a death sound is touched.
        return hero && hero->ObjStateIs<WaitWithTicksState>() ? -1 : ChooseInCycle(state, SOUND_DEATH_1, SOUND_DEATH_2);
    }
    void SetupAbilityStateForUIRender(bool abilityEnable) override {
        ShowModel(false);
        InfoUpgrade_UI_Vfx.CreateVfxAsyncAndForget(&GetSceneObject(), LifetimeToken());
    }
    void OnReleaseImpl() override {
        HeroHeliosViewController::OnReleaseImpl();
        // Brings back the model hidden by SetupAbilityStateForUIRender, so that it does not stay
        // hidden in later use.
        ShowModel(true);
    }

    BOOST_DESCRIBE_CLASS(HeroHeliosTectonicViewController, (HeroHeliosViewController), (InfoUpgrade_UI_Vfx), (), ())
};

// The replicant's twin drops from the sky, and attacks with its two guns in a cycle of four clips.
class ReplicantBotViewController : public DroppedUnitViewController {
public:
    static constexpr std::string_view SOUND_ATTACK = "hero_Twins_B_attack",
                                      SOUND_ATTACK_ROAR = "hero_Twins_B_attack_roar";
    static constexpr int32_t DEPLOY_FALLING_ANIMATION_INDEX = 12, DEPLOY_LANDING_ANIMATION_INDEX = 13,
                             ATTACK_ANIMATION_INDEX_MIN = 5, ATTACK_ANIMATION_INDEX_MAX = 8;

    VfxInstantiatePropertiesHolderWithTr ShotLeftVfxPropHolder, ShotRightVfxPropHolder;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        DroppedUnitViewController::AfterInstantiateImpl(parentLogicObject);
        _roarSfxRandomTrigger.Reset();
        Drop(DEPLOY_FALLING_ANIMATION_INDEX, DEPLOY_LANDING_ANIMATION_INDEX, DEPLOY_SHAKE_DURATION).Forget();
    }
    void StartAttackContinuousffectsImpl() override { _currentAttackIndex = ATTACK_ANIMATION_INDEX_MIN; }
    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override {
        // After clip 8 comes 5 again.
        const int32_t next =
            _currentAttackIndex >= ATTACK_ANIMATION_INDEX_MAX ? ATTACK_ANIMATION_INDEX_MIN : _currentAttackIndex + 1;
        const int32_t index = state == ATTACK ? std::exchange(_currentAttackIndex, next)
                                              : DroppedUnitViewController::GetAnimationIndexByState(state);
        // During the drop -1 is returned, so that a state change does not replace the falling and
        // landing clips. The index is worked out before this test, so an attack asked for during
        // the drop still moves the cycle on.
        return _isDeploy ? -1 : index;
    }
    void MakeShotLeft_FromAnimation() { Shoot(ShotLeftVfxPropHolder); }
    void MakeShotRight_FromAnimation() { Shoot(ShotRightVfxPropHolder); }

private:
    void Shoot(const VfxInstantiatePropertiesHolderWithTr& flash) {
        flash.CreateVfxAsyncAndForget(&GetSceneObject(), LifetimeToken());
        // In the GUI the counter is not advanced and the plain sound is always used. When the
        // counter fires on a map, the roar replaces the plain sound, so a roar refused by the
        // limiter leaves that shot silent.
        if (GuiNow() || !_roarSfxRandomTrigger.Step()) return PlaySoundMasterAudio(SOUND_ATTACK);
        if (MasterAudioHelper::CanPlay(SoundCooldownLimiterMgr::SoundTag::HeroHeliosTwins_UnitB_RoarSfx))
            PlaySoundMasterAudio(SOUND_ATTACK_ROAR);
    }

    RandomizedTriggerCounter _roarSfxRandomTrigger = RoarCounter();
    // This holds the clip index itself, 5 to 8, unlike the field of the same name in
    // HeroHeliosViewController, which holds an offset from 0 to 3.
    int32_t _currentAttackIndex = ATTACK_ANIMATION_INDEX_MIN;

    BOOST_DESCRIBE_CLASS(ReplicantBotViewController, (DroppedUnitViewController),
                         (ShotLeftVfxPropHolder, ShotRightVfxPropHolder, MakeShotLeft_FromAnimation,
                          MakeShotRight_FromAnimation),
                         (), ())
};

// ---- Their bullets

// A bullet starts in the hand of its hero, or else in the middle of its cell.
static std::optional<Vector3> StartOf(const EffectsControllerBase& view) {
    const MapObject* bullet = view.ParentLogicObj();
    // Without a logic object there is not even a cell to fall back on. On an empty result the
    // bouncing bullet keeps its former start, and the hunter's blade stays at its root.
    if (!bullet) {
        zoLog::Warn(&view, "HeroHeliosBullet: start point undefined");
        return {};
    }
    // The cast is empty for an owner whose view is of another family.
    // HeroHeliosGraderViewController is one of those, as it derives from HeroViewControllerBase
    // directly.
    if (const auto* hero =
            bullet->Owner ? As<HeroHeliosViewController>(bullet->Owner->EffectsController.Get()) : nullptr)
        return hero->GetShootPosition();
    // The cell's y becomes the world's z, and the halves lead to the middle: cell (4, 7) gives
    // (4.5, 0, 7.5).
    return Vector3{float(bullet->Position().x) + 0.5f, 0, float(bullet->Position().y) + 0.5f};
}

class HeroHeliosBulletViewController : public EffectsControllerBase { // It bounces to three targets, in three colours.
public:
    // Indexed by the number of the hit. The length of this array also limits how many targets are
    // flown to.
    static constexpr std::array HIT_VFX_PREFAB_SUFIX{"Blue", "Purple", "Red"};

    Handle<SceneObject> ShellObj;
    VfxSettings DamageVfxDesc;
    Switcher AnimatorVC;
    std::vector<Handle<TrailRenderer>> TrailRenderers;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        EffectsControllerBase::AfterInstantiateImpl(parentLogicObject);
        // OnAttackPlanned adds one before use, so the first target gets index 0.
        _currentAttackIndex = -1;
        _saveShotPos = StartOf(*this).value_or(_saveShotPos);
        Switch(ShellObj, true);
        PlayState(AnimatorVC, 0, /*instantly=*/true);
    }
    void OnDestroyImpl() override { Switch(ShellObj, false); }
    void OnAttackPlanned(int64_t damageAtTime, MapObject* object) override {
        const auto* target = As<BattleMapObject>(object);
        // An object that is no BattleMapObject is not counted, because the cast is tested before
        // the increment. A fourth target gives index 3, which is not below the size 3, and is
        // ignored.
        if (!target || ++_currentAttackIndex >= std::ssize(HIT_VFX_PREFAB_SUFIX)) return;
        // The first leg starts from the hand saved at setup, later ones from wherever the bullet
        // is now.
        const Vector3 from = _currentAttackIndex == 0 ? _saveShotPos : GetTransform().Position(),
                      to = target->DamagePosition();
        // Restarting the slot ends the leg before, so two flights do not pull at the same
        // transform.
        Fly(from, to, damageAtTime, _flight.Restart({LifetimeToken()})).Forget();
        for (const Handle<TrailRenderer>& trail : TrailRenderers) trail->Clear();
        // Clip 0 is already playing since AfterInstantiateImpl.
        if (_currentAttackIndex > 0) PlayState(AnimatorVC, _currentAttackIndex);
        const int64_t wait = damageAtTime - GameObjectState::Now();
        const std::optional<CancellationToken> map = VfxInstantiatePropertiesHolder::TryGetMapViewCancellationToken();
        // The flight has begun by now, so a hit that is overdue, has no effect set or has no map
        // loses its effect alone.
        if (wait < 0 || !DamageVfxDesc || !map) return;
        // The colour is part of the effect's name: a Name of "Hit" gives "HitBlue" for the first
        // target.
        const std::string name = DamageVfxDesc->Desc.Name + HIT_VFX_PREFAB_SUFIX[_currentAttackIndex];
        After(float(wait) / 1000, *map,
              [hit = DamageVfxDesc.Lock(), name, from, to, map] { // The hit outlives the view.
                  hit->CreateVfxAsync(name, to, LookRotation(AtHeight(to - from, 0)), Space::World, *map).Forget();
              });
    }

private:
    Task<> Fly(Vector3 from, Vector3 to, int64_t landsAt, CancellationToken token) {
        // The loop runs just while now is before landsAt, so the division below never meets zero.
        // A landing time already past moves nothing.
        for (const int64_t start = GameObjectState::Now(); GameObjectState::Now() < landsAt;
             co_await Frame::Next(token)) {
            const float share = float(GameObjectState::Now() - start) / float(landsAt - start);
            // A straight line with an arc of height 1 on top: halfway the sine is 1, and at both
            // ends it is 0. The last step comes before landsAt, so the view may stop a little
            // short of the target.
            GetTransform().SetPosition(Lerp(from, to, share) + Vector3{0, std::sin(share * Maths::Pi), 0});
        }
    }

    Vector3 _saveShotPos;
    int32_t _currentAttackIndex = -1;
    RunSlot _flight;

    BOOST_DESCRIBE_CLASS(HeroHeliosBulletViewController, (EffectsControllerBase),
                         (ShellObj, DamageVfxDesc, AnimatorVC, TrailRenderers), (), ())
};

class HeroHeliosGraderBulletViewController : public UnitViewControllerBase { // A beam stands before the hero.
public:
    static constexpr float OFFSET_BULLET_FORWARD_POSITION = 3, DELAY_PLAYBACK_SOUND_HIT = 0.24f;
    static constexpr std::string_view SOUND_HIT_NAME = "hero_Crackshot_Projectile_hit";
    static constexpr int32_t ANIMATION_INDEX_LOOP = 0, ANIMATION_INDEX_END = 1;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        UnitViewControllerBase::AfterInstantiateImpl(parentLogicObject);
        PlayState(AnimatorVC, ANIMATION_INDEX_LOOP, /*instantly=*/true);
        const MapObject* bullet = ParentLogicObj();
        if (!bullet) return;
        if (const Transform* facing = bullet->Owner ? bullet->Owner->RotationTransformBasic() : nullptr;
            facing && AnimatorVC) {
            // The animated child is moved 3 forward in local space and the root then takes the
            // owner's facing, so the beam ends up in front of the hero whichever way he looks.
            AnimatorVC->GetTransform().SetLocalPosition({0, 0, OFFSET_BULLET_FORWARD_POSITION});
            GetTransform().SetRotation(facing->Rotation());
        }
        // Equal bounds make a steady beat of 0.24 seconds in place of a random one.
        NowAndThen({DELAY_PLAYBACK_SOUND_HIT, DELAY_PLAYBACK_SOUND_HIT}, _hitSounds.Restart({LifetimeToken()}),
                   Owned(this, [this] {
                       PlaySoundMasterAudio(SOUND_HIT_NAME);
                       return 0.0f;
                   }));
    }
    void OnDestroyImpl() override {
        PlayState(AnimatorVC, ANIMATION_INDEX_END, /*instantly=*/true);
        // The view lives on while its end clip plays, so the hit sounds are stopped here and not
        // left to LifetimeToken.
        _hitSounds.Cancel();
        UnitViewControllerBase::OnDestroyImpl();
    }

private:
    RunSlot _hitSounds;

    BOOST_DESCRIBE_CLASS(HeroHeliosGraderBulletViewController, (UnitViewControllerBase), (), (), ())
};

void HeroHeliosHunterBulletViewController::OnStateChangedImpl(GameObjectState* state) {
    if (!LocalBulletTr) return;
    if (As<BulletState>(state)) return Slide();
    if (!As<SelfDestroyState>(state)) return;
    const auto* bullet = As<HunterBullet>(ParentObject());
    // There are two ways to end. Normally the blade vanishes and the damage effect appears where
    // it was. A bullet whose visual life is extended flies on, without that effect.
    if (!bullet || !bullet->ExtendBulletVisualLifeAfterDestroy()) {
        Switch(LocalBulletTr, false);
        return MakeDamageVfx(LocalBulletTr->Position());
    }
    LocalBulletTr->SetLocalPosition({});
    const Vector3 velocity = LocalBulletTr->Forward() * float(bullet->AttackSpeed());
    // The ramp serves as a two second clock, as its share is not used and the step comes from the
    // frame time: at an AttackSpeed of 10 the blade covers about 20 units. Taking over _motion
    // also ends a slide that would otherwise keep setting the blade's place.
    Ramp(2, _motion.Restart({LifetimeToken()}), [blade = LocalBulletTr, velocity](float) {
        blade->Translate(velocity * Time::Delta(), Space::World);
    }).Forget();
}

// The flight's seconds serve as the rate of the slide, not as its time.
void HeroHeliosHunterBulletViewController::Slide() {
    // The blade goes to the root first, so it has a sensible place even when there is no start to
    // slide from.
    LocalBulletTr->SetLocalPosition({});
    Switch(LocalBulletTr, true);
    const std::optional<Vector3> start = StartOf(*this);
    if (!start) return;
    LocalBulletTr->SetPosition(*start);
    const auto* bullet = As<HunterBullet>(ParentObject());
    // A fly time of 500 ms gives a rate of 0.5 and so a slide of 2 seconds, while 2000 ms gives
    // 0.5 seconds. Times below 1 use the constant, which also keeps zero out of the division.
    const float rate =
        bullet && bullet->BulletStateFlyTime() >= 1 ? float(bullet->BulletStateFlyTime()) / 1000 : BULLET_OFFSET_SPEED;
    // The world position set above is read back as a local offset, and that offset shrinks to
    // nothing: at a share of 0.25 three quarters of it remain. The blade thus leaves the hand and
    // joins the path of its root.
    Ramp(1 / rate, _motion.Restart({LifetimeToken()}),
         [blade = LocalBulletTr, hand = LocalBulletTr->LocalPosition()](float share) {
             SetPlace(blade, hand * (1 - share));
         })
        .Forget();
    PlaySoundMasterAudio(SOUND_ATTACK);
}

void HeroHeliosHunterBulletViewController::MakeDamageVfx(const Vector3& position) {
    // A second call within the timeout gives neither sound nor effect. The lock is set even when
    // there is no blade to take a direction from.
    if (Time::Now() < _lockedUntil) return;
    _lockedUntil = Time::Now() + LOCK_DAMAGE_VFX_CREATE_TIMEOUT_IN_MS / 1000.0f;
    PlaySoundMasterAudio(SOUND_HIT);
    if (LocalBulletTr) MakeVfxAt(DamageVfxDesc, position, LookRotation(LocalBulletTr->Forward()), LifetimeToken());
}

// A view class added here must join this list too, or it is not registered with the others.
static const AllRegistered<
    HeroHeliosHunterBulletViewController, HeroHeliosViewController, HeroHeliosGraderViewController,
    HeroHeliosHunterViewController, HeroHeliosReplicantViewController, HeroHeliosTectonicViewController,
    ReplicantBotViewController, HeroHeliosBulletViewController, HeroHeliosGraderBulletViewController>
    registered;

} // namespace orvanta
