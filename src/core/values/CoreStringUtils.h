#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/Value.h"

namespace orvanta {
namespace Core {

class StringUtils {
public:
    // Writes JSON without members that are none; none gives an empty text.
    static std::string SerializeNoNulls(const Value& value);
    static std::string GetMd5FromString(std::string_view text);
    static std::string ToHexString(BytesView bytes);
    // Gives the UTF-16 units of the text, low byte first.
    static Bytes GetBytes(std::string_view text);
    static std::string GetString(BytesView units);
    // Ignores a last lone digit, and throws FormatError.
    static Bytes HexToByteArray(std::string_view hex);
    // Gives the decimal digits of the text, of any script.
    static std::string GetNumbers(std::string_view text);
    // Gives length + 1 small letters, as callers expect.
    static std::string GenerateRandomString(int32_t length);
    // Serves debug output only, since it does not spare texts.
    static std::string FormatJson(std::string_view json);
};

} // namespace Core

class NumberUtils {
public:
    // Throws FormatError.
    static float FloatParseInvariant(std::string_view text);
};

class ObjectExtensions {
public:
    // Writes members that are none, too; none and a failure give an empty text.
    static std::string ToZoJson(const Value& value);
};

class SceneObject;

class HelpExtensions {
public:
    // Rounds halves to the even neighbour; a value out of range is an error.
    static int32_t ToInt(float value);
    static float ToFloat(int32_t value) { return static_cast<float>(value); }
    // Layer 31 is never contained: the test looks at a signed number.
    static bool Contains(int32_t mask, int32_t layer) { return (mask & (1 << (layer & 31))) > 0; }
    static bool Contains(int32_t mask, const SceneObject& object);
};

} // namespace orvanta
