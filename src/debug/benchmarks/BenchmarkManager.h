#pragma once

#include "assets/prewarm/SimulateBattleManager.h"
#include "debug/benchmarks/Benchmark.h"

namespace orvanta {

class AnalyticsEvents;
class FpsCounter;
class LaunchOptions;
class PerformanceMonitor;

// Prepares the game for a benchmark, and puts it right again after it. It also holds the one simulation of the debug
// menu.
class BenchmarkManager {
public:
    static constexpr std::string_view BENCHMARK_NAME = "Benchmark(generated)";

    BenchmarkManager(PerformanceMonitor& performanceMonitor, LaunchOptions& launchOptions, AnalyticsEvents& analytics,
                     FpsCounter& fpsCounter);

    void StartBenchmark(bool withExitGame);
    bool IsBenchmarkNow() const { return _isBenchmarkNow; }
    std::vector<Ref<IScrollItemData>> BenchmarkResults; // of the last run that came to its end
    void DestroyBenchmarkData() { BenchmarkCompletedEventHandler(std::nullopt); }
    void ControlBenchmarkCompletedEvent(); // what runs ends now, and tells its results
    void ReportToBenchmarkWasPausedOrSpeedChanged();
    static void RememberBenchmarkPerfSettings(const Ref<SyncData>& response); // the first that come

    void StartSimulate(SimulateBattleManager::ETypeSimulate type, const Ref<SimulateBase::SimulateOptions>& options);

private:
    void BenchmarkCompletedEventHandler(const std::optional<Benchmark::Results>& data);
    void SendResults(const Benchmark::Results& data);
    static Task<> ExitGame();
    void EndSimulation();

    PerformanceMonitor& _performanceMonitor;
    LaunchOptions& _launchOptions;
    AnalyticsEvents& _analytics;
    FpsCounter& _fpsCounter;
    bool _isBenchmarkNow = false, _withExitGame = false;
    Handle<Benchmark> _benchmark;
    Handle<SimulateBattleManager> _simulation;
};

} // namespace orvanta
