/*
 * Holds the data of one battle as plain public fields, which outside code fills and reads. The
 * description at the end of the class lists the fields for generic code that walks them by name.
 * The two overridden methods join a side's name with its user params for display.
 */
#pragma once

#include "engine/base/OrderedMap.h"
#include "sync/records/Badge.h"
#include "sync/records/DeployedUnits.h"
#include "sync/records/IDisplayName.h"
#include "sync/records/UserParams.h"

namespace orvanta {

// One battle between two players, with its replay.
class Attack : public RefCounted, public IDisplayName {
public:
    bool replay_available = false;
    int32_t id = 0;
    std::string ident;
    bool can_revenge = false;
    std::string attacker_uid;
    std::string defender_uid;
    int32_t created_at = 0;
    int32_t replay_day = 0;
    int32_t minerals = 0, uranium = 0, gold_ore = 0;
    int32_t attacker_minerals = 0, attacker_uranium = 0, attacker_gold_ore = 0;
    int32_t fame = 0;
    int32_t fame_for_attacker = 0;
    std::string crystal;
    bool seen = false;
    bool shown = false;
    bool graves_collected = false;
    std::string attacker_name;
    std::string defender_name;
    int32_t attacker_level = 0;
    int32_t attacker_fame = 0;
    int32_t defender_fame = 0;
    int32_t stars = 0;
    int32_t battle_started_at = 0;
    bool attacks_by_us = false;
    // An absent map and an empty one are different states, so test the optional before reading the
    // units.
    std::optional<OrderedMap<std::string, int32_t>> attack_info;           // units by code
    std::optional<OrderedMap<std::string, int32_t>> attack_info_destroyed; // none: nobody knows what was lost
    std::string squad_name;
    Ref<Badge> squad_badge;
    int32_t squad_id = 0;
    bool is_bot = false;
    int32_t damage_percent = 0;
    int32_t squad_lvl = 0;
    int32_t squad_exp = 0;
    // Three states: unset, false and true. Testing the optional itself only tells whether a value
    // is there.
    std::optional<bool> is_checked;
    std::optional<int32_t> tournament_score_delta;
    std::optional<int32_t> defender_tournament_score_delta;
    std::optional<int32_t> tournament_id;
    Ref<UserParams> attacker_user_params;
    Ref<UserParams> defender_user_params;

    // Left out of the description below, so code that walks the described fields does not see it.
    std::vector<Ref<DeployedUnits>> deployed_units; // made by the screens that show it

    std::string GetDisplayAttackerName() const override;
    std::string GetDisplayDefenderName() const override;

    // A new field must be added here by hand to be visible through Boost.Describe; forgetting it
    // gives no compile error, while a listed name that no longer exists does. The empty first list
    // means the base classes are not described.
    BOOST_DESCRIBE_CLASS(Attack, (),
                         (replay_available, id, ident, can_revenge, attacker_uid, defender_uid, created_at, replay_day,
                          minerals, uranium, gold_ore, attacker_minerals, attacker_uranium, attacker_gold_ore, fame,
                          fame_for_attacker, crystal, seen, shown, graves_collected, attacker_name, defender_name,
                          attacker_level, attacker_fame, defender_fame, stars, battle_started_at, attacks_by_us,
                          attack_info, attack_info_destroyed, squad_name, squad_badge, squad_id, is_bot, damage_percent,
                          squad_lvl, squad_exp, is_checked, tournament_score_delta, defender_tournament_score_delta,
                          tournament_id, attacker_user_params, defender_user_params),
                         (), ())
};

} // namespace orvanta
