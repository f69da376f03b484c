/*
 * Registers the description of a building's debris with the scene's fields and defines its
 * destructor.
 */
#include "visuals/destruction/BuildingDestroyDescHolder.h"

#include "engine/scene/Fields.h"
#include "visuals/destruction/TolvanePhisxExplosionParts.h"

namespace orvanta {

static const Registered<BuildingDestroyDescHolder> registered;

BuildingDestroyDescHolder::~BuildingDestroyDescHolder() = default;

} // namespace orvanta
