#pragma once

#include "scripting/lua/MapObjectCache.h"
#include "scripting/lua/MapObjectValueRequest.h"

namespace orvanta {

class LuaFunctions;
class MapObject;

// Keeps what the scripts have answered, under one number of each object. Nothing is kept under 0. Two zergs of one code
// differ by what they ate, so their cell in the hive belongs to the key.
class CacheHolder {
public:
    using GetKey = int32_t (ICacheable::*)() const;
    CacheHolder(GetKey getKey, LuaFunctions& luaFunctions) : _getKey(getKey), _luaFunctions(luaFunctions) {}

    MapObjectCache GetCache(const MapObject& mapObject, bool raw, int32_t at); // `at` counts when it is above 0
    MapObjectCache GetCache(MapObjectValueRequest& request);
    MapObjectCache CreateCache(const MapObject& mapObject, bool raw, int32_t at) const;
    MapObjectCache CreateCache(MapObjectValueRequest& request) const;
    void SetCache(int32_t number, MapObjectCache cache) { Keep(MakeKey(number, 0), std::move(cache)); }
    void Clear(const auto& obj) { _cache.erase(KeyOf(obj)); }
    void Clear() { _cache.clear(); }

    static Ref<MapObjectValueRequest> CreateValueRequest(const MapObject& mapObject, bool raw);
    static Ref<MapObjectValueRequest> CreateValueRequest(ConfigSections configSection, int32_t code, int32_t objectId,
                                                         bool isOpponent, std::vector<int32_t> modulesCodes,
                                                         bool disableWorldBuffs, bool raw, int32_t skinCode,
                                                         int32_t zergCellId);

private:
    static int64_t MakeKey(int32_t number, int32_t zergCell) {
        return int64_t{zergCell} << 32 | static_cast<uint32_t>(number);
    }
    int64_t KeyOf(const MapObject& obj) const;
    int64_t KeyOf(const MapObjectValueRequest& request) const;
    MapObjectCache FindOrCreate(int64_t key, auto create);
    void Keep(int64_t key, MapObjectCache cache);

    GetKey _getKey;
    std::unordered_map<int64_t, MapObjectCache> _cache;
    LuaFunctions& _luaFunctions;
};

} // namespace orvanta
