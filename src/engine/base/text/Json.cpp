/*
 * Puts the reading and writing of DictionaryConverter behind a small interface that reports
 * failures as a JsonError or as false.
 */
#include "engine/base/text/Json.h"

#include "engine/base/Error.h"
#include "engine/base/text/DictionaryConverter.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"

namespace orvanta {

Value Json::Read(std::string_view text) {
    std::string error;
    Value value = DictionaryConverter::ReadValue(text, error);
    if (!error.empty()) throw JsonError(error);
    return value;
}

bool Json::TryRead(std::string_view text, Value& result, std::string* error) {
    std::string problem;
    Value value = DictionaryConverter::ReadValue(text, problem);
    // On failure result stays as it was.
    bool read = problem.empty();
    if (read)
        result = std::move(value);
    else if (error)
        *error = std::move(problem);
    return read;
}

std::string Json::Write(const Value& value, JsonStyle style) {
    return DictionaryConverter::WriteValue(value, style);
}

Value Json::ReadDictionary(std::string_view text) {
    // Blank text counts as no record here, where the parser would report an error.
    if (Strings::Trim(text).empty()) return {};
    Value value = Read(text);
    // A null passes, and ReadRecord gives no record for it.
    if (!value.IsNone() && !value.AsDictionary())
        throw JsonError(Format("{0} found instead of a record", value.TypeName()));
    return value;
}

void Json::Filled(const std::function<void()>& fill) {
    try {
        fill();
    } catch (const ConversionError& error) {
        // The caught exception is handed on too, so that its details are not lost.
        throw JsonError(error.Message(), std::current_exception());
    }
}

} // namespace orvanta
