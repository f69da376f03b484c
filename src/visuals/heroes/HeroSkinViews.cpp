// Heroes that add to their clips only shots, flashes and the objects of their abilities.
#include "battle/combat/BattleMapObject.h"
#include "visuals/animation/UVAnimationMover.h"
#include "visuals/controllers/BuildingViewController.h"
#include "visuals/controllers/HeroViewControllerBase.h"
#include "visuals/controllers/ViewTools.h"
#include "visuals/heroes/VodedEffects.h"
#include "visuals/projectiles/HeroUnitBulletBaseViewController.h"

namespace orvanta {

using Cloaked = HeroWithCloakViewControllerBase;
using FirstStriker = HeroWithFirstAttackViewControllerBase;

// Shows a pooled effect at a place with that place's rotation. The offset is in the local space of
// the place, so it turns with it. With follows left null the effect is given no transform to go
// along with.
static void ShowAt(const Component& view, const std::string& effect, float seconds, const Transform& place,
                   Transform* follows = nullptr, const Vector3& offset = {}) {
    PooledEffect{.Code = effect,
                 .Position = place.ToWorldPoint(offset),
                 .Rotation = place.Rotation(),
                 .TargetId = view.InstanceId(),
                 .Follows = follows,
                 .Seconds = seconds}
        .Show();
}

class AresHeroViewController : public Cloaked { // His gun charges before each shot.
public:
    VfxInstantiateProperties PrewarmShotVfxDesc, ShotMuzzleVfxDesc;
    Handle<Transform> ShotTr;

    void OnReleaseImpl() override {
        Cloaked::OnReleaseImpl();
        ClearPrewarm();
    }

    // Clears the previous charge first, so that a clip repeating this event does not overwrite a
    // holder that is still showing. An empty effect name means the model has no charge effect.
    void MakePrewarm_fromAnimation() {
        ClearPrewarm();
        if (!PrewarmShotVfxDesc.Name.empty())
            PrewarmShotVfxDesc
                .CreateVFXHolderAsync(_prewarm.Restart({LifetimeToken(), DestroyToken()}),
                                      Owned(this, [this](Ref<VfxHolder> made) { m_projectilePrewarmHolder = made; }))
                .Forget();
    }

    // The charge ends here even when there is no target. The muzzle flash is tied to a target,
    // whereas FireBullet is called without that test.
    void MakeShot_fromAnimation() {
        ClearPrewarm();
        FireBullet(*this, "HeroAresProjectile", ShotTr, /*withDirection=*/false);
        if (ShotTarget(*this)) MakeVfxNow(ShotMuzzleVfxDesc);
    }

    // Covers both stages of a charge: a creation still under way is cancelled, and a holder
    // already stored is cleared. Doing only the second would let a late creation store its holder
    // after the shot.
    void ClearPrewarm() {
        _prewarm.Cancel();
        ClearVfx(m_projectilePrewarmHolder);
    }

private:
    RunSlot _prewarm;
    Ref<VfxHolder> m_projectilePrewarmHolder;

    BOOST_DESCRIBE_CLASS(AresHeroViewController, (Cloaked),
                         (PrewarmShotVfxDesc, ShotMuzzleVfxDesc, ShotTr, MakePrewarm_fromAnimation,
                          MakeShot_fromAnimation, ClearPrewarm),
                         (), ())
};

class C4XHeroViewController : public FirstStriker {
public:
    std::string AttackFXName, DeathFXName;
    float AttackFXTimelenght = 0, DeathFXTimelenght = 0;

    // The death effect is given no transform to follow, so it is placed once where the model
    // stands and does not depend on the model afterwards.
    void OnDestroyImpl() override {
        FirstStriker::OnDestroyImpl();
        MakeFX(DeathFXName, DeathFXTimelenght);
    }

    void MakeAttackFX_fromAnimation() { MakeFX(AttackFXName, AttackFXTimelenght); }

private:
    void MakeFX(const std::string& name, float seconds) {
        // A view without a model root shows nothing, as there is no place to take the position
        // from.
        if (const Transform* model = ModelRootOf(*this)) ShowAt(*this, name, seconds, *model);
    }

    BOOST_DESCRIBE_CLASS(C4XHeroViewController, (FirstStriker),
                         (AttackFXName, DeathFXName, AttackFXTimelenght, DeathFXTimelenght, MakeAttackFX_fromAnimation),
                         (), ())
};

class VodedHeroplaceViewController : public BuildingViewController {
public:
    Handle<VodedGunEffectViewController> GunEffectController;

    void OnReleaseImpl() override {
        BuildingViewController::OnReleaseImpl();
        // Hands over null in place of the damage point that an attack set, so the gun effect is
        // not left with a target from before the release.
        if (GunEffectController) GunEffectController->SetupTargetMode(/*isUnit=*/true, nullptr);
    }

    void StartAttackRepeatableEffectsImpl() override {
        BuildingViewController::StartAttackRepeatableEffectsImpl();
        // The parent may be missing or not be a BattleMapObject; As then gives null and the gun
        // effect keeps its mode.
        if (const auto* place = As<BattleMapObject>(ParentObject()); place && GunEffectController)
            GunEffectController->SetupTargetMode(/*isUnit=*/true, place->DamagePoint());
    }

    BOOST_DESCRIBE_CLASS(VodedHeroplaceViewController, (BuildingViewController), (GunEffectController), (), ())
};

class HeroDestroyerViewController : public HeroViewControllerBase { // He fires with each hand in turn.
public:
    VfxInstantiatePropertiesHolderWithTr ShotFlashVfxPropHolderWithTr_L, ShotFlashVfxPropHolderWithTr_R;
    Handle<Transform> RightShotTr, LeftShotTr;

    // These two events only choose the hand. They have to come before the bullet is created,
    // because HeroDestroyerBulletViewController reads GetShootPosition at that moment. Until the
    // first event the left hand counts.
    void SetShotPointL_FromAnimation() { _isRightHandAttackNow = false; }
    void SetShotPointR_FromAnimation() { _isRightHandAttackNow = true; }
    void MakeShotL_FromAnimation() { Flash(ShotFlashVfxPropHolderWithTr_L); }
    void MakeShotR_FromAnimation() { Flash(ShotFlashVfxPropHolderWithTr_R); }

    Vector3 GetShootPosition() const {
        const Handle<Transform>& hand = _isRightHandAttackNow ? RightShotTr : LeftShotTr;
        // A hand that is not set falls back to the position of the view itself.
        return hand ? hand->Position() : GetTransform().Position();
    }

private:
    void Flash(const VfxInstantiatePropertiesHolderWithTr& flash) const {
        // The flash goes by the event that was called, not by _isRightHandAttackNow, and is left
        // out when the target is gone or already destroyed.
        if (Target() && !Target()->IsDestroyed()) flash.CreateVfxAsyncAndForget(LifetimeToken());
    }

    bool _isRightHandAttackNow = false;

    BOOST_DESCRIBE_CLASS(HeroDestroyerViewController, (HeroViewControllerBase),
                         (ShotFlashVfxPropHolderWithTr_L, ShotFlashVfxPropHolderWithTr_R, RightShotTr, LeftShotTr,
                          SetShotPointL_FromAnimation, SetShotPointR_FromAnimation, MakeShotL_FromAnimation,
                          MakeShotR_FromAnimation),
                         (), ())
};

// Starts the bullet's flight from the hand that fires. The path runs from the bullet's logic
// object to its owner, and from there to the owner's view, which knows the hand.
class HeroDestroyerBulletViewController : public HeroUnitBulletBaseViewController {
public:
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        HeroUnitBulletBaseViewController::AfterInstantiateImpl(parentLogicObject);
        const MapObject* bullet = ParentLogicObj();
        if (!bullet) return zoLog::Warn(this, "HeroDestroyerBullet: start point undefined");
        // Null if the bullet has no owner or the owner's view is of another class, for example
        // another skin. The flight then starts at the bullet's own position on the ground plane.
        const auto* hero = bullet->Owner
                               ? dynamic_cast<HeroDestroyerViewController*>(bullet->Owner->EffectsController.Get())
                               : nullptr;
        // The start point is passed as a value, so a change of hand after this call does not bend
        // a flight under way.
        AttackTaskCts(LifetimeToken(), hero ? hero->GetShootPosition() : bullet->Position().ToVector3_XZ(),
                      BulletOffsetSpeed)
            .Forget();
    }

    BOOST_DESCRIBE_CLASS(HeroDestroyerBulletViewController, (HeroUnitBulletBaseViewController), (), (), ())
};

class DroidHeroViewController : public Cloaked {
public:
    // State numbers for the shield's animator. Hiding is the transition and Hidden the rest state,
    // so a new model can begin without playing the disappearance.
    static constexpr int32_t ShieldHiding = 0, ShieldShown = 1, ShieldHidden = 2;

    Handle<AnimatorViewController_OV_Wex> ShieldAbilityAnimatorVC;
    VfxSettings ShotMuzzleVfxDesc, DeathVfxDesc, DeathAfterVfxDesc;
    Handle<Transform> ShotMuzzleLeftTr, ShotMuzzleRightTr, DeathVfxTr, DeathAfterVfxTr;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        Cloaked::AfterInstantiateImpl(parentLogicObject);
        PlayState(ShieldAbilityAnimatorVC, ShieldHidden);
    }

    void OnDestroyImpl() override {
        Cloaked::OnDestroyImpl();
        // A shield that is not up gets no hiding clip at death; otherwise it would seem to vanish
        // a second time.
        if (m_shieldEnabled) PlayState(ShieldAbilityAnimatorVC, ShieldHiding);
    }

    void SetAbilityState(bool abilityEnable, SetAbilityStateSource source) override {
        Cloaked::SetAbilityState(abilityEnable, source);
        // The exchange yields the old state, so only a change from off to off is skipped. That
        // keeps the Hidden state from AfterInstantiateImpl when the ability is reported off at the
        // start. On to on plays Shown again, and on to off plays Hiding.
        if (std::exchange(m_shieldEnabled, abilityEnable) || abilityEnable)
            PlayState(ShieldAbilityAnimatorVC, abilityEnable ? ShieldShown : ShieldHiding, GuiNow());
    }

    // One event fires both barrels, so each call makes two flashes and two bullets. Without a
    // target neither appears.
    void MakeShotVfx_fromAnimation() {
        if (!ShotTarget(*this)) return;
        for (const Handle<Transform>& muzzle : {ShotMuzzleLeftTr, ShotMuzzleRightTr}) {
            MakeVfx(ShotMuzzleVfxDesc, muzzle, &GetSceneObject(), LifetimeToken());
            FireBullet(*this, "1000201.1", muzzle, /*withDirection=*/true);
        }
    }

    void MakeDeathExplosionFx_fromAnimation() {
        MakeVfx(DeathVfxDesc, DeathVfxTr, nullptr, LifetimeToken());
        MakeVfx(DeathAfterVfxDesc, DeathAfterVfxTr, nullptr, LifetimeToken());
    }

private:
    bool m_shieldEnabled = false;

    BOOST_DESCRIBE_CLASS(DroidHeroViewController, (Cloaked),
                         (ShieldAbilityAnimatorVC, ShotMuzzleVfxDesc, DeathVfxDesc, DeathAfterVfxDesc, ShotMuzzleLeftTr,
                          ShotMuzzleRightTr, DeathVfxTr, DeathAfterVfxTr, MakeShotVfx_fromAnimation,
                          MakeDeathExplosionFx_fromAnimation),
                         (), ())
};

// Fires from a single muzzle, with a pooled flash that moves along with it.
class EmpRaptorHeroViewController : public Cloaked {
public:
    std::string ShotMuzzleFXName;
    float ShotMuzzleFXTimelenght = 0;
    Handle<Transform> ShotMuzzleFXTransform;

    void MakeShotMuzzleFX_fromAnimation() {
        // The transform is tested because it is dereferenced below, so a model without it fires no
        // bullet either.
        if (!ShotTarget(*this) || !ShotMuzzleFXTransform) return;
        ShowAt(*this, ShotMuzzleFXName, ShotMuzzleFXTimelenght, *ShotMuzzleFXTransform, ShotMuzzleFXTransform.Get());
        FireBullet(*this, "1000202.1", ShotMuzzleFXTransform, /*withDirection=*/false);
    }

    BOOST_DESCRIBE_CLASS(EmpRaptorHeroViewController, (Cloaked),
                         (ShotMuzzleFXName, ShotMuzzleFXTimelenght, ShotMuzzleFXTransform,
                          MakeShotMuzzleFX_fromAnimation),
                         (), ())
};

class HammerBotDamageViewController : public Component { // on the effect of a blow
public:
    Handle<ParticleSystem> ColoredPS;
    Color NormalColor, WraithColor;

    // Recolours the effect of a single blow. HammerBotHeroViewController calls it from the
    // callback that receives the created object.
    void SetupWraith(bool isWraith) {
        if (ColoredPS) ColoredPS->Main().StartColor = isWraith ? WraithColor : NormalColor;
    }

    BOOST_DESCRIBE_CLASS(HammerBotDamageViewController, (Component), (ColoredPS, NormalColor, WraithColor), (), ())
};

class HammerBotHeroViewController : public FirstStriker {
public:
    VfxSettings DamageVfxDesc;
    Handle<Transform> DamageVfxTr;

    // The first blow looks like the later ones; it has a name of its own so that its clip can call
    // it.
    void MakeFirstAttackFX_fromAnimation() { MakeLoopAttackFX_fromAnimation(); }

    void MakeLoopAttackFX_fromAnimation() {
        // The ability flag is copied when the blow falls, not when the effect is ready, so a blow
        // keeps its colour even if the ability ends in between. An effect without the damage view
        // keeps the colour it was made with.
        MakeVfx(DamageVfxDesc, DamageVfxTr, nullptr, LifetimeToken(),
                [isWraith = _abilityEnable](Handle<SceneObject> blow) {
                    if (auto* view = blow->GetComponent<HammerBotDamageViewController>()) view->SetupWraith(isWraith);
                });
    }

    BOOST_DESCRIBE_CLASS(HammerBotHeroViewController, (FirstStriker),
                         (DamageVfxDesc, DamageVfxTr, MakeFirstAttackFX_fromAnimation, MakeLoopAttackFX_fromAnimation),
                         (), ())
};

class KratosHero_ViewController : public Cloaked {
public:
    Handle<Transform> ShotMuzzleLeft, ShotMuzzleRight; // They are shown while the attack repeats.

    // MakeShot_fromAnimation only switches the muzzles on, so this is where they go dark again.
    void StopAttackRepeatableEffectsImpl() override {
        Switch(ShotMuzzleLeft, false);
        Switch(ShotMuzzleRight, false);
    }

    void MakeShot_fromAnimation() {
        // Both muzzles are needed: if one is missing, the other does not fire alone.
        if (!ShotTarget(*this) || !ShotMuzzleLeft || !ShotMuzzleRight) return;
        for (const Handle<Transform>& muzzle : {ShotMuzzleLeft, ShotMuzzleRight}) {
            Switch(muzzle, true);
            FireBullet(*this, "1000200.1", muzzle, /*withDirection=*/true);
        }
    }

    BOOST_DESCRIBE_CLASS(KratosHero_ViewController, (Cloaked),
                         (ShotMuzzleLeft, ShotMuzzleRight, MakeShot_fromAnimation), (), ())
};

class RocketBuggyHeroViewController : public Cloaked { // Its tubes fire in turn, each with a clip of its own.
public:
    std::vector<Handle<Transform>> ShotPoints;
    std::vector<int32_t> AttackAnimationIndexArray;
    std::string ShotMuzzleFXName, DeathExplosionFXName;
    float ShotMuzzleFXTimelenght = 0, DeathExplosionFXTimelenght = 0;

    // The explosion is placed at the view's own transform and does not follow it.
    void OnDestroyImpl() override {
        Cloaked::OnDestroyImpl();
        ShowAt(*this, DeathExplosionFXName, DeathExplosionFXTimelenght, GetTransform());
    }

    // For attack states this is more than a lookup: each call takes the next tube, and fires it if
    // there is a target. Calling it just to learn the index would fire an extra rocket and shift
    // the order of the tubes.
    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override {
        if (!IsAttack(state)) return Cloaked::GetAnimationIndexByState(state);
        // The stored number is the next tube and may lie one past the end, which the remainder
        // wraps: with three tubes the calls use 0, 1, 2 and then 3 % 3 = 0. The test for an empty
        // list avoids a division by zero.
        const size_t tube = ShotPoints.empty() ? _lastShotPointIndex : _lastShotPointIndex % ShotPoints.size();
        _lastShotPointIndex = tube + 1;
        // The turn has already passed on by now, so a tube that is unset or has no target loses
        // its shot and does not hold up the others.
        if (tube < ShotPoints.size() && ShotPoints[tube] && ShotTarget(*this)) {
            ShowAt(*this, ShotMuzzleFXName, ShotMuzzleFXTimelenght, *ShotPoints[tube]);
            FireBullet(*this, "1000203.1", ShotPoints[tube], /*withDirection=*/true);
        }
        // A tube without a clip of its own uses the first one: with three tubes and two clips,
        // tube 2 plays entry 0. With no clips at all the index is 0.
        return AttackAnimationIndexArray.empty()
                   ? 0
                   : AttackAnimationIndexArray[tube < AttackAnimationIndexArray.size() ? tube : 0];
    }

private:
    size_t _lastShotPointIndex = 0;

    BOOST_DESCRIBE_CLASS(RocketBuggyHeroViewController, (Cloaked),
                         (ShotPoints, AttackAnimationIndexArray, ShotMuzzleFXName, DeathExplosionFXName,
                          ShotMuzzleFXTimelenght, DeathExplosionFXTimelenght),
                         (), ())
};

// Draws sword slashes as pooled effects, placed relative to the model when a clip event arrives.
class SamuraiHeroViewController : public FirstStriker {
public:
    Vector3 FirstAttackFXOffset, AttackFX1Offset, AttackFX2Offset; // in the model's space
    std::string AttackFX1, AttackFX2;
    float AttackFX1Timelenght = 0, AttackFX2Timelenght = 0;
    Handle<Transform> ModelTransform;

    // The first attack borrows the effect and duration of the first slash and differs only in its
    // offset.
    void MakeFirstAttackFX_fromAnimation() { Slash(AttackFX1, AttackFX1Timelenght, FirstAttackFXOffset); }
    void MakeAttackFX1_fromAnimation() { Slash(AttackFX1, AttackFX1Timelenght, AttackFX1Offset); }
    void MakeAttackFX2_fromAnimation() { Slash(AttackFX2, AttackFX2Timelenght, AttackFX2Offset); }

private:
    void Slash(const std::string& name, float seconds, const Vector3& offset) {
        // The offset goes through the model's transform, so the slash appears on the same side of
        // the hero whichever way he faces.
        if (ModelTransform) ShowAt(*this, name, seconds, *ModelTransform, nullptr, offset);
    }

    BOOST_DESCRIBE_CLASS(SamuraiHeroViewController, (FirstStriker),
                         (FirstAttackFXOffset, AttackFX1Offset, AttackFX2Offset, AttackFX1, AttackFX2,
                          AttackFX1Timelenght, AttackFX2Timelenght, ModelTransform, MakeFirstAttackFX_fromAnimation,
                          MakeAttackFX1_fromAnimation, MakeAttackFX2_fromAnimation),
                         (), ())
};

class HeroSniperViewController : public HeroViewControllerBase { // His ability is a sight, along which triangles run.
public:
    static constexpr float EmitPeriod = 0.05f;

    Handle<Transform> ShotTr;
    VfxInstantiateProperties ShotMuzzleVfxDesc;
    Handle<Animator> AbilityAnimator;
    Handle<AnimatorViewController_OV_Wex> AbilityAnimatorVC;
    Handle<UVAnimationMover> LaserUVAnimationMover;
    Handle<ParticleSystem> TrianglePS;
    std::vector<Handle<SceneObject>> SightPredatorGO;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        HeroViewControllerBase::AfterInstantiateImpl(parentLogicObject);
        // The sight starts hidden, whatever state the prefab was saved in.
        HideAbility();
    }

    // Switching on works alike everywhere: the sight objects are shown and state 0 plays.
    // Switching off differs. In the GUI the objects vanish at once and no clip plays; in battle
    // state 1 plays and the objects stay active, so that the clip can be seen. HideAbility is what
    // turns them off there.
    void SetAbilityState(bool abilityEnable, SetAbilityStateSource source) override {
        HeroViewControllerBase::SetAbilityState(abilityEnable, source);
        if (AbilityAnimator) AbilityAnimator->SetUnscaledTime(GuiNow());
        if (abilityEnable || GuiNow()) Switch(SightPredatorGO, abilityEnable);
        if (abilityEnable || !GuiNow()) PlayState(AbilityAnimatorVC, abilityEnable ? 0 : 1);
    }

    void OnFrame() override {
        // The clock is advanced inside the condition, after the other two tests, so it stands
        // still while the ability is off or the particle system is missing.
        if (!_abilityEnable || !TrianglePS || (currentEmitTime += FrameTime(GuiNow())) < EmitPeriod) return;
        // The surplus over the period is dropped, so a frame emits one triangle at most. With
        // frames of 0.03 the clock reaches 0.06 on the second frame, and a triangle comes every
        // 0.06 instead of every 0.05.
        currentEmitTime = 0;
        const float along = Random::Unit();
        // The farther out a triangle starts, the smaller it is: at 0.25 it lies at z 0.5 with size
        // 1.875, and near 1 it lies close to z 2 and shrinks to nearly nothing.
        TrianglePS->Emit({.Position = Vector3{0, 0, 2 * along}, .StartSize = 2.5f * (1 - along)}, 1);
    }

    void MakeShot_fromAnimation() {
        if (!ShotTarget(*this)) return;
        FireBullet(*this, "HeroSniperProjectile", ShotTr, /*withDirection=*/true);
        // The parent has to be set before the effect is made from this description. It replaces
        // any parent configured on the model.
        ShotMuzzleVfxDesc.ParentTransform = ShotTr;
        MakeVfxNow(ShotMuzzleVfxDesc);
    }

    void ShowAbility() { Switch(SightPredatorGO, true); }
    void HideAbility() { Switch(SightPredatorGO, false); }

private:
    float currentEmitTime = 0;

    BOOST_DESCRIBE_CLASS(HeroSniperViewController, (HeroViewControllerBase),
                         (ShotTr, ShotMuzzleVfxDesc, AbilityAnimator, AbilityAnimatorVC, LaserUVAnimationMover,
                          TrianglePS, SightPredatorGO, MakeShot_fromAnimation, ShowAbility, HideAbility),
                         (), ())
};

// One list registers the views above, so a class added to them needs an entry here too.
static const AllRegistered<AresHeroViewController, C4XHeroViewController, VodedHeroplaceViewController,
                           HeroDestroyerViewController, HeroDestroyerBulletViewController, DroidHeroViewController,
                           EmpRaptorHeroViewController, HammerBotDamageViewController, HammerBotHeroViewController,
                           KratosHero_ViewController, RocketBuggyHeroViewController, SamuraiHeroViewController,
                           HeroSniperViewController>
    registered;

} // namespace orvanta
