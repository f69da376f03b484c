#pragma once

#include "debug/benchmarks/StatsData.h"
#include "engine/base/Event.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/Component.h"

namespace orvanta {

class BattleMapView;
class SyncData;

// Plays the recorded battles of the text "Tests/benchmark" one after another under a circling camera, and measures each
// of them. It exists for one run: see BenchmarkManager.
class Benchmark : public Component {
public:
    using Results = std::vector<StatsData>; // one for each battle, then one for the whole run

    Benchmark();
    ~Benchmark() override;
    static inline bool RUNNING_IN_BENCHMARK_MODE = false;
    static inline Event<SyncData&> BeforeSimulateBattle; // changes the next run's battles; forgotten after it
    static inline Ref<Dictionary> PERF_SETTINGS;         // of the server

    Event<const std::optional<Results>&> AllCompletedEvent; // none: it was broken off
    void StartReplays();                                    // raises when there is nothing to play
    void CallBenchmarkCompletedEvent();                     // ends the run now
    void ReportToBenchmarkWasPausedOrSpeedChanged() { _wasPausedOrSpeedChanged = true; }

    void OnEnable() override;
    void OnDisable() override;
    void OnStart() override;
    void OnLateFrame() override;
    void OnRemoved() override;

    static int64_t Mem(); // megabytes; 0: unknown
    static std::vector<Ref<SyncData>> LoadReplaysData(std::string_view path);
    static std::optional<std::vector<Ref<SyncData>>> ReadReplays(std::string_view text); // none: it has no such list

private:
    static constexpr int32_t ReplayLength = 360000;

    Task<> StartReplay(CancellationToken token);
    Task<> StartNextBattle(CancellationToken token);
    void OnBattleInstantiated(BattleMapView& view);
    void OnBattleBegin();
    void OnBattleEnd();
    void ReleaseBattleView();
    void CompleteStatDataAndSend(bool forceComplete);
    StatsData CreateAverageStat() const;
    void OnObjectRequested(const std::string& code, const std::string& version, ObjectPrefabType type,
                           ObjectSource source);

    std::vector<Ref<SyncData>> _replays;
    Results _statsDataList;
    StatsData _replayStatsData; // of the battle that goes on
    FrameRates _framesCountByRate;
    std::string _replayName;
    Handle<BattleMapView> _battleMapView;
    int32_t _battleIndex = 0, _replayPoints = 0;
    const int32_t _battleSpeed;
    float OrbitSpeed = 5; // degrees a second
    float _replayFpsSum = 0, _allReplaysFpsSum = 0, _replayMemSum = 0, _allReplaysMemSum = 0;
    bool _allCompleted = false, _wasPausedOrSpeedChanged = false;
    RunSlot _run;
    BOOST_DESCRIBE_CLASS(Benchmark, (), (), (), (OrbitSpeed))
};

} // namespace orvanta
