#pragma once

namespace orvanta {

class CamerasDestroyHelper { // on iPhones it gives every camera a CameraOnDestroyCleaner
public:
    void Initialize();
    static Task<> Work(); // does not end
};

} // namespace orvanta
