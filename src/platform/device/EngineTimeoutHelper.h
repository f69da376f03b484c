#pragma once

namespace orvanta {

class NativeBridge;

// Sets how long a phone waits for the engine when the game is left.
class EngineTimeoutHelper {
public:
    explicit EngineTimeoutHelper(NativeBridge& bridge) : _bridge(bridge) {}
    // Takes milliseconds, and works on phones only.
    void SetEngineTimeouts(int32_t pause, int32_t surfaceDetach, int32_t destroy);

private:
    NativeBridge& _bridge;
};

} // namespace orvanta
