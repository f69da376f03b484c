// A sync queue for tests, with a server that answers when the test says so. While it lives it is the one that commands
// and timers find.
#pragma once

#include "app/signals/SyncSignals.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Format.h"
#include "net/messages/SyncMessages.h"
#include "sync/queue/ISyncQueueHost.h"

namespace orvanta::testsync {

// Stands in for the server and the rest of the game. Send records the request and leaves its task
// pending; the test ends it later with Answer, Accept or Fail, naming the send by its index. Most
// other overrides return the public fields below, read at the moment of the call, so a test can
// change them between steps.
class Host : public ISyncQueueHost {
public:
    using Response = Halvex::SyncQueueActiveTransportResponse;
    // One call of Send. Ended completes the very task that the caller got back.
    struct Sent {
        Ref<SystemRequest> Request;
        std::string TraceId;
        bool AdviseCacheFlush;
        CompletionSource<Response> Ended;
    };
    // Grows in call order and nothing here erases from it, so an index stays good while later
    // sends arrive. A reference to an element may not, as push_back can reallocate.
    std::vector<Sent> Sends;

    // An index that has not been sent yet throws from at(). An empty json is replaced by AnswerTo,
    // so this cannot deliver an empty body.
    void Answer(size_t send, std::string json = {}) { // by default: all is well
        if (json.empty()) json = AnswerTo(send);
        Sends.at(send).Ended.TrySetResult(
            Response{Halvex::SyncQueueActiveTransportResponseType::TsServerResponse, Bytes(json.begin(), json.end())});
    }
    // Both extras are spliced in as raw text, so each must bring its own leading comma. With
    // RequestNum 7, system `, "a": 1` and rest `, "b": 2` the result is {"system": {"request_num":
    // 7, "a": 1}, "b": 2}.
    std::string AnswerTo(size_t send, std::string_view system = "", std::string_view rest = "") const {
        return "{\"system\": {\"request_num\": " + std::to_string(Sends.at(send).Request->RequestNum) +
               std::string(system) + "}" + std::string(rest) + "}";
    }
    // Ends the send with a default Response, with neither type nor bytes set here.
    void Accept(size_t send) { Sends.at(send).Ended.TrySetResult(Response()); }
    // The awaiting side gets an exception instead of a response.
    void Fail(size_t send) {
        Sends.at(send).Ended.TrySetError(std::make_exception_ptr(InvalidOperationError("the line is dead")));
    }

    std::string Url = "http://game", Uid = "player";
    bool Online = true, AtHome = true, SavedCommands = false, ConfigLoaded = true;
    int32_t Speed = 1;
    std::string Session;
    std::optional<int32_t> LockTime;
    // Commands not listed here count as user. The transparent std::less<> lets find take a
    // string_view directly.
    std::map<std::string, ActionType, std::less<>> Types;
    // Already completed by default; assign a pending task to make the platform arrive late.
    Task<AnalyticsUserPlatform> Platform = Task<AnalyticsUserPlatform>::Done(AnalyticsUserPlatform::Editor);
    std::map<std::string, Value> Stored;
    std::vector<std::string> Seen; // by the player, and counted

    std::string ServerUrl() const override { return Url; }
    bool IsInternetAvailable() const override { return Online; }
    bool IsTestServer() const override { return true; }
    Task<Response> Send(Ref<SystemRequest> request, std::string traceId, bool adviseCacheFlush,
                        CancellationToken token) override {
        // The source must be stored before its task is handed out, so that a later Answer reaches
        // the same source the caller awaits.
        Sends.push_back({request, traceId, adviseCacheFlush, {}});
        return Sends.back().Ended.Awaited();
    }
    std::string UserUid() const override { return Uid; }
    void Identify(SystemRequest& request) const override {
        request.UserId = UserUid();
        request.SessionToken = "secret token";
    }
    void AddDeviceInformation(SystemRequest& request) const override { request.SystemInfo.emplace(); }
    Task<AnalyticsUserPlatform> AnalyticsPlatform() override { return Platform; }
    int32_t GameSpeed() const override { return Speed; }
    bool IsAtHome() const override { return AtHome; }
    bool NeedsSquadInfo() const override { return true; }
    // Reads and clears in one step: after a test sets the flag, the first call gives true and the
    // next false.
    bool TakeSavedCommandsFlag() override { return std::exchange(SavedCommands, false); }
    std::string SessionId() const override { return Session; }
    // An empty result means the config is not loaded, which differs from an unknown command.
    std::optional<ActionType> TypeOfCommand(std::string_view cmd) const override {
        if (!ConfigLoaded) return {};
        const auto type = Types.find(cmd);
        return type == Types.end() ? ActionType::user : type->second;
    }
    std::optional<int32_t> ExpectedServerLockTimeOnPause() const override { return LockTime; }
    // Copied on the way in and again in Load, so later edits to either side's data cannot change
    // what was stored.
    void Save(const std::string& path, const Value& data) override { Stored[path] = data.DeepCopy(); }
    // For a path never saved, operator[] adds a default Value, so Stored gains an entry by loading
    // too.
    Value Load(const std::string& path) override { return Stored[path].DeepCopy(); }
    void ShowErrorMessage(const Errors& error) override { Seen.push_back("message"); }
    void ShowErrorScreen(const std::vector<Ref<Errors>>* errors) override {
        // The pointer decides, not the content: an empty list still counts as a screen with
        // errors.
        Seen.push_back(errors ? "screen with errors" : "screen");
    }
    void CountSentBatch(int32_t commands) override {}
    void CountInvalidSession() override { Seen.push_back("invalid session"); }
    void SendMaintenanceStats() override {}
};

class TestSyncQueue {
public:
    TestSyncQueue() {
        Signals.Declare<ActionsSentSignal>();
        Signals.Declare<QueueFailedSignal>();
        Signals.Declare<QueueResponseSignal>();
        Signals.Declare<RestartAppSignal>();
        StaticDependenciesHolder::SyncQueue = Queue;
    }
    // Runs before the members are destroyed, so the holder lets go while Queue still exists. It
    // clears the slot whoever filled it, so keep one instance alive at a time.
    ~TestSyncQueue() { StaticDependenciesHolder::SyncQueue.Clear(); }
    TestSyncQueue(const TestSyncQueue&) = delete;

    testsync::Host Host;
    SignalBus Signals;
    LoggerFactory Loggers;
    LoggerOf<SyncQueue> Log{Loggers};
    // Must stay below Host, Signals and Log: members are built in declaration order, and the queue
    // is built from those three.
    SyncQueue Queue{Host, Signals, Log};
};

inline Ref<Dictionary> Record(int32_t counter, std::string_view cmd = "move") {
    return New<Dictionary>(
        std::initializer_list<std::pair<std::string_view, Value>>{{"cmd", cmd}, {"_command_counter", counter}});
}
inline Ref<SystemRequest> RequestWith(std::vector<Ref<Dictionary>> records) {
    auto request = New<SystemRequest>();
    request->Actions = std::move(records);
    return request;
}

} // namespace orvanta::testsync
