/*
 * Holds the two records that tell a watcher of a battle: BattleData gives the whole at the start,
 * BattleUpdateData what follows. The fields are plain and are listed for Boost.Describe, so that
 * they can be read and written by name. Renaming a field therefore changes the message itself, and
 * clients with another spelling would no longer find it.
 */
#pragma once

#include "engine/base/Describe.h"
#include "sync/records/Badge.h"
#include "sync/records/SquadTournament.h"
#include "sync/records/SystemResponse.h"
#include "sync/records/UserParams.h"

namespace orvanta {

// What other players' clients know of a battle that they watch. The names are those of the JSON that travels.
class BattleData {
public:
    std::string attacker_name;
    // May be empty. Copying a BattleData shares the record behind the Ref, so a change made
    // through one copy shows in the other.
    Ref<UserParams> attacker_user_params;
    std::optional<std::string> attacker_squad_name; // none without a squad, as the badge
    int32_t attacker_level = 0, attacker_squad_level = 0, attacker_fame = 0;
    Ref<Badge> attacker_badge;
    std::string defender_name;
    Ref<UserParams> defender_user_params;
    std::optional<std::string> defender_squad_name;
    int32_t defender_level = 0, defender_squad_level = 0, defender_fame = 0;
    Ref<Badge> defender_badge;
    bool full_log = false; // the battle has ended
    int32_t replay_length = 0, replay_fixed_collect = 0;
    std::optional<std::string> defender_world_stringified, attacker_world_stringified;
    int32_t defender_world_id = 0;
    bool is_squadwar = false;
    // A text that holds JSON of its own: after the record is read, it has to be parsed once more.
    std::optional<std::string> deploy_log; // JSON
    int32_t deploy_log_size = 0;
    // The braces set it to zero; without them a fresh record would hold an undefined value.
    EBattleType battle_type{};
    // Optional, to keep none apart from 0, which the plain numbers here can't do.
    std::optional<int32_t> squadwar_id;
    int32_t scan_started_at = 0;
    std::optional<int32_t> attacker_last_top_place, defender_last_top_place;
    int32_t mission = 0, asteroid_id = 0;
    Ref<SquadsTournamentsData> squad_tournament;
    Ref<Dictionary> waypoints; // of the camera, by milliseconds

    // Has to name each field above. One that is left out still compiles, but code that goes by the
    // description doesn't see it.
    BOOST_DESCRIBE_CLASS(BattleData, (),
                         (attacker_name, attacker_user_params, attacker_squad_name, attacker_level,
                          attacker_squad_level, attacker_fame, attacker_badge, defender_name, defender_user_params,
                          defender_squad_name, defender_level, defender_squad_level, defender_fame, defender_badge,
                          full_log, replay_length, replay_fixed_collect, defender_world_stringified,
                          attacker_world_stringified, defender_world_id, is_squadwar, deploy_log, deploy_log_size,
                          battle_type, squadwar_id, scan_started_at, attacker_last_top_place, defender_last_top_place,
                          mission, asteroid_id, squad_tournament, waypoints),
                         (), ())
};

class BattleUpdateData { // what was added since the last one
public:
    std::optional<std::string> new_deploy_log; // JSON
    int32_t deploy_log_size = 0, new_deploy_log_size = 0;
    int32_t replay_length = 0;
    bool full_log = false;
    int32_t replay_fixed_collect = 0;
    bool is_squadwar = false;
    // One point, where BattleData has the dictionary of them.
    Value waypoint; // of the camera, when it has moved
    int32_t fame = 0;
    std::optional<int32_t> tournament_score;

    // To be kept in step with the fields, as in BattleData.
    BOOST_DESCRIBE_CLASS(BattleUpdateData, (),
                         (new_deploy_log, deploy_log_size, new_deploy_log_size, replay_length, full_log,
                          replay_fixed_collect, is_squadwar, waypoint, fame, tournament_score),
                         (), ())
};

} // namespace orvanta
