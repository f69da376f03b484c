#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class CameraViewControl : public Component { // the cameras of the scene under the game's rig
public:
    void SetEnableStateForSceneCameras(bool enabled);
};

} // namespace orvanta
