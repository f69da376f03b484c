/*
 * Carries values from the configuration into static fields and converts single ones on request.
 * InitConstants walks the table of entries; for each, Read fetches the value by its key, and the
 * entry's rule decides what a missing or misfit value does to the field. Lookups by key go through
 * StaticDependenciesHolder, so its ConfigQueryHelpers must be set before them.
 */
#include "config/ConfigConstants.h"

#include "config/ConfigQueryHelpers.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Error.h"
#include "engine/base/Maths.h"
#include "engine/base/Value.h"
#include "engine/base/text/Strings.h"

namespace orvanta {
namespace {

Value ValueOf(std::string_view key) {
    return ConfigConstants::GetConstantValue(
        StaticDependenciesHolder::ConfigQueryHelpers->GetConfigConstantByCode(key));
}

std::optional<std::vector<std::string>> TextsOf(const Value& value) {
    // An empty list has no kind, so it is none of texts.
    const List* list = value.AsListOf(ValueKind::Text);
    if (!list) return std::nullopt;
    std::vector<std::string> texts;
    for (const Value& text : *list) texts.push_back(*text.AsText());
    return texts;
}

// The rule has to match the pointer type held in Place: on a mismatch std::get throws
// std::bad_variant_access, which the handler in InitConstants does not catch.
void Read(const ConstantEntry& entry) {
    const Value value = ValueOf(entry.Key);
    switch (entry.Rule) {
    case ConstantRule::int_:
        if (value.IsNone()) return;
        if (!value.AsInt()) throw ConversionError("a whole number is expected, not a " + std::string(value.TypeName()));
        *std::get<int32_t*>(entry.Place) = *value.AsInt();
        return;
    case ConstantRule::number:
        if (!value.IsNone()) *std::get<int32_t*>(entry.Place) = value.ToInt();
        return;
    case ConstantRule::flag:
        *std::get<bool*>(entry.Place) = value.ToInt() > 0;
        return;
    case ConstantRule::text:
        // A value of another kind empties the text; only a missing one keeps it.
        if (!value.IsNone()) *std::get<std::string*>(entry.Place) = value.AsText() ? *value.AsText() : std::string();
        return;
    case ConstantRule::keep_list:
        // Only a missing entry keeps the list. Anything else goes on to the next rule, where a
        // value that is no list of texts empties it.
        if (value.IsNone()) return;
        [[fallthrough]];
    case ConstantRule::list:
        *std::get<std::vector<std::string>*>(entry.Place) = TextsOf(value).value_or(std::vector<std::string>());
        return;
    case ConstantRule::sure_list:
        // Replaces the list only with a filled list of texts, so an empty one in the configuration
        // keeps what the field holds.
        if (auto texts = TextsOf(value)) *std::get<std::vector<std::string>*>(entry.Place) = std::move(*texts);
        return;
    }
}

} // namespace

void ConfigConstants::InitConstants() {
    TakeConstantsFromStartSettings();
    for (const ConstantEntry& entry : AllConstants()) {
        try {
            Read(entry);
        } catch (const ConversionError& error) {
            zoLog::Error("ConfigConstants", std::string(entry.Key) + " keeps its value: " + error.Message());
        }
    }
}

// The prefix picks the field: "ios_" reads ios_value, no prefix reads value. A missing prefixed
// field does not fall back to value.
Value ConfigConstants::GetConstantValue(const Dictionary* config) {
    if (!config) return {};
    const std::string* prefix = (*config)["type_prefix"].AsText();
    return (*config)[(prefix ? *prefix : std::string()) + "value"];
}

int32_t ConfigConstants::GetIntValueOrDefault(std::string_view key, int32_t defaultValue) {
    const Value value = ValueOf(key);
    return value.IsNone() ? defaultValue : value.ToInt();
}

bool ConfigConstants::GetBoolValue(std::string_view key) {
    return ValueOf(key).ToInt() > 0;
}

Vector3 ConfigConstants::ConvertStringToVector(std::string_view str) {
    Vector3 result;
    if (str.empty()) {
        zoLog::Error("ConfigConstants", "[ConvertStringToVector] string is NULL");
        return result;
    }
    const std::vector<std::string> parts = Strings::Split(str, '/');
    if (parts.size() != 3) return result;
    float* places[] = {&result.x, &result.y, &result.z};
    for (size_t axis = 0; axis < 3; ++axis) {
        const std::optional<float> number = Strings::ParseFloat(parts[axis]);
        // The axes read so far stay and the rest remain 0: "5/x/7" gives (5, 0, 0).
        if (!number) break;
        *places[axis] = *number;
    }
    return result;
}

} // namespace orvanta
