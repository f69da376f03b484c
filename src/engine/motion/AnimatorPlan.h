#pragma once
// A controller with its names looked up, shared by all animators that run it.
#include "engine/motion/AnimatorController.h"

namespace orvanta {

struct PosePlan;

struct AnimatorPlan {
    struct Condition {
        int32_t Parameter;
        ConditionTest Test;
        float Value;
    };
    struct Transition {
        int32_t To;
        std::vector<Condition> Conditions;
        float ExitTime, Duration;
        bool FromAny, HasTrigger;
    };
    struct State {
        int32_t Id;
        std::string Name;
        Handle<AnimationClip> Clip;
        std::vector<Ref<StateBehaviour>> Behaviours;
        std::vector<int32_t> Transitions;                // that may leave it, in the controller's order
        std::vector<std::pair<int32_t, int32_t>> Driven; // parameter, and the curve of the clip that drives it
    };

    AnimatorPlan(std::vector<AnimatorParameter> parameters, const std::vector<AnimatorState>& states,
                 const std::vector<AnimatorTransition>& transitions, const std::string& defaultState,
                 const AnimatorController& controller);
    void FindClips();                         // when each state has its final one
    int32_t ParameterIndex(int32_t id) const; // -1 when unknown
    int32_t StateIndex(int32_t id) const;

    std::vector<AnimatorParameter> Parameters;
    std::vector<int32_t> ParameterIds;
    std::vector<bool> IsDriven; // by a curve of some clip
    std::vector<State> States;
    std::vector<Transition> Transitions;
    std::shared_ptr<const PosePlan> Poses; // of the states' clips, in their order
    int32_t DefaultState = -1;
};

} // namespace orvanta
