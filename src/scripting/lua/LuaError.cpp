/*
 * Tells errors that scripts raise on purpose from others by looking for a JSON object with a text
 * under "code".
 */
#include "scripting/lua/LuaError.h"

#include "engine/base/text/Json.h"

namespace orvanta {

std::optional<LuaError> LuaError::CreateFromMessage(std::string_view message) {
    // A stack trace may follow on further lines, so the first line alone has to be the object.
    const std::string_view line = message.substr(0, message.find('\n'));
    Value content;
    if (!line.starts_with('{') || !line.ends_with('}') || !Json::TryRead(line, content)) return {};
    const Ref<Dictionary> params = content.AsDictionary();
    const std::string* code = params ? (*params)["code"].AsText() : nullptr;
    if (!code) return {};
    const std::string* messageCode = (*params)["message_code"].AsText();
    return LuaError{*code, messageCode ? std::optional(*messageCode) : std::nullopt, params, std::string(message)};
}

} // namespace orvanta
