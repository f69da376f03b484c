#pragma once

#include "engine/base/Value.h"

namespace orvanta {

class FlyAwayFromAsteroid { // It lets the camera rise from a battle that is over.
public:
    static constexpr float ANGLE = 90, HEIGHT_UNDER_ASTEROID = 25;

    ~FlyAwayFromAsteroid() { _awayJob.Cancel(); }
    void Start(float interval); // seconds
    void Stop();

private:
    Task<> Fly(float interval, CancellationToken token);
    static void EnableCameraControls(bool enable);

    RunSlot _awayJob;
};

} // namespace orvanta
