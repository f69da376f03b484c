/*
 * Puts argument checks and text conversions in front of the ciphers and checksums of
 * Core::CryptoUtils. Both encrypting methods and the decryption to text refuse empty arguments
 * through Check before the cipher is reached; the decryption to bytes passes everything on and
 * answers with an optional. The StringUtils here is a class of its own beside Core::StringUtils,
 * and GetMd5Digest relies on its hex parser.
 */
#include "core/values/CryptoUtils.h"

#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Error.h"
#include "engine/base/text/Strings.h"
#include "engine/outside/Crypto.h"

namespace orvanta {

namespace {

// The view owns nothing, so the text has to outlive every use of it.
BytesView View(std::string_view text) {
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}

// Arguments are tested in the order input, key, iv, and the first empty one is named in the error:
// with both key and iv empty it says "key". Lengths other than zero are not looked at here.
void Check(BytesView input, std::string_view name, BytesView key, BytesView iv) {
    const std::array<std::pair<BytesView, std::string_view>, 3> arguments{{{input, name}, {key, "key"}, {iv, "iv"}}};
    for (const auto& [bytes, argument] : arguments) {
        if (bytes.empty()) throw ArgumentError(std::string(argument), "must not be empty");
    }
}

} // namespace

Bytes CryptoUtils::EncryptStringToBytes_Aes(std::string_view plainText, BytesView key, BytesView iv) {
    // An empty text becomes an empty view and is refused by the check in the called method, under
    // the name plainText.
    return EncryptBytesToBytes_Aes(View(plainText), key, iv);
}

Bytes CryptoUtils::EncryptBytesToBytes_Aes(BytesView plainText, BytesView key, BytesView iv) {
    Check(plainText, "plainText", key, iv);
    return Core::CryptoUtils::EncryptBytesToBytes_Aes(plainText, key, iv);
}

std::string CryptoUtils::DecryptStringFromBytes_Aes(BytesView cipherText, BytesView key, BytesView iv) {
    Check(cipherText, "cipherText", key, iv);
    return Core::CryptoUtils::DecryptStringFromBytes_Aes(cipherText, key, iv);
}

std::optional<Bytes> CryptoUtils::DecryptBytesFromBytes_Aes(BytesView cipherText, BytesView key, BytesView iv) {
    // No Check here: a caller reads the optional instead of catching ArgumentError for an empty
    // argument.
    return Core::CryptoUtils::DecryptBytesFromBytes_Aes(cipherText, key, iv);
}

Bytes CryptoUtils::GetMd5Digest(BytesView bytes) {
    // Goes by way of the hex text, so both forms come from one computation: 32 digits are read
    // back into 16 bytes.
    return StringUtils::HexToByteArray(GetMd5HexDigestFromBytes(bytes));
}

std::string CryptoUtils::GetMd5HexDigestFromBytes(BytesView bytes) {
    return Core::CryptoUtils::GetMd5FromBytes(bytes);
}

std::string CryptoUtils::GetMd5HexDigestFromString(std::string_view strToEncrypt) {
    return Core::CryptoUtils::GetMd5FromString(strToEncrypt);
}

std::string CryptoUtils::ServerLikeShortMd5(std::string_view strToEncrypt) {
    return Core::CryptoUtils::GetShortBase64Md5FromStringUrlFriendly(strToEncrypt);
}

std::string CryptoUtils::ConvertBase64ToUrlFriendly(std::string_view base64) {
    return Core::CryptoUtils::ConvertBase64ToUrlFriendly(base64);
}

std::string CryptoUtils::ConvertBase64FromUrlFriendly(std::string_view text) {
    std::string base64(text);
    for (char& sign : base64) {
        // Each sign is replaced at most once and the length stays the same: "a-b_c," becomes
        // "a+b/c=". Padding that was left out is not added, so the 22 characters of
        // ServerLikeShortMd5 remain 22.
        sign = sign == '-' ? '+' : sign == '_' ? '/' : sign == ',' ? '=' : sign;
    }
    return base64;
}

std::optional<Bytes> CryptoUtils::ConvertFromBase64Safely(std::string_view base64) {
    return Core::CryptoUtils::ConvertFromBase64Safely(base64);
}

std::string StringUtils::ToHexString(BytesView hashBytes) {
    return ToHex(hashBytes);
}

Bytes StringUtils::HexToByteArray(std::string_view hex) {
    const std::optional<Bytes> bytes = FromHex(hex.substr(0, hex.size() / 2 * 2));
    if (!bytes) throw FormatError("this is no hexadecimal text");
    return *bytes;
}

Bytes StringUtils::GetBytes(std::string_view str) {
    Bytes bytes;
    // A character outside the basic plane counts as two units and so gives four bytes.
    for (const char16_t unit : Strings::Units(str)) {
        bytes.push_back(static_cast<uint8_t>(unit & 0xFF));
        bytes.push_back(static_cast<uint8_t>(unit >> 8));
    }
    return bytes;
}

std::string StringUtils::GetString(BytesView bytes) {
    if (bytes.size() % 2 != 0) throw ArgumentError("bytes", "a unit has two bytes");
    std::u16string units;
    // The shift binds tighter than the or: 0xAC and 0x20 give 0x20AC, the euro sign. Reading i + 1
    // relies on the even size checked above.
    for (size_t i = 0; i < bytes.size(); i += 2) units.push_back(static_cast<char16_t>(bytes[i] | bytes[i + 1] << 8));
    return Strings::FromUnits(units);
}

std::string StringUtils::GetNumbers(std::string_view input) {
    std::string digits;
    // Only the ASCII digits pass, unlike Core::StringUtils::GetNumbers, which keeps digits of any
    // script. Bytes of multi-byte UTF-8 characters never fall into this range, so they drop out
    // whole.
    std::copy_if(input.begin(), input.end(), std::back_inserter(digits), [](char c) { return c >= '0' && c <= '9'; });
    return digits;
}

bool AppBuildUtils::IsProductionBuildDefined() {
    return PlatformHelper::IsProductionBuild;
}

// The exact opposite of IsProductionBuildDefined, so one of the two holds in every build.
bool AppBuildUtils::IsForDevelopDefined() {
    return !PlatformHelper::IsProductionBuild;
}

} // namespace orvanta
