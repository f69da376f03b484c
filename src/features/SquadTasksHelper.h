#pragma once

#include "engine/base/Value.h"
#include "tools/squad/SquadTasksTool.h"

namespace orvanta {

// The squad event of a player, as his online record tells it.
class SquadTasksHelper {
public:
    static int32_t GetEventSquadId(std::string_view name);
    static int32_t GetEventTill(std::string_view name);
    static int32_t GetActiveTask(std::string_view name);
    static int32_t GetActiveTaskAt(std::string_view name);
    static int32_t GetActiveTaskStatus(std::string_view name);
    static bool TaskWasCompleted(std::string_view name, int32_t taskId);
    static int32_t TasksAvailableToday(std::string_view name);
    static bool SquadEventIsValid(std::string_view name); // it belongs to our squad
    static int32_t GetPoints(std::string_view name);
    static int32_t GetActiveTaskProgress(std::string_view name);

    // What is offered: groups of one task in three difficulties, in an order of the player's own
    static void FillTasks(std::vector<SquadTasksTool::TasksGlobal>& tasks, std::string_view playerName);
    static void SortEventTasks(int32_t seed, std::vector<SquadTasksTool::TasksGlobal>& tasks);

    static Ref<Dictionary> AcceptSquadTask(Dictionary& params, Dictionary& cmd);
    static Ref<Dictionary> DeclineSquadTask(Dictionary& params, Dictionary& cmd);
    static Ref<Dictionary> CompleteSquadTask(Dictionary& params, Dictionary& cmd);
};

} // namespace orvanta
