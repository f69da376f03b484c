#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class WhatsNewHelper {
public:
    Task<> Init(CancellationToken token);
};

} // namespace orvanta
