#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class SquadTaskItemData;
class UIFormSquadTasks;
class UISquadTaskItemWidget;
class UITaskHeaderItem;

// The tasks of a squad event. The player takes one at a time, or looks at that of a mate.
class SquadTasksTool : public ToolBase {
public:
    struct TasksGlobal { // the same task in up to three difficulties
        std::string P1, P2;
        Ref<SquadTaskItemData> Easy, Normal, Hard;
    };

    static Ref<SquadTasksTool> Create(MapView* view, std::string member); // "": the player's own tasks
    SquadTasksTool(MapView* view, std::string member);
    ~SquadTasksTool() override;
    void Destroy(bool stopAllJobs) override;

protected:
    void AddAllForms() override;

private:
    static constexpr const char* EventTasksSeedPrefsKey = "event_tasks_seed";
    static constexpr float StartDelay = 0.1f, PointsAnimationsDelay = 0.3f; // seconds

    const std::string& Player() const;
    void InitializeFormSquadTasks();
    void InitTasks(bool hasActiveTask);
    void SelectTask(UISquadTaskItemWidget* item);
    void ShowDifficulties(UITaskHeaderItem* header);
    bool Run(const Ref<ActionBase>& action);
    void Reject();
    void Complete(int32_t task);
    void ChangeTasks();
    void SendAndRefresh();
    Task<> FlyPoints(int32_t task, CancellationToken token);

    const std::string _taskInfoPlayerName;
    std::vector<TasksGlobal> _tasksByDifficulty;
    RunSlot _startPointsAnimationsJob;
};

} // namespace orvanta
