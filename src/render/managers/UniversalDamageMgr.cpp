/*
 * Loads the damage settings when the manager is created and answers from them how a building
 * shakes and how hard a unit hits. Special entries are tried first and the standard values fill
 * in. Without the settings no building gets a controller and the strength of a hit is 0.
 */
#include "render/managers/UniversalDamageMgr.h"

#include "battle/objects/MapObject.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Resources.h"
#include "model/rules/LibProcessor.h"
#include "visuals/destruction/UniversalDamageViewControllerBase.h"
#include "visuals/destruction/UniversalDamageViewControllerForBuilding.h"

namespace orvanta {

// The first entry with the code wins. The result points into the list, so it holds only as long as
// the list is not changed.
template <class Setup> static const Setup* WithCode(const std::vector<Setup>& setups, int32_t code) {
    const auto found = std::ranges::find(setups, code, &Setup::Code);
    return found != setups.end() ? &*found : nullptr;
}

void UniversalDamageMgr::OnMgrCreated() {
    m_damageHolder = Resources::Load<UniversalDamageHolder>(Format("Other/{0}", UNIVERSAL_DAMAGE_HOLDER_NAME));
    if (!m_damageHolder) return;
    for (const FlashShaderPair& pair : m_damageHolder->FlashShaderPairArray)
        m_flashShaderPairDictionary.emplace(pair.SourceShader.Get(), pair.FlashVariantShader);
}

bool UniversalDamageMgr::IsZergTower(int32_t in_code) {
    return std::ranges::count(ZergTowerCodeArray, in_code) > 0;
}

UniversalDamageViewControllerForBuilding*
UniversalDamageMgr::CreateUniversalDamageViewControllerForBuilding(const MapObject& in_object) {
    // The settings are tested here because SetupOf uses them without a check.
    if (!m_damageHolder || !in_object.GameObject() || IsZergTower(in_object.Code())) return nullptr;
    // A pooled model may have been hit in an earlier life.
    auto& controller = in_object.GameObject()->GetOrAddComponent<UniversalDamageViewControllerForBuilding>();
    // Assigned to a component that was already there as well, so that it follows the present
    // building.
    controller.Setup = SetupOf(in_object);
    return &controller;
}

const UniversalDamageBuildingSetup& UniversalDamageMgr::SetupOf(const MapObject& object) const {
    const auto* setup = WithCode(m_damageHolder->SpecialBuildingSetupByCodeArray, object.Code());
    if (!setup) setup = WithCode(m_damageHolder->SpecialBuildingSetupByClassIDArray, object.ClassId());
    return setup ? *setup : m_damageHolder->StandartBuildingSetup;
}

float UniversalDamageMgr::GetAmpByCode(int32_t in_code) const {
    if (!m_damageHolder) return 0;
    // The list is keyed by class, so the unit's code is first turned into its class id.
    const auto* special = WithCode(m_damageHolder->SpecialDamageAmpSetupByClassIDArray,
                                   StaticDependenciesHolder::LibProcessor->UnitClassByCode(in_code));
    return special ? special->DamageAmp : m_damageHolder->StandartDamageAmp;
}

} // namespace orvanta
