/*
 * Ranks squads in the squad event and members in its journal, and marks which members are online.
 * The rows and users are shared records, so the ranks and online flags written here show wherever
 * those records are held. Squad rows come from the world model and go through two rankings, by old
 * and by present points. Journal entries are sorted through keys read beforehand, then written
 * back to the caller's list.
 */
#include "sync/records/SquadEvent.h"

#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "features/squadevents/SquadTasksHelper.h"
#include "model/world/LibModel.h"
#include "net/hub/HalvexSquadRoom.h"
#include "sync/records/Ranking.h"

namespace orvanta {

using Rows = std::vector<Ref<SquadEventTournamentDataTable>>;

Rows SquadEventTournamentDataTable::GetSquadEventTournamentData() {
    Rows rows;
    const Ref<SquadEventTournamentData>& data = Holder::LibModel->SquadEventTournamentData();
    // Neither missing data nor an absent table is an error here; both give an empty list.
    if (!data || !data->table) return rows;
    for (const auto& [key, row] : *data->table) {
        if (row) {
            rows.push_back(row);
        } else {
            zoLog::Error("SquadEventTournamentDataTable",
                         Format("GetSquadEventTournamentData -> StaticDependenciesHolder.LibModel."
                                "SquadEventTournamentData.table has null value -> key: {0}",
                                key));
        }
    }
    SortTopSquadEventItemsByPoints(rows);
    return rows;
}

// The member pointers choose which points are read and which rank is written, so one routine
// serves both rankings. Fame stays 0, which leaves ties in points to the name.
static void SetRanks(Rows& rows, int32_t SquadEventTournamentDataTable::*points,
                     int32_t SquadEventTournamentDataTable::*rank) {
    std::ranges::stable_sort(rows, StandsBefore, [points](const auto& row) {
        return RankedBy{(*row).*points, row->name};
    });
    for (size_t i = 0; i < rows.size(); ++i) (*rows[i]).*rank = static_cast<int32_t>(i) + 1;
}

// The present points must come second: the list keeps the order of the last pass. A row with
// OldRank 5 and Rank 2 gets PositionChange 3.
void SquadEventTournamentDataTable::SortTopSquadEventItemsByPoints(Rows& list) {
    SetRanks(list, &SquadEventTournamentDataTable::old_points, &SquadEventTournamentDataTable::OldRank);
    SetRanks(list, &SquadEventTournamentDataTable::points, &SquadEventTournamentDataTable::Rank);
    for (const auto& row : list) row->PositionChange = row->OldRank - row->Rank;
}

std::string SquadTasksJournalItem::GetFakeNameForOnline() const {
    return user ? std::string(FakeOnlineNamePrefix) + user->name : "";
}

namespace {

struct JournalKey { // read once for each entry, then compared
    Ref<SquadTasksJournalItem> item;
    int32_t points = 0, progress = 0, fame = 0;
    std::string name;
};

} // namespace

void SquadTasksJournalItem::SortSquadTaslsMembersLogData(std::vector<Ref<SquadTasksJournalItem>>& list,
                                                         bool fakeOnlineNames) {
    // More fame than anybody has: of members with the same points, applicants come last.
    static constexpr int32_t apprenticeBias = 16769023;
    std::vector<JournalKey> keys;
    for (const Ref<SquadTasksJournalItem>& item : list) {
        JournalKey key{item};
        if (const Ref<SquadMember>& user = item->user) {
            const std::string online = fakeOnlineNames ? item->GetFakeNameForOnline() : user->name;
            key.points = SquadTasksHelper::GetPoints(online);
            key.progress = SquadTasksHelper::GetActiveTaskProgress(online);
            const bool isApprentice = user->type == static_cast<int32_t>(SquadMemberRole::apprentice);
            // The bias acts where points and progress are equal, since both are compared first. An
            // apprentice with fame 300 counts as -16768723, below a recruit with 0.
            key.fame = user->fame - (isApprentice ? apprenticeBias : 0);
            key.name = Strings::Lower(user->name);
        }
        keys.push_back(std::move(key));
    }
    std::ranges::stable_sort(keys, [](const JournalKey& a, const JournalKey& b) {
        // Entries without a user come first. Two of them compare as equal, which the sort
        // requires, and so keep their order.
        if (!a.item->user || !b.item->user) return !a.item->user && b.item->user;
        const auto a3 = std::tie(a.points, a.progress, a.fame), b3 = std::tie(b.points, b.progress, b.fame);
        return a3 != b3 ? a3 > b3 : Strings::CompareNames(a.name, b.name) < 0;
    });
    // Ranks are positions in the whole list, entries without a user included.
    for (size_t i = 0; i < keys.size(); ++i) {
        list[i] = keys[i].item;
        if (list[i]->user) list[i]->user->rank = static_cast<int32_t>(i) + 1;
    }
}

void SquadTasksJournalItem::UpdateSquadMembersStatus(
    const OrderedMap<std::string, Ref<SquadTasksJournalItem>>& journal) {
    const auto& online = Holder::HalvexSquadRoom->UsersRepository();
    // Null entries are skipped; a user counts as online if the room knows either his name or his
    // uid.
    for (const auto& [key, item] : journal) {
        if (item && item->user)
            item->user->online_status = online.contains(item->user->name) || online.contains(item->user->uid);
    }
}

} // namespace orvanta
