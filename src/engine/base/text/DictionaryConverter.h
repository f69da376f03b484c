#pragma once

#include "engine/base/text/Json.h"

namespace orvanta {

// How JSON and trees of values become each other. Objects are dictionaries in their order, in which the last of equal
// names counts; whole numbers are as small as they fit, all others doubles; a text that looks like a date stays one.
class DictionaryConverter {
public:
    // Raises JsonError when the text is no object.
    static Ref<Dictionary> ReadJson(std::string_view text);
    // The error says where and why there is no value.
    static Value ReadValue(std::string_view text, std::string& error);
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
    // Gives records as dictionaries, as if the value had been written and read again.
    static Value ToObject(const Value& token);
};

} // namespace orvanta
