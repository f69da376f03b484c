#include "visuals/effects/VfxInstantiatePropertiesHolder.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<VfxInstantiatePropertiesHolder> registered;

VfxInstantiatePropertiesHolder::~VfxInstantiatePropertiesHolder() = default;

} // namespace orvanta
