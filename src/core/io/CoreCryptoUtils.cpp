/*
 * Turns MD5 digests into text, translates Base64 to and from a form for URLs, and checks arguments
 * before AES calls. Text input is viewed as bytes and then takes the same path as byte input.
 * Failures are reported in two ways: the encrypting methods and the string decryption throw, while
 * the Base64 decoding and the byte decryption log and give an empty optional.
 */
#include "core/io/CoreCryptoUtils.h"

#include "core/log/zoLog.h"
#include "core/values/CoreStringUtils.h"
#include "engine/base/Error.h"
#include "engine/outside/Crypto.h"

namespace orvanta::Core {

// A view, not a copy: the text must live as long as the result is used.
static BytesView BytesOf(std::string_view text) {
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}

std::string CryptoUtils::GetMd5FromString(std::string_view text) {
    return GetMd5FromBytes(BytesOf(text));
}

std::string CryptoUtils::GetMd5FromBytes(BytesView bytes) {
    return StringUtils::ToHexString(Md5Digest(bytes));
}

std::string CryptoUtils::GetShortBase64Md5FromStringUrlFriendly(std::string_view text) {
    // An MD5 digest has 16 bytes, which make 24 Base64 characters ending in "==". Cutting at 22
    // drops just that padding.
    return ConvertBase64ToUrlFriendly(ToBase64(Md5Digest(BytesOf(text))).substr(0, 22));
}

// Replaces each character found in from by the one at the same place in to, so to must be at least
// as long. Each character is translated once, so a replacement is not replaced again.
static std::string Translated(std::string_view text, std::string_view from, std::string_view to) {
    std::string result(text);
    for (char& character : result) {
        if (const size_t place = from.find(character); place != std::string_view::npos) {
            character = to[place];
        }
    }
    return result;
}

std::string CryptoUtils::ConvertBase64ToUrlFriendly(std::string_view base64) {
    return Translated(base64, "+/=", "-_,");
}

std::string CryptoUtils::ConvertBase64FromUrlFriendly(std::string_view text) {
    std::string base64 = Translated(text, "-_,", "+/=");
    // Fills up to a multiple of four: 22 characters give 66 % 4 = 2 signs, 23 give 69 % 4 = 1, and
    // 24 give none.
    return base64.append(3 * base64.size() % 4, '=');
}

std::optional<Bytes> CryptoUtils::ConvertFromBase64Safely(std::string_view base64) {
    auto bytes = FromBase64(base64);
    if (!bytes) {
        zoLog::Debug("CryptoUtils -> ConvertFromBase64Safely",
                     "Can't decode base64: " + std::string(base64) + " Reason: it is no Base64 text");
    }
    return bytes;
}

static void CheckArguments(std::string_view name, BytesView data, BytesView key, BytesView iv) {
    // The data is checked first, then the key, then the IV, and the error names the first that is
    // empty. Lengths are not checked here.
    for (const auto& [argument, bytes] : {std::pair{name, data}, {"Key", key}, {"IV", iv}}) {
        if (bytes.empty()) {
            throw ArgumentError(std::string(argument), "must not be empty");
        }
    }
}

Bytes CryptoUtils::EncryptStringToBytes_Aes(std::string_view plainText, BytesView Key, BytesView IV) {
    // An empty text is refused too, by the check in the byte version.
    return EncryptBytesToBytes_Aes(BytesOf(plainText), Key, IV);
}

Bytes CryptoUtils::EncryptBytesToBytes_Aes(BytesView plainText, BytesView Key, BytesView IV) {
    CheckArguments("plainText", plainText, Key, IV);
    return EncryptAesCbc(plainText, Key, IV);
}

std::string CryptoUtils::DecryptStringFromBytes_Aes(BytesView cipherText, BytesView Key, BytesView IV) {
    CheckArguments("cipherText", cipherText, Key, IV);
    const Bytes plain = DecryptAesCbc(cipherText, Key, IV);
    const std::string_view text(reinterpret_cast<const char*>(plain.data()), plain.size());
    // Drops a leading UTF-8 byte order mark, which is three bytes long, so that it does not become
    // part of the text. The result is a copy because the view points into the local buffer.
    return std::string(text.starts_with("\xEF\xBB\xBF") ? text.substr(3) : text);
}

std::optional<Bytes> CryptoUtils::DecryptBytesFromBytes_Aes(BytesView cipherText, BytesView Key, BytesView IV) {
    try {
        // Stands inside the try, so an empty argument also ends in a log entry and nullopt.
        CheckArguments("cipherText", cipherText, Key, IV);
        return DecryptAesCbc(cipherText, Key, IV);
    } catch (...) {
        zoLog::Error(std::current_exception());
        return std::nullopt;
    }
}

} // namespace orvanta::Core
