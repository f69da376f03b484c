/*
 * Stores the description of a state machine and turns it into a plan when one is first asked for.
 * Each setter drops the stored plan, so the next request builds a new one. A controller based on
 * others takes its whole machine from the last in that line and contributes only replaced clips.
 */
#include "engine/motion/AnimatorController.h"

#include "engine/base/Log.h"
#include "engine/motion/AnimationClip.h"
#include "engine/motion/Animator.h"
#include "engine/motion/AnimatorPlan.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<AnimatorController> registered;
static const Registered<StateBehaviour> registeredBehaviour;

StateBehaviour::~StateBehaviour() = default;

AnimatorController::AnimatorController() = default;
AnimatorController::~AnimatorController() = default;

void AnimatorController::SetParameters(std::vector<AnimatorParameter> parameters) {
    _parameters = std::move(parameters);
    // Drops just this share of the plan; a run that holds the old one keeps using it.
    _plan.reset();
}

void AnimatorController::SetStates(std::vector<AnimatorState> states) {
    _states = std::move(states);
    _plan.reset();
}

void AnimatorController::SetTransitions(std::vector<AnimatorTransition> transitions) {
    _transitions = std::move(transitions);
    _plan.reset();
}

void AnimatorController::SetDefaultState(std::string name) {
    _defaultState = std::move(name);
    _plan.reset();
}

void AnimatorController::SetBasedOn(Handle<AnimatorController> controller) {
    _basedOn = controller;
    _plan.reset();
}

void AnimatorController::SetReplacedClips(OrderedMap<std::string, Handle<AnimationClip>> clips) {
    _replacedClips = std::move(clips);
    _plan.reset();
}

const std::shared_ptr<const AnimatorPlan>& AnimatorController::Plan() const {
    if (_plan) return _plan;
    // Then comes the one that it is based on, and so forth.
    std::vector<const AnimatorController*> line{this};
    while (const AnimatorController* next = line.back()->_basedOn.Get()) {
        // Ends a ring: with A based on B and B on A the line is A, B, and B becomes the source.
        if (std::find(line.begin(), line.end(), next) != line.end()) break;
        line.push_back(next);
    }
    // The parameters, states and transitions of the controllers before it in the line are not
    // read.
    const AnimatorController* source = line.back();
    auto plan = std::make_shared<AnimatorPlan>(source->_parameters, source->_states, source->_transitions,
                                               source->_defaultState, *this);
    for (AnimatorPlan::State& state : plan->States) {
        if (!state.Clip) continue;
        // The nearest replacement wins.
        for (const AnimatorController* from : line) {
            // Searches by the clip name in the source. As this controller is first in the line,
            // its own entry beats those further on, and the replacement is not itself looked up
            // again.
            const Handle<AnimationClip>* other = from->_replacedClips.Find(state.Clip->Name());
            if (!other) continue;
            state.Clip = *other;
            break;
        }
    }
    // Must follow the replacing, so that it works with the final clips.
    plan->FindClips();
    _plan = std::move(plan);
    return _plan;
}

} // namespace orvanta
