#pragma once

#include "core/collections/IScrollItemData.h"
#include "tools/squadevents/SquadTasksTool.h"

namespace orvanta {

class SquadTaskItemData : public RefCounted, public IScrollItemData {
public:
    // The numbers are those of the configuration's "type".
    enum class Difficulty : int32_t { None = 0, Easy = 1, Normal = 2, Hard = 3 };
    BOOST_DESCRIBE_NESTED_ENUM(Difficulty, None, Easy, Normal, Hard)

    std::string Name() const override { return {}; }
    int32_t Code = 0, TargetValue = 0, Points = 0;
    // Counts seconds.
    int32_t TaskDuration = 0;
    std::string IconId, NameLocalizationCode, DescriptionLocalizationCode;
    std::string PlayerName;
    // They are all that is offered, and these know of no others.
    std::vector<SquadTasksTool::TasksGlobal> TasksGlobal;

    // An empty name stands for the player himself.
    static Ref<SquadTaskItemData> GetTaskItemData(const Dictionary& taskConfig,
                                                  std::vector<SquadTasksTool::TasksGlobal> tasksGlobal,
                                                  std::string_view playerName);
    std::string GetFullName() const;
    std::string GetDescription() const;
    bool IsCompleted() const;
    bool IsActive() const;
    bool ProgressMaxed() const;
    bool IsExpired() const;
};

} // namespace orvanta
