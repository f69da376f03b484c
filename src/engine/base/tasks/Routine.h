#pragma once
#include "engine/base/tasks/Frame.h"

namespace orvanta {

class RoutineRun;

class RoutineHandle { // none and ended ones do not run
public:
    bool IsRunning() const;

private:
    friend class Routines;
    std::shared_ptr<RoutineRun> _run;
};

class Step { // what a routine yields; counts anew each time
public:
    Step() = default; // go on in the next frame
    static Step EndOfFrame();
    static Step Seconds(float seconds, TimeKind time);
    static Step While(Callback<bool()> keepWaiting);
    static Step After(Task<> task);
    static Step After(RoutineHandle routine);

private:
    friend class RoutineRun;
    struct Pause {
        float seconds;
        TimeKind time;
    };
    struct FrameEnd {};
    std::variant<std::monostate, FrameEnd, Pause, Callback<bool()>, Task<>, RoutineHandle> _until;
};

// A coroutine with `co_yield Step`. A plain iterator: it knows nothing of who steps it.
class Routine {
public:
    class promise_type;

    Routine() = default; // ended
    Routine(Routine&& other) noexcept : _coroutine(std::exchange(other._coroutine, nullptr)) {}
    Routine& operator=(Routine other) noexcept {
        std::swap(_coroutine, other._coroutine);
        return *this;
    }
    ~Routine();

    bool MoveNext(); // one step; false when it has ended. It may destroy this object
    const Step& Current() const;
    std::string_view Name() const; // the function's name, for logs

private:
    explicit Routine(std::coroutine_handle<promise_type> coroutine) : _coroutine(coroutine) {}
    std::coroutine_handle<promise_type> _coroutine;
};

class Routine::promise_type {
public:
    Routine get_return_object(std::source_location place = std::source_location::current());
    std::suspend_always initial_suspend() const noexcept { return {}; }
    std::suspend_always final_suspend() const noexcept { return {}; }
    std::suspend_always yield_value(Step step) {
        _current = std::move(step);
        return {};
    }
    void await_transform(auto&&) = delete; // yield Step::After(task) instead
    void return_void() const {}
    void unhandled_exception() { _error = std::current_exception(); }

private:
    friend class Routine;
    Step _current;
    std::string _name;
    std::exception_ptr _error;
    bool _moving = false;
    bool _dropped = false; // by its own step
};

class Routines { // who steps them: one for all jobs, one in each component
public:
    Routines() = default;
    Routines(const Routines&) {} // a copied component starts without
    Routines& operator=(const Routines&) { return *this; }
    ~Routines() { StopAll(); }

    RoutineHandle Start(Routine routine);    // the first step runs inside this call
    void Stop(const RoutineHandle& routine); // also from inside it; none and ended ones are fine
    void StopAll();

    static void StepAll(FramePhase phase); // for Frame

private:
    friend class RoutineRun;
    std::vector<std::shared_ptr<RoutineRun>> _running;
};

} // namespace orvanta
