/*
 * Declares a set-up that runs as a task without result.
 */
#pragma once

#include "engine/base/Task.h"

namespace orvanta {

class InterstitialHelper {
public:
    Task<> Initialize();
};

} // namespace orvanta
