#pragma once

#include "engine/base/Value.h"

namespace orvanta {

// The values that the scripts computed for one object. A missing field, or one that is none, reads as the default.
class MapObjectCache {
public:
    static constexpr std::string_view BoolTrue = "TRUE";
    explicit MapObjectCache(Ref<Dictionary> config) : _config(std::move(config)) {}

    int32_t GetIntValue(std::string_view fieldName, int32_t defaultValue) const;
    std::string GetStringValue(std::string_view fieldName, std::string_view defaultValue) const;
    bool GetBoolValue(std::string_view fieldName, bool defaultValue) const;
    std::vector<std::string> GetListValue(std::string_view fieldName) const;
    OrderedMap<std::string, std::string> GetView() const; // for development tools

private:
    Ref<Dictionary> _config;
};

} // namespace orvanta
