#include "visuals/controllers/BombEffectsControllerBase.h"

#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<BombEffectsCommonControllerBase> registeredBombEffectsCommonControllerBase;
static const Registered<BombEffectsControllerBase> registeredBombEffectsControllerBase;

BombEffectsCommonControllerBase::~BombEffectsCommonControllerBase() = default;
BombEffectsControllerBase::~BombEffectsControllerBase() = default;

} // namespace orvanta
