#pragma once

#include "core/collections/IScrollItemData.h"
#include "tools/squadevents/SquadTasksTool.h"

namespace orvanta {

class SquadTaskItemData : public RefCounted, public IScrollItemData { // one squad task, as it is offered
public:
    std::string Name() const override { return {}; }
    int32_t Code = 0;
    std::string IconId, NameLocalizationCode;
    std::string PlayerName;                               // whose state is asked
    std::vector<SquadTasksTool::TasksGlobal> TasksGlobal; // all that is offered

    std::string GetFullName() const;
    bool IsCompleted() const;
};

} // namespace orvanta
