#pragma once

#include <cstdint>
#include <map>

namespace orvanta {

struct BaseEnergyAndPenalty {
    int32_t reuse_penalty = 0, base_energy = 0, class_ = 0;
    int32_t PriceOf(int32_t deployment) const; // deployments count from 1
};

// A perk costs energy, and more with each use in the same battle.
class PerksDeployHelper {
public:
    static constexpr int32_t Unlimited = INT32_MAX;

    static BaseEnergyAndPenalty get_base_energy_and_penalty(int32_t perkClass);
    static int32_t get_energy_for_i_deploy(int32_t perkClass, int32_t deployment);
    static int32_t get_energy_for_deploy_perk(int32_t perkClass); // of the next one
    static int32_t get_available_for_deploy(int32_t perkClass);
    static int32_t get_available_for_deploy_at_start(int32_t perkClass);
    static int32_t get_max_to_deploy(const BaseEnergyAndPenalty& price, int32_t deployed);
    static void deploy_perk(int32_t perkClass); // the caller has seen that the energy is there
    static void reset() { _perks_deployed.clear(); }

private:
    inline static std::map<int32_t, int32_t> _perks_deployed; // by class
};

} // namespace orvanta
