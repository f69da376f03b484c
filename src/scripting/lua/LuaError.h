#pragma once

#include "engine/base/Value.h"

namespace orvanta {

// What a script raises on purpose, `error('{"code": "..."}', 0)`: to be handled, not only logged.
class LuaError {
public:
    std::string Code;
    std::optional<std::string> MessageCode;
    Ref<Dictionary> Params; // the whole object, with its code
    std::string StackTrace; // the whole message

    static std::optional<LuaError> CreateFromMessage(std::string_view message); // none: any other error
};

} // namespace orvanta
