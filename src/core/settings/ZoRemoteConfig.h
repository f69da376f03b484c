#pragma once

#include "engine/base/Callback.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class RemoteConfiguration;

// Fetches the values of the remote configuration service and tells in the log how it went.
class ZoRemoteConfig {
public:
    static ZoRemoteConfig& getInstance();
    static inline RemoteConfiguration* service = nullptr; // set when services are bound

    // The callback is called at once, for the values that are active already, and again when new ones are.
    Task<> RemoteConfigFetchDataAsync(Callback<void()> onNewFirebaseData, bool forceFetch);
};

} // namespace orvanta
