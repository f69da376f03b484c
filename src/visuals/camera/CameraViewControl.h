#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class CameraViewControl : public Component { // the cameras of the scene under the game's rig
public:
    void SetEnableStateForSceneCameras(bool enabled);
    void ForceMoveCameraToVirtualCamera();     // at once
    bool LockSetTransformOnLateUpdate = false; // somebody else moves the main camera
};

} // namespace orvanta
