#include "visuals/projectiles/BulletLife.h"

#include "battle/objects/MapObject.h"
#include "battle/paths/MovementAlgorithms.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<BulletLife> registered;

BulletLife::~BulletLife() = default;

BulletLife::BulletLife() = default;

} // namespace orvanta
