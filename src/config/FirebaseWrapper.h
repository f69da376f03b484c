#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/base/tasks/Task.h"
#include "engine/outside/Analytics.h"

namespace orvanta {

class StatSender;

class FirebaseHolder { // whether the analytics service has started
public:
    static inline bool AppInitialized = false;
    static Task<> SetFirebaseApp();

    static inline AnalyticsService* Analytics = nullptr; // set when services are bound
    static inline RemoteConfiguration* Remote = nullptr;
};

class FirebaseConfigValueWrapper { // a value that may be missing
public:
    FirebaseConfigValueWrapper() = default;
    explicit FirebaseConfigValueWrapper(RemoteValue value) : _cv(std::move(value)) {}
    bool BooleanValue() const { return _cv && _cv->BooleanValue(); }
    Bytes ByteArrayValue() const { return _cv ? _cv->ByteArrayValue() : Bytes(); }
    double DoubleValue() const { return _cv ? _cv->DoubleValue() : 0; }
    int64_t LongValue() const { return _cv ? _cv->LongValue() : 0; }
    std::optional<std::string> StringValue() const { return _cv ? std::optional(_cv->Text) : std::nullopt; }

private:
    std::optional<RemoteValue> _cv;
};

// The game's only door to the analytics service and its remote configuration. Until the service is ready every call
// does nothing.
class FirebaseWrapper {
public:
    using UserConfig = OrderedMap<std::string, std::string>; // what the game server sent; LibModel's
    static constexpr std::string_view FirebaseRemoteConfigSendAsEventPrefix = "send_as_event_";

    explicit FirebaseWrapper(Lazy<StatSender>& statSender) : _statSender(statSender) {}

    static bool IsPlatformSupported() { return true; }
    static bool IsFirebaseSafeToUse() { return FirebaseHolder::AppInitialized; }
    static void OnSupportedPlatform(const std::function<void()>& action) {
        if (IsFirebaseSafeToUse()) action();
    }

    // Fetches, then merges into the given table, which must outlive the program's services.
    void RemoteConfigFetchDataAsync(bool forceFetch, UserConfig& userRemoteConfig);
    Task<> RemoteConfigFetchAsyncComplete(UserConfig* userRemoteConfig);
    UserConfig& MergedRemoteConfig(UserConfig& userRemoteConfig); // the service's values win
    void SendStatForConfig(UserConfig& userRemoteConfig);
    void __debug_SendStatsForConfig(UserConfig& userRemoteConfig) { SendStatForConfig(userRemoteConfig); }
    void DumpRemoteConfigState();
    std::vector<std::string> RemoteConfigGetKeys() const;
    bool RemoteConfigContainsKey(std::string_view key) const;
    FirebaseConfigValueWrapper RemoteConfigGetValue(std::string_view key) const;

    static void AnalyticsLogEvent(std::string_view name);
    static void AnalyticsLogEvent(std::string_view name, const std::vector<AnalyticsParameter>& parameters);
    void AnalyticsInit(bool developBuild);
    void AnalyticsSetUserId(std::string_view id);
    void AnalyticsSetUserProperty(std::string_view p, std::string_view v);
    void AnalyticsSetCurrentScreen(std::string_view, std::string_view) {}

private:
    Task<> Fetch(bool forceFetch, UserConfig* userRemoteConfig);

    Lazy<StatSender>& _statSender; // which in turn logs events here
};

} // namespace orvanta
