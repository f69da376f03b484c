#include "visuals/camera/CameraRotationControl.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

static const Registered<CameraRotationControl> registered;

CameraRotationControl::~CameraRotationControl() = default;

} // namespace orvanta
