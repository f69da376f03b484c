/*
 * Offers typed reads of script values on top of two LoadConfig overloads, one for an object and
 * one for a request. A derived class decides only where the values come from, a new question or a
 * cache. The getters load the whole set of values and pick one field, and the buff methods build
 * on the integer getter.
 */
#pragma once

#include "scripting/lua/MapObjectCache.h"
#include "scripting/lua/MapObjectValueRequest.h"

namespace orvanta {

class MapObject;

// Reads the values that the scripts compute for an object: with the player's buffs, or raw.
class MapObjectValueSourceBase {
public:
    virtual ~MapObjectValueSourceBase();
    virtual MapObjectCache LoadConfig(const MapObject& mapObject, bool raw) = 0;
    // Whether the values are raw stands in the request itself. GetBuffPercent changes that flag
    // between two loads, so an override has to look at it on each call.
    virtual MapObjectCache LoadConfig(MapObjectValueRequest& request) = 0;

    // Each call loads the whole set again. A caller of several fields can keep one LoadConfig
    // result instead, which spares questions to the scripts when the source has no cache.
    int32_t GetIntValue(std::string_view fieldName, const MapObject& mapObject, bool raw, int32_t defaultValue) {
        return LoadConfig(mapObject, raw).GetIntValue(fieldName, defaultValue);
    }
    int32_t GetIntValue(std::string_view fieldName, MapObjectValueRequest& request, int32_t defaultValue) {
        return LoadConfig(request).GetIntValue(fieldName, defaultValue);
    }
    bool GetBoolValue(std::string_view fieldName, const MapObject& mapObject, bool raw, bool defaultValue) {
        return LoadConfig(mapObject, raw).GetBoolValue(fieldName, defaultValue);
    }
    bool GetBoolValue(std::string_view fieldName, MapObjectValueRequest& request, bool defaultValue) {
        return LoadConfig(request).GetBoolValue(fieldName, defaultValue);
    }
    std::string GetStringValue(std::string_view fieldName, const MapObject& mapObject, bool raw,
                               std::string_view defaultValue) {
        return LoadConfig(mapObject, raw).GetStringValue(fieldName, defaultValue);
    }
    std::string GetStringValue(std::string_view fieldName, MapObjectValueRequest& request,
                               std::string_view defaultValue) {
        return LoadConfig(request).GetStringValue(fieldName, defaultValue);
    }
    std::vector<std::string> GetListValue(std::string_view fieldName, const MapObject& mapObject, bool raw) {
        return LoadConfig(mapObject, raw).GetListValue(fieldName);
    }

    // By how much the buffs raise a field, rounded up; 0 for a field without a raw value. A request is left raw.
    int32_t GetBuffPercent(std::string_view fieldName, const MapObject& mapObject);
    int32_t GetBuffPercent(std::string_view fieldName, MapObjectValueRequest& request);
    // The value need not be the field's own: if buffs raise the field from 4 to 5, that is 25
    // percent, and 200 becomes 250.
    int32_t ApplyBuff(int32_t value, std::string_view fieldName, const MapObject& mapObject);
    // Leaves the request raw as well, since it goes through GetBuffPercent.
    int32_t ApplyBuff(int32_t value, std::string_view fieldName, MapObjectValueRequest& request);
};
using IMapObjectFieldsValueSource = MapObjectValueSourceBase;

} // namespace orvanta
