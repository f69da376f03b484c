/*
 * Runs a squad event that comes round again and again: members take tasks, their work is counted
 * in their online records, and the squads' totals decide the rewards. The start in Kept fixes the
 * whole timetable; RecordOf ignores records whose end is not that of the present event, so a new
 * start lays the old ones aside. Accept opens a task, Work counts towards it, and Complete,
 * EndTask, Work or the next Accept turns it into points through TakePoints. The computer's members
 * do no real work: their points follow from their names and the clock.
 */
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "engine/base/text/Strings.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/PracticeAgenda.h"
#include "practice/PracticeContent.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"
#include "practice/PracticeHub.h"
#include "practice/PracticeLetters.h"
#include "practice/PracticePlayer.h"
#include "practice/battles/Raid.h"
#include "practice/squads/PracticeSquads.h"
#include "practice/worlds/Situation.h"
#include "sync/records/Ranking.h"
#include "sync/records/SquadEvent.h"

namespace orvanta {
namespace {

using namespace Halvex;
using rules::Int;
using rules::Record;
using State = EServerResponseEventsSquadEventState;

// In seconds. The event runs for 259200 s from its start and then stands for another 86400 s, in
// which the ranking can still be seen, before the rewards are paid and the next event begins.
constexpr int32_t hour = 3600, eventLength = 72 * hour, timeToFinish = 24 * hour;

// Squad events. Members work on tasks, one at a time, and earn points for their
// squad. All of that stands in the players' online records, and is checked here; the rules see only their worlds.
class PracticeSquadEvents : public PracticeFeature {
public:
    explicit PracticeSquadEvents(const Server& server) : _game(server.Game), _hub(server.Hub) {
        // The order matters. The rewards have to be paid while the old start stands, and Begin
        // comes last, for it moves End(), after which RecordOf no longer finds the records of the
        // event that is being paid.
        _game.Agenda().On(eventEnd, [this](const PracticeAppointment&) {
            _game.TellOfCutOffBattles();
            for (const auto& [uid, player] : _game.State().Players) PayReward(*player);
            Begin();
        });
        _game.Agenda().On(taskEnd, [this](const PracticeAppointment& end) {
            if (const Ref<PracticePlayer>* player = _game.State().Players.Find(end.Key))
                EndTask(**player, *end.Agreed.AsDictionary());
        });
        // The first run begins an event. A kept event whose end is missing from the agenda gets it
        // on the next line; without it no reward would be paid and no further event would come.
        if (!_game.State().Kept->Contains("squad_event")) Begin();
        if (!_game.Agenda().Find(eventEnd, "")) _game.Agenda().Add(End() + timeToFinish, eventEnd, "");
        _game.OnWorld([this](PracticeExchange& exchange) { // The squad that comes with it is sorted by points.
            const PracticeSquad* squad = _game.Squads().Of(exchange.Player.Name);
            if (squad && !exchange.Player.IsGuest) Enrol(*squad);
        });
        _game.OnAnswer([this](PracticeExchange& exchange) { Tell(exchange); });
        JudgeBy("squad_event_accept_task", &PracticeSquadEvents::Accept);
        JudgeBy("squad_event_decline_task", &PracticeSquadEvents::Decline);
        JudgeBy("squad_event_complete_task", &PracticeSquadEvents::Complete);
        _game.SetJudge("take_squad_event_reward", [this](PracticeExchange& exchange, const Dictionary& command) {
            return PracticeLetters(_game, exchange.Player).Take(command);
        });
        Count("order", "order");
        Count("cancel_unit", "order", -1);
        for (const char* upgrade : {"upgrade", "upgrade2", "upgrade_cc_cannon"}) Count(upgrade, "upgrade");
        for (const char* gift : {"donate_unit", "donate_unit_to_squad_war"}) Count(gift, "donate");
        // Counts as one piece of work, however much it brings, and only if the sum of the three
        // goods has grown. The world is captured by reference, so that the second look reads what
        // Carry has left.
        _game.SetJudge("collect", [this](PracticeExchange& exchange, const Dictionary& given) {
            const auto goods = [&world = exchange.Player.World] {
                const auto has = [&](const char* good) {
                    return DictionaryUtils::Get(*world, "user", "resources", good);
                };
                return has("minerals") + has("uranium") + has("gold_ore");
            };
            const int32_t before = goods();
            const std::string error = _game.Rules().Carry(exchange.Player.World, given);
            if (goods() > before) Work(exchange.Player, "collect", 1, Int(given, "at", 0));
            return error;
        });
        // A battle is reported under two kinds: one with 2 stars gives 2 to a "stars" task or 1 to
        // a "wins" task, and Work drops the kind that the player's task does not ask for.
        _game.OnBattle([this](const PracticePlayer& player, const Raid& raid, Dictionary&) {
            const int32_t stars = Int(*raid.Command, "stars", 0);
            if (stars > 0) Work(player, "stars", stars, raid.ScannedAt);
            if (stars > 0) Work(player, "wins", 1, raid.ScannedAt);
        });
        _game.OnCommand("squad_event_tournament_table", [this](PracticeExchange& exchange, const Dictionary&) {
            exchange.Answer->Set("event_squads", Ranking(exchange.Player));
        });
        _game.OnCommand("squad_event_journal", [this](PracticeExchange& exchange, const Dictionary&) {
            exchange.Answer->Set("event_journal", Journal(exchange.Player));
        });
    }

private:
    static constexpr const char *eventEnd = "end of the squad event", *taskEnd = "end of a squad task"; // in the agenda
    using Judge = std::string (PracticeSquadEvents::*)(const PracticePlayer& player, const Dictionary& command);
    void JudgeBy(const char* command, Judge how) {
        _game.SetJudge(command, [this, how](PracticeExchange& exchange, const Dictionary& sent) {
            return (this->*how)(exchange.Player, sent);
        });
    }
    // A repeated exchange is skipped, or the same order would count twice. The lambda keeps the
    // bare pointer to work, so the text has to outlive it, as a literal does.
    void Count(const char* command, const char* work, int32_t amount = 1) {
        _game.OnCommand(command, [this, work, amount](PracticeExchange& exchange, const Dictionary& given) {
            if (!exchange.IsRepeated) Work(exchange.Player, work, amount, Int(given, "at", 0));
        });
    }

    int32_t Now() const { return static_cast<int32_t>(_game.NowMilliseconds() / 1000); }
    int32_t Start() const { return Int(*_game.State().Kept, "squad_event"); }
    int32_t End() const { return Start() + eventLength; }
    void Tell(PracticeExchange& exchange);
    void Begin();
    struct Prize {
        const PracticeSquad* Squad = nullptr; // for which he works; none: he has no squad
        bool IsEarned = false;                // He has done a task.
        Ref<Dictionary> Reached, Next;        // his share, with the squad's points
    };
    Prize PrizeOf(const PracticePlayer& player);
    void PayReward(PracticePlayer& player);
    bool IsFirst(const PracticeSquad& squad);
    void Enrol(const PracticeSquad& squad);
    bool IsUpToDate(const std::string& player);
    const OnlineRecordSquadEvent* RecordOf(const std::string& player);
    const Dictionary* Task(int32_t code) const;
    std::vector<const Dictionary*> TasksOfComputer(const std::string& player) const;
    size_t DoneByComputer(const std::string& player, int32_t until);
    int32_t EarnedByComputer(const std::string& player, int32_t until);
    int32_t PointsOf(const PracticeSquad& squad, int32_t until);

    std::string Accept(const PracticePlayer& player, const Dictionary& command);
    std::string Decline(const PracticePlayer& player, const Dictionary& command);
    std::string Complete(const PracticePlayer& player, const Dictionary& command);
    void Work(const PracticePlayer& player, const std::string& kind, int32_t amount, int32_t at);
    bool IsDone(const PracticePlayer& player, const Dictionary& task) const;
    void TakePoints(const PracticePlayer& player, const Dictionary& task, int32_t at, const std::string& token);
    void EndTask(const PracticePlayer& player, const Dictionary& taken);
    void SetTask(const PracticePlayer& player, const std::string& token, const Dictionary& task, int32_t code,
                 int32_t till, const std::function<void(OnlineRecordData&)>& more = {});

    Ref<Dictionary> Ranking(const PracticePlayer& player);
    Ref<Dictionary> Journal(const PracticePlayer& player);

    PracticeGame& _game;
    PracticeHub& _hub;
};

// ---- The event

// The others have worked for a while already.
void PracticeSquadEvents::Begin() {
    _game.State().Kept->Set("squad_event", Now() - hour);
    _game.Agenda().Add(End() + timeToFinish, eventEnd, "");
}

void PracticeSquadEvents::Tell(PracticeExchange& exchange) {
    const PracticeSquad* squad = _game.Squads().Of(exchange.Player.Name);
    if (exchange.Player.IsGuest || !squad) return;
    Enrol(*squad);
    // After End() the event is still shown, as sustaining, until the agenda pays the rewards and
    // begins the next one.
    const State state = Now() < End() ? State::active : State::sustaining;
    const auto event = Record({{"start", Start()}, {"end", End()}, {"state", static_cast<int32_t>(state)}});
    exchange.Answer->Set("events", Record({{"squad_event", event}}));
}

// The computer's members go on working while somebody looks.
bool PracticeSquadEvents::IsUpToDate(const std::string& player) {
    const OnlineRecordSquadEvent* known = RecordOf(player);
    if (!known || !_game.Squads().IsComputer(player)) return known != nullptr;
    // A computer's member is also out of date when his shown task has run out. After the end this
    // is no longer asked: Enrol sets no deadline later than End(), so it would be past for good,
    // and each look would write the record anew.
    const bool isTooLate = known->AAt && *known->AAt <= Now() && Now() < End();
    return !isTooLate && known->C == EarnedByComputer(player, Now());
}

// Who changes his squad during an event works for the former one until it ends.
void PracticeSquadEvents::Enrol(const PracticeSquad& squad) {
    for (const PracticeMember& member : squad.Members) {
        const bool isComputer = _game.Squads().IsComputer(member.Name);
        if (member.Role == SquadMemberRole::apprentice || IsUpToDate(member.Name)) continue;
        _hub.ChangeOnline(member.Name, [&](OnlineRecordData& record) {
            if (!isComputer && record.SquadEvent && record.SquadEvent->At == End()) return;
            // The whole entry is replaced and the list of finished tasks emptied, so neither
            // points nor a task of a former event are carried over.
            record.SquadEvent = OnlineRecordSquadEvent{.SquadId = squad.Id, .At = End()};
            record.SquadEventTs.emplace();
            if (!isComputer) return;
            record.SquadEvent->C = EarnedByComputer(member.Name, Now());
            const std::vector<const Dictionary*> tasks = TasksOfComputer(member.Name);
            const size_t done = DoneByComputer(member.Name, Now());
            for (size_t i = 0; i < done; ++i) (*record.SquadEventTs)[(*tasks[i])["code"].ToText()] = 1;
            if (done == tasks.size()) return;
            const Dictionary& present = *tasks[done];
            record.SquadEvent->AId = Int(present, "code", 0);
            // The task in hand is shown with three hours to go, or until End() if that is sooner,
            // and with half its target done: a target of 5 shows as 2. The points do not depend on
            // this.
            record.SquadEvent->AAt = std::min(Now() + 3 * hour, End());
            (record.BattleStats ? *record.BattleStats : record.BattleStats.emplace())[present["p2"].ToText()] =
                Int(present, "target", 0) / 2;
        });
    }
}

// Null means no online record, no event in it, or an event with another end. The pointer leads
// into the hub's own record, so read what is needed before calling ChangeOnline.
const OnlineRecordSquadEvent* PracticeSquadEvents::RecordOf(const std::string& player) {
    const auto known = _hub.Onlines().find(player);
    if (known == _hub.Onlines().end() || !known->second.SquadEvent) return nullptr;
    return known->second.SquadEvent->At == End() ? &*known->second.SquadEvent : nullptr;
}

// Callers pass 0 for a player without a task and take null to mean that he has none, so no task in
// the content may have that code.
const Dictionary* PracticeSquadEvents::Task(int32_t code) const {
    const Value* task = FindPath(_game.Content().Config().get(), {"squad_tasks", std::to_string(code)});
    return task ? task->AsDictionary() : nullptr;
}

// ---- Tasks

// The players' worlds name a day by its end.
static int32_t DayOf(int32_t at) {
    // The division cuts off the part of a day: 100000 gives 1, one more makes 2, thus 172800.
    // Exactly 86400 gives 172800 too, so midnight belongs to the day that it begins.
    constexpr int32_t day = 24 * hour;
    return (at / day + 1) * day;
}

// Opens a task, or closes it when code and till are 0. Either way the count of its kind goes back
// to zero. The record must already have its SquadEvent, which callers make sure of through
// RecordOf. What is given as more runs last, within the same change.
void PracticeSquadEvents::SetTask(const PracticePlayer& player, const std::string& token, const Dictionary& task,
                                  int32_t code, int32_t till, const std::function<void(OnlineRecordData&)>& more) {
    _hub.ChangeOnline(
        player.Name,
        [&](OnlineRecordData& record) {
            (record.BattleStats ? *record.BattleStats : record.BattleStats.emplace())[task["p2"].ToText()] = 0;
            record.SquadEvent->AId = code;
            record.SquadEvent->AAt = till;
            if (more) more(record);
        },
        token);
}

static std::string TokenOf(const Dictionary& command) {
    return rules::TextIn(command, "online_token", "");
}

std::string PracticeSquadEvents::Accept(const PracticePlayer& player, const Dictionary& command) {
    const OnlineRecordSquadEvent* own = RecordOf(player.Name);
    const int32_t code = Int(command, "task_id", 0), now = Int(command, "at", 0);
    const Dictionary* task = Task(code);
    if (!own || !task) return GlobalConstants::ActionsErrorsCodes::BadAction;
    // The record names the squad for which he was enrolled. Who has since moved to another gets no
    // new task in this event.
    if (own->SquadId != _game.Squads().IdOf(player.Name)) return GlobalConstants::ActionsErrorsCodes::WrongSquad;
    if (own->At < now) return GlobalConstants::ActionsErrorsCodes::EventIsOver;
    if (own->AId.value_or(0) > 0 && own->AAt.value_or(0) > now)
        return GlobalConstants::ActionsErrorsCodes::HaveActiveTaskAlready;
    const int32_t doneToday = own->D == DayOf(now) ? own->Tc.value_or(0) : 0;
    const Dictionary* last = Task(own->AId.value_or(0)); // It may have been done in time, and not been collected yet.
    // The points are booked on the day of the old deadline. This comes before the last two checks,
    // so a command that they refuse may still have settled the earlier task.
    if (last && IsDone(player, *last)) TakePoints(player, *last, own->AAt.value_or(0), /*token=*/"");
    // Read after TakePoints, which may have added to the list: who asks for the very task just
    // settled is told that it is completed.
    const auto& done = _hub.Onlines().at(player.Name).SquadEventTs;
    if (done && done->Get(std::to_string(code), 0) == 1) return GlobalConstants::ActionsErrorsCodes::TaskCompleted;
    const Value* most = FindPath(_game.Content().Config().get(), {"constants", "max_tasks_per_day", "value"});
    if (doneToday >= (most ? most->ToInt() : 3)) return GlobalConstants::ActionsErrorsCodes::MaximumTasksPerDayReached;
    const int32_t till = now + Int(*task, "time", 0);
    SetTask(player, TokenOf(command), *task, code, till);
    // The appointment waits for WayOfCommand beyond the deadline, so that a command sent in time
    // can arrive first. The deadline goes with it, because EndTask recognises the task by code and
    // deadline.
    _game.Agenda().Add(till + PracticeGame::WayOfCommand, taskEnd, player.Uid,
                       Record({{"task", code}, {"till", till}}));
    return "";
}

std::string PracticeSquadEvents::Decline(const PracticePlayer& player, const Dictionary& command) {
    const OnlineRecordSquadEvent* own = RecordOf(player.Name);
    const Dictionary* task = own ? Task(own->AId.value_or(0)) : nullptr;
    if (!task) return GlobalConstants::ActionsErrorsCodes::HaveNoActiveTask;
    SetTask(player, TokenOf(command), *task, 0, 0);
    return "";
}

// Who was heard too late has his points from the task's end.
std::string PracticeSquadEvents::Complete(const PracticePlayer& player, const Dictionary& command) {
    const OnlineRecordSquadEvent* own = RecordOf(player.Name);
    const Dictionary* task = Task(own ? own->AId.value_or(0) : 0);
    // For so old a command EndTask may have closed the task already, so its absence is no error. A
    // newer command without a task is refused by the next check.
    if (!task && Int(command, "at", 0) + PracticeGame::WayOfCommand < Now()) return "";
    if (!task || own->AAt.value_or(0) < Int(command, "at", 0))
        return GlobalConstants::ActionsErrorsCodes::HaveNoActiveTask;
    if (!IsDone(player, *task)) return GlobalConstants::ActionsErrorsCodes::GoalNotAchieved;
    TakePoints(player, *task, Int(command, "at"), TokenOf(command));
    return "";
}

bool PracticeSquadEvents::IsDone(const PracticePlayer& player, const Dictionary& task) const {
    const auto& work = _hub.Onlines().at(player.Name).BattleStats;
    return work && work->Get(task["p2"].ToText(), 0) >= Int(task, "target", 0);
}

// Does not ask whether the task is done; callers do that with IsDone. Points are added and the
// task closed in one change, so another way of collecting finds nothing left to pay.
void PracticeSquadEvents::TakePoints(const PracticePlayer& player, const Dictionary& task, int32_t at,
                                     const std::string& token) {
    SetTask(player, token, task, 0, 0, [&task, today = DayOf(at)](OnlineRecordData& record) {
        OnlineRecordSquadEvent& event = *record.SquadEvent;
        (record.SquadEventTs ? *record.SquadEventTs : record.SquadEventTs.emplace())[task["code"].ToText()] = 1;
        event.C = event.C.value_or(0) + Int(task, "points", 0);
        // With 2 tasks counted today this gives 3. If D is another day the old count is dropped
        // and it gives 1, so D has to be compared before it is set below.
        event.Tc = (event.D == today ? event.Tc.value_or(0) : 0) + 1;
        event.D = today;
    });
}

// What was done in time counts, though nobody has collected it.
void PracticeSquadEvents::EndTask(const PracticePlayer& player, const Dictionary& taken) {
    const OnlineRecordSquadEvent* own = RecordOf(player.Name);
    const Dictionary* task = Task(Int(taken, "task"));
    // Code and deadline must both fit. A task that was collected or declined has left code 0
    // behind, and one accepted anew has a later deadline and an appointment of its own.
    const bool isStillHis = own && own->AId == Int(taken, "task") && own->AAt == Int(taken, "till");
    if (isStillHis && task && IsDone(player, *task)) TakePoints(player, *task, Int(taken, "till"), /*token=*/"");
}

// A battle counts from its begin on, and may be reckoned when nobody can collect the task any more.
void PracticeSquadEvents::Work(const PracticePlayer& player, const std::string& kind, int32_t amount, int32_t at) {
    const OnlineRecordSquadEvent* own = RecordOf(player.Name);
    const int32_t till = own ? own->AAt.value_or(0) : 0;
    const Dictionary* task = own && till >= at ? Task(own->AId.value_or(0)) : nullptr;
    if (!task || (*task)["p2"].ToText() != kind) return;
    _hub.ChangeOnline(player.Name, [&](OnlineRecordData& record) {
        int32_t& done = (record.BattleStats ? *record.BattleStats : record.BattleStats.emplace())[kind];
        done = std::max(done + amount, 0); // He may cancel what he had ordered before the task.
    });
    // By now EndTask may have come and found the goal not reached. It does not come again, so the
    // work that completes the task has to pay it here.
    if (Now() >= till + PracticeGame::WayOfCommand && IsDone(player, *task))
        TakePoints(player, *task, till, /*token=*/"");
}

// ---- What is earned

// Each of the computer's members does the tasks in an order of his own, but the easy ones first.
std::vector<const Dictionary*> PracticeSquadEvents::TasksOfComputer(const std::string& player) const {
    std::vector<const Dictionary*> tasks;
    const Value known = (*_game.Content().Config())["squad_tasks"];
    for (const auto& [code, task] : *known.AsDictionary()) tasks.push_back(task.AsDictionary());
    if (tasks.empty()) return tasks;
    // The name decides where the list is cut, and the stable sort keeps that order among tasks of
    // equal points. With a and b worth 1, c and d worth 2, a cut at 3 gives d a b c, sorted a b d
    // c. An empty list has left above, or the remainder would divide by zero.
    std::ranges::rotate(tasks, tasks.begin() + (Strings::Hash(player) & 0xffff) % std::ssize(tasks));
    std::ranges::stable_sort(tasks, {}, [](const Dictionary* task) { return Int(*task, "points", 0); });
    return tasks;
}

size_t PracticeSquadEvents::DoneByComputer(const std::string& player, int32_t until) {
    const int32_t ability = (Strings::Hash(player) & 0xffff) % 13 + 2; // points a day
    // The ability lies between 2 and 14. With 5, after 36 hours: 129600 * 5 / 86400 = 7, and 5 % 4
    // = 1 more makes 8. The clamp stops all growth at the end of the event.
    int32_t work = std::clamp(until - Start(), 0, eventLength) * ability / (24 * hour) + ability % 4;
    const std::vector<const Dictionary*> tasks = TasksOfComputer(player);
    // Takes the tasks' points from the work, in order, until it falls below zero. From 8, tasks
    // worth 1, 2, 3 and 4 leave 7, 5, 2 and -2: three are done, and EarnedByComputer gives 6, not
    // 8. If the work covers the whole list, its size is returned.
    const auto unfinished =
        std::ranges::find_if(tasks, [&work](const Dictionary* task) { return (work -= Int(*task, "points", 0)) < 0; });
    return static_cast<size_t>(unfinished - tasks.begin());
}

int32_t PracticeSquadEvents::EarnedByComputer(const std::string& player, int32_t until) {
    int32_t points = 0;
    const std::vector<const Dictionary*> tasks = TasksOfComputer(player);
    for (size_t i = 0, done = DoneByComputer(player, until); i < done; ++i) points += Int(*tasks[i], "points", 0);
    return points;
}

int32_t PracticeSquadEvents::PointsOf(const PracticeSquad& squad, int32_t until) {
    int32_t points = 0;
    // The computer's members count for the squad in which they stand now. The players below count
    // by the squad in their record, so one who has left still brings his points to the former
    // squad.
    for (const PracticeMember& member : squad.Members)
        if (member.Role != SquadMemberRole::apprentice && _game.Squads().IsComputer(member.Name))
            points += EarnedByComputer(member.Name, until);
    for (const auto& [uid, player] : _game.State().Players) {
        const OnlineRecordSquadEvent* own = RecordOf(player->Name);
        if (own && own->SquadId == squad.Id) points += own->C.value_or(0);
    }
    return points;
}

Ref<Dictionary> PracticeSquadEvents::Ranking(const PracticePlayer& player) {
    const auto table = New<Dictionary>();
    for (const Ref<PracticeSquad>& squad : _game.Squads().All()) {
        const Ref<Dictionary> row = _game.Squads().BriefOf(*squad);
        row->Set("points", PointsOf(*squad, Now()));
        row->Set("old_points", PointsOf(*squad, Now() - 12 * hour));
        row->Set("members_count", squad->Count());
        table->Set(std::to_string(squad->Id), row);
    }
    const auto answer = Record({{"table", table}});
    using enum ESquadEventRewardCurrentStateResponse;
    const Prize prize = PrizeOf(player);
    if (!prize.Squad) return answer;
    const auto reward = New<Dictionary>();
    if (prize.Reached) reward->Set("current", prize.Reached);
    if (prize.Next && Now() < End()) reward->Set("next", prize.Next);
    // Later lines overrule earlier ones. A squad with a reward reached but a player without points
    // gives NOT_ENOUGH_USER_POINTS, and once the event is over ENDED_NO_REWARD.
    auto state = prize.Reached ? HAS_REWARD : NOT_ENOUGH_SQUAD_POINTS;
    if (!prize.IsEarned) state = NOT_ENOUGH_USER_POINTS;
    if (Now() >= End()) state = prize.Reached && prize.IsEarned ? ENDED_WITH_REWARD : ENDED_NO_REWARD;
    answer->Set("reward", reward);
    answer->Set("reward_state", static_cast<int32_t>(state));
    return answer;
}

// The ranking shows it, and the end of the event pays it.
PracticeSquadEvents::Prize PracticeSquadEvents::PrizeOf(const PracticePlayer& player) {
    const OnlineRecordSquadEvent* own = RecordOf(player.Name);
    const Value rewards = (*_game.Content().Config())["squad_tasks_rewards"];
    // The squad of his record goes before the one he is in now, since it is the one he has worked
    // for.
    Prize prize{.Squad = own ? _game.Squads().Find(own->SquadId) : _game.Squads().Of(player.Name),
                .IsEarned = own && own->C.value_or(0) > 0};
    if (!prize.Squad || !rewards.AsDictionary()) return prize;
    const int32_t points = PointsOf(*prize.Squad, Now()), percent = PracticeSquads::ShareOf(player);
    // Relies on the rewards coming in order of rising points: the last one reached replaces those
    // before it, and the first one not reached stays as Next. With steps at 10, 20 and 30, a squad
    // with 25 points has 20 and 30.
    for (const auto& [number, reward] : *rewards.AsDictionary()) {
        // A copy, because the goods are cut down to the player's percentage and the content must
        // keep the full amounts. Fractions are dropped: 15 at 50 percent gives 7.
        const Ref<Dictionary> share = reward.AsDictionary()->Copy();
        for (const char* good : {"minerals", "uranium", "gold_ore"})
            share->Set(good, Int(*share, good, 0) * percent / 100);
        const bool isReached = Int(*share, "points", 0) <= points;
        if (isReached) prize.Reached = share;
        if (!isReached && !prize.Next) prize.Next = share;
    }
    return prize;
}

bool PracticeSquadEvents::IsFirst(const PracticeSquad& squad) {
    // The squad is compared with itself as well, so there is a first place only as long as
    // StandsBefore is false for equals.
    const auto standing = [this](const PracticeSquad& one) { return RankedBy{PointsOf(one, End()), one.Name}; };
    const RankedBy own = standing(squad);
    return std::ranges::none_of(_game.Squads().All(),
                                [&](const auto& other) { return StandsBefore(standing(*other), own); });
}

// Who has worked for a squad gets his share of the best that it has reached, and what the first place brings, by
// letter.
void PracticeSquadEvents::PayReward(PracticePlayer& player) {
    const Prize prize = PrizeOf(player);
    if (!prize.Squad || !prize.IsEarned) return;
    // The first place is paid even when no step was reached; the three goods are then 0.
    const bool isFirst = IsFirst(*prize.Squad);
    if (!prize.Reached && !isFirst) return;
    const auto share = [&](const char* good) { return prize.Reached ? Int(*prize.Reached, good, 0) : 0; };
    PracticeLetters(_game, player)
        .AddShare({share("minerals"), share("uranium"), share("gold_ore"), isFirst}, "fst_title_text",
                  isFirst ? "practice_event_won" : "practice_event_earned");
}

Ref<Dictionary> PracticeSquadEvents::Journal(const PracticePlayer& player) {
    const auto journal = New<Dictionary>();
    const PracticeSquad* squad = _game.Squads().Of(player.Name);
    if (!squad) return journal;
    const Ref<Dictionary> details = _game.Squads().DetailsOf(*squad);
    // The list belongs to details, which must be held while the loop runs. Members without an
    // online record are left out.
    for (const Value& member : *(*details)["members"].AsList()) {
        const std::string name = (*member.AsDictionary())["name"].ToText();
        const auto known = _hub.Onlines().find(name);
        if (known == _hub.Onlines().end()) continue;
        journal->Set(name, Record({{"user", member}, {"online", WriteField(known->second)}}));
    }
    return journal;
}

const PracticeFeature::Registered<PracticeSquadEvents> feature;

} // namespace
} // namespace orvanta
