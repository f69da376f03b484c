#pragma once
// The plan of a state machine: states with their clips, and the transitions between them. Shared by all animators.
#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"
#include "engine/scene/Object.h"

namespace orvanta {

class AnimationClip;
class Animator;
struct AnimatorPlan;

enum class ParameterKind : int32_t { Number, Whole, Flag, Trigger }; // float, int32, bool, trigger
enum class ConditionTest : int32_t { Set, NotSet, Equal, NotEqual, Above, Below };
BOOST_DESCRIBE_ENUM(ParameterKind, Number, Whole, Flag, Trigger)
BOOST_DESCRIBE_ENUM(ConditionTest, Set, NotSet, Equal, NotEqual, Above, Below)

struct AnimatorParameter {
    std::string Name;
    ParameterKind Kind = ParameterKind::Number;
    float Default = 0;
};
struct AnimatorCondition {
    std::string Parameter;
    ConditionTest Test = ConditionTest::Set;
    float Value = 0;
};
struct AnimatorTransition {
    std::string From; // empty = from any state
    std::string To;
    std::vector<AnimatorCondition> Conditions;
    float ExitTime = -1; // share of the clip from which it may be taken; below 0 = at any time
    float Duration = 0;  // seconds of blending
};

class StateBehaviour : public RefCounted { // registered by name; its fields are set per state
public:
    ~StateBehaviour() override;
    virtual void Entered(Animator& animator) {}
    virtual void Left(Animator& animator) {}
    template <class T> static uint32_t TraitsOf() { return ObjectClassOf<T>::Id(); } // templates can make it

private:
    BOOST_DESCRIBE_CLASS(StateBehaviour, (), (), (), ())
};

struct AnimatorState {
    std::string Name;
    Handle<AnimationClip> Clip;
    std::vector<Ref<StateBehaviour>> Behaviours;
};
BOOST_DESCRIBE_STRUCT(AnimatorParameter, (), (Name, Kind, Default))
BOOST_DESCRIBE_STRUCT(AnimatorCondition, (), (Parameter, Test, Value))
BOOST_DESCRIBE_STRUCT(AnimatorTransition, (), (From, To, Conditions, ExitTime, Duration))
BOOST_DESCRIBE_STRUCT(AnimatorState, (), (Name, Clip, Behaviours))

class AnimatorController : public Object {
public:
    AnimatorController();
    ~AnimatorController() override;

    void SetParameters(std::vector<AnimatorParameter> parameters);
    void SetStates(std::vector<AnimatorState> states);
    void SetTransitions(std::vector<AnimatorTransition> transitions);
    void SetDefaultState(std::string name);
    void SetBasedOn(Handle<AnimatorController> controller); // takes over all of the above, with other clips
    void SetReplacedClips(OrderedMap<std::string, Handle<AnimationClip>> clips); // by name of the former clip

    const std::vector<AnimatorParameter>& Parameters() const { return _parameters; }
    const std::vector<AnimatorState>& States() const { return _states; }
    const std::vector<AnimatorTransition>& Transitions() const { return _transitions; }
    const std::string& DefaultState() const { return _defaultState; }
    Handle<AnimatorController> BasedOn() const { return _basedOn; }
    const OrderedMap<std::string, Handle<AnimationClip>>& ReplacedClips() const { return _replacedClips; }

    const std::shared_ptr<const AnimatorPlan>& Plan() const; // for animators: names looked up

private:
    BOOST_DESCRIBE_CLASS(AnimatorController, (Object),
                         (Parameters, SetParameters, States, SetStates, Transitions, SetTransitions, DefaultState,
                          SetDefaultState, BasedOn, SetBasedOn, ReplacedClips, SetReplacedClips),
                         (), ())
    std::vector<AnimatorParameter> _parameters;
    std::vector<AnimatorState> _states;
    std::vector<AnimatorTransition> _transitions;
    std::string _defaultState; // empty = the first
    Handle<AnimatorController> _basedOn;
    OrderedMap<std::string, Handle<AnimationClip>> _replacedClips;
    mutable std::shared_ptr<const AnimatorPlan> _plan;
};

} // namespace orvanta
