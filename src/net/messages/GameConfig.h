/*
 * Holds server settings as three nested structs, each wrapped in an optional so that a missing
 * section can be told from one full of zeros. DataNames gives the outside names, so the prizes are
 * found under top_challenges, squads_biweekly, prizes.
 */
#pragma once

#include "net/messages/Message.h"

namespace orvanta::Halvex {

struct SquadsBiweeklyConfig {
    int32_t DaysBetween = 0;
    int32_t NumberOfSeasons = 0;
    std::optional<std::vector<int32_t>> Prizes;
    int32_t SquadsToShowMessages = 0;
    // The first text of each pair repeats the member's name, so a renamed member needs its pair
    // and its description changed too.
    static constexpr DataName DataNames[] = {{"DaysBetween", "days_between"},
                                             {"NumberOfSeasons", "number_of_seasons"},
                                             {"Prizes", "prizes"},
                                             {"SquadsToShowMessages", "squads_to_show_messages"}};
};
BOOST_DESCRIBE_STRUCT(SquadsBiweeklyConfig, (), (DaysBetween, NumberOfSeasons, Prizes, SquadsToShowMessages))

struct GameConfigTopChallengesConfig {
    std::optional<SquadsBiweeklyConfig> SquadsBiweekly;
    static constexpr DataName DataNames[] = {{"SquadsBiweekly", "squads_biweekly"}};
};
BOOST_DESCRIBE_STRUCT(GameConfigTopChallengesConfig, (), (SquadsBiweekly))

struct GameConfig {
    std::optional<GameConfigTopChallengesConfig> GameConfigTopChallenges;
    static constexpr DataName DataNames[] = {{"GameConfigTopChallenges", "top_challenges"}};
};
BOOST_DESCRIBE_STRUCT(GameConfig, (), (GameConfigTopChallenges))

} // namespace orvanta::Halvex
