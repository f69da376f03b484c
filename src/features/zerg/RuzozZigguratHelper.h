#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class RuzozZigguratHelper { // the ziggurat
public:
    Task<> UnloadZergZigguratAsync();
};

} // namespace orvanta
