// What is measured about players, and what the measuring services send back.
#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/DateTime.h"
#include "engine/base/Event.h"
#include "engine/base/Value.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

struct AnalyticsParameter {
    std::string Name;
    // The type of what is put in selects the alternative: an int becomes int64_t, because going to
    // double would narrow it, and a float becomes double.
    std::variant<std::string, int64_t, double> Value;
};

class AnalyticsService {
public:
    virtual ~AnalyticsService() = default;
    // The code is a plain number; DependencyStatusName turns it into words for a log.
    virtual Task<int32_t> CheckAndFixDependencies() = 0; // 0 = available
    virtual std::string DependencyStatusName(int32_t status) const = 0;
    virtual void SetCollectionEnabled(bool enabled) = 0;
    virtual void SetVerboseLog(bool verbose) = 0;
    // The default for the parameters belongs to this declaration. Calls through this class use it
    // even if an override states another.
    virtual void LogEvent(std::string_view name, const std::vector<AnalyticsParameter>& parameters = {}) = 0;
    virtual void SetUserId(std::string_view id) = 0;
    virtual void SetUserProperty(std::string_view name, std::string_view value) = 0;
};

// The numbers are written out, so moving a name within the list does not change its value.
enum class RemoteValueSource : int32_t { StaticValue = 0, RemoteValue = 1, DefaultValue = 2 };
enum class RemoteFetchStatus : int32_t { Success = 0, Failure = 1, Pending = 2 };
enum class RemoteFetchFailure : int32_t { Invalid = 0, Throttled = 1, Error = 2 };

// Only the text and its source are stored; the typed readings have no field of their own. A fresh
// value is an empty text from StaticValue.
struct RemoteValue {
    RemoteValueSource Source = RemoteValueSource::StaticValue;
    std::string Text;
    bool BooleanValue() const;
    int64_t LongValue() const;
    double DoubleValue() const;
    Bytes ByteArrayValue() const;
};
struct RemoteFetchInfo {
    RemoteFetchStatus LastFetchStatus = RemoteFetchStatus::Pending;
    // This holds Invalid even before anything has failed, so check LastFetchStatus first.
    RemoteFetchFailure LastFetchFailureReason = RemoteFetchFailure::Invalid;
    DateTime FetchTime, ThrottledEndTime;
};

class RemoteConfiguration {
public:
    virtual ~RemoteConfiguration() = default;
    virtual std::vector<std::string> Keys() const = 0;
    virtual RemoteValue Get(std::string_view key) const = 0;
    // An empty age and an age of zero are different requests, so test whether there is a value,
    // not whether it is zero. The task carries no result; Info describes the last fetch.
    virtual Task<> Fetch(std::optional<TimeSpan> maximumAge) = 0; // none = the service's own; zero = always
    virtual Task<> Activate() = 0;
    virtual RemoteFetchInfo Info() const = 0;
};

class AttributionService {
public:
    virtual ~AttributionService() = default;
    // One event serves all callbacks, so a handler has to compare the name before it reads the
    // text. ParseCallback makes a dictionary of such a text.
    Event<std::string, std::string> CallbackReceived; // callback's name ("onConversionDataSuccess" ...), its text
    virtual void Initialize(std::string_view developerKey, std::string_view storeId) = 0;
    virtual std::string DeviceId() const = 0;
    virtual void SetDebug(bool debug) = 0;
    virtual void SetCustomerUserId(std::string_view id) = 0;
    virtual void Start() = 0;
    virtual void HandlePushNotifications() = 0;
    virtual void SetUninstallToken(std::string_view token) = 0;
    // The dictionary is a reference and cannot be left out; an event without details passes an
    // empty one.
    virtual void LogEvent(std::string_view name, const Dictionary& texts) = 0;
    virtual void GenerateInviteLink(const Dictionary& parameters) = 0;
    virtual Ref<Dictionary> ParseCallback(std::string_view text) const = 0;
    virtual void Log(std::string_view tag, std::string_view text) = 0; // into the log of the service itself
};

// A record is a plain list of pairs, so it keeps its order and does not stop a field number from
// appearing twice.
class PerformanceTuner {
public:
    using Record = std::vector<std::pair<int32_t, int32_t>>; // field number, value
    virtual ~PerformanceTuner() = default;
    Event<std::string> TelemetryUploaded;
    virtual int32_t Start() = 0; // the result code, only logged
    // Fidelity and annotation share one type, so the compiler does not notice when the two are
    // swapped.
    virtual void SetFidelity(const Record& parameters) = 0;
    virtual void SetAnnotation(const Record& annotation) = 0;
};

class OnlineServices {
public:
    virtual ~OnlineServices() = default;
    // Gives no result and no task. Callers learn of success by asking IsInitialized, and State
    // gives a text.
    virtual void Initialize(std::string_view environment) = 0;
    virtual bool IsInitialized() const = 0; // polled for at most 2 s
    virtual std::string State() const = 0;
};

} // namespace orvanta
