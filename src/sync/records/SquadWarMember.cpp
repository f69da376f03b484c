/*
 * Works out what a squad war member can still do, what his base still offers, and which attacks he
 * made or suffered. His own attacks are built on demand from the two result slots in his record,
 * and attacks on him are found by scanning the attack list of a squad. Most of this reads shared
 * state through Holder and OnlineStateManager, so answers can change between calls. Without our
 * squad in LibModel, the lookups that rely on it give null, an empty list or 0.
 */
#include "sync/records/SquadWarMember.h"

#include "config/ConfigConstants.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/squad/OnlineStateManager.h"
#include "model/world/LibModel.h"
#include "sync/records/SquadInfo.h"

namespace orvanta {

static Ref<SquadInfo> OurSquad() {
    return Holder::LibModel->OurSquadInfo();
}

int32_t SquadWarMember::attacks_left() const {
    const int32_t most = ConfigConstants::squad_war_max_attacks_count;
    // With a limit of 2, one attack made leaves 1 and three leave 0. The inner max keeps the upper
    // bound from falling below 0, because std::clamp is undefined when its bounds are reversed.
    return std::clamp(most - attacks_count, 0, std::max(0, most));
}

bool SquadWarMember::CanAttack(std::string_view player_uid) const {
    return opponent_1_uid != player_uid && opponent_2_uid != player_uid;
}

bool SquadWarMember::IsEnemy() const {
    const Ref<SquadBasicInfo>& ours = Holder::LibModel->m_ourSquadBasicInfo;
    // As long as our own squad is unknown, nobody counts as an enemy.
    return ours && ours->id != squad_id;
}

std::string SquadWarMember::GetDisplayName() const {
    return UserParams::NameWithTag(user_params, name);
}

// Loot

std::string SquadWarMember::GetCommandCenterCode() const {
    static constexpr std::string_view first = "40101";
    if (cc_level == 0) return std::string(first);
    // Level 7 gives 40107. The code is used only if the config has that item and its level is also
    // 7; otherwise the code of the first level is returned.
    const int32_t code = 40100 + cc_level;
    const Dictionary* item = Holder::ConfigQueryHelpers->GetConfigItemByCode(code);
    const bool matches = item && ConfigLoader::GetValueFromConfig<int32_t>(item, "level") == cc_level;
    return matches ? std::to_string(code) : std::string(first);
}

Dictionary* SquadWarMember::GetCommandCenterConfig() const {
    return Holder::ConfigQueryHelpers->GetConfigItemByCode(GetCommandCenterCode());
}

int32_t SquadWarMember::GetLootByFieldName(std::string_view fieldName) const {
    return ConfigLoader::GetValueFromConfig<int32_t>(GetCommandCenterConfig(), fieldName);
}

float SquadWarMember::GetLootCoefficient(std::string_view fieldName) const {
    if (ConfigConstants::squad_war_version != 2) return 1;
    const Dictionary* loot = Holder::ConfigLoader->Section({"SquadWar", "Rewards", "Battle", "Loot"});
    // The config holds a percentage, so 50 becomes 0.5. A missing entry counts as 100 and leaves
    // the loot whole, as does a war version other than 2.
    return static_cast<float>(ConfigLoader::GetValueFromConfigWithDefault<int32_t>(loot, fieldName, 100)) * 0.01f;
}

int32_t SquadWarMember::Available(std::string_view resource, std::string_view fieldName) const {
    // Fractions are dropped: half of 1001 gives 500.
    return static_cast<int32_t>(
        std::floor(GetLootCoefficient(resource) * static_cast<float>(GetLootByFieldName(fieldName))));
}

// Donations

int32_t SquadWarMember::GetDonateMaxLimit() const {
    const Ref<OnlineAndVersion> record = OnlineStateManager::Instance().GetOnlineByNameOrUid(name, uid);
    return record ? record->GetTotalLimit(true) : 0;
}

int32_t SquadWarMember::GetDonatedCurrentLimit() const {
    const Ref<OnlineAndVersion> record = OnlineStateManager::Instance().GetOnlineByNameOrUid(name, uid);
    // What was donated is the total minus what is left: 30 in total with 10 left gives 20.
    return record ? record->GetTotalLimit(true) - record->GetLimitLeft(true) : 0;
}

// His attacks

struct SquadWarMember::Result {
    const std::string &opponent, &ident;
    int32_t createdAt, stars, damagePercent;
};

Ref<SquadWarAttack> SquadWarMember::GetFirstAtack(bool enemy) const {
    return GetAttack(
        {opponent_1_uid, opponent_1_ident, opponent_1_replay_created_at, opponent_1_stars, opponent_1_dmg_percent},
        enemy);
}

Ref<SquadWarAttack> SquadWarMember::GetSecondAtack(bool enemy) const {
    return GetAttack(
        {opponent_2_uid, opponent_2_ident, opponent_2_replay_created_at, opponent_2_stars, opponent_2_dmg_percent},
        enemy);
}

Ref<SquadWarAttack> SquadWarMember::GetAttack(const Result& result, bool enemy) const {
    // An empty opponent uid means that the slot is unused, and then our squad isn't fetched at
    // all. The opponent must also be found, as his name, tag data and stars are needed below.
    const Ref<orvanta::SquadInfo> ours = result.opponent.empty() ? nullptr : OurSquad();
    const Ref<SquadWarMember> opponent = ours ? ours->GetOpponentByUid(result.opponent) : nullptr;
    if (!opponent) return nullptr;

    auto attack = New<SquadWarAttack>();
    attack->ident = result.ident;
    attack->attacker_uid = name;
    attack->defender_uid = result.opponent;
    attack->created_at = result.createdAt;
    attack->attacker_name = name;
    attack->attacker_user_params = user_params;
    attack->defender_name = opponent->name;
    attack->defender_user_params = opponent->user_params;
    attack->stars = result.stars;
    attack->max_stars = opponent->defence_status;
    attack->damage_percent = result.damagePercent;
    attack->attacker_squad_id = squad_id;
    attack->defender_squad_id = enemy_squad_id;

    const Ref<orvanta::SquadInfo>& other = ours->enemy_squad;
    // Names and badges are first filled in as if our squad attacked, then swapped for an enemy
    // attacker. The squad ids need no swap, since they come from this member's own record.
    attack->attacker_squad_name = ours->name;
    attack->attacker_squad_badge = ours->badge;
    attack->defender_squad_name = other ? other->name : "";
    attack->defender_squad_badge = other && other->badge ? other->badge : Badge::GetDefaultBage();
    if (enemy) {
        std::swap(attack->attacker_squad_name, attack->defender_squad_name);
        std::swap(attack->attacker_squad_badge, attack->defender_squad_badge);
    }
    return attack;
}

std::vector<std::string> SquadWarMember::GetTargets() const {
    std::vector<std::string> targets;
    for (const std::string& uid : {opponent_1_uid, opponent_2_uid}) {
        if (!uid.empty()) targets.push_back(uid);
    }
    return targets;
}

// The uid alone marks a slot as used. Once it is empty, GetAttack returns null and GetTargets
// skips the slot, though the old results and attacks_count stay.
void SquadWarMember::ResetAttackInfo() {
    opponent_1_uid.clear();
    opponent_2_uid.clear();
}

// Attacks on him

Ref<SquadWarAttack> SquadWarMember::GetEnemyBestAttack(orvanta::SquadInfo* squadInfo) const {
    const Ref<orvanta::SquadInfo> squad = squadInfo ? Ref(squadInfo) : OurSquad();
    Ref<SquadWarAttack> best;
    if (!squad) return best;
    for (const Ref<SquadWarAttack>& attack : squad->GetAttacks()) {
        if (attack->defender_name != name) continue;
        // Stars decide first and damage breaks a tie: 2 stars with 50 percent beat 1 star with 99,
        // but lose to 2 stars with 75. On a full tie the attack listed first stays.
        if (!best || std::pair(attack->stars, attack->damage_percent) > std::pair(best->stars, best->damage_percent)) {
            best = attack;
        }
    }
    return best;
}

std::vector<std::string> SquadWarMember::GetAttackers() const {
    std::vector<std::string> attackers;
    if (const Ref<orvanta::SquadInfo> squad = OurSquad()) {
        for (const Ref<SquadWarAttack>& attack : squad->GetAttacks()) {
            if (attack->defender_name == name) attackers.push_back(attack->attacker_uid);
        }
    }
    return attackers;
}

Ref<InstantReplayData> SquadWarMember::GetInstantReplayData() const {
    const Ref<orvanta::SquadInfo> squad = OurSquad();
    if (!squad || squad->squad_war_enemy.empty()) return nullptr;
    // Only our members are asked for a replay, but the player may be on either side of it, so this
    // also finds the battle of an enemy. The first match wins.
    for (const Ref<SquadWarMember>& member : squad->squad_war) {
        const auto replay = OnlineStateManager::Instance().GetInstantReplaySquadwarData(member->name, member->uid);
        if (replay && (replay->Defender == name || replay->Attacker == name)) return replay;
    }
    return nullptr;
}

bool SquadWarMember::UnderAttack() const {
    const Ref<InstantReplayData> replay = GetInstantReplayData();
    // A replay in which he is the attacker doesn't count.
    return replay && replay->Defender == name;
}

int32_t SquadWarAttack::GetAttackNewStars() const {
    // An attack without stars can't add any, so the squad isn't fetched for it.
    const Ref<SquadInfo> squad = stars > 0 ? OurSquad() : nullptr;
    if (!squad) return 0;
    int32_t best = 0;
    for (const Ref<SquadWarAttack>& other : squad->GetAttacks()) {
        // An attack made in the same second isn't earlier. With 3 stars now and 2 as the earlier
        // best, 1 is new; with 3 before, none is.
        const bool isEarlier = other->ident != ident && other->created_at < created_at;
        if (isEarlier && other->defender_uid == defender_uid) best = std::max(best, other->stars);
    }
    return std::max(0, stars - best);
}

std::string SquadWarAttack::GetDisplayAttackerName() const {
    return UserParams::NameWithTag(attacker_user_params, attacker_name);
}

std::string SquadWarAttack::GetDisplayDefenderName() const {
    return UserParams::NameWithTag(defender_user_params, defender_name);
}

} // namespace orvanta
