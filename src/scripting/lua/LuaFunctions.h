#pragma once

#include "engine/base/Value.h"

namespace orvanta {

class LuaHelper;
class MapObjectValueRequest;
template <class T> class LoggerOf;

class LuaFunctions {
public:
    LuaFunctions(LuaHelper& luaHelper, LoggerOf<LuaFunctions>& logger) : _luaHelper(luaHelper), _logger(logger) {}
    // Gives an empty table when the scripts fail.
    Ref<Dictionary> GetConfig(MapObjectValueRequest& request);

private:
    LuaHelper& _luaHelper;
    LoggerOf<LuaFunctions>& _logger;
};

} // namespace orvanta
