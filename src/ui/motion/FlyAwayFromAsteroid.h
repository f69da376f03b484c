#pragma once

namespace orvanta {

class FlyAwayFromAsteroid { // It lets the camera rise from a battle that is over.
public:
    void Start(float time); // It takes this many seconds.
    void Stop();
};

} // namespace orvanta
