#pragma once

namespace orvanta {

// Gives every camera a CameraOnDestroyCleaner on iPhones.
class CamerasDestroyHelper {
public:
    void Initialize();
    // It does not end.
    static Task<> Work();
};

} // namespace orvanta
