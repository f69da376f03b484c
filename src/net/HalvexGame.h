#pragma once

#include "engine/base/Task.h"

namespace orvanta {

class HalvexGame { // the one connection to the realtime server
public:
    Task<> DisconnectAsync(bool lockConnection); // locked: only a forced connect opens it again
};

} // namespace orvanta
