#pragma once

#include "engine/base/Value.h"

namespace orvanta {

class LuaHelper;
class MapObjectValueRequest;
template <class T> class LoggerOf;

class LuaFunctions { // the values of map objects, as the scripts compute them
public:
    LuaFunctions(LuaHelper& luaHelper, LoggerOf<LuaFunctions>& logger) : _luaHelper(luaHelper), _logger(logger) {}
    Ref<Dictionary> GetConfig(MapObjectValueRequest& request); // empty when the scripts fail

private:
    LuaHelper& _luaHelper;
    LoggerOf<LuaFunctions>& _logger;
};

} // namespace orvanta
