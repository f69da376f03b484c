/*
 * Reads a player's part in the squad event from his online state and from the event record in
 * LibModel, anew on each call, so nothing is cached here. OnlineNotUpdatedForNewEvent stands
 * before the readers of points, active task, status and daily allowance, which give 0 for a state
 * of another event. Accept, decline and complete write the same "ev" fields through OurChanges,
 * which links their patches by one token and hands it to the command. FillTasks builds the offer
 * from the configuration, and SortEventTasks puts it in an order that depends only on the seed and
 * the order it is given.
 */
#include "features/squadevents/SquadTasksHelper.h"

#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/MersenneTwister.h"
#include "features/squad/OnlineStateManager.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "sync/commands/SquadActions.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SquadEvent.h"
#include "ui/squadevents/SquadTaskItemData.h"

namespace orvanta {

using EventState = EServerResponseEventsSquadEventState;

static Ref<OnlineAndVersion> OnlineOf(std::string_view name) {
    return OnlineStateManager::Instance().GetOnline(name);
}

static int32_t Read(std::string_view name, std::string_view key) {
    return OnlineStateManager::Instance().ReadOnlineState(name, "ev", key, 0);
}

static int32_t Now() {
    return Holder::SyncQueue->ServerTimeSec();
}

// The pointer is borrowed from LibModel and is null while there are no events, so use it at once
// and do not store it.
static const ServerResponseEventsSquadEvent* CurrentEvent() {
    const Ref<ServerResponseEvents>& events = Holder::LibModel->SquadEvents;
    return events ? events->squad_event.get() : nullptr;
}

static int32_t OurDay() {
    return Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, "stats", "next_day");
}

// The record may be null. Text and Progress dereference it, so test the bool before calling
// either.
struct SquadTask { // one that the configuration knows
    explicit SquadTask(int32_t code) : record(Holder::ConfigQueryHelpers->GetSquadTaskByCode(code)) {}
    explicit operator bool() const { return record != nullptr; }
    int32_t Number(std::string_view key) const { return DictionaryUtils::GetIntOrDefault(record, key, 0); }
    std::string Text(std::string_view key) const { return (*record)[key].ToText(); }
    // "p1" and "p2" of a task name the section and key of the counter that measures it. Tasks with
    // the same pair therefore share one counter, which SetActive puts back to 0.
    int32_t Progress(const OnlineAndVersion& online) const { return online.ReadOnlineState(Text("p1"), Text("p2"), 0); }

    const Dictionary* record;
};

// The event

int32_t SquadTasksHelper::GetEventSquadId(std::string_view name) {
    return Read(name, "s_id");
}
int32_t SquadTasksHelper::GetEventTill(std::string_view name) {
    return Read(name, "at");
}

// An event is recognised by its end time alone. Without an event the end counts as 0, which a
// state without "at" matches.
bool SquadTasksHelper::IsOnlineForCurrentEvent(std::string_view name) {
    const auto* event = CurrentEvent();
    return GetEventTill(name) == (event ? event->end : 0);
}

bool SquadTasksHelper::OnlineNotUpdatedForNewEvent(std::string_view name) {
    if (!IsOnlineForCurrentEvent(name) || !OnlineOf(name)) return true;
    // Our own state with another end counts only while the event still runs for us. If the event
    // and his state end at 1000 and ours ended at 500, then at 900 it does not run for us, and his
    // state is still accepted.
    return GetEventTill(name) != GetEventTill(Holder::UserInfo->userName()) && !TournamentCompleted();
}

// Two conditions must hold: the event is active, and the end in our own state has not passed. The
// last second itself still counts as running.
static bool IsRunningForUs() {
    const auto* event = CurrentEvent();
    return event && event->state == EventState::active &&
           SquadTasksHelper::GetEventTill(Holder::UserInfo->userName()) >= Now();
}

bool SquadTasksHelper::TournamentCompleted() {
    return !IsRunningForUs();
}

// Without an owner id there is nothing to compare, and the answer is false.
static bool IsOfAnotherSquad(std::string_view name, std::optional<int32_t> ownerSquadId) {
    return ownerSquadId && *ownerSquadId != SquadTasksHelper::GetEventSquadId(name);
}

bool SquadTasksHelper::SquadEventIsActive(std::string_view name, std::optional<int32_t> ownerSquadId) {
    return !IsOfAnotherSquad(name, ownerSquadId) && IsRunningForUs();
}

// Unlike SquadEventIsActive this also accepts the sustaining state and ignores the end in our own
// state, so the display outlasts the running event.
bool SquadTasksHelper::SquadEventGuiIsVisible(std::string_view name, std::optional<int32_t> ownerSquadId) {
    const auto* event = CurrentEvent();
    return !IsOfAnotherSquad(name, ownerSquadId) && event &&
           (event->state == EventState::active || event->state == EventState::sustaining);
}

bool SquadTasksHelper::SquadEventIsValid(std::string_view name) {
    return Holder::LibModel->squadId == GetEventSquadId(name);
}

// His tasks

int32_t SquadTasksHelper::GetPoints(std::string_view name) {
    // "c" holds the points of completed tasks. With 40 there and a reached task of 15 points
    // caught by the event's end, the result is 55. Completing a task sets "a_at" to 0, so the
    // second part then gives 0 and nothing counts twice.
    return OnlineNotUpdatedForNewEvent(name) ? 0 : Read(name, "c") + GetActiveTaskPointsEventSustaining(name);
}

int32_t SquadTasksHelper::GetActiveTaskPointsEventSustaining(std::string_view name) {
    const Ref<OnlineAndVersion> online = OnlineOf(name);
    const auto* event = CurrentEvent();
    // Only a task whose own time would have run past the event's end qualifies. With the end at
    // 1000, a task until 1200 is looked at, while one until 900 gives 0.
    if (!online || !event || event->state != EventState::sustaining || Read(name, "a_at") <= event->end) return 0;
    const SquadTask task(Read(name, "a_id"));
    return task && task.Progress(*online) >= task.Number("target") ? task.Number("points") : 0;
}

int32_t SquadTasksHelper::GetActiveTaskAt(std::string_view name) {
    return OnlineNotUpdatedForNewEvent(name) ? 0 : Read(name, "a_at");
}

// The task vanishes once the end in his state has passed, even if its own time would run longer.
// GetActiveTaskAt has no such limit.
int32_t SquadTasksHelper::GetActiveTask(std::string_view name) {
    return OnlineNotUpdatedForNewEvent(name) || GetEventTill(name) < Now() ? 0 : Read(name, "a_id");
}

// The task is written even when the result is false, so a caller can tell an expired task (not 0)
// from none (0). At the very second of "a_at" it already counts as expired here, while
// GetActiveTaskProgress still reports its progress.
bool SquadTasksHelper::HasActiveNotExpiredTask(std::string_view name, int32_t& task) {
    task = GetActiveTask(name);
    return task != 0 && Now() < Read(name, "a_at");
}

int32_t SquadTasksHelper::GetActiveTaskProgress(std::string_view name) {
    const SquadTask task(GetActiveTask(name));
    // A task other than 0 comes only from a state that OnlineNotUpdatedForNewEvent has found
    // present, which is why the online state can be dereferenced. This relies on code 0 having no
    // task in the configuration.
    return task && Read(name, "a_at") >= Now() ? task.Progress(*OnlineOf(name)) : 0;
}

// Section "ev_ts" is keyed by the task's code written as text. CompleteSquadTask stores 1 there,
// and a missing key reads as 0.
static int32_t StatusOf(std::string_view name, int32_t task) {
    if (SquadTasksHelper::OnlineNotUpdatedForNewEvent(name)) return 0;
    return OnlineStateManager::Instance().ReadOnlineState(name, "ev_ts", std::to_string(task), 0);
}

int32_t SquadTasksHelper::GetActiveTaskStatus(std::string_view name) {
    return StatusOf(name, GetActiveTask(name));
}
bool SquadTasksHelper::TaskWasCompleted(std::string_view name, int32_t taskId) {
    return StatusOf(name, taskId) == 1;
}

std::optional<std::vector<int32_t>> SquadTasksHelper::GetCompletedTasks(std::string_view name) {
    const Ref<OnlineAndVersion> online = OnlineOf(name);
    const Dictionary* stored = online ? online->ReadOnlineSection("ev_ts") : nullptr;
    // No stored section or a state of another event gives no list at all, which differs from an
    // empty list of a player who has completed nothing.
    if (!stored || OnlineNotUpdatedForNewEvent(name)) return {};
    std::vector<int32_t> completed;
    for (const auto& [code, status] : *stored)
        if (online->ReadOnlineState("ev_ts", code, 0) == 1) completed.push_back(Value(code).ToInt());
    const int32_t active = Read(name, "a_id");
    // A task that reached its target but was overtaken by the event's end joins the list, as its
    // points join GetPoints. The search keeps it from appearing twice.
    if (active >= 1 && std::ranges::find(completed, active) == completed.end() &&
        GetActiveTaskPointsEventSustaining(name) > 0)
        completed.push_back(active);
    return completed;
}

int32_t SquadTasksHelper::TasksAvailableToday(std::string_view name) {
    if (OnlineNotUpdatedForNewEvent(name)) return 0;
    const int32_t most = ConfigConstants::max_tasks_per_day;
    // "tc" counts only for the day stored in "d". With a maximum of 5 and 3 done today, 2 remain;
    // with "d" on another day all 5 do. The lower bound of 0 covers a count above a maximum that
    // has been reduced.
    return OurDay() == Read(name, "d") ? std::max(0, most - Read(name, "tc")) : most;
}

// The offer

void SquadTasksHelper::FillTasks(Groups& tasks, std::string_view playerName) {
    const Dictionary* all = Holder::ConfigQueryHelpers->GetSquadTasks();
    if (!all) return;
    // Tasks that share "p1" and "p2" form one group, and the type picks the slot in it. A missing
    // type reads as 0 and is skipped. Groups already in the list are reused, and a later task of
    // the same type replaces an earlier one.
    for (const auto& [code, entry] : *all) {
        const Dictionary* record = entry.AsDictionary();
        const int32_t type = DictionaryUtils::GetIntOrDefault(record, "type", 0);
        if (type == 0) continue;
        const std::string p1 = (*record)["p1"].ToText(), p2 = (*record)["p2"].ToText();
        auto group = std::ranges::find_if(tasks, [&](const auto& one) { return one.P1 == p1 && one.P2 == p2; });
        if (group == tasks.end()) group = tasks.insert(group, {.P1 = p1, .P2 = p2});
        const Ref<SquadTaskItemData> item = SquadTaskItemData::GetTaskItemData(*record, {}, playerName);
        item->Code = Value(code).ToInt();
        if (type == 1) group->Easy = item;
        if (type == 2) group->Normal = item;
        if (type == 3) group->Hard = item;
    }
    Groups offered = tasks; // Copies of the tasks know the groups, else the tasks would hold themselves.
    // Copying the vector copied only the references, so each item is replaced by a new one here.
    // This has to come before the next loop: the copies are made while the groups are not yet
    // attached, and so the nesting ends after one level.
    for (auto& group : offered)
        for (Ref<SquadTaskItemData>* item : {&group.Easy, &group.Normal, &group.Hard})
            if (*item) *item = New<SquadTaskItemData>(**item);
    for (const auto& group : tasks)
        for (const Ref<SquadTaskItemData>& item : {group.Easy, group.Normal, group.Hard})
            if (item) item->TasksGlobal = offered;
}

void SquadTasksHelper::SortEventTasks(int32_t seed, Groups& tasks) { // the servers shuffle in the same way
    MersenneTwister random(static_cast<uint32_t>(seed));
    const int32_t count = static_cast<int32_t>(tasks.size());
    // Position n - 1 is swapped with a drawn one, from the last down to the second: 4 groups take
    // 3 draws, for n = 4, 3 and 2. The number and order of draws and the starting order of the
    // groups all decide the result, so changing one of them breaks the agreement with the servers.
    for (int32_t n = count; n > 1; --n) std::swap(tasks[std::clamp(random.Next(n), 0, count - 1)], tasks[n - 1]);
}

// Our own task

namespace {

class OurChanges { // to our online state, all under one token, which the command takes along
public:
    explicit OurChanges(Dictionary& cmd) : online(OnlineStateManager::Instance().OurRecord()), _cmd(cmd) {}
    int32_t Get(std::string_view key) const { return online->ReadOnlineState("ev", key, 0); }
    // Each patch receives the token of the one before it, and the command ends up with the latest.
    // Call this only when online is present, since it is dereferenced.
    void Set(std::string_view section, std::string_view key, int32_t value) {
        _token = online->PatchOnlineState(section, key, value, _token);
        _cmd.Set("online_token", _token);
    }
    void SetActive(const SquadTask& task, int32_t code, int32_t till) { // its progress begins anew
        Set(task.Text("p1"), task.Text("p2"), 0);
        Set("ev", "a_id", code);
        Set("ev", "a_at", till);
    }

    const Ref<OnlineAndVersion> online; // none: nothing can change

private:
    Dictionary& _cmd;
    std::string _token;
};

Ref<Dictionary> BadAction() {
    return New<Dictionary>(std::initializer_list<std::pair<std::string_view, Value>>{
        {"code", GlobalConstants::ActionsErrorsCodes::BadAction}});
}

} // namespace

// A null result means no error, also when there is no online state and nothing was changed. The
// deadline is built from the time in the command and not from the clock: "at" 1000 and a time of
// 3600 give 4600.
Ref<Dictionary> SquadTasksHelper::AcceptSquadTask(Dictionary&, Dictionary& cmd) {
    OurChanges changes(cmd);
    if (!changes.online) return nullptr;
    const int32_t code = DictionaryUtils::GetIntOrDefault(&cmd, "task_id", 0);
    const SquadTask task(code);
    if (!task) return BadAction();
    changes.SetActive(task, code, DictionaryUtils::GetIntOrDefault(&cmd, "at", 0) + task.Number("time"));
    return nullptr;
}

// The declined task is taken from our state, not from the command. Its record is needed to find
// the counter to reset, so an unknown code is an error.
Ref<Dictionary> SquadTasksHelper::DeclineSquadTask(Dictionary&, Dictionary& cmd) {
    OurChanges changes(cmd);
    if (!changes.online) return nullptr;
    const SquadTask task(changes.Get("a_id"));
    if (!task) return BadAction();
    changes.SetActive(task, 0, 0);
    return nullptr;
}

Ref<Dictionary> SquadTasksHelper::CompleteSquadTask(Dictionary&, Dictionary& cmd) {
    OurChanges changes(cmd);
    if (!changes.online) return nullptr;
    // Read before SetActive, which overwrites "a_id" with 0. The code is needed again for the
    // "ev_ts" entry.
    const int32_t code = changes.Get("a_id");
    const SquadTask task(code);
    if (!task) return BadAction();
    changes.SetActive(task, 0, 0);
    changes.Set("ev_ts", std::to_string(code), 1);
    changes.Set("ev", "c", changes.Get("c") + task.Number("points"));
    const int32_t today = OurDay();
    // Must be read before "d" is overwritten below. With "d" 7 and "tc" 3, completing on day 7
    // stores 4, while completing on day 8 starts over and stores 1.
    const int32_t doneToday = changes.Get("d") == today ? changes.Get("tc") : 0;
    changes.Set("ev", "d", today);
    changes.Set("ev", "tc", doneToday + 1);
    return nullptr;
}

// From the server

void SquadTasksHelper::LoadSquadTournamentTable(int32_t code, int32_t id) {
    // The old table goes first, so that the one of another building is not taken for this one
    // while the request is under way.
    Holder::LibModel->SetSquadEventTournamentData(nullptr);
    New<SquadEventTournamentTable>(code, id)->Execute(/*dry=*/false, /*sendAndCommit=*/true, /*doNotLogGets=*/false,
                                                      /*clearDryWorld=*/true);
    Holder::LibProcessor->ProcessRequests(false);
}

void SquadTasksHelper::LoadSquadTasksLog(int32_t code, int32_t id) {
    // Emptied before the request for the same reason as the tournament table.
    Holder::LibModel->SetSquadTasksLogData({});
    New<SquadEventJournal>(code, id)->Execute(/*dry=*/false, /*sendAndCommit=*/true, /*doNotLogGets=*/false,
                                              /*clearDryWorld=*/true);
    Holder::LibProcessor->ProcessRequests(false);
}

} // namespace orvanta
