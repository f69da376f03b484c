#pragma once

namespace orvanta {

class EngineTimeoutHelper {
public:
    void SetEngineTimeout(int32_t pause, int32_t surfaceDetach, int32_t destroy); // milliseconds; phones only
};

} // namespace orvanta
