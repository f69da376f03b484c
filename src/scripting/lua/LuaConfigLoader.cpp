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
    // The answer of the server may change while this waits, and the program may end.
    const auto main = _mainLuaLoader, config = _configLuaLoader, tutorials = _tutorialsLuaLoader;
    const Ref<ConfigData> mainPart = configs ? configs->lua_code : nullptr;
    const Ref<ConfigData> configPart = configs ? configs->global_config_lua : nullptr;
    const Ref<ConfigData> tutorialsPart = configs ? configs->client_lua : nullptr;

    const std::string code = co_await main->LoadLuaCode(mainPart, token);
    if (token.IsCancelled()) co_return;
    std::string configCode;
    if (configPart) configCode = co_await config->LoadLuaCode(configPart, token);
    if (token.IsCancelled()) co_return;
    _luaHelper.Init(code, configCode);
    if (LuaTutorials::LoadFromResources())
        co_return _luaHelper.InitTutorials(LuaTutorials::LoadLuaTutorFromResources());
    const std::string tutorialsCode = co_await tutorials->LoadLuaCode(tutorialsPart, token);
    if (!token.IsCancelled()) _luaHelper.InitTutorials(tutorialsCode);
}

static const RegisteredService<LuaConfigLoader> service;

} // namespace orvanta
