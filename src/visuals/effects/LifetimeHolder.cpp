#include "visuals/effects/LifetimeHolder.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<LifetimeHolder> registered;

LifetimeHolder::~LifetimeHolder() = default;

} // namespace orvanta
