/*
 * Answers each read with a new call of the scripts and keeps nothing. An object is first turned
 * into a request, so both overloads end in the same call.
 */
#include "scripting/lua/MapObjectValueSource.h"

#include "engine/base/Container.h"
#include "scripting/lua/CacheHolder.h"
#include "scripting/lua/LuaFunctions.h"

namespace orvanta {

static const RegisteredService<MapObjectValueSource> service;

MapObjectCache MapObjectValueSource::LoadConfig(const MapObject& mapObject, bool raw) {
    return LoadConfig(*CacheHolder::CreateValueRequest(mapObject, raw));
}

MapObjectCache MapObjectValueSource::LoadConfig(MapObjectValueRequest& request) {
    return MapObjectCache(_luaFunctions.GetConfig(request));
}

} // namespace orvanta
