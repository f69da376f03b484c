// The orders in which lists show the members of a squad.

#include "sync/records/SquadInfo.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Strings.h"
#include "features/squadevents/SquadTasksHelper.h"
#include "platform/account/UserInfo.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/Ranking.h"

namespace orvanta {

using Members = SquadInfo::Members;

// Compared with tournament_place when members are ordered by place.
static constexpr int32_t fakePlaceOutOfSquad = 20000000; // of a member without a place in the tournament

static bool IsApprentice(const SquadMember& member) {
    return member.type == static_cast<int32_t>(SquadMemberRole::apprentice);
}

// Members, their separator row, the apprentices' separator row, apprentices.
static int32_t GroupOf(const SquadMember& member) {
    // Lower groups stand higher, so the apprentices' separator (2) comes before the apprentices
    // (3), while the other separator (1) comes after the members (0).
    if (IsApprentice(member)) return member.is_separator ? 2 : 3;
    return member.is_separator ? 1 : 0;
}

// `isBefore` decides within a group of players. Rows of the same kind keep their order.
static void SortGroups(Members& list, const auto& isBefore) {
    std::ranges::stable_sort(list, [&](const Ref<SquadMember>& a, const Ref<SquadMember>& b) {
        const int32_t groupA = GroupOf(*a), groupB = GroupOf(*b);
        if (groupA != groupB) return groupA < groupB;
        // Two separators in one group are equal, so the stable sort leaves them as they were and
        // isBefore sees players alone.
        return !a->is_separator && isBefore(*a, *b);
    });
}

// Separator rows take a number too: in a list of one member, a separator and an apprentice, the
// apprentice gets 3.
static void SetPlaces(Members& list, int32_t SquadMember::*place) {
    for (size_t i = 0; i < list.size(); ++i) (*list[i]).*place = static_cast<int32_t>(i) + 1;
}

// By a number, the highest first, then by name.
static void SortByScore(Members& list, const auto& scoreOf) {
    SortGroups(list, [&](const SquadMember& a, const SquadMember& b) {
        return StandsBefore({scoreOf(a), a.name}, {scoreOf(b), b.name});
    });
}

// More than a test: a lone row gets both ranks here, because the callers return at once when this
// is true. An empty list is left alone.
static bool IsTrivial(Members& list) {
    if (list.size() == 1) list[0]->rank = list[0]->old_rank = 1;
    return list.size() <= 1;
}

// The server's record of the player himself is older than what he sees.
static void UpdateOurMember(Members& list, bool fame, int32_t level) {
    const UserInfo& user = *StaticDependenciesHolder::UserInfo;
    const auto ours = std::ranges::find_if(list, [&](const Ref<SquadMember>& member) {
        // Rows without a name, as separators may be, are passed over before the name is checked.
        return !member->name.empty() && user.CheckOurNameOrUid(member->name);
    });
    if (ours == list.end()) return;
    // old_fame stays as the record has it, so the former rank does not move with the fresh fame.
    if (fame) (*ours)->fame = user.fame;
    (*ours)->level = level;
}

// The old ranks must be set first, because the second sort leaves the list in its final order. A
// member whose fame went from 0 to 200 may so have old_rank 4 and rank 1.
static void SortByFame(Members& list) {
    SortByScore(list, [](const SquadMember& member) { return member.old_fame; });
    SetPlaces(list, &SquadMember::old_rank);
    SortByScore(list, [](const SquadMember& member) { return member.fame; });
    SetPlaces(list, &SquadMember::rank);
}

void SquadInfo::SortSquadMembers() {
    if (IsTrivial(members)) return;
    UpdateOurMember(members, true, StaticDependenciesHolder::UserInfo->level);
    SortByFame(members);
}

void SquadInfo::SortSquadMembersList(Members& list) {
    if (IsTrivial(list)) return;
    UpdateOurMember(list, true, StaticDependenciesHolder::UserInfo->level);
    SortByFame(list);
}

// By a score of the tournament, then by fame, then by name.
static void SortByTournament(Members& list, std::optional<int32_t> SquadMember::*score) {
    // A missing score counts as 0. The pointer chooses the old or the present score; fame is the
    // present one in both cases.
    SortGroups(list, [score](const SquadMember& a, const SquadMember& b) {
        return StandsBefore({(a.*score).value_or(0), a.name, a.fame}, {(b.*score).value_or(0), b.name, b.fame});
    });
}

void SquadInfo::SortSquadMembersByTournamentScore(Members& list) {
    if (IsTrivial(list)) return;
    // Fame is left as recorded here, unlike in the orders by fame; just the level is refreshed.
    UpdateOurMember(list, false, StaticDependenciesHolder::UserInfo->level);
    SortByTournament(list, &SquadMember::tournament_old_score);
    SetPlaces(list, &SquadMember::old_rank);
    // The comparison below reads the places without a check, so each row must have one, separators
    // included. A single row without a place sends the whole list to the order by score.
    if (std::ranges::all_of(list, [](const auto& member) { return member->tournament_place.has_value(); })) {
        SortGroups(list, [](const SquadMember& a, const SquadMember& b) {
            // The lower place stands first. Members who share a place other than
            // fakePlaceOutOfSquad keep the order by old score from the sort above.
            if (*a.tournament_place != *b.tournament_place) return *a.tournament_place < *b.tournament_place;
            return *a.tournament_place == fakePlaceOutOfSquad &&
                   a.tournament_score.value_or(0) < b.tournament_score.value_or(0);
        });
    } else {
        SortByTournament(list, &SquadMember::tournament_score);
    }
    SetPlaces(list, &SquadMember::rank);
}

// The first sort sets ranks by fame or by tournament; the second moves the rows and uses those
// ranks to settle equal scores. The ranks are not renumbered, so a row's rank afterwards can
// differ from its position: with donations 0, 0, 5 on ranks 1, 2, 3, the list reads 3, 1, 2.
static void SortByRankWithin(Members& list, bool tournamentMode, const auto& scoreOf) {
    if (list.empty()) return;
    if (tournamentMode)
        SquadInfo::SortSquadMembersByTournamentScore(list);
    else
        SquadInfo::SortSquadMembersList(list);
    SortGroups(list, [&](const SquadMember& a, const SquadMember& b) {
        const int32_t scoreA = scoreOf(a), scoreB = scoreOf(b);
        return scoreA != scoreB ? scoreA > scoreB : a.rank < b.rank;
    });
}

void SquadInfo::SortSquadMembersListByDonate(Members& list, bool tournamentMode) {
    SortByRankWithin(list, tournamentMode, [](const SquadMember& member) { return member.squad_units_donated_weekly; });
}

void SquadInfo::SortSquadMembersListByActivity(Members& list, bool tournamentMode) {
    // One moment counts for the whole order.
    const int32_t now = StaticDependenciesHolder::SyncQueue->ServerTimeSec();
    // All members online share the same value, so among them the rank decides.
    SortByRankWithin(list, tournamentMode,
                     [now](const SquadMember& member) { return member.online_status ? now : member.last_activity; });
}

bool SquadInfo::SortSquadMembersByEvent(Members& list) {
    const auto works = [](const Ref<SquadMember>& member) {
        return SquadTasksHelper::GetPoints(member->name) > 0 || SquadTasksHelper::GetActiveTask(member->name) > 0;
    };
    const bool isActive = SquadTasksHelper::SquadEventIsActive(StaticDependenciesHolder::UserInfo->userName());
    // False means that neither the order nor the ranks were touched, so the caller can use another
    // order.
    if (!isActive || std::ranges::none_of(list, works)) return false;
    const auto order = [](const SquadMember& member) {
        // Negated numbers put the highest first while the name still runs upwards: 30 and 10
        // points become -30 and -10, and -30 is less.
        return std::tuple(-SquadTasksHelper::GetPoints(member.name),
                          -SquadTasksHelper::GetActiveTaskProgress(member.name), -member.fame,
                          Strings::Lower(member.name));
    };
    SortGroups(list, [&](const SquadMember& a, const SquadMember& b) { return order(a) < order(b); });
    SetPlaces(list, &SquadMember::rank);
    return true;
}

void SquadInfo::SortSquadMembersByPoints(Members& list) {
    if (IsTrivial(list)) return;
    // Points are read once per row, before sorting, so the comparison works on fixed numbers. Rows
    // with the same name share one entry.
    OrderedMap<std::string, int32_t> points;
    for (const Ref<SquadMember>& member : list) {
        points.Set(member->name,
                   SquadTasksHelper::SquadEventIsValid(member->name) ? SquadTasksHelper::GetPoints(member->name) : 0);
    }
    // Find is dereferenced without a check; this holds because the loop above has set an entry for
    // each row of this same list.
    SortByScore(list, [&](const SquadMember& member) { return *points.Find(member.name); });
    SetPlaces(list, &SquadMember::rank);
}

} // namespace orvanta
