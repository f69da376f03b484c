/*
 * Notes each change of speed with the time it falls due, and hands it out once that time has come.
 */
#include "ui/replay/ReplaySpeedGate.h"

#include "engine/base/tasks/Time.h"

namespace orvanta {

bool ReplaySpeedGate::Report(int32_t speed) {
    if (_currentSpeed == speed) return false;
    const bool isFirst = !_currentSpeed;
    _currentSpeed = speed;
    _isWaiting = true;
    // A running wait is not extended: changes at 0.2 s and 0.6 s both fall due at 0.7 s.
    if (!isFirst && _dueAt < Time::Real()) _dueAt = Time::Real() + CONTROL_SPEED_COOLDOWN;
    return isFirst;
}

std::optional<int32_t> ReplaySpeedGate::TakeDue() {
    if (!_isWaiting || Time::Real() < _dueAt) return std::nullopt;
    _isWaiting = false;
    if (_lastControlledSpeed == _currentSpeed) return std::nullopt;
    return _lastControlledSpeed = _currentSpeed;
}

} // namespace orvanta
