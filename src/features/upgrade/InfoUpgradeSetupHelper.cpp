#include "features/upgrade/InfoUpgradeSetupHelper.h"

#include "config/ConfigLoader.h"
#include "core/services/StaticDependenciesHolder.h"

namespace orvanta {

Dictionary* InfoUpgradeSetupHelper::GetReforgeConfigForUnit(int32_t unitCode) {
    return StaticDependenciesHolder::ConfigLoader->Section({"ZergReforge", std::to_string(unitCode)});
}

} // namespace orvanta
