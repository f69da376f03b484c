/*
 * A hero is ready if his heroplace exists and is not in a regeneration or upgrade state.
 */
#include "features/army/ArmyManagementData.h"

#include "battle/buildings/HeroplaceBuilderMapObject.h"

namespace orvanta {

bool ArmyManagementHeroData::isReady() const {
    return Heroplace && !Heroplace->IsRegenOrUpgradeState();
}

} // namespace orvanta
