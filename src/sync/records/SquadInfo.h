/*
 * Describes a squad as record and as source of what screens show: its members, its war and the
 * figures of both. The data fields are public and described for reflection, while the list of
 * attacks is private and built from the two war lists when first asked for. Static methods work on
 * lists given to them, so the same orders and sums serve either squad. Whoever changes the war
 * rows must call ClearAttacks before the attacks reflect it.
 */
#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/base/OrderedMap.h"
#include "net/messages/SquadWarResultStatus.h"
#include "net/messages/ValueObjects.h"
#include "sync/records/SquadMember.h"
#include "sync/records/SquadWarMember.h"
#include "sync/records/SquadWarState.h"

namespace orvanta {

namespace Halvex {
// Declared without its fields, which is enough for the reference taken below.
struct SquadWarBattleResponse;
}

enum class SquadWarVisualStates : int32_t { // what a squad war screen shows
    None,
    DontParticipateNotInSquad,
    DontParticipateByMm,
    EnemyNotFound,
    Preparing,
    Active,
    CalculatingResults,
    Truce,
    NoSquadWarData
};
BOOST_DESCRIBE_ENUM(SquadWarVisualStates, None, DontParticipateNotInSquad, DontParticipateByMm, EnemyNotFound,
                    Preparing, Active, CalculatingResults, Truce, NoSquadWarData)

enum class ButtleResult : int32_t { Draw, Victory, Defeated };
// Draw is the zero value, so a value-initialised result is a draw.
BOOST_DESCRIBE_ENUM(ButtleResult, Draw, Victory, Defeated)

class Onlines : public RefCounted { // the online record of one member
public:
    Ref<Dictionary> online;
    // Handed on together with `online` by RefreshOnlines.
    int32_t version = 0;

    BOOST_DESCRIBE_CLASS(Onlines, (), (online, version), (), ())
};

// Our squad in short.
class SquadBasicInfo : public RefCounted {
public:
    int32_t id = 0;
    std::string name;
    Ref<Badge> badge;
    int32_t role = 0; // ours: SquadMemberRole
    int32_t lvl = 0;
    int32_t exp = 0;
    SquadWarState squad_war_state{};
    int32_t last_matchmaking_run = 0;
    int32_t events_counter = 0;

    BOOST_DESCRIBE_CLASS(SquadBasicInfo, (),
                         (id, name, badge, role, lvl, exp, squad_war_state, last_matchmaking_run, events_counter), (),
                         ())
};

// A squad with its members and, while there is one, its war. Our own stands in the world model; many figures of a war
// are those of our squad, whatever record they are asked of.
class SquadInfo : public RefCounted, public IScrollItemData {
public:
    int32_t id = 0;
    std::string name;
    std::string description;
    int32_t type = 0;
    int32_t members_count = 0;
    Ref<Badge> badge;
    int32_t lvl = 0;
    int32_t exp = 0;
    int32_t min_fame = 0;
    int32_t total_fame = 0;
    int32_t old_total_fame = 0;
    int32_t place = 0;
    int32_t old_place = 0;
    std::vector<Ref<SquadMember>> members;
    // May name players who have left the squad; GetSquadMembers turns these rows into SquadMember
    // records.
    std::vector<Ref<TournamentSquadMember>> tournament_members;
    int32_t widget_using_type = 0;
    int32_t widget_visual_type = 0;
    bool selected = false;
    int32_t squad_war_id = 0;
    bool is_favorite = false;
    std::string info_message;
    int32_t last_matchmaking_run = 0;
    SquadWarState squad_war_state{};
    std::optional<SquadWarVisualStates> OverridenVisualState;
    int32_t squad_war_cooldown = 0;
    Halvex::SquadExp SquadWarExp;
    Halvex::Stars SquadWarStars;
    Halvex::Health SquadWarHealth;
    Halvex::Damage SquadWarDamage;
    // Empty until a result is known; GetSquadWarResult in version 2 then says Draw.
    std::optional<SquadWarResultStatus> SquadWarStatus;
    bool SquadWarResultsProcessed = false;
    // Each row carries both sides of its member: the attacks he made and, in defence_status, what
    // his own base lost. That is why our stars are summed from squad_war_enemy and our damage from
    // squad_war.
    std::vector<Ref<SquadWarMember>> squad_war;
    std::vector<Ref<SquadWarMember>> squad_war_enemy;
    OrderedMap<std::string, Ref<Onlines>> onlines; // by member
    bool tournament_registered = false;
    std::optional<int32_t> tournament_place;
    std::optional<int32_t> tournament_score;
    Ref<SquadInfo> enemy_squad; // of the present war; it does not point back

    // Set by screens
    bool SquadWarEventsIsVisible = false, IsSeparator = false, ForceTournamentInfoGuiMode = false;
    // ForceShowAllSquadMembersInTournament outweighs ForceTournamentInfoGuiMode in
    // GetSquadMembers, unless the caller forces the tournament members.
    bool ForceShowAllSquadMembersInTournament = false, Dirty = false;

    using Members = std::vector<Ref<SquadMember>>;
    using WarMembers = std::vector<Ref<SquadWarMember>>;
    using Attacks = std::vector<Ref<SquadWarAttack>>;
    // Multiplied by the number of rows to get the most stars: 10 rows give 50.
    static constexpr int32_t MAX_STARS_PER_BATTLE = 5;

    std::string Name() const override { return name; }
    bool IsOurSquad() const;
    int32_t GetOurSquadRole(std::string_view memberName) const; // commander for a stranger: ask GetSquadMember first
    // The vector is the caller's own to reorder, but its records can be the squad's, so ranks set
    // by a sort reach the squad as well.
    Members GetSquadMembers(bool forceTournamentMembers) const;
    Ref<SquadMember> GetSquadMember(std::string_view name) const;
    void SetSquadForMembers(const Members* list = nullptr); // none: the members
    void RefreshOnlines() const;

    // Orders of members, best first; apprentices stand below all others. They set ranks where a rank is what they show.
    void SortSquadMembers();
    // Refreshes our own fame and level in the list, then sets rank and old_rank.
    static void SortSquadMembersList(Members& list);
    // False leaves the list as it was, and the caller has to choose another order. On true the
    // ranks are set, but not old_rank.
    static bool SortSquadMembersByEvent(Members& list); // only while a squad event runs and somebody works for it
    // Goes by place if all rows have one, otherwise by score. Sets rank and old_rank.
    static void SortSquadMembersByTournamentScore(Members& list);
    // tournamentMode chooses the order that gives the ranks and settles equal donations: by
    // tournament if true, by fame if false. The order by activity does the same.
    static void SortSquadMembersListByDonate(Members& list, bool tournamentMode);
    static void SortSquadMembersListByActivity(Members& list, bool tournamentMode);
    // A member for whom the event is not valid counts with 0 points.
    static void SortSquadMembersByPoints(Members& list);

    // The war
    static Ref<SquadWarMember> GetSquadWarMember(const SquadInfo* squadInfo, bool ourSquadWarMembers,
                                                 std::string_view name);
    static Ref<SquadWarMember> FindSquadWarMemberByUid(std::string_view id, const WarMembers& list); // or by name
    Ref<SquadWarMember> GetOpponentByUid(std::string_view uid) const;                                // enemies first
    // Does nothing if either war list is empty or the defender is in neither.
    void UpdateSquadWarMembersOnBattle(const Halvex::SquadWarBattleResponse& battle);
    ButtleResult GetSquadWarResult() const;

    // The reference is to the kept list itself: ClearAttacks empties it under whoever still holds
    // it.
    const Attacks& GetAttacks(); // newest first; kept until ClearAttacks
    void ClearAttacks();
    // Adds to what `attacks` already holds, so both sides can be gathered into one list.
    static void AddSquadWarAttacks(const WarMembers& members, Attacks& attacks, bool enemy);
    // Lets a caller tell by comparing strings whether the number of attacks or the state has
    // changed; not const, since it may build the list.
    std::string GetAttacksAndStateKey(); // changes with the war
    // The key of a war in preparation without attacks, "0.preparing".
    static std::string GetAttacksAndStateEmptyKey();

    int32_t GetOurSquadMaxStars() const { return MAX_STARS_PER_BATTLE * static_cast<int32_t>(squad_war.size()); }
    int32_t GetEnemySquadMaxStars() const {
        return MAX_STARS_PER_BATTLE * static_cast<int32_t>(squad_war_enemy.size());
    }
    int32_t GetOurSquadCurrentStars() const;
    int32_t GetEnemySquadCurrentStars() const;
    static int32_t GetDefenceStatusSum(const WarMembers& list);
    static int32_t GetDestroyedBasesCount(const WarMembers& list);
    // Bases we destroyed are the enemy's, so the enemy's rows are counted; the next method is the
    // mirror image.
    int32_t GetDestroyedByOurSquadBasesCount() const { return GetDestroyedBasesCount(squad_war_enemy); }
    int32_t GetDestroyedByEnemySquadBasesCount() const { return GetDestroyedBasesCount(squad_war); }
    static int32_t GetTotalAttacks(const WarMembers& list);
    int32_t GetOurTotalAttacks() const { return GetTotalAttacks(squad_war); }
    int32_t GetEnemyTotalAttacks() const { return GetTotalAttacks(squad_war_enemy); }
    int32_t GetOurMaxAttacks() const;
    int32_t GetEnemyMaxAttacks() const;
    static int32_t GetTotalVictoriousAttacks(const WarMembers& list);
    // Unlike destroyed bases, victories are counted in the attackers' own rows, where their
    // attacks are recorded. Two victories over one base count twice here and once there.
    int32_t GetOurVictoriousAttacks() const { return GetTotalVictoriousAttacks(squad_war); }
    int32_t GetEnemyVictoriousAttacks() const { return GetTotalVictoriousAttacks(squad_war_enemy); }
    static int32_t GetTotalDamagePercent(const WarMembers& list);
    float GetOurAverageNewStarsPerAttack() const;
    float GetEnemyAverageNewStarsPerAttack() const;
    float GetOurAverageDmgPerAttack() const;
    float GetEnemyAverageDmgPerAttack() const;
    int32_t GetTotalMineralsLoot() const;
    int32_t GetTotalUraniumLoot() const;
    int32_t GetTotalGoldOreLoot() const;

    // The flags set by screens and the kept attacks are not listed, so code that walks the
    // described fields does not meet them. A new data field must be added here to be seen by it.
    BOOST_DESCRIBE_CLASS(SquadInfo, (),
                         (id, name, description, type, members_count, badge, lvl, exp, min_fame, total_fame,
                          old_total_fame, place, old_place, members, tournament_members, widget_using_type,
                          widget_visual_type, selected, squad_war_id, is_favorite, info_message, last_matchmaking_run,
                          squad_war_state, OverridenVisualState, squad_war_cooldown, SquadWarExp, SquadWarStars,
                          SquadWarHealth, SquadWarDamage, SquadWarStatus, SquadWarResultsProcessed, squad_war,
                          squad_war_enemy, onlines, tournament_registered, tournament_place, tournament_score,
                          enemy_squad),
                         (), ())

private:
    Attacks _attacks;
    // A flag of its own is needed because a war without attacks has an empty list that is
    // nevertheless complete.
    bool _attacksBuilt = false;
};

} // namespace orvanta
