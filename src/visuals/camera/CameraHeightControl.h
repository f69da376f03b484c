#pragma once

#include "engine/base/Maths.h"
#include "engine/scene/Component.h"

namespace orvanta {

class CameraHeightControl : public Component {
public:
    float heightPinchSpeed = 0.01f; // of the zoom line for each pixel between the fingers
    std::vector<Vector3> positions; // the zoom line: the closest place, the farthest one
    void SetPercent(float percent); // along it, at once
    void SetCameraToHighPerfomanceMode();
};

} // namespace orvanta
