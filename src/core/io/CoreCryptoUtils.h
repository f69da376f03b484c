#pragma once

#include "engine/base/Bytes.h"

namespace orvanta::Core {

class CryptoUtils {
public:
    static std::string GetMd5FromString(std::string_view text); // 32 small hexadecimal digits
    static std::string GetMd5FromBytes(BytesView bytes);
    static std::string GetShortBase64Md5FromStringUrlFriendly(std::string_view text); // 22 characters

    // Base64 with "-", "_" and "," in place of "+", "/" and "=": the padding stays.
    static std::string ConvertBase64ToUrlFriendly(std::string_view base64);
    static std::string ConvertBase64FromUrlFriendly(std::string_view text); // adds padding that is missing
    static std::optional<Bytes> ConvertFromBase64Safely(std::string_view base64);

    // AES-256-CBC with PKCS#7 padding. A missing argument or a wrong length is an error, but none with DecryptBytes.
    static Bytes EncryptStringToBytes_Aes(std::string_view plainText, BytesView Key, BytesView IV);
    static Bytes EncryptBytesToBytes_Aes(BytesView plainText, BytesView Key, BytesView IV);
    static std::string DecryptStringFromBytes_Aes(BytesView cipherText, BytesView Key, BytesView IV);
    static std::optional<Bytes> DecryptBytesFromBytes_Aes(BytesView cipherText, BytesView Key, BytesView IV);
};

} // namespace orvanta::Core
