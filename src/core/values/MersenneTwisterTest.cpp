/*
 * Checks the generator against known outputs for two seeds, then checks which calls use up an
 * output and how ranges are scaled. Generators with equal seeds serve as each other's yardstick,
 * so the number and order of draws on each of them matter.
 */
#include "core/values/MersenneTwister.h"

#include "engine/base/Error.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

TEST(MersenneTwister, GivesTheNumbersOfTheReferenceSeeding) {
    MersenneTwister known(4357), standard;
    for (const uint32_t number : {3510405877u, 4290933890u, 2191955339u}) {
        EXPECT_EQ(known.GenerateUInt(), number);
    }
    for (const uint32_t number : {876359936u, 1965004871u, 1393879085u}) {
        EXPECT_EQ(standard.GenerateUInt(), number);
    }
    // The state of this one stays empty.
    MersenneTwister zero(0);
    EXPECT_EQ(zero.Next(5, 9), 5);
}

TEST(MersenneTwister, DrawsNothingWhenThereIsNoChoice) {
    MersenneTwister random(4357), other(4357);
    EXPECT_EQ(random.Next(5, 5), 5);
    EXPECT_EQ(random.Next(1), 0);
    EXPECT_EQ(random.Next(0), 0);
    // Both generators still agree, so the three calls above took no output.
    EXPECT_EQ(random.NextUInt(), other.NextUInt());
    EXPECT_THROW(random.Next(-1), ArgumentError);
    EXPECT_THROW(random.Next(2, 1), ArgumentError);
    // The range does not fit.
    EXPECT_THROW(random.Next(INT32_MIN, INT32_MAX), ArgumentError);
    EXPECT_THROW(random.NextUInt(3, 3), ArgumentError);
    EXPECT_EQ(random.NextUInt(), other.NextUInt());
}

TEST(MersenneTwister, MapsOutputsByTheirUpperBits) {
    MersenneTwister raw(7), bytes(7), ranges(7), doubles(7);
    std::array<uint8_t, 8> buffer{};
    bytes.NextBytes(buffer);
    for (const uint8_t byte : buffer) {
        const uint32_t y = raw.GenerateUInt();
        EXPECT_EQ(byte, y >> 24);
        // The same scaling in whole numbers: y * 100 / 2^32, rounded down, gives 0 to 99 and hence
        // 10 to 109.
        EXPECT_EQ(ranges.Next(10, 110), 10 + static_cast<int32_t>((static_cast<uint64_t>(y) * 100) >> 32));
        EXPECT_EQ(doubles.NextDouble(), y / 4294967296.0);
    }
}

} // namespace
} // namespace orvanta
