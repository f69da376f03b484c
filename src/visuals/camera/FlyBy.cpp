#include "visuals/camera/FlyBy.h"

#include "engine/motion/Cutscene.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

static const Registered<FlyBy> registered;

FlyBy::~FlyBy() = default;

} // namespace orvanta
