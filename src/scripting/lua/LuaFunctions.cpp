/*
 * Asks a script function for the values of a map object and turns a failure into a log entry and
 * an empty dictionary, so callers need no null check.
 */
#include "scripting/lua/LuaFunctions.h"

#include "engine/base/Container.h"
#include "engine/base/Log.h"
#include "features/army/AllStatues.h"
#include "scripting/lua/LuaHelper.h"
#include "scripting/lua/MapObjectValueRequest.h"

namespace orvanta {

Ref<Dictionary> LuaFunctions::GetConfig(MapObjectValueRequest& request) {
    request.DisableWorldBuffs = !AllStatues::UseObeliskBuffs();
    std::optional<LuaError> error;
    Ref<Dictionary> config =
        _luaHelper.CallFunction(request.LuaMethod(), error, LuaHelper::Twice(request.ToDictionary()));
    // Errors without a code do not arrive here: the helper has logged them and returns null.
    if (error)
        _logger.Write(LogLevel::Error, error->StackTrace);
    else if (!config)
        _logger.Write(LogLevel::Error, "Failed to request config from Lua");
    return config ? config : New<Dictionary>();
}

static const RegisteredService<LuaFunctions> service;

} // namespace orvanta
