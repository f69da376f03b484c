/*
 * Holds the records of the squad event: its time span and state, the ranking of squads with the
 * reward, and the journal of members. They are plain data with described fields, plus static
 * helpers that sort lists of them in place. Those helpers write ranks and online flags into the
 * shared records, so sorting a list also changes what its other holders see.
 */
#pragma once

#include "engine/base/OrderedMap.h"
#include "sync/records/Badge.h"
#include "sync/records/SquadMember.h"

namespace orvanta {

enum class EServerResponseEventsSquadEventState : int32_t { active, sustaining, not_active };
// An enumerator added above must be added here too, or reflection by name will not know it.
BOOST_DESCRIBE_ENUM(EServerResponseEventsSquadEventState, active, sustaining, not_active)

class ServerResponseEventsSquadEvent : public RefCounted {
public:
    int32_t start = 0;
    int32_t end = 0;
    // Empty braces give the first enumerator, so a fresh record says active until a state is set.
    EServerResponseEventsSquadEventState state{};

    BOOST_DESCRIBE_CLASS(ServerResponseEventsSquadEvent, (), (start, end, state), (), ())
};

class ServerResponseEvents : public RefCounted {
public:
    Ref<ServerResponseEventsSquadEvent> squad_event;

    BOOST_DESCRIBE_CLASS(ServerResponseEvents, (), (squad_event), (), ())
};

enum class ESquadEventRewardCurrentStateResponse : int32_t {
    NOT_ENOUGH_USER_POINTS,
    NOT_ENOUGH_SQUAD_POINTS,
    HAS_REWARD,
    ENDED_NO_REWARD,
    ENDED_WITH_REWARD
};
BOOST_DESCRIBE_ENUM(ESquadEventRewardCurrentStateResponse, NOT_ENOUGH_USER_POINTS, NOT_ENOUGH_SQUAD_POINTS, HAS_REWARD,
                    ENDED_NO_REWARD, ENDED_WITH_REWARD)

// One squad's row in the ranking of the squad event.
class SquadEventTournamentDataTable : public RefCounted {
public:
    int32_t id = 0;
    std::string name;
    Ref<Badge> badge;
    int32_t points = 0;
    int32_t old_points = 0;
    int32_t members_count = 0;
    int32_t lvl = 0;
    // All three stay 0 until SortTopSquadEventItemsByPoints has run over the row.
    int32_t Rank = 0, OldRank = 0, PositionChange = 0; // positive: it has moved up
    std::string custom_up_label_text;
    bool selected = false;

    const std::string& Name() const { return name; }
    // The vector is new at each call, but its rows are the model's own records.
    static std::vector<Ref<SquadEventTournamentDataTable>> GetSquadEventTournamentData(); // of the world model, ranked
    static void SortTopSquadEventItemsByPoints(std::vector<Ref<SquadEventTournamentDataTable>>& list);

    BOOST_DESCRIBE_CLASS(SquadEventTournamentDataTable, (),
                         (id, name, badge, points, old_points, members_count, lvl, Rank, OldRank, PositionChange,
                          custom_up_label_text, selected),
                         (), ())
};

class SquadEventReward : public RefCounted {
public:
    int32_t container_code = 0;
    int32_t minerals = 0;
    int32_t uranium = 0;
    int32_t gold_ore = 0;
    int32_t points = 0;

    BOOST_DESCRIBE_CLASS(SquadEventReward, (), (container_code, minerals, uranium, gold_ore, points), (), ())
};

class EventReward : public RefCounted {
public:
    Ref<SquadEventReward> first_place, current, next;

    BOOST_DESCRIBE_CLASS(EventReward, (), (first_place, current, next), (), ())
};

// The ranking of the squad event, and what we get.
class SquadEventTournamentData : public RefCounted {
public:
    // Without a value there is no table at all, which differs from an empty one;
    // GetSquadEventTournamentData returns no rows for either.
    std::optional<OrderedMap<std::string, Ref<SquadEventTournamentDataTable>>> table;
    // Starts as NOT_ENOUGH_USER_POINTS, the first enumerator.
    ESquadEventRewardCurrentStateResponse reward_state{};
    Ref<EventReward> reward;

    BOOST_DESCRIBE_CLASS(SquadEventTournamentData, (), (table, reward_state, reward), (), ())
};

// What one member has done for the squad event.
class SquadTasksJournalItem : public RefCounted {
public:
    Ref<Dictionary> online;
    Ref<SquadMember> user;

    // Put before the user's name: "bob" is looked up as "journal_bob".
    static constexpr std::string_view FakeOnlineNamePrefix = "journal_";
    std::string GetFakeNameForOnline() const; // under which his state is kept; "" without a user
    // Reorders the list and sets each user's rank. Entries must not be null, though their user may
    // be. With fakeOnlineNames, points and progress are read under the prefixed name; the order by
    // name still uses the real one.
    static void SortSquadTaslsMembersLogData(std::vector<Ref<SquadTasksJournalItem>>& list, bool fakeOnlineNames);
    static void UpdateSquadMembersStatus(const OrderedMap<std::string, Ref<SquadTasksJournalItem>>& journal);

    BOOST_DESCRIBE_CLASS(SquadTasksJournalItem, (), (online, user), (), ())
};

} // namespace orvanta
