/*
 * Holds the plain records of the squad tournament: which tournaments exist, the facts of one, our
 * squad's running and former one, and what battles are worth. The BOOST_DESCRIBE_CLASS lists
 * repeat the fields by hand, so a new field must be added there too, or code that walks the
 * descriptions won't see it.
 */
#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

// Which tournaments there are.
class SquadTournament : public RefCounted {
public:
    std::optional<int32_t> tournamentId, previousTournamentId;
    std::string updatedAt;

    BOOST_DESCRIBE_CLASS(SquadTournament, (), (tournamentId, previousTournamentId, updatedAt), (), ())
};

class SquadTournamentInfo : public RefCounted {
public:
    int32_t id = 0;
    int32_t season = 0;
    int32_t register_at = 0;
    int32_t start_at = 0;
    int32_t end_at = 0;
    bool registered = false;
    // These three may be absent, and Equals treats absent as different from 0.
    std::optional<int32_t> score;
    std::optional<int32_t> squad_score;
    std::optional<int32_t> place;
    bool rewards_given = false;
    // For Equals an absent factor is the same as 1.
    std::optional<float> newbee_multi;
    std::optional<float> place_multi;
    std::optional<float> weight_multi;

    // Two nulls are equal; a null and a record are not.
    static bool Equals(const SquadTournamentInfo* p1, const SquadTournamentInfo* p2);

    BOOST_DESCRIBE_CLASS(SquadTournamentInfo, (),
                         (id, season, register_at, start_at, end_at, registered, score, squad_score, place,
                          rewards_given, newbee_multi, place_multi, weight_multi),
                         (), ())
};

// Our squad in the running and in the former tournament.
class SquadsTournamentsData : public RefCounted {
public:
    Ref<SquadTournamentInfo> current, last;
    std::optional<int32_t> best_squad_user_place, best_squad_id;

    BOOST_DESCRIBE_CLASS(SquadsTournamentsData, (), (current, last, best_squad_user_place, best_squad_id), (), ())
};

// What a battle is worth in the tournament, by its stars.
class SquadsTournamentTrophies : public RefCounted {
public:
    int32_t win_1 = 0;
    int32_t win_2 = 0;
    int32_t win_3 = 0;
    int32_t win_4 = 0;
    int32_t win_5 = 0;
    // Given for any star count outside 1 to 5, so also for 0.
    int32_t on_lose_attacker_lose = 0;

    int32_t GetTournamentScore(int32_t stars) const;

    BOOST_DESCRIBE_CLASS(SquadsTournamentTrophies, (), (win_1, win_2, win_3, win_4, win_5, on_lose_attacker_lose), (),
                         ())
};

} // namespace orvanta
