#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

// A span of the server's time, in ms. What is timed by it can be resumed at any moment.
struct TimePeriod {
    int64_t Start = 0, Duration = 0;

    TimePeriod() = default;
    TimePeriod(int64_t start, int64_t duration) : Start(start), Duration(duration) {}
    explicit TimePeriod(int64_t duration) : TimePeriod(Now(), duration) {}

    static int64_t Now();
    int64_t End() const { return Start + Duration; }
    float Part() const; // below 0 before the start, above 1 after the end
    bool IsActive() const { return Part() < 1; }

    // A cancellation ends these without an error.
    Task<> WaitStart(CancellationToken cancel) const;
    Task<> WaitEnd(CancellationToken cancel) const { return Play({}, cancel); }
    // Hands `step` the part, once a frame while the period lasts. True: the end was reached.
    Task<bool> Play(Callback<void(float)> step, CancellationToken cancel) const;
};

} // namespace orvanta
