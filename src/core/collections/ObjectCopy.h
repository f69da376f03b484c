#pragma once

#include "engine/base/text/Json.h"

namespace orvanta {

// Makes copies that share nothing with their source.
class ObjectCopy {
public:
    template <class T> static T DeepCloneViaJson(const T& source) {
        return Json::ReadRecord<T>(Json::WriteRecord(source)).value_or(T{});
    }
    static Ref<Dictionary> DeepCloneViaJson(const Dictionary* source);
    // Drops members that are none.
    static Ref<Dictionary> DeepCloneViaJsonOnlyDictionaryStringObject(const Dictionary* tree);
};

} // namespace orvanta
