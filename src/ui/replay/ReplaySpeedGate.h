#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

// Lets the speed of a replay through to what depends on it: the first at once, later ones half a second after they
// began to change, so that stepping through the speeds makes nothing flicker.
class ReplaySpeedGate {
public:
    static constexpr float CONTROL_SPEED_COOLDOWN = 0.5f; // real seconds

    bool Report(int32_t speed);       // true: the first one, which is due at once
    std::optional<int32_t> TakeDue(); // each speed once; none: nothing new is due

private:
    std::optional<int32_t> _currentSpeed, _lastControlledSpeed;
    float _dueAt = 0;
    bool _isWaiting = false;
};

} // namespace orvanta
