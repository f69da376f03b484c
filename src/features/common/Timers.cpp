/*
 * Runs a loop that reads the server clock, takes out the timers whose second has passed and runs
 * their actions. Start cancels the earlier loop and begins a new one; Dispose stops it and drops
 * the timers. Actions may change the list during a tick, so Tick walks a copy made by FindAll.
 */
#include "features/common/Timers.h"

#include "core/tasks/TillTimer.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {

Timers::Timers(SyncQueue& syncQueue) : _syncQueue(syncQueue) {}

Timers::~Timers() {
    _run.Cancel();
}

void Timers::AddTimer(Ref<ITimer> timer) {
    if (timer) _timers.push_back(std::move(timer));
}

void Timers::RemoveTimer(const ITimer& timer) {
    const auto found = std::ranges::find_if(_timers, [&](const Ref<ITimer>& each) { return each->Equals(timer); });
    if (found != _timers.end()) _timers.erase(found);
}

void Timers::RemoveTimers(std::span<const std::type_index> timersTypes) {
    std::erase_if(_timers, [&](const Ref<ITimer>& each) {
        const ITimer& timer = *each;
        // Taken from the object and not from the Ref, typeid gives the timer's actual class.
        return std::ranges::find(timersTypes, std::type_index(typeid(timer))) != timersTypes.end();
    });
}

std::vector<Ref<ITimer>> Timers::FindAll(const Predicate& predicate) const {
    std::vector<Ref<ITimer>> found;
    for (const Ref<ITimer>& timer : _timers)
        if (predicate(*timer)) found.push_back(timer);
    return found;
}

bool Timers::HasTimer(const Predicate& predicate) const {
    return std::ranges::any_of(_timers, [&](const Ref<ITimer>& timer) { return predicate(*timer); });
}

void Timers::Start() {
    Run(this, _run.Restart()).Forget();
}

void Timers::Dispose() {
    _run.Cancel();
    _timers.clear();
}

// The loop does not keep its owner alive: the destructor cancels it.
Task<> Timers::Run(Handle<Timers> timers, CancellationToken token) {
    // The token is checked before the owner is touched again, since it may have been destroyed
    // during the wait.
    while (!token.IsCancelled()) {
        timers->Tick(token);
        co_await Frame::Delay(1, TimeKind::Real, token).Quietly();
    }
}

void Timers::Tick(const CancellationToken& token) {
    // Keeps the object alive to the end of the tick, in case an action drops the last other
    // reference.
    const Ref self(this);
    const int32_t now = _syncQueue.ServerTimeSec();
    for (const Ref<ITimer>& timer : FindAll([now](const ITimer& each) { return each.FinishAtSeconds() < now; })) {
        if (token.IsCancelled() && _timers.empty()) return; // An action has disposed of the timers.
        RemoveTimer(*timer);
        timer->FinishAction();
    }
}

} // namespace orvanta
