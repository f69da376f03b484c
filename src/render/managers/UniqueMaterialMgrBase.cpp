/*
 * Keeps one counted copy of each reference material, keyed by the address of the original. The
 * first request makes the copy, gives it the shader variant of the effect and lets a subclass
 * adjust it; later requests return the same copy. The last release destroys it, so each request
 * must be matched by one release with the same original.
 */
#include "render/managers/UniqueMaterialMgrBase.h"

#include "core/log/zoLog.h"
#include "engine/draw/Material.h"
#include "engine/draw/shaders/Shader.h"

namespace orvanta {

UniqueMaterials::~UniqueMaterials() = default;

Material* UniqueMaterials::TryGetUniqueMaterial(Material& in_referenceMaterial) {
    // An unknown material gets a new entry with count 0, which the next line takes as the first
    // use.
    UniqueMaterialHolder& holder = m_uniqueMaterialHolderDict[&in_referenceMaterial];
    if (holder.usageCount++ == 0) {
        holder.material = in_referenceMaterial.Copy();
        holder.material->SetShader(GameObjectMaterialSwitchMgr::instance().GetShaderVariantByEffectType(
            EffectType(), in_referenceMaterial.GetShader().Get()));
        OnMaterialCreated(*holder.material);
    }
    return holder.material.Get();
}

void UniqueMaterials::ReleaseUniqueMaterial(const Material* in_referenceMaterial) {
    const auto holder = m_uniqueMaterialHolderDict.find(in_referenceMaterial);
    if (holder == m_uniqueMaterialHolderDict.end())
        return zoLog::Error("ReleaseUnigueMaterial: Пытаемся освободить материал, которого уже нет. что-то не так");
    if (--holder->second.usageCount > 0) return;
    DestroyObject(holder->second.material);
    m_uniqueMaterialHolderDict.erase(holder);
}

Material* UniqueMaterials::GetExistMaterialByRef(const Material* in_referenceMaterial) const {
    const auto holder = m_uniqueMaterialHolderDict.find(in_referenceMaterial);
    return holder != m_uniqueMaterialHolderDict.end() ? holder->second.material.Get() : nullptr;
}

} // namespace orvanta
