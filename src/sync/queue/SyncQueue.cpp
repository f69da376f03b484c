/*
 * Gathers queued commands into one numbered request at a time, sends it through the host and
 * removes them once it has succeeded. The loop begun by Start asks CanSend at its ticks; TrySend
 * then leads the batch through PrepareSend, SendAsync and ReadAnswer to OnSendSucceeded or
 * OnSendFailed, and EndSend settles the next try. _queueState keeps sends apart, while
 * _failedAttempts, _nextQueueLaunch and _forceNextQueueSend tell when one is due. Unless the queue
 * is cleared, commands stay in it until success, so a failed or cancelled send is batched again
 * with whatever came later.
 */
#include "sync/queue/SyncQueue.h"

#include "app/signals/SyncSignals.h"
#include "core/log/LogSecrets.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Json.h"
#include "net/messages/SyncMessages.h"
#include "sync/queue/ISyncQueueHost.h"
#include "sync/queue/RefusedCommands.h"
#include "sync/records/SyncData.h"
#include "sync/records/SystemResponse.h"
#include "views/replay/CheckReplayViewHelper.h"

namespace orvanta {

static constexpr float workInterval = 0.25f; // seconds
// As a float this is about 2.1 billion seconds, which Time::Real() does not reach, so CanSend
// refuses until a launch time is set or a send is forced.
static constexpr int32_t noLaunch = std::numeric_limits<int32_t>::max();
static const TimeSpan maxTimeBetweenAttempts = TimeSpan::FromSeconds(20);

static int32_t NumberOf(const Dictionary& record, std::string_view key, int32_t missing) {
    const Value& value = record[key];
    return value.IsNone() ? missing : value.ToInt();
}
// -1 stands for a record without a counter; such records are exempt from the search for
// duplicates.
static int32_t CounterOf(const Dictionary& record) {
    return NumberOf(record, "_command_counter", -1);
}

ISyncQueueHost::~ISyncQueueHost() = default;

std::string SyncQueue::Request::ToString() const {
    return Format("[Request: Data={0}, Type={1}, Sent={2}]", "SystemRequest", Type, Sent);
}

SyncQueue::SyncQueue(ISyncQueueHost& host, SignalBus& signalBus, LoggerOf<SyncQueue>& logger)
    : _host(host)
    , _signalBus(signalBus)
    , _logger(logger) {}

SyncQueue::~SyncQueue() {
    // What still waits touches this object no more.
    _life.Cancel();
}

int32_t SyncQueue::GameSpeed() const {
    return _host.GameSpeed();
}

// The test server is asked first, but the caller has evaluated the arguments by then: a costly
// one, such as LogTextOf, is paid for everywhere.
template <class... Args> void SyncQueue::DebugLine(std::string_view format, const Args&... args) const {
    if (!_host.IsTestServer()) return;
    if constexpr (sizeof...(Args) == 0)
        _logger.Write(LogLevel::Debug, format);
    else
        _logger.Write(LogLevel::Debug, nullptr, format, args...);
}

// Callers go on with steps the queue depends on. In EndSend an escaping exception would skip the
// back-off and could leave _nextQueueLaunch at 0, so that the next tick would send again.
template <class S> void SyncQueue::Tell(const S& signal) {
    try {
        _signalBus.Fire(signal);
    } catch (...) {
        _logger.Write(LogLevel::Error, "A listener of the sync queue has failed", std::current_exception());
    }
}

// The loop

void SyncQueue::Start() {
    IncrementServerTime();
    Work(_life.Token()).Forget();
}

Task<> SyncQueue::Work(CancellationToken life) {
    _logger.Write(LogLevel::Information, nullptr, "Launching queue send every {0} ms", workInterval * 1000);
    do {
        try {
            // Not awaited: the ticks go on during a send, CanSend turns them away, and commands
            // added meanwhile still get stored below.
            TrySend(life).Forget();
            // A command that has to wait for its send survives the end of the program, too.
            if (_hasUnstoredActions) FlushActions().Forget();
        } catch (...) {
            _logger.Write(LogLevel::Error, "Exception while sending queue", std::current_exception());
        }
        // The player waits for the answer to an urgent request, so it does not wait for the next tick.
        const auto isUrgent = [](const Request& request) {
            // A request that was sent before is left out, so a repeat does not shorten the tick.
            return !request.Sent && (request.Type == ActionType::server || request.Data->ImmediateRequest);
        };
        for (float waited = 0; waited < workInterval; waited += Time::UnscaledDelta()) {
            if (co_await Frame::Next(life).Quietly()) co_return;
            // Without this test a forced urgent request would end the wait in each frame, although
            // CanSend still has to refuse it.
            const bool isFree = _queueState != EQueueState::Syncing && !_isWaitingForSession;
            if (isFree && _forceNextQueueSend && std::ranges::any_of(_actionsQueue, isUrgent)) break;
        }
    } while (!life.IsCancelled());
}

// More than a question: it uses up _forceNextQueueSend. The checks before that leave the flag
// alone, so a send forced during Syncing or before a session takes place at a later tick.
bool SyncQueue::CanSend() {
    if (_isWaitingForSession || _host.UserUid() != Player()) return false;
    if (_queueState == EQueueState::Syncing) {
        DebugLine("Queue syncing. Returning false");
        return false;
    }
    if (_forceNextQueueSend) {
        // The 0 outlasts a refusal by the internet check below, so later ticks try again without a
        // new force.
        _nextQueueLaunch = 0;
        _forceNextQueueSend = false;
        DebugLine("[CanSend] Setting next queue launch to 0, because of _forceNextQueueSend");
    }
    if (!(Time::Real() > static_cast<float>(_nextQueueLaunch))) return false;
    DebugLine("Timer expired - can send");
    if (DoNotSendRequestsIfInternetIsNotAvailable && !_host.IsInternetAvailable()) {
        DebugLine("[CanSend] Airplane mode - not sending queue");
        return false;
    }
    return true;
}

// One send from its preparation to its end. While it lasts the state is Syncing, so there is never a second one;
// whatever happens on the way, it leaves that state.
Task<> SyncQueue::TrySend(CancellationToken life) {
    if (!CanSend()) co_return;
    // Set before the first co_await, so the next tick finds Syncing even while the platform is
    // still awaited.
    _queueState = EQueueState::Syncing;
    _waitingForWorld = false;
    _sendCancellation = CancellationSource::Create({life});
    const CancellationToken token = _sendCancellation.Token();

    Ref<SyncData> response;
    std::exception_ptr error;
    try {
        const AnalyticsUserPlatform platform = co_await _host.AnalyticsPlatform().With(token);
        response = co_await SendAsync(PrepareSend(platform), token);
    } catch (...) {
        error = std::current_exception();
    }
    // Checked before a member is used after the wait: the queue may have been destroyed meanwhile,
    // and its destructor cancels this token.
    if (life.IsCancelled()) co_return;

    // Asked before the error, because a cancelled send also ends in an exception but must not
    // count as a failure. Its commands stay queued.
    const bool cancelled = token.IsCancelled();
    if (cancelled) {
        _logger.Write(LogLevel::Warning, "Send was cancelled");
        _queueState = EQueueState::Waiting;
        response = nullptr;
    } else if (error) {
        OnSendFailed(error);
    } else {
        OnSendSucceeded(response);
    }
    EndSend(response, cancelled);
}

// One finding goes with one request, the oldest first; the others wait for later sends.
static void TakeReplayCheck(SystemRequest& request) {
    std::deque<SystemRequestReplayCheckDataOptions>& findings = CheckReplayViewHelper::ReplayCheckDataList;
    if (findings.empty()) return;
    request.ReplayCheckData = std::move(findings.front());
    findings.pop_front();
}

// Runs without a wait, so no command can slip in between the batch and the marks: what is marked
// Sent is exactly what the batch holds.
SyncQueue::SendParams SyncQueue::PrepareSend(AnalyticsUserPlatform platform) {
    SendParams sendParams{BatchActions(true)};
    SystemRequest& batch = *sendParams.RequestToSend;
    batch.AnalyticsPlatform = platform;
    if (std::exchange(_sendLastCommandsFlag, false)) batch.LastCommand = true;
    if (!batch.Actions.empty()) _host.CountSentBatch(static_cast<int32_t>(batch.Actions.size()));
    // Repeated until a send has succeeded, because a failed one may not have reached the server.
    if (_successfulRequests == 0) _host.AddDeviceInformation(batch);
    if (PlatformHelper::IsReplayChecker) TakeReplayCheck(batch);

    for (Request& request : _actionsQueue) {
        sendParams.AdviseCacheFlush |=
            request.Type == ActionType::server || request.Type == ActionType::fast || request.Data->ImmediateRequest;
        // OnSendSucceeded removes by this mark. What is queued during the send lacks it and stays
        // for the next batch.
        request.Sent = true;
        for (const Ref<Dictionary>& record : request.Data->Actions) {
            // The batch shares these records, so the number goes out with it although it was put
            // together before: 1 at the first send, 2 at the first repeat.
            record->Set("send_attempt", NumberOf(*record, "send_attempt", 0) + 1);
        }
    }
    // Comes after the counting, so that the stored records carry the attempt under way.
    FlushActions().Forget();
    return sendParams;
}

// All that is queued as one request. Its records are those of the queue.
Ref<SystemRequest> SyncQueue::BatchActions(bool forSending) {
    // One request that needs the world makes the whole batch ask for it, and
    // ReplayCheckerForcedIdent comes from the last request that has one. Actions keep the order of
    // the queue; an empty queue gives a batch without actions.
    auto batch = New<SystemRequest>();
    _host.Identify(*batch);
    for (const Request& request : _actionsQueue) {
        const SystemRequest& data = *request.Data;
        batch->ImmediateRequest |= data.ImmediateRequest;
        if (data.NeedWorld == 1) {
            batch->NeedWorld = 1;
            batch->FullSquadInfo = _host.NeedsSquadInfo();
        }
        if (PlatformHelper::IsReplayChecker && !data.ReplayCheckerForcedIdent.value_or("").empty()) {
            batch->ReplayCheckerForcedIdent = data.ReplayCheckerForcedIdent;
        }
        // Only a real send takes the flag: one that is merely stored would lose it.
        batch->SavedCommands |= data.SavedCommands || (forSending && _host.TakeSavedCommandsFlag());
        batch->LastCommand |= data.LastCommand;
        batch->Actions.insert(batch->Actions.end(), data.Actions.begin(), data.Actions.end());
    }
    return batch;
}

// The request and its answer

static std::string TraceId() {
    const TimeSpan since = DateTime::LocalNow() - DateTime(2016, 1, 1, 0, 0, 0, DateTime::Kind::Local);
    // Room for a sign and the 16 hexadecimal digits of a 64-bit number. to_chars writes no closing
    // zero, so the string is made from the range.
    char digits[17];
    const auto end = std::to_chars(digits, std::end(digits), since.Ticks(), 16).ptr;
    return std::string(digits, end);
}

// Without the commands: they have a line of their own.
static std::string LogTextOf(const SystemRequest& request) {
    const Ref<Dictionary> fields = WriteFields(request);
    fields->Remove("Actions");
    fields->Remove("actions");
    return LogSecrets::ToLogText(fields);
}

static std::string LogTextOf(const std::vector<Ref<Dictionary>>& records) {
    auto list = New<List>();
    for (const Ref<Dictionary>& record : records) list->Add(record);
    return LogSecrets::ToLogText(list);
}

// Gives the checked answer of the game server, or null when the transport accepted the request
// without one. Other outcomes leave as exceptions, which TrySend sorts into cancelled and failed.
Task<Ref<SyncData>> SyncQueue::SendAsync(SendParams sendParams, CancellationToken token) {
    SystemRequest& request = *sendParams.RequestToSend;
    if (!request.Actions.empty()) Tell(ActionsSentSignal{request.Actions});
    // From here on a new command cancels this send, because the world under way would lack it.
    _waitingForWorld = request.NeedWorld == 1;
    const std::string url = _host.ServerUrl();
    request.TargetServer = url;
    // Used up whatever the outcome: a repeat gets the next number, so an answer to the earlier
    // attempt does not match it. StopAll restarts this count but not the lifetime one.
    request.RequestNum = _currentRequestNumber++;
    request.LifetimeRequestNum = _lifetimeRequestNumber++;

    const std::string traceId = TraceId();
    const std::string place = Format("({0}) ({1})", traceId, url);
    _logger.Write(LogLevel::Information, "WWW Request " + place + ":\n" + LogTextOf(request));
    if (PlatformHelper::IsReplayChecker) DebugLine("-=== CHECKER IS REQUESTING A NEW REPLAY ===-");
    if (!request.Actions.empty()) {
        request.StringifiedActions.emplace();
        for (const Ref<Dictionary>& record : request.Actions) {
            request.StringifiedActions->push_back(Json::Write(record, {.EnumNames = true}));
        }
        _logger.Write(LogLevel::Information, "WWW Request actions (" + traceId + "):\n" + LogTextOf(request.Actions));
    }
    _lastRequestTime = Time::Real();
    if (_waitingForWorld) WaitingForWorld();

    Halvex::SyncQueueActiveTransportResponse answer;
    std::exception_ptr error;
    try {
        // With(token) ends the wait on cancellation, even if the host's own send ends later.
        answer = co_await _host.Send(sendParams.RequestToSend, traceId, sendParams.AdviseCacheFlush, token).With(token);
    } catch (...) {
        error = std::current_exception();
    }
    // Comes before a member is touched, since the queue may be gone. A cancelled send thus leaves
    // _lastResponseTime as it was, which LastResponseWaitingTime relies on.
    if (token.IsCancelled()) throw CancelledError();
    _lastResponseTime = Time::Real();
    if (error) {
        _logger.Write(LogLevel::Error, "Error while sending data", error);
        std::rethrow_exception(error);
    }
    if (answer.ResponseType == Halvex::SyncQueueActiveTransportResponseType::HalvexOk) {
        _logger.Write(LogLevel::Information, "WWW Response " + place + ": OK");
        co_return nullptr;
    }
    if (!answer.Data) throw InvalidOperationError("Empty data for non OK response");
    co_return ReadAnswer(*answer.Data, place, url, request.RequestNum);
}

// Refuses by exception what does not belong to this request, so the send counts as failed and its
// commands are repeated. The answer is logged before the checks on url and number, so a refused
// one can still be found in the log.
Ref<SyncData> SyncQueue::ReadAnswer(BytesView body, const std::string& place, const std::string& url,
                                    int32_t requestNum) {
    Value answer;
    const std::string_view text(reinterpret_cast<const char*>(body.data()), body.size());
    if (!Json::TryRead(text, answer)) {
        // What cannot be read cannot be searched for secrets either.
        throw JsonError(Format("The answer of {0} bytes is no JSON", body.size()));
    }
    _logger.Write(LogLevel::Information, "WWW Response " + place + ":\n" + LogSecrets::ToLogText(answer));
    // The server has changed during the wait. The answer is not applied, and the repeat goes to
    // the new url.
    if (const std::string now = _host.ServerUrl(); now != url) {
        _logger.Write(
            LogLevel::Error, nullptr,
            "current url is not equals to url in request. current = {0}; in request = {1}. Skipping processing.", now,
            url);
        throw InvalidOperationError("Url mismatch");
    }
    Ref<SyncData> response = SyncData::FromValue(answer);
    // 0 is also the number of the first request, so a missing system needs a test of its own: by
    // the number alone it would pass as the answer to request 0.
    const int32_t answered = response->system ? response->system->request_num : 0;
    if (!response->system || answered != requestNum) {
        _logger.Write(
            LogLevel::Warning, nullptr,
            "Response request_num does not equal sent request num. Retrying. In request: {0}. In response: {1}",
            requestNum, answered);
        throw InvalidOperationError("Request num mismatch");
    }
    return response;
}

// The end of a send

void SyncQueue::OnSendSucceeded(const Ref<SyncData>& response) {
    // Reset before the response is handled, because SendAction below forces no send while failures
    // are counted.
    _failedAttempts = 0;
    _isOffline = false;
    ++_successfulRequests;
    std::vector<Ref<Dictionary>> sent;
    std::erase_if(_actionsQueue, [&sent](const Request& request) {
        if (request.Sent) sent.insert(sent.end(), request.Data->Actions.begin(), request.Data->Actions.end());
        return request.Sent;
    });
    RefusedCommands::Instance().Learn(sent, response.get());
    // The server has the commands. Whatever goes wrong from here on, they must not be sent again.
    try {
        if (response) ProcessResponse(*response);
        const bool isHome = response && response->world && !response->opponent && !response->visit_world;
        // A world that was asked for is kept: a command given during that wait would have
        // cancelled the send instead.
        if (isHome && !_waitingForWorld && !_actionsQueue.empty()) {
            response->world = nullptr; // It lacks what was ordered meanwhile, so it is asked for together with that.
            auto request = New<SystemRequest>();
            request->NeedWorld = 1;
            // The state is still Syncing, but _waitingForWorld is false, so this cancels nothing
            // and just forces the next send.
            SendAction(request, ActionType::server);
        }
        _host.SendMaintenanceStats();
    } catch (...) {
        _logger.Write(LogLevel::Error, "Error while processing the response", std::current_exception());
    }
    // Stands outside the try, so that a failing handler cannot leave the queue in Syncing, where
    // CanSend would go on refusing.
    _queueState = EQueueState::Waiting;
}

// Nothing leaves the queue here: the requests marked Sent go into the next batch again.
void SyncQueue::OnSendFailed(const std::exception_ptr& error) {
    _logger.Write(LogLevel::Error, error, "Error sending queue: {0}", ErrorMessage(error));
    _queueState = EQueueState::Error;
    ++_failedAttempts;
    _isOffline = true;
    Tell(QueueFailedSignal{_failedAttempts, _waitingForWorld, false});
}

void SyncQueue::EndSend(const Ref<SyncData>& response, bool cancelled) {
    _lastSendCompleted = Time::Real();
    // Told before the next launch is settled, so commands that listeners queue in their handlers
    // count in the checks below.
    Tell(QueueResponseSignal{response, _queueState, cancelled});
    // A cancelled send that follows failures comes here, too: the count still stands, and the
    // pause starts anew from now.
    if (_failedAttempts > 0) return UpdateQueueLaunchTimerOnFailure();
    // Whatever still waits has a next try. What came while a failed send was repeated has forced none.
    _nextQueueLaunch = noLaunch;
    if (_actionsQueue.empty()) return;
    if (cancelled) // A request for the world mostly follows within the second, and takes it along.
        _nextQueueLaunch = static_cast<int32_t>(_lastSendCompleted) + 1;
    else
        _forceNextQueueSend = true;
}

bool SyncQueue::CanUpdateServerTime(const SyncData& response) const {
    return _host.IsAtHome() || response.world || _waitingForWorld || response.opponent;
}

// system is not null here, since ReadAnswer refuses answers without it. The clock is set before
// the handlers of errors run.
void SyncQueue::ProcessResponse(const SyncData& response) {
    if (CanUpdateServerTime(response)) UpdateServerTime(response.system->download_time);
    ProcessErrors(response);
    const std::string session = _host.SessionId();
    if (!session.empty() && session != response.system->session_id) _host.CountInvalidSession();
}

void SyncQueue::ProcessErrors(const SyncData& response) {
    const std::vector<Ref<Errors>>& errors = response.system->errors;
    if (errors.empty()) return;
    FlushActions().Forget(); // What was refused does not come again; what still waits goes out next.
    // After a request for the world neither message nor restart comes from here; the response
    // still goes out with QueueResponseSignal.
    if (_waitingForWorld) return;

    for (const Ref<Errors>& error : errors) {
        _logger.Write(LogLevel::Warning, nullptr, "Error, code: {0}", error->code);
        _host.ShowErrorMessage(*error);
    }
    const bool allIgnore = std::ranges::all_of(errors, &Errors::ignore);
    // One error without notify_only is enough for the other branch. There ignore on all errors
    // spares the player the screen, but not the restart.
    if (std::ranges::all_of(errors, &Errors::notify_only)) {
        NotifyOnlyErrorsCallback();
        if (!allIgnore) _host.ShowErrorScreen(&errors);
    } else {
        if (!allIgnore) _host.ShowErrorScreen(nullptr);
        if (!response.world) Tell(RestartAppSignal{false});
    }
}

// Only gives the sign: TrySend notices the token, sets the state to Waiting and keeps the commands
// queued.
void SyncQueue::CancelSendTask() {
    if (_queueState != EQueueState::Syncing) return;
    _logger.Write(LogLevel::Warning, "[CancelSendTask] Previous Send is still running. Cancelling and yielding");
    _sendCancellation.Cancel();
}

// When to send next

void SyncQueue::UpdateNextQueueLaunchOnNewAction(const SystemRequest& request, ActionType type) {
    // The request for the world is still queued, so the next batch asks for it again and brings
    // the new command along.
    if (_queueState == EQueueState::Syncing && _waitingForWorld) {
        DebugLine("Syncing and waiting for world. Setting to 0");
        CancelSendTask();
    }
    // After a failure the back-off decides.
    if (_failedAttempts > 0) return;
    // Set for every type; the branches below differ only in what they log. An urgent request gains
    // its speed from the shortened tick in Work.
    _forceNextQueueSend = true;
    if (request.ImmediateRequest || type == ActionType::server) {
        DebugLine("Have immediate_request or server action ({0}). Setting to 0. {1}", type, LogTextOf(request));
    } else {
        DebugLine("Action queue have too many actions. Setting to 0");
    }
}

void SyncQueue::UpdateQueueLaunchTimerOnFailure() {
    const TimeSpan delay = _backOff.GetNextBackOff(_failedAttempts);
    // When the back-off has no further value, the last pause is used again.
    if (delay.Ticks() != IBackOff::NoFurtherBackOff) _lastBackOffTs = std::min(delay, maxTimeBetweenAttempts);
    // Both parts lose their fraction before 1 is added. A delay of 4 s after a failure at 10.7
    // gives 4 + 10 + 1 = 15, which is 4.3 s later.
    _nextQueueLaunch =
        static_cast<int32_t>(_lastBackOffTs.TotalSeconds()) + static_cast<int32_t>(_lastSendCompleted) + 1;
    DebugLine("[UpdateQueueLaunchTimerOnFailure] Setting next queue launch after {0} failures to {1}", _failedAttempts,
              _nextQueueLaunch);
}

double SyncQueue::LastResponseWaitingTime() const {
    // The second test covers a send cancelled before its answer: its request is newer than the
    // last response.
    if (_queueState == EQueueState::Syncing || _lastResponseTime < _lastRequestTime) return 0;
    return std::nearbyint(static_cast<double>(_lastResponseTime - _lastRequestTime) * 1000) / 1000;
}

// Queueing

std::string SyncQueue::Player() const {
    // Until an owner is set the host's user counts as the owner, so FollowPlayer does not take him
    // for new.
    return _player.empty() ? _host.UserUid() : _player;
}

// Lifted by SendAction when a request with NeedWorld comes; until then commands are still queued
// and stored.
void SyncQueue::WaitForSession() {
    _isWaitingForSession = true;
}

bool SyncQueue::FollowPlayer() {
    const std::string player = _host.UserUid();
    const bool isNew = player != Player();
    if (isNew) {
        // _player changes last: the flush needs the old name for the path and the UserId, and the
        // queue may be cleared only after it. What the new player has stored is not loaded here.
        CancelSendTask();
        FlushActions().Forget();
        _actionsQueue.clear();
        RefusedCommands::Instance().Forget();
    }
    _player = player;
    return isNew;
}

void SyncQueue::SendAction(Ref<SystemRequest> request, ActionType type) {
    // The first command fixes the owner. If the host's user changes later, CanSend refuses until
    // FollowPlayer is called.
    if (_player.empty()) _player = _host.UserUid();
    // Comes before the test of _debugPause, so that a request for the world gets through and ends
    // that pause.
    if (request->NeedWorld == 1) _isWaitingForSession = _debugPause = false;
    if (_debugPause) return; // It was given in a world that is only shown.
    _actionsQueue.push_back({request, type});
    _hasUnstoredActions = true;
    UpdateNextQueueLaunchOnNewAction(*request, type);
}

void SyncQueue::SendRequest(Ref<SystemRequest> request, ActionType type) {
    // Numbers run from the first record to the last, and an action_num already there is replaced.
    for (const Ref<Dictionary>& record : request->Actions) record->Set("action_num", ++_sentActionsCounter);
    SendAction(std::move(request), type);
}

// Meant for a request that is not queued yet: in the queue its own records would count as
// duplicates and be removed.
void SyncQueue::AddActionNumAndRemoveDuplicates(SystemRequest& request) {
    std::vector<Ref<Dictionary>>& records = request.Actions;
    bool removed = false;
    // Goes backwards, so that erasing does not move records still to be looked at and the first of
    // several equal ones stays. With counters 1, 2, 2 the last is erased, the middle one is then
    // single and gets action_num 1, and the first gets 2.
    for (auto i = static_cast<int32_t>(records.size()) - 1; i >= 0; --i) {
        const Ref<Dictionary> record = records[i];
        const int32_t counter = CounterOf(*record);
        const bool isQueued = counter != -1 && HasActionInQueue(counter);
        if (isQueued || (counter != -1 && std::ranges::count(records, counter, [](const Ref<Dictionary>& other) {
                                              return CounterOf(*other);
                                          }) > 1)) {
            _logger.Write(LogLevel::Warning, nullptr,
                          isQueued ? "Action with the same command_counter is already in the queue. {0}"
                                   : "Action with the same command_counter is already in the request. {0}",
                          (*record)["cmd"].ToText());
            records.erase(records.begin() + i);
            removed = true;
        } else if (!record->Contains("action_num")) {
            record->Set("action_num", ++_sentActionsCounter);
        }
    }
    if (removed) {
        _logger.Write(LogLevel::Warning, "Duplicated actions found.",
                      std::make_exception_ptr(InvalidOperationError("duplicated actions")));
    }
}

// Requests under way are searched as well, since they stay in the queue until they succeed.
static bool AnyRecord(const std::vector<SyncQueue::Request>& queue, const auto& condition) {
    return std::ranges::any_of(queue, [&](const SyncQueue::Request& request) {
        return std::ranges::any_of(request.Data->Actions, condition);
    });
}

bool SyncQueue::HasActionWithNameInQueue(std::string_view name) const {
    return AnyRecord(_actionsQueue, [&](const Ref<Dictionary>& record) { return (*record)["cmd"].ToText() == name; });
}

bool SyncQueue::HasActionInQueue(int32_t commandCounter) const {
    return AnyRecord(_actionsQueue,
                     [&](const Ref<Dictionary>& record) { return CounterOf(*record) == commandCounter; });
}

// Pause, restart

void SyncQueue::OnPause() {
    // Even an empty queue is written, to replace stored commands that have been answered since.
    FlushActions().Forget();
    if (_actionsQueue.empty()) return;
    // What is under way goes again with the rest, so that one request carries everything and the
    // mark of the last commands. The force also overrides a back-off.
    CancelSendTask();
    _sendLastCommandsFlag = true;
    _forceNextQueueSend = true;
}

bool SyncQueue::ShouldResyncAfterPause() const {
    const int32_t limit = _host.ExpectedServerLockTimeOnPause().value_or(30);
    return static_cast<float>(limit) < Time::Real() - _lastResponseTime;
}

void SyncQueue::StopAll(bool clearQueue, bool dropFlushedActions) {
    _logger.Write(LogLevel::Information, nullptr, "===STOP ALL=== clearQueue: {0} dropFlushedActions: {1}", clearQueue,
                  dropFlushedActions);
    CancelSendTask();
    _failedAttempts = 0;
    // The next request thus goes out as number -1 and the one after it as 0.
    _currentRequestNumber = -1;
    _isOffline = false;
    if (!clearQueue) return;
    // Stores the commands before they are cleared. With dropFlushedActions the flush in
    // ResetActionsQueue then overwrites them with the empty queue.
    FlushActions().Forget();
    ResetActionsQueue(dropFlushedActions);
}

void SyncQueue::ResetActionsQueue(bool dropFlushedActions) {
    _actionsQueue.clear();
    if (dropFlushedActions) FlushActions().Forget();
}

// Debug console

void SyncQueue::Set__DebugPause(bool pause) {
    // While it is set SendAction drops new commands, but those already queued still go out. A
    // request for the world ends it.
    _debugPause = pause;
    _logger.Write(LogLevel::Warning, nullptr, "Settings _debugPause to {0}", pause);
}

// Hands data to the listeners without ProcessResponse, so commands and clock stay as they are.
// status goes only into the signal; the queue itself becomes Waiting.
void SyncQueue::AdminFakeResponse(Ref<SyncData> data, EQueueState status) {
    _failedAttempts = 0;
    _queueState = EQueueState::Waiting;
    ++_successfulRequests;
    _logger.Write(LogLevel::Warning, "Running admin fake response. Check that this is intended!");
    _logger.Write(LogLevel::Warning, "Fake request: " + LogSecrets::ToLogText(data ? data->ToValue() : Value()));
    _signalBus.Fire(QueueResponseSignal{std::move(data), status, false});
}

std::string SyncQueue::SetRouteSecurity(std::string_view uid, std::string_view route) {
    std::string result = std::string(route) + "g";
    if (uid.empty()) return result;
    const size_t count = PlatformHelper::IsSteam() || PlatformHelper::IsMailRu() ? 12 : 6;
    result += "?";
    // For a platform name of 5 letters and a count of 6 this takes 6 + 5 + 1 = 12 characters.
    // substr stops at the end of a shorter id.
    return result.append(uid.substr(0, count + NameOf(PlatformHelper::currentPlatform()).size() + 1));
}

} // namespace orvanta
