#pragma once

#include "engine/base/Value.h"
#include "tools/squadevents/SquadTasksTool.h"

namespace orvanta {

// The squad event: every member takes one task after the other, and their points add up. What a player does stands in
// his online state, section "ev". A state of an earlier event reads as empty.
class SquadTasksHelper {
public:
    using Groups = std::vector<SquadTasksTool::TasksGlobal>;

    // The event that his state belongs to
    static int32_t GetEventSquadId(std::string_view name);
    static int32_t GetEventTill(std::string_view name); // server seconds
    static bool IsOnlineForCurrentEvent(std::string_view name);
    static bool OnlineNotUpdatedForNewEvent(std::string_view name);
    static bool TournamentCompleted();
    static bool SquadEventIsActive(std::string_view name, std::optional<int32_t> ownerSquadId = {});
    static bool SquadEventGuiIsVisible(std::string_view name, std::optional<int32_t> ownerSquadId = {});
    static bool SquadEventIsValid(std::string_view name); // it belongs to our squad

    // His tasks
    static int32_t GetPoints(std::string_view name);
    static int32_t GetActiveTaskPointsEventSustaining(std::string_view name); // reached, but the event ended first
    static int32_t GetActiveTask(std::string_view name);                      // 0: none
    static int32_t GetActiveTaskAt(std::string_view name);                    // until when it runs
    static bool HasActiveNotExpiredTask(std::string_view name, int32_t& task);
    static int32_t GetActiveTaskProgress(std::string_view name);
    static int32_t GetActiveTaskStatus(std::string_view name); // 1: completed
    static bool TaskWasCompleted(std::string_view name, int32_t taskId);
    static std::optional<std::vector<int32_t>> GetCompletedTasks(std::string_view name);
    static int32_t TasksAvailableToday(std::string_view name);

    // What is offered: groups of one task in three difficulties, in an order of the player's own
    static void FillTasks(Groups& tasks, std::string_view playerName);
    static void SortEventTasks(int32_t seed, Groups& tasks);

    // What the rules do with our own state; each gives none or an error.
    static Ref<Dictionary> AcceptSquadTask(Dictionary& params, Dictionary& cmd);
    static Ref<Dictionary> DeclineSquadTask(Dictionary& params, Dictionary& cmd);
    static Ref<Dictionary> CompleteSquadTask(Dictionary& params, Dictionary& cmd);

    // From the server, for the squad building of this code and id
    static void LoadSquadTournamentTable(int32_t code, int32_t id);
    static void LoadSquadTasksLog(int32_t code, int32_t id);
};

} // namespace orvanta
