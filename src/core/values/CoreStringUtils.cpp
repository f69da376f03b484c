/*
 * Turns values and texts into JSON, hex, UTF-16 bytes and numbers, and back where there is a way
 * back. Unfit input is answered in two manners: the parsing and converting methods throw, while
 * ToZoJson logs the failure and returns an empty text. GetBytes and GetString are each other's
 * inverse, two bytes for each UTF-16 unit.
 */
#include "core/values/CoreStringUtils.h"

#include "core/log/zoLog.h"
#include "engine/base/Error.h"
#include "engine/base/Maths.h"
#include "engine/base/Random.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Regex.h"
#include "engine/base/text/Strings.h"
#include "engine/outside/Crypto.h"
#include "engine/scene/SceneObject.h"

namespace orvanta {
namespace Core {

std::string StringUtils::SerializeNoNulls(const Value& value) {
    return value.IsNone() ? std::string() : Json::Write(value, {.SkipNone = true});
}

std::string StringUtils::GetMd5FromString(std::string_view text) {
    // The digest runs over the text's own bytes, not over the UTF-16 units that GetBytes gives.
    return ToHexString(Md5Digest({reinterpret_cast<const uint8_t*>(text.data()), text.size()}));
}

std::string StringUtils::ToHexString(BytesView bytes) {
    return ToHex(bytes);
}

Bytes StringUtils::GetBytes(std::string_view text) {
    Bytes bytes;
    for (const char16_t unit : Strings::Units(text)) {
        bytes.push_back(static_cast<uint8_t>(unit));
        bytes.push_back(static_cast<uint8_t>(unit >> 8));
    }
    return bytes;
}

std::string StringUtils::GetString(BytesView units) {
    // The loop reads bytes in pairs, so an odd count has to be refused before units[i + 1] is
    // touched.
    if (units.size() % 2 != 0) {
        throw ArgumentError("bytes", "an odd number of bytes is no text");
    }
    std::u16string text;
    for (size_t i = 0; i < units.size(); i += 2) {
        text.push_back(static_cast<char16_t>(units[i] | units[i + 1] << 8));
    }
    return Strings::FromUnits(text);
}

Bytes StringUtils::HexToByteArray(std::string_view hex) {
    // Dividing and multiplying by 2 rounds the length down to whole pairs: of 5 digits 4 are read.
    auto bytes = FromHex(hex.substr(0, hex.size() / 2 * 2));
    if (!bytes) {
        throw FormatError("the text is no hexadecimal number");
    }
    return std::move(*bytes);
}

std::string StringUtils::GetNumbers(std::string_view text) {
    static const Regex others(R"(\P{Nd}+)");
    return others.Replace(text, "");
}

std::string StringUtils::GenerateRandomString(int32_t length) {
    std::string text;
    // The bound is inclusive: a length of 0 still gives one letter, and only a negative length
    // gives none.
    for (int32_t i = 0; i <= length; ++i) {
        text.push_back(static_cast<char>('a' + Random::Range(0, 26)));
    }
    return text;
}

std::string StringUtils::FormatJson(std::string_view json) {
    std::string text;
    size_t depth = 0;
    bool indent = true;
    for (const char character : json) {
        // Tabs wait until the next character arrives, because only then does depth include a brace
        // just opened. {"a":1} becomes a brace, a line with one tab and "a": 1, then the closing
        // brace on its own line.
        if (indent) {
            text.append(depth, '\t');
        }
        indent = character == '{' || character == ',';
        if (character == '}') {
            text += '\n';
            text.append(depth >= 2 ? depth : 0, '\t');
            // depth is unsigned; subtracting only while it is above zero keeps a surplus closing
            // brace from wrapping it to a huge number of tabs.
            depth -= depth > 0;
        }
        text += character;
        if (indent) {
            text += '\n';
            depth += character == '{';
        } else if (character == ':') {
            text += ' ';
        }
    }
    return text;
}

} // namespace Core

float NumberUtils::FloatParseInvariant(std::string_view text) {
    const auto number = Strings::ParseFloat(text);
    if (!number) {
        throw FormatError("the text is no number");
    }
    return *number;
}

std::string ObjectExtensions::ToZoJson(const Value& value) {
    try {
        return value.IsNone() ? std::string() : Json::Write(value);
    } catch (...) {
        zoLog::Error("ToZoJson", Format("Can't serialize object of type {0}", value.TypeName()),
                     std::current_exception());
        return {};
    }
}

int32_t HelpExtensions::ToInt(float value) {
    // Written as a negated range so that NaN, which fails every comparison, is refused too. The
    // upper bound is exclusive because 2147483647 has no exact float; the largest one let through
    // is 2147483520.
    if (!(value >= -2147483648.0f && value < 2147483648.0f)) {
        throw ConversionError("the number does not fit into 32 bits");
    }
    return Maths::RoundToInt(value);
}

bool HelpExtensions::Contains(int32_t mask, const SceneObject& object) {
    return Contains(mask, object.Layer());
}

} // namespace orvanta
