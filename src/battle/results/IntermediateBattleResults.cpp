#include "battle/results/IntermediateBattleResults.h"

namespace orvanta {

int32_t IntermediateBattleResults::ComputeStars(int32_t damage_percents, bool cc_is_destroyed, bool one_star) {
    if (one_star) {
        return damage_percents == 100 ? 1 : 0;
    }
    const int32_t forCommandCenter = cc_is_destroyed ? 1 : 0;
    if (damage_percents < 50) {
        return forCommandCenter;
    }
    const int32_t base = 1 + forCommandCenter;
    if (damage_percents == 100) {
        return base + 3;
    }
    return damage_percents < 68 ? base : damage_percents < 84 ? base + 1 : base + 2;
}

} // namespace orvanta
