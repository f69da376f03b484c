#include "scripting/lua/LuaConfigLoader.h"

#include "engine/base/Container.h"
#include "scripting/lua/LuaCodeLoader.h"
#include "scripting/lua/LuaHelper.h"
#include "scripting/tutorial/LuaTutorials.h"
#include "sync/records/SystemResponse.h"

namespace orvanta {

LuaConfigLoader::LuaConfigLoader(Factory<LuaCodeLoader>& luaCodeLoaderFactory, LuaHelper& luaHelper)
    : _mainLuaLoader(luaCodeLoaderFactory.Create())
    , _configLuaLoader(luaCodeLoaderFactory.Create())
    , _tutorialsLuaLoader(luaCodeLoaderFactory.Create())
    , _luaHelper(luaHelper) {}

LuaConfigLoader::~LuaConfigLoader() = default;

bool LuaConfigLoader::Check(const SystemResponse& response) const {
    // The answer lists no configurations.
    if (!response.configs) return true;
    const Configs& configs = *response.configs;
    const auto loaded = [](const LuaCodeLoader& loader, const Ref<ConfigData>& part) {
        return !part || loader.Loaded(*part);
    };
    return loaded(*_mainLuaLoader, configs.lua_code) && loaded(*_configLuaLoader, configs.global_config_lua) &&
           (LuaTutorials::LoadFromResources() || loaded(*_tutorialsLuaLoader, configs.client_lua));
}

Task<> LuaConfigLoader::LoadLua(Ref<Configs> configs, CancellationToken token) {
    const std::array loaders{_mainLuaLoader, _configLuaLoader, _tutorialsLuaLoader}; // The program may end meanwhile.
    bool hasRun = false;
    std::exception_ptr error;
    try {
        hasRun = co_await LoadAndRun(configs ? configs : New<Configs>(), token);
    } catch (...) {
        error = std::current_exception();
    }
    // Code counts as loaded once all of it has run. After any other end, the next answer of the server loads it again.
    if (!hasRun)
        for (const Ref<LuaCodeLoader>& loader : loaders) loader->Forget();
    if (error) std::rethrow_exception(error);
}

Task<bool> LuaConfigLoader::LoadAndRun(Ref<Configs> configs, CancellationToken token) {
    // The answer of the server may change while this waits, and the program may end.
    const std::array loaders{_mainLuaLoader, _configLuaLoader, _tutorialsLuaLoader};
    const std::array parts{configs->lua_code, configs->global_config_lua, configs->client_lua};
    const bool shipsTutorials = LuaTutorials::LoadFromResources();
    std::array<std::string, 3> codes;
    for (size_t i = 0; i < parts.size() - shipsTutorials; ++i) {
        if (parts[i]) codes[i] = co_await loaders[i]->LoadLuaCode(parts[i], token);
        if (token.IsCancelled()) co_return false;
    }
    // Nothing runs before all of it is here: a game that goes on without the new code keeps the old.
    _luaHelper.Init(codes[0], codes[1]);
    _luaHelper.InitTutorials(shipsTutorials ? LuaTutorials::LoadLuaTutorFromResources() : codes[2]);
    co_return true;
}

static const RegisteredService<LuaConfigLoader> service;

} // namespace orvanta
