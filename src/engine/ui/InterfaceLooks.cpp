/*
 * Hands out the shared interface materials, creating each on its first request, and looks up the
 * shader property ids once during static initialisation. Every getter keeps one handle for the
 * whole run and passes it to the same helper, which decides whether it still serves.
 */
#include "engine/ui/InterfaceLooks.h"

#include "engine/draw/Material.h"
#include "engine/draw/shaders/Shader.h"

namespace orvanta {
namespace {

// The handle comes by reference, so a replacement stays with the getter.
Handle<Material> Made(Handle<Material>& material, const char* shader) {
    if (!material || !material->GetShader()) { // Another content folder ends the shaders of the former.
        material = Material::Make(Shader::Find(shader));
        if (material) material->SetName(shader);
    }
    return material;
}

} // namespace

const int32_t InterfaceLooks::MainTexture = Shader::PropertyId("_MainTex");
const int32_t InterfaceLooks::ClipBox = Shader::PropertyId("_ClipBox");
const int32_t InterfaceLooks::ClipSoftness = Shader::PropertyId("_ClipSoftness");
const int32_t InterfaceLooks::GroupAlpha = Shader::PropertyId("_GroupAlpha");

Handle<Material> InterfaceLooks::Default() {
    static Handle<Material> material;
    return Made(material, "Interface/Default");
}

Handle<Material> InterfaceLooks::Letters() {
    static Handle<Material> material;
    return Made(material, "Interface/Text");
}

Handle<Material> InterfaceLooks::Shape() {
    static Handle<Material> material;
    return Made(material, "Interface/Shape");
}

} // namespace orvanta
