/*
 * Decides from the time since the last request whether to push the sync queue or to offer a
 * restart. CheckLastSync does the work, called from outside or on a queue response. IsPlayerActive
 * guards the push, and one flag holds back both push and offer until a restart signal or
 * ResetMissingDialog clears it.
 */
#include "model/rules/SyncQueueChecker.h"

#include "app/signals/AppSignals.h"
#include "app/signals/SyncSignals.h"
#include "config/Feature.h"
#include "config/texts/DialogStrings.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Time.h"
#include "sync/queue/SyncQueue.h"
#include "visuals/camera/TouchControl.h"

namespace orvanta {

// Seconds
static constexpr float SilenceToSend = 60;
// With the last request at 100, a touch at 103 doesn't count, while one at 106 does.
static constexpr float TouchAfterRequest = 5;
static constexpr float BetweenForcedSends = 120;
static constexpr float SilenceToRestart = 240;

void SyncQueueChecker::Initialize() {
    _signalBus.Subscribe<QueueResponseSignal>(this, &SyncQueueChecker::OnQueueResponseSignal);
    _signalBus.Subscribe<RestartAppSignal>(this, &SyncQueueChecker::OnRestartAppSignal);
}

void SyncQueueChecker::Dispose() {
    _signalBus.TryUnsubscribe<QueueResponseSignal>(this, &SyncQueueChecker::OnQueueResponseSignal);
    _signalBus.TryUnsubscribe<RestartAppSignal>(this, &SyncQueueChecker::OnRestartAppSignal);
}

void SyncQueueChecker::OnQueueResponseSignal(const QueueResponseSignal&) {
    CheckLastSync();
}

void SyncQueueChecker::OnRestartAppSignal(const RestartAppSignal&) {
    ResetMissingDialog();
}

bool SyncQueueChecker::IsPlayerActive(float now, float idle) const {
    if (_missingDialogAppeared || idle <= SilenceToSend || _syncQueue.ActionQueueCount() > 0) return false;
    // Needs _lastActivityCheck to be set, which CheckLastSync sees to before it calls this.
    if (now - static_cast<float>(*_lastActivityCheck) <= BetweenForcedSends) return false;
    return TouchControl::isInstantinated() &&
           TouchControl::get()->lastTouchTime > _syncQueue.LastRequestTime() + TouchAfterRequest;
}

void SyncQueueChecker::CheckLastSync() {
    const float now = Time::Real();
    // The first check only starts the clock, so no send is forced in about the first 120 seconds
    // after it.
    if (!_lastActivityCheck) _lastActivityCheck = static_cast<int32_t>(now);
    const float idle = now - _syncQueue.LastRequestTime();
    if (IsPlayerActive(now, idle)) {
        // Noted even when the feature is off, so the next activity is looked for only after the
        // same pause.
        _lastActivityCheck = static_cast<int32_t>(now);
        if (Feature::LastTouchCheck()) {
            _syncQueue.SendAllRequestsImmediately();
            return;
        }
    }
    if (idle <= SilenceToRestart || _missingDialogAppeared ||
        _syncQueue.QueueState() == SyncQueue::EQueueState::Syncing)
        return;
    // Set before the signal goes out, so a check made while it is being handled doesn't offer
    // again.
    _missingDialogAppeared = true;
    using Texts = GlobalConstants::DialogStrings;
    _signalBus.Fire(ShowRestartAppFormSignal(Texts::MaybeOutOfSync, Texts::AreYouHereTitle, Texts::Restart, false));
}

} // namespace orvanta
