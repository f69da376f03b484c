/*
 * Works out what a perk costs in energy and how many more the player can pay for. The price comes
 * from the config and depends on how often that class was deployed, which _perks_deployed counts.
 * deploy_perk raises the count and takes the energy, so later answers follow from both.
 */
#include "features/deploy/PerksDeployHelper.h"

#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"

namespace orvanta {

int32_t BaseEnergyAndPenalty::PriceOf(int32_t deployment) const {
    // With a base of 10 and a penalty of 5, deployments 1, 2 and 3 cost 10, 15 and 20.
    return base_energy + reuse_penalty * std::max(deployment - 1, 0);
}

BaseEnergyAndPenalty PerksDeployHelper::get_base_energy_and_penalty(int32_t perkClass) {
    const int32_t upgraded = Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, "upgrades", IntKey(perkClass));
    // Zero means that no upgrade is stored; the code is then the class plus one.
    const Dictionary* perk = Holder::ConfigQueryHelpers->GetConfigUnitByCode(upgraded != 0 ? upgraded : perkClass + 1);
    return {.reuse_penalty = DictionaryUtils::GetIntOrDefault(perk, "reuse_penalty", 0),
            .base_energy = DictionaryUtils::GetIntOrDefault(perk, "base_energy", 0),
            .class_ = perkClass};
}

int32_t PerksDeployHelper::get_energy_for_i_deploy(int32_t perkClass, int32_t deployment) {
    return get_base_energy_and_penalty(perkClass).PriceOf(deployment);
}

int32_t PerksDeployHelper::get_energy_for_deploy_perk(int32_t perkClass) {
    return get_energy_for_i_deploy(perkClass, _perks_deployed[perkClass] + 1);
}

int32_t PerksDeployHelper::get_available_for_deploy(int32_t perkClass) {
    return get_max_to_deploy(get_base_energy_and_penalty(perkClass), _perks_deployed[perkClass]);
}

int32_t PerksDeployHelper::get_available_for_deploy_at_start(int32_t perkClass) {
    return get_max_to_deploy(get_base_energy_and_penalty(perkClass), 0);
}

int32_t PerksDeployHelper::get_max_to_deploy(const BaseEnergyAndPenalty& price, int32_t deployed) {
    // Asked before the loop, so that a free perk is unlimited even for a player without energy.
    if (price.PriceOf(deployed + 1) <= 0) return Unlimited;
    int32_t count = 0;
    for (int32_t energy = Holder::UserInfo->energy; energy > 0;) {
        const int32_t next = price.PriceOf(deployed + count + 1);
        // A price of zero or less would not use up the energy, and the loop would not end.
        if (next <= 0) return Unlimited;
        energy -= next;
        // With 30 energy and prices 10, 15 and 20, the rest goes 20, 5, -15, so two are counted.
        if (energy >= 0) ++count;
    }
    return count;
}

void PerksDeployHelper::deploy_perk(int32_t perkClass) {
    // The count is raised first, so the first deployment is charged as number 1.
    Holder::UserInfo->energy -= get_energy_for_i_deploy(perkClass, ++_perks_deployed[perkClass]);
}

} // namespace orvanta
