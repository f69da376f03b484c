/*
 * Keeps callbacks sorted by server second and runs the due ones from a job that looks once a
 * frame. The first Register starts that job, and it goes on even when no timers are left. Clear
 * kills it, and the next Register starts another.
 */
#include "features/common/TimerManager.h"

#include "core/services/StaticDependenciesHolder.h"
#include "core/tasks/Job.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {

TimerManager::TimerManager() = default;
TimerManager::~TimerManager() = default;

TimerManager& TimerManager::Instance() {
    static TimerManager instance;
    return instance;
}

void TimerManager::Register(int32_t id, int32_t at, Callback<void()> cb, TimerDataType type) {
    const bool known =
        std::ranges::any_of(_timers, [&](const TimerData& timer) { return timer.Id == id && timer.Type == type; });
    if (known) return;
    // A new timer goes behind those of the same second, so equal times are called in the order
    // they were registered.
    const auto later = std::ranges::upper_bound(_timers, at, {}, &TimerData::At);
    _timers.insert(later, {id, at, std::move(cb), type});
    if (_waitingJob && _waitingJob->running()) return;
    // The pointer is an argument because the coroutine keeps its arguments, while a capture would
    // die with the temporary lambda.
    _waitingJob = Job::make([](TimerManager* self) -> Routine {
        while (true) {
            self->CallDue();
            co_yield {};
        }
    }(this));
}

void TimerManager::CallDue() {
    const int32_t now = StaticDependenciesHolder::SyncQueue->ServerTimeSec();
    while (!_timers.empty() && _timers.front().At <= now) {
        // Moved out and erased before the call, as the callback may itself change the list and
        // move its elements.
        const Callback<void()> due = std::move(_timers.front().Cb);
        _timers.erase(_timers.begin());
        due();
    }
}

void TimerManager::Unregister(int32_t id) {
    const auto found = std::ranges::find(_timers, id, &TimerData::Id);
    if (found != _timers.end()) _timers.erase(found);
}

void TimerManager::ClearOfType(TimerDataType type) {
    std::erase_if(_timers, [&](const TimerData& timer) { return timer.Type == type; });
}

void TimerManager::Clear() {
    if (_waitingJob) _waitingJob->kill();
    _waitingJob = nullptr;
    _timers.clear();
}

} // namespace orvanta
