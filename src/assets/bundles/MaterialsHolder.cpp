/*
 * Changes shaders and material values on rendered objects. MaterialsHolder loads one replacement
 * shader, then the listed materials in turn, and puts the shader on each that loads; a separate
 * static step gives renderers a random fill level. AssetsManager puts a sky material on its
 * sphere.
 */
#include "assets/bundles/MaterialsHolder.h"

#include "core/scene/ShaderPropertyIDHolder.h"
#include "engine/base/Random.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Fields.h"

namespace orvanta {

MaterialsHolder::~MaterialsHolder() = default;

Task<> MaterialsHolder::ChangeMaterialShaderToFixUvDamage() {
    if (!FixUvShader.KeyIsValid()) co_return;
    const Handle<Shader> shader = co_await FixUvShader.Load().Wait();
    if (!shader) co_return;
    for (AssetReference<Material>& reference : fixMaterials) {
        if (!reference.KeyIsValid()) continue;
        const Handle<Material> material = co_await reference.Load().Wait();
        if (material) material->SetShader(shader);
    }
}

void MaterialsHolder::SetUniqueMaterial(SceneObject* in_rootObject) {
    if (!in_rootObject) return;
    // The level, from 0.5 to 1, goes into a property block for each renderer, so materials that
    // they share stay unchanged.
    for (Renderer* renderer : in_rootObject->GetComponentsBelow<Renderer>(Search::WithInactive)) {
        PropertyBlock block;
        block.SetFloat(ShaderPropertyIDHolder::FillLevel(), Random::Range(0.5f, 1.0f));
        renderer->SetPropertyBlock(&block);
    }
}

AssetsManager::~AssetsManager() = default;

void AssetsManager::SetSkyBox(const Handle<Material>& mat) {
    Renderer* renderer = sphere ? sphere->GetComponent<Renderer>() : nullptr;
    if (!renderer || !mat) return;
    // The material is set as shared, so the shader change below reaches everything else that uses
    // it.
    renderer->SetSharedMaterial(mat);
    // The program's own copy of the shader: the material may come from a bundle that has another one.
    const Handle<Shader> shader = mat->GetShader();
    if (Shader* own = shader ? Shader::Find(shader->Name()) : nullptr) mat->SetShader(own);
}

static const Registered<MaterialsHolder> registered;
static const Registered<AssetsManager> registeredManager;

} // namespace orvanta
