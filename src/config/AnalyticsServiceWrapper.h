#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/base/Task.h"

namespace orvanta {

class AnalyticsServiceWrapper { // the outside service for analytics and remote configuration
public:
    void AnalyticsInit(bool developBuild);
    Task<> RemoteConfigFetchDataAsync(bool forceFetch, OrderedMap<std::string, std::string> userRemoteConfig);
    void AnalyticsSetCurrentScreen(std::string_view screen, std::string_view screenClass);
};

} // namespace orvanta
