#pragma once

#include "render/managers/SubsystemMgrBase.h"
#include "render/managers/UniversalDamageHolder.h"

namespace orvanta {

class MapObject;
class UniversalDamageViewControllerForBuilding;

// Knows how each building shakes under hits, and how hard each unit hits.
class UniversalDamageMgr : public SubsystemMgrBase<UniversalDamageMgr> {
public:
    static constexpr std::string_view UNIVERSAL_DAMAGE_HOLDER_NAME = "UniversalDamageHolder";
    static constexpr std::array<int32_t, 7> ZergTowerCodeArray{47204, 10157, 10158, 10257, 10258, 10356, 40401};

    static bool IsZergTower(int32_t in_code);
    // None for a zerg tower, for an object without a view, and without the settings.
    UniversalDamageViewControllerForBuilding*
    CreateUniversalDamageViewControllerForBuilding(const MapObject& in_object);
    float GetAmpByCode(int32_t in_code) const;
    UniversalDamageHolder* GetHolder() const { return m_damageHolder.get(); }
    const std::unordered_map<const Shader*, Handle<Shader>>& GetFlashShaderPairDictionary() const {
        return m_flashShaderPairDictionary;
    }

protected:
    void OnMgrCreated() override;

private:
    const UniversalDamageBuildingSetup& SetupOf(const MapObject& object) const;

    Ref<UniversalDamageHolder> m_damageHolder;
    std::unordered_map<const Shader*, Handle<Shader>> m_flashShaderPairDictionary;
};

} // namespace orvanta
