/*
 * Turns a season's number into the address, scale and offset of its logo. All of them go through
 * GetMappedSeasonForLogo, so a season that reuses a logo also reuses its placement. Logos absent
 * from a table get the default.
 */
#include "features/pass/BattlePassLogoHelper.h"

#include "config/ConfigConstants.h"
#include "engine/base/text/FormatOrAsIs.h"

namespace orvanta {

using Values = std::map<int32_t, float>; // by the logo's number

static const Values SeasonLogoScales{{1, 0.8f}, {8, 1.1f}, {10, 0.8f}, {11, 0.84f}, {12, 0.84f}};
static const Values ThisSeasonLogoOffsets{{1, -67.5f}, {3, -30},  {4, -42.5f}, {5, -39.5f}, {6, -62},
                                          {8, -32},    {10, -75}, {11, -62},   {12, -60}};
static const Values NextSeasonLogoOffsets{{1, 75}, {2, 40},    {3, 56.5f},  {4, 52.5f}, {5, 72.5f},
                                          {7, 52}, {9, 52.5f}, {10, 72.5f}, {11, 70},   {12, 73}};

static float ValueOf(const Values& values, int32_t season, float missing) {
    const auto found = values.find(BattlePassLogoHelper::GetMappedSeasonForLogo(season));
    return found == values.end() ? missing : found->second;
}

int32_t BattlePassLogoHelper::GetMappedSeasonForLogo(int32_t season) {
    // Seasons count from 1, so one is taken off before the remainder and added after it: with 12
    // logos, season 12 stays 12 and season 13 becomes 1. A count of 0 would divide by zero, so the
    // season is returned unchanged.
    const int32_t count = ConfigConstants::orvanta_pass_season_logos_count;
    return count == 0 ? season : (season - 1) % count + 1;
}

std::string BattlePassLogoHelper::GetSeasonLogoUrl(int32_t season) {
    return FormatOrAsIs(ConfigConstants::pass_season_logo_url_format, GetMappedSeasonForLogo(season));
}

float BattlePassLogoHelper::GetSeasonLogoScale(int32_t season) {
    return ValueOf(SeasonLogoScales, season, 1);
}

float BattlePassLogoHelper::GetSeasonLogoOffset(int32_t season, bool thisSeason) {
    return thisSeason ? ValueOf(ThisSeasonLogoOffsets, season, DefaultThisSeasonOffset)
                      : ValueOf(NextSeasonLogoOffsets, season, DefaultNexSeasonOffset);
}

} // namespace orvanta
