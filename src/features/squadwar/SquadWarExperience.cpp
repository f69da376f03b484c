/*
 * Turns the outcome of a war into four separate amounts of experience, each looked up in the
 * configuration by its code, where a missing entry counts as 0.
 */
#include "features/squadwar/SquadWarExperience.h"

#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"

namespace orvanta {

static int32_t Worth(int32_t code) {
    return DictionaryUtils::GetIntOrDefault(StaticDependenciesHolder::ConfigQueryHelpers->GetConfigSquadExpByCode(code),
                                            "exp", 0);
}

SquadWarExperience SquadWarExperience::Of(bool hasWon, int32_t stars, int32_t maxStars, int32_t destroyedBases) {
    constexpr int32_t ONE_BASE_DESTROY_EXP_CODE = 1, WAR_VICTORY_EXP_CODE = 2, STARS_30_PERCENT_EXP_CODE = 3,
                      STARS_60_PERCENT_EXP_CODE = 4;
    // Whole-number division cuts off the fraction: 7 of 15 stars are 46 percent. A maximum of 0
    // gives 0 instead of a division by zero.
    const int32_t percent = maxStars > 0 ? stars * 100 / maxStars : 0;
    // The shares are tested independently, so with shares of 30 and 60 a result of 65 percent
    // earns both amounts.
    const auto reached = [percent](int32_t share, int32_t code) { return percent >= share ? Worth(code) : 0; };
    return {.ForDestroy = destroyedBases * Worth(ONE_BASE_DESTROY_EXP_CODE),
            .FirstWarExpStars = reached(ConfigConstants::first_war_exp_stars_count, STARS_30_PERCENT_EXP_CODE),
            .SecondWarExpStars = reached(ConfigConstants::second_war_exp_stars_count, STARS_60_PERCENT_EXP_CODE),
            .WarVictory = hasWon ? Worth(WAR_VICTORY_EXP_CODE) : 0};
}

} // namespace orvanta
