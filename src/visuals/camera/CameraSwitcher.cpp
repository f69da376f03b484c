#include "visuals/camera/CameraSwitcher.h"

#include "engine/motion/VirtualCamera.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/ReplayCameraTargetControl.h"

namespace orvanta {

static const Registered<CameraSwitcher> registered;

CameraSwitcher::~CameraSwitcher() = default;

} // namespace orvanta
