#pragma once

namespace orvanta {

class GlobalMapViewMgr {
public:
    inline static bool PATH_ENABLED = true; // the harvesters' paths on the asteroid map
};

} // namespace orvanta
