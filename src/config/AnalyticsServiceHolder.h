#pragma once

#include "engine/base/Task.h"

namespace orvanta {

class AnalyticsServiceHolder {
public:
    static Task<> SetAnalyticsServiceApp(); // raises when there is no such service
};

} // namespace orvanta
