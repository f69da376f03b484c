#pragma once
#include <source_location>

#include "engine/base/Error.h"
#include "engine/base/tasks/Cancellation.h"

// A coroutine that returns Task<T> runs at once up to its first real wait, and resumes on the main thread in a phase of
// the frame, never inside somebody else's call. Its parameters must be values: references and the captures of a lambda
// die at the first wait. A member function keeps its object until it ends, when that is RefCounted; what shall end with
// its object instead is static and takes a Handle.

namespace orvanta {

enum class TaskStatus : uint8_t { Pending, Succeeded, Failed, Cancelled };

template <class T> struct Outcome {
    bool Cancelled = false;
    T Value{};
};
template <> struct Outcome<void> {
    bool Cancelled = false;
};

// A suspended coroutine: once woken it resumes before the running phase ends, or else in the next one.
class Waiter : public Link {
public:
    void Wake();
    bool IsReady() const { return _ready; }
    static void ResumeReady();
    static void DestroyAll();

protected:
    void Suspend(std::coroutine_handle<> coroutine);

private:
    std::coroutine_handle<> _coroutine;
    bool _ready = false;
};

class TaskListener : public Link {
public:
    virtual void OnEnded() = 0; // no longer listening by then

protected:
    ~TaskListener() = default;
};

// What all handles to a task share, apart from its value. Only the count is safe on any thread.
class TaskCore {
public:
    explicit TaskCore(const char* function) : _function(function) {}
    virtual ~TaskCore(); // reports an error that nobody looked at
    TaskCore(const TaskCore&) = delete;

    TaskStatus Status() const { return _status; }
    void Check() const; // raises the task's error, or that it has not ended
    void Listen(TaskListener& listener) { _listeners.Append(listener); }
    bool Succeed() { return End(TaskStatus::Succeeded); }
    bool Fail(std::exception_ptr error); // a CancelledError cancels
    bool Cancel();
    std::string Name() const; // of its function
    void TakeName(const TaskCore& other) { _function = other._function; }

    friend void intrusive_ptr_add_ref(TaskCore* core) { core->_users.fetch_add(1, std::memory_order_relaxed); }
    friend void intrusive_ptr_release(TaskCore* core) {
        if (core->_users.fetch_sub(1, std::memory_order_acq_rel) == 1) delete core;
    }

private:
    bool End(TaskStatus status); // the first end counts

    std::atomic<int32_t> _users = 0;
    TaskStatus _status = TaskStatus::Pending;
    mutable bool _seen = false;
    const char* _function;
    std::exception_ptr _error;
    Link _listeners;
};
using TaskRef = boost::intrusive_ptr<TaskCore>;

template <class T> class TaskState : public TaskCore {
public:
    using TaskCore::TaskCore;
    std::optional<T> value;
};
template <> class TaskState<void> : public TaskCore {
public:
    using TaskCore::TaskCore;
};

class TaskAwaiter : public Waiter, public TaskListener {
public:
    explicit TaskAwaiter(TaskRef task) : _task(std::move(task)) {}
    bool await_ready() const { return !_task || _task->Status() != TaskStatus::Pending; }
    void await_suspend(std::coroutine_handle<> coroutine) {
        _task->Listen(*this);
        Suspend(coroutine);
    }
    void OnEnded() override { Wake(); }

protected:
    TaskRef _task;
};

// What `co_await` waits with.
template <class T> class Awaiter : public TaskAwaiter {
public:
    using TaskAwaiter::TaskAwaiter;
    T await_resume() { return Task<T>(std::move(_task)).Result(); }
};

template <class T> class QuietAwaiter : public TaskAwaiter {
public:
    using TaskAwaiter::TaskAwaiter;
    Outcome<T> await_resume() {
        if (_task && _task->Status() == TaskStatus::Cancelled) return {true};
        if constexpr (std::is_void_v<T>) {
            if (_task) _task->Check();
            return {};
        } else
            return {false, Task<T>(std::move(_task)).Result()};
    }
};

class LimitedAwaiter : public TaskAwaiter, public CancellationListener { // true when the task ended before the token
public:
    LimitedAwaiter(TaskRef task, const CancellationToken& token) : TaskAwaiter(std::move(task)), _token(token) {}
    bool await_ready() {
        _cancelled = _token.IsCancelled();
        return _cancelled || TaskAwaiter::await_ready();
    }
    void await_suspend(std::coroutine_handle<> coroutine) {
        _token.Listen(*this);
        TaskAwaiter::await_suspend(coroutine);
    }
    bool await_resume() const { return !_cancelled; }
    void OnEnded() override {
        CancellationListener::Unlink();
        Wake();
    }
    void OnCancelled() override {
        _cancelled = true;
        TaskListener::Unlink();
        Wake();
    }

private:
    CancellationToken _token;
    bool _cancelled = false;
};

class PromiseCore {
public:
    PromiseCore() = default;
    // The compiler gives the object of a member function and its parameters. One that a destructor starts keeps
    // nothing, as the memory goes in any case.
    template <class Object, class... Parameters>
        requires std::is_convertible_v<Object*, const RefCounted*>
    explicit PromiseCore(Object& object, const Parameters&...) {
        RefCounted* counted = CountedPart(&object);
        if (counted->References() > 0) _object = counted;
    }
    PromiseCore(const PromiseCore&) = delete;
    std::suspend_never initial_suspend() const noexcept { return {}; }
    std::suspend_never final_suspend() noexcept {
        _object.reset();
        if (_error)
            _core->Fail(_error);
        else
            _core->Succeed();
        return {};
    }
    void unhandled_exception() noexcept { _error = std::current_exception(); }

protected:
    ~PromiseCore();
    TaskRef _core;

private:
    Ref<RefCounted> _object;
    std::exception_ptr _error;
};

template <class T> class TaskPromise;

// A shared handle to work that ends later; also the return type of a coroutine. None counts as ended.
template <class T> class [[nodiscard]] Task {
public:
    using promise_type = TaskPromise<T>;

    Task() = default;
    explicit Task(TaskRef core) : _core(std::move(core)) {}
    template <class Other>
        requires(std::is_void_v<T> && !std::is_void_v<Other>)
    Task(const Task<Other>& other) : _core(other._core) {} // the same task, its value left aside

    static Task Done(auto... value) { // Task<>::Done(), Task<int32_t>::Done(5)
        boost::intrusive_ptr<TaskState<T>> state(new TaskState<T>(""));
        if constexpr (!std::is_void_v<T>) state->value.emplace(std::move(value)...);
        state->Succeed();
        return Task(state);
    }
    static Task Failed(std::exception_ptr error) {
        TaskRef state(new TaskState<T>("Task::Failed"));
        state->Fail(std::move(error));
        return Task(state);
    }

    explicit operator bool() const { return _core != nullptr; }
    TaskStatus Status() const { return _core ? _core->Status() : TaskStatus::Succeeded; }
    void Listen(TaskListener& listener) const { _core->Listen(listener); } // for the engine: of a pending one
    bool IsPending() const { return Status() == TaskStatus::Pending; }

    T Result() const { // of a finished task: its value, or raises its error
        if (_core) _core->Check();
        if constexpr (!std::is_void_v<T>) {
            if (_core) {
                auto& value = *static_cast<TaskState<T>&>(*_core).value;
                if constexpr (std::is_copy_constructible_v<T>)
                    return value;
                else
                    return std::move(value);
            }
            if constexpr (std::is_default_constructible_v<T>)
                return T();
            else
                throw InvalidOperationError("There is no task");
        }
    }

    void Forget() const {} // "started, not awaited", said aloud: an error is reported, nothing reaches the starter
    // A copy of the value, as often as you like.
    Awaiter<T> operator co_await() const { return Awaiter<T>(_core); }
    QuietAwaiter<T> Quietly() const { return QuietAwaiter<T>(_core); } // cancellation as an answer; other errors raise

    Task With(CancellationToken token) const { return Named(Limit(*this, std::move(token))); } // ends only this wait
    Task Within(float seconds, TimeKind time) const { return Named(LimitTime(*this, seconds, time)); } // TimeoutError

private:
    template <class Other> friend class Task;

    static Task Limit(Task task, CancellationToken token) {
        if (!co_await LimitedAwaiter(task._core, token)) throw CancelledError();
        co_return task.Result();
    }
    static Task LimitTime(Task task, float seconds, TimeKind time) {
        CancellationSource limit = CancellationSource::Create();
        limit.CancelAfter(seconds, time);
        if (!co_await LimitedAwaiter(task._core, limit.Token()))
            throw TimeoutError(task._core->Name() + " took too long");
        co_return task.Result();
    }
    Task Named(Task limited) const { // an error reported later tells whose it is
        if (_core) limited._core->TakeName(*_core);
        return limited;
    }

    TaskRef _core;
};

template <class T> class TaskPromise : public PromiseCore {
public:
    using PromiseCore::PromiseCore;
    Task<T> get_return_object(std::source_location place = std::source_location::current()) {
        _core = new TaskState<T>(place.function_name());
        return Task<T>(_core);
    }
    template <class U = T>
        requires std::is_convertible_v<U, T>
    void return_value(U&& value) const {
        static_cast<TaskState<T>&>(*_core).value.emplace(std::forward<U>(value));
    }
};
template <> class TaskPromise<void> : public PromiseCore {
public:
    using PromiseCore::PromiseCore;
    Task<> get_return_object(std::source_location place = std::source_location::current()) {
        _core = new TaskState<void>(place.function_name());
        return Task<>(_core);
    }
    void return_void() const {}
};

// A task that is finished by hand. When the last handle to an unset source goes, its waiters are cancelled.
template <class T> class CompletionSource {
public:
    CompletionSource() {
        boost::intrusive_ptr<TaskState<T>> state(new TaskState<T>("CompletionSource"));
        _state = std::shared_ptr<TaskState<T>>(state.get(), [state](auto*) { state->Cancel(); });
    }
    Task<T> Awaited() const { return Task<T>(TaskRef(_state.get())); }
    bool TrySetResult(auto... value) const { // the first of the three wins, later ones give false
        if (_state->Status() != TaskStatus::Pending) return false;
        if constexpr (!std::is_void_v<T>) _state->value.emplace(std::move(value)...);
        return _state->Succeed();
    }
    bool TrySetError(std::exception_ptr error) const { return _state->Fail(std::move(error)); }
    bool TrySetCancelled() const { return _state->Cancel(); }

private:
    std::shared_ptr<TaskState<T>> _state;
};

template <class T> class LazyTask { // starts at the first request, then is shared
public:
    explicit LazyTask(std::function<Task<T>()> start) : _start(std::move(start)) {}
    Task<T> Get() {
        if (_start) _task = std::exchange(_start, nullptr)();
        return _task;
    }

private:
    std::function<Task<T>()> _start;
    Task<T> _task;
};

// Ends with all tasks, or with the first that fails: its place in the list, else -1.
class GroupAwaiter : public Waiter {
public:
    enum class Until : uint8_t { AllEnded, OneEnded };
    GroupAwaiter(const std::vector<Task<>>& tasks, Until until);
    bool await_ready();
    void await_suspend(std::coroutine_handle<> coroutine);
    int32_t await_resume() const { return _decisive; }

private:
    struct Member final : TaskListener {
        void OnEnded() override { group->OnEnded(*this); }
        GroupAwaiter* group = nullptr;
        Task<> task;
    };
    bool Decides(const Member& member);
    void OnEnded(const Member& member);

    Until _until;
    std::vector<Member> _members;
    int32_t _decisive = -1;
    size_t _pending = 0;
};

Task<> WhenAll(std::vector<Task<>> tasks);
Task<int32_t> WhenAny(std::vector<Task<>> tasks); // index of the first that ended

template <class T> Task<std::vector<T>> WhenAll(std::vector<Task<T>> tasks) { // in the order of the tasks
    co_await WhenAll(std::vector<Task<>>(tasks.begin(), tasks.end()));
    std::vector<T> results;
    results.reserve(tasks.size());
    for (const Task<T>& task : tasks) results.push_back(task.Result());
    co_return results;
}

// `work` runs on another thread, `done` on the main thread.
void StartOnWorker(std::function<void()> work, std::function<void(std::exception_ptr)> done);

// For whole-file reads and writes. Whatever the work holds is made and released on the main thread.
template <class T> Task<T> RunOnWorker(std::function<T()> work) {
    struct Job {
        std::function<T()> work;
        std::conditional_t<std::is_void_v<T>, char, std::optional<std::conditional_t<std::is_void_v<T>, char, T>>>
            result;
        CompletionSource<T> ended;
    };
    auto job = std::make_shared<Job>();
    job->work = std::move(work);
    Task<T> task = job->ended.Awaited();
    StartOnWorker(
        [job = job.get()] {
            if constexpr (std::is_void_v<T>)
                job->work();
            else
                job->result.emplace(job->work());
        },
        [job = std::move(job)](std::exception_ptr error) {
            if (error)
                job->ended.TrySetError(error);
            else if constexpr (std::is_void_v<T>)
                job->ended.TrySetResult();
            else
                job->ended.TrySetResult(std::move(*job->result));
        });
    return task;
}

} // namespace orvanta

#include "engine/base/Observable.h"
