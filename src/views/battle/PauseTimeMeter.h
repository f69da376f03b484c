#pragma once

#include "engine/base/tasks/Time.h"

namespace orvanta {

// Adds up how long something was paused. It counts in whole seconds of real time.
class PauseTimeMeter {
public:
    bool Paused() const { return _pausedAt.has_value(); }
    int64_t PauseTime() const { return _pauseTime; } // milliseconds, without a pause that still lasts

    void Pause() { _pausedAt = _pausedAt.value_or(Second()); }
    void Resume() {
        if (_pausedAt) _pauseTime += (Second() - *_pausedAt) * 1000;
        _pausedAt.reset();
    }

private:
    static int64_t Second() { return static_cast<int64_t>(Time::Real()); }

    std::optional<int64_t> _pausedAt;
    int64_t _pauseTime = 0;
};

} // namespace orvanta
