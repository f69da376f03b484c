/*
 * A scene component with a single parameterless call and no state of its own.
 */
#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class CameraHeightControl : public Component {
public:
    void SetCameraToHighPerfomanceMode();
};

} // namespace orvanta
