/*
 * Builds the entries of the deploy bar and finds them by class, keeping each entry's stored unit
 * type in step with its class id.
 */
#include "features/deploy/DeployItemData.h"

#include "config/ConfigQueryHelpers.h"
#include "core/services/StaticDependenciesHolder.h"
#include "ui/deploy/DeployUnitsInfo.h"

namespace orvanta {

DeployItemData::DeployItemData(int32_t classId, int32_t count, int32_t cellId) : Count(count), CellId(cellId) {
    SetClassId(classId);
}

void DeployItemData::SetClassId(int32_t classId) {
    _classId = classId;
    // Stored so that UnitType needs no config lookup.
    _unitType = GetUnitType();
}

UnitsTypes DeployItemData::GetUnitType() const {
    // The config code is the class id plus one: class 100 is looked up as 101.
    return DeployUnitsInfo::GetUnitType(Holder::ConfigQueryHelpers->GetConfigAllUnitsByCode(_classId + 1));
}

Ref<DeployItemData> FindDeployItem(const DeployItems& items, int32_t classId, std::optional<int32_t> cellId) {
    for (const Ref<DeployItemData>& item : items)
        if (item->ClassId() == classId && (!cellId || item->CellId == *cellId)) return item;
    return nullptr;
}

} // namespace orvanta
