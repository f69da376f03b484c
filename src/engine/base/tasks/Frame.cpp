/*
 * Runs the main thread's work phase by phase. Each run first takes what was posted, from other
 * threads or this one, then steps the routines, then asks the entries of that phase whether they
 * are over, and last resumes waiters. A wait that suspends becomes such an entry and may hang on a
 * token as well, so whichever ends it first takes it off the other. Whole-file work goes to a few
 * worker threads, whose results return through the same posts.
 */
#include "engine/base/tasks/Frame.h"

#include "engine/base/Log.h"
#include "engine/base/tasks/Routine.h"

namespace orvanta {
namespace {

struct Posted {
    std::function<void()> action;
    std::coroutine_handle<> coroutine; // or this: it came here to continue on the main thread
};

struct FrameState {
    std::array<Link, 5> phases;
    // Raised at the start and the end of a run: odd inside one, even between two.
    int64_t run = 0;
    std::mutex mutex;
    std::vector<Posted> posted;
    std::function<void(const std::exception_ptr&, std::string_view)> report;
};

FrameState& State() {
    // This is not destroyed, as other threads may still post when the program leaves.
    static FrameState& state = *new FrameState;
    return state;
}

std::thread::id MainThread() {
    static const std::thread::id id = std::this_thread::get_id();
    return id;
}
// Makes the first call during static initialisation, so the id is that of the thread that starts
// the program.
[[maybe_unused]] const std::thread::id notedAtTheStart = MainThread();

std::vector<Posted> TakePosted() {
    std::lock_guard lock(State().mutex);
    // Taken out whole, so actions run without the lock and may post; what they post waits for the
    // next run.
    return std::exchange(State().posted, {});
}

void Post(Posted posted) {
    std::lock_guard lock(State().mutex);
    State().posted.push_back(std::move(posted));
}

void Guarded(auto action) { // an error ends what raised it, never the frame
    try {
        action();
    } catch (...) {
        Log::Write(std::current_exception());
    }
}

void RunPosted() {
    for (Posted& posted : TakePosted()) {
        if (posted.coroutine)
            posted.coroutine.resume();
        else
            Guarded(posted.action);
    }
}

// A few threads for whole files. They are never joined: Finish waits until they have nothing to do.
class Workers {
public:
    struct Work {
        std::function<void()> work;
        std::function<void(std::exception_ptr)> done;
    };

    void Start(Work work) {
        std::lock_guard lock(_mutex);
        _queue.push_back(std::move(work));
        // A thread is added when none is idle, up to four; after that the work queues.
        if (_idle == 0 && _threads < 4) {
            ++_threads;
            std::thread([this] { Run(); }).detach();
        }
        // Finish() waits on the same variable, so waking a single waiter might miss the workers.
        _changed.notify_all();
    }
    void Finish() {
        std::unique_lock lock(_mutex);
        // Both parts are needed: work may be queued while its worker has not yet woken, and the
        // queue may be empty while a worker is still busy. With no threads, 0 equals 0 and this
        // returns at once.
        _changed.wait(lock, [this] { return _queue.empty() && _idle == _threads; });
    }

private:
    void Run() {
        std::unique_lock lock(_mutex);
        while (true) {
            ++_idle;
            _changed.notify_all();
            _changed.wait(lock, [this] { return !_queue.empty(); });
            --_idle;
            Work next = std::move(_queue.front());
            _queue.pop_front();
            lock.unlock();
            std::exception_ptr error;
            try {
                next.work();
            } catch (...) {
                error = std::current_exception();
            }
            // Posted before this thread counts as idle again, so once Finish() returns, done is in
            // the queue.
            Frame::Post([done = std::move(next.done), error = std::move(error)] { done(error); });
            next = {};
            lock.lock();
        }
    }

    std::mutex _mutex;
    std::condition_variable _changed;
    std::deque<Work> _queue;
    int32_t _threads = 0;
    int32_t _idle = 0;
};

Workers& TheWorkers() {
    static Workers& workers = *new Workers;
    return workers;
}

Task<> Awaited(Wait wait) {
    co_await wait;
}

} // namespace

Wait::operator Task<>() {
    return Awaited(std::move(*this));
}

bool FrameWaiter::await_ready() {
    if (_wait._kind == Wait::Kind::MainThread) return Frame::IsMainThread();
    _cancelled = _wait._token.IsCancelled();
    return _cancelled || (_wait._kind == Wait::Kind::Condition && ConditionHolds());
}

void FrameWaiter::await_suspend(std::coroutine_handle<> coroutine) {
    // It may run there by now.
    if (_wait._kind == Wait::Kind::MainThread) return Post(Posted{{}, coroutine});
    _firstFrame = Time::FrameNumber() + _wait._frames;
    _deadline = Time::Exact(_wait._time) + _wait._seconds;
    Frame::Watch(_wait._phase, *this);
    _wait._token.Listen(*this);
    Suspend(coroutine);
}

bool FrameWaiter::IsOver() {
    switch (_wait._kind) {
    case Wait::Kind::Seconds:
        // The margin absorbs rounding in the clock: a deadline of 10.25 counts as reached from
        // 10.249999 on.
        if (Time::Exact(_wait._time) < _deadline - 1e-6) return false;
        break;
    case Wait::Kind::Condition:
        if (!ConditionHolds()) return false;
        // The condition itself cancelled the wait.
        if (Waiter::IsReady()) return true;
        break;
    default:
        if (Time::FrameNumber() < _firstFrame) return false;
    }
    // The frame has already unlinked the entry, so the token is what remains; otherwise a later
    // cancel would wake it twice.
    CancellationListener::Unlink();
    Wake();
    return true;
}

void FrameWaiter::OnCancelled() {
    _cancelled = true;
    FrameEntry::Unlink();
    Wake();
}

bool FrameWaiter::ConditionHolds() {
    // Whoever could answer is gone.
    if (!*_wait._condition) _cancelled = true;
    try {
        // The flag is read again afterwards, as the condition may cancel its own token and
        // OnCancelled() then sets it.
        return _cancelled || (*_wait._condition)() || _cancelled;
    } catch (...) {
        _error = std::current_exception();
        return true;
    }
}

bool FrameWaiter::Ended(bool quietly) const {
    if (_error) std::rethrow_exception(_error);
    const bool cancelled = _cancelled || _wait._token.IsCancelled(); // One who woke before may have cancelled it.
    if (cancelled && !quietly) throw CancelledError();
    return cancelled;
}

Wait Frame::Next(CancellationToken token, FramePhase phase) {
    Wait wait = Skip(1, std::move(token));
    wait._phase = phase;
    return wait;
}
Wait Frame::Skip(int32_t frames, CancellationToken token) {
    Wait wait(Wait::Kind::Frames, std::move(token));
    wait._frames = frames;
    return wait;
}
Wait Frame::Reach(FramePhase phase, CancellationToken token) {
    Wait wait(Wait::Kind::Frames, std::move(token));
    wait._phase = phase;
    return wait;
}
Wait Frame::Delay(float seconds, TimeKind time, CancellationToken token) {
    Wait wait(Wait::Kind::Seconds, std::move(token));
    wait._seconds = seconds;
    wait._time = time;
    return wait;
}
Wait Frame::Until(Callback<bool()> condition, CancellationToken token) {
    Wait wait(Wait::Kind::Condition, std::move(token));
    wait._condition = std::make_unique<Callback<bool()>>(std::move(condition));
    return wait;
}
Wait Frame::OnMainThread() {
    return Wait(Wait::Kind::MainThread);
}

bool Frame::IsMainThread() {
    return std::this_thread::get_id() == MainThread();
}
void Frame::Post(std::function<void()> action) {
    // Qualified, as the plain name would find this member itself.
    orvanta::Post({std::move(action), {}});
}
void Frame::SetUnobserved(std::function<void(const std::exception_ptr&, std::string_view)> report) {
    State().report = std::move(report);
}

void Frame::ReportUnobserved(const std::exception_ptr& error, std::string task) {
    // The report function has no lock, so it is read on the main thread.
    if (!IsMainThread()) return Post([error, task] { ReportUnobserved(error, task); });
    Guarded([&] {
        if (State().report)
            State().report(error, task);
        else
            Log::Write(LogKind::Exception, nullptr, "{0} failed and nobody looked: {1}", task, ErrorText(error));
    });
}

int64_t Frame::CurrentRun() {
    return State().run;
}

void Frame::Watch(FramePhase phase, FrameEntry& entry) {
    entry._begunIn = State().run;
    State().phases[static_cast<size_t>(phase)].Append(entry);
}

void Frame::Run(FramePhase phase) {
    FrameState& state = State();
    ++state.run;
    RunPosted();
    Routines::StepAll(phase);

    Link& entries = state.phases[static_cast<size_t>(phase)];
    Link pending, kept;
    pending.AppendAll(entries);
    while (pending.IsLinked()) {
        auto& entry = static_cast<FrameEntry&>(*pending.Next());
        // Unlinked before it is asked, since an entry that is over may be gone when IsOver()
        // returns.
        entry.Unlink();
        bool isOver = false;
        // Set to true first, so an entry that throws is dropped instead of asked again. One begun
        // in this run, say by a posted action, carries the same number and is kept unasked: begun
        // in run 7, it is first asked in 9 or later.
        if (entry._begunIn != state.run) Guarded([&] { isOver = true, isOver = entry.IsOver(); });
        if (!isOver) kept.Append(entry);
    }
    kept.AppendAll(entries); // begun meanwhile
    // The older entries come first, so the order of beginning survives the round.
    entries.AppendAll(kept);

    Waiter::ResumeReady();
    ++state.run;
}

void Frame::Shutdown() {
    // A file half written would be lost.
    TheWorkers().Finish();
    // Posted actions are dropped unrun. A coroutine handle does not own its frame, so that must be
    // destroyed by hand.
    for (Posted& posted : TakePosted()) {
        if (posted.coroutine) posted.coroutine.destroy();
    }
    Waiter::DestroyAll();
}

void StartOnWorker(std::function<void()> work, std::function<void(std::exception_ptr)> done) {
    TheWorkers().Start({std::move(work), std::move(done)});
}

} // namespace orvanta
