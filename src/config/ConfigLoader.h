#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/base/Value.h"

namespace orvanta {

// The game's rule data: one tree, merged from the parts that the server lists.
class ConfigLoader {
public:
    // The node under "configs" and these keys, as it stands there; none when there is no such one.
    orvanta::Value Value(std::initializer_list<std::string_view> keys) const;

    bool ConfigLoaded() const;
    void __DangerouslyResetConfigFromJson(std::string_view json); // in place of the whole tree; the maps below stay

    OrderedMap<std::string, std::vector<std::string>> ClassToCode; // class name to the codes that name it
    OrderedMap<int32_t, std::vector<std::string>> ClassIdToCode;
};

} // namespace orvanta
