/*
 * Connects the game to the analytics service and its remote configuration. SetFirebaseApp opens
 * the way by setting AppInitialized; until then the calls return early or give empty results. A
 * fetch runs in the background: Fetch waits for the data, RemoteConfigFetchAsyncComplete activates
 * it, and SendStatForConfig merges it into the user's table and sends events for keys with the
 * marking prefix. Failures of fetches and analytics calls end in the log and not with the caller.
 */
#include "config/FirebaseWrapper.h"

#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Container.h"
#include "engine/base/Error.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "platform/statistics/StatSender.h"

namespace orvanta {
namespace {

constexpr std::string_view Tag = "FirebaseWrapper";

// Doesn't test the pointer. Calls belong inside Guarded, since AppInitialized is set only after
// SetFirebaseApp has found both pointers present.
AnalyticsService& Service() {
    return *FirebaseHolder::Analytics;
}

// Runs the call at once or not at all, so the lambdas may capture by reference. An exception
// becomes a log entry that begins with the failure text.
void Guarded(std::string_view failure, const std::function<void()>& call) {
    if (!FirebaseWrapper::IsFirebaseSafeToUse()) return;
    try {
        call();
    } catch (...) {
        zoLog::Fatal(Tag, std::string(failure) + ": " + ErrorMessage(std::current_exception()));
    }
}

} // namespace

Task<> FirebaseHolder::SetFirebaseApp() {
    constexpr std::string_view tag = "FirebaseHolder::SetFirebaseApp";
    // Unbound services take this way too. AppInitialized stays false, so the game runs on without
    // analytics.
    if (PlatformHelper::IsEditor() || Analytics == nullptr || Remote == nullptr) {
        zoLog::Debug(tag, "Not initializing firebase in editor");
        co_return;
    }
    zoLog::Info(tag, "Initializing Firebase");
    const int32_t status = co_await Analytics->CheckAndFixDependencies();
    if (status == 0) {
        zoLog::Info(tag, "Firebase initialized");
        // Not set before the check has succeeded, because from here on calls reach the service.
        AppInitialized = true;
    } else {
        zoLog::Warn(
            tag, Format("Could not resolve all Firebase dependencies: {0}", Analytics->DependencyStatusName(status)));
    }
}

void FirebaseWrapper::RemoteConfigFetchDataAsync(bool forceFetch, UserConfig& userRemoteConfig) {
    // Nobody waits for this task, so the caller learns the outcome only from the log and the
    // changed table. Fetch takes a pointer because it may go on after this method has returned.
    if (IsFirebaseSafeToUse()) Fetch(forceFetch, &userRemoteConfig).Forget();
}

Task<> FirebaseWrapper::Fetch(bool forceFetch, UserConfig* userRemoteConfig) {
    try {
        zoLog::Info(Tag, "Fetching remote config data...");
        // A forced fetch passes an explicit TimeSpan; otherwise no value is given and the choice
        // is left to Remote.
        co_await FirebaseHolder::Remote->Fetch(forceFetch ? std::optional(TimeSpan()) : std::nullopt);
        zoLog::Info(Tag, "Remote config Fetch completed successfully!");
        co_await RemoteConfigFetchAsyncComplete(userRemoteConfig);
    } catch (...) {
        zoLog::Error(Tag, Format("RemoteConfigFetchDataAsync error: {0}", ErrorText(std::current_exception())));
    }
}

Task<> FirebaseWrapper::RemoteConfigFetchAsyncComplete(UserConfig* userRemoteConfig) {
    try {
        // The end of the fetch call alone doesn't prove that new values arrived, so the recorded
        // status decides what happens next.
        const RemoteFetchInfo info = FirebaseHolder::Remote->Info();
        if (info.LastFetchStatus == RemoteFetchStatus::Pending) {
            zoLog::Warn(Tag, "Remote config Latest Fetch call still pending.");
        } else if (info.LastFetchStatus == RemoteFetchStatus::Success) {
            // Has to come before the dump and the merge: fetched values take effect only when
            // activated, and both read them through Remote->Get.
            co_await FirebaseHolder::Remote->Activate();
            zoLog::Info(Tag, Format("Remote data loaded and ready (last fetch time {0}).", info.FetchTime.ToText()));
            DumpRemoteConfigState();
            // This also does the merge, so without it the fetched values wouldn't reach the user's
            // table.
            SendStatForConfig(*userRemoteConfig);
        } else if (info.LastFetchFailureReason == RemoteFetchFailure::Throttled) {
            zoLog::Warn(Tag, Format("Remote config Fetch throttled until {0}", info.ThrottledEndTime.ToText()));
        } else if (info.LastFetchFailureReason == RemoteFetchFailure::Error) {
            zoLog::Warn(Tag, "Remote config Fetch failed for unknown reason");
        } else {
            zoLog::Warn(Tag, "Remote config Fetch failed with reason:  Invalid");
        }
    } catch (...) {
        zoLog::Error(Tag, Format("RemoteConfigFetchAsyncComplete error: {0}", ErrorText(std::current_exception())));
    }
}

FirebaseWrapper::UserConfig& FirebaseWrapper::MergedRemoteConfig(UserConfig& userRemoteConfig) {
    constexpr std::string_view tag = "FirebaseWrapper/MergedRemoteConfig";
    // Changes the given table in place. Before the service is ready there are no keys, and the
    // table comes back as it was.
    for (const std::string& key : RemoteConfigGetKeys()) {
        const RemoteValue value = FirebaseHolder::Remote->Get(key);
        // A default isn't a value from the service and mustn't displace one that the game server
        // sent.
        if (value.Source == RemoteValueSource::DefaultValue) {
            zoLog::Debug(tag, "Skipping firebase key " + key + " because it's default value");
            continue;
        }
        // An empty text likewise leaves the user's value in place.
        if (value.Text.empty()) {
            zoLog::Error(tag, std::string(tag) + "Remote config key " + key + " has null string value");
            continue;
        }
        // After an earlier merge into the same table the key is already there, so a repeated fetch
        // gives this warning too.
        if (userRemoteConfig.Contains(key)) {
            zoLog::Warn(tag, "Firebase key " + key + " will overwrite user remote config key with same name");
        }
        userRemoteConfig.Set(key, value.Text);
    }
    return userRemoteConfig;
}

void FirebaseWrapper::SendStatForConfig(UserConfig& userRemoteConfig) {
    // Walks the whole merged table, so a key with the prefix that came from the game server also
    // sends an event, and does so again at each call.
    for (const auto& [key, value] : MergedRemoteConfig(userRemoteConfig)) {
        if (!key.starts_with(FirebaseRemoteConfigSendAsEventPrefix)) continue;
        // A value that isn't a boolean is logged and passed over, a false is passed over silently,
        // and the loop goes on in both cases.
        const std::optional<bool> sends = Strings::ParseBool(Strings::Trim(value));
        if (!sends) {
            zoLog::Fatal(Tag, Format("Can't send stat for key {0}, value {1}", key, value));
        } else if (*sends) {
            // The whole key, prefix included, is the name of the event for both receivers.
            AnalyticsLogEvent(key);
            _statSender.Get().SendRemoteConfigStatEvent(key);
        }
    }
}

void FirebaseWrapper::DumpRemoteConfigState() {
    constexpr std::string_view tag = "FirebaseWrapper/DumpState";
    for (const std::string& key : RemoteConfigGetKeys()) {
        // Caught for each key, so one that fails doesn't keep the rest out of the log.
        try {
            const RemoteValue value = FirebaseHolder::Remote->Get(key);
            zoLog::Debug(tag, "Key: " + key);
            zoLog::Debug(tag, "Source: " + NameOf(value.Source));
            zoLog::Debug(tag, "Value: " + value.Text);
        } catch (...) {
            zoLog::Error(tag, ErrorMessage(std::current_exception()));
        }
    }
}

// The empty list before the service is ready spares the loops above and RemoteConfigContainsKey a
// test of their own.
std::vector<std::string> FirebaseWrapper::RemoteConfigGetKeys() const {
    return IsFirebaseSafeToUse() ? FirebaseHolder::Remote->Keys() : std::vector<std::string>();
}

// Fetches the whole list of keys at each call and searches it from the start, so for many keys it
// is cheaper to get the list once.
bool FirebaseWrapper::RemoteConfigContainsKey(std::string_view key) const {
    const std::vector<std::string> keys = RemoteConfigGetKeys();
    return std::find(keys.begin(), keys.end(), key) != keys.end();
}

// Before the service is ready the result is an empty wrapper, which answers with false, zero or no
// text.
FirebaseConfigValueWrapper FirebaseWrapper::RemoteConfigGetValue(std::string_view key) const {
    return IsFirebaseSafeToUse() ? FirebaseConfigValueWrapper(FirebaseHolder::Remote->Get(key))
                                 : FirebaseConfigValueWrapper();
}

void FirebaseWrapper::AnalyticsLogEvent(std::string_view name) {
    Guarded("Failed to log event", [&] { Service().LogEvent(name); });
}

void FirebaseWrapper::AnalyticsLogEvent(std::string_view name, const std::vector<AnalyticsParameter>& parameters) {
    Guarded("Failed to log event", [&] {
        zoLog::Trace(Tag, "FirebaseWrapper Sending firebase event " + std::string(name));
        Service().LogEvent(name, parameters);
    });
}

// Takes effect only after SetFirebaseApp has succeeded. An earlier call is dropped and not made up
// for later, so the order matters.
void FirebaseWrapper::AnalyticsInit(bool developBuild) {
    Guarded("Failed to enable log level", [&] {
        Service().SetCollectionEnabled(true);
        if (!developBuild) return;
        zoLog::Info(Tag, "Enabling firebase verbose logs in develop");
        Service().SetVerboseLog(true);
    });
}

// An id given before the service is ready is not kept, so it has to be set again afterwards.
void FirebaseWrapper::AnalyticsSetUserId(std::string_view id) {
    Guarded("Failed to set user id", [&] { Service().SetUserId(id); });
}

// Properties set too early are lost in the same way, without a log entry.
void FirebaseWrapper::AnalyticsSetUserProperty(std::string_view p, std::string_view v) {
    Guarded("Failed to set user property", [&] {
        zoLog::Trace(Tag, "Setting user property " + std::string(p) + "/" + std::string(v));
        Service().SetUserProperty(p, v);
    });
}

static const RegisteredService<FirebaseWrapper> service;

} // namespace orvanta
