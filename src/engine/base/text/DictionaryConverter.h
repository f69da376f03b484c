#pragma once

#include "engine/base/text/Json.h"

namespace orvanta {

// How JSON and trees of values become each other. Objects are dictionaries in their order, in which the last of equal
// names counts; whole numbers are as small as they fit, all others doubles; a text that looks like a date stays one.
class DictionaryConverter {
public:
    static Ref<Dictionary> ReadJson(std::string_view text);            // JsonError when it is no object
    static Value ReadValue(std::string_view text, std::string& error); // says where and why there is none
    static std::string WriteValue(const Value& value, JsonStyle style);
};

class JsonInt32Converter {
public:
    static Value ReadJson(int64_t number) {
        return std::in_range<int32_t>(number) ? Value(static_cast<int32_t>(number)) : Value(number);
    }
};

class JsonUtils {
public:
    static Value ToObject(const Value& token); // records as dictionaries, as if it had been written and read again
};

} // namespace orvanta
