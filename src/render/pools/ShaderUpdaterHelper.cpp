/*
 * Copies an animated colour into the object's own material on each frame while UpdateShader is
 * set. Initialize must first find the material and the property's id; until then OnFrame does
 * nothing.
 */
#include "render/pools/ShaderUpdaterHelper.h"

#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<ShaderUpdaterHelper> registered;

ShaderUpdaterHelper::~ShaderUpdaterHelper() = default;

void ShaderUpdaterHelper::Initialize() {
    if (_initialized) return;
    Renderer* renderer = GetComponent<Renderer>();
    _material = renderer ? renderer->OwnMaterial() : nullptr;
    // Leaving before _initialized is set, for want of a material or a property name, lets the next
    // call search again.
    if (!_material || ColorPropertyName.empty()) return;
    _shaderColorPropertyId = Shader::PropertyId(ColorPropertyName);
    _initialized = true;
}

void ShaderUpdaterHelper::OnFrame() {
    if (_initialized && UpdateShader && _material)
        SetColorValue(_shaderColorPropertyId, CurrentAnimationColorValue, *_material);
}

void ShaderUpdaterHelper::SetColorValue(int32_t propertyId, const Color& color, Material& material) {
    material.SetColor(propertyId, color);
}

} // namespace orvanta
