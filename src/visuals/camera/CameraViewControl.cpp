#include "visuals/camera/CameraViewControl.h"

#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

static const Registered<CameraViewControl> registered;

CameraViewControl::~CameraViewControl() = default;

} // namespace orvanta
