/*
 * Checks that the cipher works only with a key of full length, that what it encrypts can be read
 * back, and that bad input gives none. The key and the settings are shared state, so the order of
 * the steps matters.
 */
#include "core/io/ProtocolCipher.h"

#include "core/settings/StartSettings.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

TEST(ProtocolCipherTest, NeedsTheKeyOfTheInstallation) {
    ProtocolCipher cipher;
    const Bytes message{1, 2, 3};
    // Four digits are 2 bytes, not 32, so Init must refuse them although the IV is right.
    StartSettings::Set("protocol_key", "0011");
    StartSettings::Set("protocol_iv", "000102030405060708090a0b0c0d0e0f");
    cipher.Init().Result();
    EXPECT_FALSE(ProtocolCipher::initialized);
    EXPECT_EQ(cipher.Encrypt(message), std::nullopt);

    StartSettings::Set("protocol_key", "000102030405060708090a0b0c0d0e0f101112131415161718191a1b1c1d1e1f");
    cipher.Init().Result();
    EXPECT_TRUE(ProtocolCipher::initialized);
    EXPECT_EQ(cipher.DecryptBytes(*cipher.Encrypt(message)), message);
    EXPECT_EQ(cipher.Decrypt(*FromHex(*cipher.EncryptInstantlyToHexString("x"))), "x");
    // Padding fills the one byte up to a block of 16, which is 32 hexadecimal digits.
    EXPECT_EQ(cipher.EncryptInstantlyToHexString("x")->size(), 32u);

    EXPECT_EQ(cipher.EncryptInstantlyToHexString(""), std::nullopt);
    EXPECT_EQ(cipher.Encrypt({}), std::nullopt);
    EXPECT_EQ(cipher.DecryptBytes({}), std::nullopt);
    EXPECT_EQ(cipher.Decrypt(Bytes(15)), std::nullopt);
    // Nobody wrote this padding.
    EXPECT_EQ(cipher.DecryptBytes(Bytes(16)), std::nullopt);
}

} // namespace
} // namespace orvanta
