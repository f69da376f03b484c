#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class Camera;
class CameraDragControl;
class CameraHeightControl;

class GameCamera : public Component { // the rig through which all maps are seen
public:
    CameraDragControl* DragControl() const;
    CameraHeightControl* HeightControl() const;
    Camera* MainCamera() const;
};

} // namespace orvanta
