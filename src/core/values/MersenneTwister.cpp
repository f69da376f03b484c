/*
 * Produces pseudo-random numbers from a block of 624 words that is renewed in place once every
 * word has been handed out. The public draws rest on tempered 32-bit outputs, scaled with doubles
 * where a range is asked for, so the same seed and the same sequence of calls give the same
 * results.
 */
#include "core/values/MersenneTwister.h"

#include "engine/base/Error.h"

namespace orvanta {

static constexpr uint32_t MATRIX_A = 0x9908B0DF, UPPER_MASK = 0x80000000, LOWER_MASK = 0x7FFFFFFF,
                          TEMPERING_MASK_B = 0x9D2C5680, TEMPERING_MASK_C = 0xEFC60000;
static constexpr uint32_t mag01[] = {0, MATRIX_A};

MersenneTwister::MersenneTwister(uint32_t seed) {
    // Word i is the seed times 69069 to the power i, modulo 2^32, so a seed of 0 leaves every word
    // 0.
    for (uint32_t& word : mt) {
        word = seed;
        seed *= 69069;
    }
}

void MersenneTwister::Regenerate() {
    for (size_t k = 0; k < N; ++k) {
        const uint32_t mixed = (mt[k] & UPPER_MASK) | (mt[(k + 1) % N] & LOWER_MASK);
        // Works in place: from k = 227 on, the wrapped index reads words already renewed in this
        // pass.
        mt[k] = mt[(k + M) % N] ^ (mixed >> 1) ^ mag01[mixed & 1];
    }
    mti = 0;
}

uint32_t MersenneTwister::GenerateUInt() {
    if (mti >= N) {
        Regenerate();
    }
    uint32_t y = mt[mti++];
    y ^= TEMPERING_SHIFT_U(y);
    y ^= TEMPERING_SHIFT_S(y) & TEMPERING_MASK_B;
    y ^= TEMPERING_SHIFT_T(y) & TEMPERING_MASK_C;
    return y ^ TEMPERING_SHIFT_L(y);
}

uint32_t MersenneTwister::NextUInt() {
    return GenerateUInt();
}

uint32_t MersenneTwister::NextUInt(uint32_t maxValue) {
    // The draw comes first, so even a maxValue of 0 uses up one output.
    const double y = GenerateUInt();
    return maxValue == 0 ? 0 : static_cast<uint32_t>(y / (4294967295.0 / maxValue));
}

uint32_t MersenneTwister::NextUInt(uint32_t minValue, uint32_t maxValue) {
    if (maxValue <= minValue) {
        throw ArgumentError("maxValue", "must be above minValue");
    }
    const double share = 4294967295.0 / (maxValue - minValue);
    return static_cast<uint32_t>(GenerateUInt() / share + minValue);
}

double MersenneTwister::NextDouble() {
    return GenerateUInt() * 0x1p-32;
}

int32_t MersenneTwister::Next(int32_t maxValue) {
    if (maxValue < 0) {
        throw ArgumentError("maxValue", "must not be negative");
    }
    // The product stays below maxValue, as NextDouble is below 1.
    return maxValue <= 1 ? 0 : static_cast<int32_t>(NextDouble() * maxValue);
}

int32_t MersenneTwister::Next(int32_t minValue, int32_t maxValue) {
    if (maxValue < minValue) {
        throw ArgumentError("maxValue", "must not be below minValue");
    }
    return maxValue == minValue ? minValue : minValue + Next(maxValue - minValue);
}

int32_t MersenneTwister::Next() {
    return Next(INT32_MAX);
}

void MersenneTwister::NextBytes(std::span<uint8_t> buffer) {
    for (uint8_t& byte : buffer) {
        byte = static_cast<uint8_t>(Next(256));
    }
}

} // namespace orvanta
