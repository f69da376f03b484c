/*
 * Holds a counted reference to whatever is kept, so that it lives until Clear, which then resets
 * static state of three other classes.
 */
#include "battle/combat/BattleMemory.h"

#include "battle/heroes/HeliosReplica.h"
#include "battle/perks/Perk.h"
#include "battle/units/Healer.h"

namespace orvanta {

namespace {

std::vector<Ref<MapObject>>& Fallen() {
    static auto& fallen = *new std::vector<Ref<MapObject>>(); // No object must end after the services have.
    return fallen;
}

} // namespace

void BattleMemory::Keep(MapObject& object) {
    Fallen().emplace_back(&object);
}

void BattleMemory::Clear() {
    // The list is already empty when the old objects end.
    std::exchange(Fallen(), {});
    Perk::ClearCooldowns();
    HeliosReplica::ResetSeed();
    Healer::ForgetSharedLists();
}

} // namespace orvanta
