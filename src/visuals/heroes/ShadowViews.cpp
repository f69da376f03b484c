// The Shadow and his minions, who can turn invisible.
#include "visuals/controllers/HeroViewControllerBase.h"
#include "visuals/controllers/ViewTools.h"
#include "visuals/heroes/IInvisibleStateUser.h"

namespace orvanta {

using enum InvisibleStateType;

// State numbers for PlayState on the swirl and dress animator, shared by both controllers: the
// first is set at instantiation, the second from an animation.
static constexpr int32_t SwirlStart = 0, SwirlFadeout = 2;

// Both controllers hold one by value. It remembers the last state asked for, so the groups can be
// set again at will while the effect comes with a real change alone.
class SkinShadowInvisibleStateHelper { // It swaps two groups of a model's parts.
public:
    VfxSettings ToInvisibleVfxPropHolder, FromInvisibleVfxPropHolder;
    Handle<SceneObject> DefaultGroup, InvisibleGroup;
    Handle<Transform> VfxTr;

    // The groups are switched before the states are compared, so a repeated request still puts the
    // parts right. From VISIBLE, a call with INVISIBLE turns the default group off and the other
    // on, and returns true; a second such call returns false. UNDEFINED throws before anything
    // changes.
    bool SetInvisibleState(InvisibleStateType state) { // false: it was so already
        if (state == UNDEFINED) throw ArgumentError("in_state", "neither visible nor invisible");
        Switch(DefaultGroup, state == VISIBLE);
        Switch(InvisibleGroup, state == INVISIBLE);
        return std::exchange(_currentState, state) != state;
    }

    void SetInvisibleStateWithVfx(InvisibleStateType state, CancellationToken token) {
        if (SetInvisibleState(state))
            MakeVfx(state == INVISIBLE ? ToInvisibleVfxPropHolder : FromInvisibleVfxPropHolder, VfxTr, nullptr, token);
    }

private:
    // Starting as VISIBLE makes a first request for VISIBLE count as no change, so a fresh model
    // shows no effect.
    InvisibleStateType _currentState = VISIBLE;

    BOOST_DESCRIBE_CLASS(SkinShadowInvisibleStateHelper, (),
                         (ToInvisibleVfxPropHolder, FromInvisibleVfxPropHolder, DefaultGroup, InvisibleGroup, VfxTr),
                         (), ())
};

// Each call flips the side and returns the clip for the old one: starting from true, the results
// run 2, 3, 2. Ask once per attack, or a turn is lost.
static int32_t NextAttack(bool& attackSide) {
    return std::exchange(attackSide, !attackSide) ? 2 : 3;
}

class ShadowHeroViewController : public HeroViewControllerBase { // He is invisible while his ability lasts.
public:
    Vector2 PLAY_ROAR_SOUND_EVERY_N_ATTACK{2, 3}; // The second is never drawn.
    SkinShadowInvisibleStateHelper InvisibleStateHelper;
    Handle<AnimatorViewController_OV_Wex> SwirlAndDressAnimatorVC;
    VfxInstantiatePropertiesHolderWithTr AbilityVfxPropHolder, MuzzleFlashVfxPropHolder;
    Handle<Transform> ShotTr;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        HeroViewControllerBase::AfterInstantiateImpl(parentLogicObject);
        // Attacks alternate from here, so only the first side is left to chance.
        _attackSide = Random::Unit() < 0.5f;
        // The counter is 0 at first, and without a draw here the first roar event would bring it
        // to -1 and sound at once.
        _skipRoarAttackSoundLeft = GetRoarRandomCounter();
        PlayState(SwirlAndDressAnimatorVC, SwirlStart, /*instantly=*/true);
    }

    void OnDestroyImpl() override {
        HeroViewControllerBase::OnDestroyImpl();
        // If he dies while invisible, his parts return with the effect; if he was visible already,
        // no effect is made.
        InvisibleStateHelper.SetInvisibleStateWithVfx(VISIBLE, LifetimeToken());
    }

    void OnReleaseImpl() override {
        // AfterInstantiateImpl does not reset the groups, so they must be back to visible before
        // the model is used again. No effect is made here.
        InvisibleStateHelper.SetInvisibleState(VISIBLE);
        HeroViewControllerBase::OnReleaseImpl();
    }

    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override {
        return state == STANDART_ANIMATION_STATE_ENUM::ATTACK ? NextAttack(_attackSide)
                                                              : HeroViewControllerBase::GetAnimationIndexByState(state);
    }

    void SetAbilityState(bool abilityEnable, SetAbilityStateSource source) override {
        HeroViewControllerBase::SetAbilityState(abilityEnable, source);
        if (abilityEnable) AbilityVfxPropHolder.CreateVfxAsyncAndForget(LifetimeToken());
        // In the GUI the parts swap without the transition effect, though the ability effect above
        // is made there too.
        if (GuiNow())
            InvisibleStateHelper.SetInvisibleState(abilityEnable ? INVISIBLE : VISIBLE);
        else
            InvisibleStateHelper.SetInvisibleStateWithVfx(abilityEnable ? INVISIBLE : VISIBLE, LifetimeToken());
    }

    void MakeShot_fromAnimation() {
        // Without a shot target there is no flash, but FireBullet is still called.
        if (ShotTarget(*this)) MuzzleFlashVfxPropHolder.CreateVfxAsyncAndForget(LifetimeToken());
        FireBullet(*this, "HeroShadowProjectile", ShotTr, /*withDirection=*/false);
    }

    void PlayRoarSound_fromAnimation() {
        // A drawn 2 goes to 1 and stays quiet, then to 0 and roars, so every second event sounds.
        // A new count is drawn only after a roar.
        if (--_skipRoarAttackSoundLeft > 0) return;
        PlaySoundMasterAudio("hero_Shadow_attack_roar");
        _skipRoarAttackSoundLeft = GetRoarRandomCounter();
    }

    void FadeoutSwirlAndDress_fromAnimation() { PlayState(SwirlAndDressAnimatorVC, SwirlFadeout, /*instantly=*/true); }

private:
    int32_t GetRoarRandomCounter() const {
        return Random::Range(Maths::ToInt(PLAY_ROAR_SOUND_EVERY_N_ATTACK.x),
                             Maths::ToInt(PLAY_ROAR_SOUND_EVERY_N_ATTACK.y));
    }

    bool _attackSide = false;
    int32_t _skipRoarAttackSoundLeft = 0;

    BOOST_DESCRIBE_CLASS(ShadowHeroViewController, (HeroViewControllerBase),
                         (PLAY_ROAR_SOUND_EVERY_N_ATTACK, InvisibleStateHelper, SwirlAndDressAnimatorVC,
                          AbilityVfxPropHolder, MuzzleFlashVfxPropHolder, ShotTr, MakeShot_fromAnimation,
                          PlayRoarSound_fromAnimation, FadeoutSwirlAndDress_fromAnimation),
                         (), ())
};

class ShadowMinionViewController : public UnitViewControllerBase, public IInvisibleStateUser {
public:
    SkinShadowInvisibleStateHelper InvisibleStateHelper;
    Handle<AnimatorViewController_OV_Wex> SwirlAndDressAnimatorVC;
    VfxInstantiatePropertiesHolderWithTr AttackTrailVfxPropHolder_Left, AttackTrailVfxPropHolder_Right,
        DeathVfxPropHolder;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        UnitViewControllerBase::AfterInstantiateImpl(parentLogicObject);
        _attackSide = Random::Unit() < 0.5f;
        // This goes to the helper directly, so a reused model gets its parts back without effect
        // or sound.
        InvisibleStateHelper.SetInvisibleState(VISIBLE);
        PlayState(SwirlAndDressAnimatorVC, SwirlStart, /*instantly=*/true);
    }

    void OnDestroyImpl() override {
        UnitViewControllerBase::OnDestroyImpl();
        SetInvisibleState(VISIBLE);
    }

    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override {
        // Asking for the death index also makes the death effect, so each such request adds one.
        if (state == STANDART_ANIMATION_STATE_ENUM::DEATH) DeathVfxPropHolder.CreateVfxAsyncAndForget(LifetimeToken());
        return state == STANDART_ANIMATION_STATE_ENUM::ATTACK ? NextAttack(_attackSide)
                                                              : UnitViewControllerBase::GetAnimationIndexByState(state);
    }

    IDeployEffectUserHelper::DeployVfxDesc DeployVfxDescImpl() const override { return {"1850.deploy"}; }

    void SetInvisibleState(InvisibleStateType state) override {
        InvisibleStateHelper.SetInvisibleStateWithVfx(state, LifetimeToken());
        if (!GuiNow()) PlaySoundMasterAudio("hero_Shadow_minion_hide");
    }

    // NextAttack flipped the side when the clip was chosen. Clip 2 came from true, so the side is
    // now false and the right trail is made; clip 3 gives the left one.
    void MakeAttack_FromAnimation() {
        (_attackSide ? AttackTrailVfxPropHolder_Left : AttackTrailVfxPropHolder_Right)
            .CreateVfxAsyncAndForget(LifetimeToken());
    }
    void FadeoutSwirlAndDress_fromAnimation() { PlayState(SwirlAndDressAnimatorVC, SwirlFadeout, /*instantly=*/true); }

private:
    bool _attackSide = false;

    BOOST_DESCRIBE_CLASS(ShadowMinionViewController, (UnitViewControllerBase),
                         (InvisibleStateHelper, SwirlAndDressAnimatorVC, AttackTrailVfxPropHolder_Left,
                          AttackTrailVfxPropHolder_Right, DeathVfxPropHolder, MakeAttack_FromAnimation,
                          FadeoutSwirlAndDress_fromAnimation),
                         (), ())
};

static const AllRegistered<ShadowHeroViewController, ShadowMinionViewController> registered;

} // namespace orvanta
