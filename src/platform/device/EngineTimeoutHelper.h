#pragma once

namespace orvanta {

class NativeBridge;

class EngineTimeoutHelper { // how long a phone waits for the engine when the game is left
public:
    explicit EngineTimeoutHelper(NativeBridge& bridge) : _bridge(bridge) {}
    void SetEngineTimeouts(int32_t pause, int32_t surfaceDetach, int32_t destroy); // milliseconds; phones only

private:
    NativeBridge& _bridge;
};

} // namespace orvanta
