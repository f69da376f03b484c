#pragma once

#include "core/io/CoreCryptoUtils.h"

namespace orvanta {

// Ciphers and checksums as the server and stored files have them.
class CryptoUtils {
public:
    // AES-256-CBC with PKCS#7 padding. ArgumentError for a missing argument, but none with DecryptBytes.
    static Bytes EncryptStringToBytes_Aes(std::string_view plainText, BytesView key, BytesView iv);
    static Bytes EncryptBytesToBytes_Aes(BytesView plainText, BytesView key, BytesView iv);
    static std::string DecryptStringFromBytes_Aes(BytesView cipherText, BytesView key, BytesView iv);
    static std::optional<Bytes> DecryptBytesFromBytes_Aes(BytesView cipherText, BytesView key, BytesView iv);

    static Bytes GetMd5Digest(BytesView bytes);
    static std::string GetMd5HexDigestFromBytes(BytesView bytes); // 32 small digits
    static std::string GetMd5HexDigestFromString(std::string_view strToEncrypt);
    static std::string ServerLikeShortMd5(std::string_view strToEncrypt); // 22 characters: the id of a replay

    static std::string ConvertBase64ToUrlFriendly(std::string_view base64);
    static std::string ConvertBase64FromUrlFriendly(std::string_view text);
    static std::optional<Bytes> ConvertFromBase64Safely(std::string_view base64);
};

class StringUtils {
public:
    static std::string ToHexString(BytesView hashBytes);
    static Bytes HexToByteArray(std::string_view hex); // a last odd digit is left out; FormatError for other signs
    static Bytes GetBytes(std::string_view str);       // its UTF-16 units, low byte first
    static std::string GetString(BytesView bytes);
    static std::string GetNumbers(std::string_view input);
};

class AppBuildUtils { // what kind of build this is
public:
    static bool IsProductionBuildDefined();
    static bool IsForDevelopDefined();
};

} // namespace orvanta
