/*
 * Drives the checker by signals: a response or the end of a battle decides what to wait for, and
 * the wait ends by firing SynchronizeSignal. Start subscribes, StartReplayChecker adds the
 * optional status server, and Dispose undoes both. All waits share the one source _wait, and each
 * new wait cancels the one before, so at most one request is pending.
 */
#include "debug/benchmarks/ReplayCheckerManager.h"

#include "app/signals/AppSignals.h"
#include "app/signals/BattleSignals.h"
#include "app/signals/SyncSignals.h"
#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "debug/benchmarks/GameHttpServer.h"
#include "debug/benchmarks/ReplayCheckManagerLaunchOptions.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/Application.h"
#include "model/world/LibModel.h"
#include "sync/records/SyncData.h"
#include "sync/records/SystemResponse.h"

namespace orvanta {

ReplayCheckerManager::ReplayCheckerManager(ReplayCheckManagerLaunchOptions& options, LibModel& libModel,
                                           SignalBus& signalBus)
    : _options(options)
    , _libModel(libModel)
    , _signalBus(signalBus) {}

// Defined here because the header only declares GameHttpServer, and unique_ptr needs the whole
// type to delete it.
ReplayCheckerManager::~ReplayCheckerManager() = default;

void ReplayCheckerManager::Start() {
    // Outside the checker the exchange is not reached, so _initialized stays false and Dispose has
    // nothing to unsubscribe.
    if (!PlatformHelper::IsReplayChecker || std::exchange(_initialized, true)) return;
    zoLog::Info(this, "Initializing ReplayCheckerManager");
    _options.ReadCommandLineArgs();
    Application::SetTargetFrameRate(100); // A whole fight is one frame, and most others only wait.
    _signalBus.Subscribe<QueueResponseSignal>(this, &ReplayCheckerManager::OnQueueResponseSignal);
    _signalBus.Subscribe<OnBattleEndedSignal>(this, &ReplayCheckerManager::OnBattleEnded);
}

void ReplayCheckerManager::StartReplayChecker() {
    if (std::exchange(_started, true)) return;
    zoLog::Info(this, "Starting replay checker");
    if (!_options.HttpServerPort.empty())
        _currentGameHttpServer = std::make_unique<GameHttpServer>(_libModel, _options.HttpServerPort);
}

void ReplayCheckerManager::Dispose() {
    _wait.Cancel();
    if (_currentGameHttpServer) _currentGameHttpServer->Destroy();
    // Passes only after a Start that subscribed, and only once, so a repeated Dispose is harmless.
    if (!std::exchange(_initialized, false)) return;
    _signalBus.TryUnsubscribe<QueueResponseSignal>(this, &ReplayCheckerManager::OnQueueResponseSignal);
    _signalBus.TryUnsubscribe<OnBattleEndedSignal>(this, &ReplayCheckerManager::OnBattleEnded);
}

void ReplayCheckerManager::OnQueueResponseSignal(const QueueResponseSignal& signal) {
    if (signal.Response && signal.Response->system && signal.Response->system->has_replay) {
        zoLog::Info(this, "Cancelling wait timer");
        return _wait.Cancel();
    }
    zoLog::Info(this, "No replay in response");
    // Only a response that carries a world ends the program. A null one, or one without a world,
    // leads to the timer and so to another request.
    if (_options.EndsWithoutReplay && signal.Response && signal.Response->world) return Application::Quit();
    BeginReplayForceRequestTimer();
}

void ReplayCheckerManager::BeginReplayForceRequestTimer() {
    // The new source is in place before the old one is cancelled, so whatever the cancelling sets
    // off already finds the fresh one in _wait.
    std::exchange(_wait, CancellationSource::Create()).Cancel();
    WaitForReplayAllowedInterval(_wait.Token()).Forget();
}

Task<> ReplayCheckerManager::WaitForReplayAllowedInterval(CancellationToken token) {
    zoLog::Info(this, Format("Starting to wait for sync timer {0}s", _options.NoReplayTimeout));
    if (co_await Frame::Delay(_options.NoReplayTimeout, TimeKind::Real, token).Quietly()) co_return;
    // Looked up after the delay, because a replay may have come into the model by then, and a
    // further request would be needless.
    if (!_libModel.HasReplay) _signalBus.Fire(SynchronizeSignal{false});
}

void ReplayCheckerManager::OnBattleEnded() {
    if (_currentGameHttpServer) _currentGameHttpServer->CountBattle();
    // Stops a timer that may still run from an earlier response; otherwise it could send a second
    // request beside this one.
    std::exchange(_wait, CancellationSource::Create()).Cancel();
    AskForNextReplay(_wait.Token()).Forget();
}

// The view that has just ended its battle is still in the middle of its frame.
Task<> ReplayCheckerManager::AskForNextReplay(CancellationToken token) {
    if (!co_await Frame::Next(token).Quietly()) _signalBus.Fire(SynchronizeSignal{false});
}

} // namespace orvanta
