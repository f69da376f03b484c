#pragma once

#include "engine/base/Task.h"
#include "visuals/GameCamera.h"

namespace orvanta {

class CameraModeChangeHelper {
public:
    Task<> SwitchGameCameraMode(CameraMode mode, CancellationToken token); // once the map is ready for it
};

} // namespace orvanta
