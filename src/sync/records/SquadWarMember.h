#pragma once

#include "engine/base/Value.h"
#include "sync/records/Badge.h"
#include "sync/records/IDisplayName.h"
#include "sync/records/UserParams.h"

namespace orvanta {

class InstantReplayData;
class SquadInfo;

// One attack of a squad war. The client makes these from the members' results.
class SquadWarAttack : public RefCounted, public IDisplayName {
public:
    std::string ident, attacker_uid, defender_uid;
    int32_t created_at = 0;
    std::string attacker_name, defender_name;
    int32_t stars = 0;
    int32_t max_stars = 0;
    int32_t damage_percent = 0;
    std::string attacker_squad_name;
    Ref<Badge> attacker_squad_badge;
    int32_t attacker_squad_id = 0;
    std::string defender_squad_name;
    Ref<Badge> defender_squad_badge;
    int32_t defender_squad_id = 0;
    int32_t widget_using_type = 0;
    int32_t widget_visual_type = 0;
    Ref<UserParams> attacker_user_params, defender_user_params;

    bool IsOurSquadAttacker = false;

    int32_t GetAttackNewStars() const; // beyond the best earlier attack on the same base
    std::string GetDisplayAttackerName() const override;
    std::string GetDisplayDefenderName() const override;

    BOOST_DESCRIBE_CLASS(SquadWarAttack, (),
                         (ident, attacker_uid, defender_uid, created_at, attacker_name, defender_name, stars, max_stars,
                          damage_percent, attacker_squad_name, attacker_squad_badge, attacker_squad_id,
                          defender_squad_name, defender_squad_badge, defender_squad_id, widget_using_type,
                          widget_visual_type, attacker_user_params, defender_user_params),
                         (), ())
};

// A player in a squad war: his base, and his two attacks with their results.
class SquadWarMember : public RefCounted, public IDisplayName {
public:
    int32_t squad_id = 0;
    int32_t enemy_squad_id = 0;
    int32_t attacks_count = 0;  // made by him
    int32_t defence_status = 0; // stars that the other side has taken from his base
    std::string uid;
    int32_t fame = 0;
    int32_t sort_id = 0;
    int32_t level = 0;
    Ref<UserParams> user_params;
    std::optional<int32_t> type; // SquadMemberRole; read Type()
    bool in_squad = false;
    int32_t cc_level = 0;
    int32_t attack_locked_till = 0; // Unix seconds
    std::string attacker_uid;       // who attacks his base now
    std::optional<bool> online_status;
    bool can_show_live_replay = false;
    int32_t HealthDefence = 0, DamageDefence = 0, AsteroidNumber = 0;
    Handle<orvanta::SquadInfo> SquadInfo; // set by the client
    int32_t member_rank = 0;
    std::string opponent_1_uid;
    int32_t opponent_1_stars = 0;
    int32_t opponent_1_dmg_percent = 0;
    int32_t opponent_1_minerals = 0, opponent_1_uranium = 0, opponent_1_gold_ore = 0;
    std::string opponent_1_ident;
    int32_t opponent_1_replay_created_at = 0;
    std::string opponent_2_uid;
    int32_t opponent_2_stars = 0;
    int32_t opponent_2_dmg_percent = 0;
    int32_t opponent_2_minerals = 0, opponent_2_uranium = 0, opponent_2_gold_ore = 0;
    std::string opponent_2_ident;
    int32_t opponent_2_replay_created_at = 0;
    std::string name;

    int32_t Type() const { return type.value_or(2); } // a recruit unless the server said otherwise
    int32_t mineral_total_loot() const { return opponent_1_minerals + opponent_2_minerals; }
    int32_t uranium_total_loot() const { return opponent_1_uranium + opponent_2_uranium; }
    int32_t gold_ore_total_loot() const { return opponent_1_gold_ore + opponent_2_gold_ore; }
    int32_t best_replay_stars() const { return std::max(opponent_1_stars, opponent_2_stars); }
    int32_t best_replay_damage() const { return std::max(opponent_1_dmg_percent, opponent_2_dmg_percent); }
    const std::string& best_replay_ident() const {
        return opponent_1_stars > opponent_2_stars ? opponent_1_ident : opponent_2_ident;
    }
    int32_t attacks_left() const;
    bool CanAttack(std::string_view player_uid) const; // not attacked by him yet
    bool IsEnemy() const;
    bool UnderAttack() const;
    std::string GetDisplayName() const override;

    // What his base still offers
    std::string GetCommandCenterCode() const;
    Dictionary* GetCommandCenterConfig() const;
    int32_t GetLootByFieldName(std::string_view fieldName) const;
    float GetLootCoefficient(std::string_view fieldName) const;
    int32_t minerals_available() const { return Available("minerals", "squad_war_minerals"); }
    int32_t uranium_available() const { return Available("uranium", "squad_war_uranium"); }
    int32_t gold_ore_available() const { return Available("gold_ore", "squad_war_gold_ore"); }

    // Units that his squad may send him for the war
    int32_t GetDonateMaxLimit() const;
    int32_t GetDonatedCurrentLimit() const;

    // His attacks; `enemy`: he fights for the other side. None when there was no such attack.
    Ref<SquadWarAttack> GetFirstAtack(bool enemy) const;
    Ref<SquadWarAttack> GetSecondAtack(bool enemy) const;
    std::vector<std::string> GetTargets() const;
    void ResetAttackInfo();

    // Attacks on him
    Ref<SquadWarAttack> GetEnemyBestAttack(orvanta::SquadInfo* squadInfo = nullptr) const; // none: our squad
    std::vector<std::string> GetAttackers() const;
    Ref<InstantReplayData> GetInstantReplayData() const; // his battle that can be watched now

    BOOST_DESCRIBE_CLASS(SquadWarMember, (),
                         (squad_id, enemy_squad_id, attacks_count, defence_status, uid, fame, sort_id, level,
                          user_params, type, in_squad, cc_level, attack_locked_till, attacker_uid, online_status,
                          can_show_live_replay, HealthDefence, DamageDefence, AsteroidNumber, member_rank,
                          opponent_1_uid, opponent_1_stars, opponent_1_dmg_percent, opponent_1_minerals,
                          opponent_1_uranium, opponent_1_gold_ore, opponent_1_ident, opponent_1_replay_created_at,
                          opponent_2_uid, opponent_2_stars, opponent_2_dmg_percent, opponent_2_minerals,
                          opponent_2_uranium, opponent_2_gold_ore, opponent_2_ident, opponent_2_replay_created_at,
                          name),
                         (), ())

private:
    struct Result;
    Ref<SquadWarAttack> GetAttack(const Result& result, bool enemy) const;
    int32_t Available(std::string_view resource, std::string_view fieldName) const;
};

} // namespace orvanta
