#include "visuals/camera/CameraLimitControl.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<CameraLimitControl> registered;

CameraLimitControl::~CameraLimitControl() = default;

} // namespace orvanta
