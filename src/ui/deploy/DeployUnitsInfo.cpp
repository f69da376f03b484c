/*
 * Works out what a deploy slot does not store outright: the kind of unit from its config, the
 * level that counts in battle, and how many zergs of the shared list can be deployed now.
 */
#include "ui/deploy/DeployUnitsInfo.h"

#include "config/ClassIds.h"
#include "core/services/StaticDependenciesHolder.h"
#include "model/modifiers/ModifierValues.h"
#include "ui/army/UnitsInBattleConfigsHelper.h"

namespace orvanta {

using namespace GlobalConstants;

UnitsTypes DeployUnitsInfo::GetUnitType(const Dictionary* unitConfig) {
    const int32_t classId = unitConfig ? rules::Int(*unitConfig, "class_id", 0) : 0;
    if (classId == 0) return UnitsTypes::None;
    // Perk ids are tested before the "classes" list, so a perk stays a perk whatever that list
    // holds.
    if (std::ranges::count(PerksClassIds::IdsList, classId) ||
        std::ranges::count(AuroraPerksClassIds::IdsList, classId))
        return UnitsTypes::Perks;
    return rules::Lists((*unitConfig)["classes"], "ruzoz") ? UnitsTypes::ZergUnits : UnitsTypes::Units;
}

int32_t DeployUnitsInfo::GetLevel() const {
    // A result of 0 or less means that battle sets no level of its own, and the slot's level
    // stands.
    const int32_t inBattle = Holder::UnitsInBattleConfigsHelper->GetUnitOverriddenLevel(ClassId, Code, Hero, CellId);
    return inBattle > 0 ? inBattle : _level;
}

int32_t DeployUnitsInfo::NumberOfAvailableRuzoz() const {
    // The form owns the list; once it has let go of it, the answer is 0.
    const std::shared_ptr<const List> zergs = ZergUnitsInfo.lock();
    if (!zergs) return 0;
    return int32_t(std::ranges::count_if(*zergs, [](const auto& zerg) { return zerg->IsZergAvailableForDeploy(); }));
}

} // namespace orvanta
