#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/base/Value.h"

namespace orvanta {

class DictionaryUtils {
public:
    // As stored, without conversion: a number kept in 64 bits comes back in 64 bits.
    static Value GetValueOrDefault(const Dictionary* dictionary, std::string_view key, Value defaultValue = {}) {
        const Value* found = dictionary != nullptr ? dictionary->Find(key) : nullptr;
        return found != nullptr ? *found : std::move(defaultValue);
    }
    template <class K, class V>
    static V GetValueOrDefault(const OrderedMap<K, V>& map, const std::type_identity_t<K>& key,
                               std::type_identity_t<V> defaultValue = {}) {
        const V* found = map.Find(key);
        return found != nullptr ? *found : std::move(defaultValue);
    }
    template <class Map>
        requires requires { typename Map::mapped_type; }
    static auto GetValueOrDefault(const Map& map, const typename Map::key_type& key,
                                  typename Map::mapped_type defaultValue = {}) {
        const auto found = map.find(key);
        return found != map.end() ? found->second : std::move(defaultValue);
    }

    // A missing key, or no dictionary at all, gives the default; none counts as 0. What is there is converted. When it
    // can't be, that is logged, and the default holds: worlds and configurations may be written for newer clients.
    static int32_t GetIntOrDefault(const Dictionary* dictionary, std::string_view key, int32_t defaultValue);
    static std::optional<int32_t> GetIntOrNull(const Dictionary* dictionary, std::string_view key);

    // Without conversion: another kind gives the default, too, which flags and TryGetIntValue log.
    static bool TryGetIntValue(const Dictionary* dictionary, std::string_view key, int32_t& value);
    static bool GetBoolOrDefault(const Dictionary* dictionary, std::string_view key, bool defaultValue);
    static float GetFloatOrDefault(const Dictionary* dictionary, std::string_view key, float defaultValue);
    static std::string GetStringOrDefault(const Dictionary* dictionary, std::string_view key,
                                          std::string_view defaultValue);
    static std::string GetStringOrEmpty(const Dictionary* dictionary, std::string_view key) {
        return GetStringOrDefault(dictionary, key, "");
    }
    static std::optional<std::string> GetStringOrNull(const Dictionary* dictionary, std::string_view key);
    static std::vector<std::string> GetListOrEmpty(const Dictionary* dictionary, std::string_view key); // of texts

    static Dictionary* GetSection(Dictionary* dictionary, std::initializer_list<std::string_view> keys);
    // A number of a world; 0 when a level is missing or it is no number.
    static int32_t Get(const Dictionary& world, std::string_view p1, std::string_view p2, std::string_view p3);
    static int32_t Get(const Dictionary& world, std::string_view p1, std::string_view p2);

    static Ref<Dictionary> Clone(const Dictionary* dictionary); // deep
    static std::string ToZoJson(const Value& value);            // without members that are none
};

namespace Extensions {

class DictionaryUtils {
public:
    // How configuration trees combine: what the target already has wins, at any depth. Lists are never joined.
    static void DeepMerge(Dictionary& target, const Dictionary& source);

    template <class T> static Ref<Dictionary> ToDictionaryStringObject(const OrderedMap<std::string, T>& map) {
        auto result = New<Dictionary>();
        for (const auto& [key, value] : map) {
            result->Set(key, Value(value));
        }
        return result;
    }
    // Members that are none are left out.
    static OrderedMap<std::string, std::string> ToDictionaryStringString(const Dictionary& map);
    static std::optional<OrderedMap<std::string, std::string>> ParseToDictionaryStringString(std::string_view json);

    template <class Map, class Creator>
    static auto& GetOrAdd(Map& map, const typename Map::key_type& key, Creator creator) {
        const auto found = map.find(key);
        return found != map.end() ? found->second : map.emplace(key, creator()).first->second;
    }
    template <class Map> static auto& GetOrAdd(Map& map, const typename Map::key_type& key) { return map[key]; }
};

} // namespace Extensions
} // namespace orvanta
