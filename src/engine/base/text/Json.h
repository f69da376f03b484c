#pragma once

#include "engine/base/Describe.h"

namespace orvanta {

struct JsonStyle {
    bool SkipNone = false;
    bool EnumNames = false;
    bool Indented = false;
};

class Json {
public:
    static Value Read(std::string_view text); // JsonError with place and reason
    static bool TryRead(std::string_view text, Value& result, std::string* error = nullptr);
    static std::string Write(const Value& value, JsonStyle style = {}); // never fails on data

    // Records described in Describe.h. Text "null" or "" gives none; what does not fit is a JsonError.
    template <class T> static std::optional<T> ReadRecord(std::string_view text) {
        Value value = ReadDictionary(text);
        if (value.IsNone()) return {};
        std::optional<T> record(std::in_place);
        Filled([&] { ReadFields(*value.AsDictionary(), *record); });
        return record;
    }
    template <class T> static std::string WriteRecord(const T& record, JsonStyle style = {}) {
        return Write(WriteFields(record), style);
    }

private:
    static Value ReadDictionary(std::string_view text);
    static void Filled(const std::function<void()>& fill); // its ConversionError as a JsonError
};

} // namespace orvanta
