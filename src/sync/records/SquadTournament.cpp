/*
 * Compares tournament records by content and turns a battle's stars into trophies.
 */
#include "sync/records/SquadTournament.h"

namespace orvanta {

// A missing factor counts as 1. The tolerance is relative: 1 and 1.0000005 differ by less than
// about 1e-6 and are the same. Its tiny lower bound keeps it above zero, or two zeros would fail
// the strict comparison.
static bool SameFactor(const std::optional<float>& a, const std::optional<float>& b) {
    const float x = a.value_or(1), y = b.value_or(1);
    const float tolerance =
        std::max(1e-6f * std::max(std::abs(x), std::abs(y)), 8 * std::numeric_limits<float>::denorm_min());
    return std::abs(x - y) < tolerance;
}

bool SquadTournamentInfo::Equals(const SquadTournamentInfo* p1, const SquadTournamentInfo* p2) {
    if (!p1 || !p2) return p1 == p2;
    const auto facts = [](const SquadTournamentInfo& info) {
        return std::tie(info.id, info.season, info.register_at, info.start_at, info.end_at, info.registered, info.score,
                        info.squad_score, info.place, info.rewards_given);
    };
    return facts(*p1) == facts(*p2) && SameFactor(p1->newbee_multi, p2->newbee_multi) &&
           SameFactor(p1->place_multi, p2->place_multi) && SameFactor(p1->weight_multi, p2->weight_multi);
}

int32_t SquadsTournamentTrophies::GetTournamentScore(int32_t stars) const {
    const int32_t wins[] = {win_1, win_2, win_3, win_4, win_5};
    // Three stars read wins[2], which is win_3.
    return stars >= 1 && stars <= 5 ? wins[stars - 1] : on_lose_attacker_lose;
}

} // namespace orvanta
