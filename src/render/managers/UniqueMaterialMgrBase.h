#pragma once

#include "render/managers/GameObjectMaterialSwitchMgr.h"

namespace orvanta {

// Shares one copy of each material, with the shader of an effect, among all that show this effect.
class UniqueMaterials {
public:
    virtual ~UniqueMaterials();
    Material* TryGetUniqueMaterial(Material& in_referenceMaterial); // counts a use
    void ReleaseUniqueMaterial(const Material* in_referenceMaterial);
    Material* GetExistMaterialByRef(const Material* in_referenceMaterial) const;

protected:
    virtual EFFECT_TYPE_ENUM EffectType() const = 0;
    virtual void OnMaterialCreated(Material& /*material*/) {}

private:
    struct UniqueMaterialHolder {
        int32_t usageCount = 0;
        Handle<Material> material;
    };
    std::unordered_map<const Material*, UniqueMaterialHolder> m_uniqueMaterialHolderDict;
};

template <class T> class UniqueMaterialMgrBase : public SubsystemMgrBase<T>, public UniqueMaterials {};

} // namespace orvanta
