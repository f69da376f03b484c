/*
 * Checks the crypto functions against known results, then by round trips and by input that has to
 * be refused. Keys and vectors are fixed, so apart from the random draw each run sees the same
 * bytes.
 */
#include "engine/outside/Crypto.h"

namespace orvanta {
namespace {

BytesView View(std::string_view text) {
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}

// The result is dereferenced without a look, so the text has to be valid hex.
Bytes Hex(std::string_view text) {
    return *FromHex(text);
}

TEST(Crypto, DigestsAreThePublishedOnes) {
    EXPECT_EQ(ToHex(Md5Digest({})), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(ToHex(Md5Digest(View("message digest"))), "f96b697d7cb7938d525a2f31aaf161d0");
    EXPECT_EQ(ToHex(HmacSha256(Bytes(20, 0x0b), View("Hi There"))),
              "b0344c61d8db38535ca8afceaf0bf12b881dc200c9833da726e9376c2e32cff7");
    // Both views are empty and without an address, which takes HmacSha256 through its substitute
    // for an empty key.
    EXPECT_EQ(ToHex(HmacSha256({}, {})), "b613679a0814d9ec772f95d778c35fc5ff1697c493715653c6c712144292c5ad");
}

TEST(Crypto, AesGivesThePublishedBlocksAndPadding) {
    const Bytes key = Hex("603deb1015ca71be2b73aef0857d77811f352c073b6108d72d9810a30914dff4");
    const Bytes iv = Hex("000102030405060708090a0b0c0d0e0f");
    const Bytes plain = Hex("6bc1bee22e409f96e93d7e117393172a");
    const Bytes cipher = EncryptAesCbc(plain, key, iv);
    // The padding adds a second block to these 16 bytes, so only the first can be compared with
    // the known one.
    EXPECT_EQ(ToHex(BytesView(cipher).first(16)), "f58c4c04d6e5f1ba779eabfb5f7bfbd6");
    for (const size_t size : {0, 1, 15, 16, 17, 100000}) {
        const Bytes data(size, 0x5a);
        const Bytes closed = EncryptAesCbc(data, key, iv);
        // Whole blocks gain a full block of padding: 15 bytes become 16, but 16 become 32, and 0
        // become 16.
        EXPECT_EQ(closed.size(), (size / 16 + 1) * 16);
        EXPECT_EQ(DecryptAesCbc(closed, key, iv), data);
    }
}

TEST(Crypto, RefusesWhatCannotBeRight) {
    const Bytes key(32, 1), iv(16, 2), cipher = EncryptAesCbc(Bytes(40, 3), key, iv);
    EXPECT_THROW(EncryptAesCbc(cipher, Bytes(16, 1), iv), CryptoError);
    EXPECT_THROW(DecryptAesCbc(cipher, key, Bytes(15, 2)), CryptoError);
    // 30 of the 48 bytes leave a block unfinished, which is refused before any decryption.
    EXPECT_THROW(DecryptAesCbc(BytesView(cipher).first(30), key, iv), CryptoError);
    EXPECT_THROW(DecryptAesCbc({}, key, iv), CryptoError);
    Bytes padded = EncryptAesCbc({}, key, iv);
    // One flipped bit scrambles the whole decrypted block, padding included.
    padded.back() ^= 1;
    EXPECT_THROW(DecryptAesCbc(padded, key, iv), CryptoError);
}

TEST(Crypto, ComparesAndDrawsBytes) {
    EXPECT_TRUE(EqualInConstantTime(View("tag"), View("tag")));
    EXPECT_FALSE(EqualInConstantTime(View("tag"), View("tah")));
    EXPECT_FALSE(EqualInConstantTime(View("tag"), View("ta")));
    // Both start as zeros, so a call that wrote nothing would leave them equal and fail the test.
    std::array<uint8_t, 32> first{}, second{};
    FillWithSecureRandom(first);
    FillWithSecureRandom(second);
    EXPECT_NE(first, second);
}

} // namespace
} // namespace orvanta
