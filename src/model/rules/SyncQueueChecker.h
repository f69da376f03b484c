#pragma once

namespace orvanta {

class QueueResponseSignal;
class RestartAppSignal;
class SignalBus;
class SyncQueue;

// Watches how long the sync queue has been silent while the player is at home: makes it send when he is active, and
// offers a restart, once, when it has been silent for too long.
class SyncQueueChecker {
public:
    SyncQueueChecker(SignalBus& signalBus, SyncQueue& syncQueue) : _signalBus(signalBus), _syncQueue(syncQueue) {}
    void Initialize();
    void Dispose();

    void CheckLastSync(); // cheap: once a frame
    void ResetMissingDialog() { _missingDialogAppeared = false; }

private:
    void OnQueueResponseSignal(const QueueResponseSignal& signal);
    void OnRestartAppSignal(const RestartAppSignal& signal);
    bool IsPlayerActive(float now, float idle) const;

    SignalBus& _signalBus;
    SyncQueue& _syncQueue;
    std::optional<int32_t> _lastActivityCheck; // seconds of real time
    bool _missingDialogAppeared = false;
};

} // namespace orvanta
