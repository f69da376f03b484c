/*
 * Declares the modal tool that lists the members' event tasks and redraws on new log data or
 * online changes; building a member's activity rows is static and needs no open tool.
 */
#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class ActivityData;
class SquadTasksJournalItem;

class SquadTasksLogTool : public ToolBase { // what each member has done for the squad event
public:
    static Ref<SquadTasksLogTool> Create(MapView* view);
    explicit SquadTasksLogTool(MapView* view) : ToolBase(view) {}
    static std::vector<Ref<ActivityData>> GetTasksActivityData(const SquadTasksJournalItem& item);

protected:
    void AddAllForms() override;

private:
    void Listen(bool listen) override;
    void DataRefreshed();
    void OnUserChanged(const std::string&) { DataRefreshed(); }
    void ShowActivity(Ref<SquadTasksJournalItem> item);
};

} // namespace orvanta
