#pragma once

namespace orvanta {

struct Waypoint { // of the camera, in a replay
    std::array<float, 9> targets{}; // position x, y, z; rotation x, y, z, w; percent; angle
};

} // namespace orvanta
