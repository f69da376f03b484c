/*
 * Registers the wall component and defines its destructor where the holder's full type is known.
 */
#include "visuals/controllers/WallProperties.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "render/managers/walls/WallSegmentPropHolder.h"

namespace orvanta {

static const Registered<WallProperties> registered;

WallProperties::~WallProperties() = default;

} // namespace orvanta
