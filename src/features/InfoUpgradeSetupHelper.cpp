/*
 * Looks up the reforge settings of a unit in the config, under ZergReforge and its code as decimal
 * text.
 */
#include "features/InfoUpgradeSetupHelper.h"

#include "app/StaticDependenciesHolder.h"
#include "config/ConfigLoader.h"

namespace orvanta {

Dictionary* InfoUpgradeSetupHelper::GetReforgeConfigForUnit(int32_t unitCode) {
    return StaticDependenciesHolder::ConfigLoader->Section({"ZergReforge", std::to_string(unitCode)});
}

} // namespace orvanta
