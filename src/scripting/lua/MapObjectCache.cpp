#include "scripting/lua/MapObjectCache.h"

#include "engine/base/Error.h"
#include "engine/base/text/Format.h"

namespace orvanta {

[[noreturn]] static void RaiseWrongKind(std::string_view fieldName, const Value& value, std::string_view wanted) {
    throw ConversionError(Format("The field {0} is {1}, not {2}", fieldName, value.TypeName(), wanted));
}

int32_t MapObjectCache::GetIntValue(std::string_view fieldName, int32_t defaultValue) const {
    const Value& value = (*_config)[fieldName];
    return value.IsNone() ? defaultValue : value.ToInt();
}

std::string MapObjectCache::GetStringValue(std::string_view fieldName, std::string_view defaultValue) const {
    const Value& value = (*_config)[fieldName];
    if (value.IsNone()) return std::string(defaultValue);
    if (!value.AsText()) RaiseWrongKind(fieldName, value, "text");
    return *value.AsText();
}

bool MapObjectCache::GetBoolValue(std::string_view fieldName, bool defaultValue) const {
    const Value& value = (*_config)[fieldName];
    if (value.IsNone()) return defaultValue;
    if (value.AsText()) return *value.AsText() == BoolTrue;
    if (!value.AsBool()) RaiseWrongKind(fieldName, value, "bool");
    return *value.AsBool();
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
