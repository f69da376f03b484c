#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class Configs;
class LuaCodeLoader;
class LuaHelper;
class SystemResponse;

// The three parts of the scripts that the server lists: main code, configuration (it may list none), tutorials.
class LuaConfigLoader {
public:
    LuaConfigLoader(Factory<LuaCodeLoader>& luaCodeLoaderFactory, LuaHelper& luaHelper);
    ~LuaConfigLoader();

    bool Check(const SystemResponse& response) const;              // nothing needs loading
    Task<> LoadLua(Ref<Configs> configs, CancellationToken token); // loads and runs them one after another

private:
    Task<bool> LoadAndRun(Ref<Configs> configs, CancellationToken token); // false: cancelled

    Ref<LuaCodeLoader> _mainLuaLoader, _configLuaLoader, _tutorialsLuaLoader;
    LuaHelper& _luaHelper;
};

} // namespace orvanta
