#pragma once

namespace orvanta {

class Material;

class ObjectMaterialSwitchMgr { // gives objects another material for a while: boost, freeze, damage
public:
    static bool IsReady();
    static ObjectMaterialSwitchMgr& instance();

    std::vector<Handle<Material>> GetAllCreatedMaterialsWithTextureNameOnSlot(std::string_view textureName,
                                                                              std::string_view slot) const;
};

} // namespace orvanta
