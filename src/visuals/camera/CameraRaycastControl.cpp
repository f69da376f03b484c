#include "visuals/camera/CameraRaycastControl.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<CameraRaycastControl> registered;

CameraRaycastControl::~CameraRaycastControl() = default;

} // namespace orvanta
