#pragma once

#include "engine/scene/Component.h"
#include "visuals/camera/CameraMode.h"

namespace orvanta {

class GlobalMapEnvViewController : public Component { // dresses the main scene for the camera's mode
public:
    Handle<SceneObject> LandBaseRootObj, GlobalMapRootObj;

    Task<> UpdateByCameraMode(CameraMode value, CancellationToken token);
};

} // namespace orvanta
