#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class App;
class LibModel;
class ReplayCheckManagerLaunchOptions;
class SignalBus;
class SyncData;
class QueueResponseSignal;

// Keeps the replay checker at work: after each battle it asks the server for the next, and hands in its finding with
// that. It needs no control server of its own, because all that it is told comes through the hub.
class ReplayCheckerManager {
public:
    ReplayCheckerManager(ReplayCheckManagerLaunchOptions& options, LibModel& libModel, SignalBus& signalBus)
        : _options(options)
        , _libModel(libModel)
        , _signalBus(signalBus) {}

    void Start(); // It does nothing outside the replay checker.
    void StartReplayChecker();
    void Dispose();

private:
    void OnQueueResponse(const QueueResponseSignal& signal);
    void OnBattleEnded();
    void BeginReplayForceRequestTimer();
    Task<> WaitForReplayAllowedInterval(CancellationToken token);
    Task<> AskForNextReplay(CancellationToken token);

    ReplayCheckManagerLaunchOptions& _options;
    LibModel& _libModel;
    SignalBus& _signalBus;
    bool _initialized = false, _started = false;
    CancellationSource _wait = CancellationSource::Create();
};

} // namespace orvanta
