#include "visuals/projectiles/ProjectileVCBase.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<ProjectileVCBase> registered;

ProjectileVCBase::~ProjectileVCBase() = default;

} // namespace orvanta
