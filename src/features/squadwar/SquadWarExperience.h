#pragma once

#include <cstdint>

namespace orvanta {

// What a squad learns from a war of the older kind: for each base that it has taken a star from, for two shares of all
// stars, and for the victory.
struct SquadWarExperience {
    int32_t ForDestroy = 0, FirstWarExpStars = 0, SecondWarExpStars = 0, WarVictory = 0;

    static SquadWarExperience Of(bool hasWon, int32_t stars, int32_t maxStars, int32_t destroyedBases);
    int32_t Total() const { return ForDestroy + FirstWarExpStars + SecondWarExpStars + WarVictory; }
};

} // namespace orvanta
