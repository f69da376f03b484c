/*
 * Prices the zerg of a battle cell and pays for them from a larva balance that is read from the
 * world once, when the helper is built. The cell supplies the class, the starting cost and the
 * number of deployments; the unit config supplies the resource, the surcharge and the cap. Paying
 * lowers just this balance, so the price of the next zerg rises when the cell's own count does.
 */
#include "features/deploy/ZergDeployHelper.h"

#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "model/world/LibModel.h"

namespace orvanta {

static int32_t CellValue(LibModel& model, int32_t cell, std::string_view key) {
    return model.GetFromOurWorldNoDry(WorldSections::ZergCells, IntKey(cell), key);
}

ZergDeployHelper::ZergDeployHelper(LibModel& model, const ConfigQueryHelpers& queries)
    : _model(model)
    , _queries(queries)
    , _resourceHave(model.GetFromOurWorldNoDry(WorldSections::User, "resources", "larva")) {}

int32_t ZergDeployHelper::ZergClass(int32_t cellId) const {
    return CellValue(_model, cellId, "unit_class");
}

bool ZergDeployHelper::DeployZerg(int32_t cellId) {
    if (!CanDeploy(cellId)) return false;
    _resourceHave -= ResourceRequired(cellId);
    // Raised after the subtraction, so that listeners read the new balance.
    ResourceHaveChanged();
    return true;
}

int32_t ZergDeployHelper::ResourceRequired(LibModel& model, const ConfigQueryHelpers& queries, int32_t cellId) {
    const int32_t code = model.GetUnitCodeByClassFromWorld(CellValue(model, cellId, "unit_class"), false);
    if (code == 0) return 0;
    const Dictionary* unit = queries.GetConfigAllUnitsByCode(code);
    const std::string resource = DictionaryUtils::GetStringOrDefault(unit, "Resource", "larva");
    // The resource's name is also the key under which the cell keeps the starting cost.
    return GetResourcesRequired(unit, CellValue(model, cellId, resource), CellValue(model, cellId, "deployed"));
}

// Starting at 50 with 10 extra and a cap of 80, two earlier deployments give 70 and five give 80,
// not 100. The 64-bit operands keep the product from overflowing before it is capped.
int32_t ZergDeployHelper::GetResourcesRequired(const Dictionary* unitConfig, int32_t initialCost,
                                               int32_t deployedTimes) {
    const int64_t extra = DictionaryUtils::GetIntOrDefault(unitConfig, "DeployExtraCost", 0);
    const int64_t most = DictionaryUtils::GetIntOrDefault(unitConfig, "MaxDeployCost", 0);
    return static_cast<int32_t>(std::min(initialCost + deployedTimes * extra, most));
}

} // namespace orvanta
