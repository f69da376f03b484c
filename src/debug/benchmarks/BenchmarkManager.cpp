/*
 * Puts the game into a fixed state for a benchmark, listens for its results and switches settings
 * back afterwards. StartBenchmark creates the Benchmark component, whose AllCompletedEvent leads
 * to BenchmarkCompletedEventHandler for finished and broken-off runs alike. The rows of a finished
 * run are also stored and sent to analytics, and the game may then quit. Simulations run apart
 * from this, one at a time, and are cleared away by EndSimulation.
 */
#include "debug/benchmarks/BenchmarkManager.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/Application.h"
#include "engine/scene/SystemInfo.h"
#include "platform/AnalyticsEvents.h"
#include "platform/links/LaunchOptions.h"
#include "platform/statistics/StatSenderTransport.h"
#include "render/quality/FpsCounter.h"
#include "render/quality/PerformanceMonitor.h"
#include "sync/queue/ServerClock.h"
#include "sync/records/SyncData.h"
#include "visuals/camera/CinematicReplayCamera.h"

namespace orvanta {

BenchmarkManager::BenchmarkManager(PerformanceMonitor& performanceMonitor, LaunchOptions& launchOptions,
                                   AnalyticsEvents& analytics, FpsCounter& fpsCounter)
    : _performanceMonitor(performanceMonitor)
    , _launchOptions(launchOptions)
    , _analytics(analytics)
    , _fpsCounter(fpsCounter) {}

void BenchmarkManager::StartBenchmark(bool withExitGame) {
    // Comes first because the handler behind it switches settings back, and would undo the lines
    // below if it ran after them.
    DestroyBenchmarkData();
    StatSenderTransport::DisableStats = true;
    _performanceMonitor.ChangeStatusInUpdateStatus = false;
    _performanceMonitor.SetCurrentStatus(PerformanceStatus::High);
    _isBenchmarkNow = true;
    _withExitGame = withExitGame;
    CinematicReplayCamera::AutoReplayEnabled = false;
    _benchmark = &SceneObject::Create(BENCHMARK_NAME).AddComponent<Benchmark>();
    _benchmark->AllCompletedEvent.Add(this, &BenchmarkManager::BenchmarkCompletedEventHandler);
    try {
        _benchmark->StartReplays();
    } catch (const std::exception&) {
        // Otherwise the game would stay in the benchmark's mode.
        DestroyBenchmarkData();
        throw;
    }
    _fpsCounter.ShowGraph();
}

void BenchmarkManager::ControlBenchmarkCompletedEvent() {
    // The simulation is dropped, while the benchmark completes with the rows it has so far.
    EndSimulation();
    if (_benchmark) _benchmark->CallBenchmarkCompletedEvent();
}

void BenchmarkManager::ReportToBenchmarkWasPausedOrSpeedChanged() {
    if (_benchmark) _benchmark->ReportToBenchmarkWasPausedOrSpeedChanged();
}

void BenchmarkManager::RememberBenchmarkPerfSettings(const Ref<SyncData>& response) {
    // A response without settings leaves the field empty, so a later one can still fill it.
    if (response && !Benchmark::PERF_SETTINGS) Benchmark::PERF_SETTINGS = response->perf_settings;
}

// Statistics stay off after a run that the debug menu has begun.
void BenchmarkManager::BenchmarkCompletedEventHandler(const std::optional<Benchmark::Results>& data) {
    _performanceMonitor.ChangeStatusInUpdateStatus = true;
    ServerClock::DontUpdateServerTimeTESTONLY = false;
    // The option has to be read before it is cleared further down.
    if (_launchOptions.Benchmark) StatSenderTransport::DisableStats = false;
    _isBenchmarkNow = false;
    // Destroying the object disables the component, which raises AllCompletedEvent once more, with
    // none. Emptying _benchmark and unsubscribing beforehand keep that from entering this handler
    // again.
    if (const Handle<Benchmark> ended = std::exchange(_benchmark, {})) {
        ended->AllCompletedEvent.Remove(this, &BenchmarkManager::BenchmarkCompletedEventHandler);
        DestroyObject(&ended->GetSceneObject());
    }
    // A broken-off run stops here: earlier results stay, nothing is sent and the game doesn't
    // quit.
    if (!data) return;
    BenchmarkResults.clear();
    for (const StatsData& battle : *data) BenchmarkResults.push_back(New<BenchmarkScrollData>(battle));
    _launchOptions.Benchmark = false;
    CinematicReplayCamera::AutoReplayEnabled = true;
    SendResults(*data);
    if (_withExitGame) ExitGame().Forget();
}

void BenchmarkManager::SendResults(const Benchmark::Results& data) {
    std::string device = SystemInfo::DeviceName();
    // Keeps printable ASCII alone. A UTF-8 name such as "Zoë 5" becomes "Zo 5", as both bytes of
    // the ë are removed.
    std::erase_if(device, [](char letter) { return letter < ' ' || letter > '~'; });
    const auto whole = [](float megabytes) { return int64_t(std::floor(megabytes)); };
    for (const StatsData& battle : data) {
        const PoolStat& pool = battle.Pool;
        _analytics
            .SendBenchmarkStats(battle.fps_avg, battle.onePercentLow, battle.onePercentHigh, whole(battle.mem_on_start),
                                whole(battle.mem_on_end), whole(battle.mem_min), whole(battle.mem_max),
                                whole(battle.mem_avg), pool.LoadPoolRequests, pool.InstantiatePoolRequests,
                                pool.ReusePoolRequests, SystemInfo::DeviceModel(), device, battle.replay_name)
            .Forget();
    }
}

// The delay counts unscaled time, so the game's speed doesn't shorten it.
Task<> BenchmarkManager::ExitGame() {
    // The results get through in this time.
    co_await Frame::Delay(5, TimeKind::Unscaled);
    Application::Quit();
}

// ---- Simulations

void BenchmarkManager::StartSimulate(SimulateBattleManager::ETypeSimulate type,
                                     const Ref<SimulateBase::SimulateOptions>& options) {
    if (_simulation) return;
    _simulation = StaticDependenciesHolder::SimulateBattleFactory->Create();
    // Subscribed before the start, so a simulation that completes at once is still cleared away.
    _simulation->CompletedEvent.Add(this, &BenchmarkManager::EndSimulation);
    _simulation->StartSimulate(type, options);
}

void BenchmarkManager::EndSimulation() {
    // Emptying the field first makes a repeated call return at the next line, and lets
    // StartSimulate begin a new one.
    const Handle<SimulateBattleManager> ended = std::exchange(_simulation, {});
    if (!ended) return;
    ended->CompletedEvent.Remove(this, &BenchmarkManager::EndSimulation);
    DestroyObject(&ended->GetSceneObject());
}

} // namespace orvanta
