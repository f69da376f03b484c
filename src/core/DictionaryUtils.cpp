/*
 * Writes values as JSON text, merges dictionary trees and flattens them to text pairs. Errors
 * while writing or parsing end here: they are logged and answered with an empty string or nullopt,
 * so a caller has to test the result.
 */
#include "core/DictionaryUtils.h"

#include "core/zoLog.h"
#include "engine/base/Error.h"
#include "engine/base/Json.h"

namespace orvanta {

std::string DictionaryUtils::ToZoJson(const Value& value) {
    try {
        return Json::Write(value, {.SkipNone = true});
    } catch (...) {
        zoLog::Error("DictionaryUtils", "Failed to serialize object of type " + std::string(value.TypeName()),
                     std::current_exception());
        return {};
    }
}

namespace Extensions {

void DictionaryUtils::DeepMerge(Dictionary& target, const Dictionary& source) {
    for (const auto& [key, value] : source) {
        const Value* own = target.Find(key);
        if (own == nullptr) {
            target.Set(key, value);
        } else if (Dictionary* ownMap = own->AsDictionary(); ownMap != nullptr && value.AsDictionary() != nullptr) {
            // A target {a: {x: 1}} and a source {a: {x: 2, y: 3}} give {a: {x: 1, y: 3}}. When
            // just one side holds a dictionary, the target's value stays as it is.
            DeepMerge(*ownMap, *value.AsDictionary());
        }
    }
}

OrderedMap<std::string, std::string> DictionaryUtils::ToDictionaryStringString(const Dictionary& map) {
    OrderedMap<std::string, std::string> texts;
    for (const auto& [key, value] : map) {
        if (!value.IsNone()) {
            texts.Set(key, value.ToText());
        }
    }
    return texts;
}

std::optional<OrderedMap<std::string, std::string>>
DictionaryUtils::ParseToDictionaryStringString(std::string_view json) {
    try {
        const Value tree = Json::Read(json);
        if (tree.IsNone()) {
            return std::nullopt;
        }
        if (tree.AsDictionary() == nullptr) {
            // Caught a few lines down, so a wrong root is logged like malformed text, while a JSON
            // null has already left without a log.
            throw JsonError("a JSON object was expected, not a " + std::string(tree.TypeName()));
        }
        return ToDictionaryStringString(*tree.AsDictionary());
    } catch (...) {
        zoLog::Error(std::current_exception());
        return std::nullopt;
    }
}

} // namespace Extensions
} // namespace orvanta
