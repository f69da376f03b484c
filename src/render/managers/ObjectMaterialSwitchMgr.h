#pragma once

#include "render/managers/SubsystemMgrBase.h"

namespace orvanta {

class Material;
class SceneObject;

// Gives objects another material for a while: boost, freeze, damage.
class ObjectMaterialSwitchMgr : public SubsystemMgrBase<ObjectMaterialSwitchMgr> {
public:
    static bool IsReady() { return Initialized; }

    std::vector<Handle<Material>> GetAllCreatedMaterialsWithTextureNameOnSlot(std::string_view textureName,
                                                                              std::string_view slot) const;
    void RemoveAllEffectsMaterialFromGameObject(SceneObject& rootObject);
};

} // namespace orvanta
