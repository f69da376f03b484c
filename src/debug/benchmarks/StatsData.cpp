/*
 * Counts frame rates in buckets of a tenth and derives the means of the slowest and fastest
 * hundredth from them, besides tracking memory limits and listing the results by name.
 */
#include "debug/benchmarks/StatsData.h"

namespace orvanta {

void FrameRates::Add(float fps) {
    const float tenths = std::ceil(fps * 10);
    // 59.94 fps gives 599.4, rounded up to counter 600; 250 fps lands in the last, 1999. Zero,
    // negative and NaN rates are not counted.
    if (tenths > 0) ++_count[tenths < MAX_FPS_COUNTERS ? size_t(tenths) : MAX_FPS_COUNTERS - 1];
}

static float MeanOfHundredth(std::span<const int32_t> counts, int32_t totalFrames, int32_t from, int32_t step) {
    // Rounded up, so that even a single frame has a hundredth: 250 frames give 3.
    const int32_t wanted = (totalFrames + 99) / 100, end = int32_t(counts.size());
    int32_t found = 0;
    float sum = 0;
    for (int32_t rate = from; rate >= 0 && rate < end && found < wanted; rate += step) {
        // The last bucket may be used in part: with 3 wanted, two frames at 300 and five at 310
        // sum to 910, a mean of 30.3 fps.
        const int32_t taken = std::min(counts[size_t(rate)], wanted - found);
        sum += float(taken) * float(rate);
        found += taken;
    }
    return wanted > 0 && found == wanted ? sum / float(wanted) / 10 : 0;
}

float FrameRates::CalcOnePercentLow(int32_t totalFrames) const {
    return MeanOfHundredth(_count, totalFrames, 0, 1);
}

float FrameRates::CalcOnePercentHigh(int32_t totalFrames) const {
    return MeanOfHundredth(_count, totalFrames, MAX_FPS_COUNTERS - 1, -1);
}

void StatsData::ControlMinMaxStatsValues(float mem) {
    mem_min = std::min(mem_min, mem);
    mem_max = std::max(mem_max, mem);
}

OrderedMap<std::string, int32_t> StatsData::GetDataForStats(bool multiplyFpsBy10) const {
    const int32_t factor = multiplyFpsBy10 ? 10 : 1;
    return {{"fps_avg", int32_t(fps_avg) * factor},
            {"1% low FPS", int32_t(onePercentLow) * factor},
            {"1% high FPS", int32_t(onePercentHigh) * factor},
            {Pool.Result(), Pool.Sum()},
            {"mem_on_start", int32_t(mem_on_start)},
            {"mem_on_end", int32_t(mem_on_end)},
            {"mem_min", int32_t(mem_min)},
            {"mem_max", int32_t(mem_max)},
            {"mem_avg", int32_t(mem_avg)}};
}

} // namespace orvanta
