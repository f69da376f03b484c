#pragma once

#include "core/collections/IScrollItemData.h"
#include "tools/squadevents/SquadTasksTool.h"

namespace orvanta {

class SquadTaskItemData : public RefCounted, public IScrollItemData { // one squad task, as it is offered
public:
    enum class Difficulty : int32_t { None = 0, Easy = 1, Normal = 2, Hard = 3 }; // as the configuration's "type"
    BOOST_DESCRIBE_NESTED_ENUM(Difficulty, None, Easy, Normal, Hard)

    std::string Name() const override { return {}; }
    int32_t Code = 0, TargetValue = 0, Points = 0;
    int32_t TaskDuration = 0; // seconds
    std::string IconId, NameLocalizationCode, DescriptionLocalizationCode;
    std::string PlayerName; // whose state is asked
    // All that is offered; these know of no others.
    std::vector<SquadTasksTool::TasksGlobal> TasksGlobal;

    static Ref<SquadTaskItemData> GetTaskItemData(const Dictionary& taskConfig,
                                                  std::vector<SquadTasksTool::TasksGlobal> tasksGlobal,
                                                  std::string_view playerName); // "": the player himself
    std::string GetFullName() const;
    std::string GetDescription() const;
    bool IsCompleted() const;
    bool IsActive() const;
    bool ProgressMaxed() const;
    bool IsExpired() const;
};

} // namespace orvanta
