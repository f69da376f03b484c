/*
 * Shows the shots of three views: a bullet that draws lightning from one target to the next, a
 * unit that alternates its guns and jumps on jets, and a unit that fires bursts from both hands.
 * The methods ending in _fromAnimation are listed for reflection and read the current target or
 * attack data when they are called. Effects that last many frames run as coroutines in a RunSlot,
 * through which a new start or a teardown can cancel them.
 */
#include "battle/combat/AttackerBattleMapObject.h"
#include "battle/combat/BattleMapObject.h"
#include "battle/objects/MapObject.h"
#include "battle/units/Unit.h"
#include "core/scene/TransformHelper.h"
#include "engine/motion/Animator.h"
#include "visuals/cannon/Lightning.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/controllers/EffectsControllerWithAnimator.h"
#include "visuals/controllers/UnitViewControllerBase.h"
#include "visuals/controllers/ViewSteps.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"
#include "visuals/machines/RaptorShotMuzzleMgr.h"
#include "visuals/projectiles/RocketChargeBaseViewController.h"
#include "visuals/projectiles/RocketProjectileFactory.h"
#include "visuals/units/ZeusViewController.h"

namespace orvanta {

class ZeusBulletViewController : public EffectsControllerBase { // Each arc starts where the one before has ended.
public:
    VfxInstantiatePropertiesHolderWithTr LightningVfxDescWithTr, LightningHeroVfxDescWithTr;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        EffectsControllerBase::AfterInstantiateImpl(parentLogicObject);
        const MapObject* owner = ParentLogicObj() ? ParentLogicObj()->Owner.Get() : nullptr;
        const auto* zeus = owner ? As<ZeusViewController>(owner->EffectsController.Get()) : nullptr;
        // The target's flight decides which shot point of the owner is used. Without an owner, a
        // Zeus view or a target there is no hand, and the first arc starts at the bullet's own
        // position.
        const Handle<Transform> hand =
            zeus && zeus->Target() ? (zeus->Target()->IsFlying() ? zeus->ShotFlyPoint : zeus->ShotPoint) : nullptr;
        _startPosition = hand ? hand->Position() : GetTransform().Position();
    }
    void OnTargetChangeImpl(AttackerBattleMapObject* attacker) override {
        if (!attacker || !Target()) return;
        const Unit* bullet = AsUnit(ParentLogicObj());
        // A bullet whose logic object is not a unit gets the plain arc, like one that is not a
        // hero.
        const auto& arc = bullet && bullet->IsHero() ? LightningHeroVfxDescWithTr : LightningVfxDescWithTr;
        // The end point is captured now, because the target may be another one by the time the
        // effect is ready.
        arc.CreateVfxAsyncAndForget(
            LifetimeToken(), Owned(this, [this, end = Target()->DamagePointWorldPos()](Handle<SceneObject> made) {
                // The start moves on only when an arc has been made. With targets A and then B,
                // the first arc runs from the hand to A and leaves A as the start, so the second
                // runs from A to B.
                made->GetTransform().SetPosition(std::exchange(_startPosition, end));
                if (auto* bolt = made->GetComponent<Lightning>()) bolt->Setup(end);
            }));
    }

private:
    Vector3 _startPosition;

    BOOST_DESCRIBE_CLASS(ZeusBulletViewController, (EffectsControllerBase),
                         (LightningVfxDescWithTr, LightningHeroVfxDescWithTr), (), ())
};

// It fires left and right in turn, sends rockets at what flies, and jumps over walls on two jets.
class MarauderViewController : public UnitViewControllerBase {
public:
    static constexpr float MAX_JETS_POVER = 1.2f;
    // Indices 0 and 1 are played on the ability effect, while the others are clips of the unit
    // itself.
    static constexpr int32_t JUMP_IN_INDEX_ANIMATION = 7, JUMP_OUT_INDEX_ANIMATION = 9,
                             ATTACK_RIGHT_ANIMATION_INDEX = 4, ATTACK_LEFT_ANIMATION_INDEX = 5,
                             ABILITY_FADE_IN_ANIMATION_INDEX = 0, ABILITY_FADE_OUT_ANIMATION_INDEX = 1;

    Handle<Transform> ShotPointLeft, ShotPointRight, JetBoneLeft, JetBoneRight;
    VfxSettings ShotGroundVfxPropHolder, JetsVfxPropHolder;
    VfxInstantiatePropertiesHolderWithTr AttackAirVfxPropHolderWithTr;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        UnitViewControllerBase::AfterInstantiateImpl(parentLogicObject);
        _isJump = _alreadyStartJumpInAnimation = false;
        // The first side is random, so a group of these units need not begin with the same gun.
        _attackSide = Random::Range(0, 2) == 0;
        // An aura that is already held is kept, so a second call does not add another.
        if (!IsBattleOnScreen() || _abilityVfxHolder) return;
        const VfxInstantiateProperties aura{.Name = "MarauderAbilityAOE",
                                            .ParentTransform = &GetTransform(),
                                            .LinkToParent = true,
                                            .UseParentOrientation = true,
                                            .UseAutoDisable = false};
        // The fade-in waits for the callback, because there is no object to play it on until the
        // effect has been made.
        HoldVfx(aura, LifetimeToken(), _abilityVfxHolder, Owned(this, [this](Handle<SceneObject>) {
                    PlayStateOf(_abilityVfxHolder, ABILITY_FADE_IN_ANIMATION_INDEX);
                }));
    }
    void OnDestroyImpl() override {
        PlayStateOf(_abilityVfxHolder, ABILITY_FADE_OUT_ANIMATION_INDEX);
        UnitViewControllerBase::OnDestroyImpl();
    }
    void OnReleaseImpl() override {
        ClearVfx(_abilityVfxHolder);
        ClearJets();
        UnitViewControllerBase::OnReleaseImpl();
    }
    void OnStartAboveWallImpl(MapObject* obj) override {
        // A new jump may begin while the flames of the last one still burn, so those are removed
        // before the slot starts again.
        ClearJets();
        _isJump = true;
        if (JetsVfxPropHolder) JetsTask(_jets.Restart({LifetimeToken()})).Forget();
    }
    // The jets are left alone here: they burn until the animator's curve falls back to zero, which
    // can be later than the end of the wall.
    void OnStopAboveWallImpl(MapObject* obj) override { _isJump = false; }
    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override {
        // Choosing the clip also flips the side: with _attackSide true the right clip is returned
        // and the field becomes false. Each request for an attack clip therefore counts as a turn.
        if (state == STANDART_ANIMATION_STATE_ENUM::ATTACK)
            return std::exchange(_attackSide, !_attackSide) ? ATTACK_RIGHT_ANIMATION_INDEX
                                                            : ATTACK_LEFT_ANIMATION_INDEX;
        if (state == STANDART_ANIMATION_STATE_ENUM::MOVE) {
            // The exchange stores the present jump state and returns the one before. Over a jump,
            // the first MOVE request gives 7, later ones give -1, and the first after the landing
            // gives 9.
            const bool wasInAir = std::exchange(_alreadyStartJumpInAnimation, _isJump);
            if (_isJump) return wasInAir ? -1 : JUMP_IN_INDEX_ANIMATION;
            if (wasInAir) return JUMP_OUT_INDEX_ANIMATION;
        }
        return UnitViewControllerBase::GetAnimationIndexByState(state);
    }
    void MakeShot_fromAnimation() { // The side has changed since this clip was chosen.
        if (!ShotTarget(*this)) return;
        // The test is reversed because of that flip: a right clip has left the field false, so
        // false picks the right gun.
        const Handle<Transform> gun = _attackSide ? ShotPointLeft : ShotPointRight;
        FireBullet(*this, "MarauderProjectile_ground", gun, /*withDirection=*/true);
        MakeVfx(ShotGroundVfxPropHolder, gun, nullptr, LifetimeToken());
    }
    void MakeShotAir_fromAnimation() {
        if (AttackContextData attack; TryGetAttackContextData(attack))
            RocketProjectileFactory::Create(AttackAirVfxPropHolderWithTr, attack);
    }

private:
    // Waits for the animator's curve to rise above zero, follows it frame by frame, and clears the
    // jets when it drops back. The first wait is needed because the curve may still be zero when
    // the jump starts; the second loop alone would then end at once and remove the jets.
    Task<> JetsTask(CancellationToken token) {
        static const int32_t JETS_CURVE_PROP_ID = Animator::Id("JetsCurve");
        HoldVfx(VfxOn(JetsVfxPropHolder->Desc, &GetTransform(), *this), token, _jetsVfxHolder,
                Owned(this, [this](Handle<SceneObject>) {
                    HangFlames(JetBoneLeft.Get(), JetBoneRight.Get());
                    // The flames have no size until the curve rises, so they do not show at full
                    // scale before the jump clip lifts off.
                    SizeFlames(0);
                }));
        while (AnimatorFloat(*this, JETS_CURVE_PROP_ID) <= 0) co_await Frame::Next(token);
        for (; AnimatorFloat(*this, JETS_CURVE_PROP_ID) > 0; co_await Frame::Next(token))
            SizeFlames(AnimatorFloat(*this, JETS_CURVE_PROP_ID));
        ClearJets();
    }
    // A null bone hangs the flame under the effect's own transform, so one method both attaches
    // the flames to the unit and takes them back.
    void HangFlames(Transform* left, Transform* right) const {
        const auto* jets = PartOf<MarauderJetsPropHolder>(_jetsVfxHolder);
        if (!jets) return;
        TransformHelper::LinkAndResetTransform(left ? left : &jets->GetTransform(), jets->JetBoneLeft.Get());
        TransformHelper::LinkAndResetTransform(right ? right : &jets->GetTransform(), jets->JetBoneRight.Get());
    }
    void SizeFlames(float length) const {
        const auto* jets = PartOf<MarauderJetsPropHolder>(_jetsVfxHolder);
        if (!jets) return;
        // The width is looked up at the share of the greatest length: a length of 0.6 reads the
        // curve at 0.6 / 1.2 = 0.5. At zero the curve is not read, so a flame has no width left
        // either.
        const float width =
            length > 0 ? jets->WidthDependingOnLengthAnimationCurve.Evaluate(length / MAX_JETS_POVER) : 0;
        for (const auto& flame : {jets->JetBoneLeft, jets->JetBoneRight}) SetScale(flame, {width, length, width});
    }
    // The order matters: the task stops first so that it no longer sizes the flames, then they
    // return to the effect, and only then is the holder cleared. Flames still under the unit's
    // bones would not belong to the effect's hierarchy at that point. JetsTask also calls this, as
    // its last step.
    void ClearJets() {
        _jets.Cancel();
        HangFlames(nullptr, nullptr);
        ClearVfx(_jetsVfxHolder);
    }

    Ref<VfxHolder> _abilityVfxHolder, _jetsVfxHolder;
    bool _isJump = false, _alreadyStartJumpInAnimation = false, _attackSide = false;
    RunSlot _jets;

    BOOST_DESCRIBE_CLASS(MarauderViewController, (UnitViewControllerBase),
                         (ShotPointLeft, ShotPointRight, JetBoneLeft, JetBoneRight, ShotGroundVfxPropHolder,
                          JetsVfxPropHolder, AttackAirVfxPropHolderWithTr, MakeShot_fromAnimation,
                          MakeShotAir_fromAnimation),
                         (), ())
};

class RaptorViewController : public UnitViewControllerBase { // A burst is many flashes of each hand, some with tracers.
public:
    static constexpr std::string_view RAPTOR_SHOT_BURST_SOUND_NAME = "raptor_shotBurst";

    Handle<Transform> ShotHandTransformL, ShotHandTransformR, RocketShotPoint;
    Handle<RaptorPropHolder> Holder;
    VfxSettings RocketVfxPropHolder;
    VfxInstantiateProperties DestroyExplosionVfx;

    void OnDestroyImpl() override {
        MakeVfx(DestroyExplosionVfx, {});
        // A burst runs on its own clock, so without this the hands could go on flashing after the
        // unit is destroyed.
        _burst.Cancel();
        UnitViewControllerBase::OnDestroyImpl();
    }
    void StartGunBurst_fromAnimation() {
        PlaySoundMasterAudio(RAPTOR_SHOT_BURST_SOUND_NAME, /*asGUI=*/false);
        // Both hands share one token, so a single cancel or restart stops the pair.
        const CancellationToken token = _burst.Restart({LifetimeToken()});
        // The coroutine reads Holder without testing it, so a burst starts only when it is set.
        for (const auto& hand : {ShotHandTransformL, ShotHandTransformR})
            if (hand && Holder) GunBurst(hand, token).Forget();
    }
    void RocketMakeShot_fromAnimation() {
        if (AttackContextData attack; TryGetAttackContextData(attack))
            RocketProjectileFactory::Create({RocketVfxPropHolder, RocketShotPoint}, attack);
    }

private:
    Task<> GunBurst(Handle<Transform> hand, CancellationToken token) {
        // Random first delays put the hands out of step with each other; after the first flash
        // both use the same fixed period.
        float toFlash = Random::Range(0.0f, Holder->NextShootPeriod),
              toTracer = Random::Range(0.0f, Holder->NextTrailShootPeriod);
        bool isTracerDue = false;
        for (float left = Holder->GunBurstTimelenght; left > 0; co_await Frame::Next(token)) {
            left -= Time::Delta();
            // This clock does not fire by itself. It marks a tracer as due, and the next flash
            // carries it and clears the mark, so several that fall due between two flashes become
            // one.
            if ((toTracer -= Time::Delta()) <= 0) {
                isTracerDue = true;
                toTracer = Holder->NextTrailShootPeriod;
            }
            if ((toFlash -= Time::Delta()) > 0) continue;
            RaptorShotMuzzleMgr::MakeShot(hand->Position(), hand->Forward(), Holder->ShotIndex,
                                          std::exchange(isTracerDue, false));
            // The full period starts again from this frame, and a frame makes at most one flash.
            // With a period of 0.05 and frames of 0.03, a flash comes every second frame, 0.06
            // apart.
            toFlash = Holder->NextShootPeriod;
        }
    }

    RunSlot _burst;

    BOOST_DESCRIBE_CLASS(RaptorViewController, (UnitViewControllerBase),
                         (ShotHandTransformL, ShotHandTransformR, RocketShotPoint, Holder, RocketVfxPropHolder,
                          DestroyExplosionVfx, StartGunBurst_fromAnimation, RocketMakeShot_fromAnimation),
                         (), ())
};

static const AllRegistered<ZeusBulletViewController, MarauderViewController, RaptorViewController> registered;

} // namespace orvanta
