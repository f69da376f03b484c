#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class RenderCamera;

class CanvasConfig : public Component { // on a canvas of a scene: the camera for models in the interface draws it
public:
    void Construct(RenderCamera& renderCamera) { _renderCamera = &renderCamera; }
    void OnStart() override;

private:
    Handle<RenderCamera> _renderCamera;
};

} // namespace orvanta
