#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/Value.h"

namespace orvanta {
namespace Core {

class StringUtils {
public:
    static std::string SerializeNoNulls(const Value& value); // JSON without members that are none; none gives ""
    static std::string GetMd5FromString(std::string_view text);
    static std::string ToHexString(BytesView bytes);
    static Bytes GetBytes(std::string_view text); // its UTF-16 units, low byte first
    static std::string GetString(BytesView units);
    static Bytes HexToByteArray(std::string_view hex);       // a last lone digit is ignored; FormatError
    static std::string GetNumbers(std::string_view text);    // its decimal digits, of any script
    static std::string GenerateRandomString(int32_t length); // length + 1 small letters, as callers expect
    static std::string FormatJson(std::string_view json);    // for debug output: texts are not spared
};

} // namespace Core

class NumberUtils {
public:
    static float FloatParseInvariant(std::string_view text); // FormatError
};

class ObjectExtensions {
public:
    static std::string ToZoJson(const Value& value); // with members that are none; "" for none and after a failure
};

class SceneObject;

class HelpExtensions {
public:
    static int32_t ToInt(float value); // halves to the even neighbour; out of range is an error
    static float ToFloat(int32_t value) { return static_cast<float>(value); }
    // Layer 31 is never contained: the test looks at a signed number.
    static bool Contains(int32_t mask, int32_t layer) { return (mask & (1 << (layer & 31))) > 0; }
    static bool Contains(int32_t mask, const SceneObject& object);
};

} // namespace orvanta
