#pragma once

#include "core/io/BackOff.h"
#include "engine/base/Bytes.h"
#include "engine/base/Event.h"
#include "engine/base/Log.h"
#include "engine/base/tasks/Task.h"
#include "sync/queue/ActionType.h"
#include "sync/queue/ServerClock.h"

namespace orvanta {

class Dictionary;
class Errors;
class ISyncQueueHost;
class SignalBus;
class SyncData;
class SystemRequest;
enum class AnalyticsUserPlatform : int32_t;

enum class EQueueState : int32_t { Waiting = 0, Syncing = 1, Error = 2 }; // idle, sending, the last send failed
BOOST_DESCRIBE_ENUM(EQueueState, Waiting, Syncing, Error)

// The one way of commands to the game server. Every 250 ms it may send all that is queued as one numbered request; one
// that fails is repeated after 1, 2, 4 ... at most 20 s. What is unsent is kept for the next start, too. An answer is
// matched by its number, sets the clock, and is handed on by QueueResponseSignal. Commands belong to the player who
// gave them: when somebody else plays, they wait for his return.
class SyncQueue : public ServerClock {
public:
    using EQueueState = orvanta::EQueueState;
    struct Request {
        Ref<SystemRequest> Data;
        ActionType Type{};
        bool Sent = false;
        std::string ToString() const;
    };

    SyncQueue(ISyncQueueHost& host, SignalBus& signalBus, LoggerOf<SyncQueue>& logger);
    ~SyncQueue() override;
    void Start(); // once

    // Queueing
    void SendAction(Ref<SystemRequest> request, ActionType type);
    void SendRequest(Ref<SystemRequest> request, ActionType type);    // numbers its records first
    void AddActionNumAndRemoveDuplicates(SystemRequest& request);     // the last record gets the lowest number
    void SendAllRequestsImmediately() { _forceNextQueueSend = true; } // at the next tick
    int32_t ActionQueueCount() const { return static_cast<int32_t>(_actionsQueue.size()); }
    bool HasActionWithNameInQueue(std::string_view name) const;
    bool HasActionInQueue(int32_t commandCounter) const;

    // Pause, restart
    void OnPause(); // sends what is left, marked as the last commands
    bool ShouldResyncAfterPause() const;
    void StopAll(bool clearQueue, bool dropFlushedActions);
    void ResetActionsQueue(bool dropFlushedActions);
    void WaitForSession(); // sends nothing before the world is asked for: then all goes out together
    // Stores what the player before has left, and works for the present one; until then it rests. True: he is new.
    bool FollowPlayer();

    // What the next start sends if this one can't. Written before every send and at every pause.
    static constexpr int32_t SavedActionsFileMaxSize = 1048576;                 // bytes
    Task<> FlushActions(std::optional<std::vector<ActionType>> skipTypes = {}); // none: those of type server
    Task<Ref<SystemRequest>> LoadSavedActions();                                // none when there are none
    bool DoNotFlushActions = false;

    // State
    EQueueState QueueState() const { return _queueState; }
    int32_t CurrentRequestNumber() const { return _currentRequestNumber; }
    int32_t LifetimeRequestNumber() const { return _lifetimeRequestNumber; }
    int32_t FailedAttempts() const { return _failedAttempts; }
    int32_t SuccessfulRequests() const { return _successfulRequests; }
    int32_t NextQueueLaunch() const { return _nextQueueLaunch; } // second of real time; the greatest number: none due
    bool IsOffline() const { return _isOffline; }
    float LastRequestTime() const { return _lastRequestTime; } // seconds of real time
    float LastResponseTime() const { return _lastResponseTime; }
    double LastResponseWaitingTime() const; // seconds; 0 while it is under way
    bool DoNotSendRequestsIfInternetIsNotAvailable = false;

    Event<> WaitingForWorld; // a request for the whole world leaves
    Event<> NotifyOnlyErrorsCallback;
    void OnNotifyOnlyError() { NotifyOnlyErrorsCallback(); }
    bool CanUpdateServerTime(const SyncData& response) const;

    // Debug console
    bool __DebugPause() const { return _debugPause; }
    void Set__DebugPause(bool pause);
    void AdminFakeResponse(Ref<SyncData> data, EQueueState status);

    // Routes of the game server's other requests carry the beginning of the player's id.
    static std::string SetRouteSecurity(std::string_view uid, std::string_view route);
    static std::string ProtocolRoute(std::string_view uid) { return SetRouteSecurity(uid, "/v1"); }

protected:
    int32_t GameSpeed() const override;

private:
    struct SendParams {
        Ref<SystemRequest> RequestToSend;
        bool AdviseCacheFlush = false;
    };

    Task<> Work(CancellationToken life);
    bool CanSend();
    Task<> TrySend(CancellationToken life);
    Ref<SystemRequest> BatchActions(bool forSending);
    SendParams PrepareSend(AnalyticsUserPlatform platform);
    Task<Ref<SyncData>> SendAsync(SendParams sendParams, CancellationToken token);
    Ref<SyncData> ReadAnswer(BytesView body, const std::string& place, const std::string& url, int32_t requestNum);
    void OnSendSucceeded(const Ref<SyncData>& response);
    void OnSendFailed(const std::exception_ptr& error);
    void EndSend(const Ref<SyncData>& response, bool cancelled);
    void ProcessResponse(const SyncData& response);
    void ProcessErrors(const SyncData& response);
    void CancelSendTask();
    void UpdateNextQueueLaunchOnNewAction(const SystemRequest& request, ActionType type);
    void UpdateQueueLaunchTimerOnFailure();
    void StoreActions(const std::vector<ActionType>& skipTypes);
    std::string Player() const;
    std::string ActionsPath() const;
    template <class... Args> void DebugLine(std::string_view format, const Args&... args) const;
    template <class S> void Tell(const S& signal); // a listener's error never stops the queue

    ISyncQueueHost& _host;
    SignalBus& _signalBus;
    LoggerOf<SyncQueue>& _logger;
    ExponentialBackOff _backOff{TimeSpan::FromSeconds(0.25), 100};

    std::vector<Request> _actionsQueue;
    std::string _player; // whose commands these are
    EQueueState _queueState = EQueueState::Waiting;
    int32_t _currentRequestNumber = 0, _lifetimeRequestNumber = 0, _sentActionsCounter = 0;
    int32_t _failedAttempts = 0, _successfulRequests = 0;
    int32_t _nextQueueLaunch = std::numeric_limits<int32_t>::max();
    TimeSpan _lastBackOffTs;
    bool _forceNextQueueSend = false, _sendLastCommandsFlag = false, _waitingForWorld = false, _isOffline = false;
    bool _isWaitingForSession = false;
    bool _hasUnstoredActions = false, _debugPause = false;
    float _lastRequestTime = 0, _lastResponseTime = 0, _lastSendCompleted = 0;

    CancellationSource _life = CancellationSource::Create(); // of the send loop
    CancellationSource _sendCancellation;                    // of the present send, preparations included
};

} // namespace orvanta
