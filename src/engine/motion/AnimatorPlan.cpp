/*
 * Turns a controller's lists, which refer to each other by name, into vectors that refer to each
 * other by index. The constructor looks up states, parameters and transitions; FindClips follows
 * once the states have their final clips, and works out the pose targets and the parameters that
 * clip curves drive. Both lookups go by the ids that Animator::Id makes of names, and give -1 for
 * an unknown one.
 */
#include "engine/motion/AnimatorPlan.h"

#include "engine/base/Log.h"
#include "engine/motion/AnimationClip.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ClipPose.h"

namespace orvanta {

AnimatorPlan::AnimatorPlan(std::vector<AnimatorParameter> parameters, const std::vector<AnimatorState>& states,
                           const std::vector<AnimatorTransition>& transitions, const std::string& defaultState,
                           const AnimatorController& controller)
    : Parameters(std::move(parameters)) {
    for (const AnimatorParameter& parameter : Parameters) ParameterIds.push_back(Animator::Id(parameter.Name));
    // All states are entered before the first transition is read, because a transition may lead to
    // a state listed after the one it leaves.
    for (const AnimatorState& state : states) {
        States.push_back({Animator::Id(state.Name), state.Name, state.Clip, state.Behaviours, {}, {}});
    }
    auto warn = [&](std::string_view what, const std::string& name) {
        Log::Write(LogKind::Warning, &controller, "The controller \"{0}\" names {1} \"{2}\", which it does not have",
                   controller.Name(), what, name);
    };
    for (const AnimatorTransition& transition : transitions) {
        Transition found{StateIndex(Animator::Id(transition.To)),
                         {},
                         transition.ExitTime,
                         transition.Duration,
                         transition.From.empty(),
                         false};
        // The -1 of a transition from any state is no failed lookup, so the check below asks
        // FromAny as well. If both ends are unknown, the warning names the target alone.
        int32_t from = found.FromAny ? -1 : StateIndex(Animator::Id(transition.From));
        if (found.To < 0 || (from < 0 && !found.FromAny)) {
            warn("the state", found.To < 0 ? transition.To : transition.From);
            continue;
        }
        bool isWhole = true;
        for (const AnimatorCondition& condition : transition.Conditions) {
            int32_t parameter = ParameterIndex(Animator::Id(condition.Parameter));
            if (parameter < 0) {
                warn("the parameter", condition.Parameter);
                isWhole = false;
                // One unknown parameter drops the whole transition: without that condition it
                // would fire more easily than the controller says.
                break;
            }
            found.HasTrigger |= Parameters[parameter].Kind == ParameterKind::Trigger;
            found.Conditions.push_back({parameter, condition.Test, condition.Value});
        }
        if (!isWhole) continue;
        for (size_t i = 0; i < States.size(); ++i) {
            // Transitions.size() is the index that the push below will give this transition, so
            // the push has to come after this loop. One from any state is listed under every
            // state, its own target included.
            if (found.FromAny || int32_t(i) == from) States[i].Transitions.push_back(int32_t(Transitions.size()));
        }
        Transitions.push_back(std::move(found));
    }
    // An unknown default name gives -1, which becomes the first state; without states DefaultState
    // stays -1.
    if (!States.empty()) DefaultState = std::max(0, StateIndex(Animator::Id(defaultState)));
}

// Expects one call per plan, since Driven is added to and not cleared. States without a clip still
// take a place in Poses, so a state's index is also its clip's index there.
void AnimatorPlan::FindClips() {
    IsDriven.assign(Parameters.size(), false);
    std::vector<Handle<AnimationClip>> clips;
    for (const State& state : States) clips.push_back(state.Clip);
    Poses = std::make_shared<PosePlan>(clips);
    for (State& state : States) {
        if (!state.Clip) continue;
        const std::vector<ClipParameterCurve>& curves = state.Clip->ParameterCurves();
        for (size_t i = 0; i < curves.size(); ++i) {
            int32_t parameter = ParameterIndex(Animator::Id(curves[i].Parameter));
            if (parameter < 0) continue;
            state.Driven.push_back({parameter, int32_t(i)});
            IsDriven[parameter] = true;
        }
    }
}

// With equal ids the first entry wins, here and in StateIndex.
int32_t AnimatorPlan::ParameterIndex(int32_t id) const {
    auto found = std::find(ParameterIds.begin(), ParameterIds.end(), id);
    return found == ParameterIds.end() ? -1 : int32_t(found - ParameterIds.begin());
}

int32_t AnimatorPlan::StateIndex(int32_t id) const {
    for (size_t i = 0; i < States.size(); ++i) {
        if (States[i].Id == id) return int32_t(i);
    }
    return -1;
}

} // namespace orvanta
