#pragma once

#include "scripting/lua/MapObjectCache.h"
#include "scripting/lua/MapObjectValueRequest.h"

namespace orvanta {

class LuaFunctions;
class MapObject;

// Keeps what the scripts have answered, under one number of each object. Nothing is kept under 0.
class CacheHolder {
public:
    using GetKey = int32_t (ICacheable::*)() const;
    CacheHolder(GetKey getKey, LuaFunctions& luaFunctions) : _getKey(getKey), _luaFunctions(luaFunctions) {}

    MapObjectCache GetCache(const MapObject& mapObject, bool raw, int32_t at); // `at` counts when it is above 0
    MapObjectCache GetCache(MapObjectValueRequest& request);
    MapObjectCache CreateCache(const MapObject& mapObject, bool raw, int32_t at) const;
    MapObjectCache CreateCache(MapObjectValueRequest& request) const;
    void SetCache(int32_t key, MapObjectCache cache);
    void Clear(const ICacheable& obj) { _cache.erase((obj.*_getKey)()); }
    void Clear() { _cache.clear(); }

    static Ref<MapObjectValueRequest> CreateValueRequest(const MapObject& mapObject, bool raw);
    static Ref<MapObjectValueRequest> CreateValueRequest(ConfigSections configSection, int32_t code, int32_t objectId,
                                                         bool isOpponent, std::vector<int32_t> modulesCodes,
                                                         bool disableWorldBuffs, bool raw, int32_t skinCode,
                                                         int32_t zergCellId);

private:
    MapObjectCache FindOrCreate(const ICacheable& obj, auto create);

    GetKey _getKey;
    std::unordered_map<int32_t, MapObjectCache> _cache;
    LuaFunctions& _luaFunctions;
};

} // namespace orvanta
