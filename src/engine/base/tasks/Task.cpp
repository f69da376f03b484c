/*
 * Keeps suspended coroutines in two global lists and ends the tasks they wait for. Suspend puts a
 * waiter in the first list, Wake moves it to the second, and ResumeReady resumes from there.
 * Ending a task only notifies its listeners, which wake their waiters, so no coroutine resumes
 * inside the call that ended the task. WhenAll and WhenAny wait on several tasks through one
 * GroupAwaiter.
 */
#include "engine/base/tasks/Task.h"

#include "engine/base/ClassName.h"
#include "engine/base/tasks/Frame.h"

namespace orvanta {
namespace {

Link& Suspended() {
    // This is not destroyed, as static objects still end tasks when the program leaves.
    static Link& waiters = *new Link;
    return waiters;
}
Link& Ready() {
    static Link& waiters = *new Link;
    return waiters;
}

} // namespace

void Waiter::Suspend(std::coroutine_handle<> coroutine) {
    _coroutine = coroutine;
    Suspended().Append(*this);
}

void Waiter::Wake() {
    _ready = true;
    Ready().Append(*this);
}

void Waiter::ResumeReady() {
    while (Ready().IsLinked()) {
        auto& waiter = static_cast<Waiter&>(*Ready().Next());
        // Must come before the resume, which may destroy the waiter along with the awaiting
        // expression. Those woken meanwhile join the end and are resumed in this same loop.
        waiter.Unlink();
        waiter._coroutine.resume();
    }
}

void Waiter::DestroyAll() {
    for (Link* waiters : {&Ready(), &Suspended()}) {
        while (waiters->IsLinked()) {
            auto& waiter = static_cast<Waiter&>(*waiters->Next());
            waiter.Unlink();
            // Destroying a coroutine cancels its unfinished task through ~PromiseCore, which moves
            // the waiters of that task to the ready list.
            waiter._coroutine.destroy();
        }
    }
    if (Ready().IsLinked()) DestroyAll(); // those that waited for the destroyed ones
}

TaskCore::~TaskCore() {
    // A cancelled task is not reported, nor an error that Check has raised.
    if (_status == TaskStatus::Failed && !_seen) Frame::ReportUnobserved(_error, Name());
}

void TaskCore::Check() const {
    if (_status == TaskStatus::Succeeded) return;
    if (_status == TaskStatus::Pending) throw InvalidOperationError(Name() + " has not ended yet");
    _seen = true;
    std::rethrow_exception(_error);
}

bool TaskCore::Fail(std::exception_ptr error) {
    // Tested before the error is stored, so a later failure cannot replace the first.
    if (_status != TaskStatus::Pending) return false;
    _error = std::move(error);
    return End(IsCancellation(_error) ? TaskStatus::Cancelled : TaskStatus::Failed);
}

bool TaskCore::Cancel() {
    return _status == TaskStatus::Pending && Fail(std::make_exception_ptr(CancelledError()));
}

bool TaskCore::End(TaskStatus status) {
    if (_status != TaskStatus::Pending) return false;
    // Set before the listeners are told, because GroupAwaiter reads the status in OnEnded.
    _status = status;
    // These only mark, so nobody resumes in here.
    while (_listeners.IsLinked()) {
        // Takes the first one anew each time, as a listener may unlink others of this list.
        auto& listener = static_cast<TaskListener&>(*_listeners.Next());
        listener.Unlink();
        listener.OnEnded();
    }
    return true;
}

std::string TaskCore::Name() const {
    return FunctionName(_function);
}

PromiseCore::~PromiseCore() {
    if (_core) _core->Cancel(); // destroyed before its end
}

// The members are never added to later: they hold a pointer to this object, and their place in the
// vector is the index that is returned.
GroupAwaiter::GroupAwaiter(const std::vector<Task<>>& tasks, Until until) : _until(until), _members(tasks.size()) {
    for (size_t i = 0; i < tasks.size(); ++i) {
        _members[i].group = this;
        _members[i].task = tasks[i];
    }
}

bool GroupAwaiter::Decides(const Member& member) {
    TaskStatus status = member.task.Status();
    return status != TaskStatus::Pending && (_until == Until::OneEnded || status != TaskStatus::Succeeded);
}

bool GroupAwaiter::await_ready() {
    for (const Member& member : _members) {
        if (member.task.IsPending()) ++_pending;
        if (_decisive < 0 && Decides(member)) _decisive = static_cast<int32_t>(&member - _members.data());
    }
    // An empty list is ready at once with -1. For AllEnded, a list of pending, failed, failed
    // gives 1 without waiting for the first.
    return _decisive >= 0 || _pending == 0;
}

void GroupAwaiter::await_suspend(std::coroutine_handle<> coroutine) {
    for (Member& member : _members) {
        // One that has already ended would never call back.
        if (member.task.IsPending()) member.task.Listen(member);
    }
    Suspend(coroutine);
}

void GroupAwaiter::OnEnded(const Member& member) {
    if (Decides(member)) {
        _decisive = static_cast<int32_t>(&member - _members.data());
        // Nobody else may wake this waiter again, as it can be gone once it has resumed.
        for (Member& other : _members) other.Unlink();
        Wake();
    } else if (--_pending == 0) {
        Wake();
    }
}

Task<> WhenAll(std::vector<Task<>> tasks) {
    int32_t failed = co_await GroupAwaiter(tasks, GroupAwaiter::Until::AllEnded);
    // Raises the error of that task.
    if (failed >= 0) tasks[failed].Result();
}

Task<int32_t> WhenAny(std::vector<Task<>> tasks) {
    int32_t first = co_await GroupAwaiter(tasks, GroupAwaiter::Until::OneEnded);
    // Raises too when the first to end failed or was cancelled; -1 is left for an empty list.
    if (first >= 0) tasks[first].Result();
    co_return first;
}

} // namespace orvanta
