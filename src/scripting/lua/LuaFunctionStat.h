#pragma once

namespace orvanta {

class LuaFunctionStat { // how long the calls of one script function took
public:
    static constexpr std::array<int64_t, 13> BucketsMs{1, 3, 5, 10, 15, 50, 100, 200, 500, 1000, 1500, 2000, INT64_MAX};

    int64_t Count = 0, SumMs = 0, MaxMs = 0;
    std::array<int64_t, BucketsMs.size()> Histogram{}; // calls up to each bound

    void AddValue(int64_t ms);
    std::string ToString() const;
};

} // namespace orvanta
