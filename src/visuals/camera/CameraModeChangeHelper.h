#pragma once

#include "engine/base/tasks/Task.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

class CameraModeChangeHelper {
public:
    Task<> SwitchGameCameraMode(CameraMode mode, CancellationToken token); // once the map is ready for it
};

} // namespace orvanta
