#pragma once
#include "engine/base/tasks/Task.h"

namespace orvanta {

// Each phase runs what was posted, then the routines that are due, then the waits, each in order of their start.
enum class FramePhase : uint8_t { Update, AfterUpdate, LateUpdate, AfterLateUpdate, EndOfFrame };

class FrameEntry : public Link { // what a phase looks at whenever it runs, from the run after the present one on
public:
    virtual bool IsOver() = 0; // true: it did what it was there for

protected:
    ~FrameEntry() = default;

private:
    friend class Frame;
    int64_t _begunIn = 0;
};

template <class T> class FrameAwaiter;

class [[nodiscard]] Wait { // counts from the moment it is awaited
public:
    FrameAwaiter<void> operator co_await(); // raises CancelledError when its token ends it
    FrameAwaiter<bool> Quietly();           // gives true instead
    operator Task<>();                      // for WhenAny, WhenAll, a field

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
    bool Ended(bool quietly) const; // true when it was cancelled

private:
    bool ConditionHolds();

    Wait _wait;
    int32_t _firstFrame = 0;
    double _deadline = 0;
    bool _cancelled = false;
    std::exception_ptr _error; // of the condition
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
    static Wait Next(CancellationToken token = {}, FramePhase phase = FramePhase::Update); // in a later frame
    static Wait Skip(int32_t frames, CancellationToken token = {});
    static Wait Reach(FramePhase phase, CancellationToken token = {}); // this frame if still to come
    static Wait Delay(float seconds, TimeKind time, CancellationToken token = {});
    // Asked now, then once a frame.
    static Wait Until(Callback<bool()> condition, CancellationToken token = {});
    static Wait OnMainThread(); // no wait when already there

    static bool IsMainThread();                     // any thread
    static void Post(std::function<void()> action); // any thread; runs in the next phase, in order
    static void SetUnobserved(std::function<void(const std::exception_ptr&, std::string_view task)> report);

    static void Run(FramePhase phase); // FrameOrder and Application call these two, nobody else
    static void Shutdown();            // resumes nothing: destroys what still waits

    static void Watch(FramePhase phase, FrameEntry& entry); // for the engine: waits and timers
    static int64_t CurrentRun();                            // odd while a phase runs; grows with each
    static void ReportUnobserved(const std::exception_ptr& error, std::string task);
};

} // namespace orvanta
