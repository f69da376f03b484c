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
    // There is one for each battle, then one for the whole run.
    using Results = std::vector<StatsData>;

    Benchmark();
    ~Benchmark() override;
    static inline bool RUNNING_IN_BENCHMARK_MODE = false;
    // The server sends these settings.
    static inline Event<SyncData&> BeforeSimulateBattle; // The next run alone may change its battles.
    static inline Ref<Dictionary> PERF_SETTINGS;

    // There are none when the run was broken off.
    Event<const std::optional<Results>&> AllCompletedEvent;
    // Raises when there is nothing to play.
    void StartReplays();
    // Ends the run now.
    void CallBenchmarkCompletedEvent();
    void ReportToBenchmarkWasPausedOrSpeedChanged() { _wasPausedOrSpeedChanged = true; }

    void OnEnable() override;
    void OnDisable() override;
    void OnStart() override;
    void OnLateFrame() override;
    void OnRemoved() override;

    // Gives megabytes, and 0 when they are unknown.
    static int64_t Mem();
    static std::vector<Ref<SyncData>> LoadReplaysData(std::string_view path);
    // Gives none when the text has no such list.
    static std::optional<std::vector<Ref<SyncData>>> ReadReplays(std::string_view text);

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
    // The statistics of the battle that goes on.
    StatsData _replayStatsData;
    FrameRates _framesCountByRate;
    std::string _replayName;
    Handle<BattleMapView> _battleMapView;
    int32_t _battleIndex = 0, _replayPoints = 0;
    const int32_t _battleSpeed;
    // Degrees in a second.
    float OrbitSpeed = 5;
    float _replayFpsSum = 0, _allReplaysFpsSum = 0, _replayMemSum = 0, _allReplaysMemSum = 0;
    bool _allCompleted = false, _wasPausedOrSpeedChanged = false;
    RunSlot _run;
    BOOST_DESCRIBE_CLASS(Benchmark, (), (), (), (OrbitSpeed))
};

} // namespace orvanta
