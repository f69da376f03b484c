/*
 * Turns the loosely typed fields of a script's answer into the types that callers want, without
 * changing the answer. The getters for numbers, text and flags look the field up, take the default
 * for none, and pass a value of the wrong kind to Misfit, which logs it and gives back that
 * default. Lists and the view take no default: they turn what they find into text.
 */
#include "scripting/lua/MapObjectCache.h"

#include "core/log/Misfits.h"
#include "engine/base/Error.h"

namespace orvanta {

// An odd field of a newer server costs only itself.
template <class T> static T Misfit(std::string_view fieldName, std::string_view problem, T missing) {
    LogMisfit(fieldName, problem);
    return missing;
}

int32_t MapObjectCache::GetIntValue(std::string_view fieldName, int32_t defaultValue) const {
    const Value& value = (*_config)[fieldName];
    if (value.IsNone()) return defaultValue;
    // Text that holds a number converts, so "7" reads as 7. For "hero" or a list ToInt throws, and
    // the default goes out.
    try {
        return value.ToInt();
    } catch (const ConversionError& error) {
        return Misfit(fieldName, error.Message(), defaultValue);
    }
}

std::string MapObjectCache::GetStringValue(std::string_view fieldName, std::string_view defaultValue) const {
    const Value& value = (*_config)[fieldName];
    // Numbers are not turned into text here: a field holding 12 is a misfit and gives the default.
    if (value.AsText()) return *value.AsText();
    return value.IsNone() ? std::string(defaultValue) : Misfit(fieldName, "no text", std::string(defaultValue));
}

bool MapObjectCache::GetBoolValue(std::string_view fieldName, bool defaultValue) const {
    const Value& value = (*_config)[fieldName];
    // The comparison is exact: "TRUE" is true, and other text, "true" included, is false without a
    // misfit.
    if (value.AsText()) return *value.AsText() == BoolTrue;
    if (value.AsBool()) return *value.AsBool();
    return value.IsNone() ? defaultValue : Misfit(fieldName, "neither true nor false", defaultValue);
}

std::vector<std::string> MapObjectCache::GetListValue(std::string_view fieldName) const {
    const Value& value = (*_config)[fieldName];
    std::vector<std::string> texts;
    if (const Dictionary* table = value.AsDictionary()) { // The lists of scripts arrive as tables.
        for (const auto& [place, element] : *table) texts.push_back(element.ToText());
    } else if (const List* list = value.AsListOf(ValueKind::Text)) {
        for (const Value& element : *list) texts.push_back(element.ToText());
    }
    return texts;
}

OrderedMap<std::string, std::string> MapObjectCache::GetView() const {
    OrderedMap<std::string, std::string> view;
    for (const auto& [field, value] : *_config) view.Set(field, value.ToText());
    return view;
}

} // namespace orvanta
