#pragma once
#include "engine/base/tasks/Task.h"

namespace orvanta {

// Each phase runs what was posted, then the routines that are due, then the waits, each in order of their start.
enum class FramePhase : uint8_t { Update, AfterUpdate, LateUpdate, AfterLateUpdate, EndOfFrame };

// A phase looks at these whenever it runs, from the run after the present one on.
class FrameEntry : public Link {
public:
    // Gives true when it did what it was there for.
    virtual bool IsOver() = 0;

protected:
    ~FrameEntry() = default;

private:
    friend class Frame;
    int64_t _begunIn = 0;
};

template <class T> class FrameAwaiter;

// Counts from the moment it is awaited.
class [[nodiscard]] Wait {
public:
    // Raises CancelledError when its token ends it.
    FrameAwaiter<void> operator co_await();
    // Gives true instead of raising an error.
    FrameAwaiter<bool> Quietly();
    // Serves WhenAny, WhenAll or a field.
    operator Task<>();

private:
    friend class Frame;
    friend class FrameWaiter;
    enum class Kind : uint8_t { Frames, Seconds, Condition, MainThread };
    explicit Wait(Kind kind, CancellationToken token = {}) : _kind(kind), _token(std::move(token)) {}

    Kind _kind;
    FramePhase _phase = FramePhase::Update;
    TimeKind _time{};
    int32_t _frames = 0;
    float _seconds = 0;
    CancellationToken _token;
    std::unique_ptr<Callback<bool()>> _condition;
};

class FrameWaiter : public Waiter, public FrameEntry, public CancellationListener {
public:
    explicit FrameWaiter(Wait&& wait) : _wait(std::move(wait)) {}
    bool await_ready();
    void await_suspend(std::coroutine_handle<> coroutine);
    bool IsOver() override;
    void OnCancelled() override;

protected:
    // Gives true when it was cancelled.
    bool Ended(bool quietly) const;

private:
    bool ConditionHolds();

    Wait _wait;
    int32_t _firstFrame = 0;
    double _deadline = 0;
    bool _cancelled = false;
    std::exception_ptr _error;
};

template <> class FrameAwaiter<void> : public FrameWaiter {
public:
    using FrameWaiter::FrameWaiter;
    void await_resume() const { Ended(false); }
};
template <> class FrameAwaiter<bool> : public FrameWaiter {
public:
    using FrameWaiter::FrameWaiter;
    bool await_resume() const { return Ended(true); }
};
inline FrameAwaiter<void> Wait::operator co_await() {
    return FrameAwaiter<void>(std::move(*this));
}
inline FrameAwaiter<bool> Wait::Quietly() {
    return FrameAwaiter<bool>(std::move(*this));
}

class Frame {
public:
    static Wait Next(CancellationToken token = {}, FramePhase phase = FramePhase::Update);
    static Wait Skip(int32_t frames, CancellationToken token = {});
    // Ends in this frame if the phase is still to come.
    static Wait Reach(FramePhase phase, CancellationToken token = {});
    static Wait Delay(float seconds, TimeKind time, CancellationToken token = {});
    // The condition is asked now, then once a frame.
    static Wait Until(Callback<bool()> condition, CancellationToken token = {});
    // Does not wait when already there.
    static Wait OnMainThread();

    // Any thread may ask.
    static bool IsMainThread();
    // Any thread may call this. The action runs in the next phase, in order.
    static void Post(std::function<void()> action);
    static void SetUnobserved(std::function<void(const std::exception_ptr&, std::string_view task)> report);

    // Only Application calls this and the next one.
    static void Run(FramePhase phase);
    // Resumes nothing, and destroys what still waits.
    static void Shutdown();

    static void Watch(FramePhase phase, FrameEntry& entry);
    // Is odd while a phase runs, and grows with each.
    static int64_t CurrentRun();
    static void ReportUnobserved(const std::exception_ptr& error, std::string task);
};

} // namespace orvanta
