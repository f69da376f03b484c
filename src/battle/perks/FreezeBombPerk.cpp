/*
 * Shows its effect at each attack and then freezes the buildings in a circle around it.
 */
#include "battle/perks/FreezeBombPerk.h"

#include "engine/base/ClassInfo.h"

namespace orvanta {

static const Registered<FreezeBombPerk> registered;

FreezeBombPerk::~FreezeBombPerk() = default;

void FreezeBombPerk::PerformAttack(int64_t time) {
    InstantiateAttackEffectPerk();
    FreezeBuildings(time, /*square=*/false);
}

} // namespace orvanta
