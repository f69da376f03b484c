#pragma once

#include "engine/base/Ref.h"
#include "engine/base/Task.h"

namespace orvanta {

class Configs;
class SystemResponse;

class LuaConfigLoader {
public:
    bool Check(const SystemResponse& system) const; // all scripts that it lists are loaded
    Task<> LoadLua(Ref<Configs> configs, CancellationToken token);
};

} // namespace orvanta
