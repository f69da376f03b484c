/*
 * Runs coroutines that yield a Step saying what to wait for. Start wraps one in a RoutineRun,
 * enters it in its owner and in a global list, and takes the first step at once; StepAll then goes
 * through that list and resumes those that are due. A step may stop its own routine or destroy its
 * owner, so a run is held by a shared pointer while it is worked on, and a coroutine is destroyed
 * only when it is not executing.
 */
#include "engine/base/tasks/Routine.h"

#include "engine/base/ClassName.h"
#include "engine/base/Log.h"

namespace orvanta {

// One started routine. The link gives its place among all runs but does not own it; the owner's
// `_running` and the handles do.
class RoutineRun : public Link, public std::enable_shared_from_this<RoutineRun> {
public:
    RoutineRun(Routine routine, Routines* owner) : _routine(std::move(routine)), _owner(owner) {}

    bool HasEnded() const { return _ended; }
    void StepOnce();
    void StepIfDue(FramePhase phase);
    void End();

private:
    bool IsDue(FramePhase phase) const;

    Routine _routine;
    // Null once End has run; until then the owner's `_running` contains this run.
    Routines* _owner;
    std::optional<Deadline> _deadline;
    int32_t _steppedIn = 0;
    // Tells two EndOfFrame runs apart, so a routine that yields EndOfFrame in one waits for the
    // next.
    int64_t _steppedInRun = 0;
    // While set, End must leave the coroutine alone, as it is executing.
    bool _stepping = false;
    bool _ended = false;
};

namespace {

Link& AllRuns() { // in order of their start
    static Link& runs = *new Link;
    return runs;
}

} // namespace

void RoutineRun::StepOnce() {
    // The step may destroy whoever steps it.
    std::shared_ptr<RoutineRun> alive = shared_from_this();
    _stepping = true;
    bool goesOn = false;
    try {
        goesOn = _routine.MoveNext();
    } catch (...) {
        Log::Write(std::current_exception());
    }
    _stepping = false;
    // After a step that stopped itself this is the second End, which now releases the coroutine.
    if (_ended || !goesOn) return End();

    _steppedIn = Time::FrameNumber();
    _steppedInRun = Frame::CurrentRun();
    // Made anew after each step, so yielding the same Step twice waits twice.
    _deadline.reset();
    if (auto* pause = std::get_if<Step::Pause>(&_routine.Current()._until))
        _deadline.emplace(pause->seconds, pause->time);
}

void RoutineRun::StepIfDue(FramePhase phase) {
    bool isDue = false;
    try {
        isDue = IsDue(phase);
    } catch (...) { // from a condition
        Log::Write(std::current_exception());
        return End();
    }
    // The condition may itself have stopped this routine.
    if (isDue && !_ended) StepOnce();
}

bool RoutineRun::IsDue(FramePhase phase) const {
    const auto& until = _routine.Current()._until;
    if (std::holds_alternative<Step::FrameEnd>(until))
        return phase == FramePhase::EndOfFrame && _steppedInRun != Frame::CurrentRun();
    // A step taken in frame 7 makes the next one due in frame 8 at the earliest, whatever it waits
    // for.
    if (phase != FramePhase::Update || Time::FrameNumber() <= _steppedIn) return false;
    if (_deadline) return _deadline->IsReached();
    // Calls a copy, because the condition may stop this routine and so destroy the Step that holds
    // the original.
    if (auto* keepWaiting = std::get_if<Callback<bool()>>(&until)) return !Callback<bool()>(*keepWaiting)();
    // A failed or cancelled task lets the routine go on too; its error is not raised here.
    if (auto* task = std::get_if<Task<>>(&until)) return !task->IsPending();
    if (auto* routine = std::get_if<RoutineHandle>(&until)) return !routine->IsRunning();
    return true;
}

void RoutineRun::End() {
    // Erasing from `_running` may drop the last other reference.
    std::shared_ptr<RoutineRun> alive = shared_from_this();
    _ended = true;
    Unlink();
    if (_owner) std::erase(std::exchange(_owner, nullptr)->_running, alive);
    // Comes last, so destructors of the coroutine's locals find the run already ended and
    // unlinked.
    if (!_stepping) Routine released = std::move(_routine);
}

bool RoutineHandle::IsRunning() const {
    return _run && !_run->HasEnded();
}

Step Step::EndOfFrame() {
    Step step;
    step._until = FrameEnd{};
    return step;
}
Step Step::Seconds(float seconds, TimeKind time) {
    Step step;
    step._until = Pause{seconds, time};
    return step;
}
Step Step::While(Callback<bool()> keepWaiting) {
    Step step;
    step._until = std::move(keepWaiting);
    return step;
}
Step Step::After(Task<> task) {
    Step step;
    step._until = std::move(task);
    return step;
}
Step Step::After(RoutineHandle routine) {
    Step step;
    step._until = std::move(routine);
    return step;
}

Routine Routine::promise_type::get_return_object(std::source_location place) {
    _name = FunctionName(place.function_name());
    return Routine(std::coroutine_handle<promise_type>::from_promise(*this));
}

Routine::~Routine() {
    if (!_coroutine) return;
    if (_coroutine.promise()._moving)
        _coroutine.promise()._dropped = true; // MoveNext destroys it when the step is done
    else
        _coroutine.destroy();
}

bool Routine::MoveNext() {
    if (!_coroutine || _coroutine.done()) return false;
    // The step may destroy this Routine, so from here on only the local handle is used. The
    // destructor then just sets `_dropped`, and the frame is destroyed below, after the error has
    // been taken out of it.
    std::coroutine_handle<promise_type> coroutine = _coroutine;
    promise_type& promise = coroutine.promise();
    promise._moving = true;
    coroutine.resume();
    promise._moving = false;
    std::exception_ptr error = std::move(promise._error);
    bool goesOn = !coroutine.done() && !promise._dropped;
    if (promise._dropped) coroutine.destroy();
    if (error) std::rethrow_exception(error);
    return goesOn;
}

const Step& Routine::Current() const {
    static const Step none;
    return _coroutine ? _coroutine.promise()._current : none;
}
std::string_view Routine::Name() const {
    return _coroutine ? std::string_view(_coroutine.promise()._name) : "";
}

RoutineHandle Routines::Start(Routine routine) {
    RoutineHandle handle;
    handle._run = std::make_shared<RoutineRun>(std::move(routine), this);
    _running.push_back(handle._run);
    // Entered before the first step, so that this step can already be stopped through the owner.
    AllRuns().Append(*handle._run);
    // From here on, `this` may be gone.
    handle._run->StepOnce();
    return handle;
}

void Routines::Stop(const RoutineHandle& routine) {
    if (!routine.IsRunning()) return;
    // The caller's handle may lie in what ends here.
    std::shared_ptr<RoutineRun> run = routine._run;
    run->End();
}

// Reads the front anew each time, as End removes the run from the vector.
void Routines::StopAll() {
    while (!_running.empty()) _running.front()->End();
}

void Routines::StepAll(FramePhase phase) {
    // No step waits for the other phases.
    if (phase != FramePhase::Update && phase != FramePhase::EndOfFrame) return;
    // Emptying the global list first keeps routines started by a step out of this pass. With A and
    // B due, if A stops B and starts C, `stepped` holds A, the global list holds C, and the result
    // is A, C.
    Link due, stepped;
    due.AppendAll(AllRuns());
    while (due.IsLinked()) {
        auto run = static_cast<RoutineRun&>(*due.Next()).shared_from_this();
        // Moved before its step, so the loop advances whatever the step does to the lists.
        stepped.Append(*run);
        run->StepIfDue(phase);
    }
    // Those started meanwhile come last, in the order of their start.
    stepped.AppendAll(AllRuns());
    AllRuns().AppendAll(stepped);
}

} // namespace orvanta
