/*
 * Offers the user's platform and a yes-or-no support check as tasks to await.
 */
#pragma once

#include "engine/base/Task.h"

namespace orvanta {

enum class AnalyticsUserPlatform : int32_t;

class AnalyticsHelpers {
public:
    Task<AnalyticsUserPlatform> GetAnalyticsUserPlatform();
    Task<bool> ZoIdRateMeSupported();
};

} // namespace orvanta
