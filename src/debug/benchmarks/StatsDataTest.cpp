#include "debug/benchmarks/StatsData.h"

#include <gtest/gtest.h>

namespace orvanta {

// 200 frames: the slowest hundredth are the two at 10 and 20 a second, the fastest the two at 90.
TEST(FrameRatesTest, TheSlowestAndTheFastestHundredthAreAveraged) {
    FrameRates rates;
    rates.Add(10);
    rates.Add(20);
    for (int32_t frame = 0; frame < 196; ++frame) rates.Add(60);
    rates.Add(90);
    rates.Add(90);
    EXPECT_NEAR(rates.CalcOnePercentLow(200), 15, 0.1);
    EXPECT_NEAR(rates.CalcOnePercentHigh(200), 90, 0.1);
    rates.Clear();
    EXPECT_EQ(rates.CalcOnePercentLow(200), 0);
}

TEST(FrameRatesTest, RatesBeyondTheLastCounterCountAsIt) {
    FrameRates rates;
    for (int32_t frame = 0; frame < 100; ++frame) rates.Add(100000);
    EXPECT_NEAR(rates.CalcOnePercentHigh(100), FrameRates::MAX_FPS_COUNTERS / 10., 0.2);
}

} // namespace orvanta
