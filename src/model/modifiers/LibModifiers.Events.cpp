// Zerg cells, special events, squad tasks, calendar values, scripts, and what is too small for a file of its own.

#include "model/modifiers/LibModifiers.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Feature.h"
#include "config/Names.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/DateTimeUtils.h"
#include "core/values/MersenneTwister.h"
#include "features/events/SpecialEventsHelper.h"
#include "features/replay/TvHelper.h"
#include "features/squad/OnlineStateManager.h"
#include "features/squadevents/SquadTasksHelper.h"
#include "features/upgrade/InfoUpgradeSetupHelper.h"
#include "model/modifiers/ModifierValues.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "scripting/lua/LuaHelper.h"

namespace orvanta {

using namespace rules;

// Changes the buffs of zerg cells, looks up special events, guards the steps of a squad task, and
// offers small services such as calendar values and scripts. Most methods take their time from the
// command's "at" or a "time" parameter and not from a clock, so a trial and the real run judge by
// the same moment. Lookups write their findings into the command for later modifiers. The squad
// task methods run all their checks in a trial too and leave out only the final step.
static LibModel& Model() {
    return *StaticDependenciesHolder::LibModel;
}

static const ConfigQueryHelpers& Configs() {
    return *StaticDependenciesHolder::ConfigQueryHelpers;
}

Ref<Dictionary> LibModifiers::update_zerg_params(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    const int32_t unitCode = Int(params, "unit_code", 0), zergCode = Int(params, "zerg_code", 0);
    const Dictionary* reforge = InfoUpgradeSetupHelper::GetReforgeConfigForUnit(unitCode);
    const Dictionary* zerg = Configs().GetConfigUnitByCode(zergCode);
    if (reforge == nullptr || zerg == nullptr) {
        // The missing unit is reported before the missing zerg: if both are unknown, the key is
        // the unit code.
        return Failure("nodata", {{"key", reforge == nullptr ? unitCode : zergCode}, {"where", "ea"}});
    }
    // Without a seed the count starts at 0, so the draws are the same each time.
    uint32_t seed = params.Contains("seed") ? UInt(params, "seed") : 0;
    const std::string cell = TextIn(params, "cell_idx", "");
    // Adds to the buff the cell already has and keeps the result within the zerg's limits: 90 plus
    // 20 with limits 0 and 100 is stored as 100. Limits that are missing count as 0, so a buff
    // with neither of them ends up as 0.
    const auto raise = [&](std::string_view buff, const std::string& limit, int32_t by) {
        const int32_t value = by + Model().Get(WorldSections::ZergCells, cell, buff);
        const int32_t least = Int(*zerg, "min_" + limit + "_limit", 0), most = Int(*zerg, "max_" + limit + "_limit", 0);
        Model().Set(WorldSections::ZergCells, cell, buff, value < least ? least : std::min(value, most));
    };
    struct Range {
        std::string_view buff;
        std::string limit;
    };
    // Name of the buff and name of its limits differ only for "wall_x", which is why both are
    // listed.
    for (const auto& [buff, limit] : {Range{"dmg", "dmg"}, Range{"hp", "hp"}, Range{"wall_x", "wall_dmg_mult"}}) {
        const int32_t least = Int(*reforge, "min_" + limit, 0), most = Int(*reforge, "max_" + limit, 0);
        if (least != 0 || most != 0) {
            // The seed grows before each draw, and only for ranges that are not 0 to 0. From seed
            // 10, with "hp" unset, "dmg" is drawn with 11 and "wall_x" with 12. Reordering the
            // list or drawing for empty ranges would change the results for a given seed.
            raise(buff, limit, MersenneTwister(++seed).Next(least, most + 1));
        }
    }
    // These two are fixed amounts, not draws, and use up no seed. Their limits go by the short
    // name, as in "min_ms_limit".
    for (const auto& [buff, field] : {std::pair{"ms", "move_speed"}, {"as", "attack_speed"}}) {
        if (const int32_t by = Int(*reforge, field, 0); by != 0) {
            raise(buff, buff, by);
        }
    }
    // Hands the last seed used back to the command, so a following modifier can go on from there.
    // It is widened to 64 bits because a uint32 may not fit in an int32.
    cmd.Set(TextIn(params, "seed_param_name"), static_cast<int64_t>(seed));
    return nullptr;
}

Ref<Dictionary> LibModifiers::find_active_special_event(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    const std::string code = TextIn(params, "special_event_code_name"),
                      state = TextIn(params, "special_event_state_name");
    const std::string end = TextIn(params, "special_event_end_time_name");
    const auto event =
        SpecialEventsHelper::get_active_special_event(Configs().GetConfigSpecialEvents(), Int(params, "time", 0));
    // All three variables are written even if no event is active; they are 0 then, so no value
    // from an earlier modifier remains.
    cmd.Set(code, event ? Int(*event->eventConfig, "code", 0) : 0);
    cmd.Set(state, event ? static_cast<int32_t>(event->state) : 0);
    cmd.Set(end, event ? event->dates.endDate : 0);
    return nullptr;
}

Ref<Dictionary> LibModifiers::get_special_event_state(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    const int32_t now = Int(params, "time", 0), code = Int(params, "special_event_code", 0);
    const Dictionary* events = Configs().GetConfigSpecialEvents();
    if (events == nullptr) {
        // Neither here nor for an unknown code are the variables written, unlike in
        // find_active_special_event. Later modifiers must be ready for them to be missing.
        return nullptr;
    }
    for (const auto& [key, element] : *events) {
        const Dictionary* event = element.AsDictionary();
        if (event != nullptr && Int(*event, "code", 0) == code) {
            cmd.Set(TextIn(params, "special_event_state_name"),
                    static_cast<int32_t>(SpecialEventsHelper::get_event_state(*event, now)));
            cmd.Set(TextIn(params, "special_event_end_time_name"),
                    SpecialEventsHelper::get_event_dates(*event).endDate);
            // The first event with the code wins; duplicates after it are not looked at.
            break;
        }
    }
    return nullptr;
}

Ref<Dictionary> LibModifiers::remove_special_event_quests(Dictionary& params, Dictionary& cmd, const Dictionary* item) {
    const int32_t current = SpecialEventsHelper::GetCurrentSpecialEventCode();
    const bool all = Int(params, "remove_quests", 0) >= 1;
    // Kept in a local variable because the loop walks through the dictionary it holds.
    const Value quests = StaticDependenciesHolder::ConfigLoader->Value({"quests"});
    if (quests.AsDictionary() == nullptr) {
        return nullptr;
    }
    for (const auto& [id, element] : *quests.AsDictionary()) {
        // An id that is no number is an error.
        Int(Value(id));
        const Dictionary* quest = element.AsDictionary();
        const Value events = quest != nullptr ? (*quest)["special_events"] : Value();
        // Quests that are tied to no special event are never removed here, even with
        // "remove_quests" set.
        if (events.AsList() == nullptr || events.AsList()->Count() == 0) {
            continue;
        }
        // A quest stays only if its list names the current event: with event 7 running, a list of
        // 7 and 9 stays and a list of only 9 goes. With no event running, all quests tied to
        // events go.
        if (all || current == 0 || !Lists(events, std::to_string(current))) {
            // The result of remove_key is dropped, so one quest that cannot be removed does not
            // stop the others.
            remove_key(*Record({{"p1", "quests"}, {"p2", id}}), cmd, item);
        }
    }
    return nullptr;
}

// The squad the player belongs to in the world must be the one registered for the event; a player
// who changed squads in between fails here.
static bool IsWrongSquad(const std::string& player) {
    return Model().squadId != SquadTasksHelper::GetEventSquadId(player);
}

// A task counts as active up to and including its time, and no longer once its status is 1.
static bool HasActiveTask(const std::string& player, int32_t now) {
    return SquadTasksHelper::GetActiveTask(player) != 0 && SquadTasksHelper::GetActiveTaskAt(player) >= now &&
           SquadTasksHelper::GetActiveTaskStatus(player) != 1;
}

// The checks go from the general to the particular, and the first that fails decides which error
// the player gets. In a trial a null answer means that all of them passed.
Ref<Dictionary> LibModifiers::accept_squad_task(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    const std::string player = StaticDependenciesHolder::UserInfo->userName();
    const int32_t now = Int(cmd, "at", 0);
    if (IsWrongSquad(player)) {
        return Failure(GlobalConstants::ActionsErrorsCodes::WrongSquad);
    }
    if (SquadTasksHelper::GetEventTill(player) < now) {
        return Failure(GlobalConstants::ActionsErrorsCodes::EventIsOver);
    }
    // Does not use HasActiveTask: the status plays no part here, so a task whose time is still
    // ahead blocks a new one even with status 1.
    if (SquadTasksHelper::GetActiveTask(player) > 0 && SquadTasksHelper::GetActiveTaskAt(player) > now) {
        return Failure(GlobalConstants::ActionsErrorsCodes::HaveActiveTaskAlready);
    }
    if (SquadTasksHelper::TaskWasCompleted(player, Int(cmd, "task_id", 0))) {
        return Failure(GlobalConstants::ActionsErrorsCodes::TaskCompleted);
    }
    if (SquadTasksHelper::TasksAvailableToday(player) <= 0) {
        return Failure(GlobalConstants::ActionsErrorsCodes::MaximumTasksPerDayReached);
    }
    return Model().DryMode ? nullptr : SquadTasksHelper::AcceptSquadTask(params, cmd);
}

Ref<Dictionary> LibModifiers::decline_squad_task(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    const std::string player = StaticDependenciesHolder::UserInfo->userName();
    const int32_t now = Int(cmd, "at", 0);
    if (IsWrongSquad(player)) {
        return Failure(GlobalConstants::ActionsErrorsCodes::WrongSquad);
    }
    if (SquadTasksHelper::GetEventTill(player) < now) {
        return Failure(GlobalConstants::ActionsErrorsCodes::EventIsOver);
    }
    if (!HasActiveTask(player, now)) {
        return Failure(GlobalConstants::ActionsErrorsCodes::HaveNoActiveTask);
    }
    // Reached in a trial as well, so an error above shows up before anything is changed.
    return Model().DryMode ? nullptr : SquadTasksHelper::DeclineSquadTask(params, cmd);
}

// Unlike accepting and declining, this does not ask whether the event is over; the time of the
// task itself decides.
Ref<Dictionary> LibModifiers::complete_squad_task(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    const std::string player = StaticDependenciesHolder::UserInfo->userName();
    if (IsWrongSquad(player)) {
        return Failure(GlobalConstants::ActionsErrorsCodes::WrongSquad);
    }
    if (!HasActiveTask(player, Int(cmd, "at", 0))) {
        return Failure(GlobalConstants::ActionsErrorsCodes::HaveNoActiveTask);
    }
    const auto online = OnlineStateManager::Instance().GetOnline(player);
    // Without an online state there is no task either, so the null test below covers both cases
    // and `online` may be dereferenced after it.
    const Dictionary* task = online ? Configs().GetSquadTaskByCode(online->ReadOnlineState("ev", "a_id", 0)) : nullptr;
    if (task == nullptr) {
        return Failure(GlobalConstants::ActionsErrorsCodes::BadAction);
    }
    // The task's configuration says where its progress is kept: "p1" and "p2" form the path in the
    // online state. A missing counter is read as 0; reaching the target exactly is enough.
    if (online->ReadOnlineState(TextIn(*task, "p1", ""), TextIn(*task, "p2", ""), 0) < Int(*task, "target", 0)) {
        return Failure(GlobalConstants::ActionsErrorsCodes::GoalNotAchieved);
    }
    return Model().DryMode ? nullptr : SquadTasksHelper::CompleteSquadTask(params, cmd);
}

Ref<Dictionary> LibModifiers::cleanup_messages(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    const Value* found = Model().world ? FindPath(Model().world.get(), {"user", "messages"}) : nullptr;
    const Dictionary* messages = found != nullptr ? found->AsDictionary() : nullptr;
    if (messages == nullptr) {
        return nullptr;
    }
    const int32_t now = Int(cmd, "at", 0), interval = Int(params, "msg_interval", 0);
    // The loop runs over a copy because Set changes the very dictionary that is being walked.
    const auto snapshot = messages->Copy();
    for (const auto& [key, value] : *snapshot) {
        // With "at" 1000 and an interval of 300, a message from 650 is 350 old and is set to 0;
        // one from 700 is exactly 300 old and stays.
        if (now - Model().Get(WorldSections::User, "messages", key) > interval) {
            Model().Set(WorldSections::User, "messages", key, 0);
        }
    }
    return nullptr;
}

// Scripts count in 64 bits; who reads the error expects what the other modifiers give.
Ref<Dictionary> LibModifiers::lua(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    const auto answer = StaticDependenciesHolder::LuaHelper->Execute(params, cmd);
    // No answer from the script is success. Any dictionary, even an empty one, is returned as an
    // error.
    if (!answer) {
        return nullptr;
    }
    auto failure = New<Dictionary>();
    for (const auto& [key, value] : *answer) {
        failure->Set(key, LuaHelper::ConvertLongToIntOrDefault(value));
    }
    return failure;
}

// On a test server a command may bring its own calendar.
static Ref<Dictionary> StoreDate(Dictionary& cmd, const std::string& key, uint32_t value) {
    // The key already starts with an underscore, so "_year" is overridden by "_override_year".
    // Only numbers above 0 replace the computed value.
    const int32_t instead = Feature::TestServer() ? Int(cmd, "_override" + key, 0) : 0;
    cmd.Set(key, instead > 0 ? instead : static_cast<int32_t>(value));
    return nullptr;
}

// Splits the command's own time into its calendar parts; the four getters below each take one part
// of it.
static DateTimeUtils::DateFromTimestamp DateOf(const Dictionary& cmd) {
    return DateTimeUtils::DateFromTimestamp::calcDate(Int(cmd, "at", 0));
}

Ref<Dictionary> LibModifiers::get_year(Dictionary&, Dictionary& cmd, const Dictionary*) {
    return StoreDate(cmd, "_year", DateOf(cmd).year);
}

Ref<Dictionary> LibModifiers::get_month(Dictionary&, Dictionary& cmd, const Dictionary*) {
    return StoreDate(cmd, "_month", DateOf(cmd).month);
}

Ref<Dictionary> LibModifiers::get_day_of_month(Dictionary&, Dictionary& cmd, const Dictionary*) {
    return StoreDate(cmd, "_day", DateOf(cmd).days);
}

Ref<Dictionary> LibModifiers::get_days_in_month(Dictionary&, Dictionary& cmd, const Dictionary*) {
    return StoreDate(cmd, "_days_in_month", DateOf(cmd).days_in_month);
}

// Copies every parameter into the command, replacing variables of the same name, so the keys in
// the configuration must not clash with those the command still needs.
Ref<Dictionary> LibModifiers::save_params_to_cmd(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    for (const auto& [key, value] : params) {
        cmd.Set(key, value);
    }
    return nullptr;
}

Ref<Dictionary> LibModifiers::change_uid(Dictionary& params, Dictionary&, const Dictionary*) {
    // An empty or missing id is ignored and the processor is not told of any change.
    if (const std::string id = TextIn(params, "new_uid", ""); !id.empty()) {
        StaticDependenciesHolder::LibProcessor->SetNeedNewUserId(id);
    }
    return nullptr;
}

Ref<Dictionary> LibModifiers::inc_replay_sharing_count(Dictionary&, Dictionary& cmd, const Dictionary*) {
    // The replay's id comes from the command; without one there is nothing to count, and that is
    // no error.
    if (const std::string ident = TextIn(cmd, "replay_ident", ""); !ident.empty()) {
        StaticDependenciesHolder::TVHelper->IncreaseSharingReplayCount(ident);
    }
    return nullptr;
}

} // namespace orvanta
