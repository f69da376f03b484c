/*
 * Declares the views that sit on area and shield effects. AoeBaseVc is started once per use
 * through Init, which plays the sounds and hands the timing to InitImpl; AoeWithTimeoutProgressVc
 * adds a ring there. AoeVfxVC stands apart: it has no timing of its own and changes state when its
 * owner calls it.
 */
#pragma once

#include "engine/scene/Component.h"
#include "visuals/audio/LoopSoundHelper.h"

namespace orvanta {

class AnimatorViewController_OV_Wex;
class Renderer;

// On the effect that shows what a perk covers. Its work ends when the pool takes the effect back.
class AoeBaseVc : public Component {
public:
    static constexpr float WAIT_BEFORE_DESTROY = 2;

    // Creators fill this by position, so a new or moved field has to be matched there.
    struct Timing { // seconds
        float progressStartDelay = 0, abilityTimelenght = 0, chargeDelay = 0, attackSpeed = 0;
        int32_t attacksBeforeDie = 0;
        bool isDefender = false;
    };

    ~AoeBaseVc() override;
    void OnDisable() override;

    std::string AbilitySoundName_Start, AbilitySoundName_Loop, AbilitySoundName_End;

    void Init(const Timing& timing, const Callback<void(AoeBaseVc&)>& onLoadCompliteAction = {});

protected:
    // Runs after the load action and before the ability sound is started. Work begun here should
    // wait on the token, or it would go on after OnDisable.
    virtual void InitImpl(const Timing& timing, CancellationToken token) {}
    const CancellationToken& WorkToken() const { return _workToken; }

private:
    Task<> PlayAbilitySound(Timing timing, CancellationToken token);

    // It holds one run at a time; Init starts a new one and OnDisable ends it.
    RunSlot _work;
    CancellationToken _workToken;
    // Empty until the start delay has passed, and again after OnDisable.
    std::optional<LoopSoundHelper> _loopSoundHelper;

    BOOST_DESCRIBE_CLASS(AoeBaseVc, (Component), (AbilitySoundName_Start, AbilitySoundName_Loop, AbilitySoundName_End),
                         (), ())
};

class AoeWithTimeoutProgressVc : public AoeBaseVc { // Its ring shows how long the perk still works.
public:
    ~AoeWithTimeoutProgressVc() override;

    Handle<AnimatorViewController_OV_Wex> AnimatorVc; // State 1 fades it out.
    Handle<Renderer> ProgressRenderer;

protected:
    void InitImpl(const Timing& timing, CancellationToken token) override { ShowProgress(timing, token).Forget(); }

private:
    Task<> ShowProgress(Timing timing, CancellationToken token);

    BOOST_DESCRIBE_CLASS(AoeWithTimeoutProgressVc, (AoeBaseVc), (AnimatorVc, ProgressRenderer), (), ())
};

class AoeVfxVC : public Component { // the shield or area of a unit's ability, with its sounds
public:
    static constexpr int32_t IDLE_ABILITY_ANIM_INDEX = 0, START_ABILITY_ANIM_INDEX = 1, STOP_ABILITY_ANIM_INDEX = 2,
                             ON_DEATH_ABILITY_ANIM_INDEX = 3;

    ~AoeVfxVC() override;
    // An effect that is used again returns to idle here, whatever state it was left in.
    void OnEnable() override { PlayIdleAnimation(); }
    void OnDisable() override { Dispose(); }

    Handle<AnimatorViewController_OV_Wex> AnimatorVC;
    std::string AbilitySoundName_Start, AbilitySoundName_Loop, AbilitySoundName_End;

    void StartAbilityShieldAnimation(bool isForUI);
    void PlayIdleAnimation() { Stop(IDLE_ABILITY_ANIM_INDEX); }
    void StopAbilityShieldAnimation() { Stop(STOP_ABILITY_ANIM_INDEX); }
    void PlayOnDeathAnimation() { Stop(ON_DEATH_ABILITY_ANIM_INDEX); }
    // The next start makes a new helper, and may then choose another isForUI.
    void Dispose() { _loopSoundHelper.reset(); }

private:
    // The idle, stop and death animations all go through here, so each of them also ends the loop.
    void Stop(int32_t state);

    std::optional<LoopSoundHelper> _loopSoundHelper;

    BOOST_DESCRIBE_CLASS(AoeVfxVC, (Component),
                         (AnimatorVC, AbilitySoundName_Start, AbilitySoundName_Loop, AbilitySoundName_End), (), ())
};

} // namespace orvanta
