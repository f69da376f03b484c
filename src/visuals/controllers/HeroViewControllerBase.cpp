/*
 * Adds a hero's sounds, colours and deploy effect to the animated view. Ability changes from
 * logic, from forms and from the view's own set-up and release all meet in SetAbilityState, where
 * the source decides whether a sound is heard. The colours follow the same call, and a subclass
 * resets an animator flag when an attack ends.
 */
#include "visuals/controllers/HeroViewControllerBase.h"

#include "battle/units/Unit.h"
#include "engine/base/Random.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<HeroViewControllerBase> registeredHeroViewControllerBase;
static const Registered<HeroWithCloakViewControllerBase> registeredHeroWithCloakViewControllerBase;
static const Registered<HeroWithFirstAttackViewControllerBase> registeredHeroWithFirstAttackViewControllerBase;

HeroViewControllerBase::~HeroViewControllerBase() = default;
HeroWithCloakViewControllerBase::~HeroWithCloakViewControllerBase() = default;
HeroWithFirstAttackViewControllerBase::~HeroWithFirstAttackViewControllerBase() = default;

void HeroViewControllerBase::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    EffectsControllerWithAnimator::AfterInstantiateImpl(parentLogicObject);
    SetAbilityState(false, SetAbilityStateSource::AFTER_INSTANTIATE);
    // Needs the base set-up above, which stores the parent. Units without AttackerHero appear
    // silently.
    if (const Unit* unit = AsUnit(ParentLogicObj()); unit && unit->AttackerHero) PlaySoundMasterAudio(DeploySoundName);
}

void HeroViewControllerBase::OnReleaseImpl() {
    // Comes before the base release, so an override of SetAbilityState still finds the parent, the
    // token and the form flag.
    SetAbilityState(false, SetAbilityStateSource::ON_RELEASE);
    HeroColor.SetColorMode(/*isWrath=*/false);
    EffectsControllerWithAnimator::OnReleaseImpl();
}

void HeroViewControllerBase::OnDestroyImpl() {
    // Not awaited: the fade runs on after this call, and its token is cancelled at release, not at
    // destruction.
    HeroColor.StartFadeoutAnimationTask(LifetimeToken()).Forget();
    PlayDeathSound();
    EffectsControllerWithAnimator::OnDestroyImpl();
}

SkinIdHolder* HeroViewControllerBase::UnitDeathEffectCustomHolder() const {
    return SkinIdHolder.Get();
}

void HeroViewControllerBase::MakeDeployVFX(const Vector3& deployPosition) {
    // Outside its life the view has no running token to bind the effect to, so the request is
    // dropped.
    if (IsLive()) IDeployEffectUserHelper::MakeDeployVFX(deployPosition, DeployVfxDescImpl(), LifetimeToken());
}

IDeployEffectUserHelper::DeployVfxDesc HeroViewControllerBase::DeployVfxDescImpl() const {
    return IDeployEffectUserHelper::GetDefaultDeployVfxDesc();
}

void HeroViewControllerBase::SetAbilityState(bool abilityEnable, SetAbilityStateSource source) {
    using enum SetAbilityStateSource;
    _abilityEnable = abilityEnable;
    // Relies on AFTER_INSTANTIATE being the first source and ON_RELEASE the last.
    if (source < AFTER_INSTANTIATE || source > ON_RELEASE) throw ArgumentError("in_source", "no source of an ability");
    // Set-up and release only reset the state and stay silent. In a form, switching off is silent
    // as well.
    if (source == FROM_UI || source == LOGIC) {
        if (abilityEnable)
            PlayAbilityStartSound();
        else if (!GuiNow())
            PlayAbilityEndSound();
    }
    HeroColor.SetColorMode(abilityEnable);
}

void HeroViewControllerBase::SetAbilityStateFromLogic(bool abilityEnable) {
    // Compares with the last state set by any source, so logic may repeat its state without
    // repeating the sound.
    if (abilityEnable != _abilityEnable) SetAbilityState(abilityEnable, SetAbilityStateSource::LOGIC);
}

void HeroViewControllerBase::SetupAbilityStateForUIRender(bool abilityEnable) {
    if (abilityEnable)
        BuffHighlightColorSchemeHolder::SetHighlightToGameObject_ForUIRender(GetSceneObject(), WraithHilightBuffType);
    else
        BuffHighlightColorSchemeHolder::ClerHighlightToGameObject_ForUIRender(GetSceneObject());
    // FROM_UI lets the start sound play in the form.
    SetAbilityState(abilityEnable, SetAbilityStateSource::FROM_UI);
}

void HeroViewControllerBase::SetupForUIRender(bool needPlayInfoSound) {
    if (needPlayInfoSound) PlaySoundMasterAudio(InfoSoundName.empty() ? DeploySoundName : InfoSoundName);
}

void HeroViewControllerBase::PlayAbilityStartSound() {
    const int32_t count = int32_t(ActivationSoundNameArray.size());
    if (count == 0) return;
    int32_t index = Random::Range(0, count);
    // A repeat is rarer, not ruled out.
    if (index == _lastPlayedSoundIndex) index = Random::Range(0, count);
    _lastPlayedSoundIndex = index;
    PlaySoundMasterAudio(ActivationSoundNameArray[index]);
}

void HeroWithFirstAttackViewControllerBase::OnLeaveAttackStateImpl() {
    HeroViewControllerBase::OnLeaveAttackStateImpl();
    // Lowered here so that the next attack opens with its first-blow clip again.
    if (AnimatorVC && AnimatorVC->ChangeStateAnimator)
        AnimatorVC->ChangeStateAnimator->SetBool(FIRST_ATTACK_DONE_PROPERTY_NAME, false);
}

} // namespace orvanta
