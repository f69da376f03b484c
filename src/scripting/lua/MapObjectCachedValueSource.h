#pragma once

#include "scripting/lua/CacheHolder.h"
#include "scripting/lua/MapObjectValueSourceBase.h"

namespace orvanta {

// Asks the scripts once for each building, and once for each code of unit on each side. Time, modules and skins are
// not part of the key: whoever changes them clears the entry.
class MapObjectCachedValueSource : public MapObjectValueSourceBase {
public:
    MapObjectCachedValueSource(ConfigQueryHelpers& configQueryHelpers, LuaFunctions& luaFunctions);

    MapObjectCache LoadConfig(const MapObject& mapObject, bool raw) override { return GetCache(mapObject, raw, 0); }
    MapObjectCache LoadConfig(MapObjectValueRequest& request) override { return GetCache(request); }
    MapObjectCache GetCache(const MapObject& mapObject, bool raw, int32_t at);
    MapObjectCache GetCache(MapObjectValueRequest& request) { return GetCacheHolder(request).GetCache(request); }
    CacheHolder& GetCacheHolder(const MapObject& mapObject, bool raw);
    CacheHolder& GetCacheHolder(const MapObjectValueRequest& request);

    void ClearCache(const MapObject& mapObject); // its raw values stay
    void ClearCache(const MapObjectValueRequest& request) { GetCacheHolder(request).Clear(request); }
    void ClearCache(std::span<const Ref<MapObjectValueRequest>> requests);
    void ClearCache();

    // A battle may bring the values of the opponent's buildings with it, by their ids.
    void InitBuildingsCache(const Dictionary* world, const Dictionary* overrides);
    static std::optional<int32_t> GetMapObjectCode(int32_t mapObjectId, const Dictionary* world);
    static Ref<Dictionary> MergeConfigs(const Dictionary& rawConfig, const Dictionary& overrides);

private:
    ConfigQueryHelpers& _configQueryHelpers;
    CacheHolder _rawConfigsCache, _buildingsByMapIdCache, _ourUnitsCache, _opponentUnitsCache;
};

} // namespace orvanta
