/*
 * Checks the frame's sizes, that changed frames are refused, and which arguments raise. The tests
 * share two keys that differ, so that mixing them up shows, and a clear part of 4 bytes.
 */
#include "net/hub/AesThenHmac.h"

#include "engine/base/Error.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

const Bytes cryptKey(32, 1), authKey(32, 2), counter{9, 0, 0, 0};

TEST(AesThenHmacTest, FramesHoldTheirMessageAndNothingShorter) {
    // Message length and frame size. 16 bytes fill a block exactly, yet padding adds another one:
    // 4 + 16 + 32 + 32 = 84.
    for (const auto& [length, frameSize] : {std::pair{10, 68}, {16, 84}, {1, 68}}) {
        const Bytes message(static_cast<size_t>(length), 7);
        const Bytes frame = AesThenHmac::SimpleEncrypt(message, cryptKey, authKey, counter);
        EXPECT_EQ(frame.size(), static_cast<size_t>(frameSize));
        EXPECT_TRUE(std::equal(counter.begin(), counter.end(), frame.begin()));
        EXPECT_EQ(AesThenHmac::SimpleDecrypt(frame, cryptKey, authKey, 4), message);
        // Each time another IV is used.
        EXPECT_NE(AesThenHmac::SimpleEncrypt(message, cryptKey, authKey, counter), frame);
    }
    // One byte less than the 4 + 16 + 32 = 52 that the smallest accepted length needs.
    EXPECT_EQ(AesThenHmac::SimpleDecrypt(Bytes(51), cryptKey, authKey, 4), std::nullopt);
}

TEST(AesThenHmacTest, EveryChangedBitIsNoticed) {
    Bytes frame = AesThenHmac::SimpleEncrypt(Bytes{1, 2, 3}, cryptKey, authKey, counter);
    // Goes over the clear part, IV, ciphertext and tag alike. Each bit is flipped back, so exactly
    // one is wrong at a time.
    for (size_t bit = 0; bit < frame.size() * 8; ++bit) {
        frame[bit / 8] ^= static_cast<uint8_t>(1 << bit % 8);
        EXPECT_EQ(AesThenHmac::SimpleDecrypt(frame, cryptKey, authKey, 4), std::nullopt) << bit;
        frame[bit / 8] ^= static_cast<uint8_t>(1 << bit % 8);
    }
    // The frame is whole again here; only the swapped keys make it fail.
    EXPECT_EQ(AesThenHmac::SimpleDecrypt(frame, authKey, cryptKey, 4), std::nullopt);
}

TEST(AesThenHmacTest, MissingKeysAndMessagesAreErrorsOfTheCaller) {
    const Bytes message{1}, half(16);
    EXPECT_THROW(AesThenHmac::SimpleEncrypt(message, half, authKey), ArgumentError);
    EXPECT_THROW(AesThenHmac::SimpleEncrypt(message, cryptKey, {}), ArgumentError);
    EXPECT_THROW(AesThenHmac::SimpleEncrypt({}, cryptKey, authKey), ArgumentError);
    EXPECT_THROW(AesThenHmac::SimpleDecrypt({}, cryptKey, authKey, 4), ArgumentError);
}

} // namespace
} // namespace orvanta
