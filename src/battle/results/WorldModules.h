#pragma once

#include "engine/base/Value.h"
namespace orvanta {

class WorldModules {
public:
    std::vector<std::string> GetPrewarmLabels(const Ref<Dictionary>& world);
    std::optional<int32_t> GetModuleCode(const Ref<Dictionary>& world, int32_t mapObjectId, int32_t slot);
}; // modules of a world's buildings

} // namespace orvanta
