#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class GameHttpServer;
class LibModel;
class ReplayCheckManagerLaunchOptions;
class SignalBus;
class SyncData;
class QueueResponseSignal;

// Keeps the replay checker at work: after each battle it asks the server for the next, and hands in its finding with
// that.
class ReplayCheckerManager {
public:
    ReplayCheckerManager(ReplayCheckManagerLaunchOptions& options, LibModel& libModel, SignalBus& signalBus);
    ~ReplayCheckerManager();

    void Start(); // only in the replay checker
    void StartReplayChecker();
    void Dispose();

private:
    void OnQueueResponseSignal(const QueueResponseSignal& signal);
    void OnBattleEnded();
    void BeginReplayForceRequestTimer();
    Task<> WaitForReplayAllowedInterval(CancellationToken token);
    Task<> AskForNextReplay(CancellationToken token);

    ReplayCheckManagerLaunchOptions& _options;
    LibModel& _libModel;
    SignalBus& _signalBus;
    std::unique_ptr<GameHttpServer> _currentGameHttpServer;
    bool _initialized = false, _started = false;
    CancellationSource _wait = CancellationSource::Create();
};

} // namespace orvanta
