/*
 * Registers the shared base component and defines its destructor out of line.
 */
#include "visuals/animation/IUnscaleTimeSourceUser.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<UnscalableComponent> registered;

UnscalableComponent::~UnscalableComponent() = default;

} // namespace orvanta
