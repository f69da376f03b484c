/*
 * Sums up the call times of one script function and sorts them into buckets for the log.
 */
#include "scripting/lua/LuaFunctionStat.h"

#include "engine/base/text/Format.h"

namespace orvanta {

void LuaFunctionStat::AddValue(int64_t ms) {
    ++Count;
    SumMs += ms;
    MaxMs = std::max(MaxMs, ms);
    // Picks the first bound that is not below the time: 4 and 5 both fall under 5, and 2001 under
    // the last bound, which no time exceeds.
    ++Histogram[size_t(std::ranges::lower_bound(BucketsMs, ms) - BucketsMs.begin())];
}

std::string LuaFunctionStat::ToString() const {
    std::string histogram;
    for (size_t index = 0; index < BucketsMs.size(); ++index) {
        const int64_t bound = BucketsMs[index];
        histogram += Format("{0}: {1}; ", bound == INT64_MAX ? "Inf" : std::to_string(bound), Histogram[index]);
    }
    return Format("{0}: {1}, {2}: {3}, {4}: {5}, {6}: {7}", "Count", Count, "SumMs", SumMs, "MaxMs", MaxMs, "Histogram",
                  histogram);
}

} // namespace orvanta
