/*
 * Registers the damage settings type through a static object and defines its destructor.
 */
#include "render/managers/UniversalDamageHolder.h"

#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<UniversalDamageHolder> registered;

UniversalDamageHolder::~UniversalDamageHolder() = default;

} // namespace orvanta
