#pragma once

namespace orvanta {

class TasksHelper { // lists of quests
public:
    void InitTasks(bool force);
};

} // namespace orvanta
