/*
 * Registers the asset type that maps effects to shader pairs and defines its destructor.
 */
#include "render/managers/MaterialEffectsShaderMapHolder.h"

#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<MaterialEffectsShaderMapHolder> registered;

MaterialEffectsShaderMapHolder::~MaterialEffectsShaderMapHolder() = default;

} // namespace orvanta
