#pragma once

namespace orvanta {

class CamerasDestroyHelper { // removes cameras that nobody uses
public:
    void Initialize();
};

} // namespace orvanta
