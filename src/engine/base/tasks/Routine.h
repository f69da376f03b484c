#pragma once
#include "engine/base/tasks/Frame.h"

namespace orvanta {

class RoutineRun;

// Empty handles and those of ended routines do not run.
class RoutineHandle {
public:
    bool IsRunning() const;

private:
    friend class Routines;
    std::shared_ptr<RoutineRun> _run;
};

// A routine yields this, and it counts anew each time.
class Step {
public:
    // Goes on in the next frame.
    Step() = default;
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

    // A default routine has ended.
    Routine() = default;
    Routine(Routine&& other) noexcept : _coroutine(std::exchange(other._coroutine, nullptr)) {}
    Routine& operator=(Routine other) noexcept {
        std::swap(_coroutine, other._coroutine);
        return *this;
    }
    ~Routine();

    // Runs one step, and gives false when the routine has ended. It may destroy this object.
    bool MoveNext();
    const Step& Current() const;
    std::string_view Name() const;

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
    // Routines yield Step::After(task) instead.
    void await_transform(auto&&) = delete;
    void return_void() const {}
    void unhandled_exception() { _error = std::current_exception(); }

private:
    friend class Routine;
    Step _current;
    std::string _name;
    std::exception_ptr _error;
    bool _moving = false;
    bool _dropped = false;
};

// Steps the routines. There is one for all jobs, and one in each component.
class Routines {
public:
    Routines() = default;
    // A copied component starts without routines.
    Routines(const Routines&) {}
    Routines& operator=(const Routines&) { return *this; }
    ~Routines() { StopAll(); }

    // The first step runs inside this call.
    RoutineHandle Start(Routine routine);
    // May be called from inside the routine too, and does no harm to none and ended ones.
    void Stop(const RoutineHandle& routine);
    void StopAll();

    static void StepAll(FramePhase phase);

private:
    friend class RoutineRun;
    std::vector<std::shared_ptr<RoutineRun>> _running;
};

} // namespace orvanta
