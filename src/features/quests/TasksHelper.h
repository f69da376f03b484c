#pragma once

#include "tools/quests/QuestDetails.h"

namespace orvanta {

class QuestDetails;
class ToolBase;

class TasksHelper { // lists of quests
public:
    void InitTasks(bool force);
    enum class FilterTypes : int32_t { None = 0, SpecialEvent = 1 };
    std::vector<Ref<QuestDetails>> inviteFriendsQuests;
    void InitTasks(bool force, FilterTypes filter);
    void CheckUnrewardedQuests(ToolBase* tool);
    bool OnQuestStartedInternal(ToolBase* tool, int32_t questCode);
    bool OnQuestFinishedInternal(ToolBase* tool, int32_t questCode);
    void OnQuestChecked(int32_t questId);
    void RefreshTaskManagerTool(ToolBase* childTool);
    void UpdateTaskManagerTool(ToolBase* childTool);
    void UpdateAchievementsTool(ToolBase* childTool);
    void ScrollAchievementsToolToTop(ToolBase* childTool);
};

} // namespace orvanta
