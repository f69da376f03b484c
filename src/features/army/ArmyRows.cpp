/*
 * Makes the rows of units and energy for the army lists and sorts them by class.
 */
#include "features/army/ArmyRows.h"

#include "core/services/StaticDependenciesHolder.h"
#include "model/rules/LibProcessor.h"

namespace orvanta {

using Row = DeployedUnits::DeployedUnitArgs;

// The rows keep the order of the counts; the level comes from the processor, not from the caller.
std::vector<Ref<DeployedUnits>> RowsOfUnits(const OrderedMap<int32_t, int32_t>& counts) {
    std::vector<Ref<DeployedUnits>> rows;
    for (const auto& [unitClass, count] : counts) {
        const int32_t level = Holder::LibProcessor->GetUnitLevelByClass(unitClass);
        rows.push_back(New<DeployedUnits>(
            Row{.UnitClass = unitClass, .UnitsCount = count, .UnitLevel = level, .ShowLostUnits = false}));
    }
    return rows;
}

// Energy has no unit class; with -1 its row sorts ahead of classes from 0 up.
Ref<DeployedUnits> RowOfEnergy(int32_t amount, int32_t rechargeTime) {
    return New<DeployedUnits>(Row{
        .UnitClass = -1, .UnitsCount = amount, .ShowLostUnits = false, .Energy = true, .RechargeTime = rechargeTime});
}

std::vector<Ref<DeployedUnits>> SortedByClass(std::vector<Ref<DeployedUnits>> rows) {
    // A stable sort leaves rows of the same class in the order in which they came.
    std::ranges::stable_sort(rows, {}, [](const Ref<DeployedUnits>& row) { return row->UnitClass; });
    return rows;
}

} // namespace orvanta
