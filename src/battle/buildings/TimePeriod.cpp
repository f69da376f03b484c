/*
 * Measures progress through a span of server time and gives tasks that wait for its start or play
 * it frame by frame. Progress is read anew from the clock each time, so a slow frame skips ahead
 * instead of stretching the span.
 */
#include "battle/buildings/TimePeriod.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {

int64_t TimePeriod::Now() {
    return StaticDependenciesHolder::SyncQueue->ServerTime();
}

// Start 1000 and Duration 500 give 0.5 at 1250. With a zero Duration the result from Start on is
// NaN or infinity; neither is below 1, so the period counts as over.
float TimePeriod::Part() const {
    return static_cast<float>(Now() - Start) / static_cast<float>(Duration);
}

// The tasks below take a copy of the period, since they outlive the expression that started them.
static Task<> WaitUntil(int64_t time, CancellationToken cancel) {
    co_await Frame::Until([time] { return TimePeriod::Now() >= time; }, cancel).Quietly();
}

static Task<bool> PlayFrames(TimePeriod period, Callback<void(float)> step, CancellationToken cancel) {
    while (period.IsActive()) {
        if (step) step(period.Part());
        if (co_await Frame::Next(cancel).Quietly()) co_return false;
    }
    // No last step with 1 is made here, so a caller that needs the final value applies it after a
    // true result.
    co_return true;
}

Task<> TimePeriod::WaitStart(CancellationToken cancel) const {
    return WaitUntil(Start, cancel);
}

Task<bool> TimePeriod::Play(Callback<void(float)> step, CancellationToken cancel) const {
    return PlayFrames(*this, std::move(step), cancel);
}

} // namespace orvanta
