#include "features/army/ArmyManagementData.h"

#include "ZergCellData"
#include "battle/buildings/HeroplaceBuilderMapObject.h"

namespace orvanta {

ArmyManagementRuzoz::ArmyManagementRuzoz() = default;
ArmyManagementRuzoz::~ArmyManagementRuzoz() = default;

bool ArmyManagementHeroData::isReady() const {
    return Heroplace && !Heroplace->IsRegenOrUpgradeState();
}

} // namespace orvanta
