#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class RenderCamera;

// Marks a canvas of a scene that the camera for models in the interface draws.
class CanvasConfig : public Component {
public:
    void Construct(RenderCamera& renderCamera) { _renderCamera = &renderCamera; }
    void OnStart() override;

private:
    Handle<RenderCamera> _renderCamera;
};

} // namespace orvanta
