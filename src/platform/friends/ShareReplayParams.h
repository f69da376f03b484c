#pragma once

#include "engine/base/Ref.h"
#include "sync/records/Badge.h"
#include "sync/records/UserParams.h"

namespace orvanta {

struct ShareReplayParams { // a replay that the player wants to share
    std::string attacker_name, defender_name;
    Ref<UserParams> attacker_user_params, defender_user_params;
    std::string replay_ident, opponent_squad;
    Ref<Badge> opponent_squad_badge;
    int32_t stars = 0, fame_count = 0, damage_percent = 0;
    bool is_attack = false; // the player was the attacker
    bool squad_war_replay = false;
    bool share_any_squad = false; // the player may give it to his squad although he took no part

    std::string GetDisplayAttackerName() const;
    std::string GetDisplayDefenderName() const;
};

} // namespace orvanta
