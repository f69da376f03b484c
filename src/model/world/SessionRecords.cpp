/*
 * Stores what responses bring and tells listeners about it. A setter moves the new value in first,
 * then brings the loading state or flags that depend on it up to date, and fires signals and
 * events last, so a listener that reads back through the getters finds the new data. The war and
 * tournament setters also compare old with new, to start their follow-up work only on a real
 * change. The resets clear data and state silently.
 */
#include "model/world/SessionRecords.h"

#include "app/root/AppViews.h"
#include "app/signals/SquadSignals.h"
#include "config/ConfigConstants.h"
#include "core/collections/FixedSizeQueue.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/SignalBus.h"
#include "engine/base/Value.h"
#include "features/squadevents/SquadEventHelper.h"
#include "sync/records/Attack.h"
#include "sync/records/MatchMakingDebug.h"
#include "sync/records/SquadEvent.h"
#include "sync/records/SquadInfo.h"
#include "sync/records/SquadTournament.h"
#include "sync/records/SyncData.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {
namespace {

// An empty but present list counts as LOADED, since the answer came and held nothing. With no list
// the state stays as it was, so a request that is LOADING goes on LOADING.
template <class List> LoadingStateEnum StateOf(const List& list, LoadingStateEnum before) {
    return list ? LoadingStateEnum::LOADED : before;
}

} // namespace

// Constructor and destructor are defined here because the header only forward-declares the types
// its members point to, and the unique_ptr to FixedSizeQueue needs the full type to delete it.
SessionRecords::SessionRecords() = default;
SessionRecords::~SessionRecords() = default;

void SessionRecords::SetOnlineTime(int32_t time) {
    // The exchange stores the new time before the comparison, so listeners already read it from
    // OnlineTime(). Setting the same time again raises nothing.
    if (std::exchange(_onlineTime, time) != time) OnlineTimeChangedEvent(time);
}

Ref<SquadBasicInfo> SessionRecords::OurSquadBasicInfo() const {
    return m_ourSquadBasicInfo;
}

Ref<SquadInfo> SessionRecords::OurSquadInfo() const {
    return OverridenSquadInfo ? OverridenSquadInfo : _ourSquadInfo;
}

void SessionRecords::SortSquadWarMembers(std::vector<Ref<SquadWarMember>>& squadWarMembers) {
    // Stable, so members with equal sort_id keep the order they came in. With sort_id 5, 2, 5 the
    // second member gets rank 1 and the two fives get ranks 2 and 3. No entry may be null.
    std::ranges::stable_sort(squadWarMembers, {}, [](const Ref<SquadWarMember>& member) { return member->sort_id; });
    int32_t rank = 0;
    for (const auto& member : squadWarMembers) member->member_rank = ++rank;
}

void SessionRecords::SetSquadSearchResults(SquadList value) {
    _squadSearchResults = std::move(value);
    SquadsSearchLoadingState = StateOf(_squadSearchResults, SquadsSearchLoadingState);
}

void SessionRecords::ResetSquadsSearchResults() {
    _squadSearchResults.reset();
    SquadsSearchLoadingState = LoadingStateEnum::EMPTY;
}

void SessionRecords::SetSquadSearchResultsRandom(SquadList value) {
    _squadSearchResultsRandom = std::move(value);
    SquadsSearchRandomLoadingState = StateOf(_squadSearchResultsRandom, SquadsSearchRandomLoadingState);
}

void SessionRecords::ResetSquadsFindToJoinResults() {
    _squadSearchResultsRandom.reset();
    SquadsSearchRandomLoadingState = LoadingStateEnum::EMPTY;
}

void SessionRecords::SetSquads(SquadTable value) {
    _squads = std::move(value);
    // Passing none clears the table without a word to listeners; the signal below needs a table to
    // refer to.
    if (!_squads) return;
    Holder::Signals->Fire(SquadInfoReceivedSignal(*_squads));
    OnSquadInfoReceivedEvent();
}

void SessionRecords::ResetSquadsInfo() {
    _squads.reset();
}

bool SessionRecords::HasSquadWarInfo() const {
    // With any version but 2 the answer is yes, whether or not a war has been stored.
    if (ConfigConstants::squad_war_version != 2) return true;
    return _squadWar && (_squadWar->current || _squadWar->last);
}

void SessionRecords::SetSquadWar(Ref<SquadWarResponse> value) {
    // The war base outlives responses that leave it out, but not its war.
    if (value && !value->our_world && _squadWar && value->Latest() == _squadWar->Latest())
        value->our_world = _squadWar->our_world;
    // Must be compared before the move below, which replaces the old war and empties value.
    const bool same = SquadWarResponse::Equals(value.get(), _squadWar.get());
    _squadWar = std::move(value);
    HasCurrentSquadWarData = _squadWar && _squadWar->current;
    // The new object and the flag are kept even when the content is equal; only the signal and the
    // tracking are skipped.
    if (same) return;
    Holder::Signals->Fire<CurrentSquadWarChangedSignal>();
    if (BuilderMapView* home = Holder::AppViews->CityMapView()) home->StartSquadWarEventsTracking();
}

void SessionRecords::SetSquadsTournamentsData(Ref<orvanta::SquadsTournamentsData> value) {
    const auto tournaments = [](const Ref<orvanta::SquadsTournamentsData>& data) {
        return data ? std::pair(data->current.get(), data->last.get())
                    : std::pair<SquadTournamentInfo*, SquadTournamentInfo*>();
    };
    // Holds on to the old data until the end of the method, because oldCurrent and oldLast are
    // plain pointers into it.
    const Ref<orvanta::SquadsTournamentsData> before = std::exchange(_squadsTournamentsData, std::move(value));
    const auto [oldCurrent, oldLast] = tournaments(before);
    const auto [current, last] = tournaments(_squadsTournamentsData);
    HasSquadsCurrentTournamentsData = current != nullptr;
    HasSquadsPreviousTournamentsData = last != nullptr;
    HasSquadsTournamentsData = current != nullptr || last != nullptr;
    const bool same = SquadTournamentInfo::Equals(current, oldCurrent) && SquadTournamentInfo::Equals(last, oldLast);
    // Fired on each call, while SquadsTournamentsChangedSignal below goes out only when the
    // current or the last tournament differs.
    Holder::Signals->Fire(SquadsTournamentsDataSignal(_squadsTournamentsData));
    // This marks the squad that OurSquadInfo() gives, so the overriding one while that is set.
    if (const Ref<SquadInfo> squad = OurSquadInfo()) squad->Dirty = true;
    if (same) return;
    Holder::Signals->Fire(SquadsTournamentsChangedSignal(false));
    SquadEventHelper::StartSquadEventJobs();
}

void SessionRecords::SetSquadEventTournamentData(Ref<orvanta::SquadEventTournamentData> value) {
    _squadEventTournamentData = std::move(value);
    SquadEventTournamentDataRefreshed();
}

void SessionRecords::SetSquadTasksLogData(Journal value) {
    _squadTasksLogData = std::move(value);
    SquadTasksLogDataRefreshed();
}

void SessionRecords::SetAttacks(AttackList value) {
    _attacks = std::move(value);
    AttacksLoadingState = StateOf(_attacks, AttacksLoadingState);
}

void SessionRecords::SetAttacksByUs(AttackList value) {
    _attacksByUs = std::move(value);
    AttacksByUsLoadingState = StateOf(_attacksByUs, AttacksByUsLoadingState);
    if (!_attacksByUs) return;
    // The mark is written into the attack objects themselves, so whoever else holds one of them
    // sees it too.
    for (const auto& attack : *_attacksByUs) attack->attacks_by_us = true;
}

void SessionRecords::ResetAttacks() {
    _attacks.reset();
    AttacksLoadingState = LoadingStateEnum::EMPTY;
    // Clears both lists, whereas ResetByUsAttacks alone leaves the attacks on us in place.
    ResetByUsAttacks();
}

void SessionRecords::ResetByUsAttacks() {
    _attacksByUs.reset();
    AttacksByUsLoadingState = LoadingStateEnum::EMPTY;
}

void SessionRecords::SetMatchMakingDebug(Ref<orvanta::MatchMakingDebug> value) {
    _matchMakingDebug = std::move(value);
    OnMatchMakingDebugChangedEvent();
}

} // namespace orvanta
