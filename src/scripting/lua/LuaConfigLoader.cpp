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
    if (!response.configs) return true; // it lists nothing
    const Configs& configs = *response.configs;
    const auto loaded = [](const LuaCodeLoader& loader, const Ref<ConfigData>& part) {
        return part && loader.Loaded(*part);
    };
    return loaded(*_mainLuaLoader, configs.lua_code) &&
           (!configs.global_config_lua || loaded(*_configLuaLoader, configs.global_config_lua)) &&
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
    const auto main = _mainLuaLoader, config = _configLuaLoader, tutorials = _tutorialsLuaLoader;
    const Ref<ConfigData> configPart = configs->global_config_lua, tutorialsPart = configs->client_lua;

    const std::string code = co_await main->LoadLuaCode(configs->lua_code, token);
    if (token.IsCancelled()) co_return false;
    std::string configCode;
    if (configPart) configCode = co_await config->LoadLuaCode(configPart, token);
    if (token.IsCancelled()) co_return false;
    _luaHelper.Init(code, configCode);
    if (LuaTutorials::LoadFromResources()) {
        _luaHelper.InitTutorials(LuaTutorials::LoadLuaTutorFromResources());
        co_return true;
    }
    const std::string tutorialsCode = co_await tutorials->LoadLuaCode(tutorialsPart, token);
    if (token.IsCancelled()) co_return false;
    _luaHelper.InitTutorials(tutorialsCode);
    co_return true;
}

static const RegisteredService<LuaConfigLoader> service;

} // namespace orvanta
