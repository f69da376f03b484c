#pragma once

#include "engine/base/Random.h"

namespace orvanta {

// MT19937 with the seeding of 1998 (69069), which the servers use: std::mt19937 seeds itself in the newer way and gives
// other numbers. Every step on doubles below is part of what client and server agree on.
class MersenneTwister : public RandomSource {
public:
    static constexpr uint32_t DEFAULT_SEED = 5489;

    explicit MersenneTwister(uint32_t seed = DEFAULT_SEED);

    int32_t Next() override;
    int32_t Next(int32_t minValue, int32_t maxValue) override; // maxValue excluded
    int32_t Next(int32_t maxValue) override;                   // below 2 nothing is drawn
    double NextDouble() override;                              // [0, 1)
    void NextBytes(std::span<uint8_t> buffer) override;
    uint32_t NextUInt();
    uint32_t NextUInt(uint32_t maxValue); // may give maxValue itself
    uint32_t NextUInt(uint32_t minValue, uint32_t maxValue);

    uint32_t GenerateUInt();

private:
    static constexpr size_t N = 624, M = 397;

    static constexpr uint32_t TEMPERING_SHIFT_U(uint32_t y) { return y >> 11; }
    static constexpr uint32_t TEMPERING_SHIFT_S(uint32_t y) { return y << 7; }
    static constexpr uint32_t TEMPERING_SHIFT_T(uint32_t y) { return y << 15; }
    static constexpr uint32_t TEMPERING_SHIFT_L(uint32_t y) { return y >> 18; }

    void Regenerate();

    std::array<uint32_t, N> mt; // the state
    size_t mti = N;             // its next word; N: it must be made anew
};

} // namespace orvanta
