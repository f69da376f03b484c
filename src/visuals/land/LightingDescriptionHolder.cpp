/*
 * Registers the ambient light asset type and defines its destructor out of line.
 */
#include "visuals/land/LightingDescriptionHolder.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<LightingDescriptionHolder> registered;

LightingDescriptionHolder::~LightingDescriptionHolder() = default;

} // namespace orvanta
