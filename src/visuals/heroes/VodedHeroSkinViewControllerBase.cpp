/*
 * Runs the looks of Voded and his skins: a shared base handles the ability effect, the choice of
 * clips and the particles on buffed units, and each skin adds its own shots, glow, bolts or
 * aiming. Control comes in through overrides, which mostly call their base and then add to it.
 * Choosing an animation index is more than a query, since it can flip the attacking side, drive
 * the jets or turn the body. Delayed and repeated work runs on tokens from slots tied to the
 * model's lifetime, and the stop, release and destroy steps cancel it.
 */
#include "visuals/heroes/VodedHeroSkinViewControllerBase.h"

#include "battle/combat/AttackerBattleMapObject.h"
#include "battle/combat/BattleMapObject.h"
#include "battle/objects/MapObject.h"
#include "battle/units/Unit.h"
#include "config/ClassIds.h"
#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "core/scene/ShaderPropertyIDHolder.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/draw/Renderer.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/motion/Gradient.h"
#include "visuals/audio/LoopSoundHelper.h"
#include "visuals/cannon/Lightning.h"
#include "visuals/controllers/EffectsControllerWithAnimator.h"
#include "visuals/controllers/HeroViewControllerBase.h"
#include "visuals/controllers/Switch.h"
#include "visuals/controllers/Tint.h"
#include "visuals/controllers/ViewInterfaces.h"
#include "visuals/controllers/ViewSteps.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/heroes/IZeusAttackPerkSupportable.h"
#include "visuals/heroes/VodedEffects.h"
#include "visuals/perks/AoeBaseVc.h"
#include "visuals/perks/IVodedLikeBuffRenderUser.h"
#include "visuals/perks/VodedBuffRender.h"
#include "visuals/selection/BuffHighlightColorSchemeHolder.h"

namespace orvanta {

using enum STANDART_ANIMATION_STATE_ENUM;

// Null unless the parent is a unit with an aura, so each caller tests it. A model whose parent is
// no unit gets the usual clips and perk values of 0.
const Unit* VodedHeroSkinViewControllerBase::Voded() const {
    const Unit* hero = AsUnit(ParentLogicObj());
    return hero && hero->HasAura() ? hero : nullptr;
}

// The result is 0 both without such a hero and when his perk's config lacks the key, so callers
// can't tell the two apart.
int32_t VodedHeroSkinViewControllerBase::PerkValue(std::string_view key) const {
    return Voded()
               ? DictionaryUtils::GetIntOrDefault(
                     StaticDependenciesHolder::ConfigQueryHelpers->GetConfigHeroPerkByCode(Voded()->PerkCode()), key, 0)
               : 0;
}

void VodedHeroSkinViewControllerBase::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    HeroViewControllerBase::AfterInstantiateImpl(parentLogicObject);
    HeroColor.SetColorMode(/*isWrath=*/false); // Some skins set it by their attacks alone, and none has come yet.
    // This goes by the class of the parent and does not ask for a unit, so it can hold where
    // Voded() is null.
    const bool hasAura =
        ParentLogicObj() && ParentLogicObj()->ClassId() == GlobalConstants::HeroesClassIds::Voded && IsBattleOnScreen();
    // The object is switched both ways, because a reused model may come with either setting.
    // OnDestroyImpl relies on this to skip the death animation of an ability effect that was never
    // shown.
    AbilityController->GetSceneObject().SetActive(hasAura);
    if (hasAura) AbilityController->PlayIdleAnimation();
}

void VodedHeroSkinViewControllerBase::OnReleaseImpl() {
    // The field is emptied as the render is disposed of, so the next AddUnitsToBuffSystem builds a
    // new one with the lifetime token of that use.
    if (_particleSystemBuffRender) std::exchange(_particleSystemBuffRender, nullptr)->Dispose();
    if (AbilityController) AbilityController->Dispose();
    HeroViewControllerBase::OnReleaseImpl();
}

void VodedHeroSkinViewControllerBase::OnDestroyImpl() {
    HeroViewControllerBase::OnDestroyImpl();
    if (AbilityController->IsActiveAndEnabled()) AbilityController->PlayOnDeathAnimation();
    // The units are let go here, but the render itself stays until OnReleaseImpl disposes of it.
    RemoveAllUnitsFromBuffSystem();
}

int32_t VodedHeroSkinViewControllerBase::GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) {
    const int32_t usual = HeroViewControllerBase::GetAnimationIndexByState(state);
    if (!Voded() || !Voded()->IsAboveWall()) return usual;
    // Above the wall, MOVE takes the air clip without a check, while DEATH takes its own only if
    // the index is 0 or more: with -1 the usual death clip is shown. Other states keep the usual
    // index.
    return state == MOVE                                   ? AirMoveAnimationIndex
           : state == DEATH && AirDeathAnimationIndex >= 0 ? AirDeathAnimationIndex
                                                           : usual;
}

void VodedHeroSkinViewControllerBase::SetAbilityState(bool abilityEnable, SetAbilityStateSource source) {
    HeroViewControllerBase::SetAbilityState(abilityEnable, source);
    if (abilityEnable)
        AbilityController->StartAbilityShieldAnimation(GuiNow());
    else
        AbilityController->StopAbilityShieldAnimation();
}

void VodedHeroSkinViewControllerBase::OnFreezeStateChange(bool isFreeze) {
    // The speed is set back first, so that the clip below plays at the normal rate whatever speed
    // was in force.
    if (AnimatorVC) AnimatorVC->SetSpeed(1);
    PlayState(AnimatorVC, isFreeze ? DeactivationAnimationIndex : ActivationAnimationIndex);
}

void VodedHeroSkinViewControllerBase::AddUnitsToBuffSystem(const std::vector<Ref<Unit>>& units) {
    if (units.empty()) return;
    // The render is built for the first units that come, and an empty list builds nothing. Later
    // calls add to the same render.
    if (!_particleSystemBuffRender)
        _particleSystemBuffRender = New<VodedBuffRender>(BuffDescHolder, BuffPrefabName, LifetimeToken());
    for (const Ref<Unit>& unit : units) _particleSystemBuffRender->Registry(*unit);
    // This comes after the loop, so the check sees all the new units at once.
    _particleSystemBuffRender->CheckAndStartParticleSystemVisualUpdate();
}

void VodedHeroSkinViewControllerBase::RemoveUnitsFromBuffSystem(const std::vector<Ref<Unit>>& units) {
    if (!_particleSystemBuffRender) return;
    for (const Ref<Unit>& unit : units) _particleSystemBuffRender->Unregistry(*unit);
}

// The render is kept, so units can be added again without building another.
void VodedHeroSkinViewControllerBase::RemoveAllUnitsFromBuffSystem() {
    if (_particleSystemBuffRender) _particleSystemBuffRender->UnregistryAllUnits();
}

class VodedHeroViewController
    : public VodedHeroSkinViewControllerBase { // He has jets, and two guns that follow a unit.
public:
    Handle<VodedHeroJetViewController> JetController;
    Handle<VodedGunEffectViewController> GunEffectController;
    int32_t IdleJetJampAnimationIndex = -1;
    VfxInstantiateProperties DeathVfxDesc_OnGround, DeathVfxDesc_OnAir;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        VodedHeroSkinViewControllerBase::AfterInstantiateImpl(parentLogicObject);
        // The base has just hidden the ability object for a parent of another class. Here the
        // battle on screen alone decides, so these two lines must follow the base call.
        AbilityController->PlayIdleAnimation();
        AbilityController->GetSceneObject().SetActive(IsBattleOnScreen());
    }
    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override {
        const int32_t index = VodedHeroSkinViewControllerBase::GetAnimationIndexByState(state);
        if (!JetController) return index;
        // The index is compared, not the state, so any state that the base maps to this index
        // lights the jets. The air move index starts them with a blend, and every other index
        // stops them, which does nothing if they are not burning.
        if (index == IdleJetJampAnimationIndex)
            JetController->PlayIdleJetAnimation();
        else if (index == AirMoveAnimationIndex)
            JetController->StartJetAnimation();
        else
            JetController->StopJetAnimation();
        return index;
    }
    void StartAttackContinuousffectsImpl() override {
        // A unit is followed frame by frame; for any other target the guns point ahead and the
        // bullet length is set once. Without a target the guns keep their last mode.
        if (GunEffectController && Target())
            GunEffectController->SetupTargetMode(AsUnit(Target()) != nullptr, Target()->DamagePoint());
    }
    void OnTargetChangeImpl(AttackerBattleMapObject* attacker) override {
        // Dropping the old damage point ends the aiming in OnFrame. A change to another attacker
        // is left to the next start of the attack.
        if (GunEffectController && !attacker) GunEffectController->SetupTargetMode(/*isUnit=*/false, nullptr);
    }
    void MakeDeathVfxOnGround_fromAnimation() { MakeVfx(DeathVfxDesc_OnGround, LifetimeToken()); }
    void MakeDeathVfxOnAir_fromAnimation() { MakeVfx(DeathVfxDesc_OnAir, LifetimeToken()); }

    BOOST_DESCRIBE_CLASS(VodedHeroViewController, (VodedHeroSkinViewControllerBase),
                         (JetController, GunEffectController, IdleJetJampAnimationIndex, DeathVfxDesc_OnGround,
                          DeathVfxDesc_OnAir, MakeDeathVfxOnGround_fromAnimation, MakeDeathVfxOnAir_fromAnimation),
                         (), ())
};

// ---- The skins

// This model may also stand on its place, which then passes its own news on.
class PlacedVodedSkin : public VodedHeroSkinViewControllerBase, public IVisualMethodsForHeroplaceWithHero {
public:
    void Heroplace_OnFreezeStateChange(bool isFreeze) override { OnFreezeStateChange(isFreeze); }
    void Heroplace_OnAnimationChange() override { OnAnimationChangeImpl(ParentLogicObj()); }
    // The place need not be an attacker, so overrides of OnTargetChangeImpl have to accept null.
    void Heroplace_OnTargetChange() override { OnTargetChangeImpl(As<AttackerBattleMapObject>(ParentObject())); }
    // This and the next method do nothing by default; Haron overrides both to run and clear his
    // bolts.
    void Heroplace_OnAttackStateChange(bool isAttack) override {}
    void Heroplace_OnDestroy() override {}

    BOOST_DESCRIBE_CLASS(PlacedVodedSkin, (VodedHeroSkinViewControllerBase), (), (), ())
};

class TwoHandedVodedSkin : public PlacedVodedSkin { // It attacks with the right and the left in turn.
public:
    Handle<Transform> ShotPointRight, ShotPointLeft;
    VfxInstantiateProperties ShotMuzzleVfxDesc;
    int32_t AttackRightAnimationIndex = 0, AttackLeftAnimationIndex = 0, AirAttackRightAnimationIndex = 0,
            AirAttackLeftAnimationIndex = 0;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        PlacedVodedSkin::AfterInstantiateImpl(parentLogicObject);
        // A reused model may have stopped after a right attack; the reset makes each new use begin
        // with the right.
        m_isAttackRightSide = true;
    }
    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override {
        if (!IsAttack(state)) return PlacedVodedSkin::GetAnimationIndexByState(state);
        // The exchange hands out the side of this attack and leaves the other for the next. Three
        // attacks from the start give right, left, right, and ground and air attacks share the one
        // turn.
        if (std::exchange(m_isAttackRightSide, !m_isAttackRightSide))
            return state == ATTACK ? AttackRightAnimationIndex : AirAttackRightAnimationIndex;
        return state == ATTACK ? AttackLeftAnimationIndex : AirAttackLeftAnimationIndex;
    }

protected:
    bool m_isAttackRightSide = true; // of the next attack

    BOOST_DESCRIBE_CLASS(TwoHandedVodedSkin, (PlacedVodedSkin),
                         (ShotPointRight, ShotPointLeft, ShotMuzzleVfxDesc, AttackRightAnimationIndex,
                          AttackLeftAnimationIndex, AirAttackRightAnimationIndex, AirAttackLeftAnimationIndex),
                         (), ())
};

class AmonHeroViewController : public TwoHandedVodedSkin {
public:
    // The radius at which the ring has scale 1. An aura of 21 gives 21 / 10.5 = 2, so the ring is
    // twice as wide.
    static constexpr float ABILITY_RING_REF_RADIUS = 10.5f;

    Handle<Transform> ShotMuzzleVfxTr_L, ShotMuzzleVfxTr_R;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        TwoHandedVodedSkin::AfterInstantiateImpl(parentLogicObject);
        // The perk's own value is the base that buffs change. Without an aura hero, or with a
        // result below 1, the scale is 1, which also clears the scale of an earlier use.
        const int32_t radius = Voded() ? Voded()->GetBuffedProperty("AuraRadius", PerkValue("AuraRadius")) : 0;
        AbilityController->GetTransform().SetLocalScale(
            Uniform(radius >= 1 ? float(radius) / ABILITY_RING_REF_RADIUS : 1));
    }
    void MakeShotR_fromAnimation() { MakeShot(ShotPointRight, ShotMuzzleVfxTr_R); }
    void MakeShotL_fromAnimation() { MakeShot(ShotPointLeft, ShotMuzzleVfxTr_L); }

private:
    void MakeShot(const Handle<Transform>& from, const Handle<Transform>& muzzle) const {
        // The muzzle point decides about the whole shot: without it there is no bullet either.
        if (!muzzle) return;
        FireBullet(*this, "HeroAmonProjectile", from, /*withDirection=*/true);
        MakeVfxNow(VfxOn(ShotMuzzleVfxDesc, muzzle, *this));
    }

    BOOST_DESCRIBE_CLASS(AmonHeroViewController, (TwoHandedVodedSkin),
                         (ShotMuzzleVfxTr_L, ShotMuzzleVfxTr_R, MakeShotR_fromAnimation, MakeShotL_fromAnimation), (),
                         ())
};

class LavaHeroViewController : public TwoHandedVodedSkin { // The more he is hurt, the hotter he glows.
public:
    VfxInstantiateProperties DeathExplosionVfxDesc, DeathIncenerationVfxDesc;
    AnimationCurve CurveMainGlow;
    Gradient GradientDetailsGlow;
    Handle<Renderer> RendererMainGlow;

    void OnReleaseImpl() override {
        // A health share between 0 and 1 never yields -1, so the first frame of the next use
        // writes the glow anew. This must go with the clearing below, or an equal value would
        // leave the renderer without its glow.
        m_prevValue = -1;
        ClearOnRenderer(RendererMainGlow);
        TwoHandedVodedSkin::OnReleaseImpl();
    }
    void OnDestroyImpl() override {
        TwoHandedVodedSkin::OnDestroyImpl();
        // The death effects belong to attacking heroes alone; a defender, or a parent that is no
        // unit, ends with what the base does.
        if (const Unit* hero = AsUnit(ParentLogicObj()); !hero || !hero->AttackerHero) return;
        MakeVfxNow(DeathExplosionVfxDesc);
        MakeVfxNow(DeathIncenerationVfxDesc);
    }
    void OnFrame() override {
        if (!ParentLogicObj()) return;
        const Unit* hero = AsUnit(ParentLogicObj());
        // With a quarter of his health lost, the left part is 0.75 and both glows are read at
        // 0.25. A parent that is no unit counts as unhurt.
        const float hurt = hero ? 1 - hero->GetLeftHpPart() : 0;
        // The new value is stored in the same step, so the renderer is touched only in frames
        // where health has changed.
        if (std::exchange(m_prevValue, hurt) == hurt) return;
        SetOnRenderer(RendererMainGlow, ShaderPropertyIDHolder::Opacity(), CurveMainGlow.Evaluate(hurt));
        SetTint(RendererMainGlow, GradientDetailsGlow.Evaluate(hurt));
    }
    void MakeShot_fromAnimation() { // The side has changed since this clip was chosen.
        if (!ShotTarget(*this)) return;
        // A right clip was chosen while the flag was true and turned it false, so false here means
        // the right hand.
        const Handle<Transform> hand = m_isAttackRightSide ? ShotPointLeft : ShotPointRight;
        FireBullet(*this, "HeroLavaProjectile", hand, /*withDirection=*/true);
        MakeVfxNow(VfxOn(ShotMuzzleVfxDesc, hand, *this));
    }

private:
    float m_prevValue = -1;

    BOOST_DESCRIBE_CLASS(LavaHeroViewController, (TwoHandedVodedSkin),
                         (DeathExplosionVfxDesc, DeathIncenerationVfxDesc, CurveMainGlow, GradientDetailsGlow,
                          RendererMainGlow, MakeShot_fromAnimation),
                         (), ())
};

class AnubisHeroViewController : public PlacedVodedSkin { // On a map his shield follows his attacks, not his ability.
public:
    float HealAbilityTurnOffDelay = 0;
    Handle<Transform> ShotPoint;

    void SetAbilityState(bool abilityEnable, SetAbilityStateSource source) override {
        // Outside the GUI the base is not called at all, so the shield is left to the attack
        // methods below.
        if (GuiNow()) PlacedVodedSkin::SetAbilityState(abilityEnable, source);
    }
    void OnEnterAttackStateImpl() override {
        // A turn-off may still be waiting from the last attack, and would take the shield and the
        // wrath colour away in the middle of this one.
        _turnOff.Cancel();
        AbilityController->StartAbilityShieldAnimation(GuiNow());
        HeroColor.SetColorMode(/*isWrath=*/true);
    }
    void OnLeaveAttackStateImpl() override {
        // The shield outlives the attack by the delay. With a delay of 2 seconds and a new attack
        // after 1, the pending turn-off is cancelled and the shield never drops.
        After(HealAbilityTurnOffDelay, _turnOff.Restart({LifetimeToken()}), Owned(this, [this] {
                  AbilityController->StopAbilityShieldAnimation();
                  HeroColor.SetColorMode(/*isWrath=*/false);
              }));
    }
    void OnDestroyImpl() override {
        PlacedVodedSkin::OnDestroyImpl();
        // The shield must not be stopped, nor the colour changed, by a timer that outlives the
        // death.
        _turnOff.Cancel();
    }
    void MakeShot_fromAnimation() { FireBullet(*this, "HeroAnubisProjectile", ShotPoint, /*withDirection=*/true); }

private:
    RunSlot _turnOff;

    BOOST_DESCRIBE_CLASS(AnubisHeroViewController, (PlacedVodedSkin),
                         (HealAbilityTurnOffDelay, ShotPoint, MakeShot_fromAnimation), (), ())
};

struct LightningRandomMoveProp { // The end of a bolt jumps so often, to a point so far from the target.
    Vector2 LightningDamagePositionChangeDelayRange{0.2f, 0.5f}, LightningDamagePositionRadiusRange{0.5f, 1};

    BOOST_DESCRIBE_CLASS(LightningRandomMoveProp, (),
                         (LightningDamagePositionChangeDelayRange, LightningDamagePositionRadiusRange), (), ())
};

class HaronHeroViewController : public PlacedVodedSkin { // While he attacks, a bolt leaves each of his hands.
public:
    static constexpr auto SOUND_LIGHTNING_START = "hero_Haron_attack_start",
                          SOUND_LIGHTNING_LOOP = "hero_Haron_attack_loop",
                          SOUND_LIGHTNING_END = "hero_Haron_attack_end";

    // Release switches these objects off, so that they don't show when the model is used again.
    std::vector<Handle<SceneObject>> GhostRootObjList;
    VfxInstantiateProperties LightningVfxProperties, LightningDamageVfxProperties;
    std::vector<Handle<Transform>> HandLightningTrList;
    LightningRandomMoveProp LightningRandomMoveHolder;

    // On a map the shield ends by its own time. The flag must still fall, or a pooled Haron would never raise it again.
    void SetAbilityState(bool abilityEnable, SetAbilityStateSource source) override {
        _abilityEnable = abilityEnable;
        if (GuiNow() || abilityEnable) PlacedVodedSkin::SetAbilityState(abilityEnable, source);
        if (GuiNow() || !abilityEnable || !Voded()) return;
        // The perk's time is in milliseconds: 3000 becomes 3 seconds. The timer is started anew by
        // each enabling, so the shield is counted from the last one.
        After(float(PerkValue("FreezeTime")) / 1000, _shieldEnd.Restart({LifetimeToken()}),
              Owned(this, [this] { AbilityController->StopAbilityShieldAnimation(); }));
    }
    void StartAttackContinuousffectsImpl() override {
        // The sound doubles as the mark of a running attack. Both the attack callback and the
        // heroplace can ask for a start, and without this check each hand would get a second bolt.
        if (_sound) return;
        // One token serves all the bolts, so a single cancel ends their effects and their jumps.
        const CancellationToken token = _lightning.Restart({LifetimeToken()});
        for (const Handle<Transform>& hand : HandLightningTrList) Strike(_bolts.emplace_back(), hand, token);
        _sound.emplace(SOUND_LIGHTNING_START, SOUND_LIGHTNING_LOOP, SOUND_LIGHTNING_END, GetTransform(),
                       /*isForUI=*/false);
        _sound->PlayLoopSound();
        _sound->PlayStartSound();
    }
    void StopAttackContinuousffectsImpl() override { ClearLigtning(); }
    void OnReleaseImpl() override {
        PlacedVodedSkin::OnReleaseImpl();
        Switch(GhostRootObjList, false);
        ClearLigtning();
    }
    void OnDestroyImpl() override {
        PlacedVodedSkin::OnDestroyImpl();
        ClearLigtning();
        // ClearLigtning does not touch the shield's timer, which has a slot of its own.
        _shieldEnd.Cancel();
    }
    void Heroplace_OnAttackStateChange(bool isAttack) override {
        // Clearing comes with every end of an attack, but a start needs a target. A start during a
        // running attack is ignored.
        if (!isAttack) ClearLigtning();
        if (isAttack && Target()) StartAttackContinuousffectsImpl();
    }
    // The place's end is played as the hero's own death, with the bolts and the shield timer
    // stopped as well.
    void Heroplace_OnDestroy() override { OnDestroyImpl(); }
    void SetActiveSpiritRenderer_fromAnimation() {}

private:
    // One per hand. The end point is kept here rather than in the effects, because they may be
    // made after it has moved.
    struct LightningHelper {
        Ref<VfxHolder> Arc, Sparks;
        Vector3 End;
    };

    void Strike(LightningHelper& bolt, const Handle<Transform>& hand, CancellationToken token) {
        // The end must be set before the effects are asked for, since their callbacks read it. The
        // holders are still empty at this moment, so only the point changes.
        Jump(bolt);
        // The callback reads the end when the arc is made, not when it is ordered, so an arc that
        // comes late still starts at the latest point.
        HoldVfx(VfxOn(LightningVfxProperties, hand, *this), token, bolt.Arc, [&bolt](Handle<SceneObject> made) {
            if (auto* arc = made->GetComponent<Lightning>()) arc->Setup(bolt.End);
        });
        HoldVfx(LightningDamageVfxProperties, token, bolt.Sparks,
                [&bolt](Handle<SceneObject> made) { PlaceAt(made, bolt.End, {}); });
        // With the default range the end jumps after 0.2 to 0.5 seconds. Each bolt has its own
        // run, so the hands do not jump together.
        NowAndThen(LightningRandomMoveHolder.LightningDamagePositionChangeDelayRange, token, Owned(this, [this, &bolt] {
                       Jump(bolt);
                       return 0.0f;
                   }));
    }
    void Jump(LightningHelper& bolt) const {
        // A random direction times a distance of 0.5 to 1 puts the end around the damage position,
        // never right on it with the default range. If the target is gone, the last end stays.
        if (Target())
            bolt.End = Target()->DamagePosition() +
                       Random::OnUnitSphere() * RandomIn(LightningRandomMoveHolder.LightningDamagePositionRadiusRange);
        if (auto* arc = PartOf<Lightning>(bolt.Arc)) arc->SetTargetPosition(bolt.End);
        PlaceAt(ObjectOf(bolt.Sparks), bolt.End, {});
    }
    void ClearLigtning() {
        // The cancel comes first, because the running callbacks hold references to the bolts that
        // are about to go.
        _lightning.Cancel();
        // The list is moved out, so the field is empty at once while the loop still owns the bolts
        // and clears them. With nothing running, the whole method has no effect.
        for (LightningHelper& bolt : std::exchange(_bolts, {})) {
            ClearVfx(bolt.Arc);
            ClearVfx(bolt.Sparks);
        }
        if (_sound) _sound->StopLoopSound();
        // Emptying it also lifts the mark, so the next start is let through.
        _sound.reset();
    }

    // It must be a list: the callbacks keep references to its elements, which stay valid as more
    // hands are added. A vector could move them as it grows.
    std::list<LightningHelper> _bolts;
    std::optional<LoopSoundHelper> _sound;
    RunSlot _lightning, _shieldEnd;

    BOOST_DESCRIBE_CLASS(HaronHeroViewController, (PlacedVodedSkin),
                         (GhostRootObjList, LightningVfxProperties, LightningDamageVfxProperties, HandLightningTrList,
                          LightningRandomMoveHolder, SetActiveSpiritRenderer_fromAnimation),
                         (), ())
};

// His upper body turns slowly to a new target, and then keeps up with it.
class KronosHeroViewController : public PlacedVodedSkin, public IZeusAttackPerkSupportable {
public:
    // The first aim takes 0.666 seconds and each later correction 0.1. The offset lowers the aimed
    // point by 0.75 below the target's damage position.
    static constexpr float PRE_ATTACK_TARGETING_TIME = 0.666f, ATTACK_TARGETING_TIME = 0.1f, TO_DEFAULT_ROTATE_TIME = 1,
                           TARGET_OFFSET = -0.75f;
    static constexpr auto BUFF_EFFECTS_NAME = "2003300";

    Handle<Transform> TargetingLocator, ShotPointRight, ShotPointLeft, DamageAoeVfxTr, DeathVfxTr, DeathVfxTorsoSmokeTr,
        DeathVfxGunSparksTr;
    AnimationCurve AimingCurve;
    int32_t PreAttackAnimationIndex = 0, AttackAnimationIndex = 0; // They show only where the state map has no attack.
    VfxSettings DamageAoeVfxDesc, DeathVfxDesc, DeathVfxTorsoSmokeDesc, DeathVfxGunSparksDesc;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        PlacedVodedSkin::AfterInstantiateImpl(parentLogicObject);
        // A reused model starts unturned, and its first attack must aim slowly again.
        TurnToRest(TargetingLocator);
        _isFirstAttack = true;
    }
    void OnReleaseImpl() override {
        // A running turn would rotate the body again after the reset, so it has to end first.
        StopAllRotationTasks();
        TurnToRest(TargetingLocator);
        PlacedVodedSkin::OnReleaseImpl();
    }
    void OnTargetChangeImpl(AttackerBattleMapObject* attacker) override {
        // Any change of target makes the next attack a first one, with the slow turn. The old
        // rotation is stopped only if no target is left; otherwise it runs on until that attack
        // replaces it.
        _isFirstAttack = true;
        if (!attacker || !attacker->Target()) StopAllRotationTasks();
    }
    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override {
        const int32_t index = PlacedVodedSkin::GetAnimationIndexByState(state);
        if (!IsAttack(state)) {
            // The way back uses the same slot as the aiming, so any state but an attack also ends
            // the following of the target.
            RotateDefaultTask();
        } else if (std::exchange(_isFirstAttack, false)) {
            PlayState(AnimatorVC, PreAttackAnimationIndex);
            // The task goes on into the steady following, so later attacks have only their clip to
            // play.
            TargetingTask().Forget();
        } else {
            PlayState(AnimatorVC, AttackAnimationIndex);
        }
        return index;
    }
    void ApplyZeusAttackPerk(const std::vector<Ref<MapObject>>& targets, int64_t buffTime) override {
        // One effect stands for the whole area, however many targets there are, and an empty list
        // shows none.
        if (!targets.empty()) MakeVfx(DamageAoeVfxDesc, DamageAoeVfxTr, &GetSceneObject(), LifetimeToken());
        for (const Ref<MapObject>& target : targets) {
            const Unit* unit = AsUnit(target.get());
            if (!unit) return;
            // The buff's time is in milliseconds, and the cast keeps the fraction: 2500 gives 2.5
            // seconds.
            if (Transform* point = unit->DamagePoint())
                PooledEffect{.Code = BUFF_EFFECTS_NAME,
                             .Position = point->Position(),
                             .TargetId = unit->GetAISortId(),
                             .Follows = point,
                             .Seconds = float(buffTime) / 1000,
                             .Prolong = true}
                    .Show();
        }
    }
    void MakeShotR_fromAnimation() { FireBullet(*this, "KronosBullet", ShotPointRight, /*withDirection=*/true); }
    void MakeShotL_fromAnimation() { FireBullet(*this, "KronosBullet", ShotPointLeft, /*withDirection=*/true); }
    void MakeDeathExplosionFx_fromAnimation() {
        MakeVfx(DeathVfxDesc, DeathVfxTr, nullptr, LifetimeToken());
        MakeVfx(DeathVfxTorsoSmokeDesc, DeathVfxTorsoSmokeTr, nullptr, LifetimeToken());
        MakeVfx(DeathVfxGunSparksDesc, DeathVfxGunSparksTr, nullptr, LifetimeToken());
    }

private:
    void StopAllRotationTasks() { _rotationCts.Cancel(); }
    Task<> TargetingTask() {
        // The slot's new token covers the wait, the slow aim and the following, so
        // StopAllRotationTasks ends whichever of them is running.
        const CancellationToken token = _rotationCts.Restart({LifetimeToken()});
        co_await WaitSeconds(0.015f, token);
        // The check stands after the wait, since the target or the body may have gone in the
        // meantime; Aim uses both without a test.
        if (!TargetingLocator || !Target()) co_return;
        co_await Aim(PRE_ATTACK_TARGETING_TIME, AimingCurve, token);
        AlwaysTargetingTask(token).Forget();
    }
    Task<> AlwaysTargetingTask(CancellationToken token) {
        // Each pass aims afresh at where the target is now. The wait for a frame stands between
        // passes even without a target, so the loop does not spin, and it ends when the body is
        // gone.
        for (; TargetingLocator; co_await Frame::Next(token))
            if (Target()) co_await Aim(ATTACK_TARGETING_TIME, AnimationCurve::Linear(), token);
    }
    // Needs a target and the body. Both rotations are taken once, at the start, so a target that
    // moves during the turn is caught up with only by the next call.
    Task<> Aim(float seconds, const AnimationCurve& curve, CancellationToken token) const {
        const Quaternion to =
            LookRotation(Target()->DamagePosition() + Vector3{0, TARGET_OFFSET, 0} - TargetingLocator->Position());
        // The lambda keeps its own copy of the curve, as the ramp runs on after this method has
        // returned.
        return Ramp(seconds, token,
                    [body = TargetingLocator, from = TargetingLocator->Rotation(), to, curve](float share) {
                        // At a full share the curve is passed over and 1 is used, so the body
                        // lands exactly on the target rotation even if the curve ends at, say,
                        // 0.95.
                        body->SetRotation(Lerp(from, to, share < 1 ? curve.Evaluate(share) : 1));
                    });
    }
    void RotateDefaultTask() {
        // This stands before the check, so old tasks end even when there is no body to turn.
        StopAllRotationTasks();
        if (!TargetingLocator) return;
        // Rest is a local rotation, relative to the parent, while Aim works in world space. The
        // turn starts from wherever the body is now, so a half-finished aim goes back without a
        // jump.
        Ramp(TO_DEFAULT_ROTATE_TIME, _rotationCts.Restart({LifetimeToken()}),
             Owned(this,
                   [this, from = TargetingLocator->LocalRotation()](float share) {
                       TargetingLocator->SetLocalRotation(
                           Lerp(from, Quaternion(), share < 1 ? AimingCurve.Evaluate(share) : 1));
                   }))
            .Forget();
    }

    bool _isFirstAttack = true;
    RunSlot _rotationCts; // The body aims, follows its target, or turns back to rest.

    BOOST_DESCRIBE_CLASS(KronosHeroViewController, (PlacedVodedSkin),
                         (TargetingLocator, ShotPointRight, ShotPointLeft, DamageAoeVfxTr, DeathVfxTr,
                          DeathVfxTorsoSmokeTr, DeathVfxGunSparksTr, AimingCurve, PreAttackAnimationIndex,
                          AttackAnimationIndex, DamageAoeVfxDesc, DeathVfxDesc, DeathVfxTorsoSmokeDesc,
                          DeathVfxGunSparksDesc, MakeShotR_fromAnimation, MakeShotL_fromAnimation,
                          MakeDeathExplosionFx_fromAnimation),
                         (), ())
};

// The shared bases are registered along with the skins built on them.
static const AllRegistered<VodedHeroSkinViewControllerBase, VodedHeroViewController, PlacedVodedSkin,
                           TwoHandedVodedSkin, AmonHeroViewController, LavaHeroViewController, AnubisHeroViewController,
                           HaronHeroViewController, KronosHeroViewController>
    registered;

} // namespace orvanta
