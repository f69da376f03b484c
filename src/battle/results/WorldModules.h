#pragma once

#include "battle/results/Module.h"

namespace orvanta {

class ConfigQueryHelpers;

class WorldModules { // reads the modules of a world's buildings
public:
    explicit WorldModules(ConfigQueryHelpers& configQueryHelpers) : _configQueryHelpers(configQueryHelpers) {}

    static std::optional<int32_t> GetModuleCode(const Ref<Dictionary>& world, int32_t mapObjectId, int32_t slot);
    std::optional<ModuleData> GetModuleData(const Ref<Dictionary>& world, int32_t mapObjectId, int32_t slot) const;
    // Those of the building's first slot.
    std::vector<Ref<Module>> CreateModules(const Ref<Dictionary>& world, int32_t mapObjectId) const;
    std::vector<std::string> GetPrewarmLabels(const Ref<Dictionary>& world) const;

private:
    ConfigQueryHelpers& _configQueryHelpers;
};

} // namespace orvanta
