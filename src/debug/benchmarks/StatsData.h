#pragma once

#include "core/collections/IScrollItemData.h"
#include "debug/benchmarks/AppLoadingProfiler.h"
#include "engine/base/OrderedMap.h"

namespace orvanta {

// How often each frame rate was measured, in tenths of a frame; all that is faster counts as the last one.
class FrameRates {
public:
    static constexpr int32_t MAX_FPS_COUNTERS = 2000;

    void Add(float fps);
    void Clear() { _count.fill(0); }
    float CalcOnePercentLow(int32_t totalFrames) const; // mean of the slowest hundredth; 0: too few were measured
    float CalcOnePercentHigh(int32_t totalFrames) const;

private:
    std::array<int32_t, MAX_FPS_COUNTERS> _count{};
};

struct StatsData { // of one battle, or of the whole run; memory in megabytes
    std::string replay_name;
    int32_t frames = 0;
    float fps_avg = 0, mem_on_start = 0, mem_on_end = 0;
    float mem_min = std::numeric_limits<float>::max(), mem_max = std::numeric_limits<float>::lowest(), mem_avg = 0;
    float onePercentLow = 0, onePercentHigh = 0;
    PoolStat Pool;
    bool may_be_incorrect = false; // the tester paused it or changed its speed

    void ControlMinMaxStatsValues(float mem);
    OrderedMap<std::string, int32_t> GetDataForStats(bool multiplyFpsBy10) const;
};

class BenchmarkScrollData : public RefCounted, public IScrollItemData { // a row of the results
public:
    explicit BenchmarkScrollData(const StatsData& data) : Stats(data), PoolUsage(data.Pool.Result()) {}
    std::string Name() const override { return {}; }

    const StatsData Stats;
    const std::string PoolUsage;
};

} // namespace orvanta
