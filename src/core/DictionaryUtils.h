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

    static std::string ToZoJson(const Value& value); // without members that are none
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
