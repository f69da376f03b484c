// Small flyers whose heads turn to their targets: the dragonflies of Ares and Moros, and the zerg fly.
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "battle/buildings/ShipBuilderMapObject.h"
#include "battle/combat/AttackerBattleMapObject.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/skins/SkinsHelper.h"
#include "views/base/BuilderMapView.h"
#include "views/battle/BattleMapView.h"
#include "visuals/controllers/ViewTools.h"

namespace orvanta {

using enum STANDART_ANIMATION_STATE_ENUM;

namespace {

// Every turn goes through the one slot _turn, so a new turn ends the one before it and two never
// pull at the head together. A caller passes its lifetime token, which ends the turn with the
// view.
class HeadTurner { // A turn takes a second, and eases out.
public:
    // Turns the head in world space towards the target's damage point. With no target it goes back
    // to rest instead; with no head ToRest does nothing.
    void ToTarget(const Handle<Transform>& head, Handle<BattleMapObject> target, bool follows, CancellationToken life) {
        if (!head || !target) return ToRest(head, life);
        // The step outlives this call, so it holds its own handles and a first aim. With follows
        // off, that first aim serves for the whole turn.
        const auto step = [head, target, follows, aim = AimOf(*head, *target)](float share) mutable {
            // If the target goes away during the turn, the last aim is kept and the head still
            // finishes its move.
            if (follows && target) aim = AimOf(*head, *target);
            // The lerp starts from where the head is now, not from where the turn began, and that
            // makes the easing. With shares of 0.25, 0.5, 0.75 and 1, roughly 75, 37.5, 9 and 0
            // percent of the angle remain.
            head->SetRotation(Lerp(head->Rotation(), aim, share));
        };
        Ramp(1, _turn.Restart({life}), step).Forget();
    }

    // Works on the local rotation, so the head comes back into line with its parent even while the
    // body itself turns.
    void ToRest(const Handle<Transform>& head, CancellationToken life) {
        if (head)
            Ramp(1, _turn.Restart({life}), [head](float share) {
                head->SetLocalRotation(Lerp(head->LocalRotation(), Quaternion(), share));
            }).Forget();
    }

    void Reset(const Handle<Transform>& head) {
        // Cancelled first, or a turn still running would move the head away from rest on its next
        // step.
        _turn.Cancel();
        TurnToRest(head);
    }

private:
    // Gives a world rotation, which is why ToTarget sets the world rotation while ToRest sets the
    // local one.
    static Quaternion AimOf(const Transform& head, const BattleMapObject& target) {
        return LookRotation(target.DamagePosition() - head.Position());
    }

    RunSlot _turn;
};

// Sets the world position, not the local one: the explosion happens in the air, and its collision
// plane would otherwise hang at that height. An effect without such a child is left as it is.
void PinCollisionsToGround(const SceneObject& explosion) {
    if (Transform* plane = explosion.GetTransform().FindChild("CollisionTransform")) plane->SetPosition({});
}

} // namespace

// Shared part of the two dragonflies. A change of target aims the head, and a request for the clip
// of a state other than ATTACK sends it home. Death adds the explosion.
class TurningDragonflyViewController : public UnitViewControllerBase {
public:
    Handle<Transform> TargetingLocator;
    VfxInstantiateProperties ExplosionVfxDesc;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        UnitViewControllerBase::AfterInstantiateImpl(parentLogicObject);
        _head.Reset(TargetingLocator);
    }

    void OnReleaseImpl() override {
        _head.Reset(TargetingLocator);
        UnitViewControllerBase::OnReleaseImpl();
    }

    // The aim is taken once, when the target changes; a target that moves later is not followed.
    // Losing the target brings the head to rest.
    void OnTargetChangeImpl(AttackerBattleMapObject* attacker) override {
        _head.ToTarget(TargetingLocator, Target(), /*follows=*/false, LifetimeToken());
    }

    // The lookup of the clip also serves as the signal that the state has changed, so each call
    // has effects and is not a plain query.
    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override {
        if (state != ATTACK) _head.ToRest(TargetingLocator, LifetimeToken());
        // Stays null for other states and for an unnamed effect, and the condition also covers a
        // creation that gave nothing.
        if (SceneObject* explosion =
                state == DEATH && !ExplosionVfxDesc.Name.empty() ? ExplosionVfxDesc.CreateVFX() : nullptr)
            PinCollisionsToGround(*explosion);
        return UnitViewControllerBase::GetAnimationIndexByState(state);
    }

private:
    HeadTurner _head;

    BOOST_DESCRIBE_CLASS(TurningDragonflyViewController, (UnitViewControllerBase), (TargetingLocator, ExplosionVfxDesc),
                         (), ())
};

class AresDragonflyViewController : public TurningDragonflyViewController {
public:
    Handle<Transform> ShotTr;
    VfxInstantiateProperties ShotMuzzleVfxDesc;

    // Listed in the class description below, so it can be reached by name. The muzzle flash is
    // made only while there is a target to shoot at.
    void MakeShot_fromAnimation() {
        FireBullet(*this, "AresDragonflyProjectile", ShotTr, /*withDirection=*/false);
        if (ShotTarget(*this)) MakeVfx(ShotMuzzleVfxDesc, LifetimeToken());
    }

    BOOST_DESCRIBE_CLASS(AresDragonflyViewController, (TurningDragonflyViewController),
                         (ShotTr, ShotMuzzleVfxDesc, MakeShot_fromAnimation), (), ())
};

class MorosDragonflyViewController : public TurningDragonflyViewController { // It is golden when its ship is.
public:
    static constexpr int32_t GoldSkin = 18;
    static constexpr float AttackTime = 1.5f;

    Handle<Transform> AttackLocator, TrMainLaser;
    AnimationCurve AttackCurve;
    Handle<SceneObject> GoLaser, MorosDragonflyDefault, MorosDragonflyGold;
    // The inverse of the laser's length at scale 1: 0.1 stands for a laser 10 units long.
    float OneDivideByMainLaserLengthDefault = 0.1f;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        TurningDragonflyViewController::AfterInstantiateImpl(parentLogicObject);
        StopAttack();
        const bool isGold = ShipSkin() == GoldSkin;
        Switch(MorosDragonflyGold, isGold);
        Switch(MorosDragonflyDefault, !isGold);
        // Replaces whatever name the description held, so the explosion matches the model shown.
        // It has to be set before death, when the base class reads it.
        ExplosionVfxDesc.Name = isGold ? "MorosDragonflyExplosionGold" : "MorosDragonflyExplosionDefault";
        if (Animator* animator = AnimatorOf(*this)) animator->Play("Idle", Random::Unit()); // They do not flap in step.
    }

    void OnReleaseImpl() override {
        StopAttack();
        TurningDragonflyViewController::OnReleaseImpl();
    }

    // Ends the lunge and the laser before the base class sends the head back to rest.
    void OnTargetChangeImpl(AttackerBattleMapObject* attacker) override {
        if (!Target()) StopAttack();
        TurningDragonflyViewController::OnTargetChangeImpl(attacker);
    }

    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override {
        if (state == ATTACK) MakeShot().Forget();
        return TurningDragonflyViewController::GetAnimationIndexByState(state);
    }

private:
    // In a battle or replay the attacker's ship decides, elsewhere the ship in the base. With no
    // ship to ask the result is 0, which is not GoldSkin, so the default model shows.
    static int32_t ShipSkin() {
        const AppViews& views = *StaticDependenciesHolder::AppViews;
        if (const BattleMapView* battle = views.BattleMapView();
            battle && StaticDependenciesHolder::AppGlobalState->BattleOrReplay())
            return battle->AttackerShip ? battle->AttackerShip->SkinClass : 0;
        const BuilderMapView* base = views.CityMapView();
        return base && base->Ship
                   ? SkinsHelper::GetSkinForObj(std::to_string(base->Ship->ObjectId()), /*checkVisit=*/true)
                   : 0;
    }

    // The ramp is cancelled before the parts are put back, since one more step would move the
    // locator or light the laser again.
    void StopAttack() {
        _attack.Cancel();
        if (AttackLocator) AttackLocator->SetLocalPosition({});
        Switch(GoLaser, false);
    }

    Task<> MakeShot() {
        // The shot keeps the target it began with. If that goes away, the laser goes out but the
        // body finishes its move along the curve.
        const Handle<BattleMapObject> target = Target();
        co_await Ramp(AttackTime, _attack.Restart({LifetimeToken()}), [&](float share) {
            if (AttackLocator) AttackLocator->SetLocalPosition({0, 0, AttackCurve.Evaluate(share)});
            // The laser burns for the first half of the attack, 0.75 of its 1.5 seconds.
            const bool fires = share < 0.5f && target;
            Switch(GoLaser, fires);
            // Scales the laser to reach the target: at 25 units with the factor 0.1 the scale is
            // 2.5. It is uniform, so the beam grows thicker as well as longer.
            if (fires && TrMainLaser)
                TrMainLaser->SetLocalScale(Uniform(Length(target->DamagePosition() - TrMainLaser->Position()) *
                                                   OneDivideByMainLaserLengthDefault));
        });
        StopAttack();
    }

    RunSlot _attack;

    BOOST_DESCRIBE_CLASS(MorosDragonflyViewController, (TurningDragonflyViewController),
                         (AttackLocator, TrMainLaser, AttackCurve, GoLaser, MorosDragonflyDefault, MorosDragonflyGold,
                          OneDivideByMainLaserLengthDefault),
                         (), ())
};

class FlyViewController : public EffectsControllerWithAnimator { // It lunges at its target.
public:
    // AttackSoundDelay is compared with a share of the attack, which equals seconds only because
    // ATTACK_TIME is 1. The negative offset makes the fly stop one unit short of the target.
    static constexpr float ATTACK_TIME = 1, AttackSoundDelay = 0.1f, OFFSET_FOR_DISTANCE_ON_ATTACK = -1;

    Handle<Transform> TargetingLocator, AttackLocator;
    AnimationCurve AttackCurve;
    std::vector<Handle<Renderer>> HideRenderer;
    VfxInstantiateProperties ExplosionVfxDesc;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        EffectsControllerWithAnimator::AfterInstantiateImpl(parentLogicObject);
        _head.Reset(TargetingLocator);
        StopAttackCts();
    }

    void OnReleaseImpl() override {
        // The explosion hides these renderers; without this a view used again would stay
        // invisible.
        orvanta::EnableRenderers(HideRenderer, true);
        _head.Reset(TargetingLocator);
        StopAttackCts();
        EffectsControllerWithAnimator::OnReleaseImpl();
    }

    void OnTargetChangeImpl(AttackerBattleMapObject* attacker) override {
        if (!Target()) StopAttackCts();
        // Unlike the dragonflies, the fly keeps correcting its aim during the turn.
        _head.ToTarget(TargetingLocator, Target(), /*follows=*/true, LifetimeToken());
    }

    // Each attack state starts a new lunge. Leaving the attack turns only the head back: a lunge
    // under way runs to its end unless the target is lost.
    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override {
        if (IsAttack(state))
            MakeShot().Forget();
        else
            _head.ToRest(TargetingLocator, LifetimeToken());
        return EffectsControllerWithAnimator::GetAnimationIndexByState(state);
    }

    void MakeExplosion_fromAnimation() {
        // The body is hidden only once the explosion has been made, so there is no moment with
        // neither of them in sight.
        MakeVfx(ExplosionVfxDesc, LifetimeToken(), Owned(this, [this](Handle<SceneObject> explosion) {
                    PinCollisionsToGround(*explosion);
                    orvanta::EnableRenderers(HideRenderer, false);
                }));
    }

private:
    void StopAttackCts() {
        _attack.Cancel();
        if (AttackLocator) AttackLocator->SetLocalPosition({});
    }

    Task<> MakeShot() {
        StopAttackCts();
        const Handle<BattleMapObject> target = Target();
        if (!target || !TargetingLocator || !AttackLocator) co_return;
        bool wasHeard = false;
        co_await Ramp(ATTACK_TIME, _attack.Restart({LifetimeToken()}), [&](float share) {
            if (!target) return;
            // The exchange lets the sound play once per lunge, on the first step at or past the
            // delay.
            if (share >= AttackSoundDelay && !std::exchange(wasHeard, true)) PlaySoundMasterAudio("zerg_fly_attack");
            // Measured anew on each step, so the lunge keeps up with a moving target. At 6 units
            // the reach is 5; at 0.4 it is held at 0, where a negative reach would throw the fly
            // backwards.
            const float reach = std::max(
                Length(target->DamagePosition() - TargetingLocator->Position()) + OFFSET_FOR_DISTANCE_ON_ATTACK, 0.0f);
            AttackLocator->SetLocalPosition({0, 0, reach * AttackCurve.Evaluate(share)});
        });
        StopAttackCts();
    }

    HeadTurner _head;
    RunSlot _attack;

    BOOST_DESCRIBE_CLASS(FlyViewController, (EffectsControllerWithAnimator),
                         (TargetingLocator, AttackLocator, AttackCurve, HideRenderer, ExplosionVfxDesc,
                          MakeExplosion_fromAnimation),
                         (), ())
};

static const AllRegistered<TurningDragonflyViewController, AresDragonflyViewController, MorosDragonflyViewController,
                           FlyViewController>
    registered;

} // namespace orvanta
