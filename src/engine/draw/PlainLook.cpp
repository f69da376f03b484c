#include "engine/draw/PlainLook.h"

#include "engine/draw/Material.h"
#include "engine/draw/shaders/Shader.h"

namespace orvanta {

Material* PlainLook::Transparent() {
    static Handle<Material> material;
    if (!material || !material->GetShader()) { // Another content folder ends the shaders of the former.
        Shader* shader = Shader::Find("Plain/Transparent");
        if (shader) material = Material::Make(shader);
    }
    return material.Get();
}

} // namespace orvanta
