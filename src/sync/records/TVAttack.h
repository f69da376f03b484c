/*
 * Describes one replay in a list of public battles: who fought, with which squads and units, and
 * how it ended. The described fields can be read and written by way of their names, while
 * deployed_units is filled later by screens. Through IDisplayName, code can ask for the names to
 * show without knowing that it holds a TVAttack.
 */
#pragma once

#include "engine/base/OrderedMap.h"
#include "sync/records/Badge.h"
#include "sync/records/DeployedUnits.h"
#include "sync/records/IDisplayName.h"
#include "sync/records/UserParams.h"

namespace orvanta {

class HeroData : public RefCounted {
public:
    int32_t hero_id = 0;
    int32_t code = 0;
    int32_t skin = 0;

    BOOST_DESCRIBE_CLASS(HeroData, (), (hero_id, code, skin), (), ())
};

// A public replay that is worth watching.
class TVAttack : public RefCounted, public IDisplayName {
public:
    std::string ident;
    std::string attacker_uid;
    std::string defender_uid;
    Ref<Badge> attacker_squad_badge;
    Ref<Badge> defender_squad_badge;
    std::string attacker_squad_name;
    std::string defender_squad_name;
    std::string attacker_name;
    std::string defender_name;
    int32_t attacker_squad_id = 0, defender_squad_id = 0;
    int32_t attacker_squad_lvl = 0, defender_squad_lvl = 0;
    int32_t battle_started_at = 0;
    // Optional, so test it before use. The same codes are the keys of the table below, which lets
    // losses be set against the units that were used.
    std::optional<OrderedMap<std::string, int32_t>> attack_info;           // units by code
    // Do not replace none with an empty table: that would turn "unknown" into a statement that no
    // losses are listed.
    std::optional<OrderedMap<std::string, int32_t>> attack_info_destroyed; // none: nobody knows what was lost
    bool new_attack = false;
    bool viewed = false;
    int32_t sharing_count = 0;
    int32_t view_count = 0;
    int32_t top_rank_attacker = 0, top_rank_defender = 0;
    int32_t defender_fame = 0, attacker_fame = 0;
    int32_t defender_cc_level = 0;
    int32_t uranium = 0, minerals = 0, gold_ore = 0;
    // Plain lists, unlike the optional tables above: an absent key and an empty list look the same
    // here and in heroes_full.
    std::vector<int32_t> heroes;
    std::vector<Ref<HeroData>> heroes_full;
    int32_t walls_main_lvl = 0;
    int32_t walls_main_lvl_cnt = 0;
    int32_t walls_total_cnt = 0;
    int32_t damage_percent = 0;
    int32_t fame = 0;
    int32_t stars = 0;
    int32_t ai_version = 0;
    // Starts at 1, so an entry that came without a page belongs to the first one.
    int32_t current_page = 1; // of the list it belongs to
    Ref<UserParams> attacker_user_params;
    Ref<UserParams> defender_user_params;
    // Optional because 0 is a possible score: none means that no score was given. The same holds
    // for the defender's below.
    std::optional<int32_t> tournament_score;
    std::optional<int32_t> defender_tournament_score;

    // Left out of the description below on purpose of its origin: it does not come with the
    // record, and code that walks the description neither fills nor writes it.
    std::vector<Ref<DeployedUnits>> deployed_units; // made by the screens that show it

    std::string GetDisplayAttackerName() const override;
    std::string GetDisplayDefenderName() const override;

    // A field that the server sends must be listed here too, under exactly the name it is declared
    // with.
    BOOST_DESCRIBE_CLASS(TVAttack, (),
                         (ident, attacker_uid, defender_uid, attacker_squad_badge, defender_squad_badge,
                          attacker_squad_name, defender_squad_name, attacker_name, defender_name, attacker_squad_id,
                          defender_squad_id, attacker_squad_lvl, defender_squad_lvl, battle_started_at, attack_info,
                          attack_info_destroyed, new_attack, viewed, sharing_count, view_count, top_rank_attacker,
                          top_rank_defender, defender_fame, attacker_fame, defender_cc_level, uranium, minerals,
                          gold_ore, heroes, heroes_full, walls_main_lvl, walls_main_lvl_cnt, walls_total_cnt,
                          damage_percent, fame, stars, ai_version, current_page, attacker_user_params,
                          defender_user_params, tournament_score, defender_tournament_score),
                         (), ())
};

} // namespace orvanta
