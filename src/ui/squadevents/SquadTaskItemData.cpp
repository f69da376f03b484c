/*
 * Turns one task's configuration into an object and answers questions about its state.
 * GetTaskItemData copies the figures and text keys once, while the state questions store nothing
 * and ask SquadTasksHelper anew under PlayerName, so their answers can change during the object's
 * life. Except for IsCompleted, they answer false unless Code is that player's active task.
 */
#include "ui/squadevents/SquadTaskItemData.h"

#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/squadevents/SquadTasksHelper.h"
#include "localisation/L10N.h"
#include "platform/account/UserInfo.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {

Ref<SquadTaskItemData> SquadTaskItemData::GetTaskItemData(const Dictionary& taskConfig,
                                                          std::vector<SquadTasksTool::TasksGlobal> tasksGlobal,
                                                          std::string_view playerName) {
    // A figure that the configuration lacks becomes 0.
    const auto number = [&](const char* key) { return DictionaryUtils::GetIntOrDefault(&taskConfig, key, 0); };
    auto item = New<SquadTaskItemData>();
    item->Code = number("code");
    item->Points = number("points");
    item->TargetValue = number("target");
    item->TaskDuration = number("time");
    item->NameLocalizationCode = taskConfig["title"].ToText();
    item->DescriptionLocalizationCode = taskConfig["desc"].ToText();
    item->IconId = taskConfig["icon_id"].ToText();
    // The name is settled here, so the later questions need no special case for the player
    // himself.
    item->PlayerName = playerName.empty() ? StaticDependenciesHolder::UserInfo->userName() : std::string(playerName);
    item->TasksGlobal = std::move(tasksGlobal);
    return item;
}

std::string SquadTaskItemData::GetFullName() const {
    return L10N::GetLocalizedL10NInfo(NameLocalizationCode);
}

std::string SquadTaskItemData::GetDescription() const {
    return L10N::Format(DescriptionLocalizationCode, {std::to_string(TargetValue)});
}

bool SquadTaskItemData::IsCompleted() const {
    return SquadTasksHelper::TaskWasCompleted(PlayerName, Code);
}

bool SquadTaskItemData::IsActive() const {
    int32_t active = 0;
    // The call fills active, so the comparison has to stay to its right.
    return SquadTasksHelper::HasActiveNotExpiredTask(PlayerName, active) && active == Code;
}

bool SquadTaskItemData::ProgressMaxed() const {
    return SquadTasksHelper::GetActiveTask(PlayerName) == Code &&
           SquadTasksHelper::GetActiveTaskProgress(PlayerName) >= TargetValue;
}

bool SquadTaskItemData::IsExpired() const {
    // An end time of 1000 counts as expired from server second 1000 on.
    return SquadTasksHelper::GetActiveTask(PlayerName) == Code &&
           StaticDependenciesHolder::SyncQueue->ServerTimeSec() >= SquadTasksHelper::GetActiveTaskAt(PlayerName);
}

} // namespace orvanta
