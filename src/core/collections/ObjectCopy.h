#pragma once

#include "engine/base/text/Json.h"

namespace orvanta {

class ObjectCopy { // copies that share nothing with their source
public:
    template <class T> static T DeepCloneViaJson(const T& source) {
        return Json::ReadRecord<T>(Json::WriteRecord(source)).value_or(T{});
    }
    static Ref<Dictionary> DeepCloneViaJson(const Dictionary* source);
    // Members that are none are left out.
    static Ref<Dictionary> DeepCloneViaJsonOnlyDictionaryStringObject(const Dictionary* tree);
};

} // namespace orvanta
