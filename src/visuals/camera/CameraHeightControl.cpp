#include "visuals/camera/CameraHeightControl.h"

#include "engine/scene/Fields.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

static const Registered<CameraHeightControl> registered;

CameraHeightControl::~CameraHeightControl() = default;

} // namespace orvanta
