/*
 * Answers questions about a map object's values from a cache and asks the scripts on a miss.
 * GetCache derives a key from the object or request, and on a miss passes a request to
 * LuaFunctions and keeps the answer. CreateCache asks the scripts directly and leaves the cache
 * untouched. Neither raw nor the time is in the key, so a kept answer serves later calls with
 * other settings until it is cleared or replaced.
 */
#include "scripting/lua/CacheHolder.h"

#include "battle/objects/MapObject.h"
#include "features/army/AllStatues.h"
#include "scripting/lua/LuaFunctions.h"

namespace orvanta {

int64_t CacheHolder::KeyOf(const MapObject& obj) const {
    // The number comes from the getter chosen at construction. Number 7 in cell 2 gives 2 * 2^32 +
    // 7 = 8589934599.
    return MakeKey((obj.*_getKey)(), obj.ZergCellId);
}

int64_t CacheHolder::KeyOf(const MapObjectValueRequest& request) const {
    // A request that is not for a zerg has no cell and uses 0, which matches the key of an object
    // whose cell is 0.
    const auto* zerg = dynamic_cast<const ZergValueRequest*>(&request);
    return MakeKey((request.*_getKey)(), zerg ? zerg->ZergCellId : 0);
}

MapObjectCache CacheHolder::FindOrCreate(int64_t key, auto create) {
    if (const auto known = _cache.find(key); known != _cache.end()) return known->second;
    const MapObjectCache made = create();
    Keep(key, made);
    // Returned even if Keep refused it, so an object numbered 0 asks the scripts each time.
    return made;
}

MapObjectCache CacheHolder::GetCache(const MapObject& mapObject, bool raw, int32_t at) {
    return FindOrCreate(KeyOf(mapObject), [&] { return CreateCache(mapObject, raw, at); });
}

MapObjectCache CacheHolder::GetCache(MapObjectValueRequest& request) {
    return FindOrCreate(KeyOf(request), [&] { return CreateCache(request); });
}

MapObjectCache CacheHolder::CreateCache(const MapObject& mapObject, bool raw, int32_t at) const {
    const Ref<MapObjectValueRequest> request = CreateValueRequest(mapObject, raw);
    if (at > 0) request->At = at;
    return CreateCache(*request);
}

MapObjectCache CacheHolder::CreateCache(MapObjectValueRequest& request) const {
    return MapObjectCache(_luaFunctions.GetConfig(request));
}

void CacheHolder::Keep(int64_t key, MapObjectCache cache) {
    // The cast leaves the lower half, the number without the cell. Number 0 in cell 2 is therefore
    // refused, although its whole key is not 0.
    if (static_cast<int32_t>(key) != 0) _cache.insert_or_assign(key, std::move(cache));
}

Ref<MapObjectValueRequest> CacheHolder::CreateValueRequest(const MapObject& mapObject, bool raw) {
    return CreateValueRequest(
        mapObject.ConfigSection, mapObject.GetCode(), mapObject.ObjectId(), mapObject.IsOpponent(), mapObject.Modules(),
        /*disableWorldBuffs=*/!AllStatues::UseObeliskBuffs(), raw, mapObject.SkinCode, mapObject.ZergCellId);
}

Ref<MapObjectValueRequest> CacheHolder::CreateValueRequest(ConfigSections configSection, int32_t code, int32_t objectId,
                                                           bool isOpponent, std::vector<int32_t> modulesCodes,
                                                           bool disableWorldBuffs, bool raw, int32_t skinCode,
                                                           int32_t zergCellId) {
    Ref<MapObjectValueRequest> request;
    // The hero section is tested first, so a hero with a cell number still gets a
    // HeroValueRequest.
    if (configSection == ConfigSections::heroes) {
        const auto hero = New<HeroValueRequest>();
        hero->SkinCode = skinCode;
        hero->HeroId = objectId;
        request = hero;
    } else if (zergCellId >= 1) {
        const auto zerg = New<ZergValueRequest>();
        zerg->ZergCellId = zergCellId;
        request = zerg;
    } else {
        request = New<MapObjectValueRequest>();
        request->MapId = objectId;
    }
    request->Code = code;
    request->ConfigSection = configSection;
    request->IsOpponent = isOpponent;
    request->ModulesCodes = std::move(modulesCodes);
    request->DisableWorldBuffs = disableWorldBuffs;
    request->Raw = raw;
    return request;
}

} // namespace orvanta
