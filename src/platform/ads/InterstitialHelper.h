#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class InterstitialHelper {
public:
    Task<> Initialize();
};

} // namespace orvanta
