/*
 * Registers ObjectRendererConfig during static initialisation and defines its destructor.
 */
#include "render/pools/ObjectRendererConfig.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<ObjectRendererConfig> registered;

ObjectRendererConfig::~ObjectRendererConfig() = default;

} // namespace orvanta
