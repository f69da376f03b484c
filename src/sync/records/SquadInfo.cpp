/*
 * Answers questions about a squad and its war from the rows held in the record. Lookups search the
 * member lists and give null when nothing fits; the figures are sums over the war rows.
 * ConfigConstants::squad_war_version decides where stars and the result come from: version 2 reads
 * values stored in the records, other versions add up the rows. The attacks are gathered once, on
 * first demand, and kept until ClearAttacks.
 */
#include "sync/records/SquadInfo.h"

#include "config/ConfigConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "features/squad/OnlineStateManager.h"
#include "model/world/LibModel.h"
#include "net/messages/SquadWarMessages.h"

namespace orvanta {

// Compares ids, not pointers, so another record of the same squad counts as ours too.
bool SquadInfo::IsOurSquad() const {
    const Ref<SquadInfo> ours = StaticDependenciesHolder::LibModel->OurSquadInfo();
    return ours && ours->id == id;
}

Ref<SquadMember> SquadInfo::GetSquadMember(std::string_view name) const {
    // The projection reads through each reference, so members must hold no null.
    const auto found = std::ranges::find(members, name, &SquadMember::name);
    return found != members.end() ? *found : nullptr;
}

int32_t SquadInfo::GetOurSquadRole(std::string_view memberName) const {
    const Ref<SquadMember> member = GetSquadMember(memberName);
    return member ? member->type : static_cast<int32_t>(SquadMemberRole::commander);
}

// With forceTournamentMembers the tournament list is used whatever the flags say. Without it, that
// list is used when ForceTournamentInfoGuiMode is set and ForceShowAllSquadMembersInTournament is
// not.
SquadInfo::Members SquadInfo::GetSquadMembers(bool forceTournamentMembers) const {
    if (!forceTournamentMembers && (ForceShowAllSquadMembersInTournament || !ForceTournamentInfoGuiMode)) {
        return members;
    }
    Members list;
    for (const Ref<TournamentSquadMember>& member : tournament_members) {
        // The squad's members are passed along so that one still in the squad comes back as his
        // own record, not as a second one.
        list.push_back(member->GetAsSquadMember(members));
    }
    return list;
}

void SquadInfo::SetSquadForMembers(const Members* list) {
    // A null list means the squad's members; an empty list that is given means nobody.
    for (const Ref<SquadMember>& member : list ? *list : members) member->squad = this;
}

void SquadInfo::RefreshOnlines() const {
    for (const auto& [name, record] : onlines) {
        if (record) OnlineStateManager::Instance().UpdateOnlineState(name, record->online, record->version, false);
    }
}

// The war

static Ref<SquadWarMember> Named(std::string_view name, const SquadInfo::WarMembers& list) {
    const auto found = std::ranges::find(list, name, &SquadWarMember::name);
    return found != list.end() ? *found : nullptr;
}

Ref<SquadWarMember> SquadInfo::GetSquadWarMember(const SquadInfo* squadInfo, bool ourSquadWarMembers,
                                                 std::string_view name) {
    if (!squadInfo) return nullptr;
    return Named(name, ourSquadWarMembers ? squadInfo->squad_war : squadInfo->squad_war_enemy);
}

// One id is tried as name and as uid, so callers need not know which they hold. Null if neither
// fits.
Ref<SquadWarMember> SquadInfo::FindSquadWarMemberByUid(std::string_view id, const WarMembers& list) {
    const auto found = std::ranges::find_if(
        list, [id](const Ref<SquadWarMember>& member) { return member->name == id || member->uid == id; });
    return found != list.end() ? *found : nullptr;
}

Ref<SquadWarMember> SquadInfo::GetOpponentByUid(std::string_view uid) const {
    const Ref<SquadWarMember> enemy = FindSquadWarMemberByUid(uid, squad_war_enemy);
    return enemy ? enemy : FindSquadWarMemberByUid(uid, squad_war);
}

void SquadInfo::UpdateSquadWarMembersOnBattle(const Halvex::SquadWarBattleResponse& battle) {
    // The war is over, or not loaded yet.
    if (squad_war.empty() || squad_war_enemy.empty()) return;
    const std::string defender = battle.DefenderName.ToString();
    // The defender may be on either side; our rows are searched first. The battle is dropped if
    // the name is in neither list.
    Ref<SquadWarMember> member = Named(defender, squad_war);
    if (!member) member = Named(defender, squad_war_enemy);
    if (!member) return;
    member->attacker_uid = battle.AttackerName.ToString();
    member->attack_locked_till = static_cast<int32_t>(battle.DefenderLockedTill.UnixSeconds());
    // Asked after the attacker and the lock are stored, so that UnderAttack works on the values of
    // this battle.
    member->can_show_live_replay = battle.CanShowLiveReplay && member->UnderAttack();
}

ButtleResult SquadInfo::GetSquadWarResult() const {
    if (ConfigConstants::squad_war_version == 2) {
        // While no status is set, both comparisons are false and the result is a draw.
        if (SquadWarStatus == SquadWarResultStatus::WON) return ButtleResult::Victory;
        return SquadWarStatus == SquadWarResultStatus::LOST ? ButtleResult::Defeated : ButtleResult::Draw;
    }
    const int32_t lead = GetOurSquadCurrentStars() - GetEnemySquadCurrentStars();
    return lead > 0 ? ButtleResult::Victory : lead < 0 ? ButtleResult::Defeated : ButtleResult::Draw;
}

const SquadInfo::Attacks& SquadInfo::GetAttacks() {
    // The exchange sets the flag and tests its former value, so the rows are gathered on the first
    // call alone. Later changes to the rows do not add or remove attacks until ClearAttacks is
    // called.
    if (!std::exchange(_attacksBuilt, true)) {
        AddSquadWarAttacks(squad_war, _attacks, false);
        AddSquadWarAttacks(squad_war_enemy, _attacks, true);
        // Attacks of the same moment keep the order of gathering: ours before the enemy's, a
        // member's first before his second.
        std::ranges::stable_sort(_attacks, std::greater(), &SquadWarAttack::created_at);
    }
    return _attacks;
}

// Both must be reset: with the flag left set, GetAttacks would go on returning the emptied list.
void SquadInfo::ClearAttacks() {
    _attacks.clear();
    _attacksBuilt = false;
}

// Appends without sorting or clearing. Null rows are logged and skipped; a missing first or second
// attack is skipped silently.
void SquadInfo::AddSquadWarAttacks(const WarMembers& members, Attacks& attacks, bool enemy) {
    for (const Ref<SquadWarMember>& member : members) {
        if (!member) {
            zoLog::Error("SquadInfo", "AddSquadWarAttacks -> squadwarMembers[i] is null");
            continue;
        }
        for (const Ref<SquadWarAttack>& attack : {member->GetFirstAtack(enemy), member->GetSecondAtack(enemy)}) {
            if (attack) attacks.push_back(attack);
        }
    }
}

static std::string StateKey(size_t attacks, SquadWarState state) {
    return Format("{0}.{1}", attacks, state);
}

// Two attacks in an active war give "2.active". The number comes from the kept list, so it moves
// after ClearAttacks, while the state is read afresh.
std::string SquadInfo::GetAttacksAndStateKey() {
    return StateKey(GetAttacks().size(), squad_war_state);
}

std::string SquadInfo::GetAttacksAndStateEmptyKey() {
    return StateKey(0, SquadWarState::preparing);
}

// Figures

static int32_t Sum(const SquadInfo::WarMembers& list, const auto& figure) {
    int32_t sum = 0;
    // std::invoke accepts a field pointer as well as a lambda, so plain fields need no wrapper.
    // Rows must not be null here.
    for (const Ref<SquadWarMember>& member : list) sum += std::invoke(figure, *member);
    return sum;
}

static float Average(int32_t total, int32_t attacks) {
    // No attacks give 0 instead of a division by zero; 3 stars in 2 attacks give 1.5.
    return attacks == 0 ? 0 : static_cast<float>(total) / static_cast<float>(attacks);
}

int32_t SquadInfo::GetOurSquadCurrentStars() const {
    // Outside version 2 our stars are read from the enemy's rows, since a row's defence_status
    // tells what was taken from that base.
    return ConfigConstants::squad_war_version == 2 ? SquadWarStars.AsPrimitive() : GetDefenceStatusSum(squad_war_enemy);
}

int32_t SquadInfo::GetEnemySquadCurrentStars() const {
    if (ConfigConstants::squad_war_version != 2) return GetDefenceStatusSum(squad_war);
    // Without an enemy squad record its stars count as 0.
    return enemy_squad ? enemy_squad->SquadWarStars.AsPrimitive() : 0;
}

int32_t SquadInfo::GetDefenceStatusSum(const WarMembers& list) {
    return Sum(list, &SquadWarMember::defence_status);
}

int32_t SquadInfo::GetDestroyedBasesCount(const WarMembers& list) {
    // The comparison counts as 1 or 0, so this is the number of bases that lost at least one star.
    return Sum(list, [](const SquadWarMember& member) { return member.defence_status > 0; });
}

int32_t SquadInfo::GetTotalAttacks(const WarMembers& list) {
    return Sum(list, &SquadWarMember::attacks_count);
}

int32_t SquadInfo::GetOurMaxAttacks() const {
    return static_cast<int32_t>(squad_war.size()) * ConfigConstants::squad_war_max_attacks_count;
}

int32_t SquadInfo::GetEnemyMaxAttacks() const {
    return static_cast<int32_t>(squad_war_enemy.size()) * ConfigConstants::squad_war_max_attacks_count;
}

int32_t SquadInfo::GetTotalVictoriousAttacks(const WarMembers& list) {
    return Sum(list, [](const SquadWarMember& member) {
        // Each row adds 0, 1 or 2: one for each of its two attacks that brought a star.
        return (member.opponent_1_stars > 0) + (member.opponent_2_stars > 0);
    });
}

int32_t SquadInfo::GetTotalDamagePercent(const WarMembers& list) {
    return Sum(list, [](const SquadWarMember& member) {
        // A sum, not a mean, so 60 and 80 percent give 140; the averages divide it by the number
        // of attacks.
        return member.opponent_1_dmg_percent + member.opponent_2_dmg_percent;
    });
}

float SquadInfo::GetOurAverageNewStarsPerAttack() const {
    return Average(GetOurSquadCurrentStars(), GetOurTotalAttacks());
}

float SquadInfo::GetEnemyAverageNewStarsPerAttack() const {
    return Average(GetEnemySquadCurrentStars(), GetEnemyTotalAttacks());
}

float SquadInfo::GetOurAverageDmgPerAttack() const {
    return Average(GetTotalDamagePercent(squad_war), GetOurTotalAttacks());
}

float SquadInfo::GetEnemyAverageDmgPerAttack() const {
    // A row holds the damage its own member dealt, so the enemy's average uses the enemy's rows
    // for both numbers.
    return Average(GetTotalDamagePercent(squad_war_enemy), GetEnemyTotalAttacks());
}

int32_t SquadInfo::GetTotalMineralsLoot() const {
    return Sum(squad_war, &SquadWarMember::mineral_total_loot);
}

int32_t SquadInfo::GetTotalUraniumLoot() const {
    return Sum(squad_war, &SquadWarMember::uranium_total_loot);
}

int32_t SquadInfo::GetTotalGoldOreLoot() const {
    return Sum(squad_war, &SquadWarMember::gold_ore_total_loot);
}

} // namespace orvanta
