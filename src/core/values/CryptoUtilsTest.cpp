/*
 * Pins down the exact texts and bytes that the conversions give, then how the ciphers answer to a
 * wrong key and to empty arguments. Encrypting throws for those, while decrypting to bytes returns
 * no value.
 */
#include "core/values/CryptoUtils.h"

#include "engine/base/Error.h"

namespace orvanta {
namespace {

TEST(PlayerCryptoUtilsTest, TextsAndBytes) {
    EXPECT_EQ(CryptoUtils::GetMd5HexDigestFromString(""), "d41d8cd98f00b204e9800998ecf8427e");
    // An MD5 digest has 16 bytes, which base64 writes as 22 characters and two padding signs; the
    // short form goes without the padding.
    EXPECT_EQ(CryptoUtils::ServerLikeShortMd5(""), "1B2M2Y8AsgTpgAmY7PhCfg");
    EXPECT_EQ(CryptoUtils::ConvertBase64ToUrlFriendly("a+b/c="), "a-b_c,");
    EXPECT_EQ(CryptoUtils::ConvertBase64FromUrlFriendly("a-b_c,"), "a+b/c=");

    // The lone F has no partner and is dropped.
    EXPECT_EQ(StringUtils::HexToByteArray("0aF"), Bytes{0x0A});
    EXPECT_THROW(StringUtils::HexToByteArray("zz"), FormatError);
    EXPECT_EQ(StringUtils::GetString(StringUtils::GetBytes("añ€")), "añ€");
    EXPECT_EQ(StringUtils::GetBytes("a€"), (Bytes{'a', 0, 0xAC, 0x20}));
    EXPECT_EQ(StringUtils::GetNumbers("a1b22"), "122");
}

TEST(PlayerCryptoUtilsTest, TheCipherSaysWhatIsMissing) {
    const Bytes key(32, 1), iv(16, 2), text{1, 2, 3};
    const Bytes hidden = CryptoUtils::EncryptBytesToBytes_Aes(text, key, iv);
    EXPECT_EQ(CryptoUtils::DecryptBytesFromBytes_Aes(hidden, key, iv), text);
    // value_or accepts either no value or empty bytes, so the test does not settle which of them a
    // wrong key gives.
    EXPECT_EQ(CryptoUtils::DecryptBytesFromBytes_Aes(hidden, Bytes(32, 9), iv).value_or(Bytes()), Bytes());
    EXPECT_EQ(CryptoUtils::DecryptBytesFromBytes_Aes({}, key, iv), std::nullopt);
    EXPECT_THROW(CryptoUtils::EncryptStringToBytes_Aes("", key, iv), ArgumentError);
    EXPECT_THROW(CryptoUtils::EncryptStringToBytes_Aes("a", {}, iv), ArgumentError);
}

} // namespace
} // namespace orvanta
