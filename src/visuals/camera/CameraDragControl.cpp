#include "visuals/camera/CameraDragControl.h"

#include "engine/scene/Fields.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

static const Registered<CameraDragControl> registered;

CameraDragControl::~CameraDragControl() = default;

} // namespace orvanta
