/*
 * Adds the time elapsed since the last answer to the server's time, scaled by game speed.
 */
#include "sync/queue/ServerClock.h"

#include "engine/base/tasks/Time.h"

namespace orvanta {

ServerClock::~ServerClock() = default;

void ServerClock::UpdateServerTime(int64_t time) {
    if (!DontUpdateServerTimeTESTONLY) UpdateServerTimeTESTONLY(time);
}

void ServerClock::UpdateServerTimeTESTONLY(int64_t time) {
    _lastServerTime = time;
    ResetSyncTime();
}

void ServerClock::ResetSyncTime() {
    _lastSyncTime = Time::RealExact();
    _timeSinceLastSync2 = 0;
}

void ServerClock::IncrementServerTime() {
    _timeSinceLastSync = static_cast<int64_t>((Time::RealExact() - _lastSyncTime) * 1000);
    if (_timeSinceLastSync2 != 0) {
        _difference = _timeSinceLastSync - _previousTimeSinceLastSync;
        // At speed 2, a frame of 16 ms adds 32.
        _timeSinceLastSync2 += _difference * GameSpeed();
    } else { // the first time after an answer
        // The previous value still counts from the old sync, so no difference can be taken from it
        // yet.
        _timeSinceLastSync2 = _timeSinceLastSync;
        _difference = 0;
    }
    _previousTimeSinceLastSync = _timeSinceLastSync;
}

} // namespace orvanta
