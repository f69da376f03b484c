/*
 * Keeps one flag, Played, that decides at enabling whether an effect runs or shows its end, and a
 * controller that sets this flag or the end state on many effects at once.
 */
#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Animator;
class ParticleSystem;

class OneTimeAnimation : public Component { // plays when it is first shown; later it shows its end
public:
    static constexpr std::string_view FINISHED_ANIMATION_NAME = "FINISHED", FINISHED_TRIGGER_NAME = "Finished";

    ~OneTimeAnimation() override;
    void OnEnable() override;

    bool Played = false, SetPlayedAutomatically = false, UseOneTimeGO = false;
    // The type is written with its namespace because the member itself takes the name Animator
    // inside the class.
    Handle<orvanta::Animator> Animator;
    std::vector<Handle<ParticleSystem>> ParticleSystems;
    Handle<SceneObject> OneTimeGO;

    void SetShowFirstTime() { Played = false; }
    // Changes the flag alone: an effect already running goes on, and the end shows at the next
    // enabling.
    void SetPlayed() { Played = true; }
    void SetFinishedStateImmediately();

    BOOST_DESCRIBE_CLASS(OneTimeAnimation, (Component),
                         (Played, SetPlayedAutomatically, UseOneTimeGO, Animator, ParticleSystems, OneTimeGO), (), ())
};

class OneTimeAnimationsController : public Component { // the same for several of them
public:
    ~OneTimeAnimationsController() override;

    std::vector<Handle<OneTimeAnimation>> OneTimeAnimations;

    void SetShowFirstTime() { ForAll(&OneTimeAnimation::SetShowFirstTime); }
    void SetPlayed() { ForAll(&OneTimeAnimation::SetPlayed); }
    void SetFinishedStateImmediately() { ForAll(&OneTimeAnimation::SetFinishedStateImmediately); }
    // Replaces the old list, so entries added by hand are lost unless they lie below too.
    void FillList(); // with all below it

private:
    void ForAll(void (OneTimeAnimation::*action)());

    BOOST_DESCRIBE_CLASS(OneTimeAnimationsController, (Component), (OneTimeAnimations), (), ())
};

} // namespace orvanta
