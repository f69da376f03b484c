#pragma once

#include "engine/base/Event.h"
#include "engine/base/Value.h"

namespace orvanta {

// Runs the rules of a command: finds its modifier list and carries it out.
class LibProcessor {
public:
    bool _raiseFilterEvent = false;
    std::string _newUserId;

    void AddMessage(Ref<Dictionary> params);
    void RegisterPush(Ref<Dictionary> params);
    void ResetPush(Ref<Dictionary> params);
    void PlanTutorialMission(int32_t mission, int32_t asteroidId);

    int32_t cc_level(bool ourWorld);
    int32_t current_view_cc_level();
    int32_t level();
};

} // namespace orvanta
