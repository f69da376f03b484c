/*
 * Copies a sorted map into two parallel lists before saving and rebuilds it from them after
 * loading, pairing entries by index. Changes to the map reach the lists only at the next
 * OnBeforeSerialize.
 */
#pragma once

#include "engine/base/Error.h"
#include "engine/base/text/Format.h"

namespace orvanta {

// A sorted table that assets can keep: as two lists of the same length.
template <class TKey, class TValue> class SerializableSortedDictionary : public std::map<TKey, TValue> {
public:
    void OnBeforeSerialize() {
        keys.clear();
        values.clear();
        for (const auto& [key, value] : *this) {
            keys.push_back(key);
            values.push_back(value);
        }
    }

    void OnAfterDeserialize() {
        // Emptied before the checks: after a length error the map holds nothing.
        this->clear();
        if (keys.size() != values.size()) {
            throw Error(Format("there are {0} keys and {1} values after deserialization. Make sure that both key and "
                               "value types are serializable.",
                               keys.size(), values.size()));
        }
        for (size_t i = 0; i < keys.size(); ++i) {
            // emplace refuses a key already present. For the keys a, b, a the third one throws,
            // with a and b already in the map.
            if (!this->emplace(keys[i], values[i]).second) {
                throw ArgumentError("key", "An item with the same key has already been added.");
            }
        }
    }

    std::vector<TKey> keys; // as last saved
    std::vector<TValue> values;
};

} // namespace orvanta
