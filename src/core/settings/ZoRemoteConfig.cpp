/*
 * Brings the remote values up to date in one coroutine: the callback, the fetch, the activation,
 * the callback again. A failed fetch goes to the log without failing the task, and the callback
 * has then run just once. The service must be bound before the call; without it the task fails
 * after the first callback.
 */
#include "core/settings/ZoRemoteConfig.h"

#include "core/log/zoLog.h"
#include "engine/base/text/Format.h"
#include "engine/outside/Analytics.h"

namespace orvanta {

static constexpr std::string_view Tag = "ZoRemoteConfig";

ZoRemoteConfig& ZoRemoteConfig::getInstance() {
    static ZoRemoteConfig instance;
    return instance;
}

static void ReportFetch(const Task<>& fetch) {
    switch (fetch.Status()) {
    case TaskStatus::Cancelled:
        return zoLog::Warn(Tag, "Remote config Fetch canceled.");
    case TaskStatus::Failed:
        return zoLog::Warn(Tag, "Remote config Fetch encountered an error.");
    default:
        return zoLog::Info(Tag, "Remote config Fetch completed successfully!");
    }
}

static void ReportFailure(const RemoteFetchInfo& info) {
    if (info.LastFetchFailureReason == RemoteFetchFailure::Throttled) {
        zoLog::Warn(Tag, Format("Remote config Fetch throttled until {0}", info.ThrottledEndTime.ToText()));
    } else if (info.LastFetchFailureReason == RemoteFetchFailure::Error) {
        zoLog::Warn(Tag, "Remote config Fetch failed for unknown reason");
    }
}

Task<> ZoRemoteConfig::RemoteConfigFetchDataAsync(Callback<void()> onNewFirebaseData, bool forceFetch) {
    onNewFirebaseData();
    if (service == nullptr) {
        throw InvalidOperationError("there is no remote configuration service");
    }
    zoLog::Info(Tag, "Fetching remote config data...");
    // Forcing passes a zero time span; otherwise no time span is passed.
    const Task<> fetch = service->Fetch(forceFetch ? std::optional(TimeSpan()) : std::nullopt);
    // The error is swallowed here so that the code below can read the status from the task and
    // still ask the service for its info.
    try {
        co_await fetch;
    } catch (...) { // told below
    }
    ReportFetch(fetch);

    // The service's info, not the outcome of the task, decides whether anything is activated.
    const RemoteFetchInfo info = service->Info();
    if (info.LastFetchStatus == RemoteFetchStatus::Success) {
        // Activation has to finish before the callback, which would otherwise run too early for
        // the new values. An error here does reach the caller.
        co_await service->Activate();
        zoLog::Info(Tag, Format("Remote data loaded and ready (last fetch time {0}).", info.FetchTime.ToText()));
        onNewFirebaseData();
    } else if (info.LastFetchStatus == RemoteFetchStatus::Failure) {
        ReportFailure(info);
    } else {
        zoLog::Warn(Tag, "Remote config Latest Fetch call still pending.");
    }
}

} // namespace orvanta
