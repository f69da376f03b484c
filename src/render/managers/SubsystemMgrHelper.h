#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class SubsystemMgrHelper {
public:
    static Task<> InitAllSubsystemMgrs(); // the render managers, one after the other
};

} // namespace orvanta
