/*
 * Runs the state machine of a controller on one object. Running() makes the run on demand and
 * replaces it once the object has been activated anew, unless the run is one that stays. Advance
 * and Evaluate both lead to Step, which moves the clip times and notes events, takes open
 * transitions, writes the pose and last lets the clip drive parameters. The setters write into the
 * numbers that the conditions of the next step read. Play and BlendTo merely change the state; the
 * pose follows with the next step.
 */
#include "engine/motion/Animator.h"

#include "engine/base/Log.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/Strings.h"
#include "engine/motion/AnimationClip.h"
#include "engine/motion/AnimatorPlan.h"
#include "engine/motion/ClipPose.h"
#include "engine/motion/KeepAnimatorState.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<Animator> registered;
static const Registered<KeepAnimatorState> keepAnimatorState;

// Where one animator stands in the plan of its controller.
struct AnimatorRun {
    // A state together with its own clock, so that copying it is enough to let the former state
    // play on during a blend.
    struct Playing {
        int32_t State = -1;
        double Time = 0;   // seconds, counting on through the loops
        bool Fresh = true; // not evaluated yet
    };
    // Both forms are written together, so a parameter of any kind can be read as either one.
    struct Number {
        float Float = 0;
        int32_t Whole = 0; // flags and triggers too
    };

    Animator& Owner;
    // Shared, so the run goes on with this plan even after a setter of the controller has dropped
    // it there.
    std::shared_ptr<const AnimatorPlan> Plan;
    uint32_t Activation;
    // Read once when the run is made; adding the component later does not change a run that
    // exists.
    const bool Stays;            // while its object is away
    std::vector<Number> Numbers; // of the parameters
    // Null until a pose is first needed; Forget then has nothing to restore.
    std::unique_ptr<ClipPose> Pose;
    Playing Now, Former;
    bool FormerIsHeld = false;             // a blend that began within another one
    double BlendTime = 0, BlendLength = 0; // no length: no blend
    // Keeps the calls of Entered and Left in turn: each of the two Tell methods acts only when it
    // flips this flag.
    bool Entered = false;                  // the behaviours of the present state know it

    AnimatorRun(Animator& owner, std::shared_ptr<const AnimatorPlan> plan);

    const AnimatorPlan::State* StateOf(const Playing& playing) const;
    const AnimationClip* ClipOf(const Playing& playing) const;
    double LengthOf(const Playing& playing) const;
    double ShareOf(const Playing& playing) const;
    float PoseTime(const Playing& playing) const;

    void Step(double seconds, bool byHand);
    void Start(int32_t state, double share, double blend);
    void Move(Playing& playing, double seconds, bool byHand);
    bool Follow(double after);
    bool Allows(const AnimatorPlan::Transition& transition) const;
    bool Holds(const AnimatorPlan::Condition& condition) const;
    void TellEntered();
    void TellLeft();
    void Show();
    void DriveParameters();
    ClipPose& BoundPose();
};

AnimatorRun::AnimatorRun(Animator& owner, std::shared_ptr<const AnimatorPlan> plan)
    : Owner(owner)
    , Plan(std::move(plan))
    , Activation(owner.GetSceneObject().Activations())
    , Stays(owner.GetComponent<KeepAnimatorState>() != nullptr) {
    // Numbers has the same order as the parameters of the plan, so one index serves for both.
    for (const AnimatorParameter& parameter : Plan->Parameters) {
        Numbers.push_back({parameter.Default, Maths::RoundToInt(parameter.Default)});
    }
    Now.State = Plan->DefaultState;
}

const AnimatorPlan::State* AnimatorRun::StateOf(const Playing& playing) const {
    return playing.State < 0 ? nullptr : &Plan->States[playing.State];
}

const AnimationClip* AnimatorRun::ClipOf(const Playing& playing) const {
    const AnimatorPlan::State* state = StateOf(playing);
    return state ? state->Clip.Get() : nullptr;
}

double AnimatorRun::LengthOf(const Playing& playing) const {
    const AnimationClip* clip = ClipOf(playing);
    return clip ? clip->Length() : 0;
}

// Passes 1 when the time does: 3 seconds into a clip of 2 seconds give 1.5, whether it loops or
// not.
double AnimatorRun::ShareOf(const Playing& playing) const {
    double length = LengthOf(playing);
    // A state without clip has nothing to wait for.
    return length > 0 ? playing.Time / length : 1;
}

float AnimatorRun::PoseTime(const Playing& playing) const {
    const AnimationClip* clip = ClipOf(playing);
    double length = LengthOf(playing);
    if (!clip || length <= 0) return 0;
    // A clip that does not loop stays on its last moment. A looping one wraps: 2.5 seconds in a
    // clip of 1 second show 0.5, and exactly 1 second shows the start again.
    if (!clip->Loop()) return float(std::min(playing.Time, length));
    return float(playing.Time - std::floor(playing.Time / length) * length);
}

ClipPose& AnimatorRun::BoundPose() {
    if (!Pose) Pose = std::make_unique<ClipPose>(Owner.GetSceneObject(), Plan->Poses);
    return *Pose;
}

void AnimatorRun::Step(double seconds, bool byHand) {
    if (Now.State < 0) return;
    // Reaches the default state and any state begun by Play or BlendTo, as Start itself only tells
    // the state that is left.
    TellEntered();
    // A held former pose has no clock of its own, so there is nothing to move.
    if (BlendLength > 0 && !FormerIsHeld) Move(Former, seconds, byHand);
    // Read before Move clears it. In a frame where the clip stays on its first value the blend has
    // to wait as well, or the two would drift apart by one frame.
    bool wasFresh = Now.Fresh;
    Move(Now, seconds, byHand);
    if (BlendLength > 0 && (byHand || !wasFresh)) BlendTime += seconds;
    // Ending the blend here lets the transitions be looked at in this same step; while one is
    // running none is taken.
    if (BlendTime >= BlendLength) BlendTime = BlendLength = 0;
    // Transitions without blending may chain; the limit ends a circle of states that never wait.
    for (int32_t i = 0; i < 8 && BlendLength == 0 && Follow(seconds); ++i) {
    }
    // After the transitions, so that a state entered just now already shows. The parameters come
    // last, which means that conditions see the values driven in the step before.
    Show();
    DriveParameters();
}

void AnimatorRun::Move(Playing& playing, double seconds, bool byHand) {
    // The first frame shows the first value.
    if (playing.Fresh && !byHand) seconds = 0;
    double from = playing.Time;
    // A negative speed plays backwards, but only as far as the start.
    playing.Time = std::max(0.0, from + seconds);
    const AnimationClip* clip = ClipOf(playing);
    if (clip) {
        Owner.NoteEvents(StateOf(playing)->Clip,
                         {from, playing.Time, playing.Fresh && from == 0, clip->Loop(), Owner._speed, 0});
    }
    playing.Fresh = false;
}

bool AnimatorRun::Holds(const AnimatorPlan::Condition& condition) const {
    // A parameter of kind Number is compared as a float, the others by their whole form: 0.4
    // passes Set in the first case and counts as 0 in the second.
    const Number& number = Numbers[condition.Parameter];
    bool isFloat = Plan->Parameters[condition.Parameter].Kind == ParameterKind::Number;
    double value = isFloat ? double(number.Float) : double(number.Whole);
    switch (condition.Test) {
    case ConditionTest::Set:
        return value != 0;
    case ConditionTest::NotSet:
        return value == 0;
    case ConditionTest::Equal:
        return value == condition.Value;
    case ConditionTest::NotEqual:
        return value != condition.Value;
    case ConditionTest::Above:
        return value > condition.Value;
    case ConditionTest::Below:
        return value < condition.Value;
    }
    return false;
}

bool AnimatorRun::Allows(const AnimatorPlan::Transition& transition) const {
    // An exit time of 0.9 on a clip of 2 seconds opens at 1.8 seconds. In a looping clip it then
    // stays open, because the share keeps growing.
    if (transition.ExitTime >= 0 && ShareOf(Now) < transition.ExitTime) return false;
    // Without anything that is used up it would restart its own state in every frame.
    bool isUsedUp = transition.HasTrigger || transition.ExitTime >= 0;
    if (transition.FromAny && transition.To == Now.State && !isUsedUp) return false;
    // True for an empty list, so a transition without conditions waits for its exit time alone.
    return std::all_of(transition.Conditions.begin(), transition.Conditions.end(),
                       [this](const AnimatorPlan::Condition& condition) { return Holds(condition); });
}

// Takes the first transition that is open, `after` seconds into this evaluation.
bool AnimatorRun::Follow(double after) {
    // The order of this list decides when several transitions are open at once.
    for (int32_t index : Plan->States[Now.State].Transitions) {
        const AnimatorPlan::Transition& transition = Plan->Transitions[index];
        if (!Allows(transition)) continue;
        for (const AnimatorPlan::Condition& condition : transition.Conditions) {
            // Uses up only the triggers named by the transition taken; others stay set until their
            // own transition or a reset.
            if (Plan->Parameters[condition.Parameter].Kind == ParameterKind::Trigger) Numbers[condition.Parameter] = {};
        }
        // What the state left has driven last must not stop just short of its end.
        if (transition.Duration <= 0 && ClipOf(Now)) BoundPose().Show(Now.State, PoseTime(Now));
        // Everything that needs the state being left, its pose and its triggers, has to come
        // before this call.
        Start(transition.To, 0, transition.Duration);
        // This step already counts as the first frame of the new state, so the next one moves its
        // time and its blend.
        Now.Fresh = false;
        const AnimationClip* clip = ClipOf(Now);
        // Move will no longer see the state as fresh, so its very first moment is noted here, as a
        // stretch from 0 to 0.
        if (clip) Owner.NoteEvents(StateOf(Now)->Clip, {0, 0, true, clip->Loop(), 1, after});
        TellEntered();
        return true;
    }
    return false;
}

void AnimatorRun::Start(int32_t state, double share, double blend) {
    // First of all, while Now still names the state being left.
    TellLeft();
    // Taken before the length is overwritten. Within a running blend the starting point is a mix
    // of two states that no single clip time describes, so Show later names no former state.
    bool wasBlending = BlendLength > 0;
    BlendTime = 0;
    BlendLength = std::max(0.0, blend);
    if (BlendLength > 0) {
        FormerIsHeld = wasBlending;
        Former = Now;
        BoundPose().Hold();
    }
    Now = {state, 0, true};
    // The length is that of the new state, so Now must be set first. A share of 0.5 in a clip of 2
    // seconds starts at 1 second; without a clip the time is 0.
    Now.Time = share * LengthOf(Now);
}

void AnimatorRun::TellEntered() {
    // Called in each step, but after a Start only the first call gets through.
    if (std::exchange(Entered, true) || Now.State < 0) return;
    for (const Ref<StateBehaviour>& behaviour : Plan->States[Now.State].Behaviours) {
        if (behaviour) behaviour->Entered(Owner);
    }
}

void AnimatorRun::TellLeft() {
    if (!std::exchange(Entered, false) || Now.State < 0) return;
    for (const Ref<StateBehaviour>& behaviour : Plan->States[Now.State].Behaviours) {
        if (behaviour) behaviour->Left(Owner);
    }
}

void AnimatorRun::Show() {
    ClipPose& pose = BoundPose();
    if (BlendLength <= 0) return pose.Show(Now.State, PoseTime(Now));
    std::optional<size_t> from;
    // Left empty for a held pose. The share of the new state grows evenly: 0.1 of 0.4 seconds give
    // 0.25.
    if (!FormerIsHeld) from = Former.State;
    pose.Blend(from, PoseTime(Former), Now.State, PoseTime(Now), float(BlendTime / BlendLength));
}

void AnimatorRun::DriveParameters() {
    // All driven parameters go back to 0 first, so one that only the state left behind had a curve
    // for does not keep its last value.
    for (size_t i = 0; i < Numbers.size(); ++i) {
        if (Plan->IsDriven[i]) Numbers[i] = {};
    }
    const AnimationClip* clip = ClipOf(Now);
    if (!clip) return;
    for (auto [parameter, curve] : Plan->States[Now.State].Driven) {
        // During a blend the new state alone drives, at its full value.
        float value = clip->ParameterCurves()[curve].Curve.Evaluate(PoseTime(Now));
        Numbers[parameter] = {value, Maths::RoundToInt(value)};
    }
}

bool CurrentAnimatorState::Is(std::string_view name) const {
    return Length >= 0 && Id == Animator::Id(name);
}

Animator::Animator() = default;
Animator::~Animator() = default;

int32_t Animator::Id(std::string_view name) {
    return Strings::Hash(name);
}

bool Animator::IsInitialized() const {
    return _controller && GetSceneObject().ActiveInHierarchy();
}

// The way to the run for everything that needs one. The getters are const and the run is made on
// demand, hence the casts. Callers that step hold the returned pointer, which keeps the run alive
// if a behaviour or an event makes the animator forget it.
std::shared_ptr<AnimatorRun> Animator::Running() const {
    if (!IsInitialized()) return nullptr;
    // While the animator was disabled its object may have gone and come back: it starts anew all the same.
    const uint32_t activation = GetSceneObject().Activations();
    // Takes over the new count, so the comparison below does not throw this run away.
    if (_run && _run->Stays) _run->Activation = activation;
    if (_run && _run->Activation != activation) const_cast<Animator*>(this)->Forget(Enabled());
    if (!_run) _run = std::make_shared<AnimatorRun>(const_cast<Animator&>(*this), _controller->Plan());
    return _run;
}

void Animator::Forget(bool restorePose) {
    DropEvents();
    // Detached before the pose is restored, so the animator no longer refers to the old run by
    // then.
    std::shared_ptr<AnimatorRun> run = std::exchange(_run, nullptr);
    if (run && run->Pose && restorePose) run->Pose->Restore();
}

void Animator::SetController(Handle<AnimatorController> controller) {
    if (_controller == controller) return;
    Forget(Enabled() && !IsEnding());
    _controller = controller;
}

void Animator::EngineSwitched(bool on) {
    SwitchPlayer(on);
    if (on) {
        // Makes the run at once instead of waiting for the first step.
        Running();
    } else if (!(_run && _run->Stays) && !IsEnding() && !GetSceneObject().IsEnding() &&
               !GetSceneObject().ActiveInHierarchy()) {
        // Only when the object itself has become inactive. Switching off just the component keeps
        // the run, which goes on from the same place later.
        Forget(true);
    }
}

void Animator::Reset() {
    Forget(Enabled());
}

void Animator::Advance() {
    std::shared_ptr<AnimatorRun> run = Running();
    if (!run) return;
    // Sorting starts at the mark, so events noted earlier keep their order. They are not raised
    // here, unlike in Evaluate.
    size_t mark = MarkEvents();
    run->Step(double(_unscaledTime ? Time::UnscaledDelta() : Time::Delta()) * _speed, false);
    SortEvents(mark);
}

void Animator::Evaluate(float seconds) {
    std::shared_ptr<AnimatorRun> run = Running();
    if (!run) return;
    // Behaviours and events may release the animator; this reference keeps it until the last line
    // is done.
    Ref<Animator> self(this);
    size_t mark = MarkEvents();
    run->Step(double(seconds) * _speed, true);
    SortEvents(mark);
    RaiseEvents(mark);
}

void Animator::SetTrigger(int32_t id) {
    // A trigger is stored as 1 and differs from a flag only in that a transition taken sets it
    // back.
    SetBool(id, true);
}
void Animator::ResetTrigger(int32_t id) {
    SetBool(id, false);
}
void Animator::SetBool(int32_t id, bool value) {
    SetInt(id, value);
}

void Animator::SetInt(int32_t id, int32_t value) {
    std::shared_ptr<AnimatorRun> run = Running();
    int32_t index = run ? run->Plan->ParameterIndex(id) : -1;
    // An unknown id, an inactive object or a missing controller leaves everything as it was.
    if (index >= 0) run->Numbers[index] = {float(value), value};
}

void Animator::SetFloat(int32_t id, float value) {
    std::shared_ptr<AnimatorRun> run = Running();
    int32_t index = run ? run->Plan->ParameterIndex(id) : -1;
    // Setting 2.6 makes Int return 3.
    if (index >= 0) run->Numbers[index] = {value, Maths::RoundToInt(value)};
}

float Animator::Float(int32_t id) const {
    Running();
    // Reads the member and not the result of Running(), which is null for an inactive object
    // although the last run may still be there to read.
    int32_t index = _run ? _run->Plan->ParameterIndex(id) : -1;
    return index < 0 ? 0 : _run->Numbers[index].Float;
}

int32_t Animator::Int(int32_t id) const {
    Running();
    int32_t index = _run ? _run->Plan->ParameterIndex(id) : -1;
    return index < 0 ? 0 : _run->Numbers[index].Whole;
}

bool Animator::Bool(int32_t id) const {
    return Int(id) != 0;
}

const std::vector<AnimatorParameter>& Animator::Parameters() const {
    // Gives the returned reference something lasting to point to when there is no controller.
    static const std::vector<AnimatorParameter> none;
    return _controller ? _controller->Plan()->Parameters : none;
}

bool Animator::HasParameter(int32_t id) const {
    return _controller && _controller->Plan()->ParameterIndex(id) >= 0;
}
bool Animator::HasState(int32_t id) const {
    return _controller && _controller->Plan()->StateIndex(id) >= 0;
}

void Animator::Play(int32_t state, float normalizedTime) {
    std::shared_ptr<AnimatorRun> run = Running();
    if (!run) return;
    int32_t index = run->Plan->StateIndex(state);
    if (index < 0) {
        Log::Write(LogKind::Warning, this, "\"{0}\" has no state with the id {1}", _controller->Name(), state);
        return;
    }
    // Events still waiting belong to the course that ends here. A length of 0 then cuts, also out
    // of a running blend and into the same state again.
    DropEvents();
    run->Start(index, normalizedTime, 0);
}

void Animator::Play(std::string_view state, float normalizedTime) {
    if (!IsInitialized()) return;
    // Checked here so that the warning can give the name instead of its hash.
    if (HasState(Id(state))) return Play(Id(state), normalizedTime);
    Log::Write(LogKind::Warning, this, "\"{0}\" has no state \"{1}\"", _controller->Name(), state);
}

void Animator::BlendTo(int32_t state, float normalizedDuration) {
    std::shared_ptr<AnimatorRun> run = Running();
    if (!run) return;
    int32_t index = run->Plan->StateIndex(state);
    // Play warns about an unknown id, and starts at once where there is no state to blend from.
    if (index < 0 || run->Now.State < 0) return Play(state);
    DropEvents();
    // A share of 0.25 in a present clip of 2 seconds blends for 0.5 seconds. Without a clip the
    // length is 0, which makes it a cut.
    run->Start(index, 0, normalizedDuration * run->LengthOf(run->Now));
}

CurrentAnimatorState Animator::State() const {
    Running();
    if (!_run || _run->Now.State < 0) return {};
    const AnimatorPlan::State& state = _run->Plan->States[_run->Now.State];
    const AnimationClip* clip = state.Clip.Get();
    return {state.Id, float(_run->ShareOf(_run->Now)), clip ? clip->Length() : 0, clip && clip->Loop()};
}

bool Animator::IsBlending() const {
    // Does not ask Running(), so the question alone never makes a run.
    return _run && _run->BlendLength > 0;
}

} // namespace orvanta
