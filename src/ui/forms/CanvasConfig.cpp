/*
 * Gives the canvas on its own object the camera stored by Construct, which must run before
 * OnStart.
 */
#include "ui/forms/CanvasConfig.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Canvas.h"
#include "visuals/camera/RenderCamera.h"

namespace orvanta {

static const Registered<CanvasConfig> registered;

void CanvasConfig::OnStart() {
    if (Canvas* canvas = GetComponent<Canvas>()) canvas->SetWorldCamera(_renderCamera->Camera());
}

} // namespace orvanta
