#include "visuals/projectiles/BulletLifeParticle.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<BulletLifeParticle> registered;

BulletLifeParticle::~BulletLifeParticle() = default;

} // namespace orvanta
