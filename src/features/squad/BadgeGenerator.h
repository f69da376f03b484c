#pragma once

#include "engine/base/Maths.h"
#include "sync/records/Badge.h"

namespace orvanta {

class SubtractiveRandom { // Knuth's generator: one seed gives the same numbers everywhere
public:
    explicit SubtractiveRandom(int32_t seed);
    int32_t Next(int32_t min, int32_t max); // max excluded; one draw

private:
    std::array<int32_t, 56> _state{}; // the first is not used
    size_t _first = 0, _second = 21;
};

// Badges to choose from, one after the other: each place in the sequence always has the same one. Colours travel as one
// number, red x 1000000 + green x 1000 + blue.
class BadgeGenerator {
public:
    BadgeGenerator();
    explicit BadgeGenerator(int32_t seed) : _seed(seed) {}
    static BadgeGenerator& Instance(); // begins somewhere

    Ref<Badge> GetBadge() const;
    Ref<Badge> GetNextBadge();
    Ref<Badge> GetPreviousBadge();
    void IncrementSeed() { ++_seed; }
    void DecrementSeed() { --_seed; }

    static Color GetColorFromInt(int32_t color);
    static int32_t GetIntFromColor(const Color& color);
    static bool IsShadesOfGrey(int32_t color);
    static int32_t GetRandomColorFromConst(const std::vector<std::string>& list, SubtractiveRandom& random);
    static std::string GetRandomStringFromConst(const std::vector<std::string>& list, SubtractiveRandom& random);

private:
    int32_t _seed;
};

} // namespace orvanta
