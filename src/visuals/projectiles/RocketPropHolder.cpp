/*
 * Registers the two rocket settings assets through static objects at program start and holds their
 * out-of-line virtual destructors.
 */
#include "visuals/projectiles/RocketPropHolder.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<RocketPropHolder> registeredRocketPropHolder;
static const Registered<RocketChargePropHolder> registeredRocketChargePropHolder;

RocketPropHolder::~RocketPropHolder() = default;
RocketChargePropHolder::~RocketChargePropHolder() = default;

} // namespace orvanta
