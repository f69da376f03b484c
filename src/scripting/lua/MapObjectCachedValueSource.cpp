/*
 * Keeps the scripts' answers in four holders and picks one for each read: raw values by code,
 * items by map id, and the rest by code, apart for the player and the opponent. Reading and
 * clearing go through the same choice, so an entry is cleared where it was stored.
 * InitBuildingsCache fills the first two holders ahead of the reads, with values that did not come
 * from the scripts.
 */
#include "scripting/lua/MapObjectCachedValueSource.h"

#include "battle/objects/MapObject.h"
#include "core/collections/DictionaryUtils.h"
#include "engine/base/Container.h"
#include "engine/base/text/Strings.h"
#include "scripting/lua/LuaFunctions.h"

namespace orvanta {

static const RegisteredService<MapObjectCachedValueSource> service;

// The member pointer names the number that a holder files its entries under. Two buildings of one
// code keep separate entries, while units of one code on one side share theirs.
MapObjectCachedValueSource::MapObjectCachedValueSource(ConfigQueryHelpers& configQueryHelpers,
                                                       LuaFunctions& luaFunctions)
    : _configQueryHelpers(configQueryHelpers)
    , _rawConfigsCache(&ICacheable::GetCode, luaFunctions)
    , _buildingsByMapIdCache(&ICacheable::GetMapId, luaFunctions)
    , _ourUnitsCache(&ICacheable::GetCode, luaFunctions)
    , _opponentUnitsCache(&ICacheable::GetCode, luaFunctions) {}

MapObjectCache MapObjectCachedValueSource::GetCache(const MapObject& mapObject, bool raw, int32_t at) {
    return GetCacheHolder(mapObject, raw).GetCache(mapObject, raw, at);
}

CacheHolder& MapObjectCachedValueSource::GetCacheHolder(const MapObject& mapObject, bool raw) {
    // Raw is asked before the section, so raw values of buildings are kept by code too, and both
    // sides share them.
    if (raw) return _rawConfigsCache;
    if (mapObject.ConfigSection == ConfigSections::items) return _buildingsByMapIdCache;
    return mapObject.IsOpponent() ? _opponentUnitsCache : _ourUnitsCache;
}

// Has to choose just as the overload for objects does. Otherwise a request would miss, or fail to
// clear, what was stored for its object.
CacheHolder& MapObjectCachedValueSource::GetCacheHolder(const MapObjectValueRequest& request) {
    if (request.Raw) return _rawConfigsCache;
    if (request.ConfigSection == ConfigSections::items) return _buildingsByMapIdCache;
    return request.IsOpponent ? _opponentUnitsCache : _ourUnitsCache;
}

void MapObjectCachedValueSource::ClearCache(const MapObject& mapObject) {
    GetCacheHolder(mapObject, /*raw=*/false).Clear(mapObject);
}

void MapObjectCachedValueSource::ClearCache(std::span<const Ref<MapObjectValueRequest>> requests) {
    for (const Ref<MapObjectValueRequest>& request : requests) ClearCache(*request);
}

void MapObjectCachedValueSource::ClearCache() {
    // The holders are listed by address, since a list of values would clear copies.
    for (CacheHolder* holder : {&_rawConfigsCache, &_buildingsByMapIdCache, &_ourUnitsCache, &_opponentUnitsCache})
        holder->Clear();
}

void MapObjectCachedValueSource::InitBuildingsCache(const Dictionary* world, const Dictionary* overrides) {
    if (!overrides) return;
    for (const auto& [key, fields] : *overrides) {
        const std::optional<int32_t> id = Strings::ParseInt(key);
        // A key that is no number, fields that are no table, or an id without a code in the world
        // skip this entry only.
        const std::optional<int32_t> code = id && fields.AsDictionary() ? GetMapObjectCode(*id, world) : std::nullopt;
        Dictionary* item = code ? _configQueryHelpers.GetConfigItemByCode(*code) : nullptr;
        if (!item) continue;
        // With key "57", fields {"speed": 9} and object 57 of code 12, raw entry 12 gets the
        // config item itself, and building entry 57 a merged table with speed 9.
        _rawConfigsCache.SetCache(*code, MapObjectCache(item));
        _buildingsByMapIdCache.SetCache(*id, MapObjectCache(MergeConfigs(*item, *fields.AsDictionary())));
    }
}

std::optional<int32_t> MapObjectCachedValueSource::GetMapObjectCode(int32_t mapObjectId, const Dictionary* world) {
    const Value* code = FindPath(world, {"map", IntKey(mapObjectId), "code"});
    // Code 0 counts as no object, just like a missing path.
    return code && code->ToInt() != 0 ? std::optional(code->ToInt()) : std::nullopt;
}

Ref<Dictionary> MapObjectCachedValueSource::MergeConfigs(const Dictionary& rawConfig, const Dictionary& overrides) {
    // The overrides go into a clone, because the raw entry and the config still use the original.
    // A field is replaced whole: tables inside it are not merged.
    const Ref<Dictionary> merged = DictionaryUtils::Clone(&rawConfig);
    for (const auto& [field, value] : overrides) merged->Set(field, value);
    return merged;
}

} // namespace orvanta
