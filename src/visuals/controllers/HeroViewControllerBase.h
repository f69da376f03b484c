/*
 * Declares the hero views: a common base that joins animation with selection, deploy and death
 * effects, and two variants of it. The public fields are data filled in per model, while the
 * protected and private ones track the ability state and the last sound. Logic should enter
 * through SetAbilityStateFromLogic, which filters repeats before the virtual SetAbilityState, and
 * forms through the two methods for UI rendering.
 */
#pragma once

#include "render/managers/UnitDeathEffectHolder.h"
#include "views/battle/IDeployEffectUserHelper.h"
#include "visuals/camera/ISelectableSceneObject.h"
#include "visuals/controllers/EffectsControllerWithAnimator.h"
#include "visuals/controllers/ViewInterfaces.h"
#include "visuals/heroes/HeroColorController.h"
#include "visuals/selection/BuffHighlightColorSchemeHolder.h"

namespace orvanta {

class HeroViewControllerBase : public EffectsControllerWithAnimator,
                               public IUnitDeathEffectCustomSkinIdHolderUser,
                               public ISelectableSceneObject,
                               public IDeployEffectUser {
public:
    // The order matters: SetAbilityState rejects values outside the first and last entries, so a
    // new source belongs between them.
    enum class SetAbilityStateSource : int32_t { AFTER_INSTANTIATE = 0, FROM_UI, LOGIC, ON_RELEASE };

    ~HeroViewControllerBase() override;
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void OnReleaseImpl() override;
    void OnDestroyImpl() override;
    orvanta::SkinIdHolder* UnitDeathEffectCustomHolder() const override;
    // Every hit counts, whatever state the hero is in.
    bool OnHit() override { return true; }
    void MakeDeployVFX(const Vector3& deployPosition) override;

    BUFF_HIGHLIGHT_TYPE_ENUM WraithHilightBuffType{}; // the glow of its ability in forms
    HeroColorController HeroColor;
    // One is drawn at random when the ability starts; an empty list means silence.
    std::vector<std::string> ActivationSoundNameArray;
    // An empty name plays nothing, except that InfoSoundName falls back to DeploySoundName.
    std::string AbilityEndSoundName, InfoSoundName, DeploySoundName, DeathSoundName;
    // The field hides the type of the same name inside this class, hence the qualified
    // orvanta::SkinIdHolder.
    Handle<orvanta::SkinIdHolder> SkinIdHolder;

    // Also called during set-up and release, so an override must cope with those sources and not
    // only with real changes.
    virtual void SetAbilityState(bool abilityEnable, SetAbilityStateSource source);
    virtual void SetupAbilityStateForUIRender(bool abilityEnable);
    virtual IDeployEffectUserHelper::DeployVfxDesc DeployVfxDescImpl() const;
    void SetAbilityStateFromLogic(bool abilityEnable); // passes on changes alone
    void SetupForUIRender(bool needPlayInfoSound);

    void PlayDeathSound() const { PlaySoundMasterAudio(DeathSoundName); }
    void PlayAbilityEndSound() const { PlaySoundMasterAudio(AbilityEndSoundName); }
    void PlayAbilityStartSound();

protected:
    bool _abilityEnable = false;

private:
    // -1 matches no index, so the first draw never counts as a repeat. It isn't reset at release.
    int32_t _lastPlayedSoundIndex = -1;

    BOOST_DESCRIBE_CLASS(HeroViewControllerBase, (EffectsControllerWithAnimator),
                         (WraithHilightBuffType, HeroColor, ActivationSoundNameArray, AbilityEndSoundName,
                          InfoSoundName, DeploySoundName, DeathSoundName, SkinIdHolder),
                         (), ())
};

// Adds no behaviour, only a type of its own that can be registered and described.
class HeroWithCloakViewControllerBase : public HeroViewControllerBase {
public:
    ~HeroWithCloakViewControllerBase() override;

    BOOST_DESCRIBE_CLASS(HeroWithCloakViewControllerBase, (HeroViewControllerBase), (), (), ())
};

// Its animator plays another clip for the first blow of an attack, and notes by itself that this is done.
class HeroWithFirstAttackViewControllerBase : public HeroViewControllerBase {
public:
    // Has to match the name of the bool in the animator.
    static constexpr std::string_view FIRST_ATTACK_DONE_PROPERTY_NAME = "FirstAttackDone";

    ~HeroWithFirstAttackViewControllerBase() override;
    void OnLeaveAttackStateImpl() override;

    BOOST_DESCRIBE_CLASS(HeroWithFirstAttackViewControllerBase, (HeroViewControllerBase), (), (), ())
};

} // namespace orvanta
